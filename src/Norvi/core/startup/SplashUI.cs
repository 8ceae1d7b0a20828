/*
 * Loads no prefabs; its layout step sends a DisplayLoadingEvent carrying true and completes at
 * once, and this class does not send the opposite event.
 */
using Norvi.app.events.ui;
using Norvi.util.eventsystem;

namespace Norvi.app.activities.splash;

/// <summary>Keeps the loading overlay on while the application starts.</summary>
public sealed class SplashUI : ActivityUI<SplashLayout>
{
    public override Task LoadAllPrefabs(IActivityUIContext<SplashLayout> context) => Task.CompletedTask;

    public override Task LayoutPrefabs(IActivityUIContext<SplashLayout> context)
    {
        EventQueue.SendEvent(new DisplayLoadingEvent(true));
        return Task.CompletedTask;
    }
}
