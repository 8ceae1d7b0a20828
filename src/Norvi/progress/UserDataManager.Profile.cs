using Norvi.util.webapi.platform;
using static Norvi.shared.models.ChangeUserEmailResponse;
using static Norvi.shared.models.ReadUserPointsStatusResponse;
using static Norvi.shared.models.ReadUserProfileResponse;
using static Norvi.shared.models.SaveUserProfileResponse;

namespace Norvi.app.user;

// The profile: the learner's settings, the topic played last, points and reminders, here and at the service.
public static partial class UserDataManager
{
    /// <summary>The account's profile was never compared with the service's copy, which must not be overwritten until then.</summary>
    private static bool IsProfileUnread => HasLocalProfile && UserProfileData.UpdateTime == DateTime.MinValue;

    public static void StoreProfileLocally() => State.Value.Profile.Save();

    /// <summary>Takes over the service's copy of the profile when it is newer, and otherwise sends this one.</summary>
    public static void SyncProfileData(LoadProfileResponseEvent answer)
    {
        if (FindProfile(answer.Learner) is not { } profile) return;
        // The address changes by a call of its own, which leaves the profile's time alone.
        if (!string.IsNullOrEmpty(answer.Email)) profile.Data.SetEmail(answer.Email);
        if (answer.UpdateTime > profile.Data.UpdateTime || profile.Data.UpdateTime == DateTime.MinValue) Adopt(answer, profile);
        else if (profile.IsCurrent) UserProfile.SaveProfile(GetToken());
    }

    /// <summary>A game has begun: what was chosen last counts as played.</summary>
    public static void SaveTempLastPlayedTopic()
    {
        if (State.Value.LastPlayedTopic is not { } chosen) return;
        MarkAsChanged();
        UserProfileData.SetLastPlayedTopic(
            chosen.Language,
            chosen.Pack,
            chosen.Topic,
            chosen.TopicPhraseCode,
            chosen.ActivityType,
            chosen.Category,
            chosen.UsingLessonPlan,
            chosen.CategoryGuid,
            Clock.UtcNow);
        StoreProfileLocally();
        SaveProfile();
    }

    /// <summary>Always ends with the service's answer to the saved profile, or with a <see cref="SaveProfileErrorEvent"/>.</summary>
    public static void ChangeName(string firstName, string lastName)
    {
        MarkAsChanged();
        UserProfileData.SetName(firstName, lastName);
        StoreProfileLocally();
        if (IsProfileUnread) EventQueue.SendEvent(new SaveProfileErrorEvent());
        SaveProfile();
    }

    public static void ToggleUISounds()
    {
        UserProfileData.SetUISounds(!UserProfileData.MuteUISounds);
        StoreProfileLocally();
        SaveProfileWhenSignedIn();
    }

    public static void SetUIFontSize(UserProfileData.FontSizeSetting setting)
    {
        UserProfileData.SetFontSizeSetting(setting);
        StoreProfileLocally();
        DynamicUIManager.UpdateUIElements(true).RunWithoutAwait();
        if (SessionStateManager.State == SessionStateManager.SessionState.LoggedIn) SaveProfile();
    }

    public static void ReadPointBalance() => UserPoints.ReadUserPointStatus(GetToken());

    /// <summary>Achievements that the service has recorded may have changed the balance.</summary>
    public static void UpdateUserAchievements(IEnumerable<object> achievements)
    {
        if (achievements.Any()) ReadPointBalance();
    }

    /// <summary>Scores that the service has recorded may have changed the balance.</summary>
    public static void UpdateUserPoints(WriteUserScoreResponse[] scores)
    {
        if (scores.Length > 0) ReadPointBalance();
    }

    public static void GetNotifications()
    {
        if (!HasLocalProfile) return;
        PlatformDebug.VerboseLog("Getting notifications");
        NotificationCalls.GetNotifications(GetToken(), UserProfileData.LanguageEnum, UserProfileData.TimeLastSeenNotifications);
    }

