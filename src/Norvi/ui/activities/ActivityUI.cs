namespace Norvi.app.activities;

/// <summary>The base of what builds a screen's widgets.</summary>
public abstract class ActivityUI<T> : IActivityUI<T>
{
    public abstract Task LoadAllPrefabs(IActivityUIContext<T> context);

    public abstract Task LayoutPrefabs(IActivityUIContext<T> context);

    public virtual Task ReInitOnLayoutChange(IActivityUIContext<T> context) => Task.CompletedTask;

    /// <summary>Takes everything that the screen attached out of the root layout.</summary>
    public virtual void Remove() => LayoutManager.CoreLayout?.RemoveAndDestroyInstalledPanels();
}

/// <summary>The base of what builds a screen with a video.</summary>
public abstract class VideoActivityUI<T> : ActivityUI<T>, IVideoActivityUI<T>
{
    public abstract void PauseVideo();
}
