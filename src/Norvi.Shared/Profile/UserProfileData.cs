/*
 * Holds one learner's profile as mutable state that System.Text.Json reads and writes and that
 * callers change through small methods. Reading runs the parameterless constructor first, which
 * takes defaults from RecordDefaults, and the setters then overwrite them with what the JSON
 * contains. Because the rules for null text and for dates sit in the setters, values from JSON and
 * from the methods are treated alike. The methods that change a setting leave UpdateTime alone, so
 * a caller that wants the change dated must call SetUpdateTime as well. Nothing here locks, so
 * concurrent changes need guarding by the caller.
 */
using System.Diagnostics.CodeAnalysis;
using System.Text.Json.Serialization;

namespace Norvi.shared.models;

/// <summary>
/// The learner's profile: names, settings, the topic played last and the history of prompts. It is stored and sent as
/// JSON text, members in this order. Texts are never null, and every date is kept as UTC, whatever was given or read.
/// </summary>
public class UserProfileData
{
    /// <summary>A new profile in the interface language that suits the device.</summary>
    [JsonConstructor]
    public UserProfileData() : this(RecordDefaults.InterfaceLanguage())
    {
    }

    public UserProfileData(Language language)
    {
        LanguageEnum = (long)language;
        // The clock is read once, so the three times start out equal. They say "just now" and not
        // "never", whereas TimeLastPlayed and UpdateTime are not set here and stay at the minimum
        // date.
        TimeLastSeenNotifications = TimeLastPromptedToInvite = TimeLastPromptedToConnectWithFB = RecordDefaults.UtcNow();
    }

    /// <summary>
    /// AllowNull lets callers and JSON hand in null, which the setter turns into empty text, while
    /// readers can rely on a value.
    /// </summary>
    [AllowNull]
    public string FirstName { get; set => field = value ?? ""; } = "";

    [AllowNull]
    public string LastName { get; set => field = value ?? ""; } = "";

    [AllowNull]
    public string Email { get; set => field = value ?? ""; } = "";

    [AllowNull]
    public string SecondaryEmail { get; set => field = value ?? ""; } = "";

    /// <summary>
    /// Stored by name, so renaming a member of the enum would make profiles that hold the old name
    /// unreadable.
    /// </summary>
    [JsonConverter(typeof(JsonStringEnumConverter<eActivityType>))]
    public eActivityType LastPlayedActivityType { get; set; } = eActivityType.va;

    public DateTime TimeLastPlayed { get; set => field = value.AsUtc(); }

    [AllowNull]
    public string LastPlayedTopic { get; set => field = value ?? ""; } = "";

    /// <summary>Phrase key of that topic's title.</summary>
    [AllowNull]
    public string LastPlayedTopicPhraseCode { get; set => field = value ?? ""; } = "";

    [AllowNull]
    public string LastPlayedCategory { get; set => field = value ?? ""; } = "";

    public Guid LastPlayedCategoryGuid { get; set; }

    /// <summary>The topic was reached along the lesson plan.</summary>
    public bool LastUsingLessonPlan { get; set; }

    public Guid LastPlayedPack { get; set; }

    /// <summary>The language that was learned.</summary>
    [JsonConverter(typeof(JsonStringEnumConverter<Language>))]
    public Language LastPlayedLanguage { get; set; }

    public List<string> Motivations { get; set; } = [];
    public List<string> Interests { get; set; } = [];
    public bool TransliterationOn { get; set; } = true;

    /// <summary>Number of the interface language.</summary>
    public long LanguageEnum { get; set; }

    public int PointBalance { get; set; }
    public DateTime TimeLastSeenNotifications { get; set => field = value.AsUtc(); }

    /// <summary>The last change. Of two copies of a profile it decides only about a setting that was changed in both.</summary>
    public DateTime UpdateTime { get; set => field = value.AsUtc(); }

    [JsonConverter(typeof(JsonStringEnumConverter<eUserInviteFriendsState>))]
    public eUserInviteFriendsState InviteFriendsState { get; set; }

    public DateTime TimeLastPromptedToInvite { get; set => field = value.AsUtc(); }
    public int NumTimePromptedToInviteFBFriends { get; set; }
    public DateTime TimeLastPromptedToConnectWithFB { get; set => field = value.AsUtc(); }
    public int NumTimePromptedToConnectWithFB { get; set; }

    /// <summary>By name of the reminder rule.</summary>
    public Dictionary<string, UserReminderData> UserReminderData { get; set; } = [];

    public string? Gender { get; set; }
    public int? AgeMin { get; set; }
    public int? AgeMax { get; set; }
    public bool MuteUISounds { get; set; }

    /// <summary>The question before a large download is still to be shown.</summary>
    public bool DownloadConsentModal { get; set; } = true;

    /// <summary>
    /// Has no converter of its own, unlike the enums above, so by the serializer's defaults it is
    /// stored as a number.
    /// </summary>
    public FontSizeSetting CurrentFontSizeSetting { get; set; }

    public void SetUpdateTime(DateTime time) => UpdateTime = time;

