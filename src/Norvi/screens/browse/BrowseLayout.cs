using Category = Norvi.app.topics.Category;
using Topic = Norvi.app.topics.Topic;

namespace Norvi.app.activities.browse;

/// <summary>The state of the home screen: what is chosen, what is open, and the languages and categories there are to choose.</summary>
public sealed class BrowseLayout : IActivityLayout, IActivityKey
{
    private readonly Dictionary<Language, (Topic[] Topics, float Bytes)> downloadSizes = [];
    private List<Category> categories = [];
    private WelcomeModal welcomeModal;

    public BrowseLayout()
    {
        Refresh();
        SearchBoxInputString = GUIDictionaryKeys.PhraseKey_SelectActiveLanguage.Translate();
    }

    public BrowseLayout(Language language) : this() => SwitchToLanguage(language);

    /// <summary>Keeps what the other one shows now.</summary>
    public BrowseLayout(BrowseLayout other)
    {
        AllLanguages = [.. other.AllLanguages];
        AvailableLanguages = [.. other.AvailableLanguages];
        YourLanguages = [.. other.YourLanguages];
        RecentlyPlayedLanguages = [.. other.RecentlyPlayedLanguages];
        categories = [.. other.categories];
        BrowseState = other.BrowseState;
        SelectedLanguage = other.SelectedLanguage;
        SelectedCategory = other.SelectedCategory;
        SelectedTopic = other.SelectedTopic;
        SearchBoxInputString = other.SearchBoxInputString;
        SourceLanguage = other.SourceLanguage;
    }

    /// <summary>A dialog that is due when the screen is next built.</summary>
    public enum WelcomeModal
    {
        None = 0,
        NewRegistration = 1,
        ConnectedAccount = 2,
        WelcomeBack = 3,
        VerifyAccountNag = 4,
    }

    /// <summary>Those of the selected language, each once.</summary>
    public IEnumerable<Category> Categories
    {
        get => categories;
        private set => categories = [.. value.DistinctBy(category => category.Guid)];
    }

    public BrowseActivity.eBrowseState BrowseState { get; set; }

    /// <summary>Every language of the catalogue, in its order.</summary>
    public List<Language> AllLanguages { get; private set; } = [];

    /// <summary>Those that are not the learner's.</summary>
    public List<Language> AvailableLanguages { get; private set; } = [];

    /// <summary>The learner's languages, in the order of their names in the interface's language.</summary>
    public List<Language> YourLanguages { get; private set; } = [];

    /// <summary>The latest first.</summary>
    public List<Language> RecentlyPlayedLanguages { get; private set; } = [];

    /// <summary>Whether the learner is welcomed by name.</summary>
    public bool DisplayUserName { get; private set; }

    /// <summary>Topics of the selected language, the latest first.</summary>
    public List<Topic> RecentlyPlayedTopics { get; set; } = [];

    public Language SelectedLanguage { get; set; }

    /// <summary>The interface's language when the languages were last put in order.</summary>
    public Language SourceLanguage { get; set; }

    public Category? SelectedCategory { get; set; }
    public Topic? SelectedTopic { get; set; }

    /// <summary>In megabytes; set just before the learner is asked.</summary>
    public float SelectedTopicDownloadSize { get; set; }

    /// <summary>What the languages were last searched for.</summary>
    public string SearchBoxInputString { get; set; } = "";

    /// <summary>The service has notices that were not shown yet.</summary>
    public bool DisplayNotifications { get; set; }

    /// <summary>The choice of games for the selected topic is open.</summary>
    public bool ShowGameLaunchModal { get; set; }

    /// <summary>The phrase book is open.</summary>
    public bool ShowPhrasebookModal { get; set; }

    /// <summary>What the phrase book showed last, unless its button has closed it.</summary>
    public PhrasebookModalLayout? PhrasebookModalLayout { get; set; }

    public bool DisplayNewRegistrationModal => welcomeModal == WelcomeModal.NewRegistration;
    public bool DisplayConnectedAccountModal => welcomeModal == WelcomeModal.ConnectedAccount;
    public bool DisplayWelcomeBackModal => welcomeModal == WelcomeModal.WelcomeBack;
    public bool DisplayVerifyModalNag => welcomeModal == WelcomeModal.VerifyAccountNag;

    /// <summary>Whether the selected language's topics lie on levels.</summary>
    public bool UseLessonPlans => categories.Any(category =>
        TopicManager.GetCategoryTopics(category.Guid, SelectedLanguage).Any(topic => topic.Grouping > 0));

