/*
 * Loads no prefabs; its layout step calls DidPrompt on the context's layout and completes at once,
 * without building anything itself.
 */
namespace Norvi.app.activities.splash;

/// <summary>Shows the notice, and nothing else.</summary>
public sealed class VersionCheckUI : ActivityUI<VersionCheckLayout>
{
    public override Task LoadAllPrefabs(IActivityUIContext<VersionCheckLayout> context) => Task.CompletedTask;

    public override Task LayoutPrefabs(IActivityUIContext<VersionCheckLayout> context)
    {
        context.Layout.DidPrompt();
        return Task.CompletedTask;
    }
}
