namespace Norvi.app.ui;

/// <summary>The screens that the navigation bar leads to. They lie in a higher tier, so the application sets them when it starts.</summary>
public static class ToolBarDestinations
{
    private static readonly PerRun<Ways> State = new();

    public static Action? OpenHome { get => State.Value.Home; set => State.Value.Home = value; }
    public static Action? OpenSettings { get => State.Value.Settings; set => State.Value.Settings = value; }
    public static Action? OpenDebugPanel { get => State.Value.DebugPanel; set => State.Value.DebugPanel = value; }

    private sealed class Ways
    {
        public Action? Home { get; set; }
        public Action? Settings { get; set; }
        public Action? DebugPanel { get; set; }
    }
}
