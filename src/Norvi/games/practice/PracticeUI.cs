namespace Norvi.app.activities.game;

/// <summary>
/// The base of the three practices' screens: a card, with the list and the record button while a phrase is chosen, and with the
/// two replay buttons, cross and tick while it is marked. The widgets are made once, and move from panel to panel.
/// </summary>
public abstract class PracticeUI<T> : ActivityUI<T> where T : PracticeLayout
{
    private StagePanel? stage;
    private ScrollingPhraseList scrollList = null!;
    private AutoGenerateAudioButton audioButton = null!;
    private TickAndCross marks = null!;
    private bool isLaidOut;

    public PhraseComparisonUI PhraseComparisonUI { get; private set; } = null!;

    protected T currentLayout { get; private set; } = null!;

    protected AudioButton AudioButton => audioButton.Prefab;

    protected abstract Component Card { get; }

    protected virtual bool ShowsList => !currentLayout.IsMarking;

    public sealed override Task LoadAllPrefabs(IActivityUIContext<T> context)
    {
        var widgets = context.GameObjectContext;
        (currentLayout, isLaidOut) = (context.Layout, false);
        audioButton = new AutoGenerateAudioButton(widgets, PracticeTemplates.RecordButtonPath);
        PhraseComparisonUI = PhraseComparisonUI.Create(widgets, AskForRecording, AskForPhrase);
        marks = new TickAndCross(widgets, SendMark);
        scrollList = widgets.CreatePrefab<ScrollingPhraseList>(PracticeTemplates.ListPath);
        foreach (var key in currentLayout.PhraseKeys)
        {
            if (GetRowText(key) is not ({ Length: > 0 } text, var language)) continue;
            scrollList.AddRow(widgets, key, text, language).Button.AddOnClickThrottled(() => ChoosePhrase(key), GetRowThrottle());
        }
        LoadOwnPrefabs(widgets);
        ShowComparison(ComparisonPhase.None);
        SetButtonsEnabled(false);
        EnablePhraseButtons(currentLayout);
        stage = new StagePanel(widgets);
        return Task.CompletedTask;
    }

    /// <summary>Only the first layout takes time. A later one is there at once, and needs no overlay that would interrupt the learner.</summary>
    public sealed override Task LayoutPrefabs(IActivityUIContext<T> context)
    {
        if (stage is null)
        {
            Log.Warning("trying to update layout before UI was loaded, skipping it");
            return Task.CompletedTask;
        }
        stage.Show(ShowsList ? PracticeTemplates.SelectPanelPath : PracticeTemplates.MarkingPanelPath, Attach);
        scrollList.Object.ActiveSelf = ShowsList;
        scrollList.Show(currentLayout.PhraseKey, currentLayout.IsPhraseFinished);
        DisplayPhraseText();
        if (isLaidOut) return Task.CompletedTask;
        isLaidOut = true;
        return DynamicUIManager.UpdateUIElements(full: true);
    }

    public sealed override Task ReInitOnLayoutChange(IActivityUIContext<T> context)
    {
        if (stage is null) return Task.CompletedTask;
        LayoutPrefabs(context).RunWithoutAwait();
        DynamicUIManager.UpdateUIElements(full: false).RunWithoutAwait();
        return Task.CompletedTask;
    }

    /// <summary>The card and the buttons with which a phrase is heard and recorded.</summary>
    public void SetButtonsEnabled(bool enabled)
    {
        EnableAudioButton(enabled);
        SetPlaybackEnabled(enabled);
        EnableCard(enabled);
    }

    public void EnableAudioButton(bool enabled) => AudioButton.TrySetButtonInteractable(enabled);

    public void EnablePhraseButtons(T layout) => scrollList.EnableRows(layout.PhraseButtonsEnabled);

    /// <summary>Tick and cross stay usable during a replay.</summary>
    public void ShowComparison(ComparisonPhase phase)
    {
        EnableCard(phase == ComparisonPhase.Marking);
        marks.SetInteractable(phase is ComparisonPhase.Marking or ComparisonPhase.Replaying);
    }

    /// <summary>Makes the card and the buttons that only this practice has.</summary>
    protected abstract void LoadOwnPrefabs(IGameObjectContext widgets);

    /// <summary>The footer's buttons while nothing is marked, from the left.</summary>
    protected abstract Component[] GetControls();

    protected abstract void SetPlaybackEnabled(bool enabled);

    protected abstract void EnableCard(bool enabled);

    protected abstract void DisplayPhraseText();

    /// <summary>What the list says for a phrase. One without a text has no row.</summary>
    protected abstract (string? Text, Language Language) GetRowText(string key);

    /// <summary>Keeps a double click on a row from counting twice.</summary>
    protected abstract ButtonThrottleToken GetRowThrottle();

    protected abstract void ChoosePhrase(string key);

    protected abstract void AskForPhrase();

    protected abstract void AskForRecording();

    protected abstract void SendMark(bool isGood);

    private void Attach(PhrasePracticePanel panel)
    {
        StagePanel.Attach(panel.ImageArea, Card);
        if (ShowsList) StagePanel.Attach(panel.ListArea, scrollList);
        if (currentLayout.IsMarking) StagePanel.Attach(panel.FooterTwo, PhraseComparisonUI.RecordingButton, PhraseComparisonUI.PhraseButton);
        StagePanel.Attach(panel.FooterControls, currentLayout.IsMarking ? marks.Buttons : GetControls());
    }
}
