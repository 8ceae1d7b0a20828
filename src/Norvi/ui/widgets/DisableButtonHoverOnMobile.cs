namespace Norvi.app.ui;

/// <summary>Keeps buttons from looking as if the pointer lay on them after a touch.</summary>
public sealed class DisableButtonHoverOnMobile : Component
{
    protected override void OnStart()
    {
        if (!DeviceClassManager.DeviceSpecifier.IsHandHeld) return;
        foreach (var look in Object.FindAll<StateTint>(inactiveToo: true)) look.Over = look.Normal;
    }
}
