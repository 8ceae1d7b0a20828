#pragma warning disable IDE0060, CA1822 // Their callers are there before the panel is.
namespace Norvi.app.ui;

/// <summary>Explains a game while its topic is fetched. So far it never opens.</summary>
public sealed class HelpPanel : Component
{
    public bool IsOpen => false;

    public void ShowHelpPanel(IGameObjectContext context, GameType game, Language language, string topicLongCode, eActivityType activityType) { }

    public void ShowDownloadProgress(bool enabled, float downloadSize = 0) { }

    public void UpdateDownloadProgress(float progress, bool isDownloading) { }

    public void GameIsReady() { }

    public void HideHelpPanel() { }
}
