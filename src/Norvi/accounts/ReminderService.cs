/*
 * Fetches the service's reminder rules, works out when each is next due, and opens the sign-up or
 * rating dialog once a rule's conditions hold. The rule list is empty until Load has succeeded, so
 * nothing is shown before that. A page's display and PromptReview both end in TryToDisplay, which
 * tests the rule, moves its next time and opens the dialog. The dialog's callbacks update the
 * learner's record, which the next Load reads to set the times again.
 */
using static Norvi.app.ui.localization.GUIDictionaryKeys;
using static Norvi.shared.models.GetReminderResponse;

namespace Norvi.app.user;

/// <summary>Invites the learner to sign up and to rate the application, as often and as late as the service's rules say.</summary>
public sealed class ReminderService
{
    public const string REMINDERS = "reminders.txt";
    public const string REGISTER = "PromptRegister";
    public const string REVIEW = "PromptReview";

    private List<Reminder> reminders = [];

    /// <summary>The application's page in its store, where it can be rated.</summary>
    public static string GetReviewAppUrl()
    {
        var settings = ServiceSettings.Current;
        var store = ServerConfiguration.GetEndpoint(settings.StoreHost);
        return $"{store}store/apps/details?id={Uri.EscapeDataString(settings.PackageIdentifier)}&hl=en_GB";
    }

    /// <summary>Takes the service's rules, or else those that it sent last. Until then there are none.</summary>
    public async Task Load()
    {
        var rules = await AskService();
        if (rules is null && (!LocalDataHelper.LoadLocalData(REMINDERS, out rules) || rules is null))
        {
            // The rules already in memory stay in force when neither source has any.
            PlatformDebug.VerboseWarning("GetReminder: Failed to retrieve from web and local data.");
            return;
        }
        reminders = [.. rules.Where(IsUsable).Where(rule => !IsUsedUp(rule, RecordOf(rule)))];
        // A rule with no record is due at once. One with 48 hours, last prompted on the 1st at
        // 10:00, is due on the 3rd at 10:00.
        foreach (var rule in reminders)
            rule.NextPromptTime = RecordOf(rule) is { } record ? NextAfter(record.LastTimePrompted.AsUtc(), rule) : Clock.UtcNow;
        LocalDataHelper.StoreLocalData(REMINDERS, reminders);
    }

    public async Task DisplayNextReminderForPage(ActivityPage.ePage page)
    {
        await TaskUtility.WaitUntil(() => !LayoutManager.IsLoading);
        // The page is matched by its enum member's name, case included. The list is read only
        // after the wait, so rules loaded meanwhile count.
        foreach (var rule in reminders.Where(rule => rule.ActivityPage == page.ToString())) TryToDisplay(rule);
    }

    public void PromptReview()
    {
        // The rule's page is ignored here, but its other conditions still apply in TryToDisplay.
        if (reminders.Find(rule => rule.Name == REVIEW) is { } rule) TryToDisplay(rule);
    }

    private static async Task<List<Reminder>?> AskService()
    {
        // The web client logs why a call has failed.
        var call = UserProfile.GetReminders();
        await call.WhenEnded();
        return call.IsCompletedSuccessfully && call.Result.ErrorCode == GetReminderErrorCode.Success ? call.Result.Reminders : null;
    }

    private static bool IsUsable(Reminder? rule)
    {
        // The range also turns away NaN and infinity, which NextAfter could not add to a date.
        // RecordOf and IsUsedUp rely on the name and the conditions being there.
        if (rule is { Name: not null, Config: not null, FrequencyHours: >= 0 and <= float.MaxValue }) return true;
        PlatformDebug.VerboseWarning($"GetReminder: Skipping the rule '{rule?.Name}', which lacks a name, its conditions or a frequency.");
        return false;
    }

    private static UserReminderData? RecordOf(Reminder rule) => UserDataManager.GetUserReminderData(rule.Name!);

    /// <summary>
    /// Without a record the comparison with null is false, so the rule is not used up.
    /// </summary>
    private static bool IsUsedUp(Reminder rule, UserReminderData? record) => record?.NumTimesPrompted >= rule.Config!.MaxNumPrompts;

    /// <summary>
    /// Caps the wait at the whole days left before DateTime.MaxValue, because AddHours throws
    /// beyond it. With 30 days left, 1000 hours become 720.
    /// </summary>
    private static DateTime NextAfter(DateTime prompted, Reminder rule) =>
        prompted.AddHours(Math.Min(rule.FrequencyHours, (DateTime.MaxValue - prompted).Days * 24.0));

    /// <summary>A condition without a value holds for everybody.</summary>
    private static bool ShouldPrompt(Reminder rule, UserReminderData record)
    {
        var wanted = rule.Config!;
        var isSignedIn = UserDataManager.GetIdentifier() != Guid.Empty;
        // One true line is enough to rule the prompt out. Comparisons with null give false, which
        // is how a missing condition drops out. With 300 previous points, a total of 350 and 100
        // to gain, 50 < 100 holds the prompt back.
        var isRuledOut = rule.NextPromptTime > Clock.UtcNow
            || (rule.Name == REVIEW && !ServiceSettings.Current.HasStore)
            || wanted.LoggedIn == !isSignedIn
            || (wanted.StopAfterResponse == true && record.HasResponded)
            || IsUsedUp(rule, record)
            || UserScoresManager.GetLanguagePointScore(UserDataManager.UserProfileData.LastPlayedLanguage) < wanted.MinScore
            || UserScoresManager.GetTotalScoreForRecentLanguages() - record.PreviousPoints < wanted.PointsGained;
        return !isRuledOut;
    }

    private static void TryToDisplay(Reminder rule)
    {
        if (!ShouldPrompt(rule, RecordOf(rule) ?? new UserReminderData())) return;
        // Moved before the dialog opens, since the record changes only once the learner answers;
        // otherwise another page could ask again meanwhile.
        rule.NextPromptTime = NextAfter(Clock.UtcNow, rule);
        if (rule.Name == REGISTER) PromptToRegister();
        else if (rule.Name == REVIEW) PromptToReview();
        else PlatformDebug.VerboseLog($"ModalManager: Unrecognised reminder: {rule.Name}");
    }

    private static void PromptToRegister() => ModalManager.SendFreePlayRegisterPromptRequest(
        () =>
        {
            UserDataManager.UpdateUserReminderData(REGISTER, responded: false);
            RegisterActivity.Open();
        },
        () => UserDataManager.UpdateUserReminderData(REGISTER, responded: false)).RunWithoutAwait();

    private static void PromptToReview() => ModalManager.AddModalRequest(new OKCancelModalRequest
    {
        Title = PhraseKey_PromptRateApp.Translate(),
        Message = PhraseKey_PromptRateAppDetail.Translate(),
        OKButtonText = PhraseKey_OK.Translate(),
        DismissButtonText = PhraseKey_FreePlayRegisterNo.Translate(),
        ModalIcon = eModalIcon.ZoboHappy,
        OKCallback = () =>
        {
            OpenUrl.Open(GetReviewAppUrl());
            UserDataManager.UpdateUserReminderData(REVIEW, responded: true);
        },
        CancelCallback = () => UserDataManager.UpdateUserReminderData(REVIEW, responded: false),
    }).RunWithoutAwait();
}
