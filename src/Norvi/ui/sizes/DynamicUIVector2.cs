using System.Numerics;

namespace Norvi.app.ui;

/// <summary>Base of the components that give their object a named size. They follow the device class without a refresh.</summary>
public abstract class DynamicUIVector2 : Component
{
    private DeviceClassSpecificVector2 dynamicValue = new();
    private (DeviceInterpolation?, DynamicLayoutVectorData.Preset) appliedFor;

    public DynamicLayoutVectorData.Preset m_Preset { get; set; }

    public void ApplyPreset() => dynamicValue = DynamicLayoutVectorData.GetValue(m_Preset);

    /// <summary>The size for the present device.</summary>
    public Vector2 GetDynamicValue()
    {
        ApplyPreset();
        return dynamicValue.GetValue();
    }

    /// <summary>Takes the size for the present device now.</summary>
    public void TriggerUIUpdate()
    {
        appliedFor = (DeviceClassManager.DeviceInterpolation, m_Preset);
        UpdateUI();
    }

    protected abstract void UpdateUI();

    protected override void OnStart() => TriggerUIUpdate();

    protected override void OnUpdate()
    {
        if (appliedFor != (DeviceClassManager.DeviceInterpolation, m_Preset)) TriggerUIUpdate();
    }
}
