using System.Collections;
using CancellationToken = Norvi.util.webapi.requests.CancellationToken;

namespace Norvi.app.activities;

/// <summary>The root of all screens.</summary>
public abstract class Activity
{
    /// <summary>The language whose font draws transliterations in the games.</summary>
    public static Language TransliterationLanguage => Language.British_English;
}

/// <summary>
/// The base of a screen: an activity that handles its events, a layout that is its state (<typeparamref name="T"/>), and a UI that
/// builds its widgets (<typeparamref name="U"/>). What belongs to the screen ends with it: widgets, event handlers, tasks.
/// </summary>
public abstract class Activity<T, U> : Activity, IActivityLoader<T>, IActivityRoutines, ILayoutRetriever
    where T : class, IActivityLayout
    where U : class, IActivityUI<T>
{
    private readonly List<OwnWork> ownWork = [];
    private ActivityUIContext<T>? uiContext;
    private IDisposableEventRegister? disposableEventRegister;

    public Task? Refresh { get; private set; }

    /// <summary>Set by the concrete screen when it is initialised.</summary>
    public U ActivityUI { get; protected set; } = null!;

    /// <summary>Set by the concrete screen when it is initialised.</summary>
    public T ActivityLayout { get; protected set; } = null!;

    IActivityLayout? ILayoutRetriever.ActivityLayout => ActivityLayout;

    /// <summary>There is one from the initialisation on. That of a removed screen is cancelled.</summary>
    public IActivityUIContext<T> ActivityUIContext => uiContext!;

    /// <summary>The screen was left. Whoever comes back from an await asks before it acts.</summary>
    public bool IsRemoved { get; private set; }

    public abstract void GoBack();

    public virtual Task Initialise(T? layout, IActivityContext? context)
    {
        if (IsRemoved) return Task.CompletedTask;
        uiContext ??= new ActivityUIContext<T>(layout);
        return Initialise(layout);
    }

    /// <summary>Concrete screens set their UI and layout here, and call this one for their event handlers.</summary>
    public virtual Task Initialise(T? layout)
    {
        if (IsRemoved) return Task.CompletedTask;
        uiContext ??= new ActivityUIContext<T>(layout);
        disposableEventRegister?.Dispose();
        disposableEventRegister = EventQueue.CreateEventRegistry();
        RenewEventRegistry(disposableEventRegister);
        return Task.CompletedTask;
    }

    public virtual async Task ReInitOnLayoutChange(bool initial)
    {
        if (IsRemoved) return;
        if (!initial)
        {
            uiContext?.Dispose();
            uiContext = new ActivityUIContext<T>(ActivityLayout);
        }
        await RefreshComponentsAsync(fullLoad: true);
        if (!IsRemoved) await ActivityUI.ReInitOnLayoutChange(ActivityUIContext);
    }

    public virtual Task OnActivityLoaded() => Task.CompletedTask;

    /// <summary>Refreshes never overlap: each begins when the one before has ended, well or badly.</summary>
    public Task RefreshComponentsAsync(bool fullLoad)
    {
        if (IsRemoved) return Task.CompletedTask;
        // The refresh is the last of the chain before its first step runs, which may ask for another.
        var begin = new TaskCompletionSource();
        var refresh = Refresh = RefreshAfter(Refresh, begin.Task, fullLoad);
        begin.SetResult();
        return refresh;
    }

    /// <summary>Each step runs, whatever the ones before did: nothing of the screen may stay behind.</summary>
    public void Remove()
    {
        if (IsRemoved) return;
        IsRemoved = true;
        Guard.Run(BeforeRemove, Origin(nameof(BeforeRemove)));
        SystemManager.Instance.SelectionManager.RefreshingLayout = true;
        FunctionTimerManager.Instance?.ClearTimers();
        Guard.Run(() => ActivityUI?.Remove(), Origin(nameof(Remove)));
        uiContext?.Dispose();
        disposableEventRegister?.Dispose();
        disposableEventRegister = null;
        StopAllTaskRoutines();
        Guard.Run(AfterRemove, Origin(nameof(AfterRemove)));
    }

    /// <summary>Runs work that ends with the screen. The returned task never fails: a fault is logged.</summary>
    public Task RunTask(CancellationTask task)
    {
        if (IsRemoved) return Task.CompletedTask;
        var source = new CancellationTokenSource();
        return RunOwn(() => task(source.Token), source.Cancel);
    }

    /// <summary>Steps a routine that ends with the screen. The returned task never fails: a fault is logged.</summary>
    public Task RunRoutine(IEnumerator routine)
    {
        if (IsRemoved) return Task.CompletedTask;
        var token = new CancellationToken();
        return RunOwn(() => RootServices.Scheduler.Run(StepUntilCancelled(routine, token)), token.Cancel);
    }

    public void StopTaskRoutine(Task task) => ownWork.Find(work => work.Ended == task)?.Cancel();

    public void StopAllTaskRoutines()
    {
        foreach (var work in ownWork.ToArray()) Guard.Run(work.Cancel, Origin(nameof(StopAllTaskRoutines)));
    }

    /// <summary>The place to register the screen's event handlers; they end with the screen.</summary>
    protected virtual void RenewEventRegistry(IEventRegister eventRegister) { }

    protected virtual void BeforeRemove() { }

    protected virtual void AfterRemove() { }

    /// <summary>After every refresh that was not cut short.</summary>
    protected virtual Task AfterRefresh() => Task.CompletedTask;

    private async Task RefreshAfter(Task? previous, Task begin, bool fullLoad)
    {
        await begin;
        await previous.WhenEnded();
        if (IsRemoved || uiContext is not { } context) return;
        context.Layout = ActivityLayout;
        var token = context.CancellationToken;
        try
        {
            if (fullLoad) await ActivityUI.LoadAllPrefabs(context);
            if (token.Cancelled) return;
            var selection = SystemManager.Instance.SelectionManager;
            selection.SelectableFields.Clear();
            await ActivityUI.LayoutPrefabs(context);
            if (token.Cancelled) return;
            selection.RefreshingLayout = false;
            await AfterRefresh();
        }
        catch (Exception fault) when (token.Cancelled)
        {
            // Its widgets were taken from under it.
            if (fault is not OperationCanceledException) Log.Warning($"{GetType().Name}: a refresh was cut short: {fault.Message}");
        }
    }

    private Task RunOwn(Func<Task> start, Action cancel)
    {
        var work = new OwnWork(cancel);
        ownWork.Add(work);
        return work.Ended = Finish(start, work);
    }

    private async Task Finish(Func<Task> start, OwnWork work)
    {
        try
        {
            await start();
        }
        catch (OperationCanceledException)
        {
            // The way in which stopped work ends.
        }
        catch (Exception fault)
        {
            Log.Error($"Activity routine failed, with exception: {fault}");
        }
        finally
        {
            ownWork.Remove(work);
        }
    }

    private static IEnumerator StepUntilCancelled(IEnumerator routine, CancellationToken token)
    {
        using var end = routine as IDisposable;
        while (!token.Cancelled && routine.MoveNext()) yield return routine.Current;
    }

    private string Origin(string step) => $"{GetType().Name}.{step}";

    private sealed class OwnWork(Action cancel)
    {
        public Task? Ended { get; set; }

        public void Cancel() => cancel();
    }
}
