namespace Norvi.app.ui;

/// <summary>The buttons below a row, and the arrow that opens and closes them. Closed at first.</summary>
internal sealed class RowSubMenu
{
    private readonly Button toggle;
    private readonly SceneObject buttons;

    public RowSubMenu(Button toggle, SceneObject buttons)
    {
        (this.toggle, this.buttons) = (toggle, buttons);
        toggle.Clicked += () =>
        {
            Open(!buttons.ActiveSelf);
            if (buttons.ActiveSelf) Reveal().RunWithoutAwait();
        };
        Open(false);
    }

    public void Open(bool open)
    {
        buttons.ActiveSelf = open;
        toggle.ShowSymbol(SpriteAssets.UIAssets?.Find(open ? "UIAtlas/ButtonIcon-Down" : "UIAtlas/ButtonIcon-Next"));
    }

    /// <summary>Those of the last row in sight open beyond the list's edge. They have their place a frame later.</summary>
    private async Task Reveal()
    {
        await Frame.Next;
        if (buttons.ActiveInHierarchy) buttons.FindUp<ScrollView>()?.Reveal(buttons);
    }
}
