namespace Norvi.app.ui;

/// <summary>Sets the lengths that the layout element on its object asks for.</summary>
public sealed class DynamicElementSize : DynamicUIElement
{
    public bool m_AdjustWidth { get; set; }
    public bool m_AdjustHeight { get; set; }

    /// <summary>Width for each unit of height.</summary>
    public float m_AspectRatio { get; set; } = 1;

    public bool m_UpdatePreferredSize { get; set; } = true;
    public bool m_UpdateMinSize { get; set; }

    protected override void UpdateUI()
    {
        if (Get<LayoutElement>() is not { } element) return;
        float height = GetDynamicValue();
        var width = m_AspectRatio * height;
        if (m_AdjustWidth && m_UpdatePreferredSize) element.PreferredWidth = width;
        if (m_AdjustWidth && m_UpdateMinSize) element.MinWidth = width;
        if (m_AdjustHeight && m_UpdatePreferredSize) element.PreferredHeight = height;
        if (m_AdjustHeight && m_UpdateMinSize) element.MinHeight = height;
    }
}
