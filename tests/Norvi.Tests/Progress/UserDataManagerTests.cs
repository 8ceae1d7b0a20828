/*
 * Drives the static UserDataManager through sign-in, profile exchange, sign-out, points, password
 * change and last played topic, with a scripted service in place of the real one. A test writes
 * learner files or calls SignIn, raises events on EventQueue, and lets frames run with run.Pass so
 * that saves can go out. It then reads the profile in memory, the stored files and the calls that
 * the service received. The answer for a path has to be put in run.Answers before the frames in
 * which it is asked for. Names mark where a profile came from: "here" is the stored one, "service"
 * the one sent.
 */
using System.Text.Json.Nodes;
using Norvi.app.accounts;
using Norvi.app.events.api;
using Norvi.app.events.browse;
using Norvi.app.events.game;
using Norvi.app.events.login;
using Norvi.app.events.userpreferences;
using Norvi.app.user;
using Norvi.Engine;
using Norvi.shared.models;
using Norvi.Tests.Hosting;
using Norvi.util.eventsystem;
using Norvi.util.json;
using Norvi.util.webapi.platform;
using static Norvi.shared.models.ChangePasswordResponse;
using static Norvi.shared.models.ReadUserPointsStatusResponse;
using static Norvi.shared.models.SaveUserProfileResponse;
using static Norvi.shared.models.TokenResponse;
using static Norvi.Tests.Progress.LearnerFiles;

namespace Norvi.Tests.Progress;

/// <summary>
/// The manager and the event queue are static, so tests that touch them must not overlap; xUnit
/// runs the classes of one collection one after another.
/// </summary>
[Collection(ApplicationTests.Name)]
public sealed class UserDataManagerTests : IDisposable
{
    private const string ReadPath = "userProfile/read_user_profile";
    private const string SavePath = "userProfile/save_user_profile";

    /// <summary>
    /// The update time of the profile that StartSignedIn stores. The other times are set earlier or
    /// later than this to decide which profile is the newer one.
    /// </summary>
    private static readonly DateTime Noon = new(2026, 1, 1, 12, 0, 0, DateTimeKind.Utc);

    /// <summary>
    /// xUnit creates a new instance of the class for each test case, so each case has its own run,
    /// which Dispose ends.
    /// </summary>
    private readonly ServiceRun run = new();

    public void Dispose() => run.Dispose();

    /// <summary>Who wins over a profile that an earlier version has left: the names tell.</summary>
    [Theory]
    [InlineData(-1, "here", true)]
    [InlineData(0, "here", true)]
    [InlineData(1, "service", false)]
    public void The_newer_profile_wins(int minutesLater, string winner, bool isSent)
    {
        // The stored profile is from noon. At -1 minutes and also at 0, a tie, it stays and is
        // uploaded; at 1 the service's copy replaces it, and then there is nothing to send back.
        StartSignedIn();
        // Carries the same time as the event below, so a read made while the frames run would
        // bring the same profile and not change the winner.
        run.Answers[ReadPath] = () => WebAnswer.Json(new JsonSerializer().Serialize(Reply(Noon.AddMinutes(minutesLater), null))!);
        SendProfile(Noon.AddMinutes(minutesLater));

        Assert.Equal(winner, UserDataManager.UserProfileData.FirstName);
        Assert.Equal(isSent, run.Paths.Contains(SavePath));
        // The winner must have reached Anna's own file too, or the next start would bring back the
        // loser.
        Assert.Contains($"\"FirstName\":\"{winner}\"", Read("profile.txt", Anna));
    }