    public void SetName(string? firstName, string? lastName) => (FirstName, LastName) = (firstName, lastName);

    public void SetEmail(string? email) => Email = email;

    public void SetSecondaryEmail(string? email) => SecondaryEmail = email;

    /// <summary>
    /// Appends without comparing, so the same text added twice is held twice.
    /// </summary>
    public void AddMotivation(string text) => Motivations.Add(text);

    public void AddInterest(string text) => Interests.Add(text);

    public void SetGender(string? gender) => Gender = gender;

    public void SetAgeRange(int minimum, int maximum) => (AgeMin, AgeMax) = (minimum, maximum);

    /// <summary>
    /// Writes the members that describe one play together, so that the topic of one play does not
    /// end up beside the pack or time of another. Null texts become empty ones in the setters.
    /// </summary>
    public void SetLastPlayedTopic(
        Language language,
        Guid pack,
        string? topicCode,
        string? topicPhraseCode,
        eActivityType activityType,
        string? category,
        bool isLessonPlan,
        Guid categoryGuid,
        DateTime timeLastPlayed)
    {
        LastPlayedLanguage = language;
        LastPlayedPack = pack;
        LastPlayedTopic = topicCode;
        LastPlayedTopicPhraseCode = topicPhraseCode;
        LastPlayedActivityType = activityType;
        LastPlayedCategory = category;
        LastUsingLessonPlan = isLessonPlan;
        LastPlayedCategoryGuid = categoryGuid;
        TimeLastPlayed = timeLastPlayed;
    }

    public void SetTransliteration(bool on) => TransliterationOn = on;

    public void SetLanguageEnum(long code) => LanguageEnum = code;

    public void SetPointBalance(int points) => PointBalance = points;

    public void UpdateTimeLastSeenNotifications() => TimeLastSeenNotifications = RecordDefaults.UtcNow();

    /// <summary>
    /// Stores the count as given, so the caller passes the new total and not an increment.
    /// </summary>
    public void SetUserPromptFriendsData(eUserInviteFriendsState state, DateTime time, int count)
    {
        InviteFriendsState = state;
        TimeLastPromptedToInvite = time;
        NumTimePromptedToInviteFBFriends = count;
    }

    public void SetUserHasInvitedFriends() => InviteFriendsState = eUserInviteFriendsState.INVITED;

    /// <summary>
    /// Dates the prompt now and raises the count by one: after 2 prompts it stores 3.
    /// </summary>
    public void UpdatePromptToConnectWithFB() =>
        SetPromptToConnectWithFBData(RecordDefaults.UtcNow(), NumTimePromptedToConnectWithFB + 1);

    public void SetPromptToConnectWithFBData(DateTime time, int count)
    {
        TimeLastPromptedToConnectWithFB = time;
        NumTimePromptedToConnectWithFB = count;
    }

    /// <summary>Counts one more prompt of a reminder rule; an earlier response is never taken back.</summary>
    public void UpdateReminder(string name, int points, bool responded)
    {
        // An unknown name gets a fresh record, put into the dictionary at once so that the changes
        // below reach the profile. For a new rule, a call with 120 points and no response leaves
        // count 1 and points 120; a second with 150 points and a response leaves count 2, points
        // 150 and HasResponded true, which a third call without a response does not clear.
        var reminder = UserReminderData.GetValueOrDefault(name) ?? (UserReminderData[name] = new UserReminderData());
        reminder.Reminded(points);
        if (responded) reminder.MarkAsResponded();
    }

    /// <summary>
    /// Keeps the given dictionary itself, not a copy, so later calls of UpdateReminder also change
    /// what the caller holds.
    /// </summary>
    public void SetUserReminderData(Dictionary<string, UserReminderData> reminders) => UserReminderData = reminders;

    public void SetUISounds(bool mute) => MuteUISounds = mute;

    public void SetDownloadConsentModalVisability(bool visible) => DownloadConsentModal = visible;

    public void SetFontSizeSetting(FontSizeSetting setting) => CurrentFontSizeSetting = setting;

    /// <summary>
    /// An extract for reading, not for parsing: points and reminders are left out, and the date
    /// follows the current culture.
    /// </summary>
    public string GetDebugString() => $"""
        USER PROFILE

        First Name: {FirstName}
        Last Name: {LastName}
        Primary Email: {Email}
        Secondary Email: {SecondaryEmail}

        USER SETTINGS

        Local Language: {LanguageEnum}
        Transliteration: {TransliterationOn}
        Last Played Language: {LastPlayedLanguage}
        Last Played Activity Type: {LastPlayedActivityType}
        Last Played Pack: {LastPlayedPack}
        Last Played Topic: {LastPlayedTopic}

        Updated: {UpdateTime}

        """;

    public enum FontSizeSetting
    {
        Default = 0,
        Large = 1,
        xLarge = 2,
    }

    public enum eUserInviteFriendsState
    {
        NOT_PROMPTED = 0,
        INVITED = 1,
        DELAYED = 2,
    }
}
