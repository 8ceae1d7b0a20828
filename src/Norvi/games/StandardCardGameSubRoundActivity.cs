namespace Norvi.app.activities.game;

/// <summary>
/// The base of card games that ask several times in a round. The cards come in, and are asked for in a random order until only one is
/// left. A card that was found is turned over; after a wrong one the same question comes again.
/// </summary>
public abstract class StandardCardGameSubRoundActivity<T, U> : StandardCardGameActivity<T, U>, ICardGameSubRound
    where T : SubRoundGameLayout
    where U : SubRoundGameUI<T>, new()
{
    /// <summary>A right card that does not say its phrase gets its tick after this.</summary>
    private const int PauseBeforeTick = 500;

    /// <summary>Cards of this round that have come in.</summary>
    private int buttonFinishedCount;

    /// <summary>From a question to its answer, or to the end of its time. What ends later opens no card.</summary>
    private bool isAsking;

    public int SubRound { get; private set; }

    /// <summary>The phrases on the table, by card.</summary>
    protected List<string> currentPhrases { get; private set; } = [];

    /// <summary>The cards in the order in which they are asked for.</summary>
    protected List<int> correctAnswerOrder { get; private set; } = [];

    /// <summary>The last card is never asked for.</summary>
    protected bool IsFinalSubRound => SubRound + 2 == CardCount;

    protected override bool IsFinalQuestion => IsFinalRound && IsFinalSubRound;

    protected override int ExitsBeforeNextRound => CardCount - 1;

    /// <summary>Whether the right card says its phrase when it is picked, as wrong ones do.</summary>
    protected virtual bool RightCardSpeaks => false;

    protected override string AskedPhrase => currentPhrases[AskedCard];

    private int AskedCard => correctAnswerOrder[SubRound];

    public override Task Initialise(T? layout, IActivityContext? context)
    {
        ArgumentNullException.ThrowIfNull(layout);
        (ActivityLayout, ActivityUI) = (layout, new U());
        SyncLayout();
        return base.Initialise(layout, context);
    }

    protected override IScoreSheet GetScore() => this.GetScoreSheet();

    protected override void RunGame()
    {
        SyncLayout();
        ActivityUI.UpdateLayout(ActivityUIContext);
        ResetTable();
        (SubRound, buttonFinishedCount) = (0, 0);
        correctAnswerOrder = [.. activeCards];
        correctAnswerOrder.Shuffle();
        currentPhrases = WeightedSubset(CardCount);
        DealCards(currentPhrases);
    }

    protected override void ImageBoxAnimEventHandler(ImageBoxAnimEvent reached)
    {
        if (reached.ButtonID != ImageBoxAnimEvent.eAnimEventID.IntroAnimationCompleted) base.ImageBoxAnimEventHandler(reached);
        else if (++buttonFinishedCount == CardCount) CardsIntroduced();
    }

    protected override void AudioPlaybackCompletionCallback(AudioCompletionState state)
    {
        if (audioType != eAudioType.CurrentPhrase) base.AudioPlaybackCompletionCallback(state);
        else if (TryOpenCards()) QuestionHeard();
    }

    protected override void ImageBoxEventHandler(ImageBoxEvent picked)
    {
        if (!isAsking) return;
        isAsking = false;
        var isCorrect = picked.ButtonIndex == AskedCard;
        if (isCorrect)
        {
            activeCards.Remove(AskedCard);
            AddRecentPhrase(AskedPhrase);
        }
        CountAnswer(picked, isCorrect);
        CardPicked();
        if (isCorrect && !RightCardSpeaks) After(PauseBeforeTick, () => MarkButton(true));
        else PlayPickedCard(picked, isCorrect);
    }

    protected override void AfterCorrectAnswer()
    {
        if (IsFinalSubRound)
        {
            EndRound();
            return;
        }
        Cards.DismissCurrentMarks();
        PutAway(AskedCard);
        SubRound++;
        PlayCurrentPhrase();
    }

    protected override void AfterWrongAnswer()
    {
        Cards.DismissCurrentMarks();
        PlayCurrentPhrase();
    }

    /// <summary>All cards lie on the table.</summary>
    protected virtual void CardsIntroduced() => PlayCurrentPhrase();

    /// <summary>The question has ended, and the learner can pick a card.</summary>
    protected virtual void QuestionHeard() { }

    protected virtual void CardPicked() { }

    /// <summary>Shows that a card was found.</summary>
    protected virtual void PutAway(int card) => Cards.FlipCard(false, card);

    protected virtual void DismissCards() => Cards.DismissCurrentCards(shuffled: false);

    protected virtual void PlayCurrentPhrase()
    {
        isAsking = true;
        PlayPhraseAudio(AskedPhrase, eAudioType.CurrentPhrase);
    }

    protected void ReplayPhrase() => PlayPhraseAudio(AskedPhrase, eAudioType.RepeatPhrase);

    /// <returns>Whether there is a question that waits for its answer.</returns>
    protected bool TryOpenCards()
    {
        if (isAsking) EnableActiveCards();
        return isAsking;
    }

    /// <summary>The time of the round is over. What was not found counts as skipped.</summary>
    protected void RunOutOfTime()
    {
        if (CardCount - 1 - SubRound is > 0 and var unanswered) AnswerCounter.AddSkippedAnswer(unanswered);
        if (IsFinalRound) CompleteGame(AnswerCounter);
        EndRound();
    }

    /// <summary>Asks no more in this round, and clears the table. Who leaves now has skipped only the rounds to come.</summary>
    protected void EndRound()
    {
        isAsking = false;
        SubRound = CardCount - 1;
        StopCurrentPlayback();
        DisableCards();
        DismissCards();
    }

    private void SyncLayout()
    {
        ActivityLayout.SetCardCount(CardCount);
        ActivityLayout.SetAnswerCounts(AnswerCounter);
        ActivityLayout.SetRoundCount(RoundCount);
        ActivityLayout.SetCurrentRound(Round + 1);
    }
}
