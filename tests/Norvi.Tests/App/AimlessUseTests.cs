/*
 * Sends one running application through the screens outside the games and has AimlessRun press
 * about on each of them for a fixed number of steps. Wander gets a name for the screen, the number
 * of steps and the action that opens it. One run serves all screens of a case, so whatever a
 * screen leaves behind meets the next one. Learners and guests share the home, achievement and
 * debugging screens and differ in the rest.
 */
using Norvi.app.activities;
using Norvi.app.activities.debug;
using Norvi.app.activities.login;
using Norvi.app.activities.register;
using Norvi.app.activities.settings;
using Norvi.app.events.browse;
using Norvi.Tests.Hosting;
using Norvi.util.eventsystem;
using Norvi.util.tasks;
using static Norvi.app.activities.ActivityPage;
using static Norvi.app.activities.browse.BrowseActivity;
using static Norvi.app.events.browse.BrowseActivityButtonEvent;

namespace Norvi.Tests.Application;

/// <summary>Somebody presses whatever there is, at any moment, on every screen that is no game.</summary>
[Collection(ApplicationTests.Name)]
public sealed class AimlessUseTests
{
    private const int Steps = 20;

    private static readonly ePage[] OfGuests = [ePage.SettingsMain, ePage.SettingsAbout, ePage.SettingsSelectSourceLanguage];

    /// <summary>
    /// Takes in the guests' pages by spreading them, so a page added there is tried in both kinds
    /// of case: 3 + 6 = 9 pages now, 180 steps in all.
    /// </summary>
    private static readonly ePage[] OfLearners =
    [
        .. OfGuests, ePage.SettingsEditDetails, ePage.SettingsEditEmail, ePage.SettingsEditPassword, ePage.SettingsConnectBbAccount,
        ePage.SettingsConnectBbSuccess, ePage.SettingsConvertShibbolethAccount,
    ];

    [Theory]
    [InlineData(false, Trouble.None)]
    [InlineData(false, Trouble.All)]
    [InlineData(true, Trouble.Slow)]
    [InlineData(true, Trouble.All)]
    public void Whatever_is_pressed_the_way_home_stays_open(bool isSignedIn, Trouble trouble)
    {
        using var run = new AimlessRun(isSignedIn, trouble);
        foreach (var state in (eBrowseState[])[eBrowseState.BrowseLanguages, eBrowseState.LanguageSelected, eBrowseState.LessonPlan])
            run.Wander($"{state}", Steps, () => run.OpenHome(state));
        run.Wander("Achievements", Steps, () => ChooseAtHome(run, eButtonID.ShowAchievements));
        if (isSignedIn) run.Wander("PhraseBook", 3 * Steps, () => ChooseAtHome(run, eButtonID.GoToPhraseBook));

        run.Wander("DebugPanel", Steps, DebugPanelActivity.Open);
        run.Wander("QuestionSettings", Steps, Open<QuestionSettingsActivity, QuestionSettingsLayout>);
        run.Wander("PhraseDebug", Steps, Open<PhraseDebugActivity, PhraseDebugLayout>);
        run.Wander("VideoKeyframe", Steps, Open<VideoKeyframeActivity, VideoKeyframeLayout>);

        foreach (var page in isSignedIn ? OfLearners : OfGuests)
            run.Wander($"{page}", Steps, () => SettingsActivity.Open(new SettingsLayout(page)).RunWithoutAwait());
        // The login and register pages below are opened for guests only.
        if (isSignedIn) return;

        foreach (var page in (ePage[])[ePage.LoginChoices, ePage.LoginEmail, ePage.LoginForgotPassword, ePage.LoginShibboleth])
            run.Wander($"{page}", Steps, () => LoginActivity.Open(new LoginLayout(page)).RunWithoutAwait());
        foreach (var page in (ePage[])[ePage.RegisterSignUpChoices, ePage.RegisterEmail])
            run.Wander($"{page}", Steps, () => RegisterActivity.Open(new RegisterLayout(page)).RunWithoutAwait());
    }

    /// <summary>
    /// The button's event goes into the queue and not to a screen, so the home screen with a chosen
    /// language is opened first, each time Wander calls this.
    /// </summary>
    private static void ChooseAtHome(AimlessRun run, eButtonID button)
    {
        run.OpenHome(eBrowseState.LanguageSelected);
        EventQueue.SendEvent(new BrowseActivityButtonEvent(button));
    }

    /// <summary>
    /// Passes no layout and does not wait for the switch, so the pressing may begin while the
    /// screen still loads.
    /// </summary>
    private static void Open<T, U>() where T : class, IActivityLoader<U>, new() where U : class, IActivityLayout =>
        ActivityManager.SwitchToActivity<T, U>().RunWithoutAwait();
}
