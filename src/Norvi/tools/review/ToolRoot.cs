using System.Collections;

namespace Norvi.util.video;

/// <summary>The root of a video tool's scene. It does for topics and requests what the application's root object does.</summary>
public abstract class ToolRoot : Component, ICoroutineScheduler
{
    private const int PoolWorkers = 7;

    private CoroutinePool pool = null!;

    protected VideoController Video { get; private set; } = null!;

    public Routine StartCoroutine(IEnumerator routine) => base.Run(routine);

    /// <summary>Runs a routine on one of the pool's workers.</summary>
    public new Task Run(IEnumerator routine) => pool.Run(routine);

    protected override void OnCreate()
    {
        Video = Get<VideoController>() ?? throw new InvalidOperationException($"{Object.Name} has no video controller.");
        pool = new CoroutinePool(this, PoolWorkers);
        RootServices.Scheduler = this;
        App.HasUnfinishedWork += static () => !RootServices.BackgroundActions.IsIdle;
    }
}
