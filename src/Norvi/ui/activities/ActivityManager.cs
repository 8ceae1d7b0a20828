namespace Norvi.app.activities;

/// <summary>
/// Shows one screen at a time. There is no way back through the screens that were left: a switch ends the present one and makes a
/// new one, which gets the state of the last of its kind. Of several switches at once, the last one wins.
/// </summary>
public static class ActivityManager
{
    private static readonly PerRun<Manager> State = new();

    /// <summary>The present screen was built, for the first time or for another class of device.</summary>
    public static event Action OnActivityChangeComplete { add => State.Value.Built += value; remove => State.Value.Built -= value; }

    /// <summary>Null only before the first switch and in the middle of one.</summary>
    public static IActivityLoader? CurrentActivity => State.Value.CurrentActivity;

    public static IActivityLayout? CurrentLayout => (CurrentActivity as ILayoutRetriever)?.ActivityLayout;

    /// <summary>A screen was asked for and is not built yet.</summary>
    public static bool IsSwitching => State.Value.IsSwitching;

    /// <summary>Switches to a screen in the state in which the last of its kind was left.</summary>
    public static Task SwitchToActivity<T, U>()
        where T : class, IActivityLoader<U>, new()
        where U : class, IActivityLayout =>
        SwitchToActivity<T, U>(null, null);

    /// <summary>Switches to a screen. The task ends when the screen is loaded or another has taken its place; it never fails.</summary>
    /// <param name="layout">The state to show; null for that in which the last screen of this kind was left.</param>
    /// <param name="context">The topic that the screen works on, if it needs one.</param>
    public static Task SwitchToActivity<T, U>(U? layout, IActivityContext? context)
        where T : class, IActivityLoader<U>, new()
        where U : class, IActivityLayout =>
        TrySwitch<T, U>(layout, context);

    public static void ClearCachedLayouts() => State.Value.LayoutCache.ClearAll();

    public static void ClearCachedLayout<T>() where T : IActivityLayout => State.Value.LayoutCache.ClearCachedLayout<T>();

    /// <returns>Whether the screen was loaded, or has given way to another.</returns>
    internal static Task<bool> TrySwitch<T, U>(U? layout, IActivityContext? context)
        where T : class, IActivityLoader<U>, new()
        where U : class, IActivityLayout =>
        State.Value.SwitchToActivity<T, U>(layout, context);

    private sealed class Manager : IDisposable
    {
        private const double LongestWaitForRefresh = 10;

        private readonly IDisposableEventRegister eventRegistry = EventQueue.CreateEventRegistry();
        private int switches;

        /// <summary>The last switch that has built its screen.</summary>
        private int builtSwitch;

        /// <summary>The screen that is being built anew.</summary>
        private IActivityLoader? rebuilding;
        private bool deviceClassChanged;
        private bool isEndingScreen;

        public Manager()
        {
            eventRegistry.RegisterEventHandler<SystemBackButtonEvent>(SystemBackButtonEventHandler);
            eventRegistry.RegisterEventHandler<ToolBarButtonEvent>(ToolBarButtonEventHandler);
            DeviceClassManager.OnDeviceClassUpdated += () => Refresh().RunWithoutAwait();
        }

        public ActivityLayoutCache LayoutCache { get; } = new();
        public IActivityLoader? CurrentActivity { get; private set; }
        public Action? Built { get; set; }

        public bool IsSwitching => builtSwitch != switches;

        /// <summary>Only the present screen counts: one that was left may never get ready.</summary>
        private bool IsBuilding => IsSwitching || (rebuilding is not null && rebuilding == CurrentActivity);

        public async Task<bool> SwitchToActivity<T, U>(U? layout, IActivityContext? context)
            where T : class, IActivityLoader<U>, new()
            where U : class, IActivityLayout
        {
            var number = ++switches;
            T? activity = null;
            // A screen that is loaded may itself have led to the next one: then this switch has nothing left to do.
            bool Overtaken() => activity is null ? number != switches : activity != CurrentActivity;

            try
            {
                PlatformDebug.StrippedLog($"Switching to {typeof(T).Name}");
                EventQueue.SendEvent(new DisplayLoadingEvent());
                await WaitForRefresh(CurrentActivity);
                // Asked for by something that ends with the present screen, which has to be gone first.
                if (isEndingScreen) await Task.Yield();
                if (Overtaken()) return true;

                isEndingScreen = true;
                EndCurrentActivity(typeof(T));
                isEndingScreen = false;
                InstallLayout();
                CurrentActivity = activity = new T();
                await activity.Initialise(layout ?? LayoutCache.CachedLayoutOrDefault<U>(), context);
                if (Overtaken()) return true;
                await Refresh(activity, initial: true);
                if (Overtaken()) return true;
                builtSwitch = number;
                await RebuildIfDue();
                if (Overtaken()) return true;
                await activity.OnActivityLoaded();
                if (!Overtaken()) SystemCalls.GetServerTime();
                return true;
            }
            catch (Exception fault)
            {
                Log.Exception(fault, $"switching to {typeof(T).Name}");
                if (Overtaken()) return true;
                builtSwitch = number;
            }
            await ShowFailure(typeof(T));
            return false;
        }

