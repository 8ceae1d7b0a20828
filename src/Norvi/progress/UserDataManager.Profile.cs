using Norvi.util.webapi.controllers;
using Norvi.util.webapi.platform;
using static Norvi.shared.models.ChangeUserEmailResponse;
using static Norvi.shared.models.ReadUserPointsStatusResponse;
using static Norvi.shared.models.ReadUserProfileResponse;
using static Norvi.shared.models.SaveUserProfileResponse;

namespace Norvi.app.user;

// The profile: the learner's settings, the topic played last, points and reminders, here and at the service.
public static partial class UserDataManager
{
    public static void StoreProfileLocally() => State.Value.Profile.Save();

    /// <summary>Joins the service's copy of the profile with this one, and sends the service what it lacks.</summary>
    public static void SyncProfileData(LoadProfileResponseEvent answer)
    {
        if (FindProfile(answer.Learner) is not { } profile) return;
        var hasNews = Join(answer, profile);
        if (!profile.IsCurrent) return;
        SwitchInterfaceLanguage();
        if (hasNews) SaveProfile();
    }

    /// <summary>Has the interface speak the language of the profile; without one the device's, which becomes the learner's.</summary>
    internal static void SwitchInterfaceLanguage()
    {
        var language = (Language)UserProfileData.LanguageEnum;
        if (!IsLanguage(language)) UserProfileData.SetLanguageEnum((long)(language = GUILang.GetPlatformLanguage()));
        if (language != GUILang.CurrentLanguage) GUILang.LoadLanguage(language);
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
        if (HasLocalProfile) SaveProfile();
    }

    /// <summary>Always ends with the service's answer to the saved profile, or with a <see cref="SaveProfileErrorEvent"/>.</summary>
    public static void ChangeName(string firstName, string lastName)
    {
        MarkAsChanged();
        UserProfileData.SetName(firstName, lastName);
        StoreProfileLocally();
        SaveProfile();
    }

    public static void ToggleUISounds()
    {
        MarkAsChanged();
        UserProfileData.SetUISounds(!UserProfileData.MuteUISounds);
        StoreProfileLocally();
        SaveProfileWhenSignedIn();
    }

