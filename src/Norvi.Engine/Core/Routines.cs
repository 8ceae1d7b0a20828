using System.Collections;

namespace Norvi.Engine;

/// <summary>Steps all routines of the run, once a frame each.</summary>
public static class Routines
{
    private static readonly PerRun<RoutineList> State = new();

    /// <summary>Routines that have not ended.</summary>
    public static int Count => State.Value.Count;

    /// <summary>Starts a routine that ends with <paramref name="owner"/>'s deactivation or destruction. Its first step runs inside this call.</summary>
    public static Routine Run(IEnumerator body, SceneObject? owner = null)
    {
        var routine = new Routine(body, owner);
        State.Value.Start(routine);
        return routine;
    }

    internal static void StepAll() => State.Value.Step(atFrameEnd: false);

    internal static void StepAtFrameEnd() => State.Value.Step(atFrameEnd: true);

    private sealed class RoutineList : IDisposable
    {
        private readonly List<Routine> running = [];

        public int Count => running.Count(routine => !routine.IsDone);

        public void Start(Routine routine)
        {
            routine.Step();
            if (!routine.IsDone) running.Add(routine);
        }

        public void Step(bool atFrameEnd)
        {
            // Routines started by a step have had their first one: they wait for the next frame.
            for (int index = 0, present = running.Count; index < present; index++)
            {
                if (running[index].WaitsForFrameEnd == atFrameEnd) running[index].Step();
            }
            running.RemoveAll(routine => routine.IsDone);
        }

        public void Dispose()
        {
            foreach (var routine in running.ToArray()) routine.Stop();
        }
    }
}
