/*
 * Gives the debug views a shared way to build and show their page. A view's LoadAllPrefabs has to
 * set Root, through CreateList or by itself, before LayoutPrefabs hangs it into the activity
 * panel. Views that are menus then fill the list with AddButton.
 */
namespace Norvi.app.activities.debug;

/// <summary>The base of the views of the debug panel's screens: each is one widget that fills the page.</summary>
public abstract class DebugUI<T>(string title) : ActivityUI<T>
{
    /// <summary>
    /// Null until the view has built its page, and replaced each time it builds one anew.
    /// </summary>
    protected SceneObject Root { get; set; } = null!;

    public override Task LayoutPrefabs(IActivityUIContext<T> context)
    {
        ColourSwitcher.SwitchColor(NorviColorPallette.Blue);
        EventQueue.SendEvent(new EnableBackgroundImageEvent(false));
        EventQueue.SendEvent(new EnableBackgroundPatternEvent(true));
        LayoutManager.CoreLayout!.AttachGameObjectToPanel(CorePanelLayout.ePanel.ActivityPanel, Root);
        MenuPage.SetTitle(title);
        return DynamicUIManager.UpdateUIElements(full: true);
    }

    /// <summary>Makes the page a column that scrolls.</summary>
    protected UIScrollList CreateList(IGameObjectContext widgets)
    {
        Root = widgets.CreatePrefab<SceneObject>(MenuTemplates.ColumnPath);
        Root.Rect.Stretch();
        var list = widgets.CreatePrefab<UIScrollList>(ListTemplates.SpacedListPath);
        // The list goes under Root because LayoutPrefabs attaches nothing else to the panel.
        list.Object.SetParent(Root);
        return list;
    }

    /// <summary>
    /// The button is already in the list when it is returned, so a caller can still change its
    /// look, as DebugPanelUI does with IsMain.
    /// </summary>
    protected static StandardMenuButton AddButton(IGameObjectContext widgets, UIScrollList list, string name, string text, string icon, Action pressed)
    {
        var button = widgets.CreatePrefab<StandardMenuButton>(ButtonTemplates.StandardPath);
        (button.Object.Name, button.Text) = (name, text);
        button.SetIcon(SpriteAssets.UIAssets?.Find(icon));
        button.Button.Clicked += pressed;
        list.AddListElement(button.Object);
        return button;
    }
}
