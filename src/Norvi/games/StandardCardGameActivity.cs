using Milestone = Norvi.app.events.game.ImageBoxAnimEvent.eAnimEventID;

namespace Norvi.app.activities.game;

/// <summary>
/// The base of games whose rounds are cards on a table. It counts a card that is picked and answers it: a pause, a tick or a cross
/// with "yes" or "no", a sound, the new counts, and another pause. Then the game goes on, or asks again.
/// </summary>
public abstract class StandardCardGameActivity<T, U> : StandardGameActivity<T, U>, ICardGame
    where T : ScoredGame
    where U : CardGameUI<T>
{
    protected const int PauseBeforeNextRound = 500;

    /// <summary>How often the phrases of a board are drawn anew when they don't go together.</summary>
    protected const int MostDraws = 20;

    private const int PauseBeforeMark = 250;

    /// <summary>Cards of this round that have left the table.</summary>
    private int removedCardsCount;

    public AnswerCounter AnswerCounter { get; } = new();

    public int Round { get; protected set; }

    protected abstract CardGameVoices Voices { get; }

    /// <summary>The phrase whose card is sought.</summary>
    protected abstract string AskedPhrase { get; }

    /// <summary>The cards that can still be picked in this round.</summary>
    protected List<int> activeCards { get; private set; } = [];

    /// <summary>The card that was picked last.</summary>
    protected int selectedIndex { get; private set; }

    protected ImageBoxPanel Cards => ActivityUI.imageBoxPanel;

    /// <summary>Cards of the present round.</summary>
    protected int CardCount => GetCardCountOnRound(Round);

    protected virtual int RoundCount => GameTypeUtility.RoundCount(GameActivityType);

    protected bool IsFinalRound => Round + 1 >= RoundCount;

    /// <summary>Its right answer is the last of the game.</summary>
    protected virtual bool IsFinalQuestion => IsFinalRound;

    /// <summary>When so many cards have left the table, the pause before the next round begins.</summary>
    protected virtual int ExitsBeforeNextRound => CardCount;

    public abstract int GetCardCountOnRound(int round);

    /// <summary>No two cards of a round show the same text: so many cards there can be. Until the phrases are known, all.</summary>
    protected int LimitCards(int wanted) => CountDifferentTexts() is > 1 and var texts ? Math.Min(wanted, texts) : wanted;

    protected override IScoreSheet GetScore() => this.GetScoreSheet();

    protected override int GetRoundNumber() => Round;

    protected override void RenewEventRegistry(IEventRegister eventRegister)
    {
        eventRegister.RegisterEventHandler(WhilePlaying<ImageBoxEvent>(ImageBoxEventHandler));
        eventRegister.RegisterEventHandler(WhilePlaying<ImageBoxAnimEvent>(ImageBoxAnimEventHandler));
    }

    /// <summary>Begins the present round.</summary>
    protected abstract void RunGame();

    /// <summary>The learner has picked a card.</summary>
    protected abstract void ImageBoxEventHandler(ImageBoxEvent picked);

    /// <summary>The learner has seen and heard that the answer was right.</summary>
    protected abstract void AfterCorrectAnswer();

    /// <summary>The learner has seen and heard that the answer was wrong.</summary>
    protected abstract void AfterWrongAnswer();

    protected virtual void ImageBoxAnimEventHandler(ImageBoxAnimEvent reached)
    {
        switch (reached.ButtonID)
        {
            case Milestone.FlipCardDown or Milestone.FlipCardUp:
                Cards.SwapSide(reached.ButtonID == Milestone.FlipCardUp, reached.ButtonIndex);
                break;
            case Milestone.ExitAnimationCompleted:
                Cards.SetImageBoxActive(reached.ButtonIndex, false);
                if (++removedCardsCount == ExitsBeforeNextRound) TableCleared();
                break;
        }
    }

    protected override void AudioPlaybackCompletionCallback(AudioCompletionState state)
    {
        switch (audioType)
        {
            case eAudioType.ImageBoxCorrect or eAudioType.ImageBoxWrong:
                var isCorrect = audioType == eAudioType.ImageBoxCorrect;
                ShowSpeech(false);
                After(PauseBeforeMark, () => MarkButton(isCorrect));
                break;
            case eAudioType.CorrectAnswer:
                EndFeedback(AudioPlaybackController.GameCorrect, AfterCorrectAnswer);
                break;
            case eAudioType.WrongAnswer:
                EndFeedback(AudioPlaybackController.GameIncorrect, AfterWrongAnswer);
                break;
            case eAudioType.RepeatPhrase:
                break;
            default:
                Log.Message("Missing audio type");
                break;
        }
    }

    /// <summary>Forgets what an earlier game has drawn and counted, and builds the screen.</summary>
    protected override void StartGame()
    {
        GenderRandomiser.Randomise();
        AnswerCounter.Reset();
        usedPhrases.Clear();
        PrepareGame();
        LoadLayout(fullLoad: true);
        ShowButton();
    }

    /// <summary>The place for what must be known before the screen is built.</summary>
    protected virtual void PrepareGame() { }

    /// <summary>All cards of the round are blank, hidden and in play.</summary>
    protected void ResetTable()
    {
        Cards.DeactivateAllButtons();
        ActivityUI.EnablePlaybackButton(false);
        activeCards = [.. Enumerable.Range(0, CardCount)];
        removedCardsCount = 0;
    }

    /// <summary>Has the cards come in one by one, when each has its picture or is known to get none.</summary>
    protected void DealCards(IReadOnlyList<string> phraseKeys)
    {
        RetainImagesByPhrases(phraseKeys);
        UnloadAudio();
        var missing = phraseKeys.Count;
        for (var card = 0; card < phraseKeys.Count; card++) LoadImageFromPhraseKey(phraseKeys[card], CreateButton, card);

        void CreateButton(int card, string phraseKey, Sprite? picture)
        {
            if (goneBack) return;
            Cards.DisplayPhraseTexture(picture, card, phraseKey);
            Cards.SetImageBoxActive(card, false);
            if (--missing == 0) Cards.LayoutImageButtons();
        }
    }

    protected void EnableActiveCards()
    {
        activeCards.ForEach(card => Cards.EnableImageBoxButton(card, true));
        ActivityUI.EnablePlaybackButton(true);
    }

    protected void DisableCards()
    {
        Cards.EnableAllImageBoxButtons(false);
        ActivityUI.EnablePlaybackButton(false);
    }

    /// <summary>Counts and reports the answer. Nothing can be picked until it is asked again.</summary>
    /// <remarks>It is one answer, but a wrong one tells of two phrases that the learner does not know.</remarks>
    protected void CountAnswer(ImageBoxEvent picked, bool isCorrect)
    {
        selectedIndex = picked.ButtonIndex;
        Speak(Voices.Picked);
        DisableCards();
        if (isCorrect) AnswerCounter.AddCorrectAnswer();
        else AnswerCounter.AddIncorrectAnswer();
        EventQueue.SendEvent(new AnswerGivenEvent(
            Context!.Language, Context.ActivityType, Context.TopicLongCode, GameActivityType, picked.Phrase ?? "", isCorrect, recording: false)
        {
            MissedPhraseKey = isCorrect ? null : AskedPhrase,
        });
        if (isCorrect) CheckComplete();
    }

    /// <summary>The card says its phrase, and is marked after that.</summary>
    protected void PlayPickedCard(ImageBoxEvent picked, bool isCorrect)
    {
        PlayPhraseAudio(picked.Phrase, isCorrect ? eAudioType.ImageBoxCorrect : eAudioType.ImageBoxWrong);
        ShowSpeech(true);
    }

    /// <summary>Has the card that was picked show that it speaks, or that it has ended.</summary>
    protected virtual void ShowSpeech(bool speaks) => ActivityUI.PlayAudioAnimation(speaks, selectedIndex);

    /// <summary>Shows and says what the card that was picked is.</summary>
    protected virtual void MarkButton(bool isCorrect)
    {
        Speak(isCorrect ? Voices.Yes : Voices.No);
        if (isCorrect) PlayPhraseAudio(GetYesPhraseKey(), eAudioType.CorrectAnswer);
        else PlayPhraseAudio(GetNoPhraseKey(), eAudioType.WrongAnswer);
        ActivityUI.MarkButton(selectedIndex, isCorrect);
    }

    protected virtual void TableCleared() => After(PauseBeforeNextRound, AdvanceRound);

    protected void AdvanceRound()
    {
        GenderRandomiser.SwitchGender();
        Round++;
        RoundEnded();
        if (Round < RoundCount)
        {
            RunGame();
            return;
        }
        // After a last answer that was right it is complete already.
        CompleteGame(AnswerCounter);
        Speak(Voices.WellDone);
        EndGame();
    }

    /// <summary>Between two rounds, and after the last. <see cref="Round"/> has moved on.</summary>
    protected virtual void RoundEnded() => ReportProgress();

    protected void Speak(GameVoice voice) =>
        Speak(voice == GameVoice.Primary ? GenderRandomiser.PrimaryGender : GenderRandomiser.SecondaryGender);

    private void CheckComplete()
    {
        if (IsFinalQuestion) CompleteGame(AnswerCounter);
    }

    private void EndFeedback(string sound, Action next)
    {
        AudioManager.PlayInterfaceSound(sound);
        ActivityLayout.SetAnswerCounts(AnswerCounter);
        ActivityUI.UpdateScores(ActivityLayout);
        After(GAME_PAUSE_DELAY, next);
    }
}
