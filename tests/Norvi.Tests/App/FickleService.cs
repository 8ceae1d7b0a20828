/*
 * Gives a ScriptedService answers for the calls of a learner and then wraps each answer so that
 * some get lost, refused or delayed. TakeOver registers the good answers first and wraps them
 * last. Trouble and HasNews are read at each call, so a test can change them after TakeOver.
 */
using System.Text;
using Norvi.Engine;
using Norvi.shared.models;
using Norvi.Tests.Accounts;
using Norvi.Tests.Hosting;
using Norvi.Tests.Screens.Home;

namespace Norvi.Tests.Application;

/// <summary>What a service does with a part of its calls.</summary>
[Flags]
public enum Trouble
{
    None = 0,
    Slow = 1,
    Refuses = 2,
    Drops = 4,
    /// <summary>
    /// 1 + 2 + 4 = 7, so HasFlag holds for each single kind.
    /// </summary>
    All = Slow | Refuses | Drops,
}

/// <summary>Has a scripted service answer all that a learner can cause, and spoils every second answer or so.</summary>
internal sealed class FickleService
{
    /// <summary>The link of a learning-management system, whose part it plays too.</summary>
    public const string LessonLink = "norvione://?aicc_url=http%3A%2F%2Fservice.test%2Faicc&aicc_sid=s3cret";

    private const string Reminders = """
        {"Reminders":[{"Name":"PromptRegister","ActivityPage":"BrowseMain","FrequencyHours":0,"Config":{"LoggedIn":false}},
                      {"Name":"PromptReview","ActivityPage":"BrowseMain","FrequencyHours":0,"Config":{}}]}
        """;

    private static readonly string[] Confirmed =
    [
        "blackboard/connect_user", "blackboard/get_connections", "notification/update_notification_last_read_time",
        "phrases/get_asset_url", "phrases/log_phrase_search_user_selection",
        "phrases/read_user_phrasebook", "phrases/save_user_phrasebook", "user/authenticate_token", "user/change_password",
        "user/change_user_email", "user/device_diagnostics", "user/get_seed_phrase_from_token", "user/initiate_reset_password",
        "user/resend_user_verification_email", "user/transition_saml_account", "userAchievements/read_user_points_status",
        "userAchievements/save_user_achievement_stats_multiple", "userAnswers/save_user_answers_multiple",
        "userProfile/save_user_profile",
    ];

    /// <summary>
    /// Answered with an empty list, as for a learner of whom the service has stored nothing.
    /// </summary>
    private static readonly string[] Listed =
    [
        "userAchievements/read_all_user_achievements",
        "userAchievements/read_user_achievements", "userAchievements/read_user_achievement_stats_all",
        "userAchievements/read_user_achievement_stats_language", "userAchievements/read_user_achievement_stats_timestamp",
        "userAchievements/write_user_achievements", "userAnswers/read_user_answers_timestamp", "userScores/write_user_scores",
    ];

    /// <summary>
    /// Only ever counts up, so that each notice gets a name not used before by this service.
    /// </summary>
    private int notices;

    public Trouble Trouble { get; set; }

    /// <summary>It has new notices at each question, and reminds the learner on every occasion.</summary>
    public bool HasNews { get; set; }

    public void TakeOver(ScriptedService service)
    {
        foreach (var path in Confirmed) service.Answers[path] = () => AccountRun.Reply(0);
        foreach (var path in Listed) service.Answers[path] = () => WebAnswer.Json("[]");
        service.Answers["phrases/search_phrases"] = () =>
            HomeRun.Reply(new SearchPhrasesResponse { SearchResults = [PhrasebookDialogTests.Result("cat"), PhrasebookDialogTests.Result("dog")] });
        service.Answers["notification/query_notifications"] = () =>
            HomeRun.Reply(new QueryNotificationsResponse { Notifications = HasNews ? [Notice(), Notice(), Notice()] : [] });
        service.Answers["userProfile/get_reminder"] = () => WebAnswer.Json(HasNews ? Reminders : "{}");
        service.Answers["aicc"] = () => WebAnswer.Json("error=0\n[Core_Vendor]\ndest=animals|va|3");
        ShippedBundles.Offer(service);
        // Has to come last, as an answer registered later would not be spoiled. Answers that the
        // service already had are wrapped too. The loop runs over a copy because it replaces
        // entries of the same collection.
        foreach (var (path, answer) in service.Answers.ToList())
        {
            // Taken once for each path; the calls on that path then draw from it one after the
            // other.
            var chance = AimlessHand.ChanceFor(path);
            service.Answers[path] = () => Spoil(answer(), chance);
        }
    }

    /// <summary>
    /// The text has an unclosed tag, an Arabic letter and a literal {0}, so showing it also tries
    /// the handling of markup, writing direction and placeholders.
    /// </summary>
    private QueryNotificationsItem Notice() =>
        new() { Name = $"notice{++notices}", MessageTitleText = "News", MessageText = "<b>ع {0}", AddedDate = Clock.UtcNow };

    /// <summary>
    /// With all troubles on, 1 in 5 answers is dropped and 1 in 4 of the others refused, which is 2
    /// in 5 together. Apart from that, every second answer on average is late: 1 in 8 of these by
    /// 100 seconds, the others by less than 4.
    /// </summary>
    private WebAnswer Spoil(WebAnswer answer, Random chance)
    {
        if (Strikes(Trouble.Drops, 5)) answer = WebAnswer.NoConnection;
        else if (Strikes(Trouble.Refuses, 4)) answer = Refusal(answer, chance);
        return Strikes(Trouble.Slow, 2) ? answer with { AfterSeconds = chance.Next(8) == 0 ? 100 : chance.NextDouble() * 4 } : answer;

        // The number is drawn before the flag is looked at, so a kind that is switched off still
        // uses up its draw.
        bool Strikes(Trouble kind, int oneIn) => chance.Next(oneIn) == 0 && Trouble.HasFlag(kind);
    }

    /// <summary>
    /// An answer that begins with error code 0 turns in half the cases into one with code 1 or 2,
    /// as the upper bound 3 is excluded. Otherwise, and for other answers such as an empty list,
    /// the body is emptied and the status is 403 or 500.
    /// </summary>
    private static WebAnswer Refusal(WebAnswer answer, Random chance) =>
        chance.Next(2) == 0 && Encoding.UTF8.GetString(answer.Body).StartsWith("""{"ErrorCode":0""", StringComparison.Ordinal)
            ? WebAnswer.Json($$"""{"ErrorCode":{{chance.Next(1, 3)}},"Status":1}""")
            : WebAnswer.Json("", chance.Next(2) == 0 ? 403 : 500);
}
