using System.Collections;
using static Norvi.app.ui.ResolutionSettings;

namespace Norvi.app.ui;

/// <summary>Watches the screen and says of which class it is. Every size of the interface follows from that.</summary>
public static class DeviceClassManager
{
    private static readonly PerRun<Watch> State = new();

    /// <summary>Another class or orientation: the screen is to be laid out again. Not told for the first one.</summary>
    public static event Action OnDeviceClassUpdated { add => State.Value.Updated += value; remove => State.Value.Updated -= value; }

    /// <summary>Null until the root layout was first seen.</summary>
    public static DeviceInterpolation? DeviceInterpolation => State.Value.Interpolation;

    public static DeviceClass CurrentMode => DeviceInterpolation?.Primary ?? DeviceClass.Unknown;

    public static SimpleOrientation CurrentOrientation => RectWidth > RectHeight ? SimpleOrientation.Landscape : SimpleOrientation.Portrait;

    public static IDeviceSpecifier DeviceSpecifier { get => State.Value.Device; set => State.Value.Device = value; }

    public static bool HasCoreLayout => CoreLayout is not null;

    /// <summary>The place of the root layout, or null without one.</summary>
    public static RectTransform? CoreLayout => LayoutManager.CoreLayout?.Rect;

    /// <summary>Width of the root layout in units, or 0 without one.</summary>
    public static float RectWidth => CoreLayout?.Width ?? 0;

    public static float RectHeight => CoreLayout?.Height ?? 0;

    /// <summary>Gives the window a sensible size. To be called once, when it opens.</summary>
    public static void SetupScreenResolution() => ScreenAdjuster.SetupScreenResolution(DeviceSpecifier.DPI / REFERENCE_DPI);

    /// <summary>Told when the web view shows. A page in the browser changes nothing of the window.</summary>
    public static void StartedShowingSystemPopup() { }

    /// <summary>Told when the web view has gone.</summary>
    public static void FinishedShowingSystemPopup() { }

    /// <summary>For a scene without the root layout, whose window nobody watches: it keeps the class that it has now.</summary>
    public static void ClassifyOnce() => State.Value.UpdateDeviceClass(forced: false);

    private sealed class Watch
    {
        private readonly ScreenAdjuster adjuster = new();
        private DeviceClass previousMode;
        private SimpleOrientation previousOrientation;

        public Watch() => Routines.Run(CheckEachFrame());

        public Action? Updated { get; set; }
        public DeviceInterpolation? Interpolation { get; private set; }
        public IDeviceSpecifier Device { get; set; } = new DeviceSpecifier();

        private void Check()
        {
            if (LayoutManager.CoreLayout is not { } layout) return;
            var forced = adjuster.ScreenDPIChanged;
            if (forced) Device = new DeviceSpecifier();
            else if (!adjuster.ScreenSizeChanged) return;
            layout.ShowScreenError(!AcceptableScreenResolution);
            UpdateDeviceClass(forced);
        }

        private IEnumerator CheckEachFrame()
        {
            while (true)
            {
                // Not yet in the first step, which runs while this object is being made.
                yield return null;
                Guard.Run(Check, nameof(DeviceClassManager));
            }
        }

        public void UpdateDeviceClass(bool forced)
        {
            SetupCanvasScale();
            Interpolation = GetDeviceClass(Device);
            if (!forced && previousMode == CurrentMode && previousOrientation == CurrentOrientation) return;
            var isFirst = previousMode == DeviceClass.Unknown;
            (previousMode, previousOrientation) = (CurrentMode, CurrentOrientation);
            PlatformDebug.VerboseWarning($"Device class updated: Mode: {CurrentMode}, Orientation: {CurrentOrientation}");
            if (!isFirst) Guard.Tell(Updated, handler => handler(), nameof(OnDeviceClassUpdated));
        }
    }
}
