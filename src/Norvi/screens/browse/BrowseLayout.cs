using Topic = Norvi.app.topics.Topic;

namespace Norvi.app.activities.browse;

/// <summary>What is chosen on the home screen.</summary>
public sealed class BrowseLayout(Language language) : IActivityLayout
{
    public BrowseLayout() : this(Language.Unknown) { }

    public Language SelectedLanguage { get; } = language;

    public BrowseActivity.eBrowseState BrowseState { get; set; }

    public Topic? SelectedTopic { get; set; }

    /// <summary>The choice of games for the topic is open.</summary>
    public bool ShowGameLaunchModal { get; set; }

    public void Initialise(ActivityPage.ePage page) { }

    /// <summary>Picks the dialog that welcomes the learner. So far there is none.</summary>
    public void ShowAfterLogin() { }
}
