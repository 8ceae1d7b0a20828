using static Norvi.app.activities.game.GameVoice;

namespace Norvi.app.activities.game;

/// <summary>
/// The first listening game. In each round four pictures say their phrases, are turned over and shuffled; then one of the phrases
/// is asked for, and the learner picks its picture. Sounds and animations drive it: each step begins when the one before has ended.
/// </summary>
public sealed class EasyGameActivity : StandardCardGameActivity<EasyGameLayout, EasyGameUI>
{
    private const int MostCards = 4;

    /// <summary>The phrases that are asked for, round by round.</summary>
    private List<string> correctPhrases = [];

    /// <summary>The phrases on the table, by card.</summary>
    private List<string> toBeCreated = [];

    /// <summary>Cards that have come in. One more than there are, once they are turned over.</summary>
    private int counter;

    /// <summary>The card that is asked for.</summary>
    private int correctIndex;

    public override GameType GameActivityType => GameType.EasyGame;

    protected override CardGameVoices Voices { get; } = new(Picked: Primary, Yes: Secondary, No: Secondary, WellDone: Secondary);

    protected override string AskedPhrase => toBeCreated[correctIndex];

    public override Task Initialise(EasyGameLayout? layout, IActivityContext? context)
    {
        ArgumentNullException.ThrowIfNull(layout);
        (ActivityLayout, ActivityUI) = (layout, new EasyGameUI());
        layout.SetNumberOfRounds(RoundCount);
        return base.Initialise(layout, context);
    }

    public override int GetCardCountOnRound(int round) => LimitCards(MostCards);

    protected override void RenewEventRegistry(IEventRegister eventRegister)
    {
        SetStartEvent(new EasyGameButtonEvent(EasyGameButtonEvent.eButtonID.StartGame));
        eventRegister.RegisterEventHandler(WhilePlaying<EasyGameButtonEvent>(EasyGameButtonEventHandler));
        eventRegister.RegisterEventHandler(WhilePlaying<ImageBoxPanelEvent>(ImageBoxPanelEventHandler));
        base.RenewEventRegistry(eventRegister);
    }

    protected override void PrepareGame()
    {
        ActivityLayout.SetTransliterations(TransliterationsPresent());
        correctPhrases = WeightedSubset(RoundCount);
        ResetIndices();
    }

    protected override void RunGame()
    {
        Speak(Primary);
        ResetIndices();
        ActivityLayout.SetNumberOfRounds(RoundCount);
        ActivityLayout.NextRound();
        ActivityUI.UpdateLayout(ActivityLayout);
        ActivityUI.DisplayPhraseInTextBox(" ", " ", Context!.Language);
        ResetTable();
        counter = 0;
        DrawCards();
        RetainImagesByPhrases(toBeCreated);
        UnloadAudio();
        ShowNextCard();
    }

    protected override void AudioPlaybackCompletionCallback(AudioCompletionState state)
    {
        switch (audioType)
        {
            case eAudioType.CurrentPhrase:
                if (counter <= CardCount) ActivityUI.PlayAudioAnimation(false, counter - 1);
                break;
            case eAudioType.RepeatPhrase:
                EnableActiveCards();
                break;
            default:
                base.AudioPlaybackCompletionCallback(state);
                break;
        }
    }

    protected override void ImageBoxAnimEventHandler(ImageBoxAnimEvent reached)
    {
        switch (reached.ButtonID)
        {
            case ImageBoxAnimEvent.eAnimEventID.IntroAnimationCompleted:
                PlayPhraseAudio(toBeCreated[counter], eAudioType.CurrentPhrase);
                ActivityUI.PlayAudioAnimation(true, counter);
                counter++;
                break;
            case ImageBoxAnimEvent.eAnimEventID.AudioPlaybackAnimCompleted:
                if (counter < CardCount) ShowNextCard();
                else if (counter == CardCount) TurnCardsOver();
                break;
            case ImageBoxAnimEvent.eAnimEventID.CardFlippedDown:
                // The cards turn together.
                if (reached.ButtonIndex == 0) Cards.ShuffleCards(ActivityLayout);
                break;
            case ImageBoxAnimEvent.eAnimEventID.CardFlippedUp:
                if (reached.ButtonIndex == 0) CreateAnswerBox();
                break;
            default:
                base.ImageBoxAnimEventHandler(reached);
                break;
        }
    }

