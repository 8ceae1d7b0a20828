using System.Collections;
using System.Numerics;

namespace Norvi.app.ui;

/// <summary>
/// A picture card: on its face the picture of a phrase, where wanted with texts below, on its back the pattern of the language.
/// <see cref="CardMotions"/> has what it can do.
/// </summary>
public sealed class ImageBox : Component
{
    public const string ANIM_INTRO = "Card_RandomIntro";
    public const string ANIM_SOLO_INTRO = "Card_SoloIntro";
    public const string ANIM_HIGHLIGHT = "Card_CorrectAnim";
    public const string ANIM_DISMISS = "Card_Exit";
    public const string ANIM_PLAY_AUDIO = "Card_AudioPlaying_IN";
    public const string ANIM_STOP_AUDIO = "Card_AudioPlaying_OUT";
    public const string ANIM_FLIP_IN = "Card_Flip_IN";
    public const string ANIM_FLIP_OUT = "Card_Flip_OUT";

    /// <summary>The white frame, which is there on both sides of the picture.</summary>
    internal const float FrameWidth = 8;

    /// <summary>Flights in a second.</summary>
    private const float mTimeFactor = 2;

    private Action<int, string>? mOnClick;
    private float mAnimTime;
    private bool mFaceUp = true;

    [Part(Optional = true)] private readonly TextBox? m_PhraseTextBox = null;
    [Part(Optional = true)] private readonly TextBox? m_TransliaterationTextBox = null;
    [Part(Optional = true)] private readonly TextBox? m_SourceTextBox = null;
    [Part] private readonly SceneObject m_PhraseParent = null!;
    [Part] private readonly SceneObject m_TransliterationParent = null!;
    [Part] private readonly SceneObject m_SourceParent = null!;
    [Part] private readonly SceneObject mTextPanel = null!;
    [Part] private readonly SceneObject m_TransliterationTextPanel = null!;
    [Part] private readonly SceneObject m_SourceTextPanel = null!;
    [Part] private readonly Image m_RawPhraseImage = null!;
    [Part(Optional = true)] private readonly SceneObject? m_CorretTick = null;
    [Part(Optional = true)] private readonly SceneObject? m_ErrorCross = null;
    [Part] private readonly SceneObject m_ImageRecorded = null!;
    [Part] private readonly SceneObject m_ImageBack = null!;
    [Part(Optional = true)] private readonly Button? m_Button = null;
    [Part] private readonly Animator m_AnimationCurve = null!;
    [Part] private readonly SceneObject m_CardParent = null!;
    [Part] private readonly SceneObject m_ImagePanel = null!;

    /// <param name="animateIn">Whether the card flew from the first place to the second.</param>
    public delegate void AnimationCallback(bool animateIn, int cardIndex);

    /// <summary>The key of the card's phrase.</summary>
    public string AssociatedPhrase { get; private set; } = "";

    /// <summary>The card's place in its grid, however the cards are shuffled.</summary>
    public int ButtonIndex { get; private set; }

    /// <summary>The picture on the face.</summary>
    public Sprite? PhraseImage => m_RawPhraseImage.Sprite;

    private Animator? m_ButtonAnimator => Get<Animator>();

    private LayoutElement? m_ButtonLayoutElement => Get<LayoutElement>();

    public void SetPhrase(string phraseKey) => AssociatedPhrase = phraseKey;

    public void SetButtonIndex(int index) => ButtonIndex = index;

    /// <param name="texture">Null leaves the face empty.</param>
    public void SetPhraseImage(Sprite? texture) => m_RawPhraseImage.Sprite = texture;

    public void SetPhraseText(string? text, Language language) => m_PhraseTextBox?.SetPhraseAndResize(text, language);

    public void SetSourceText(string? text, Language language) => m_SourceTextBox?.SetPhraseAndResize(text, language);

    public void SetTransliterationText(string? text, Language language) =>
        m_TransliaterationTextBox?.SetPhraseAndResize(text, language);

    /// <summary>Shows these texts below the picture. One that is missing takes no room, and leaves nothing of the phrase before.</summary>
    public void ShowTexts(
        (string? Text, Language Language) phrase, (string? Text, Language Language) transliteration, (string? Text, Language Language) source)
    {
        DisplayCardLabel(!string.IsNullOrEmpty(phrase.Text));
        DisplayTransliterationActive(!string.IsNullOrEmpty(transliteration.Text));
        DisplaySourceLabel(!string.IsNullOrEmpty(source.Text));
        SetPhraseText(phrase.Text, phrase.Language);
        SetTransliterationText(transliteration.Text, transliteration.Language);
        SetSourceText(source.Text, source.Language);
    }

    /// <summary>Puts the pattern of the language on the back.</summary>
    public void SetLanguageImage(Language language)
    {
        if (language == Language.Unknown || LanguagePatternLoader.GetBackgroundPattern(language) is not { } pattern) return;
        foreach (var tile in m_ImageBack.FindAll<Image>(inactiveToo: true)) tile.Sprite = pattern;
    }

    /// <summary>Shows or hides the card. Hidden, it forgets how its last motion left it.</summary>
    public void SetCardActive(bool active)
    {
        if (!active) PlayAnimation(CardMotions.Rest);
        m_CardParent.ActiveSelf = active;
    }

    public void SetCardLabelActive(bool active) => mTextPanel.ActiveSelf = active;

    public void DisplayCardLabel(bool active) => m_PhraseParent.ActiveSelf = active;