    public static void SetUIFontSize(UserProfileData.FontSizeSetting setting)
    {
        MarkAsChanged();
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

    /// <summary>The profile as the service had it last. What is different in the learner's own was changed on this device.</summary>
    private static LearnerStore<UserProfileData> SyncedProfileOf(Guid learner) =>
        State.Value.Stores.Get<UserProfileData>(SYNCED_PROFILE_FILE, learner);

    /// <summary>Something was changed here that the service has not got.</summary>
    private static bool HasUnsentProfile
    {
        get
        {
            var synced = SyncedProfileOf(GetIdentifier()).Data;
            return ProfileMerge.Join(UserProfileData, synced, known: synced, isLaterHere: true).HasNews;
        }
    }

    /// <returns>Whether the service lacks something that was changed here.</returns>
    private static bool Join(LoadProfileResponseEvent answer, LearnerStore<UserProfileData> profile)
    {
        var synced = SyncedProfileOf(profile.Learner);
        var sent = Read(answer, synced.Data);
        var isNewer = answer.UpdateTime > synced.Data.UpdateTime || synced.Data.UpdateTime == DateTime.MinValue;
        var changedHere = WebRequestController.TimeProvider.GetAdjustedTime(profile.Data.UpdateTime);
        var (joined, hasNews) = ProfileMerge.Join(profile.Data, sent, known: isNewer ? synced.Data : sent, changedHere > sent.UpdateTime);
        // The address changes by a call of its own, which leaves the profile's time alone.
        if (!string.IsNullOrEmpty(answer.Email)) joined.SetEmail(answer.Email);
        if (!hasNews) joined.SetUpdateTime(sent.UpdateTime);
        // In this order: after a kill between the two, what has come from the service must not look like a change of this device.
        profile.Data = joined;
        profile.Save();
        synced.Data = sent;
        synced.Save();
        return hasNews;
    }

    /// <summary>The service's copy. Of what it does not tell, nothing has changed there since the last time.</summary>
    private static UserProfileData Read(LoadProfileResponseEvent answer, UserProfileData known)
    {
        var sent = ReadOptionalData(answer.SerializedJSON) ?? new JsonSerializer().Copy(known);
        sent.SetName(answer.FirstName, answer.LastName);
        sent.SetTransliteration(answer.TransliterationOn);
        sent.SetLanguageEnum(IsLanguage((Language)answer.LanguageEnum) ? answer.LanguageEnum : known.LanguageEnum);
        sent.SetUpdateTime(answer.UpdateTime == DateTime.MinValue ? Clock.UtcNow : answer.UpdateTime);
        return sent;
    }

    private static UserProfileData? ReadOptionalData(string? text)
    {
        if (string.IsNullOrEmpty(text))
        {
            PlatformDebug.VerboseWarning("UserDataManager: User profile json was empty or null, skipping optional data.");
            return null;
        }
        try
        {
            var sent = new JsonSerializer().Deserialize<UserProfileData>(text)
                ?? throw new InvalidDataException("The text holds no profile.");
            PlatformDebug.VerboseLog($"Setting lesson plan {sent.LastUsingLessonPlan}");
            return sent;
        }
        catch (Exception fault)
        {
            PlatformDebug.VerboseWarning(
                $"UserDataManager: {fault.GetType().Name} occurred deserializing user profile json: {fault.Message}");
            return null;
        }
    }

    private static bool IsLanguage(Language language) => language != Language.Unknown && Enum.IsDefined(language);

    private static void LoadProfileResponseEventHandler(LoadProfileResponseEvent answer)
    {
        // The service has no profile of a guest: what it sends belongs to somebody else.
        if (FindProfile(answer.Learner) is not { } profile || profile.Learner == Guid.Empty) return;
        if (answer.ErrorCode == ReadUserProfileErrorCode.NoProfileInDB && profile.IsCurrent) SaveProfile();
        if (answer.ErrorCode != ReadUserProfileErrorCode.Success) return;
        if (profile.IsCurrent) MailingListConsent = answer.MailingListConsent;
        SyncProfileData(answer);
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
        if (ReadOptionalData(answer.Sent) is not { } sent || profile.Learner == Guid.Empty) return;
        sent.SetUpdateTime(answer.UpdateTime);
        var synced = SyncedProfileOf(profile.Learner);
        synced.Data = sent;
        synced.Save();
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

    private static void MarkAsChanged() => UserProfileData.SetUpdateTime(Clock.UtcNow);

    private static void SaveProfileWhenSignedIn()
    {
        if (SessionStateManager.State == SessionStateManager.SessionState.LoggedIn) SaveProfile();
        else EventQueue.SendEvent(new SaveProfileErrorEvent());
    }

    /// <summary>Sends what was changed here. Other devices may have changed the rest since, so the service's copy is read first.</summary>
    private static Task SaveProfile()
    {
        var token = GetToken();
        var save = State.Value.ProfileSaves[GetIdentifier()].Run(() => SaveProfile(token));
        save.RunWithoutAwait();
        return save;
    }

    /// <returns>Whether the service was reached, and has agreed.</returns>
    private static async Task<bool> SaveProfile(Guid token)
    {
        // Whoever has left has taken the profile along.
        if (GetToken() != token) return false;
        ReadUserProfileResponse sent;
        try
        {
            sent = await UserProfile.ReadProfile(token);
        }
        catch (Exception)
        {
            // The web client has logged why. The change is sent with the next one, or at the next start.
            EventQueue.SendEvent(new SaveProfileErrorEvent());
            return false;
        }
        if (GetToken() != token) return false;
        if (sent.ErrorCode == ReadUserProfileErrorCode.Success)
        {
            MailingListConsent = sent.MailingListConsent;
            Join(new LoadProfileResponseEvent(sent), State.Value.Profile);
        }
        else if (sent.ErrorCode != ReadUserProfileErrorCode.NoProfileInDB)
        {
            // Both calls refuse with the same numbers.
            EventQueue.SendEvent(new SaveProfileResponseEvent((SaveUserProfileErrorCode)sent.ErrorCode) { Learner = GetIdentifier() });
            return false;
        }
        await UserProfile.SaveProfile(token);
        return true;
    }
}
