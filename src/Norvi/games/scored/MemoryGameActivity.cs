using static Norvi.app.activities.game.GameVoice;
using CountdownEvent = Norvi.app.events.game.CountdownEvent;

namespace Norvi.app.activities.game;

/// <summary>
/// A listening game on boards of two to eleven pictures. In its first five rounds the cards are shown for a while and then turned over,
/// and the learner finds them from memory; in the others they stay open, and time runs.
/// </summary>
public sealed class MemoryGameActivity : StandardCardGameSubRoundActivity<MemoryGameLayout, MemoryGameUI>
{
    private const int InitialCardCount = 2;
    private const int maxCardCount = 11;

    /// <summary>The first round against the clock, counted from 0.</summary>
    private const int newPhaseIndex = 5;

    private eGameState state;

    public enum eGameState
    {
        MemoryStage = 0,
        HardStage = 1,
    }

    public override GameType GameActivityType => GameType.MemoryGame;

    protected override CardGameVoices Voices { get; } = new(Picked: Secondary, Yes: Secondary, No: Primary, WellDone: Secondary);

    private bool IsTimed => state == eGameState.HardStage;

    /// <summary>Seconds in which the cards can be learned. Beyond the fourth, each takes twice as long.</summary>
    private int CountdownTime => CardCount + 2 + Math.Max(CardCount - 4, 0);

    public override int GetCardCountOnRound(int round) => LimitCards(ScoreCalculatorUtility.LinearRange(round, InitialCardCount, maxCardCount));

    protected override void RenewEventRegistry(IEventRegister eventRegister)
    {
        SetStartEvent(new MemoryGameButtonEvent(MemoryGameButtonEvent.eButtonID.StartGame));
        eventRegister.RegisterEventHandler(WhilePlaying<MemoryGameButtonEvent>(HardGamePlusButtonEventHandler));
        eventRegister.RegisterEventHandler(WhilePlaying<CountdownEvent>(CountdownEventHandler));
        base.RenewEventRegistry(eventRegister);
    }

    protected override void CardsIntroduced()
    {
        if (IsTimed) PlayCurrentPhrase();
        else ActivityUI.TriggerTimer(CountdownTime, withSound: false);
    }

    protected override void PlayCurrentPhrase()
    {
        if (!IsTimed) activeCards.ForEach(card => Cards.FlipCard(false, card));
        Speak(Primary);
        base.PlayCurrentPhrase();
    }

    protected override void ImageBoxAnimEventHandler(ImageBoxAnimEvent reached)
    {
        // Who remembers the card need not hear the question to its end.
        if (reached.ButtonID == ImageBoxAnimEvent.eAnimEventID.CardFlippedDown && !IsTimed) TryOpenCards();
        else base.ImageBoxAnimEventHandler(reached);
    }

    protected override void QuestionHeard()
    {
        if (!IsTimed) return;
        if (SubRound == 0) ActivityUI.TriggerTimer(CardCount + 1, withSound: true);
        else ActivityUI.PauseTimer(false);
    }

    protected override void CardPicked()
    {
        if (IsTimed) ActivityUI.PauseTimer(true);
        Cards.FlipCard(true, selectedIndex);
    }

    /// <summary>The card turns over meanwhile, which another motion would end.</summary>
    protected override void ShowSpeech(bool speaks) { }

    /// <summary>A card that was found lies the other way round than those that are sought.</summary>
    protected override void PutAway(int card) => Cards.FlipCard(!IsTimed, card);

    protected override void DismissCards()
    {
        base.DismissCards();
        if (IsTimed) ActivityUI.ClearTimer();
    }

    protected override void RoundEnded()
    {
        ReportProgress(state.ToString());
        if (Round != newPhaseIndex) return;
        AudioManager.PlayInterfaceSound(AudioPlaybackController.GameNextRound);
        state = eGameState.HardStage;
    }

    private void CountdownEventHandler(CountdownEvent ended)
    {
        if (IsTimed) RunOutOfTime();
        else PlayCurrentPhrase();
    }

    private void HardGamePlusButtonEventHandler(MemoryGameButtonEvent pressed)
    {
        switch (pressed.ButtonID)
        {
            case MemoryGameButtonEvent.eButtonID.StartGame:
                ShowGame(RunGame);
                break;
            case MemoryGameButtonEvent.eButtonID.ReplayPhrase:
                Context!.SwitchGender();
                ReplayPhrase();
                break;
            default:
                Log.Warning($"HardGamePlusActivity.HardGamePlusButtonEventHandler: Hitting default {pressed.ButtonID}");
                break;
        }
    }
}
