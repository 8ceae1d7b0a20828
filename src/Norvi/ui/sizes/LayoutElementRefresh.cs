namespace Norvi.app.ui;

/// <summary>Has everything below its object laid out together, a frame after it was created.</summary>
public sealed class LayoutElementRefresh : Component
{
    private Component[] paused = [];

    protected override void OnStart()
    {
        paused = [.. Object.FindAll<Component>(inactiveToo: true).Where(part => part is LayoutElement or LineGroup or ScrollView && part.Enabled)];
        foreach (var part in paused) part.Enabled = false;
    }

    protected override void OnUpdate()
    {
        foreach (var part in paused) part.Enabled = true;
        paused = [];
    }
}
