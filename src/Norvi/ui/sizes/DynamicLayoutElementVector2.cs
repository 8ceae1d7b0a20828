namespace Norvi.app.ui;

/// <summary>Has the layout element on its object ask for a named size.</summary>
public sealed class DynamicLayoutElementVector2 : DynamicUIVector2
{
    public bool m_AdjustWidth { get; set; }
    public bool m_AdjustHeight { get; set; }

    protected override void UpdateUI()
    {
        if (Get<LayoutElement>() is not { } element) return;
        var size = GetDynamicValue();
        if (m_AdjustWidth) element.PreferredWidth = size.X;
        if (m_AdjustHeight) element.PreferredHeight = size.Y;
    }
}
