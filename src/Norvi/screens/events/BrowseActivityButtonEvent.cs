/*
 * Carries a press on the home screen through the event queue. The constructor used sets ButtonID
 * together with the one value that belongs to it, and receivers read ButtonID first to know which
 * property counts.
 */
using Topic = Norvi.app.topics.Topic;

namespace Norvi.app.events.browse;

/// <summary>A button of the home screen was used.</summary>
public sealed class BrowseActivityButtonEvent : QueuedEvent
{
    /// <summary>
    /// Leaves every property at its default, so ButtonID reads as LanguageSelection, whose value is
    /// 0.
    /// </summary>
    public BrowseActivityButtonEvent() { }

    public BrowseActivityButtonEvent(eButtonID id) => ButtonID = id;

    public BrowseActivityButtonEvent(Language language) => (ButtonID, Language) = (eButtonID.LanguageSelection, language);

    /// <summary>Only a selection of a category carries one.</summary>
    public BrowseActivityButtonEvent(eButtonID id, Guid categoryGuid)
    {
        if (id == eButtonID.CategorySelection) (ButtonID, CategoryGuid) = (id, categoryGuid);
    }

    public BrowseActivityButtonEvent(Topic topic) => (ButtonID, Topic) = (eButtonID.ShowGameLaunchModal, topic);

    public BrowseActivityButtonEvent(GameType gameType) => (ButtonID, GameType) = (eButtonID.GameSelection, gameType);

    public enum eButtonID
    {
        LanguageSelection = 0,
        CategorySelection = 1,
        GameSelection = 2,
        ShowGameLaunchModal = 11,
        GoToLogin = 14,
        GoToSignUp = 15,
        DownloadLanguage = 16,
        ShowAchievements = 17,
        SwitchToLessonPlanView = 18,
        CloseLessonPlanGameLaunchModal = 19,
        GoToPhraseBook = 20,
    }

    /// <summary>
    /// Properties that do not belong to the button keep their defaults: Topic is null and
    /// CategoryGuid is empty, for instance, after a selection of a game.
    /// </summary>
    public eButtonID ButtonID { get; }
    public Language Language { get; }
    public Guid CategoryGuid { get; }
    public Topic? Topic { get; }
    public GameType GameType { get; }

    public override string ToString() => $"{GetType().FullName} {ButtonID}";
}
