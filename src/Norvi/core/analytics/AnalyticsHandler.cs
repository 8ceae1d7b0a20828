/*
 * Gives callers one place to report sign-ins, changes of activity, games and use of the phrase
 * book. Every method body is empty, so a call sends nothing, stores nothing and cannot fail on its
 * arguments. The methods share no state and need no order of calls. The signatures are what
 * callers depend on: they still compute each argument before the call.
 */
#pragma warning disable IDE0060 // The callers' side of the reports: nothing is sent while there is nobody to send them.

namespace Norvi.app.analytics;

/// <summary>One operation for each action that the application may report. None of them ever throws.</summary>
public static class AnalyticsHandler
{
    /// <summary>How opening the phrase book went.</summary>
    public enum PhrasebookError
    {
        /// <summary>
        /// The numbers are written out and 1 is left free, so reordering the members changes no
        /// value.
        /// </summary>
        Success = 0,
        NoInternet = 2,
        TokenExpired = 3,
        ServerError = 4,
        Unknown = 5,
    }

    public static void LogDeviceStats() { }

    /// <summary>
    /// The strings are told apart by position only; the cancelled report below has no registration
    /// type, so its third string is the language.
    /// </summary>
    public static void UserRegistered(string zUserEmail, string zUserName, string zRegistrationType, string zCurrentLanguage) { }

    public static void UserRegistrationCancelled(string zUserEmail, string zUserName, string zCurrentLanguage) { }

    public static void UserAuthenticated(string zIdentifier, string zLoginType) { }

    public static void UserLoggedOut() { }

    /// <summary>
    /// Only the type that is left may be null; a body that uses it must allow for that.
    /// </summary>
    public static void SwitchActivity(Type? zFromType, Type zToType) { }

    public static void TrackMicrophoneErrors(string zMicrophoneType, string zErrorMessage) { }

    public static void StartedLoadingGame(Language zLanguage, string zTopic, string zGame) { }

    public static void DismissedHelpInGame(Language zLanguage, string zTopic, string zGame) { }

    public static void FinishedGame(Language zLanguage, string zTopic, string zGame, int zPercentageScore) { }

    public static void ReplayingGame(Language zLanguage, string zTopic, string zGame, int zPercentageScore) { }

    public static void NextGame(Language zLanguage, string zTopic, string zGame, int zPercentageScore) { }

    public static void BackToMenuFromGame(Language zLanguage, string zTopic, string zGame, int zPercentageScore) { }

    /// <summary>
    /// Takes the round reached, where the reports on finished games take a percentage in the same
    /// last place; both are int.
    /// </summary>
    public static void QuitMidGame(Language zLanguage, string zTopic, string zGame, int zRoundNumber) { }

    public static void TrackGameProgress(Language zLanguage, string zTopic, string zGame, int zRoundNumber, bool zHighPriority, string zState) { }

    /// <summary>
    /// Success and errorType arrive separately, and nothing here makes them agree; that is up to
    /// the caller.
    /// </summary>
    public static void AttemptedOpenPhrasebook(
        Guid userIdentifier, Language sourceLang, Language targetLang, bool success, PhrasebookError errorType)
    { }

    public static void SearchedPhrase(Guid userIdentifier, Language sourceLang, Language targetLang, string query) { }

    public static void AddedPhraseToPhrasebook(
        Guid userIdentifier, string phraseCode, string topicCode, string query, Language sourceLang, Language targetLang)
    { }

    public static void OpenedTopicModalFromPhrasebook(
        Guid userIdentifier, string phraseCode, string topicCode, string query, Language sourceLang, Language targetLang)
    { }

    public static void PlayedAudioAllPhrases(
        Guid userIdentifier, string phraseCode, string topicCode, string query, Language sourceLang, Language targetLang)
    { }

    /// <summary>
    /// Takes no query, unlike the report for all phrases, so the languages follow the topic code
    /// directly.
    /// </summary>
    public static void PlayedAudioMyPhrases(Guid userIdentifier, string phraseCode, string topicCode, Language sourceLang, Language targetLang) { }
}
