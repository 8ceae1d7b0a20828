namespace Norvi.app.ui;

/// <summary>A button with an outline while the keys work on it.</summary>
public class SelectableMenuButton : MenuButton, ISelect, IDeselect
{
    [Part(Optional = true)] private readonly SceneObject? m_Highlight = null;

    /// <summary>Gives the button the focus.</summary>
    public void Select() => Focus.Current = Button.Object;

    public void EnableHighlight(bool enable)
    {
        if (m_Highlight is not null) m_Highlight.ActiveSelf = enable;
    }

    /// <summary>Whoever has just pressed the button knows where it is.</summary>
    public virtual void OnSelect() => EnableHighlight(Focus.IsVisible);

    public virtual void OnDeselect() => EnableHighlight(false);
}
