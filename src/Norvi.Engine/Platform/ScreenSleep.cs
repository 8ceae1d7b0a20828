namespace Norvi.Engine;

/// <summary>Whether the screen may go dark while nobody touches the machine. It may, unless somebody keeps it awake.</summary>
public static class ScreenSleep
{
    private static readonly PerRun<HashSet<Hold>> Holds = new();

    /// <summary>The system's own setting decides.</summary>
    public static bool IsAllowed => Holds.Value.Count == 0;

    /// <summary>Keeps the screen awake until the result is disposed. Several may do so at once.</summary>
    public static IDisposable KeepAwake() => new Hold();

    private sealed class Hold : IDisposable
    {
        private readonly HashSet<Hold> holds = Holds.Value;
        private readonly IHost host = App.Host;

        public Hold()
        {
            holds.Add(this);
            if (holds.Count == 1) host.SetKeepsAwake(true);
        }

        public void Dispose()
        {
            if (holds.Remove(this) && holds.Count == 0) host.SetKeepsAwake(false);
        }
    }
}
