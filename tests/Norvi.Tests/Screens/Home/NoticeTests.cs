/*
 * Scripts the service's notices and its rule for the rating prompt, and checks when a dialog
 * appears and what it says. Fetch and Review build the two kinds of answer, and HomeRun plays
 * them. The rule tests combine a rule's limits with the learner's points, earlier prompts and a
 * clock that is moved by hand. Other tests restart on the same data folder to see what is stored
 * between runs.
 */
using System.Text.Json.Nodes;
using Norvi.app.accounts;
using Norvi.app.activities;
using Norvi.app.activities.browse;
using Norvi.app.activities.game;
using Norvi.app.events.game;
using Norvi.app.ui;
using Norvi.app.user;
using Norvi.Engine;
using Norvi.shared.models;
using Norvi.Tests.Hosting;
using Norvi.Tests.Progress;

namespace Norvi.Tests.Screens.Home;

/// <summary>What the service has to say to the learner: its notices, and the reminders of its rules.</summary>
[Collection(ApplicationTests.Name)]
public sealed class NoticeTests
{
    private const string Rules = "userProfile/get_reminder";
    private const string Rate = "Please rate our app";

    [Fact]
    public void Each_notice_is_shown_once_oldest_first_as_plain_text()
    {
        using var run = new HomeRun();
        run.SignIn(LearnerFiles.Anna);
        // The service sends the days out of order. Day 2 is the oldest and is on the screen once
        // the page opens.
        Fetch(run, 0, 4, 2);
        run.Open();
        // Repeats the three known notices and adds an older one while day 2 is still shown. Day 1
        // therefore comes after day 2 but before day 4, and none of the repeats is shown again.
        Fetch(run, 0, 4, 2, 1);
        run.Rebuild();
        foreach (var day in (int[])[2, 1, 4])
        {
            // Exactly one label has this text, and with Markup off the tag is shown as it was sent
            // rather than read as bold.
            Assert.False(Assert.Single(Scene.Root.FindAll<Label>(), label => label.Text == $"<b>Day {day}").Markup);
            run.Press("m_ButtonA");
        }
        Assert.False(ModalManager.IsDisplayingModal || NotificationManager.HasNotifications);
        // Each dismissal reports its notice's date to the service, once and in the order of
        // reading.
        Assert.Equal([2, 1, 4], run.Service.Calls.Where(call => call.Address.AbsolutePath.EndsWith("last_read_time"))
            .Select(call => JsonNode.Parse(call.Text)!["LastReadDate"]!.GetValue<DateTime>().Day));
    }

    [Fact]
    public void Tags_in_a_learner_s_name_are_shown_in_the_welcome()
    {
        using var run = new HomeRun();
        run.SignIn(LearnerFiles.Anna);
        // The name is changed before the welcome is prepared, and holds tags that must reach the
        // label as plain characters.
        UserDataManager.UserProfileData.SetName("<b>Anna</b>", "");
        var home = new BrowseLayout();
        home.ShowWelcomeBackModal(displayUsername: true);
        run.App.Await(ActivityManager.SwitchToActivity<BrowseActivity, BrowseLayout>(home, null));
        run.Settle();
        Assert.False(Assert.Single(Scene.Root.FindAll<Label>(), label => label.Text == "Welcome back, <b>Anna</b>!").Markup);
    }

    [Fact]
    public void The_next_learner_sees_no_notice_of_the_one_before_however_late_it_comes()
    {
        using var run = new HomeRun();
        run.SignIn(LearnerFiles.Anna);
        Fetch(run, 0, 1);
        // This answer takes five seconds, so it's still on its way when Ben signs in. The wait
        // below lets it arrive in his session, where neither it nor Anna's first notice may
        // appear.
        Fetch(run, 5, 2);
        run.SignIn(LearnerFiles.Ben);
        run.App.Pass(5);
        run.Open();
        Assert.False(ModalManager.IsDisplayingModal);
    }

    /// <summary>Anna has 30 points in French. She was last asked two days ago, when she had 10.</summary>
    [Theory]
    [InlineData("{}", 24, 0, false, true)]
    [InlineData("{}", 49, 0, false, true)]
    [InlineData("{}", 49, 1, false, false)]
    [InlineData("{}", 47, 1, false, true)]
    [InlineData("{}", 1e30, 1, false, false)]
    [InlineData("{}", -1, 0, false, false)]
    [InlineData("null", 24, 0, false, false)]
    [InlineData("""{"LoggedIn":true}""", 24, 0, false, true)]
    [InlineData("""{"LoggedIn":false}""", 24, 0, false, false)]
    [InlineData("""{"StopAfterResponse":true}""", 24, 1, true, false)]
    [InlineData("""{"StopAfterResponse":false}""", 24, 1, true, true)]
    [InlineData("""{"MaxNumPrompts":2}""", 24, 1, false, true)]
    [InlineData("""{"MaxNumPrompts":2}""", 24, 2, false, false)]
    [InlineData("""{"MaxNumPrompts":0}""", 24, 0, false, false)]
    [InlineData("""{"MinScore":30}""", 24, 0, false, true)]
    [InlineData("""{"MinScore":31}""", 24, 0, false, false)]
    [InlineData("""{"PointsGained":20}""", 24, 1, false, true)]
    [InlineData("""{"PointsGained":21}""", 24, 1, false, false)]
    public void A_rule_and_the_learner_s_record_decide_about_the_prompt(string config, double hours, int prompts, bool responded, bool isShown)
    {
        using var run = new HomeRun();
        run.SignIn(LearnerFiles.Anna);
        var profile = UserDataManager.UserProfileData;
        profile.SetLastPlayedTopic(Language.French, default, "animals", "", eActivityType.va, "", false, default, Clock.UtcNow);
        UserScoresManager.WriteUserScores(new GameFinishedEvent(StoredLearner.Topic, GameType.EasyGame, true, ScoreSheet.GetSheet(1)));
        // Each earlier prompt is recorded at 10 points. With 30 now, 20 were gained since, so a
        // rule that asks for 20 lets the prompt through and one that asks for 21 doesn't.
        for (var prompt = 0; prompt < prompts; prompt++) profile.UpdateReminder(ReminderService.REVIEW, 10, responded);
        // Two days pass after the last prompt: 47 hours are over, 49 are not. Without an earlier
        // prompt the interval doesn't matter, unless it's negative, which switches the rule off.
        Clock.Advance(48 * 3600);
        // An interval of 1e30 hours is beyond what a TimeSpan can hold, and has to count as not
        // yet over instead of failing.
        run.Service.Answers[Rules] = () => Review(config, hours);
        run.App.Await(UserDataManager.LoadReminders());
        UserDataManager.PromptReview();
        Assert.Equal(isShown, ModalManager.IsDisplayingModal);
    }

