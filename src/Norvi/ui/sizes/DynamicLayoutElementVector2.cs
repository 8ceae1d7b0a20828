namespace Norvi.app.ui;

/// <summary>Has the layout element on its object ask for a named size, which follows the device class by itself.</summary>
public sealed class DynamicLayoutElementVector2 : Component
{
    private DeviceInterpolation? appliedFor;
    private bool applied;

    public DynamicLayoutVectorData.Preset m_Preset { get; set; }
    public bool m_AdjustWidth { get; set; }
    public bool m_AdjustHeight { get; set; }

    protected override void OnStart() => UpdateUI();

    protected override void OnUpdate()
    {
        if (!applied || appliedFor != DeviceClassManager.DeviceInterpolation) UpdateUI();
    }

    private void UpdateUI()
    {
        (applied, appliedFor) = (true, DeviceClassManager.DeviceInterpolation);
        if (Get<LayoutElement>() is not { } element) return;
        var size = DynamicLayoutVectorData.GetValue(m_Preset).GetValue();
        if (m_AdjustWidth) element.PreferredWidth = size.X;
        if (m_AdjustHeight) element.PreferredHeight = size.Y;
    }
}
