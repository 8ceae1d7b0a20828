/*
 * Checks the layout at the top of the home page where space or direction makes it hard: long
 * Arabic names in the largest text at two window sizes, and the recently played language on a
 * right-to-left page.
 */
using Norvi.app.activities.game;
using Norvi.app.events.browse;
using Norvi.app.user;
using Norvi.Engine;
using Norvi.shared.models;
using Norvi.Tests.Hosting;
using Norvi.Tests.Progress;
using Norvi.util.eventsystem;
using ActivityKey = Norvi.app.assetmanagement.ActivityKey;

namespace Norvi.Tests.Screens.Home;

[Collection(ApplicationTests.Name)]
public sealed class PageHeadTests
{
    [Theory]
    [InlineData(700, 500)]
    [InlineData(800, 1200)]
    public void Long_names_in_the_largest_text_leave_their_neighbours_whole(int width, int height)
    {
        using var run = new HomeRun();
        run.SignIn(LearnerFiles.Anna);
        UserDataManager.SetUIFontSize(UserProfileData.FontSizeSetting.xLarge);
        run.App.Resize(width, height);
        run.Settle();
        run.Open(Language.Modern_Standard_Arabic);
        var button = run.App["m_GoToPhraseBookButton"].Find<Label>()!;
        // The text must fit its label's width. The lower bound of 1 rules out an empty label,
        // which would fit anywhere.
        Assert.InRange(button.Measure().X, 1, button.Rect.Width);

        EventQueue.SendEvent(new BrowseActivityButtonEvent(BrowseActivityButtonEvent.eButtonID.SwitchToLessonPlanView));
        run.Settle();
        var title = run.App["m_LessonCategoryTitle"].Get<Label>()!;
        // The line around the first character spans the whole text, so the title isn't wrapped.
        Assert.Equal((0, title.Text.Length), title.LineAround(0));
    }

    [Fact]
    public void In_Arabic_the_only_language_that_was_played_stands_below_its_title()
    {
        using var run = new HomeRun();
        var scores = UserDataManager.GetStore<UserScoreData>("scores.txt").Data;
        scores.UpdateScore(ActivityKey.GetKey(Language.French, eActivityType.va, "animals"), GameType.EasyGame, ScoreSheet.GetSheet(.5f));
        run.Speak(Language.Modern_Standard_Arabic);
        run.Open();
        // Arabic runs from right to left, so the only icon belongs in the right half, from 640 on.
        Assert.InRange(run.App["recent-language-3"].Rect.WorldRect.X, 640, 1280);
    }
}
