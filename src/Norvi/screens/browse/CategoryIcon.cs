/*
 * Shows a category as a picture inside a ring that stands for progress, and animates both on
 * request. SetProgress stores the share to fill, TriggerAnimation blanks the icon and primes it,
 * the next UIFinishedUpdatingEvent sets the start time, and OnUpdate then draws each frame through
 * Show until the time is up. The flags mAnimationPrimed and mAnimate carry this order, so a
 * refresh without an earlier TriggerAnimation starts nothing.
 */
using System.Numerics;
using Category = Norvi.app.topics.Category;

namespace Norvi.app.activities.browse;

/// <summary>The icon of a category with a lesson path: it grows when the page shows, and then its ring fills.</summary>
public sealed class CategoryIcon : Component
{
    private const float mIconAppearDuration = 0.4f;
    private const float mFillDuration = 0.6f;
    /// <summary>
    /// Added to the fill time it gives the span of the whole animation, 1.1 s. The fill curve stays
    /// at 0 for the first 0.4 of that span, so the ring begins at 0.44 s, just after the icon has
    /// grown.
    /// </summary>
    private const float mFillAnimationOffset = 0.5f;

    /// <summary>Older catalogues have categories of other names.</summary>
    private static readonly Dictionary<string, string> Pictures = new()
    {
        [GUIDictionaryKeys.PhraseKey_Lesson_Category_At_Home.key] = "Parts/Category-AtHome",
        [GUIDictionaryKeys.PhraseKey_Category_Holiday.key] = "Parts/Category-AtHome",
        [GUIDictionaryKeys.PhraseKey_Lesson_Category_Business.key] = "Parts/Category-Business",
        [GUIDictionaryKeys.PhraseKey_Category_Business.key] = "Parts/Category-Business",
        [GUIDictionaryKeys.PhraseKey_Lesson_Category_Getting_Started.key] = "Parts/Category-GettingStarted",
        [GUIDictionaryKeys.PhraseKey_Category_FriendsAndFamily.key] = "Parts/Category-GettingStarted",
        [GUIDictionaryKeys.PhraseKey_Lesson_Category_Health_And_Leisure.key] = "Parts/Category-HealthAndLeisure",
        [GUIDictionaryKeys.PhraseKey_Category_LivingAbroad.key] = "Parts/Category-HealthAndLeisure",
        [GUIDictionaryKeys.PhraseKey_Lesson_Category_Making_Friends.key] = "Parts/Category-MakingFriends",
        [GUIDictionaryKeys.PhraseKey_Category_ALaCarte.key] = "Parts/Category-MakingFriends",
        [GUIDictionaryKeys.PhraseKey_Lesson_Category_Travel_And_Places.key] = "Parts/Category-TravelAndPlaces",
    };

    private IDisposableEventRegister? eventRegistry;
    private float mProgress;
    private float mAnimationDelay;
    private double mIconAppearStartTime;
    private bool mAnimate;
    private bool mAnimationPrimed;

    [Part(Optional = true)] private readonly Button? m_Button = null;
    [Part] private readonly Ring m_ProgressFill = null!;
    [Part] private readonly SceneObject m_IconContainer = null!;
    [Part] private readonly Image m_LineIcons = null!;
    [Part(Optional = true)] private readonly Label? textLabel = null;

    /// <summary>
    /// Overshoots on the way: 0.28 s into the growth the icon is 6 percent too large, then it
    /// settles at its size.
    /// </summary>
    public Curve m_IconAnimation { get; set; } = new(new CurveKey(0, 0), new CurveKey(.7f, 1.06f), new CurveKey(1, 1));

    /// <summary>The ring waits for the picture.</summary>
    public Curve m_FillAnimation { get; set; } =
        new(new CurveKey(0, 0), new CurveKey(.4f, 0), new CurveKey(.7f, .75f), new CurveKey(1, 1));

    public Button? Button => m_Button;

    public static CategoryIcon Create(Category category, Action<Category> onSelect)
    {
        var icon = Templates.Create(BrowseIconTemplates.CategoryPath, GameObjectUtils.TopLevel).Get<CategoryIcon>()!;
        // The button is an optional part of the component, so this needs a template that has one.
        icon.Button!.Clicked += () => onSelect(category);
        icon.SetIcon(category.PhraseCode);
        icon.SetText(GUIPhraseKey.FromString(category.PhraseCode ?? "").Translate());
        return icon;
    }

    /// <summary>A category that is not known has no picture.</summary>
    public void SetIcon(string? phraseCode) =>
        m_LineIcons.Sprite = SpriteAssets.UIAssets?.Find(Pictures.GetValueOrDefault(phraseCode ?? ""));

    public void SetText(string zString)
    {
        if (textLabel is not null) textLabel.Text = zString;
    }

    /// <param name="zProgress">From 0 to 1.</param>
    /// <param name="zSetImmediately">Else the ring waits for its animation.</param>
    public void SetProgress(float zProgress, bool zSetImmediately)
    {
        // Show reads the stored value on each frame, so it may change while the animation runs.
        // Once that is over, a value that is not set at once waits for the next TriggerAnimation.
        mProgress = zProgress;
        if (zSetImmediately) m_ProgressFill.Amount = zProgress;
    }

    /// <summary>The icon grows after the next refresh of the interface and the delay.</summary>
    public void TriggerAnimation(float zDelay)
    {
        (mAnimationDelay, mAnimationPrimed) = (zDelay, true);
        Show(0, 0);
    }

    public float GetProgressFillAmount() => m_ProgressFill.Amount;

    protected override void OnStart()
    {
        eventRegistry = EventQueue.CreateEventRegistry();
        eventRegistry.RegisterEventHandler<UIFinishedUpdatingEvent>(_ =>
        {
            // With a delay the start lies ahead, so elapsed is negative at first and the clamps in
            // OnUpdate hold the icon at nothing.
            if (mAnimationPrimed) (mAnimate, mIconAppearStartTime) = (true, Clock.Now + mAnimationDelay);
        });
    }

    protected override void OnUpdate()
    {
        if (!mAnimate || !mAnimationPrimed) return;
        var elapsed = (float)(Clock.Now - mIconAppearStartTime);
        const float wholeDuration = mFillDuration + mFillAnimationOffset;
        Show(Math.Clamp(elapsed / mIconAppearDuration, 0, 1), Math.Clamp(elapsed / wholeDuration, 0, 1));
        // Cleared after Show has drawn with both values clamped to 1, so the icon rests at full
        // size and the ring at mProgress.
        if (elapsed > wholeDuration) mAnimate = mAnimationPrimed = false;
    }

    /// <summary>
    /// An icon that is destroyed before OnStart has no registry yet.
    /// </summary>
    protected override void OnDestroy() => eventRegistry?.Dispose();

    private void Show(float appear, float fill)
    {
        m_IconContainer.Rect.Scale = new Vector2(m_IconAnimation.At(appear));
        // Reaches 1 halfway through the growth, after 0.2 s.
        m_LineIcons.FillAmount = 2 * appear;
        // The curve gives a share of the progress: at 0.77 s it stands at 0.75, which with a
        // progress of 0.8 fills the ring to 0.6.
        m_ProgressFill.Amount = m_FillAnimation.At(fill) * mProgress;
    }
}