    [Fact]
    public void Nobody_is_asked_to_rate_the_program_where_there_is_no_store()
    {
        using var run = new HomeRun(service =>
        {
            // Removes the StoreHost that HomeRun sets by default. The rule alone would allow the
            // prompt, so only the missing store can prevent it.
            service.Settings.Clear();
            service.Answers[Rules] = () => Review("{}", 0);
        });
        run.Open();
        Assert.False(run.App.Sees(Rate));
    }

    [Fact]
    public void The_last_rules_serve_when_the_service_sends_none_and_an_answer_is_remembered()
    {
        using var folder = new TemporaryFolder();
        // The first run stores the rule in the folder and is closed before the second starts
        // there. It leaves the prompt unanswered.
        using (var first = new HomeRun(service => service.Answers[Rules] = () => Review("""{"StopAfterResponse":true}""", 0), dataFolder: folder.Path))
            first.Open();

        using var run = new HomeRun(service => service.Answers[Rules] = () => WebAnswer.Json("{}"), dataFolder: folder.Path);
        var opened = new List<Uri>();
        // Catches the address instead of opening a browser, and reports success.
        OpenUrl.Opener = address =>
        {
            opened.Add(address);
            return true;
        };
        run.Open();
        Assert.True(run.App.Sees(Rate));
        run.Press("m_ButtonA");
        run.Open();
        // The rule says to stop after a response, and the press on m_ButtonA was one.
        Assert.False(run.App.Sees(Rate));
        Assert.Equal("/store/apps/details", Assert.Single(opened).AbsolutePath);
    }

    [Theory]
    [InlineData("")]
    [InlineData("null")]
    [InlineData("""[{"Name":"PromptReview","ActivityPage":"BrowseMain","Config":{""")]
    [InlineData("""{"Name":"PromptReview"}""")]
    [InlineData("""[null,{"ActivityPage":"BrowseMain"}]""")]
    public void Damaged_rules_mean_no_reminders_until_the_service_sends_new_ones(string stored)
    {
        using var folder = new TemporaryFolder();
        using (var first = new HomeRun(service => service.Answers[Rules] = () => Review("{}", 0), dataFolder: folder.Path))
            first.Open();
        // Written after the first run has closed, so it isn't overwritten. Single also proves that
        // the rules were stored, and in one place only.
        File.WriteAllText(Directory.GetFiles(folder.Path, ReminderService.REMINDERS, SearchOption.AllDirectories).Single(), stored);

        using var run = new HomeRun(service => service.Answers[Rules] = () => WebAnswer.Json("{}"), dataFolder: folder.Path);
        run.App.Await(UserDataManager.LoadReminders());
        run.Open();
        Assert.False(ModalManager.IsDisplayingModal);

        // The same run must recover as soon as a valid rule arrives, without a restart.
        run.Service.Answers[Rules] = () => Review("{}", 0);
        run.App.Await(UserDataManager.LoadReminders());
        run.Open();
        Assert.True(run.App.Sees(Rate));
    }

    /// <summary>
    /// A null entry stands before the real rule, so each test that uses this answer also checks
    /// that it is passed over. A config of "null" parses to a null node, which gives a rule without
    /// a config.
    /// </summary>
    private static WebAnswer Review(string config, double hours) => WebAnswer.Json(new JsonObject
    {
        ["Reminders"] = new JsonArray(
            null, new JsonObject { ["Name"] = "PromptReview", ["ActivityPage"] = "BrowseMain", ["FrequencyHours"] = hours, ["Config"] = JsonNode.Parse(config) }),
    }.ToJsonString());

    private static void Fetch(HomeRun run, double afterSeconds, params int[] days)
    {
        var notices = Array.ConvertAll(days, day => new QueryNotificationsItem
        {
            Name = $"day{day}",
            MessageTitleText = "News",
            MessageText = $"<b>Day {day}",
            AddedDate = new DateTime(2025, 1, day, 0, 0, 0, DateTimeKind.Utc),
        });
        // HomeRun.Settle waits only 0.3 seconds and then settles, so a notice with a longer delay
        // can still be outstanding when Fetch returns.
        run.Service.Answers["notification/query_notifications"] = () => HomeRun.Reply(new QueryNotificationsResponse { Notifications = notices }, afterSeconds);
        UserDataManager.GetNotifications();
        run.Settle();
    }
}
