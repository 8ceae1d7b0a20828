/*
 * Shows how far a game has moved the rings of a topic and of its language or lesson category, then
 * brings in the large footer. One of the two public Populate methods stores the old and new values
 * and shows the old ones. If both values have risen, a timeline starts, which OnUpdate plays from
 * the seconds elapsed: first the topic, then the language or category, then a last pulse if the
 * topic has reached the pass mark. The footer and the fireworks are planned as DelayedCalls beside
 * that timeline.
 */
using System.Numerics;

namespace Norvi.app.ui;

/// <summary>What a game has changed: the progress of its topic, then that of the language or of the lesson category.</summary>
public sealed class GameEndRecapPanel : Component
{
    private const float mAnimationStartWait = 1;
    private const float mAnimationGap = 0.3f;
    private const float mFillAnimationDurationTopic = 1.5f;
    private const float mFillAnimationDurationLanguage = 1.5f;
    private const float mRingAnimationDuration = 0.5f;
    private const float TopicCompleteDuration = 2.5f;
    private const float mShowFooterButtonsWait = 0.5f;
    private const float mScaleIncreaseTopic = 0.3f;
    private const float mScaleIncreaseLanguage = 0.2f;
    private const float mScaleIncreaseTopicComplete = 0.7f;
    private const float mSoundMinimumGap = 0.03f;

    /// <summary>
    /// In seconds from the start: the topic fills from 1 to 2.5, and the language or category from
    /// 1 + 1.5 + 0.3 = 2.8 to 4.3.
    /// </summary>
    private const float LanguageStart = mAnimationStartWait + mFillAnimationDurationTopic + mAnimationGap;
    private const float LanguageEnd = LanguageStart + mFillAnimationDurationLanguage;
    /// <summary>
    /// The share of a topic from which it has the pass tick, and from which a rise ends in
    /// fireworks.
    /// </summary>
    private const float PassMark = 0.7f;

    private readonly DelayedCalls calls = new();
    /// <summary>
    /// A change that is not populated stays at 0 to 0, so its ring remains empty and its tick
    /// hidden.
    /// </summary>
    private Change topic;
    private Change language;
    private Change category;
    private double mAnimationStartTime;
    /// <summary>
    /// The share of the animation at which the last sound was played, not a time. Topic and
    /// language each keep their own.
    /// </summary>
    private float lastTopicSound;
    private float lastLanguageSound;
    private bool mAnimateProgress;
    private bool mAnimateTopicComplete;

    [Part] private readonly Image m_LanguageIcon = null!;
    [Part] private readonly Image m_TopicIcon = null!;
    [Part] private readonly Image mSmallIcon = null!;
    [Part] private readonly SceneObject mSmallIconPanel = null!;
    [Part] private readonly Ring m_LanguageProgressFill = null!;
    [Part] private readonly Ring m_TopicProgressFill = null!;
    [Part] private readonly Graphic m_TopicRing = null!;
    [Part] private readonly Graphic m_LanguageRing = null!;
    [Part] private readonly Label languageLabel = null!;
    [Part] private readonly Label categoryLabel = null!;
    [Part] private readonly Label topicLabel = null!;
    [Part] private readonly SceneObject m_LanguageTextPanel = null!;
    [Part] private readonly SceneObject m_CategoryTextPanel = null!;
    [Part] private readonly SceneObject m_LanguageIconPanel = null!;
    [Part] private readonly SceneObject m_CategoryIconPanel = null!;
    [Part] private readonly CategoryIcon m_LessonCategoryIcon = null!;
    [Part] private readonly SceneObject m_Topic_Tick_Complete = null!;
    [Part] private readonly SceneObject m_Topic_Tick_Pass = null!;
    [Part] private readonly SceneObject m_Category_Tick_Complete = null!;
    [Part] private readonly SceneObject m_Language_Tick_Complete = null!;

    public Curve mProgressFillCurve { get; set; } = new(Easing.InOut);
    public Curve mRingCurve { get; set; } = new(Easing.Out);

    private AudioSource? mAudioSource => Get<AudioSource>();

    /// <summary>Progress runs from 0 to 1. A centred picture is one that must not be cut round.</summary>
    public void PopulateLanguageAndTopic(
        string languageName, Sprite? languageSprite, float languageOld, float languageNew,
        string topicName, Sprite? topicSprite, bool centredSprite, float topicOld, float topicNew)
    {
        ShowLanguage(true);
        // Without a picture the icon keeps the one it has.
        if (languageSprite is not null) m_LanguageIcon.Sprite = languageSprite;
        languageLabel.Text = languageName;
        // Has to be set before Populate, which reads the field through ShowWhole and for the
        // ticks.
        language = new Change(languageOld, languageNew);
        Populate(topicName, topicSprite, centredSprite, new Change(topicOld, topicNew), language);
    }