    /// <summary>
    /// A guest changes settings, then Anna signs in. The service's copy is dated 2020 and still has
    /// to win, because age counts only between copies of the same account's profile.
    /// </summary>
    [Fact]
    public void After_a_sign_in_the_services_profile_wins_over_a_guests_newer_settings()
    {
        Assert.False(UserDataManager.HasLocalProfile);
        // Wanted for what its constructor does; the object itself is not used again.
        _ = new SessionStateManager();
        EventQueue.SendEvent(new TransliterationSwitchEvent());
        UserDataManager.UserProfileData.SetEmail("somebody@example.org");
        SignIn(Anna);
        // The guest's switch and address are not carried into the account: both are back at their
        // defaults as soon as Anna is signed in.
        Assert.Equal((false, ""), (UserDataManager.UserProfileData.TransliterationOn, UserDataManager.UserProfileData.Email));

        // Nothing may reach the service before its copy was seen: it would erase the names there.
        EventQueue.SendEvent(new SourceLanguageChangedEvent(Language.French));
        run.Pass(0.5);
        Assert.DoesNotContain(SavePath, run.Paths);

        // Gender, ages, interests, motivations and font size travel as serialized text inside the
        // reply, while name, address and language are fields of their own. Language number 0 names
        // no choice, so the French picked above has to survive.
        SendProfile(new DateTime(2020, 1, 1, 0, 0, 0, DateTimeKind.Utc), languageNumber: 0, optional: new UserProfileData
        {
            Gender = "f",
            AgeMin = 20,
            AgeMax = 29,
            Interests = ["music"],
            Motivations = ["travel"],
            CurrentFontSizeSetting = UserProfileData.FontSizeSetting.Large,
        });
        var profile = UserDataManager.UserProfileData;
        Assert.Equal(("service", "service@example.org"), (profile.FirstName, profile.Email));
        Assert.Equal(("f", 20, 29), (profile.Gender, profile.AgeMin, profile.AgeMax));
        Assert.Equal(["travel", "music"], [.. profile.Motivations, .. profile.Interests]);
        // French comes from the event raised before the reply, the font size from the reply's
        // serialized part.
        Assert.Equal(((long)Language.French, UserProfileData.FontSizeSetting.Large), (profile.LanguageEnum, profile.CurrentFontSizeSetting));

        // From here the service's copy has been seen, so a change may be saved. The scripted read
        // has the same name in it, so a further read would not alter what is checked.
        run.Answers[ReadPath] = () => WebAnswer.Json(new JsonSerializer().Serialize(Reply(Noon, null))!);
        UserDataManager.ToggleUISounds();
        run.Pass(0.5);
        // Single also proves that there was no save before the toggle. The saved name must be the
        // service's, which shows that the upload was built from the merged profile and not from an
        // empty one.
        var saved = JsonNode.Parse(run.Calls.Single(call => call.Address.AbsolutePath == '/' + SavePath).Text)!;
        Assert.Equal("service", saved["FirstName"]!.GetValue<string>());
    }

    /// <summary>
    /// The counterpart of the test above: there an unanswered read holds the save back, here error
    /// code 1 settles that the service has no profile, so one save follows.
    /// </summary>
    [Fact]
    public void An_account_without_a_profile_at_the_service_gets_this_one()
    {
        _ = new SessionStateManager();
        SignIn(Anna);
        // Set before the first frame runs, so that the read finds this answer.
        run.Answers[ReadPath] = () => WebAnswer.Json("""{"ErrorCode":1}""");
        UserDataManager.ToggleUISounds();
        run.Pass(0.5);
        Assert.Single(run.Paths, path => path == SavePath);
    }

