using Norvi.app.assetmanagement;
using Norvi.app.audio;
using Norvi.app.events.game;
using Norvi.app.ui;
using Norvi.util.eventsystem;

namespace Norvi.app.activities.game;

/// <summary>
/// The first listening game. In each round four pictures say their phrases, are turned over and shuffled; then one of the phrases
/// is asked for, and the learner picks its picture. Sounds and animations drive it: each step begins when the one before has ended.
/// </summary>
public sealed class EasyGameActivity : StandardCardGameActivity<EasyGameLayout, EasyGameUI>
{
    private const int MostCards = 4;
    private const int MostDraws = 20;
    private const int PauseBeforeMark = 250;
    private const int PauseBeforeNextRound = 500;

    /// <summary>The phrases that are asked for, round by round.</summary>
    private List<string> correctPhrases = [];

    /// <summary>The phrases on the table, by card.</summary>
    private List<string> toBeCreated = [];

    /// <summary>The cards that were not picked yet.</summary>
    private readonly List<int> activeCards = [];

    /// <summary>Cards that have come in. One more than there are, once they are turned over.</summary>
    private int counter;

    /// <summary>The card that is asked for.</summary>
    private int correctIndex;

    private int selectedIndex;
    private int dismissedCardCount;

    public override GameType GameActivityType => GameType.EasyGame;

    private static int RoundCount => GameTypeUtility.RoundCount(GameType.EasyGame);

    private ImageBoxPanel Cards => ActivityUI.imageBoxPanel;

    private int CardCount => GetCardCountOnRound(Round);

    private string AskedPhrase => toBeCreated[correctIndex];

    public override Task Initialise(EasyGameLayout? layout, IActivityContext? context)
    {
        ArgumentNullException.ThrowIfNull(layout);
        (ActivityLayout, ActivityUI) = (layout, new EasyGameUI());
        layout.SetNumberOfRounds(RoundCount);
        GameHelp.SetStart(GameType.EasyGame, () => EventQueue.SendEvent(new EasyGameButtonEvent(EasyGameButtonEvent.eButtonID.StartGame)));
        return base.Initialise(layout, context);
    }

    public override int GetCardCountOnRound(int round) => LimitCards(MostCards);

    protected override void RenewEventRegistry(IEventRegister eventRegister)
    {
        eventRegister.RegisterEventHandler(WhilePlaying<EasyGameButtonEvent>(EasyGameButtonEventHandler));
        eventRegister.RegisterEventHandler(WhilePlaying<ImageBoxEvent>(ImageBoxEventHandler));
        eventRegister.RegisterEventHandler(WhilePlaying<ImageBoxPanelEvent>(ImageBoxPanelEventHandler));
        eventRegister.RegisterEventHandler(WhilePlaying<ImageBoxAnimEvent>(ImageBoxAnimEventHandler));
    }

    protected override void StartGame()
    {
        ActivityLayout.SetTransliterations(TransliterationsPresent());
        GenderRandomiser.Randomise();
        Round = 0;
        AnswerCounter.Reset();
        usedPhrases.Clear();
        correctPhrases = WeightedSubset(RoundCount);
        ResetIndices();
        LoadLayout(fullLoad: true);
        ShowButton();
    }

    protected override IScoreSheet GetScore() => this.GetScoreSheet();

