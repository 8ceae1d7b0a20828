using System.Numerics;

namespace Norvi.app.ui;

/// <summary>The card of the video activities: the topic's video, and below it the texts of a phrase.</summary>
public sealed class VideoBox : Component, IFittedCard
{
    private const float kButtonRateLimit = .5f;
    private const float WidestPicture = 704;
    private const float PictureRatio = 16 / 9f;

    /// <summary>Left free below the picture however short the texts are, so that it keeps its size from phrase to phrase.</summary>
    private const float RoomForTwoTexts = 100;
    private const float RoomForThreeTexts = 126;

    private readonly ButtonThrottleToken presses = new(kButtonRateLimit);

    [Part] private readonly TextBox phraseTextBox = null!;
    [Part] private readonly TextBox transliterationTextBox = null!;
    [Part] private readonly TextBox sourceTextBox = null!;
    [Part] private readonly LayoutElement screen = null!;
    [Part] private readonly RectTransform texts = null!;
    [Part(Optional = true)] private readonly Button? m_Button = null;

    public VideoController Video { get; private set; } = null!;

    public string? Phrase { get; set; }

    /// <summary>A card that opens the file. It has no picture until a section or a still is shown.</summary>
    public static VideoBox Create(IGameObjectContext widgets, string? filename)
    {
        var card = widgets.CreatePrefab<VideoBox>(PracticeTemplates.VideoBoxPath);
        card.Video.Filename = filename;
        card.PauseVideo();
        return card;
    }

    public void OnButtonClick()
    {
        if (presses.Ready()) EventQueue.SendEvent(new VideoBoxEvent());
    }

    /// <summary>A box without a text is hidden.</summary>
    public void SetText(string? zSource, string? zTransliteration, string? zTarget, Language zSourceLang, Language zTargetLang) =>
        SetText(zSource, new PhraseData(zTarget, zTarget, zTransliteration), zSourceLang, zTargetLang, null, null, null);

    /// <summary>Each box makes room for its longest text, so that the card keeps its size while the lines change.</summary>
    public void SetText(
        string? zSource, PhraseData phraseData, Language zSourceLang, Language zTargetLang,
        string? zLongestSource, string? zLongestTransliteration, string? zLongestTarget)
    {
        Fill(sourceTextBox, zSource, zLongestSource, zSourceLang);
        Fill(transliterationTextBox, phraseData.Transliteration, zLongestTransliteration, zSourceLang);
        Fill(phraseTextBox, phraseData.ScriptSource, zLongestTarget, zTargetLang);
    }

    /// <summary>A text that has the card to itself is large, in whichever language it is.</summary>
    public void SetOnlyText(string? text, Language language) => SetText(null, null, text, language, language);

    public void SetButtonEnabled(bool zEnabled)
    {
        if (m_Button is not null) m_Button.Interactable = zEnabled;
    }

    public void SetPhrase(string zPhrase, Language zLanguage)
    {
        Phrase = zPhrase;
        SetPhraseText(zPhrase, zLanguage);
        SetTransliterationText(zPhrase, zLanguage);
    }

    public void SetPhraseText(string? zPhrase, Language zLanguage) => Fill(phraseTextBox, zPhrase, null, zLanguage);

    public void SetTransliterationText(string? zPhrase, Language zLanguage) => Fill(transliterationTextBox, zPhrase, null, zLanguage);

    public void PauseVideo()
    {
        if (Alive) Video.QueuePause();
    }

    /// <summary>Shows a section without its sound, or with equal times one picture. Nobody hears of its end.</summary>
    /// <param name="actorDone">Called when the section has passed <paramref name="actorEnd"/>.</param>
    public void PlaySilently(float start, float end, ActorCompletedCallback? actorDone = null, float actorEnd = 0) =>
        Video.QueuePlayClip(start, end, true, null, actorDone, actorEnd);

    public void Fit(Vector2 room)
    {
        const float frame = 2 * ImageBox.FrameWidth;
        var showsAll = phraseTextBox.IsActive && transliterationTextBox.IsActive && sourceTextBox.IsActive;
        // With a limit, because a narrower card has more lines again.
        var below = Math.Max(showsAll ? RoomForThreeTexts : RoomForTwoTexts, Math.Min(texts.Height, room.Y / 3));
        var width = MathF.Floor(Math.Clamp(Math.Min(room.X - frame, (room.Y - frame - below) * PictureRatio), 0, CardArea.Growth * WidestPicture));
        Get<LayoutElement>()!.PreferredWidth = width + frame;
        screen.PreferredHeight = MathF.Round(width / PictureRatio);
    }

    protected override void OnCreate()
    {
        Video = Get<VideoController>()!;
        if (m_Button is not null) m_Button.Clicked += OnButtonClick;
    }

    private static void Fill(TextBox box, string? text, string? longest, Language language)
    {
        box.EnableTextBox(!string.IsNullOrEmpty(text));
        if (string.IsNullOrEmpty(text)) return;
        box.SetSizeFromString((string.IsNullOrEmpty(longest) ? text : longest).Trim());
        box.SetPhraseAndResize(text, language);
    }
}
