using static Norvi.app.activities.game.SpeakingGameLayout;
using static Norvi.app.events.game.SpeakingGameButtonEvent.eButtonID;

namespace Norvi.app.activities.game;

/// <summary>
/// The screen of the speaking game, which is built anew for its second phase. In the first, cards fly from their row to a large one
/// and back; the second is a board like those of the other card games.
/// </summary>
public sealed class SpeakingGameUI : CardGameUI<SpeakingGameLayout>
{
    /// <summary>Of a card's length, between the cards of the row.</summary>
    private const float RowSpacing = .1f;

    /// <summary>The record button is the largest that the footer has room for.</summary>
    private const float RecordButtonSize = .9f;

    /// <summary>Leaves room for the halo of a button that records or plays.</summary>
    private const float ButtonSpacing = 28;

    private SpeakingTable table = null!;
    private ImageBox selectedImageBox = null!;
    private ImageBox imageBoxCloneIn = null!;
    private ImageBox imageBoxCloneOut = null!;
    private AudioButton recordUserAudio = null!;
    private IconButton repeatPhraseButton = null!;
    private IconButton continueButton = null!;

    /// <summary>The widgets are those of the first phase.</summary>
    private bool isRecording;

    /// <summary>Ends the animation of what is heard.</summary>
    private Action? showSilence;

    protected override IEnumerable<Component> Controls =>
        isRecording ? [repeatPhraseButton, recordUserAudio, recordingPlayback, continueButton] : base.Controls;

    private IconButton recordingPlayback => phrasePlayButton;

    public static bool AllPhrasesRecorded(SpeakingGameLayout layout) => !Array.Exists(layout.AudioRecordingGuids, string.IsNullOrEmpty);

    public override Task LoadAllPrefabs(IActivityUIContext<SpeakingGameLayout> context)
    {
        var (widgets, layout) = (context.GameObjectContext, context.Layout);
        isRecording = layout.State.IsRecording();
        CreateTable(widgets);
        CreateCards(widgets, isRecording ? layout.NumberOfRounds : layout.CardCount);
        if (isRecording) CreateRecordingPhase(widgets, layout.NumberOfRounds);
        else CreateProgress(widgets, layout.NumberOfRounds);
        return Task.CompletedTask;
    }

    public override Task LayoutPrefabs(IActivityUIContext<SpeakingGameLayout> context)
    {
        Place(context.Layout);
        return DynamicUIManager.UpdateUIElements(full: true);
    }

    /// <summary>Shows what the state shows, and lets the learner use what it allows.</summary>
    public void UpdateLayout(SpeakingGameLayout layout)
    {
        imageBoxPanel.EnableAllImageBoxButtons(layout.State.EnableImageBoxes());
        EnablePlaybackButton(layout.State.EnableRepeatUserButton());
        if (isRecording) UpdateRecordingPhase(layout);
        else UpdateSelectionPhase(layout);
    }

    /// <summary>Has a card fly from the row to the large one, which then stands for it.</summary>
    public void ActivateButton(int zButtonIndex, string zPhrase)
    {
        selectedImageBox.SetPhrase(zPhrase);
        selectedImageBox.SetButtonIndex(zButtonIndex);
        selectedImageBox.SetPhraseImage(imageBoxPanel.GetImageButtonTexture(zButtonIndex));
        AnimateButton(zButtonIndex, zAnimateIn: true);
    }

    /// <summary>Has the card that was chosen fly back, if there is one.</summary>
    public void DismissButton(int zPreviousIndex)
    {
        if (zPreviousIndex != None) AnimateButton(zPreviousIndex, zAnimateIn: false);
    }

    public void DisplayPhraseText(string? phrase, Language language, string? transliteration)
    {
        selectedImageBox.ShowTexts((phrase, language), (transliteration, Activity.TransliterationLanguage), default);
        // The texts take their room from the picture, which is where the card will fly.
        Layout.RebuildNow(selectedImageBox.Object);
    }

    public void ShowPhrasePlays()
    {
        selectedImageBox.ResetAnimationTrigger(ImageBox.ANIM_STOP_AUDIO);
        selectedImageBox.PlayAnimation(ImageBox.ANIM_PLAY_AUDIO);
        showSilence = () => selectedImageBox.PlayAnimation(ImageBox.ANIM_STOP_AUDIO);
    }

    public void ShowRecordingPlays()
    {
        recordingPlayback.PlayAnimation(IconButton.BUTTON_ANIM_IN, colorIcon: true, colorGraphic: false);
        showSilence = () => recordingPlayback.PlayAnimation(IconButton.BUTTON_ANIM_OUT, colorIcon: true, colorGraphic: false);
    }

    /// <summary>Neither the phrase nor the recording is heard any more.</summary>
    public void ShowSilence()
    {
        if (gamePanel is { Alive: true }) showSilence?.Invoke();
        showSilence = null;
    }

    protected override void ReplayPressed() => Send(PlayRecording);

