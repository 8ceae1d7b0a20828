namespace Norvi.Engine;

/// <summary>
/// Works the application frame by frame on the thread that made it. The order of a frame is what everything else relies on;
/// it is the body of <see cref="RunFrame"/>.
/// </summary>
public sealed class FrameLoop : IDisposable
{
    public const double FixedStep = 0.02;
    private const int MostFixedSteps = 5;

    /// <summary>After so many seconds without an event or a change on the screen, fewer frames do; the next event ends that at once.</summary>
    private const double CalmAfter = 1;
    private const int CalmFrameRate = 20;

    /// <summary>And fewer still after these: as few as keep up with the fixed steps.</summary>
    private const double AsleepAfter = 4;
    private const int AsleepFrameRate = 12;

    private readonly IHost host;
    private double fixedTime;
    private double lastChange;

    public FrameLoop(IHost host)
    {
        this.host = host;
        MainThread.Claim(host.Wake);
        App.Internals.Host = host;
        fixedTime = Clock.Now;
        Canvas.Fit(host.PixelSize);
    }

    /// <summary>Whether a quit was agreed and its last work is done.</summary>
    public bool Ended => App.Internals.Stage == AppStage.Ended;

    /// <summary>Makes the calling thread the main thread, for hosts that do not keep to one thread.</summary>
    public void MakeCurrent() => MainThread.Claim(host.Wake);

    /// <summary>Runs frames until the application has ended; answers its exit code.</summary>
    public int Run()
    {
        while (!Ended)
        {
            var begun = Clock.Now;
            RunFrame();
            var rate = Math.Min(App.TargetFrameRate, (begun - lastChange) switch
            {
                > AsleepAfter => AsleepFrameRate,
                > CalmAfter => CalmFrameRate,
                _ => int.MaxValue,
            });
            var rest = 1.0 / rate - (Clock.Now - begun);
            if (rest > 0) host.Rest(rest);
        }
        return App.Internals.ExitCode;
    }

    public void RunFrame()
    {
        Clock.BeginFrame();
        Sound.BeginFrame();
        Microphone.BeginFrame();
        Input.BeginFrame();
        foreach (var hostEvent in host.TakeEvents())
        {
            lastChange = Clock.FrameTime;
            Guard.Run(() => Handle(hostEvent), hostEvent.GetType().Name);
        }

        RunFixedSteps();

        Scene.StartNew();
        Scene.Call(FrameCallback.Update);

        Routines.StepAll();

        MainThread.Drain();

        Scene.Call(FrameCallback.LateUpdate);

        Frame.BeginLayout();
        Layout.Run();
        if (Scene.NeedsPaint && !App.IsQuitting && !host.IsMinimised)
        {
            Scene.NeedsPaint = false;
            lastChange = Clock.FrameTime;
            Guard.Run(() => host.Draw(Painter.Paint), "drawing");
            Guard.Run(Pointer.LookAgain, "the pointer");
        }

        Routines.StepAtFrameEnd();
        Frame.RunEnd();
        Scene.ReleaseDestroyed();
        App.AdvanceQuit();
    }

    /// <summary>Ends the run: releases the scene and every service, newest first, and closes the window.</summary>
    public void Dispose()
    {
        Scene.Root.Destroy();
        Scene.ReleaseDestroyed();
        RunState.End();
        host.Dispose();
        SynchronizationContext.SetSynchronizationContext(null);
    }

    private void RunFixedSteps()
    {
        var steps = 0;
        while (fixedTime + FixedStep <= Clock.FrameTime && steps++ < MostFixedSteps)
        {
            fixedTime += FixedStep;
            Scene.Call(FrameCallback.FixedStep);
        }
        // After a long frame the steps that were missed are let go.
        if (Clock.FrameTime - fixedTime > FixedStep) fixedTime = Clock.FrameTime;
    }

    private void Handle(HostEvent hostEvent)
    {
        switch (hostEvent)
        {
            case WindowResized:
                Canvas.Fit(host.PixelSize);
                App.TellResized();
                break;
            case FocusChanged { Focused: var focused }:
                Input.Handle(hostEvent);
                Scene.TellFocus(focused);
                App.TellFocus(focused);
                break;
            case CloseRequested:
                App.RequestQuit();
                break;
            case LinkForwarded { Link: var link }:
                App.TakeLink(link);
                break;
            default:
                Input.Handle(hostEvent);
                break;
        }
    }
}