    Language IActivityKey.Language => SelectedLanguage;

    eActivityType IActivityKey.ActivityType => NeededTopic.ActivityType;

    string IActivityKey.TopicLongCode => NeededTopic.TopicCode ?? "";

    private Topic NeededTopic => SelectedTopic ?? throw new InvalidOperationException("No topic is selected.");

    public void Initialise(ActivityPage.ePage page) { }

    /// <summary>Reads the catalogue again. A selected language or category that it no longer has is dropped.</summary>
    public void Refresh()
    {
        AllLanguages = [.. TopicManager.Languages];
        YourLanguages = [.. AllLanguages.Order(GUILang.LanguageOrder)];
        AvailableLanguages = [.. AllLanguages.Except(YourLanguages)];
        RefreshRecentlyPlayedLanguages();
        var chosen = SelectedCategory;
        SwitchToLanguage(AllLanguages.Contains(SelectedLanguage) ? SelectedLanguage : Language.Unknown);
        if (chosen is not null) SelectedCategory = GetCategory(chosen.Guid) ?? SelectedCategory;
    }

    public void RefreshRecentlyPlayedLanguages() =>
        RecentlyPlayedLanguages = [.. UserScoresManager.GetRecentLanguages(AllLanguages)];

    public void SwitchToLanguage(Language language)
    {
        SelectedLanguage = language;
        Categories = language == Language.Unknown ? [] : TopicManager.GetCategories(language);
        SelectDefaultCategory();
    }

    public void SelectDefaultCategory() => SelectedCategory = categories.FirstOrDefault();

    public Category? GetCategory(Guid guid) => categories.Find(category => category.Guid == guid);

    /// <summary>The bytes that exactly these topics came to; 0 when that is not known.</summary>
    public float GetCachedDownloadSize(Language language, IEnumerable<Topic> topics) =>
        downloadSizes.TryGetValue(language, out var known) && known.Topics.SequenceEqual(topics) ? known.Bytes : 0;

    public void CacheDownloadSize(Language language, IEnumerable<Topic> topics, float bytes) => downloadSizes[language] = ([.. topics], bytes);

    /// <summary>Goes back to a state that can be shown, when the screen is left while it loads.</summary>
    public void CancelLoadingState()
    {
        if (BrowseState != BrowseActivity.eBrowseState.Loading) return;
        var isPath = SelectedCategory is { } category && TopicManager.CategoryIsLessonPlan(category.Guid, SelectedLanguage);
        BrowseState = SelectedLanguage == Language.Unknown ? BrowseActivity.eBrowseState.BrowseLanguages
            : isPath ? BrowseActivity.eBrowseState.LessonPlan
            : BrowseActivity.eBrowseState.LanguageSelected;
    }

    /// <summary>Puts the languages in the order of the interface's present language.</summary>
    public void LanguageChanged()
    {
        YourLanguages.Sort(GUILang.LanguageOrder);
        AvailableLanguages.Sort(GUILang.LanguageOrder);
        SourceLanguage = GUILang.CurrentLanguage;
    }

    /// <summary>Picks the dialog that a learner who has just signed in should see on the list of languages.</summary>
    public void ShowAfterLogin()
    {
        if (BrowseState != BrowseActivity.eBrowseState.BrowseLanguages) return;
        SelectedTopic = null;
        if (SessionStateManager.State != SessionStateManager.SessionState.LoggedIn) welcomeModal = WelcomeModal.None;
        else if (UserDataManager.VerificationRequested && !UserDataManager.Verified) welcomeModal = WelcomeModal.VerifyAccountNag;
    }

    /// <summary>Leads a learner with a new account on to the language they had chosen, or welcomes them.</summary>
    public void ShowNewRegistration()
    {
        var language = SelectedLanguage;
        if (language == Language.Unknown) language = UserDataManager.UserProfileData.LastPlayedLanguage;
        if (language != Language.Unknown)
        {
            SwitchToLanguage(language);
            BrowseState = BrowseActivity.eBrowseState.LanguageSelected;
            return;
        }
        SelectedTopic = null;
        BrowseState = BrowseActivity.eBrowseState.BrowseLanguages;
        welcomeModal = WelcomeModal.NewRegistration;
    }

    public void ShowWelcomeBackModal(bool displayUsername) =>
        (welcomeModal, DisplayUserName) = (WelcomeModal.WelcomeBack, displayUsername);

    public void ShowConnectedAccountModal() => welcomeModal = WelcomeModal.ConnectedAccount;

    public void ClearModals() => welcomeModal = WelcomeModal.None;
}