    /// <param name="categoryPhraseCode">Names the category and chooses its picture.</param>
    /// <param name="progress">Not shown: the animation begins at the old value.</param>
    public void PopulateCategoryAndTopic(
        GUIPhraseKey categoryPhraseCode, float progress, float categoryOld, float categoryNew,
        string topicName, Sprite? topicSprite, bool centredSprite, float topicOld, float topicNew)
    {
        ShowLanguage(false);
        m_LessonCategoryIcon.SetIcon(categoryPhraseCode.key);
        categoryLabel.Text = categoryPhraseCode.Translate();
        // As with the language, the field must hold the new values before Populate reads it.
        category = new Change(categoryOld, categoryNew);
        Populate(topicName, topicSprite, centredSprite, new Change(topicOld, topicNew), category);
    }

    protected override void OnUpdate()
    {
        // Stands before the return because the footer is due at 4.8 seconds, when the rings may
        // already have stopped at 4.3.
        calls.MakeDue();
        if (!mAnimateProgress) return;
        var elapsed = (float)(Clock.Now - mAnimationStartTime);
        // The topic goes on being called while the language runs, with its time held at 1.8
        // seconds. That is past its 1.5, so even after a long frame it still reaches its final
        // value.
        if (elapsed > mAnimationStartWait) AnimateTopic(Math.Min(elapsed, LanguageStart) - mAnimationStartWait);
        if (elapsed > LanguageStart) AnimateLanguage(elapsed - LanguageStart);
        // Must come after AnimateTopic, which still sets the same ring in this frame; the later
        // call wins.
        if (mAnimateTopicComplete && elapsed > LanguageEnd)
            Pulse(m_TopicRing, mScaleIncreaseTopicComplete, (elapsed - LanguageEnd) / TopicCompleteDuration);
        // Looked at after drawing, so the first frame past the end still sets the final values.
        // The end is at 4.3 seconds, or 6.8 with the last pulse.
        mAnimateProgress = elapsed <= LanguageEnd + (mAnimateTopicComplete ? TopicCompleteDuration : 0);
    }

    protected override void OnDestroy() => calls.Clear();

    /// <summary>
    /// A tick that is already visible is left alone, or its clip would start again in every frame.
    /// A tick without a ClipPlayer simply appears.
    /// </summary>
    private static void Show(SceneObject tick, bool animated)
    {
        if (tick.ActiveSelf) return;
        tick.ActiveSelf = true;
        if (animated) tick.Get<ClipPlayer>()?.Play();
    }

    private void ShowLanguage(bool shown)
    {
        m_LanguageIconPanel.ActiveSelf = m_LanguageTextPanel.ActiveSelf = shown;
        m_CategoryIconPanel.ActiveSelf = m_CategoryTextPanel.ActiveSelf = !shown;
    }

    /// <summary>
    /// whole is the language's or the category's change, whichever the caller shows; here it only
    /// decides whether there is an animation.
    /// </summary>
    private void Populate(string topicName, Sprite? topicSprite, bool centredSprite, Change newTopic, Change whole)
    {
        topic = newTopic;
        topicLabel.Text = topicName;
        if (topicSprite is not null)
        {
            (centredSprite ? mSmallIcon : m_TopicIcon).Sprite = topicSprite;
            if (centredSprite) mSmallIconPanel.ActiveSelf = true;
        }
        m_TopicProgressFill.Amount = topic.Old;
        // A share of 0 gives the old values, from which the animation sets out.
        ShowWhole(0);
        // Ticks earned before this game are there from the start, without their clip. Complete is
        // asked first, so that only one of the topic's two ticks is shown.
        if (topic.Old >= 1) Show(m_Topic_Tick_Complete, animated: false);
        else if (topic.Old >= PassMark) Show(m_Topic_Tick_Pass, animated: false);
        if (language.Old >= 1) Show(m_Language_Tick_Complete, animated: false);
        if (category.Old >= 1) Show(m_Category_Tick_Complete, animated: false);
        // Both have to rise. If either stays or falls, nothing moves and the footer comes at once.
        if (whole.Rises && topic.Rises) TriggerAnimation();
        else ShowFooterButtons();
    }

