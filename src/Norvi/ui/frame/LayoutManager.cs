namespace Norvi.app.ui;

/// <summary>Installs the one root layout that all screens are shown in, and says whether the interface is busy.</summary>
public static class LayoutManager
{
    public const string CoreLayoutPath = "BaseLayoutTemplates/CORE_LAYOUT";

    private static readonly PerRun<Installation> State = new();

    /// <summary>Null before the installation and after the removal.</summary>
    public static CorePanelLayout? CoreLayout => State.Value.Layout is { Alive: true } layout ? layout : null;

    public static bool BaseLayoutInstalled => CoreLayout is not null;

    /// <summary>Whether keys and buttons should be left alone: a dialog loads, or without one the screen.</summary>
    public static bool IsLoading => CoreLayout is not { } layout || (layout.GetModal()?.IsLoading ?? layout.IsLoading);

    /// <exception cref="KeyNotFoundException">The layout's template is missing: nothing could ever be shown.</exception>
    public static void InstallLayout()
    {
        var made = Templates.Create(CoreLayoutPath, Scene.Root);
        State.Value.Layout = made.Get<CorePanelLayout>()
            ?? throw new InvalidOperationException("Base layout prefab has not got a layout component");
    }

    public static void RemoveLayout() => CoreLayout?.Object.Destroy();

    private sealed class Installation : IDisposable
    {
        private readonly IDisposableEventRegister events = EventQueue.CreateEventRegistry();

        public Installation()
        {
            events.RegisterEventHandler<DynamicUIUpdatedEvent>(_ => Layout?.GetModal()?.ShowLoadingOverlay(false));
            events.RegisterEventHandler<DisplayLoadingModalEvent>(request => Layout?.GetModal()?.ShowLoadingOverlay(request.Display));
        }

        public CorePanelLayout? Layout { get; set; }

        public void Dispose() => events.Dispose();
    }
}
