/*
 * Turns what happens in the application into named analytics events with text properties, and
 * passes them to the writer. Game and phrase book operations reach TrackEvent directly or through
 * TrackScore and TrackPhrase; TrackEvent checks the class of all messages, and Write checks the
 * event's own class and runs the writer under Guard. Device, registration, sign-in and sign-out
 * operations go to Write themselves. The classes come from AnalyticsOptionsManager, so while it
 * knows none, an operation that needs one sends nothing.
 */
using System.Globalization;
using static Norvi.app.analytics.AnalyticsOptionsManager;
using Property = (string Name, object? Value);

namespace Norvi.app.analytics;

/// <summary>One operation for each action that the application may report, if the service wants its class. None of them ever throws.</summary>
public static class AnalyticsHandler
{
    private static readonly PerRun<IAnalyticsWriter> mMixedPanelWriter = new(() => new MixedPanelAnalyticsWriter());

    /// <summary>How opening the phrase book went.</summary>
    public enum PhrasebookError
    {
        /// <summary>
        /// An event carries the member's name, not its number: 2 goes out as "NoInternet", so
        /// renaming a member changes the reported data.
        /// </summary>
        Success = 0,
        NoInternet = 2,
        TokenExpired = 3,
        ServerError = 4,
        Unknown = 5,
    }

    private static string Platform => Device.Facts.Platform.ToString();

    /// <summary>
    /// Registers facts about the device with the writer instead of sending an event. If its class
    /// is off at the time of the call, nothing is registered, and later events lack these
    /// properties until it is called again.
    /// </summary>
    public static void LogDeviceStats() => Write(eMessageClass.MixedPanelAnalytics, writer =>
    {
        var (size, display) = (App.Host.PixelSize, App.Host.Display);
        // The casts cut off fractions, so a size of 1279.5 by 720 is reported as 1279x720.
        writer.Start(Platform, Diagnostics.GetDeviceUniqueId().ToString(), display.Drawing, display.IsFullScreen, $"{(int)size.X}x{(int)size.Y}");
    });

    public static void UserRegistered(string zUserEmail, string zUserName, string zRegistrationType, string zCurrentLanguage) =>
        Write(eMessageClass.MixedPanelAnalytics, writer => writer.TrackRegistration(
            zUserEmail, zUserName, zRegistrationType, zCurrentLanguage, Platform, LocaleInformation.GetCurrentLanguageAndRegion()));

    public static void UserRegistrationCancelled(string zUserEmail, string zUserName, string zCurrentLanguage) =>
        TrackEvent(null, "User Registration Cancelled", () => [("Email", zUserEmail), ("UserName", zUserName), ("Current Language", zCurrentLanguage)]);

    /// <summary>
    /// No class is needed here: the learner's identity is kept even while messages are switched
    /// off, so that events sent once they are switched on carry it.
    /// </summary>
    public static void UserAuthenticated(string zIdentifier, string zLoginType) =>
        Write(null, writer => writer.TrackAuthentication(zIdentifier, Clock.UtcNow, zLoginType));

    public static void UserLoggedOut()
    {
        Write(null, writer => writer.TrackLoggedOut());
        // This has to follow TrackLoggedOut, which clears all registered properties, those of the
        // device included. Registered before it, they would be wiped at once and missing from the
        // next learner's events.
        LogDeviceStats();
    }

    public static void SwitchActivity(Type? zFromType, Type zToType)
    {
        if (zToType.Name is "SplashActivity" or "VersionCheckActivity") return;
        // The funnel class narrows the reports and does not replace the other one: with it on, a
        // switch to BrowseActivity still needs SwitchActivity to be on, while a switch to
        // LoginActivity is dropped in either case.
        if (IsClassEnabled(eMessageClass.SwitchActivityFunnelsOnly) && zToType.Name is not ("BrowseActivity" or "RegisterActivity")) return;
        TrackEvent(eMessageClass.SwitchActivity, "SwitchActivity", () => [("From", zFromType?.FullName ?? "undefined"), ("To", zToType.FullName)]);
    }

    public static void TrackMicrophoneErrors(string zMicrophoneType, string zErrorMessage) =>
        TrackEvent(null, "Microphone Error", () => [("Microphone Type", zMicrophoneType), ("Error Message", zErrorMessage)]);

    /// <summary>
    /// There is no score yet, so 0 is given. The event carries it as "0", which the writer keeps
    /// because it drops only empty values.
    /// </summary>
    public static void StartedLoadingGame(Language zLanguage, string zTopic, string zGame) =>
        TrackScore("Started Loading Game", zLanguage, zTopic, zGame, 0);

    public static void DismissedHelpInGame(Language zLanguage, string zTopic, string zGame) =>
        TrackScore("Dismissed Help in Game", zLanguage, zTopic, zGame, 0);

    public static void FinishedGame(Language zLanguage, string zTopic, string zGame, int zPercentageScore) =>
        TrackScore("Finished Game", zLanguage, zTopic, zGame, zPercentageScore);

    public static void ReplayingGame(Language zLanguage, string zTopic, string zGame, int zPercentageScore) =>
        TrackScore("Replaying Game Pressed", zLanguage, zTopic, zGame, zPercentageScore);

    public static void NextGame(Language zLanguage, string zTopic, string zGame, int zPercentageScore) =>
        TrackScore("Next Game Pressed", zLanguage, zTopic, zGame, zPercentageScore);

    public static void BackToMenuFromGame(Language zLanguage, string zTopic, string zGame, int zPercentageScore) =>
        TrackScore("Back to Browse from Game Pressed", zLanguage, zTopic, zGame, zPercentageScore);

