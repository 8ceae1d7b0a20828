using Preset = Norvi.app.ui.DynamicLayoutIntData.Preset;

namespace Norvi.app.ui;

/// <summary>Base of the components that size something on their object by a named length, anew in every refresh.</summary>
public abstract class DynamicUIElement : Component
{
    private IDisposable? register;

    public Preset m_Preset { get; set; }

    /// <summary>Added to the length before it is multiplied.</summary>
    public int m_Offset { get; set; }

    public float m_Factor { get; set; } = 1;

    /// <summary>The length for the present device, in whole units.</summary>
    public int GetDynamicValue() => (int)MathF.Round(m_Factor * (DynamicLayoutIntData.GetValue(m_Preset).GetValue() + m_Offset));

    /// <summary>How deep the object lies in the scene.</summary>
    public int GetParentCount()
    {
        var count = 0;
        for (var level = Object.Parent; level is not null; level = level.Parent) count++;
        return count;
    }

    /// <summary>Takes the size for the present device now.</summary>
    public void UpdateElement() => UpdateUI();

    /// <inheritdoc cref="UpdateElement"/>
    public void TriggerUIUpdate() => UpdateElement();

    protected virtual void UpdateUI() { }

    protected override void OnCreate() => register = DynamicUIManager.RegisterDynamicUIElement(UpdateElement);

    protected override void OnDestroy() => register?.Dispose();
}
