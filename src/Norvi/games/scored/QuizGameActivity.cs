using static Norvi.app.activities.game.GameVoice;
using CountdownEvent = Norvi.app.events.game.CountdownEvent;

namespace Norvi.app.activities.game;

/// <summary>
/// The game of a quiz topic, on boards of two to eleven pictures. Each round has its time, which runs only while the learner can pick a
/// card; what is not found by then counts as skipped.
/// </summary>
public sealed class QuizGameActivity : StandardCardGameSubRoundActivity<QuizGameLayout, QuizGameUI>
{
    private const int InitialCardCount = 2;
    private const int MaxCardCount = 11;

    /// <summary>The time of this round has not begun.</summary>
    private bool firstPhrase;

    public override GameType GameActivityType => GameType.QuizGame;

    protected override CardGameVoices Voices { get; } = new(Picked: Primary, Yes: Secondary, No: Secondary, WellDone: Secondary);

    public override int GetCardCountOnRound(int round) => LimitCards(ScoreCalculatorUtility.LinearRange(round, InitialCardCount, MaxCardCount));

    protected override void RenewEventRegistry(IEventRegister eventRegister)
    {
        SetStartEvent(new QuizGameButtonEvent(QuizGameButtonEvent.eButtonID.StartGame));
        eventRegister.RegisterEventHandler(WhilePlaying<QuizGameButtonEvent>(QuizGameButtonEventHandler));
        eventRegister.RegisterEventHandler(WhilePlaying<CountdownEvent>(_ => RunOutOfTime()));
        base.RenewEventRegistry(eventRegister);
    }

    /// <summary>The statistics know nothing of the rounds of a quiz.</summary>
    protected override int GetRoundNumber() => -1;

    protected override void RoundEnded() { }

    protected override void CardsIntroduced()
    {
        firstPhrase = true;
        base.CardsIntroduced();
    }

    protected override void QuestionHeard()
    {
        if (firstPhrase) ActivityUI.TriggerTimer(CardCount + 1, withSound: true);
        else ActivityUI.PauseTimer(false);
        firstPhrase = false;
    }

    protected override void CardPicked() => ActivityUI.PauseTimer(true);

    protected override void DismissCards()
    {
        base.DismissCards();
        ActivityUI.ClearTimer();
    }

    private void QuizGameButtonEventHandler(QuizGameButtonEvent pressed)
    {
        switch (pressed.ButtonID)
        {
            case QuizGameButtonEvent.eButtonID.StartGame:
                ShowGame(RunGame);
                break;
            case QuizGameButtonEvent.eButtonID.ReplayPhrase:
                ReplayPhrase();
                break;
            default:
                Log.Warning($"QuizGameActivity.QuizGameButtonEventHandler: Hitting default {pressed.ButtonID}");
                break;
        }
    }
}
