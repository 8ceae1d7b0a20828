namespace Norvi.app.ui;

/// <summary>Has a layout element want to be as high as another object.</summary>
public sealed class GetProportionsFromTarget : Component
{
    public RectTransform? m_TargetObject { get; set; }

    /// <summary>With this one, the height is at least its height less that of the header.</summary>
    public RectTransform? m_MinimumSizeTarget { get; set; }

    public RectTransform? m_Header { get; set; }
    public LayoutElement? m_LayoutElement { get; set; }

    protected override void OnUpdate()
    {
        if (m_LayoutElement is null || m_TargetObject is null) return;
        var header = m_Header is { Object.ActiveInHierarchy: true } ? m_Header.Height : 0;
        m_LayoutElement.PreferredHeight = Math.Max(m_TargetObject.Height, (m_MinimumSizeTarget?.Height ?? 0) - header);
    }
}