    private void TriggerAnimation()
    {
        (mAnimateProgress, mAnimationStartTime) = (true, Clock.Now);
        // Due 4.3 + 0.5 = 4.8 seconds from now, so the footer doesn't wait for the last pulse of
        // the topic's ring.
        calls.Add(LanguageEnd + mShowFooterButtonsWait, ShowFooterButtons);
        // The pass mark is enough: a topic that rises to 0.7 gets the pulse and the fireworks, one
        // that ends at 0.6 gets neither.
        if (topic.New < PassMark) return;
        mAnimateTopicComplete = true;
        // The manager is looked up only when the call is due, and without one there are no
        // fireworks.
        calls.Add(LanguageEnd, () => Scene.FindSingle<ParticleSystemManager>()?.TriggerLongFireworks());
    }

    private void ShowFooterButtons() => LayoutManager.CoreLayout?.ShowLargeFooter();

    private void AnimateTopic(float elapsed)
    {
        // The curve gets the part of the time that has passed, held between 0 and 1: 0.75 seconds
        // of 1.5 give 0.5.
        var share = mProgressFillCurve.At(Math.Clamp(elapsed / mFillAnimationDurationTopic, 0, 1));
        // Once the ring stands at its value, sounds and ticks are skipped, though this method is
        // still called in each frame.
        if (m_TopicProgressFill.Amount != topic.At(share))
        {
            m_TopicProgressFill.Amount = topic.At(share);
            // The pitch follows the ring, so a fuller topic sounds higher.
            Sound(ref lastTopicSound, share, m_TopicProgressFill.Amount + 0.5f);
            UpdateTopicTicks();
        }
        Pulse(m_TopicRing, mScaleIncreaseTopic, elapsed / mRingAnimationDuration);
    }

    private void AnimateLanguage(float elapsed)
    {
        var share = mProgressFillCurve.At(Math.Clamp(elapsed / mFillAnimationDurationLanguage, 0, 1));
        ShowWhole(share);
        Sound(ref lastLanguageSound, share, m_LanguageProgressFill.Amount + 0.6f);
        Pulse(m_LanguageRing, mScaleIncreaseLanguage, elapsed / mRingAnimationDuration);
    }

    private void ShowWhole(float share)
    {
        // Both are set each time; the one that is not in use is hidden by ShowLanguage.
        m_LanguageProgressFill.Amount = language.At(share);
        m_LessonCategoryIcon.SetProgress(category.At(share), zSetImmediately: true);
    }

    private void UpdateTopicTicks()
    {
        if (m_TopicProgressFill.Amount >= 1)
        {
            Show(m_Topic_Tick_Complete, animated: true);
            // A topic that had passed before the game still shows that tick, which gives way to
            // the complete one.
            m_Topic_Tick_Pass.ActiveSelf = false;
        }
        else if (topic.New < 1 && m_TopicProgressFill.Amount >= PassMark)
        {
            // Only for topics that end below 1: from 0.6 to 0.8 the tick comes at 0.7, while from
            // 0.6 to 1 it is left out and only the complete one appears.
            Show(m_Topic_Tick_Pass, animated: true);
        }
    }

    /// <summary>A ring that grows and fades away.</summary>
    private void Pulse(Graphic ring, float increase, float time)
    {
        // Times past 1 are held there, which leaves the ring at its largest and fully transparent.
        // With an increase of 0.3 it ends at 1.3 times its size.
        var share = mRingCurve.At(Math.Clamp(time, 0, 1));
        ring.Rect.Scale = new Vector2(1 + increase * share);
        ring.Tint = Color.White.WithAlpha(1 - share);
    }

    private void Sound(ref float last, float share, float pitch)
    {
        // Spaces the sounds by progress and not by time, so they come closer together where the
        // curve is steep. Without an AudioSource there is no sound, and last stays as it was.
        if (share - last <= mSoundMinimumGap || mAudioSource is not { } source) return;
        last = share;
        // Falls from 0.4 to 0.2 in volume while the pitch climbs. A topic that ends at 0.8
        // finishes near 0.1 + 0.8 + 0.5 = 1.4.
        source.Play(volume: 0.4f - 0.2f * share, pitch: 0.1f * share + pitch);
    }

    /// <summary>A progress before and after the game.</summary>
    private readonly record struct Change(float Old, float New)
    {
        /// <summary>
        /// An unchanged progress doesn't count as a rise.
        /// </summary>
        public bool Rises => New > Old;

        /// <summary>
        /// Returns New itself at the end, because rounding in the sum could leave a full ring just
        /// below 1, and the complete tick would not appear.
        /// </summary>
        public float At(float share) => share >= 1 ? New : Old + share * (New - Old);
    }
}