    protected override void Attach(CorePanelLayout core, SpeakingGameLayout layout)
    {
        imageBoxPanel.SetButtonsParents();
        if (!isRecording) return;
        core.AttachGameObjectToParent(gamePanel.ActivityArea, table.Object);
        core.AttachGameObjectToParent(table.AnswerArea, selectedImageBox.Object);
        core.AttachGameObjectToParent(table.CardRow, imageBoxPanel.Object);
        core.AttachGameObjectToParent(gamePanel.Object, imageBoxCloneOut.Object);
        core.AttachGameObjectToParent(gamePanel.Object, imageBoxCloneIn.Object);
    }

    private static void Send(SpeakingGameButtonEvent.eButtonID button) => EventQueue.SendEvent(new SpeakingGameButtonEvent(button));

    private static ImageBox CreateImageBoxClone(IGameObjectContext widgets)
    {
        var clone = widgets.CreatePrefab<ImageBox>(ImageBoxPanel.CardPath);
        clone.SetButtonEnabled(false);
        clone.SetCardActive(false);
        return clone;
    }

    private void CreateRecordingPhase(IGameObjectContext widgets, int cards)
    {
        table = widgets.CreatePrefab<SpeakingTable>(CardTemplates.SpeakingTablePath);
        dynamicGrid.SetAutoSize(false);
        dynamicGrid.SetColumns(cards);
        dynamicGrid.SetSpacing(RowSpacing);
        imageBoxPanel.ShowEmptyPlaces();
        footerbar.m_ButtonPanelSmall.Get<FooterRow>()!.Spacing = ButtonSpacing;

        selectedImageBox = widgets.CreatePrefab<ImageBox>(ImageBoxPanel.CardPath, nameof(selectedImageBox));
        selectedImageBox.Object.Add<CanvasGroup>();
        ShowAnswerCard(false);
        (imageBoxCloneIn, imageBoxCloneOut) = (CreateImageBoxClone(widgets), CreateImageBoxClone(widgets));

        recordUserAudio = widgets.CreatePrefab<AudioButton>(PracticeTemplates.RecordButtonPath);
        recordUserAudio.Get<DynamicElementSize>()!.m_Factor = RecordButtonSize;
        recordUserAudio.TrySetButtonInteractable(false);
        repeatPhraseButton = CreateButton(widgets, nameof(repeatPhraseButton), "UIAtlas/ButtonIcon-PlayPhrase", () => Send(RepeatPhrase));
        continueButton = CreateButton(widgets, nameof(continueButton), "UIAtlas/ButtonIcon-Next", () => Send(NextStage));
    }

    private void UpdateRecordingPhase(SpeakingGameLayout layout)
    {
        var state = layout.State;
        for (var card = 0; card < imageBoxPanel.ImageBoxCount; card++)
        {
            imageBoxPanel.SetImageBoxActive(card, card != layout.SelectedButton || state.EnableSelectedButton());
            imageBoxPanel.MarkRecorded(card, layout.AudioRecordingGuids[card] is not null);
        }
        ShowAnswerCard(state.AnswerCardActive());
        selectedImageBox.SetButtonEnabled(state.AnswerCardEnabled());
        recordUserAudio.TrySetButtonInteractable(state.EnableAudioButton());
        repeatPhraseButton.SetInteractable(state.EnableRepeatButton());

        var canContinue = state.EnableNexStageButton() && AllPhrasesRecorded(layout);
        continueButton.SetInteractable(canContinue);
        if (canContinue) continueButton.StartBounceAnimation();
        else continueButton.StopBounceAnimation();
    }

    private void UpdateSelectionPhase(SpeakingGameLayout layout)
    {
        progressPips!.UpdatePips(layout.RoundCount);
        foreach (var card in layout.IncorrectCards)
        {
            imageBoxPanel.EnableImageBoxButton(card, false);
            imageBoxPanel.MarkButton(card, correct: false);
        }
        if (layout.CorrectAnswer != None) imageBoxPanel.MarkButton(layout.CorrectAnswer, correct: true);
    }

    /// <summary>Unseen, it is still laid out, so that cards know where to fly.</summary>
    private void ShowAnswerCard(bool shown)
    {
        var group = selectedImageBox.Get<CanvasGroup>()!;
        (group.Alpha, group.TakesInput) = (shown ? 1 : 0, shown);
    }

    private void AnimateButton(int zButtonIndex, bool zAnimateIn)
    {
        var clone = zAnimateIn ? imageBoxCloneIn : imageBoxCloneOut;
        clone.SetPhraseImage(imageBoxPanel.GetImageButtonTexture(zButtonIndex));
        clone.AnimateCard(
            zButtonIndex, imageBoxPanel.GetPosition(zButtonIndex), selectedImageBox.GetCardPosition(),
            imageBoxPanel.GetSize(zButtonIndex), selectedImageBox.GetCardSize(), zAnimateIn, SpeakingGameButtonAnimationCallback);
        imageBoxPanel.SetImageBoxActive(zButtonIndex, false);
    }

    private void SpeakingGameButtonAnimationCallback(bool zAnimateIn, int zButtonIndex)
    {
        (zAnimateIn ? imageBoxCloneIn : imageBoxCloneOut).SetCardActive(false);
        if (zAnimateIn) ShowAnswerCard(true);
        else imageBoxPanel.SetImageBoxActive(zButtonIndex, true);
    }
}