    protected override void ImageBoxEventHandler(ImageBoxEvent picked)
    {
        var isCorrect = picked.ButtonIndex == correctIndex;
        if (!isCorrect) activeCards.Remove(picked.ButtonIndex);
        CountAnswer(picked, isCorrect);
        PlayPickedCard(picked, isCorrect);
    }

    protected override void AfterCorrectAnswer() => ActivityUI.DismissCards();

    protected override void AfterWrongAnswer()
    {
        Speak(Primary);
        PlayPhraseAudio(AskedPhrase, eAudioType.RepeatPhrase);
    }

    protected override void TableCleared()
    {
        ActivityUI.EnableTextLabels(false);
        base.TableCleared();
    }

    private void EasyGameButtonEventHandler(EasyGameButtonEvent pressed)
    {
        switch (pressed.ButtonID)
        {
            case EasyGameButtonEvent.eButtonID.StartGame:
                ShowGame(RunGame);
                break;
            case EasyGameButtonEvent.eButtonID.ReplayPhrase:
                Context!.SwitchGender();
                PlayPhraseAudio(AskedPhrase, eAudioType.RepeatPhrase);
                break;
            default:
                Log.Message($"hitting default {pressed.ButtonID}");
                break;
        }
    }

    private void ResetIndices() => ActivityLayout.buttonOrder = [.. Enumerable.Range(0, CardCount)];

    /// <summary>Chooses the phrases on the table, with the one that is asked for among them.</summary>
    private void DrawCards()
    {
        // A damaged topic may have fewer phrases than the game has rounds.
        var asked = correctPhrases[Round % correctPhrases.Count];
        var draws = 0;
        do toBeCreated = WeightedSubset(CardCount);
        while (CheckPhraseSelectSpecialCases(asked, toBeCreated) && ++draws < MostDraws);

        // Of two phrases with one text the table shows only one, and it answers for both.
        correctIndex = toBeCreated.IndexOf(asked);
        if (correctIndex < 0) correctIndex = toBeCreated.FindIndex(key => GetTargetText(key) == GetTargetText(asked));
        if (correctIndex < 0)
        {
            correctIndex = Dice.Next(CardCount);
            toBeCreated[correctIndex] = asked;
        }
        recentPhrases.Clear();
        toBeCreated.ForEach(AddRecentPhrase);
    }

    private void ShowNextCard() => LoadImageFromPhraseKey(toBeCreated[counter], CreateButton, counter);

    private void CreateButton(int zButtonIndex, string zPhrase, Sprite? zTexture)
    {
        Cards.DisplayPhraseTexture(zTexture, zButtonIndex, zPhrase);
        Cards.EnableImageBoxButton(zButtonIndex, false);
        Cards.PlayAnimation(ImageBox.ANIM_INTRO, zButtonIndex);
    }

    private void TurnCardsOver()
    {
        counter++;
        Cards.FlipAllCards(false);
    }

    /// <summary>The cards are shuffled.</summary>
    private void ImageBoxPanelEventHandler(ImageBoxPanelEvent shuffled)
    {
        if (shuffled.ButtonOrder is not { } order) return;
        ActivityLayout.buttonOrder = order;
        Cards.FlipAllCards(true);
    }

    /// <summary>Asks for a phrase. From now on the learner can answer.</summary>
    private void CreateAnswerBox()
    {
        var language = Context!.Language;
        var asked = phraseDatabase!.GetPhraseData(language, AskedPhrase);
        ActivityUI.EnableTextLabels(true);
        ActivityUI.DisplayPhraseInTextBox(asked?.ScriptSource, asked?.Transliteration, language);
        EnableActiveCards();
        Speak(Primary);
        PlayPhraseAudio(AskedPhrase, eAudioType.CurrentPhrase);
    }
}
