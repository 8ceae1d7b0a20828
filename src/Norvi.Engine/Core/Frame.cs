using System.Runtime.CompilerServices;

namespace Norvi.Engine;

/// <summary>Waiting for frames: <c>await Frame.Next</c> resumes after a whole layout pass and, where something changed, its drawing.</summary>
public static class Frame
{
    private static readonly PerRun<FrameEndQueue> State = new();

    public static FrameAwaitable Next => default;

    internal static void Continue(Action continuation) => State.Value.Add(continuation);

    /// <summary>Those who wait by now see the whole layout pass that follows; later ones wait for the next.</summary>
    internal static void BeginLayout() => State.Value.Gather();

    internal static void RunEnd() => State.Value.Run();

    public readonly struct FrameAwaitable
    {
        public Awaiter GetAwaiter() => default;
    }

    public readonly struct Awaiter : INotifyCompletion
    {
        public bool IsCompleted => false;

        public void OnCompleted(Action continuation) => Continue(continuation);

        public void GetResult() { }
    }

    private sealed class FrameEndQueue
    {
        private readonly Lock gate = new();
        private List<Action> waiting = [];
        private List<Action> running = [];

        public void Add(Action continuation)
        {
            lock (gate) waiting.Add(continuation);
        }

        public void Gather()
        {
            lock (gate) (waiting, running) = (running, waiting);
        }

        public void Run()
        {
            foreach (var continuation in running) Guard.Run(continuation, "after a frame");
            running.Clear();
        }
    }
}
