/*
 * Follows the medals of a guest from the home page to the achievements page, by keys, by pointer
 * and through a sign-in. The constructor opens the French page and sends three right answers,
 * which earn medal-1 and bring medal-2 to 3 of 100. The tests read the state from the scene
 * itself, and Press settles the application after each key so that the next one meets a finished
 * page.
 */
using Norvi.app.achievements;
using Norvi.app.activities;
using Norvi.app.activities.browse;
using Norvi.app.events.browse;
using Norvi.app.events.game;
using Norvi.app.user;
using Norvi.Engine;
using Norvi.shared.models;
using Norvi.Tests.Hosting;
using Norvi.Tests.Progress;
using Norvi.util.eventsystem;
using Norvi.util.json;

namespace Norvi.Tests.Screens.Home;

/// <summary>A guest who has answered three questions in French.</summary>
[Collection(ApplicationTests.Name)]
public sealed class MedalsTests : IDisposable
{
    private readonly HomeRun run = new();

    public MedalsTests()
    {
        run.Open(Language.French);
        for (var answer = 0; answer < 3; answer++)
            EventQueue.SendEvent(new AnswerGivenEvent(Language.French, eActivityType.va, "animals", GameType.EasyGame, "cat", true, false));
    }

    private TestApp App => run.App;

    /// <summary>
    /// An earned medal is recognised by its fully opaque image; the others are drawn with a lower
    /// alpha.
    /// </summary>
    private static IEnumerable<string> Earned =>
        Scene.Root.FindAll<AchievementMedal>().Where(medal => medal.Object.Find<Image>()!.Color.A == 1).Select(medal => medal.Object.Name);

    public void Dispose() => run.Dispose();

    [Fact]
    public void The_keys_lead_from_the_points_bar_to_a_medal_s_detail_and_back_to_the_path()
    {
        // The path view is chosen first, so that the last assertion can tell a return to it from a
        // return to the default view.
        EventQueue.SendEvent(new BrowseActivityButtonEvent(BrowseActivityButtonEvent.eButtonID.SwitchToLessonPlanView));
        run.Settle();
        Press(Key.Tab, Key.Return);
        App.UntilShown<AchievementsActivity>();
        Assert.Equal(["medal-1"], Earned);

        Press(Key.Tab, Key.Tab, Key.Return);
        Assert.True(App.Sees("Answer 100 questions correctly") && App.Sees("3 / 100"));
        Press(Key.Tab, Key.Escape);
        Assert.False(App.Sees("3 / 100"));
        // Tab moved the focus inside the detail. Closing it must bring the focus back to the medal
        // it was opened from.
        Assert.True(Focus.Current!.IsBelow(App["medal-2"]));

        Focus.Current = null;
        run.Settle();
        var drawn = App.Host.DrawnFrames;
        App.Pass(2);
        // With the focus cleared and the page settled, two seconds pass without a single new frame
        // being drawn.
        Assert.Equal(drawn, App.Host.DrawnFrames);

        Press(Key.Escape);
        Assert.Equal(BrowseActivity.eBrowseState.LessonPlan, App.UntilShown<BrowseActivity>().ActivityLayout.BrowseState);
    }

    [Fact]
    public void A_symbol_leads_to_the_medals_and_says_so_to_the_pointer_that_rests_on_it()
    {
        var place = App["m_AchievementsButton"].Rect.WorldRect.Center;
        App.Host.Send(new PointerMoved(place));
        App.Pass(.1);
        Assert.False(App.Sees("Achievements"));
        // The name is absent after 0.1 seconds of rest and present after 0.6.
        App.Pass(.5);
        Assert.True(App.Sees("Achievements"));
        Assert.InRange(App["pointerName"].Rect.WorldRect.Center.X, 900, App.Host.PixelSize.X);
        App.Host.Send(new PointerMoved(place with { Y = 50 }));
        App.Frames(2);
        Assert.False(App.Sees("Achievements"));

        run.Press("m_AchievementsButton");
        App.UntilShown<AchievementsActivity>();
        Assert.False(App.Shows("m_AchievementsButton") || App.Shows("pointerName"));
    }

    [Fact]
    public void A_double_click_leaves_a_medal_s_detail_open()
    {
        run.Press("ProgressBar");
        // Taken before the click, because the detail that opens may cover the medal.
        var point = App["medal-2"].Rect.WorldRect.Center;
        App.Click("medal-2");
        // A drag from a point to itself is a press and release on the spot, here the second half
        // of a double click. After settling, the same gesture counts as a click of its own and
        // closes the detail.
        App.Drag(point, point);
        run.Settle();
        Assert.True(App.Sees("3 / 100"));
        App.Drag(point, point);
        run.Settle();
        Assert.False(App.Sees("3 / 100"));
    }

    [Theory]
    [InlineData("m_ButtonA", "medal-1")]
    [InlineData("m_ButtonB")]
    public void The_guest_s_medals_join_the_account_or_are_discarded(string answer, params string[] earned)
    {
        UserAnswersManager.SyncUserAnswers();
        run.SignIn(LearnerFiles.Anna);
        var layout = new BrowseLayout();
        // The layout is prepared before the switch, so the question about the guest's progress is
        // there when the page opens.
        layout.ShowAfterLogin();
        App.Await(ActivityManager.SwitchToActivity<BrowseActivity, BrowseLayout>(layout, null));
        run.Settle();
        run.Press(answer);
        // Either answer uses up the guest's achievements file, so it can't be offered again.
        Assert.False(LocalDataHelper.HasLocalData(AchievementManager.ACHIEVEMENTS_FILE));
        run.Open(Language.French);
        run.Press("ProgressBar");
        App.UntilShown<AchievementsActivity>();
        Assert.Equal(earned, Earned);
    }

    private void Press(params Key[] keys)
    {
        foreach (var key in keys)
        {
            App.Press(key);
            run.Settle();
        }
    }
}