    /// <summary>Notes that the learner was reminded, and whether the learner has responded.</summary>
    public static void UpdateUserReminderData(string name, bool responded)
    {
        UserProfileData.UpdateReminder(name, UserScoresManager.GetTotalScoreForRecentLanguages(), responded);
        StoreProfileLocally();
        if (HasLocalProfile) SaveProfile();
    }

    public static Dictionary<string, UserReminderData> GetUserReminderData() => UserProfileData.UserReminderData;

    public static UserReminderData? GetUserReminderData(string name) => GetUserReminderData().GetValueOrDefault(name);

    public static Task LoadReminders() => State.Value.Reminders.Load();

    /// <summary>Shows the next reminder that belongs to the page, if there is one.</summary>
    public static Task DisplayNextReminderForPage(ActivityPage.ePage page) => State.Value.Reminders.DisplayNextReminderForPage(page);

    public static void PromptReview() => State.Value.Reminders.PromptReview();

    /// <summary>The profile that an answer is about, unless the learner has left and taken it along.</summary>
    private static LearnerStore<UserProfileData>? FindProfile(Guid? learner)
    {
        var profile = State.Value.Stores.Get<UserProfileData>(PROFILE_FILE, learner ?? GetIdentifier());
        return profile.IsCurrent || profile.HasFile ? profile : null;
    }

    private static void Adopt(LoadProfileResponseEvent answer, LearnerStore<UserProfileData> store)
    {
        var profile = store.Data;
        profile.SetName(answer.FirstName, answer.LastName);
        profile.SetEmail(answer.Email);
        profile.SetTransliteration(answer.TransliterationOn);
        var language = (Language)answer.LanguageEnum;
        var isKnown = language != Language.Unknown && Enum.IsDefined(language);
        if (isKnown) profile.SetLanguageEnum(answer.LanguageEnum);
        profile.SetUpdateTime(answer.UpdateTime == DateTime.MinValue ? Clock.UtcNow : answer.UpdateTime);
        if (isKnown && store.IsCurrent && language != GUILang.CurrentLanguage) GUILang.LoadLanguage(language);
        AdoptOptionalData(answer.SerializedJSON, profile);
    }

    private static void AdoptOptionalData(string? text, UserProfileData profile)
    {
        if (string.IsNullOrEmpty(text))
        {
            PlatformDebug.VerboseWarning("UserDataManager: User profile json was empty or null, skipping optional data.");
            return;
        }
        try
        {
            var sent = new JsonSerializer().Deserialize<UserProfileData>(text)
                ?? throw new InvalidDataException("The text holds no profile.");
            PlatformDebug.VerboseLog($"Setting lesson plan {sent.LastUsingLessonPlan}");
            AdoptOptionalData(sent, profile);
        }
        catch (Exception fault)
        {
            PlatformDebug.VerboseWarning(
                $"UserDataManager: {fault.GetType().Name} occurred deserializing user profile json: {fault.Message}");
        }
    }

    private static void AdoptOptionalData(UserProfileData sent, UserProfileData profile)
    {
        profile.SetSecondaryEmail(sent.SecondaryEmail);
        profile.SetLastPlayedTopic(
            sent.LastPlayedLanguage,
            sent.LastPlayedPack,
            sent.LastPlayedTopic,
            sent.LastPlayedTopicPhraseCode,
            sent.LastPlayedActivityType,
            sent.LastPlayedCategory,
            sent.LastUsingLessonPlan,
            sent.LastPlayedCategoryGuid,
            sent.TimeLastPlayed);
        profile.SetUserPromptFriendsData(sent.InviteFriendsState, sent.TimeLastPromptedToInvite, sent.NumTimePromptedToInviteFBFriends);
        profile.SetPromptToConnectWithFBData(sent.TimeLastPromptedToConnectWithFB, sent.NumTimePromptedToConnectWithFB);
        profile.SetUserReminderData(sent.UserReminderData);
        profile.SetFontSizeSetting(sent.CurrentFontSizeSetting);
        profile.SetUISounds(sent.MuteUISounds);
        (profile.Motivations, profile.Interests) = (sent.Motivations, sent.Interests);
        (profile.Gender, profile.AgeMin, profile.AgeMax) = (sent.Gender, sent.AgeMin, sent.AgeMax);
    }

