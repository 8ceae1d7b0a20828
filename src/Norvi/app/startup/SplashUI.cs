/*
 * Shows the splash screen in one of two states, chosen by the layout's Failed flag. LoadAllPrefabs
 * builds the error widgets only for a failed layout; LayoutPrefabs relies on it having run first
 * and takes the presence of errorPanel as the sign whether to keep the loading overlay on or to
 * attach the widgets. A press on the button leaves as a SplashRetryButtonEvent, which
 * SplashActivity answers by running its actions again with a fresh layout.
 */
namespace Norvi.app.activities.splash;

/// <summary>Keeps the loading overlay on while the application starts, or shows what went wrong and a button to try again.</summary>
public sealed class SplashUI : ActivityUI<SplashLayout>
{
    /// <summary>
    /// Null unless the layout has failed. CreateErrorPanel sets the other four fields together with
    /// it, which is why LayoutPrefabs tests this one alone.
    /// </summary>
    private MenuPanel? errorPanel;
    private RectTransform? errorButtonLayout;
    private IconWithText? errorGraphic;
    private TextBlock? errorMessage;
    private MenuButton? errorButton;

    public override Task LoadAllPrefabs(IActivityUIContext<SplashLayout> context)
    {
        // A refresh may load again on the same object. Without the reset, a panel from an earlier
        // failure would be taken for a current one.
        errorPanel?.Object.Destroy();
        errorPanel = null;
        if (context.Layout.Failed) CreateErrorPanel(context.GameObjectContext, context.Layout);
        return Task.CompletedTask;
    }

    public override async Task LayoutPrefabs(IActivityUIContext<SplashLayout> context)
    {
        if (errorPanel is null)
        {
            EventQueue.SendEvent(new DisplayLoadingEvent(true));
            return;
        }
        var root = LayoutManager.CoreLayout!;
        using (root.TemporaryInactive(CorePanelLayout.ePanel.ActivityPanel))
        {
            // From the outside in: the panel, its column, then picture, message and button in that
            // order.
            root.AttachGameObjectToPanel(CorePanelLayout.ePanel.ActivityPanel, errorPanel.Object);
            root.AttachGameObjectToParent(errorPanel.m_MenuPanel, errorButtonLayout!.Object);
            foreach (var widget in (Component[])[errorGraphic!, errorMessage!, errorButton!])
                root.AttachGameObjectToParent(errorButtonLayout.Object, widget.Object);
        }
        await DynamicUIManager.UpdateUIElements(full: true);
    }

    private void CreateErrorPanel(IGameObjectContext widgets, SplashLayout layout)
    {
        errorPanel = widgets.CreatePrefab<MenuPanel>(MenuTemplates.MenuPath);
        errorButtonLayout = widgets.CreatePrefab<RectTransform>(MenuTemplates.ColumnPath);
        errorGraphic = widgets.CreatePrefab<IconWithText>(MenuTemplates.PicturePath);
        errorMessage = widgets.CreatePrefab<TextBlock>(MenuTemplates.TextPath);
        errorButton = widgets.CreatePrefab<MenuButton>(MenuTemplates.ButtonPath);

        if (GUILang.Failed) Log.Error("Falling back to pre-built dictionary");
        errorGraphic.SetSprite(SpriteAssets.UIAssets?.Find("UIAtlas/Exclamation"));
        errorMessage.SetText(TextOf(layout.ErrorMessagePhraseKey));
        errorButton.Text = TextOf(GUIDictionaryKeys.PhraseKey_Retry);
        // The handler belongs to the new button, so a rebuilt panel still sends one event for each
        // press.
        errorButton.Button.Clicked += () => EventQueue.SendEvent(new SplashRetryButtonEvent());

        var bar = LayoutManager.CoreLayout!.NavigationBar;
        bar.SetToolbarMode(ToolBarPanel.ToolBarMode.TitleOnly);
        bar.CenterTitle = TextOf(layout.ErrorTitlePhraseKey);
    }

    /// <summary>Without the interface's texts there is still the English that the program carries.</summary>
    private static string TextOf(GUIPhraseKey key) => GUILang.Failed ? GUIDictionaryKeys.BritishEnglishKeyPhrases[key] : key.Translate();
}
