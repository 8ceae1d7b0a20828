namespace Norvi.Engine;

/// <summary>Base of the components that the layout consists of: each change of a setting has it done again.</summary>
public abstract class LayoutBehaviour : Component
{
    protected void Set<T>(ref T setting, T value)
    {
        if (EqualityComparer<T>.Default.Equals(setting, value)) return;
        setting = value;
        if (IsActive) Layout.MarkDirty(Object);
    }
}