        public void Dispose() => eventRegistry.Dispose();

        /// <summary>A refresh that never ends must not keep the learner on its screen.</summary>
        private static async Task WaitForRefresh(IActivityLoader? activity)
        {
            if (activity?.Refresh is not { IsCompleted: false } refresh) return;
            using var limit = new CancellationTokenSource(TimeSpan.FromSeconds(LongestWaitForRefresh), Clock.Provider);
            try
            {
                await refresh.OrCancellation(limit.Token);
            }
            catch (OperationCanceledException)
            {
                Log.Warning($"{activity.GetType().Name} was still being refreshed after {LongestWaitForRefresh} s.");
            }
        }

        private async Task ShowFailure(Type failed)
        {
            if (failed == typeof(SplashActivity)) EventQueue.SendEvent(new DisplayLoadingEvent(false));
            else await SwitchToActivity<SplashActivity, SplashLayout>(SplashLayout.Fail(), null);
        }

        /// <summary>What goes wrong here concerns a screen that nobody will see again.</summary>
        private void EndCurrentActivity(Type next)
        {
            var ended = CurrentActivity;
            Guard.Run(SystemManager.Instance.SelectionManager.ResetSelection, "the end of a screen");
            Guard.Run(ModalManager.ClearAll, "the end of a screen");
            Guard.Run(CloseOverlays, "the end of a screen");
            FunctionTimerManager.Instance?.ClearTimers();
            Guard.Run(ReportRecording, "the end of a screen");
            AnalyticsHandler.SwitchActivity(ended?.GetType(), next);
            if (ended is null) return;
            if (!IsGameActivity(ended)) LayoutCache.CacheLayout((ended as ILayoutRetriever)?.ActivityLayout);
            Guard.Run(ended.Remove, $"the end of {ended.GetType().Name}");
            CurrentActivity = null;
            Resources.ReleaseUnused();
        }

        /// <summary>A link may end a screen at any moment.</summary>
        private static void CloseOverlays()
        {
            WebViewPanel.Current?.Close();
            if (LayoutManager.CoreLayout is { IsHelp: true } layout) layout.HideGameHelpOverlay();
        }

        private static void ReportRecording()
        {
            if (AudioManager.Instance.RecordingController.CurrentlyRecording)
                PlatformDebug.LogError("recording was still active when switching activity!", PlatformDebug.ProductionLogLevel.ERROR);
        }

        private static void InstallLayout()
        {
            if (LayoutManager.BaseLayoutInstalled) return;
            LayoutManager.RemoveLayout();
            LayoutManager.InstallLayout();
        }

        private static bool IsGameActivity(IActivityLoader activity) => activity is IGameScreen;

        private async Task Refresh(IActivityLoader activity, bool initial)
        {
            await activity.Refresh.WhenEnded();
            await activity.ReInitOnLayoutChange(initial);
            if (activity == CurrentActivity) Guard.Tell(Built, handler => handler(), nameof(OnActivityChangeComplete));
        }

        /// <summary>Builds the present screen anew for another class of device, now or when what is being built is there.</summary>
        private async Task Refresh()
        {
            deviceClassChanged = IsBuilding;
            if (deviceClassChanged || CurrentActivity is not { } activity) return;
            rebuilding = activity;
            try
            {
                var refresh = Refresh(activity, initial: false);
                await Task.Yield();
                if (refresh.IsCompleted) await refresh;
                else await ShowLoadingDuring(refresh, activity);
            }
            finally
            {
                if (rebuilding == activity) rebuilding = null;
                await RebuildIfDue();
            }
        }

        private async Task ShowLoadingDuring(Task refresh, IActivityLoader activity)
        {
            EventQueue.SendEvent(new DisplayLoadingEvent(true));
            try
            {
                await refresh;
            }
            finally
            {
                // A switch that has begun meanwhile needs the overlay for itself.
                if (activity == CurrentActivity && !IsSwitching) EventQueue.SendEvent(new DisplayLoadingEvent(false));
            }
        }

        private async Task RebuildIfDue()
        {
            if (deviceClassChanged && !IsBuilding) await Refresh();
        }

        private void SystemBackButtonEventHandler(SystemBackButtonEvent released)
        {
            if (ModalManager.IsDisplayingModal)
            {
                if (ModalManager.CurrentModalHasCloseButton()) ModalManager.CurrentModalDismiss();
            }
            else if (LayoutManager.CoreLayout is { } layout && layout.GetModal() is { } panel)
            {
                if (panel.CloseButton is not { IsActive: true }) return;
                layout.EnableActivityCanvasLayout(true);
                layout.DetachGameObjectFromParent(panel.Object);
                panel.Object.ActiveSelf = false;
            }
            else
            {
                CurrentActivity?.GoBack();
            }
        }

        private void ToolBarButtonEventHandler(ToolBarButtonEvent pressed)
        {
            if (pressed.ButtonID != ToolBarButtonEvent.eButtonID.Back || CurrentActivity is not { } activity) return;
            pressed.PreventDefault();
            activity.GoBack();
        }
    }
}
