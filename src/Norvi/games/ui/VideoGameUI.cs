using static Norvi.app.activities.game.VideoGameLayout;
using static Norvi.app.events.game.VideoGameButtonEvent.eButtonID;

namespace Norvi.app.activities.game;

/// <summary>
/// The base of the screens of the easy and the hard video game: the video, the markers of the rounds, and below them the record
/// button in the first pass, and the two replay buttons and the five marks in the second.
/// </summary>
public abstract class VideoGameUI<T> : VideoActivityUI<T> where T : VideoGameLayout
{
    private StagePanel? stage;
    private ProgressPips progressPips = null!;
    private AudioButton audioButton = null!;
    private MarkingButtons markingButtons = null!;

    public VideoBox videoBox { get; private set; } = null!;

    public PhraseComparisonUI PhraseComparisonUI { get; private set; } = null!;

    public override Task LoadAllPrefabs(IActivityUIContext<T> context)
    {
        var (widgets, layout) = (context.GameObjectContext, context.Layout);
        audioButton = widgets.CreatePrefab<AudioButton>(PracticeTemplates.LargeRecordButtonPath);
        progressPips = widgets.CreatePrefab<ProgressPips>(DialogTemplates.PipsPath);
        progressPips.CreateProgressPips(widgets, layout.RoundCount);
        PhraseComparisonUI = PhraseComparisonUI.Create(widgets, () => Send(RepeatUser), () => Send(RepeatAudio));
        markingButtons = widgets.CreatePrefab<MarkingButtons>(PracticeTemplates.MarkingButtonsPath);
        foreach (var (index, button) in markingButtons.m_Buttons.Index()) button.Clicked += () => Send(Score, index + 1);
        videoBox = VideoBox.Create(widgets, layout.VideoFilename);
        stage = new StagePanel(widgets);
        return Task.CompletedTask;
    }

    public override Task LayoutPrefabs(IActivityUIContext<T> context)
    {
        stage?.Show(PracticeTemplates.VideoPanelPath, Attach);
        UpdateLayout(context.Layout);
        return DynamicUIManager.UpdateUIElements(full: true);
    }

    /// <summary>Not waited for: the overlay that would cover the wait would take the record button from under the finger.</summary>
    public override Task ReInitOnLayoutChange(IActivityUIContext<T> context)
    {
        if (stage is not null) LayoutPrefabs(context).RunWithoutAwait();
        return Task.CompletedTask;
    }

    public override void PauseVideo() => videoBox?.PauseVideo();

    /// <summary>Shows round, pass and texts, and what can be used. The two replay buttons are worked by the comparison.</summary>
    public void UpdateLayout(VideoGameLayout layout)
    {
        if (stage is null) return;
        var isRecording = layout.GameState is eGameState.Recording or eGameState.Undefined;
        progressPips.UpdatePips(layout.CurrentRound + 1);
        audioButton.Object.ActiveSelf = isRecording;
        markingButtons.Object.ActiveSelf = !isRecording;
        PhraseComparisonUI.SetActive(!isRecording);
        audioButton.TrySetButtonInteractable(layout.InteractionEnabled);
        markingButtons.EnableButtons(layout.InteractionEnabled);
        videoBox.SetButtonEnabled(layout.InteractionEnabled && !isRecording);
        DisplayPhraseText(layout);
    }

    /// <summary>Gives the card the texts that the game lets the learner see.</summary>
    protected abstract void DisplayPhraseText(VideoGameLayout layout);

    private static void Send(VideoGameButtonEvent.eButtonID pressed, int score = 0) => EventQueue.SendEvent(new VideoGameButtonEvent(pressed, score));

    private void Attach(PhrasePracticePanel panel)
    {
        StagePanel.Attach(panel.ImageArea, videoBox);
        StagePanel.Attach(panel.FooterControls, progressPips);
        StagePanel.Attach(panel.FooterTwo, audioButton, markingButtons);
        StagePanel.Attach(panel.FooterThree, PhraseComparisonUI.RecordingButton, PhraseComparisonUI.PhraseButton);
    }
}
