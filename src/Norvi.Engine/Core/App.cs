namespace Norvi.Engine;

/// <summary>The running application as its own code sees it: its window, and how it ends.</summary>
public static class App
{
    private static readonly PerRun<AppState> State = new();

    /// <summary>The window, or the surface in memory that stands in for it.</summary>
    public static IHost Host => State.Value.Host ?? throw new InvalidOperationException("No frame loop runs yet.");

    /// <summary>Frames per second that the loop aims at.</summary>
    public static int TargetFrameRate { get => State.Value.TargetFrameRate; set => State.Value.TargetFrameRate = Math.Clamp(value, 1, 240); }

    /// <summary>Screen refreshes that one frame lasts at least; 0 leaves the pace to <see cref="TargetFrameRate"/> alone.</summary>
    public static int VSyncFrames { get => State.Value.VSyncFrames; set => State.Value.VSyncFrames = Math.Clamp(value, 0, 4); }

    public static bool HasFocus => State.Value.Host?.Focused ?? false;

    /// <summary>The window gained or lost the focus.</summary>
    public static event Action<bool> FocusChanged { add => State.Value.FocusChanged += value; remove => State.Value.FocusChanged -= value; }

    /// <summary>The window has another size, in pixels. The scene's root already has it.</summary>
    public static event Action Resized { add => State.Value.Resized += value; remove => State.Value.Resized -= value; }

    /// <summary>A second start handed its link over. Links that came before anybody listened are told a frame after somebody does.</summary>
    public static event Action<string> LinkReceived
    {
        add
        {
            State.Value.LinkReceived += value;
            MainThread.Post(TellLinks);
        }
        remove => State.Value.LinkReceived -= value;
    }

    /// <summary>Asked before the application ends; one "false" keeps it running.</summary>
    public static event Func<bool> QuitRequested { add => State.Value.QuitRequested += value; remove => State.Value.QuitRequested -= value; }

    /// <summary>Asked each frame after the quit is agreed and the window gone: true keeps the frames going, for 5 s at most.</summary>
    public static event Func<bool> HasUnfinishedWork { add => State.Value.HasUnfinishedWork += value; remove => State.Value.HasUnfinishedWork -= value; }

    /// <summary>Asks whether the application may end, and ends it if nobody objects.</summary>
    public static void RequestQuit()
    {
        if (State.Value.Stage != AppStage.Running) return;
        if (Ask(State.Value.QuitRequested, whenSilent: true, static answers => answers.All(agreed => agreed))) Quit();
    }

    /// <summary>Ends the application without asking: the window closes, unfinished work is done, the frames stop.</summary>
    public static void Quit(int exitCode = 0)
    {
        if (State.Value.Stage != AppStage.Running) return;
        State.Value.Stage = AppStage.Finishing;
        State.Value.ExitCode = exitCode;
        State.Value.FinishBy = Clock.Now + 5;
        State.Value.Host?.Hide();
    }

    /// <summary>Whether a quit was agreed.</summary>
    public static bool IsQuitting => State.Value.Stage != AppStage.Running;

    internal static AppState Internals => State.Value;

    internal static void TellFocus(bool focused) => Guard.Tell(State.Value.FocusChanged, handler => handler(focused), nameof(FocusChanged));

    internal static void TellResized() => Guard.Tell(State.Value.Resized, handler => handler(), nameof(Resized));

    /// <summary>Shows the window and tells the link, if there is one. An application that is ending takes none.</summary>
    internal static bool TakeLink(string link)
    {
        if (State.Value.Stage != AppStage.Running) return false;
        State.Value.Host?.BringToFront();
        if (link.Length > 0) State.Value.Links.Add(link);
        TellLinks();
        return true;
    }

    private static void TellLinks()
    {
        while (State.Value.LinkReceived is { } handlers && State.Value.Links.TryDequeue(out var link))
            Guard.Tell(handlers, handler => handler(link), nameof(LinkReceived));
    }

    /// <summary>Looks whether the unfinished work is done, once a quit is agreed.</summary>
    internal static void AdvanceQuit()
    {
        if (State.Value.Stage != AppStage.Finishing) return;
        var unfinished = Ask(State.Value.HasUnfinishedWork, whenSilent: false, static answers => answers.Any(busy => busy));
        if (!unfinished || Clock.Now >= State.Value.FinishBy) State.Value.Stage = AppStage.Ended;
    }

    /// <summary>Every handler is asked, also after an answer that decides; one that throws does not count.</summary>
    private static bool Ask(Func<bool>? handlers, bool whenSilent, Func<IReadOnlyList<bool>, bool> decide)
    {
        var answers = new List<bool>();
        Guard.Tell(handlers, handler => answers.Add(handler()), "a quit");
        return answers.Count == 0 ? whenSilent : decide(answers);
    }
}

internal enum AppStage
{
    Running,
    Finishing,
    Ended,
}

internal sealed class AppState
{
    public IHost? Host;
    public int TargetFrameRate = 60;
    public int VSyncFrames;
    public AppStage Stage;
    public int ExitCode;
    public double FinishBy;
    public Action<bool>? FocusChanged;
    public Action? Resized;
    public Action<string>? LinkReceived;
    public readonly WaitingLinks Links = new();
    public Func<bool>? QuitRequested;
    public Func<bool>? HasUnfinishedWork;
}