    /// <summary>Every way out of an account leads to the guest's profile; an e-mail account leaves its address for the next sign-in.</summary>
    [Theory]
    [InlineData("answered", "anna@example.org")]
    [InlineData("refused", "anna@example.org")]
    [InlineData("not reached", "anna@example.org")]
    [InlineData("at once", "anna@example.org")]
    [InlineData("forgetting the address", "")]
    public void Signing_out_brings_back_the_guest(string way, string rememberedAddress)
    {
        // Written without a learner, this is the guest's file. The balance of 7 occurs nowhere
        // else and so identifies the guest's profile later; the address is already there, which
        // lets the forgetting case show that it is erased.
        Write("profile.txt", """{"FirstName":"","PointBalance":7,"Email":"anna@example.org","LanguageEnum":2}""");
        StartSignedIn();
        switch (way)
        {
            case "answered": EventQueue.SendEvent(new LogoutResponseEvent()); break;
            case "refused": EventQueue.SendEvent(new LogoutResponseEvent(TokenErrorCode.SystemException)); break;
            case "not reached": EventQueue.SendEvent(new LogoutErrorEvent()); break;
            // Serves two cases: "at once" passes true and keeps the address, "forgetting the
            // address" passes false and clears it.
            default: UserDataManager.ClearLastLoggedIn(storeEmail: way == "at once"); break;
        }

        Assert.Equal((false, Guid.Empty), (UserDataManager.HasLocalProfile, UserDataManager.GetIdentifier()));
        Assert.Equal((7, rememberedAddress), (UserDataManager.UserProfileData.PointBalance, UserDataManager.UserProfileData.Email));
        // Neither the session nor the profile of the account may stay on disk after signing out.
        Assert.False(LocalDataHelper.HasLocalData("user.txt") || LocalDataHelper.HasLocalData("profile.txt", Anna));

        // The service's late answer signs out once more.
        EventQueue.SendEvent(new LogoutResponseEvent());
        // The second sign-out finds a guest. It must neither reset the balance nor replace the
        // remembered address, and after forgetting it must not bring the address back.
        Assert.Equal((7, rememberedAddress), (UserDataManager.UserProfileData.PointBalance, UserDataManager.UserProfileData.Email));
        Assert.Contains($"\"Email\":\"{rememberedAddress}\"", Read("profile.txt"));
    }

    /// <summary>Answers that were asked for by somebody who has left since.</summary>
    [Fact]
    public void Late_answers_do_not_reach_the_next_learner()
    {
        StartSignedIn();
        UserDataManager.ClearLastLoggedIn(storeEmail: false);
        SignIn(Ben);
        // Taken after Ben's sign-in, so that an answer meant for Anna would show as a changed
        // time.
        var before = UserDataManager.UserProfileData.UpdateTime;

        // Each answer is made to win if it were accepted: the times lie a year after noon, the
        // points would give 12, and the password change brings Anna's token. Only Learner tells
        // that they belong to somebody else.
        EventQueue.SendEvent(new LoadProfileResponseEvent(Reply(Noon.AddYears(1), null)) { Learner = Anna });
        EventQueue.SendEvent(new SaveProfileResponseEvent(SaveUserProfileErrorCode.SuccessUpdated, Noon.AddYears(1)) { Learner = Anna });
        EventQueue.SendEvent(new ReadUserPointsResponseEvent(Points(ReadUserPointsStatusErrorCode.Success)) { Learner = Anna });
        EventQueue.SendEvent(new ChangePasswordResponseEvent(ChangePasswordErrorCode.Success, TokenOf(Anna), Noon) { Learner = Anna });

        Assert.Equal((TokenOf(Ben), "", 0, before), (
            UserDataManager.GetToken(),
            UserDataManager.UserProfileData.FirstName,
            UserDataManager.UserProfileData.PointBalance,
            UserDataManager.UserProfileData.UpdateTime));
        // A late profile must not recreate the file that signing out has deleted.
        Assert.False(LocalDataHelper.HasLocalData("profile.txt", Anna));
    }

    /// <summary>
    /// Points holds 4 and 8 unredeemed points, so an accepted answer gives 12. Having no points
    /// table counts as an answer with points; an expired token or a bad request leaves the 5 from
    /// before.
    /// </summary>
    [Theory]
    [InlineData(ReadUserPointsStatusErrorCode.Success, 12)]
    [InlineData(ReadUserPointsStatusErrorCode.UserHasNoPointsTable, 12)]
    [InlineData(ReadUserPointsStatusErrorCode.TokenExpired, 5)]
    [InlineData(ReadUserPointsStatusErrorCode.BadRequest, 5)]
    public void Only_an_answer_with_points_changes_the_balance(ReadUserPointsStatusErrorCode code, int balance)
    {
        UserDataManager.UserProfileData.SetPointBalance(5);
        EventQueue.SendEvent(new ReadUserPointsResponseEvent(Points(code)));
        Assert.Equal(balance, UserDataManager.UserProfileData.PointBalance);
    }

