/*
 * Lets random input loose on downloads, notices, a managed lesson, a refused version and the video
 * review tool. The first three tests go through AimlessRun.Wander, which calls the given step to
 * reach a place, presses there, heads for home and looks for faults, and may then call the step
 * once more. The other two start an application of their own and use AimlessRun.Stay, which
 * presses in one place and then checks the error lines.
 */
using Norvi.app.activities.splash;
using Norvi.app.ui;
using Norvi.app.ui.activities;
using Norvi.app.user;
using Norvi.Engine;
using Norvi.shared.models;
using Norvi.Tests.Games;
using Norvi.Tests.Hosting;
using Norvi.Tests.Screens.Home;
using static Norvi.app.activities.browse.BrowseActivity;

namespace Norvi.Tests.Application;

/// <summary>Somebody presses whatever there is, at any moment, where only a link, an option or the service leads.</summary>
[Collection(ApplicationTests.Name)]
public sealed class AimlessErrandTests
{
    /// <summary>
    /// Counts only what is done while the place is still showing. Wander adds eight straying steps
    /// to each visit.
    /// </summary>
    private const int Steps = 20;

    [Theory]
    [InlineData(false, Trouble.None)]
    [InlineData(true, Trouble.All)]
    public void Whatever_is_pressed_downloads_come_to_an_end(bool isSignedIn, Trouble trouble)
    {
        using var run = new AimlessRun(isSignedIn, trouble, BareContent.Folder);
        // What has come in one language is still missing in the next.
        var languages = new Queue<Language>([Language.French, Language.German, Language.Spanish, Language.Italian]);
        foreach (var game in (GameType[])[GameType.EasyGame, GameType.PhrasePracticeVideo])
            run.Wander($"{game}", Steps, () => GameRun.Begin(Language.Russian, game));
        if (!isSignedIn) return;
        foreach (var isLocal in (bool[])[true, false])
        {
            run.Wander($"{eBrowseState.LanguageSelected}", Steps, () =>
            {
                Network.IsLocal = isLocal;
                // Two stretches with at most two visits each take four languages at most, as many
                // as the queue holds. With more visits Dequeue would throw on an empty queue.
                run.OpenHome(eBrowseState.LanguageSelected, languages.Dequeue());
                run.Games.Settle();
                // The dialog needs answers from the service, so trouble is held back until it is
                // open and returns for the downloads themselves.
                run.Calmly(() =>
                {
                    run.App.Click("downloadButton");
                    // The home page already counts as the place without its dialog, so without
                    // this wait the pressing could begin too early.
                    run.App.Until(() => AimlessHand.Dialog is not null && !LayoutManager.IsLoading, AimlessRun.LongestOverlay, "The dialog of downloads");
                });
            });
        }
    }

    [Theory]
    [InlineData(false, Trouble.None)]
    [InlineData(true, Trouble.All)]
    public void Whatever_is_pressed_notices_and_reminders_make_way(bool isSignedIn, Trouble trouble)
    {
        using var run = new AimlessRun(isSignedIn, trouble);
        run.Service.HasNews = true;
        run.Wander($"{eBrowseState.BrowseLanguages}", 2 * Steps, () => run.Calmly(() =>
        {
            // Both are fetched before home is opened, and the step ends only once a modal is up,
            // so that the pressing begins with something in the way.
            UserDataManager.GetNotifications();
            run.App.Await(UserDataManager.LoadReminders(), AimlessRun.LongestOverlay);
            run.App.Pass(1);
            run.OpenHome(eBrowseState.BrowseLanguages);
            run.App.Until(() => ModalManager.IsDisplayingModal, what: "A notice or a reminder");
        }));
    }

    [Theory]
    [InlineData(false, Trouble.None)]
    [InlineData(true, Trouble.All)]
    public void Whatever_is_pressed_a_managed_lesson_can_be_ended(bool isSignedIn, Trouble trouble)
    {
        using var run = new AimlessRun(isSignedIn, trouble);
        // The name has to equal what AimlessRun makes of the current screen, or the arrival would
        // run out of time.
        run.Wander("TopicKiosk", Steps, Launch);
        run.Wander($"{GameType.RecallGame}", Steps, () => Play(GameType.RecallGame));
        run.Wander("Score", Steps, () =>
        {
            Play(GameType.EasyGame);
            run.Games.PlayToTheEnd();
        });

        void Play(GameType game)
        {
            // Each visit launches the lesson again, because the one before may have ended along
            // with the program.
            Launch();
            run.App.Click($"game-{game}");
            run.PassHelp();
        }

        void Launch() => run.Calmly(() =>
        {
            run.App.Host.Send(new LinkForwarded(FickleService.LessonLink));
            run.App.UntilShown<TopicKioskActivity>();
            run.Games.Settle();
        });
    }

    [Fact]
    public void Whatever_is_pressed_a_version_that_is_refused_gets_no_further()
    {
        using var app = new TestApp(service: new() { Answers = { ["versionCheck/check"] = () => WebAnswer.Json("""{"UnsupportedVersion":true}""") } });
        app.UntilShown<VersionCheckActivity>();
        // Trying to go back here logs an error line with this text, which therefore doesn't count
        // as a fault.
        AimlessRun.Stay(app, "VersionCheck", 2 * Steps, inOrder: "There is no way back from the version check.");
        app.UntilShown<VersionCheckActivity>();
    }

    [Fact]
    public void Whatever_is_pressed_the_review_tool_lets_its_videos_go()
    {
        // Declared before the application, so that it is disposed of after it.
        using var desktop = new TemporaryFolder();
        using var app = new TestApp(
            service: new() { Answers = { [HomeRun.Catalogue] = ScriptedService.ShippedCatalogue } },
            beforeStart: () => Launch.Read(["--scene=VideoPhraseTool"]));
        Folders.Desktop = desktop.Path;
        string[] lists = ["mSourceDropdown", "mLanguageDropdown", "mTopicsDropdown", "mPhraseDropdown"];
        foreach (var entry in (int[])[1, 2])
        {
            foreach (var list in lists) Choose(list, entry);
            AimlessRun.Stay(app, $"Review {entry}", 2 * Steps);
            // Goes back to the first source after the pressing; from then on no video process may
            // be left running.
            Choose(lists[0], 0);
            app.Pass(1);
            AimlessRun.ExpectNoVideoProcess();
        }

        void Choose(string name, int entry)
        {
            var list = app[name].Get<Dropdown>()!;
            // Setting one list may start loading for the others, so each is set only when it can
            // be used again.
            app.Until(() => list.Interactable, what: "The end of loading");
            list.Value = entry;
        }
    }
}
