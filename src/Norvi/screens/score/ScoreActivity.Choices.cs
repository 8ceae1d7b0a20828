/*
 * Turns a press of one of the score screen's buttons into a report and a change of screen.
 * ScoreButtonEventHandler picks both by the button's ID, reports at once and runs the action
 * through Choose, which holds isChoosing for as long as the action lasts. Replay and next game
 * meet in SwitchToGame; the menu button and GoBack meet in GoToMenu.
 */
using static Norvi.app.events.game.ScoreButtonEvent;

namespace Norvi.app.activities.score;

// Where the learner goes from here. The first choice counts, until it has led to another screen or was declined.
public sealed partial class ScoreActivity
{
    /// <summary>
    /// Set and cleared by Choose alone, and read by the handler. GoBack doesn't look at it.
    /// </summary>
    private bool isChoosing;

    /// <summary>The game that follows in the course of a topic.</summary>
    public static GameType GetNextGameActivity(GameType zGameType) => GameTypeUtility.NextGame(zGameType);

    public override void GoBack() => GoToMenu().RunWithoutAwait();

    /// <summary>
    /// When the layout's own way back has taken over, there is nothing left to switch, and the task
    /// is already complete.
    /// </summary>
    private Task GoToMenu() =>
        ActivityLayout.GoBack.Override() ? Task.CompletedTask : ActivityManager.SwitchToActivity<BrowseActivity, BrowseLayout>();

    private void ScoreButtonEventHandler(ScoreButtonEvent pressed)
    {
        // Comes before the report, so that a press that is dropped isn't counted either.
        if (isChoosing) return;
        (Action<Language, string, string, int> Report, CancellationTask Act) choice = pressed.ButtonID switch
        {
            eButtonID.ReplayGame => (AnalyticsHandler.ReplayingGame, ReplayGame),
            eButtonID.NextGame => (AnalyticsHandler.NextGame, _ => SwitchToGame(goToNextGame: true)),
            eButtonID.Menu => (AnalyticsHandler.BackToMenuFromGame, _ => GoToMenu()),
            _ => throw new ArgumentOutOfRangeException(nameof(pressed), pressed.ButtonID, null),
        };
        // Halves go to the even number: a score of 0.125 gives 12.5 and is reported as 12, while
        // 0.375 gives 37.5 and becomes 38.
        var percentage = (int)MathF.Round(ActivityLayout.Score * 100, MidpointRounding.ToEven);
        // Reported before the action runs, so a replay that the learner then declines is counted
        // too.
        choice.Report(context.Language, context.TopicLongCode, ActivityLayout.CurrentGameActivity.ToString(), percentage);
        RunTask(token => Choose(choice.Act, token));
    }

    private async Task Choose(CancellationTask act, CancellationToken token)
    {
        isChoosing = true;
        // Whether the action ends, is cancelled or fails, the buttons must work again; without
        // this a declined replay would leave them dead.
        try
        {
            await act(token);
        }
        finally
        {
            isChoosing = false;
        }
    }

    private Task SwitchToGame(bool goToNextGame)
    {
        var played = ActivityLayout.CurrentGameActivity;
        return GameUtility.SwitchToGame(goToNextGame ? GetNextGameActivity(played) : played, context, ActivityLayout);
    }

    /// <summary>Where everything is recalled there is nothing left to play: the learner is asked whether to begin anew.</summary>
    private async Task ReplayGame(CancellationToken token)
    {
        if (ActivityLayout.CurrentGameActivity == GameType.RecallGame)
        {
            // A refusal leaves before anything is cleared, and the learner stays on this screen
            // with the recalled phrases kept.
            if (!await AskWhetherToReset().OrCancellation(token)) return;
            UserAnswersManager.ClearRecalledPhrases(context.Language, context.ActivityType, context.TopicLongCode);
        }
        await SwitchToGame(goToNextGame: false);
    }

    private static async Task<bool> AskWhetherToReset()
    {
        // Carries the answer out of the two callbacks. The request may end before the learner has
        // chosen, so the result is awaited separately, and a second callback changes nothing.
        var answer = new TaskCompletionSource<bool>();
        await ModalManager.SendOKCancelModalRequest(
            GUIDictionaryKeys.PhraseKey_Recall,
            GUIDictionaryKeys.PhraseKey_RecallResetDescription,
            GUIDictionaryKeys.PhraseKey_Yes,
            GUIDictionaryKeys.PhraseKey_No,
            () => answer.TrySetResult(true),
            () => answer.TrySetResult(false),
            SpriteAssets.UIAssets?.Find("UIAtlas/ActivityIcon-Recall"));
        return await answer.Task;
    }
}
