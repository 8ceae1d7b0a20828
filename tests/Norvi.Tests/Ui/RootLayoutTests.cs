using Norvi.app.events.ui;
using Norvi.app.ui;
using Norvi.Engine;
using Norvi.Tests.Hosting;
using Norvi.util.eventsystem;
using static Norvi.app.ui.ResolutionSettings;

namespace Norvi.Tests.Ui;

[Collection(ApplicationTests.Name)]
public sealed class RootLayoutTests
{
    [Fact]
    public void The_application_starts_under_the_overlay_and_shows_once_it_is_laid_out()
    {
        using var run = new TestRun();
        FrameTemplates.Register();
        Assert.True(LayoutManager.IsLoading);
        LayoutManager.InstallLayout();
        run.NextFrame();
        Assert.True(LayoutManager.IsLoading);

        run.Await(DynamicUIManager.UpdateUIElements(true));
        Assert.False(LayoutManager.IsLoading);
        run.Pass(0.45);

        Assert.False(Scene.Root.FindChild("m_Overlay")!.ActiveInHierarchy);
        var device = DeviceClassManager.DeviceInterpolation!;
        Assert.Equal((DeviceClass.Medium_Landscape, DeviceClass.Small_Landscape), (device.Primary, device.Secondary));
        Assert.Equal(0.333, device.InterpolationValue, 0.001);
        Assert.Empty(run.Faults);
        EventQueue.SendEvent(new DisplayLoadingEvent());
        Assert.True(LayoutManager.IsLoading);
    }
}