    public static void QuitMidGame(Language zLanguage, string zTopic, string zGame, int zRoundNumber) =>
        TrackEvent(eMessageClass.GameData, "Quit Mid-Game", () => [.. Game(zLanguage, zTopic, zGame), ("Last Round Number", zRoundNumber)]);

    /// <summary>
    /// With zHighPriority false the event goes out only if TrackLowPriority is on, in addition to
    /// GameProgress and the class of all messages.
    /// </summary>
    public static void TrackGameProgress(Language zLanguage, string zTopic, string zGame, int zRoundNumber, bool zHighPriority, string zState) =>
        TrackEvent(
            eMessageClass.GameProgress,
            "Track Game Progress",
            () => [.. Game(zLanguage, zTopic, zGame), ("Last Round Number", zRoundNumber), ("State", zState)],
            zHighPriority);

    public static void AttemptedOpenPhrasebook(
        Guid userIdentifier, Language sourceLang, Language targetLang, bool success, PhrasebookError errorType) =>
        TrackEvent(
            eMessageClass.Phrasebook,
            "Attempted to Open Phrasebook",
            () => [("User Identifier", userIdentifier), .. BothLanguages(sourceLang, targetLang), ("Success", success), ("Error Type", errorType)]);

    public static void SearchedPhrase(Guid userIdentifier, Language sourceLang, Language targetLang, string query) =>
        TrackEvent(
            eMessageClass.Phrasebook,
            "Searched Phrase",
            () => [("User Identifier", userIdentifier), .. BothLanguages(sourceLang, targetLang), ("Query", query)]);

    public static void AddedPhraseToPhrasebook(
        Guid userIdentifier, string phraseCode, string topicCode, string query, Language sourceLang, Language targetLang) =>
        TrackPhrase("Added Phrase to Phrasebook", userIdentifier, phraseCode, topicCode, query, sourceLang, targetLang);

    public static void OpenedTopicModalFromPhrasebook(
        Guid userIdentifier, string phraseCode, string topicCode, string query, Language sourceLang, Language targetLang) =>
        TrackPhrase("Opened Topic from Phrasebook", userIdentifier, phraseCode, topicCode, query, sourceLang, targetLang);

    public static void PlayedAudioAllPhrases(
        Guid userIdentifier, string phraseCode, string topicCode, string query, Language sourceLang, Language targetLang) =>
        TrackPhrase("Played Audio All Phrases", userIdentifier, phraseCode, topicCode, query, sourceLang, targetLang);

    /// <summary>
    /// The null query becomes an empty text in TrackEvent, and the writer leaves that out, so this
    /// event has no Query property.
    /// </summary>
    public static void PlayedAudioMyPhrases(Guid userIdentifier, string phraseCode, string topicCode, Language sourceLang, Language targetLang) =>
        TrackPhrase("Played Audio My Phrases", userIdentifier, phraseCode, topicCode, query: null, sourceLang, targetLang);

    private static void TrackScore(string eventName, Language language, string topic, string game, int percentage) =>
        TrackEvent(eMessageClass.GameData, eventName, () => [.. Game(language, topic, game), ("Percentage Score", percentage)]);

    private static void TrackPhrase(string eventName, Guid user, string phraseCode, string topicCode, string? query, Language source, Language target) =>
        TrackEvent(
            eMessageClass.Phrasebook,
            eventName,
            () => [("User Identifier", user), ("Phrase Code", phraseCode), ("Topic Code", topicCode), ("Query", query), .. BothLanguages(source, target)]);

    private static Property[] Game(Language language, string topic, string game) => [("Language", language), ("Topic", topic), ("Game", game)];

    private static Property[] BothLanguages(Language source, Language target) =>
    [
        ("Source Language Name", Languages.GetName(source)),
        ("Source Language ID", Languages.GetEnumCode(source)),
        ("Target Language Name", Languages.GetName(target)),
        ("Target Language ID", Languages.GetEnumCode(target)),
    ];

    /// <param name="ownClass">What must be switched on for this event, beside the class of all messages.</param>
    private static void TrackEvent(eMessageClass? ownClass, string zEventName, Func<Property[]> zProperties, bool zHighPriority = true)
    {
        // Checked here because Write tests only one class. An event with a null ownClass, such as
        // "Microphone Error", depends on this check alone.
        if (!IsClassEnabled(eMessageClass.MixedPanelAnalytics)) return;
        // zProperties runs only inside the guarded call, so an event that is switched off builds
        // no list, and a fault in building one is raised under Guard. Names must be unique within
        // an event, since ToDictionary throws on a duplicate. Values become text that does not
        // depend on the culture: 75 gives "75", true gives "True".
        Write(ownClass, writer => writer.TrackCustomEvent(
            zEventName,
            zProperties().ToDictionary(property => property.Name, property => Convert.ToString(property.Value, CultureInfo.InvariantCulture)),
            zbFlush: true,
            zHighPriority || IsClassEnabled(eMessageClass.TrackLowPriority)));
    }

    /// <summary>
    /// A null class means no check, and write runs whatever is switched on. Otherwise the class
    /// must be known and enabled, or the call is silently dropped.
    /// </summary>
    private static void Write(eMessageClass? needed, Action<IAnalyticsWriter> write)
    {
        if (needed is not { } wanted || IsClassEnabled(wanted)) Guard.Run(() => write(mMixedPanelWriter.Value), nameof(AnalyticsHandler));
    }
}
