namespace Norvi.util.web;

/// <summary>
/// The one source of links on every desktop: the one that the program was started with, then those that later starts have handed
/// over, oldest first. Links carry session identifiers and tokens, so the log only says whether there was one.
/// </summary>
public static class WindowsLinkHandler
{
    private static readonly PerRun<Links> State = new();

    /// <summary>A later start has handed a link over; it waits for <see cref="CheckForLink"/>.</summary>
    public static event Action LinkArrived { add => State.Value.Arrived += value; remove => State.Value.Arrived -= value; }

    public static bool HasLink => State.Value.LaunchLink is not null || State.Value.Forwarded.Count > 0;

    public static void Start() => App.LinkReceived += Keep;

    public static void Shutdown() => App.LinkReceived -= Keep;

    /// <summary>Takes the next link, which nobody will get again; null when none waits.</summary>
    public static string? CheckForLink()
    {
        var state = State.Value;
        var link = state.LaunchLink;
        state.UsedArg = true;
        if (link is not null) return link;
        Log.Message($"Result from Windows deep link check: {(state.Forwarded.TryDequeue(out link) ? "a link" : "none")}");
        return link;
    }

    private static void Keep(string link)
    {
        State.Value.Forwarded.Add(link);
        State.Value.Arrived?.Invoke();
    }

    private sealed class Links
    {
        public bool UsedArg { get; set; }
        public string? LaunchLink => UsedArg ? null : Launch.Link;
        public WaitingLinks Forwarded { get; } = new();
        public Action? Arrived { get; set; }
    }
}
