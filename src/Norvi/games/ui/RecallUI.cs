using RecallButton = Norvi.app.events.game.RecallButtonEvent.eButtonID;

namespace Norvi.app.activities.game;

/// <summary>
/// The base of the screens of the two recall games: a card, and below it the record button or the two sides to hear again, the cross
/// and the tick, and how many phrases are left.
/// </summary>
public abstract class RecallUI<T> : ActivityUI<T> where T : RecallLayout
{
    private StagePanel? stage;
    private PhraseComparisonUI phraseComparisonUI = null!;
    private AudioButton audioButton = null!;
    private TickAndCross marks = null!;
    private IconCounter phrasesRemainingCounter = null!;

    public IPhraseComparisonUI PhraseComparisonUI => phraseComparisonUI;

    /// <summary>The card.</summary>
    protected abstract Component ImageArea { get; }

    public override Task LoadAllPrefabs(IActivityUIContext<T> context)
    {
        var widgets = context.GameObjectContext;
        stage = new StagePanel(widgets);
        phraseComparisonUI = ui.PhraseComparisonUI.Create(widgets, () => Send(RecallButton.RepeatUser), () => Send(RecallButton.RepeatAudio));
        audioButton = widgets.CreatePrefab<AudioButton>(PracticeTemplates.LargeRecordButtonPath);
        marks = new TickAndCross(widgets, isGood => Send(isGood ? RecallButton.ScoreGood : RecallButton.ScoreBad));
        phrasesRemainingCounter = widgets.CreatePrefab<IconCounter>(GameTemplates.LargeCounterPath);
        phrasesRemainingCounter.SetColor(NorviColorPallette.Green, true);
        CreateCard(context);

        ActivateAudioButton(true);
        EnableAudioButton(false);
        ActivateAnswerButtons(false);
        EnableCard(false);
        return Task.CompletedTask;
    }

    public override Task LayoutPrefabs(IActivityUIContext<T> context)
    {
        ShowPanel();
        UpdateLayout(context.Layout);
        return DynamicUIManager.UpdateUIElements(full: true);
    }

    public override Task ReInitOnLayoutChange(IActivityUIContext<T> context)
    {
        ShowPanel();
        DynamicUIManager.UpdateUIElements(full: false).RunWithoutAwait();
        return Task.CompletedTask;
    }

    public void UpdateLayout(T layout)
    {
        phrasesRemainingCounter.Count = layout.CardCount;
        DisplayPhraseText(layout);
    }

    /// <summary>The record button has its place in turn with the two sides of the comparison.</summary>
    public void ActivateAudioButton(bool active)
    {
        audioButton.Object.ActiveSelf = active;
        phraseComparisonUI.SetActive(!active);
    }

    /// <summary>Without a microphone it can be pressed too: it says what is missing, and works once that is plugged in.</summary>
    public void EnableAudioButton(bool enabled) => audioButton.TrySetButtonInteractable(enabled);

    public void ActivateAnswerButtons(bool enabled) => marks.SetInteractable(enabled);

    /// <summary>Whether a press on the card plays the model.</summary>
    public abstract void EnableCard(bool enabled);

    protected abstract void CreateCard(IActivityUIContext<T> context);

    protected abstract void DisplayPhraseText(T layout);

    /// <summary>Tells the game of a press, by the game's own event.</summary>
    protected abstract void Send(RecallButton button);

    private void ShowPanel() => stage?.Show(PracticeTemplates.MarkingPanelPath, panel =>
    {
        panel.SetTopButtonSprite(SpriteAssets.UIAssets?.Find("UIAtlas/ButtonIcon-Restart"));
        panel.AddTopButtonOnClickListener(() => Send(RecallButton.ResetGame));
        StagePanel.Attach(panel.ImageArea, ImageArea);
        StagePanel.Attach(panel.FooterControls, phrasesRemainingCounter);
        StagePanel.Attach(panel.FooterTwo, marks.Buttons);
        StagePanel.Attach(panel.FooterThree, audioButton, phraseComparisonUI.RecordingButton, phraseComparisonUI.PhraseButton);
    });
}
