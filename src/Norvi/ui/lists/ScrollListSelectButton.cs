namespace Norvi.app.ui;

/// <summary>A row to choose, with a tick when it is the chosen one.</summary>
public class ScrollListSelectButton : MenuButton
{
    [Part(Optional = true)] private readonly SceneObject? m_CheckBox = null;

    public void EnableCheckMark(bool enable)
    {
        if (m_CheckBox is not null) m_CheckBox.ActiveSelf = enable;
    }
}
