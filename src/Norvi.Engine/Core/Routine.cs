using System.Collections;

namespace Norvi.Engine;

/// <summary>What a routine may yield to wait for: done once <see cref="IsDone"/> is true.</summary>
public interface IWaitable
{
    bool IsDone { get; }
}

/// <summary>Yielded by a routine that wants to go on after this frame's layout and drawing.</summary>
public sealed class EndOfFrame
{
    public static readonly EndOfFrame Instance = new();

    private EndOfFrame() { }
}

/// <summary>
/// Work that is spread over frames. Its enumerator yields what to wait for: null (the next frame), <see cref="EndOfFrame"/>,
/// another enumerator or routine (run to its end first), an <see cref="IWaitable"/> or a <see cref="Task"/>.
/// </summary>
public sealed class Routine : IWaitable
{
    private readonly Stack<IEnumerator> nested = new();
    private readonly SceneObject? owner;
    private readonly string origin;
    private readonly int ownerWaking;
    private object? waitingFor;
    private bool stepping;

    internal Routine(IEnumerator body, SceneObject? owner)
    {
        nested.Push(body);
        this.owner = owner;
        ownerWaking = owner?.Wakings ?? 0;
        origin = body.GetType().Name;
    }

    public bool IsDone { get; private set; }

    /// <summary>The fault that ended the routine, or null.</summary>
    public Exception? Fault { get; private set; }

    /// <summary>Raised once, when the routine has ended in whatever way.</summary>
    public event Action<Routine>? Ended;

    internal bool WaitsForFrameEnd => !IsDone && waitingFor is EndOfFrame;

    /// <summary>Ends the routine where it stands; its finally blocks run. One that stops itself still gets to its next yield.</summary>
    public void Stop()
    {
        if (!IsDone) End(null);
    }

    /// <summary>Goes on if what the routine waits for has come.</summary>
    internal void Step()
    {
        if (IsDone) return;
        // An object that slept and woke again since has begun its work anew.
        if (owner is not null && (!owner.ActiveInHierarchy || owner.Wakings != ownerWaking))
        {
            Stop();
            return;
        }
        stepping = true;
        try
        {
            if (Ready())
            {
                waitingFor = null;
                Advance();
            }
        }
        catch (Exception fault)
        {
            End(fault);
        }
        stepping = false;
        if (IsDone) Close();
    }

    private bool Ready()
    {
        switch (waitingFor)
        {
            case Routine { IsDone: true, Fault: { } fault }:
                throw fault;
            case Task { IsCompleted: true } task:
                task.GetAwaiter().GetResult();
                return true;
            case Task:
                return false;
            case IWaitable waitable:
                return waitable.IsDone;
            default:
                return true;
        }
    }

    private void Advance()
    {
        while (!IsDone && nested.TryPeek(out var current))
        {
            if (!current.MoveNext())
            {
                nested.Pop();
                (current as IDisposable)?.Dispose();
                continue;
            }
            if (IsDone) return;
            if (current.Current is IEnumerator inner)
            {
                nested.Push(inner);
                continue;
            }
            waitingFor = current.Current;
            // Whatever else is yielded means the next frame, as null does.
            if (waitingFor is not (IWaitable or Task) || !Ready()) return;
            waitingFor = null;
        }
        if (!IsDone) End(null);
    }

    private void End(Exception? fault)
    {
        IsDone = true;
        Fault = fault;
        // An enumerator can't be disposed while it runs: its finally blocks would run twice, or not at all.
        if (!stepping) Close();
    }

    private void Close()
    {
        while (nested.TryPop(out var left)) Guard.Run(() => (left as IDisposable)?.Dispose(), origin);
        var ended = Ended;
        if (Fault is not null && ended is null) Log.Exception(Fault, origin);
        if (ended is not null) Guard.Run(() => ended(this), origin);
    }
}
