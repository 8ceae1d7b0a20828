namespace Norvi.app.ui;

/// <summary>Hides its object once everything in it has been created.</summary>
public sealed class DisableOnStart : Component
{
    /// <summary>Shows the object again.</summary>
    public void Stop() => Object.ActiveSelf = true;

    protected override void OnStart() => Object.ActiveSelf = false;
}
