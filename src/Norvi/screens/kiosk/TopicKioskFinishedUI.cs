/*
 * Builds the page that closes a kiosk session, a logo and a translated message on the panel held
 * in menuLayout. LoadAllPrefabs clears away an earlier panel and makes the new one; LayoutPrefabs
 * then attaches it to the main panel, so the load has to come first.
 */
namespace Norvi.app.ui.activities;

/// <summary>Sends the learner back to the course, where the program can't close itself.</summary>
public sealed class TopicKioskFinishedUI : TopicKioskGame
{
    private MenuPanel? menuLayout;

    public override Task LoadAllPrefabs(IActivityUIContext<TopicKioskLayout> context)
    {
        // Without this a second load would leave the earlier panel in place; on the first load the
        // field is null and nothing is destroyed.
        Remove(ref menuLayout);
        ShowFrame(context.Layout.Language, GUIDictionaryKeys.PhraseKey_SessionEndedSplashTitle.Translate());
        var widgets = context.GameObjectContext;
        menuLayout = widgets.CreatePrefab<MenuPanel>(MenuTemplates.MenuPath);
        AddGround(menuLayout.Object);
        var buttonLayout = widgets.CreatePrefab<SceneObject>(MenuTemplates.ColumnPath);
        var iconGraphic = widgets.CreatePrefab<IconWithText>(MenuTemplates.PicturePath);
        var message = widgets.CreatePrefab<TextBlock>(MenuTemplates.TextPath);
        iconGraphic.SetSprite(SpriteAssets.UIAssets?.Find("UIAtlas/Norvi-Logo"));
        message.SetText(GUIDictionaryKeys.PhraseKey_SessionEndedSplash.Translate());
        buttonLayout.SetParent(menuLayout.m_MenuPanel);
        iconGraphic.Object.SetParent(buttonLayout);
        message.Object.SetParent(buttonLayout);
        return Task.CompletedTask;
    }

    public override Task LayoutPrefabs(IActivityUIContext<TopicKioskLayout> context)
    {
        CoreLayout.AttachGameObjectToPanel(MainPanel, menuLayout!.Object);
        return DynamicUIManager.UpdateUIElements(full: true);
    }
}
