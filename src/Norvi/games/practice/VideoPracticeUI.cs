using static Norvi.app.events.game.VideoActivityButtonEvent;

namespace Norvi.app.activities.game;

/// <summary>The base of the screens of the two practices on video. One video card serves through all stages.</summary>
public abstract class VideoPracticeUI<T> : PracticeUI<T>, IVideoActivityUI<T> where T : PracticeLayout, IVideoPracticeLayout
{
    /// <summary>One for all rows: a clip takes a moment to be found.</summary>
    private readonly ButtonThrottleToken rowThrottle = new();

    private IconButton phrasePlayButton = null!;

    public VideoBox videoBox { get; private set; } = null!;

    protected override Component Card => videoBox;

    public void PauseVideo() => videoBox?.PauseVideo();

    /// <summary>Sends the activity's own event.</summary>
    protected abstract void Send(eButtonID pressed, string? phraseKey);

    /// <summary>The phrase in the language of the interface; none for a learner of that language.</summary>
    protected string? GetSourceText(string key) => currentLayout.SameLanguage ? null : currentLayout.SourcePhraseData[key].ScriptSource;

    protected override void LoadOwnPrefabs(IGameObjectContext widgets)
    {
        videoBox = VideoBox.Create(widgets, currentLayout.VideoFilename);
        // So that the card is not empty when the help goes.
        videoBox.PlaySilently(0, 0);
        phrasePlayButton = widgets.CreateRoundButton(nameof(phrasePlayButton), "UIAtlas/SmallIcon-PlayOutline");
        phrasePlayButton.Button.AddOnClickThrottled(() => Send(eButtonID.RepeatPhrase, currentLayout.PhraseKey));
    }

    protected override Component[] GetControls() => [phrasePlayButton, AudioButton];

    protected override void SetPlaybackEnabled(bool enabled) => phrasePlayButton.SetInteractable(enabled);

    protected override void EnableCard(bool enabled) => videoBox.SetButtonEnabled(enabled);

    protected override (string? Text, Language Language) GetRowText(string key) =>
        currentLayout.SourcePhraseData[key].ScriptSource is { Length: > 0 } translation
            ? (translation, currentLayout.GameContext.Source)
            : (currentLayout.TargetPhraseData[key].ScriptSource, currentLayout.GameContext.Target);

    protected override ButtonThrottleToken GetRowThrottle() => rowThrottle;

    protected override void ChoosePhrase(string key) => Send(eButtonID.PlayPhrase, key);

    protected override void AskForPhrase() => Send(eButtonID.PlayPhrase, currentLayout.PhraseKey);

    protected override void AskForRecording() => Send(eButtonID.PlayRecording, currentLayout.PhraseKey);

    protected override void SendMark(bool isGood) => Send(isGood ? eButtonID.ScoreGood : eButtonID.ScoreBad, currentLayout.PhraseKey);
}
