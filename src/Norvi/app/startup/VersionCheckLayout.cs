namespace Norvi.app.activities.splash;

/// <summary>What the service said of this version, as long as the learner has not been told.</summary>
public sealed class VersionCheckLayout : IActivityLayout
{
    /// <summary>The notice is still to be shown.</summary>
    public bool UnsupportedVersion { get; set; } = SystemManager.Instance.UnsupportedVersion;

    public bool UpdateAvailable { get; private set; } = SystemManager.Instance.UpdateAvailable;

    public void Initialise(ActivityPage.ePage page) { }

    /// <summary>A screen that is built again does not show the notice again.</summary>
    public void DidPrompt() => UnsupportedVersion = UpdateAvailable = false;
}