    /// <summary>
    /// The first answer has no token, so Anna's stays valid here. The second has one, and token and
    /// expiry have to change together.
    /// </summary>
    [Fact]
    public void A_new_password_without_a_new_session_leaves_the_old_one()
    {
        StartSignedIn();
        EventQueue.SendEvent(new ChangePasswordResponseEvent(ChangePasswordErrorCode.Success));
        Assert.Equal(TokenOf(Anna), UserDataManager.GetToken());
        EventQueue.SendEvent(new ChangePasswordResponseEvent(ChangePasswordErrorCode.Success, TokenOf(Ben), Noon.AddYears(1)));
        Assert.Equal((TokenOf(Ben), Noon.AddYears(1)), (UserDataManager.GetToken(), UserDataManager.GetExpiry()));
    }

    /// <summary>
    /// The choice is held back by the event and enters the profile with SaveTempLastPlayedTopic, so
    /// a topic that was picked but not played does not count.
    /// </summary>
    [Fact]
    public void A_chosen_topic_is_the_last_played_one_once_a_game_has_begun()
    {
        var category = Guid.NewGuid();
        Assert.False(UserDataManager.HasLocalProfile);
        EventQueue.SendEvent(new LastPlayedTopicUpdatedEvent(
            Language.French, "greetings", "pk_topic", eActivityType.va, "pk_category", true, category));
        Assert.Equal("", UserDataManager.UserProfileData.LastPlayedTopic);

        // Lets a second go by between choosing and beginning, so that the times checked below
        // belong to the beginning.
        run.Pass(1);
        UserDataManager.SaveTempLastPlayedTopic();
        var profile = UserDataManager.UserProfileData;
        Assert.Equal(
            (Language.French, "greetings", "pk_topic", eActivityType.va),
            (profile.LastPlayedLanguage, profile.LastPlayedTopic, profile.LastPlayedTopicPhraseCode, profile.LastPlayedActivityType));
        Assert.Equal(
            ("pk_category", true, category),
            (profile.LastPlayedCategory, profile.LastUsingLessonPlan, profile.LastPlayedCategoryGuid));
        Assert.Equal((Clock.UtcNow, Clock.UtcNow), (profile.TimeLastPlayed, profile.UpdateTime));
        Assert.Contains("greetings", Read("profile.txt"));
    }

    /// <summary>Begins as an earlier run has left it: Anna is signed in, and changed her profile at noon.</summary>
    private static void StartSignedIn()
    {
        // user.txt is stored without a learner because it tells who is signed in; the profile goes
        // into Anna's own place. Both must exist before the manager is asked.
        Write("user.txt", $$"""{"Token":"{{TokenOf(Anna)}}","Identifier":"{{Anna}}"}""");
        Write("profile.txt", $$"""{"FirstName":"here","Email":"anna@example.org","UpdateTime":"{{Noon:o}}"}""", Anna);
        Assert.True(UserDataManager.HasLocalProfile);
    }

    /// <summary>
    /// Hands over a reply as if the service had just answered, then runs half a second of frames so
    /// that a save it causes reaches run.Paths.
    /// </summary>
    private void SendProfile(DateTime updateTime, long languageNumber = (long)Language.British_English, UserProfileData? optional = null)
    {
        var reply = Reply(updateTime, new JsonSerializer().Serialize(optional));
        reply.LanguageEnum = languageNumber;
        EventQueue.SendEvent(new LoadProfileResponseEvent(reply));
        run.Pass(0.5);
    }

    /// <summary>
    /// Leaves the language at its default; SendProfile sets it where it matters.
    /// </summary>
    private static ReadUserProfileResponse Reply(DateTime updateTime, string? optional) => new()
    {
        FirstName = "service",
        EmailAddress = "service@example.org",
        UpdateTime = updateTime,
        SerializedJSON = optional,
    };

    private static ReadUserPointsStatusResponse Points(ReadUserPointsStatusErrorCode code) =>
        new() { ErrorCode = code, UnRedeemedAchievementPoints = 4, UnRedeemedZIRBPoints = 8 };
}
