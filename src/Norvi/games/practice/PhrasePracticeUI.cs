/*
 * Builds the picture card and this practice's own buttons, and fills the hooks that PracticeUI
 * calls to lay out, enable and label them. Presses change nothing here: they go to the event
 * queue, and the new state is read from currentLayout. Pictures come separately through
 * UpdatePhraseTexture, which may be called before the card is loaded.
 */
using static Norvi.app.activities.game.PhrasePracticeActivity;
using static Norvi.app.events.game.PhrasePracticeActivityButtonEvent;

namespace Norvi.app.activities.game;

/// <summary>The screen of the phrase practice. In autoplay it has the picture card alone, with buttons for the phrases before and after.</summary>
public sealed class PhrasePracticeUI : PracticeUI<PhrasePracticeLayout>
{
    private AutoGenerateImageBox? imageBox;
    private IconButton phrasePlayButton = null!;
    private IconButton phrasePlayHalfSpeedButton = null!;
    private IconButton autoPlayButton = null!;
    private IconButton nextButton = null!;
    private IconButton prevButton = null!;
    /// <summary>
    /// Kept apart from the card so that a picture delivered early isn't lost; LoadOwnPrefabs hands
    /// it over.
    /// </summary>
    private (Sprite? Texture, string Key) picture = (null, "");
    private bool isSpeaking;

    /// <summary>Set by the activity when the game starts.</summary>
    public PhraseDatabase? phraseDatabase { get; set; }

    /// <summary>The phrase whose picture is on the card. It stays until that of the next one has arrived.</summary>
    public string PictureKey => picture.Key;

    protected override Component Card => ImageBox;

    /// <summary>
    /// A state that is neither Recording nor Marking has no list either, where the base would show
    /// one.
    /// </summary>
    protected override bool ShowsList => currentLayout.State == eGameState.Recording;

    private ImageBox ImageBox => imageBox!.Prefab;

    public static Language GetTransliterationLanguage(PhrasePracticeLayout layout) =>
        layout.GameContext.Target == Language.Greek_Ancient ? Language.Greek_Ancient : Activity.TransliterationLanguage;

    /// <summary>Has the card show that it speaks, or no longer.</summary>
    public void PlayAudioAnimation(bool active)
    {
        // A repeated request is dropped, so a running animation isn't started again. Before the
        // card has loaded nothing is noted, so isSpeaking keeps matching what the card was last
        // told.
        if (active == isSpeaking || imageBox is not { HasLoadedPrefab: true }) return;
        isSpeaking = active;
        ImageBox.PlayAnimation(active ? ImageBox.ANIM_PLAY_AUDIO : ImageBox.ANIM_STOP_AUDIO);
    }

    /// <param name="texture">Null leaves the card without a picture.</param>
    public void UpdatePhraseTexture(Sprite? texture, string key)
    {
        picture = (texture, key);
        if (imageBox is not { HasLoadedPrefab: true }) return;
        ImageBox.SetPhrase(key);
        ImageBox.SetPhraseImage(texture);
    }

    protected override void LoadOwnPrefabs(IGameObjectContext widgets)
    {
        // The base calls EnableCard right after this method, so the card has to be made here.
        imageBox = new AutoGenerateImageBox(widgets, ImageBoxPanel.CardPath, manualLoad: true);
        imageBox.Load();
        UpdatePhraseTexture(picture.Texture, picture.Key);
        phrasePlayButton = Create(nameof(phrasePlayButton), "UIAtlas/Speaker", eButtonID.Play);
        phrasePlayHalfSpeedButton = Create(nameof(phrasePlayHalfSpeedButton), "UIAtlas/Snail", eButtonID.PlayHalfSpeed);
        autoPlayButton = Create(nameof(autoPlayButton), "UIAtlas/ButtonIcon-Autoplay", eButtonID.AutoPlay);
        prevButton = Create(nameof(prevButton), "UIAtlas/ButtonIcon-Previous", eButtonID.PrevPhrase);
        nextButton = Create(nameof(nextButton), "UIAtlas/ButtonIcon-Next", eButtonID.NextPhrase);

        // Send reads the phrase key at the press, so a button that is made once still reports the
        // phrase then on show.
        IconButton Create(string name, string symbol, eButtonID id) => widgets.CreateRoundButton(name, symbol, () => Send(id));
    }

    /// <summary>
    /// During marking the base attaches tick and cross without asking here, so previous and next
    /// are for the remaining state.
    /// </summary>
    protected override Component[] GetControls() =>
        ShowsList ? [phrasePlayButton, phrasePlayHalfSpeedButton, AudioButton, autoPlayButton] : [prevButton, nextButton];

    protected override void SetPlaybackEnabled(bool enabled)
    {
        // AudioButton is left out because the base switches it separately: it becomes usable again
        // once recording has started, while these stay off.
        foreach (var button in (IconButton[])[phrasePlayButton, phrasePlayHalfSpeedButton, autoPlayButton]) button.SetInteractable(enabled);
    }

    protected override void EnableCard(bool enabled) => ImageBox.SetButtonEnabled(enabled);

    protected override void DisplayPhraseText()
    {
        var layout = currentLayout;
        // Null is passed for a transliteration that is switched off, and for a translation when
        // both languages are the same.
        ImageBox.ShowTexts(
            (layout.TargetPhrase, layout.GameContext.Target),
            (layout.TransliterationsPresent ? layout.Transliteration : null, GetTransliterationLanguage(layout)),
            (layout.SameLanguage ? null : layout.SourcePhrase, layout.GameContext.Source));
    }

    protected override (string? Text, Language Language) GetRowText(string key)
    {
        var (source, target) = (currentLayout.GameContext.Source, currentLayout.GameContext.Target);
        // A null or empty translation makes the row fall back to the phrase itself, in the target
        // language. Without a database the text is null and the base makes no row, so
        // phraseDatabase has to be set before the prefabs load.
        return phraseDatabase?.GetPhraseData(source, key)?.ScriptSource is { Length: > 0 } translation
            ? (translation, source)
            : (phraseDatabase?.GetPhraseData(target, key)?.ScriptSource, target);
    }

    protected override ButtonThrottleToken GetRowThrottle() => new();

    protected override void ChoosePhrase(string key) =>
        EventQueue.SendEvent(new UISetPhraseEvent(currentLayout.GameContext.Target, key, playAudio: true, refreshUI: true));

    protected override void AskForPhrase() => Send(eButtonID.Play);

    protected override void AskForRecording() => Send(eButtonID.PlayRecordedClip);

    protected override void SendMark(bool isGood) => Send(isGood ? eButtonID.ScoreGood : eButtonID.ScoreBad);

    private void Send(eButtonID pressed) => EventQueue.SendEvent(new PhrasePracticeActivityButtonEvent(pressed, currentLayout.PhraseKey));
}
