/*
 * Fits the sub-round card game of its base class with board sizes, voices and a clearing time of
 * its own. Start and replay presses arrive as HardGameButtonEvent, and the handler passes them on
 * to inherited methods, while PlayCurrentPhrase and DismissCards adjust single steps of the
 * inherited course.
 */
using static Norvi.app.activities.game.GameVoice;

namespace Norvi.app.activities.game;

/// <summary>The listening game without any text: on boards of five to nine pictures, the learner finds one phrase after another.</summary>
public sealed class HardGameActivity : StandardCardGameSubRoundActivity<HardGameLayout, HardGameUI>
{
    private const int INITIAL_CARD_COUNT = 5;
    private const int MAX_CARD_COUNT = 9;
    private const int TIME_TO_CLEAR_CARDS = 500;
    private const float MILLISECONDS_IN_SECOND = 1000;

    public override GameType GameActivityType => GameType.HardGame;

    protected override CardGameVoices Voices { get; } = new(Picked: Secondary, Yes: Primary, No: Primary, WellDone: Primary);

    protected override bool RightCardSpeaks => true;

    /// <summary>The others leave during the pause.</summary>
    protected override int ExitsBeforeNextRound => 2;

    public override int GetCardCountOnRound(int round) =>
        LimitCards(ScoreCalculatorUtility.LinearRange(round, INITIAL_CARD_COUNT, MAX_CARD_COUNT));

    protected override void RenewEventRegistry(IEventRegister eventRegister)
    {
        SetStartEvent(new HardGameButtonEvent(HardGameButtonEvent.eButtonID.StartGame));
        eventRegister.RegisterEventHandler(WhilePlaying<HardGameButtonEvent>(HardGameButtonEventHandler));
        base.RenewEventRegistry(eventRegister);
    }

    /// <summary>
    /// The voice is set before the base method starts the phrase, because picked cards use the
    /// secondary one.
    /// </summary>
    protected override void PlayCurrentPhrase()
    {
        Speak(Primary);
        base.PlayCurrentPhrase();
    }

    /// <summary>
    /// The whole board shares half a second: 500 / 1000 = 0.5, so five cards get 0.1 each. The
    /// divisor is a float; with two integers the first division would give 0.
    /// </summary>
    protected override void DismissCards() =>
        Cards.DismissCurrentCards(shuffled: false, TIME_TO_CLEAR_CARDS / MILLISECONDS_IN_SECOND / CardCount);

    private void HardGameButtonEventHandler(HardGameButtonEvent pressed)
    {
        switch (pressed.ButtonID)
        {
            case HardGameButtonEvent.eButtonID.StartGame:
                ShowGame(RunGame);
                break;
            case HardGameButtonEvent.eButtonID.ReplayPhrase:
                // Switched before the replay, so that the repeat already uses the other gender.
                Context!.SwitchGender();
                ReplayPhrase();
                break;
            default:
                Log.Warning($"HardGameActivity.HardGameButtonEventHandler: Hitting default {pressed.ButtonID}");
                break;
        }
    }
}
