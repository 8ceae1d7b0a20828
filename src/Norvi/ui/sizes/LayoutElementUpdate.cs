namespace Norvi.app.ui;

/// <summary>Has other layout elements want what the one on its object wants.</summary>
public sealed class LayoutElementUpdate : Component
{
    public List<LayoutElement> m_LayoutElements { get; } = [];
    public bool m_UpdateHeight { get; set; }
    public bool m_UpdateWidth { get; set; }

    protected override void OnUpdate()
    {
        if (Get<LayoutElement>() is not { } own) return;
        foreach (var element in m_LayoutElements)
        {
            if (m_UpdateHeight) element.PreferredHeight = own.PreferredHeight;
            if (m_UpdateWidth) element.PreferredWidth = own.PreferredWidth;
        }
    }
}