    public void SetSourceLabelActive(bool active) => m_SourceTextPanel.ActiveSelf = active;

    public void DisplaySourceLabel(bool active) => m_SourceParent.ActiveSelf = active;

    public void SetTransliterationActive(bool active) => m_TransliterationTextPanel.ActiveSelf = active;

    public void DisplayTransliterationActive(bool active) => m_TransliterationParent.ActiveSelf = active;

    public void TriggerTransliteration(bool active)
    {
        if (m_TransliaterationTextBox is not null) m_TransliaterationTextBox.Object.ActiveSelf = active;
    }

    /// <summary>Has the card take its share of the room around it.</summary>
    public void SetLayoutElementFlexible()
    {
        if (m_ButtonLayoutElement is { } element) element.FlexibleWidth = element.FlexibleHeight = 1;
    }

    public void SetButtonEnabled(bool active)
    {
        if (m_Button is not null) m_Button.Interactable = active;
    }

    public void MarkCorrect(bool shown)
    {
        if (m_CorretTick is not null) m_CorretTick.ActiveSelf = shown;
    }

    public void MarkIncorrect(bool shown)
    {
        if (m_ErrorCross is null || m_ErrorCross.ActiveSelf == shown) return;
        m_ErrorCross.ActiveSelf = shown;
        if (shown) m_CardParent.Get<ClipPlayer>()?.Play();
    }

    public void MarkRecorded(bool shown) => m_ImageRecorded.ActiveSelf = shown;

    /// <summary>Turns the card, unless it lies that way. Its clip tells halfway when <see cref="SwapSide"/> is due.</summary>
    public void FlipCard(bool faceUp)
    {
        if (faceUp != mFaceUp) PlayAnimation(faceUp ? ANIM_FLIP_OUT : ANIM_FLIP_IN);
        mFaceUp = faceUp;
    }

    /// <summary>Shows the other side at once. On the back nothing is right or wrong.</summary>
    public void SwapSide(bool faceUp)
    {
        m_RawPhraseImage.Object.ActiveSelf = faceUp;
        m_ImageBack.ActiveSelf = !faceUp;
        if (faceUp) return;
        MarkCorrect(false);
        MarkIncorrect(false);
    }

    public void PlayAnimation(string trigger) => m_ButtonAnimator?.SetTrigger(trigger);

    public void ResetAnimationTrigger(string trigger) => m_ButtonAnimator?.ResetTrigger(trigger);

    /// <summary>Whoever listens gets the presses in place of an <see cref="ImageBoxEvent"/>.</summary>
    public void SetOnClickListener(Action<int, string>? listener) => mOnClick = listener;

    public void OnButtonClick()
    {
        if (mOnClick is not null) mOnClick(ButtonIndex, AssociatedPhrase);
        else EventQueue.SendEvent(new ImageBoxEvent(ButtonIndex, AssociatedPhrase));
    }

    /// <summary>Flies from one place to another and changes its size on the way. Places are window pixels, sizes units.</summary>
    /// <param name="cardIndex">Told to the callback.</param>
    /// <param name="animateIn">False flies the same way back.</param>
    public void AnimateCard(
        int cardIndex, Vector2 startPosition, Vector2 endPosition, float startSize, float endSize, bool animateIn,
        AnimationCallback? callback)
    {
        var (from, to) = animateIn ? (startPosition, endPosition) : (endPosition, startPosition);
        var (fromSize, toSize) = animateIn ? (startSize, endSize) : (endSize, startSize);
        mAnimTime = 0;
        m_AnimationCurve.Speed = mTimeFactor;
        m_AnimationCurve.SetTrigger(CardMotions.FlightTrigger);
        Run(Fly(from, to, fromSize, toSize, () => callback?.Invoke(animateIn, cardIndex)));
    }

    /// <summary>Where the picture lies, in window pixels.</summary>
    public Vector2 GetCardPosition() => m_ImagePanel.Rect.WorldPosition;

    /// <summary>Height of the picture, in units.</summary>
    public float GetCardSize() => m_ImagePanel.Rect.Height;

    protected override void OnCreate()
    {
        if (m_Button is not null) m_Button.Clicked += OnButtonClick;
        SetButtonEnabled(true);
        MarkCorrect(false);
        MarkIncorrect(false);
        MarkRecorded(false);
        m_ImageBack.ActiveSelf = false;
    }

    protected override void OnDestroy() => mOnClick = null;

    private IEnumerator Fly(Vector2 from, Vector2 to, float fromSize, float toSize, Action arrived)
    {
        Rect.WorldPosition = from;
        SetCardSize(fromSize);
        SetCardActive(true);
        yield return null;
        while (mAnimTime <= 1)
        {
            mAnimTime += Clock.Delta * mTimeFactor;
            var way = new Vector2(Math.Clamp(m_AnimationCurve.Get("X"), 0, 1), Math.Clamp(m_AnimationCurve.Get("Y"), 0, 1));
            Rect.WorldPosition = from + (to - from) * way;
            SetCardSize(float.Lerp(fromSize, toSize, Math.Clamp(mAnimTime, 0, 1)));
            if (mAnimTime <= 1) yield return null;
        }
        arrived();
    }

    /// <summary>Makes the picture this large, and the frame with it.</summary>
    private void SetCardSize(float picture)
    {
        Rect.SetLength(0, picture + 2 * FrameWidth);
        Rect.SetLength(1, picture + 2 * FrameWidth);
    }
}
