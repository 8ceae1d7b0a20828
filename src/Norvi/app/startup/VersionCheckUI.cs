/*
 * Shows the unsupported-version notice during layout, from the flag the layout object holds, and
 * loads no prefabs of its own.
 */
namespace Norvi.app.activities.splash;

/// <summary>Tells that this version can't be used any more; the screen itself is empty.</summary>
public sealed class VersionCheckUI : ActivityUI<VersionCheckLayout>
{
    public override Task LoadAllPrefabs(IActivityUIContext<VersionCheckLayout> context) => Task.CompletedTask;

    public override async Task LayoutPrefabs(IActivityUIContext<VersionCheckLayout> context)
    {
        if (context.Layout.UnsupportedVersion)
        {
            await ModalManager.SendNotificationModalRequest(
                GUIDictionaryKeys.PhraseKey_UnsupportedVersionTitle,
                GUIDictionaryKeys.PhraseKey_UnsupportedVersion,
                showSupportLinkButton: true,
                dismissCallback: null,
                eModalIcon.Exclamation);
        }
        // Runs after the awaited request and also when no notice was due; if the request throws,
        // the flag stays set.
        context.Layout.DidPrompt();
    }
}