    protected override int GetRoundNumber() => Round;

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
            case eAudioType.ImageBoxCorrect:
                After(PauseBeforeMark, MarkButtonCorrect);
                break;
            case eAudioType.ImageBoxWrong:
                After(PauseBeforeMark, MarkButtonIncorrect);
                break;
            case eAudioType.CorrectAnswer:
                AudioManager.PlayInterfaceSound(AudioPlaybackController.GameCorrect);
                UpdateAnswerCounts();
                After(GAME_PAUSE_DELAY, ActivityUI.DismissCards);
                break;
            case eAudioType.WrongAnswer:
                AudioManager.PlayInterfaceSound(AudioPlaybackController.GameIncorrect);
                UpdateAnswerCounts();
                After(GAME_PAUSE_DELAY, PlayCorrectPhrase);
                break;
            default:
                Log.Message("Missing audio type");
                break;
        }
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

    private void RunGame()
    {
        Speak(GenderRandomiser.PrimaryGender);
        ResetIndices();
        ActivityLayout.SetAnswerCounts(AnswerCounter);
        ActivityLayout.SetNumberOfRounds(RoundCount);
        ActivityLayout.NextRound();
        ActivityUI.UpdateLayout(ActivityLayout);
        ActivityUI.DisplayPhraseInTextBox(" ", " ", Context!.Language);
        Cards.DeactivateAllButtons();
        ActivityUI.EnablePlaybackButton(false);

        (counter, dismissedCardCount) = (0, 0);
        activeCards.Clear();
        activeCards.AddRange(ActivityLayout.buttonOrder);
        DrawCards();
        RetainImagesByPhrases(toBeCreated);
        UnloadAudio();
        ShowNextCard();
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

    private void ImageBoxAnimEventHandler(ImageBoxAnimEvent reached)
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
            case ImageBoxAnimEvent.eAnimEventID.FlipCardDown:
                Cards.SwapSide(false, reached.ButtonIndex);
                break;
            case ImageBoxAnimEvent.eAnimEventID.CardFlippedDown:
                // The cards turn together.
                if (reached.ButtonIndex == 0) Cards.ShuffleCards(ActivityLayout);
                break;
            case ImageBoxAnimEvent.eAnimEventID.FlipCardUp:
                Cards.SwapSide(true, reached.ButtonIndex);
                break;
            case ImageBoxAnimEvent.eAnimEventID.CardFlippedUp:
                if (reached.ButtonIndex == 0) CreateAnswerBox();
                break;
            case ImageBoxAnimEvent.eAnimEventID.ExitAnimationCompleted:
                RemoveCard(reached.ButtonIndex);
                break;
            default:
                Log.Message($"hitting default {reached.ButtonID}");
                break;
        }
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
        Cards.EnableAllImageBoxButtons(true);
        ActivityUI.EnablePlaybackButton(true);
        Speak(GenderRandomiser.PrimaryGender);
        PlayPhraseAudio(AskedPhrase, eAudioType.CurrentPhrase);
    }

    private void ImageBoxEventHandler(ImageBoxEvent picked)
    {
        selectedIndex = picked.ButtonIndex;
        var phrase = picked.Phrase ?? "";
        var isCorrect = selectedIndex == correctIndex;
        Speak(GenderRandomiser.PrimaryGender);
        Cards.EnableAllImageBoxButtons(false);
        ActivityUI.EnablePlaybackButton(false);
        if (isCorrect)
        {
            AnswerCounter.AddCorrectAnswer();
        }
        else
        {
            activeCards.Remove(selectedIndex);
            AnswerCounter.AddIncorrectAnswer();
        }
        AnswerGiven(phrase, isCorrect, zIsRecording: false);
        if (isCorrect) CheckComplete();
        PlayPhraseAudio(phrase, isCorrect ? eAudioType.ImageBoxCorrect : eAudioType.ImageBoxWrong);
    }

    /// <summary>The last right answer ends the game for the record. What follows is for the learner.</summary>
    private void CheckComplete()
    {
        if (Round + 1 < RoundCount) return;
        gameCompleted = true;
        GameFinished(true, AnswerCounter);
    }

    private void MarkButtonCorrect() => MarkButton(true, GetYesPhraseKey, eAudioType.CorrectAnswer);

    private void MarkButtonIncorrect() => MarkButton(false, GetNoPhraseKey, eAudioType.WrongAnswer);

    private void MarkButton(bool isCorrect, Func<string> getFeedback, eAudioType feedback)
    {
        Speak(GenderRandomiser.SecondaryGender);
        PlayPhraseAudio(getFeedback(), feedback);
        ActivityUI.MarkButton(selectedIndex, isCorrect);
    }

    private void UpdateAnswerCounts()
    {
        ActivityLayout.SetAnswerCounts(AnswerCounter);
        ActivityUI.UpdateScores(ActivityLayout);
    }

    /// <summary>Asks again after a wrong answer.</summary>
    private void PlayCorrectPhrase()
    {
        Speak(GenderRandomiser.PrimaryGender);
        PlayPhraseAudio(AskedPhrase, eAudioType.RepeatPhrase);
    }

    private void EnableActiveCards()
    {
        activeCards.ForEach(card => Cards.EnableImageBoxButton(card, true));
        ActivityUI.EnablePlaybackButton(true);
    }

    private void RemoveCard(int card)
    {
        Cards.SetImageBoxActive(card, false);
        if (++dismissedCardCount < CardCount) return;
        ActivityUI.EnableTextLabels(false);
        After(PauseBeforeNextRound, AdvanceRound);
    }

    private void AdvanceRound()
    {
        GenderRandomiser.SwitchGender();
        Round++;
        ReportProgress();
        if (Round < RoundCount)
        {
            RunGame();
            return;
        }
        Speak(GenderRandomiser.SecondaryGender);
        EndGame();
    }
}