    private static void LoadProfileResponseEventHandler(LoadProfileResponseEvent answer)
    {
        // The service has no profile of a guest: what it sends belongs to somebody else.
        if (FindProfile(answer.Learner) is not { } profile || profile.Learner == Guid.Empty) return;
        if (answer.ErrorCode == ReadUserProfileErrorCode.NoProfileInDB && profile.IsCurrent && IsProfileUnread) SaveFirstProfile();
        if (answer.ErrorCode != ReadUserProfileErrorCode.Success) return;
        if (profile.IsCurrent) MailingListConsent = answer.MailingListConsent;
        SyncProfileData(answer);
        profile.Save();
        if (!profile.IsCurrent) return;
        ReadPointBalance();
        GetNotifications();
        AnalyticsHandler.UserAuthenticated(UserProfileData.Email, GetLoginType().ToString());
    }

    private static void SaveProfileResponseEventHandler(SaveProfileResponseEvent answer)
    {
        if (answer.ErrorCode != SaveUserProfileErrorCode.SuccessUpdated || FindProfile(answer.Learner) is not { } profile) return;
        profile.Data.SetUpdateTime(answer.UpdateTime);
        profile.Save();
    }

    private static void ChangeEmailResponseEventHandler(ChangeEmailResponseEvent answer)
    {
        if (answer.Response.ErrorCode != ChangeUserEmailErrorCode.Success) return;
        if (FindProfile(answer.Learner) is not { } profile || profile.Learner == Guid.Empty) return;
        profile.Data.SetEmail(answer.Response.NewEmail);
        profile.Save();
    }

    private static void ReadUserPointsResponseHandler(ReadUserPointsResponseEvent answer)
    {
        if (answer.Response is not { } points)
        {
            PlatformDebug.VerboseError("UserDataManger.ReadUserPointsResponseHandler: Response data is null.");
            return;
        }
        // An answer that tells of a failure holds no points.
        if (points.ErrorCode is not (ReadUserPointsStatusErrorCode.Success or ReadUserPointsStatusErrorCode.UserHasNoPointsTable)) return;
        if (FindProfile(answer.Learner) is not { } profile) return;
        profile.Data.SetPointBalance(unchecked((int)(points.UnRedeemedAchievementPoints + points.UnRedeemedZIRBPoints)));
        profile.Save();
    }

    private static void SourceLanguageChangedEventHandler(SourceLanguageChangedEvent change)
    {
        MarkAsChanged();
        UserProfileData.SetLanguageEnum((long)change.NewLanguage);
        StoreProfileLocally();
        if (HasLocalProfile) SaveProfile();
    }

    private static void TransliterationSwitchEventHandler(TransliterationSwitchEvent change)
    {
        MarkAsChanged();
        UserProfileData.SetTransliteration(!UserProfileData.TransliterationOn);
        StoreProfileLocally();
        SaveProfileWhenSignedIn();
    }

    private static void MarkAsChanged()
    {
        if (!IsProfileUnread) UserProfileData.SetUpdateTime(Clock.UtcNow);
    }

    private static void SaveProfileWhenSignedIn()
    {
        if (SessionStateManager.State == SessionStateManager.SessionState.LoggedIn) SaveProfile();
        else EventQueue.SendEvent(new SaveProfileErrorEvent());
    }

    /// <summary>Sends the profile, or first asks for the service's copy when it was never seen.</summary>
    private static void SaveProfile()
    {
        if (IsProfileUnread) UserProfile.LoadProfile(GetToken()).RunWithoutAwait();
        else UserProfile.SaveProfile(GetToken());
    }

    private static void SaveFirstProfile()
    {
        UserProfileData.SetUpdateTime(Clock.UtcNow);
        StoreProfileLocally();
        SaveProfile();
    }
}
