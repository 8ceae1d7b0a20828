using System.Collections;

namespace Norvi.app.activities;

/// <summary>Work that ends early when its token says so.</summary>
public delegate Task CancellationTask(System.Threading.CancellationToken token);

/// <summary>A screen as the <see cref="ActivityManager"/> drives it.</summary>
public interface IActivityLoader
{
    /// <summary>The last refresh that was asked for, or null before the first.</summary>
    Task? Refresh { get; }

    /// <summary>What the back key and the back button do here.</summary>
    void GoBack();

    /// <summary>Ends the screen for good.</summary>
    void Remove();

    /// <summary>Builds the screen anew, or only lays out what it has.</summary>
    Task RefreshComponentsAsync(bool fullLoad);

    /// <summary>Once, after the screen was first built.</summary>
    Task OnActivityLoaded();

    /// <summary>Builds the screen for the first time, or again for another class of device.</summary>
    Task ReInitOnLayoutChange(bool initial);
}

/// <summary>A screen that keeps its state in a <typeparamref name="T"/>.</summary>
public interface IActivityLoader<in T> : IActivityLoader
{
    /// <param name="layout">The state to show; null leaves the choice to the screen.</param>
    /// <param name="context">The topic that the screen works on, if it needs one.</param>
    Task Initialise(T? layout, IActivityContext? context);
}

/// <summary>Work that ends with its screen.</summary>
public interface IActivityRoutines
{
    void StopAllTaskRoutines();

    /// <summary>Stops the work that <see cref="RunTask"/> or <see cref="RunRoutine"/> returned this task for.</summary>
    void StopTaskRoutine(Task task);

    Task RunTask(CancellationTask task);

    Task RunRoutine(IEnumerator routine);
}

public interface ILayoutRetriever
{
    IActivityLayout? ActivityLayout { get; }
}

/// <summary>The state of a screen. It outlives the screen and is handed to the next one of its kind.</summary>
public interface IActivityLayout
{
    /// <summary>Prepares the state for a page.</summary>
    void Initialise(ActivityPage.ePage page);
}

/// <summary>A screen that is a game: its state is not kept for the next one.</summary>
public interface IGameScreen
{
    /// <summary>Throws away a recording that is being made. The game hears no more of it.</summary>
    void DiscardRecordingInHand() { }
}
