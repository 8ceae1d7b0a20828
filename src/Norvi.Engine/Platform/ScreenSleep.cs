namespace Norvi.Engine;

/// <summary>Whether the screen may go dark while nobody touches the machine. It may, unless somebody keeps it awake.</summary>
public static class ScreenSleep
{
    private static readonly PerRun<Holds> State = new();

    /// <summary>The system's own setting decides.</summary>
    public static bool IsAllowed => State.Value.Open.Count == 0;

    /// <summary>Keeps the screen awake until the result is disposed, or the application ends. Several may do so at once.</summary>
    public static IDisposable KeepAwake() => new Hold(State.Value.Open, App.Host);

    private sealed class Holds : IDisposable
    {
        public HashSet<Hold> Open { get; } = [];

        public void Dispose()
        {
            foreach (var hold in Open.ToArray()) hold.Dispose();
        }
    }

    private sealed class Hold : IDisposable
    {
        private readonly HashSet<Hold> open;
        private readonly IHost host;

        public Hold(HashSet<Hold> open, IHost host)
        {
            (this.open, this.host) = (open, host);
            open.Add(this);
            if (open.Count == 1) host.SetKeepsAwake(true);
        }

        public void Dispose()
        {
            if (open.Remove(this) && open.Count == 0) host.SetKeepsAwake(false);
        }
    }
}
