/*
 * Fills the lesson path with numbers, dots and topic icons, scrolls it, and opens the topic that
 * is next. PopulatePath clears the old content, lets LessonPathPlan work out the steps and adds
 * one part for each; it only marks that an intro is due. The next UIFinishedUpdatingEvent starts
 * that intro scroll, because positions count only once the layout is done. From then on OnUpdate
 * keeps the paddings, the level buttons and the outline in step with the scroll bar, whose value
 * is the one measure of where the path stands.
 */
using ActivityKey = Norvi.app.assetmanagement.ActivityKey;
using Topic = Norvi.app.topics.Topic;

namespace Norvi.app.activities.browse;

/// <summary>
/// The topics of a category as a way from left to right, level by level. What is done with is drawn bold, what is to come
/// faintly; the topic to go on with is brought into the outline in the middle.
/// </summary>
public sealed class LessonPlanPath : Component
{
    private const float SkipSeconds = 0.5f;
    private const float FocusSeconds = 0.7f;
    private const float NearEnough = 0.01f;

    /// <summary>The share of the way to a level at which it counts as being in view.</summary>
    private const float LevelInView = 0.95f;
    private const float OutlineStrong = 0.8f;
    private const float OutlineFaint = 0.1f;
    private const int LastLevelWithButton = 3;

    private readonly List<Topic> m_Topics = [];
    /// <summary>
    /// Holds the rectangle of a level's number, not of a topic. A level is entered only once one of
    /// its topics could be added.
    /// </summary>
    private readonly Dictionary<int, RectTransform> levelIcons = [];
    private IDisposableEventRegister? eventRegistry;
    private LessonPathPlan plan = new([]);
    private BrowseLayout? screen;
    private RectTransform? m_ActiveTopicRectTransform;
    private LayoutElement? m_LeftPadding;
    private LayoutElement? m_RightPadding;
    private LevelButtonPanel? m_LevelButtonPanel;
    /// <summary>
    /// Set by PopulatePath and taken back by BeginIntro, so each filling of the path gets one
    /// intro, however many refreshes of the interface follow.
    /// </summary>
    private bool m_WaitForReposition;

    [Part] private readonly AlphaAnimation m_ActiveTopicOutline = null!;
    [Part] private readonly Button activeTopicButton = null!;
    [Part] private readonly Label activeTopicText = null!;
    [Part] private readonly SceneObject m_ContentPanel = null!;
    [Part] private readonly UIScrollBar m_ScrollBar = null!;
    [Part] private readonly RectTransform m_ScrollArea = null!;

    public Curve m_ScrollAnimationCurve { get; set; } = new(Easing.InOut);
    public Curve m_ScrollIntroCurve { get; set; } = new(Easing.InOut);

    /// <summary>The topic to go on with, or the last one when all are done with. Null without any.</summary>
    public Topic? GetActiveTopic => m_Topics.ElementAtOrDefault(plan.ActiveTopic);

    /// <summary>
    /// Without an active icon the target value is 0, so this also holds at the left end of an empty
    /// path. Callers therefore check GetActiveTopic as well.
    /// </summary>
    public bool FocusedOnActiveTopic => Math.Abs(m_ScrollBar.Value - GetScrollValue(m_ActiveTopicRectTransform)) < NearEnough;

    /// <summary>From 0 to 1.</summary>
    public static float GetProgress(Topic topic, Language language)
    {
        // A quiz has its score under its game type, other topics under the topic as a whole; both
        // use the same key.
        var key = ActivityKey.GetKey(language, topic);
        return topic.IsQuiz ? UserScoresManager.GetGameScore(key, GameType.QuizGame) : UserScoresManager.GetTopicScore(key);
    }

    /// <param name="widgets">Makes the parts of the path.</param>
    /// <param name="grouping">The topics of each level.</param>
    /// <param name="language">The language that is learned.</param>
    /// <param name="layout">The state of the screen.</param>
    public void PopulatePath(
        IGameObjectContext widgets, IReadOnlyDictionary<int, List<Topic>> grouping, Language language, BrowseLayout layout)
    {
        Clear();
        screen = layout;
        // The plan's topic numbers are places in this one list, which runs through the levels in
        // ascending order. AddTopic and GetActiveTopic depend on that order.
        m_Topics.AddRange(grouping.OrderBy(level => level.Key).SelectMany(level => level.Value));
        plan = new LessonPathPlan(grouping.Select(level =>
            KeyValuePair.Create(level.Key, level.Value.Select(topic => GetProgress(topic, language)).ToArray())));
        var label = plan.IsBegun ? GUIDictionaryKeys.PhraseKey_Continue : GUIDictionaryKeys.PhraseKey_Start;
        activeTopicText.Text = label.Translate();

        RectTransform? number = null;
        // Drops the dots that follow a topic without an icon. With the steps topic, segment,
        // topic, segment, topic and the middle icon missing, the second segment is left out and
        // one row of dots joins the outer two. A new level number resets it.
        var isTopicMissing = false;
        foreach (var step in plan.Steps)
        {
            switch (step.Element)
            {
                case PathElement.Padding:
                    AddPadding(widgets);
                    break;
                case PathElement.Spacer:
                    Attach(widgets.CreatePrefab<SceneObject>(LessonPathTemplates.SpacerPath));
                    break;
                case PathElement.LevelNumber:
                    (number, isTopicMissing) = (AddNumber(widgets, step), false);
                    break;
                case PathElement.Segment:
                    if (!isTopicMissing) AddSegment(widgets, step);
                    break;
                case PathElement.Topic:
                    isTopicMissing = !AddTopic(step, language, layout);
                    // Relies on the plan giving a level's number before its first topic.
                    if (!isTopicMissing && step.Level <= LastLevelWithButton) levelIcons[step.Level] = number!;
                    break;
            }
        }
        m_WaitForReposition = true;
    }

    /// <summary>The place of the scroll bar that brings the target into the middle.</summary>
    public float GetScrollValue(RectTransform? target)
    {
        // How far the content can move: its width less the visible width. With a content of 3000,
        // an area of 1000 and a target centred at 1500, the value is (1500 - 500) / 2000 = .5.
        // Content that fits gives 0, which also avoids a division by zero.
        var spare = m_ContentPanel.Rect.Width - m_ScrollArea.Width;
        return target is null || spare <= 0 ? 0 : Math.Clamp((target.InParent.Center.X - m_ScrollArea.Width / 2) / spare, 0, 1);
    }

    public void ScrollToPosition(RectTransform? target, float duration, Curve curve) =>
        m_ScrollBar.ScrollToPosition(GetScrollValue(target), duration, curve);

    /// <summary>Brings the active topic into the middle, and opens it there.</summary>
    public void FocusOnActiveTopic()
    {
        if (GetActiveTopic is not null && FocusedOnActiveTopic)
        {
            SelectActiveTopic();
            return;
        }
        // Without an active icon this goes back to the start of the path.
        ScrollToPosition(m_ActiveTopicRectTransform, FocusSeconds, m_ScrollAnimationCurve);
        if (GetActiveTopic is not null) SelectWhenThere().RunWithoutAwait();
    }

    /// <summary>Opens the active topic, if it is in the middle.</summary>
    public void SelectActiveTopic()
    {
        // Checked again here, since the path may have been scrolled elsewhere while
        // SelectWhenThere was waiting.
        if (FocusedOnActiveTopic && GetActiveTopic is { } topic) BrowsePanel.ShowGameLaunchModal(topic);
    }

    public void SkipToLevel(int level)
    {
        if (level is < 1 or > LastLevelWithButton) return;
        // A level that has no entry gives null, which GetScrollValue turns into the start of the
        // path.
        ScrollToPosition(levelIcons.GetValueOrDefault(level), SkipSeconds, m_ScrollAnimationCurve);
    }

    protected override void OnCreate()
    {
        activeTopicButton.Clicked += FocusOnActiveTopic;
        m_ActiveTopicOutline.SetAlpha(OutlineFaint);
    }

    protected override void OnStart()
    {
        eventRegistry = EventQueue.CreateEventRegistry();
        eventRegistry.RegisterEventHandler<UIFinishedUpdatingEvent>(_ => BeginIntro());
        Scene.Root.Find<BackgroundImageParallaxScroll>()?.SetHorizontalScrollbar(m_ScrollBar);
    }

    protected override void OnUpdate()
    {
        // Half the visible width at either end lets the first and last stations reach the middle.
        // It is set on each update because the area's width can change.
        var half = m_ScrollArea.Width / 2;
        if (m_LeftPadding is not null) m_LeftPadding.PreferredWidth = half;
        if (m_RightPadding is not null) m_RightPadding.PreferredWidth = half;
        // Looked up until it is found, then kept.
        m_LevelButtonPanel ??= Scene.FindSingle<LevelButtonPanel>();
        m_LevelButtonPanel?.SetActiveLevel(LevelAt(m_ScrollBar.Value));
        m_ActiveTopicOutline.AnimateAlpha(GetActiveTopic is not null && FocusedOnActiveTopic ? OutlineStrong : OutlineFaint);
    }

    protected override void OnDestroy() => eventRegistry?.Dispose();

    private async Task SelectWhenThere()
    {
        // Kept to notice a new call of PopulatePath during the wait, which would make the active
        // topic a different one.
        var wanted = plan;
        // As long as the scroll takes, and then one frame more, so that the bar can reach its end
        // before SelectActiveTopic tests its place.
        await TaskUtility.Delay((int)(FocusSeconds * 1000));
        await Frame.Next;
        // Meanwhile the learner may have opened another topic.
        if (Alive && wanted == plan && screen is { ShowGameLaunchModal: false }) SelectActiveTopic();
    }

    private void BeginIntro()
    {
        if (!m_WaitForReposition) return;
        m_WaitForReposition = false;
        // The intro travels from the left end to the active topic, wherever the bar stood before.
        m_ScrollBar.Value = 0;
        ScrollToPosition(m_ActiveTopicRectTransform, plan.IntroDuration, m_ScrollIntroCurve);
    }

    private int LevelAt(float value)
    {
        // From the highest level down, so the furthest one reached wins. With level 2 at .4 and
        // level 3 at .8, a value of .5 misses .76 but passes .38, which gives 2. Level 1 needs no
        // test, as it is what remains.
        for (var level = LastLevelWithButton; level > 1; level--)
        {
            if (levelIcons.TryGetValue(level, out var icon) && value >= LevelInView * GetScrollValue(icon)) return level;
        }
        return 1;
    }

    private void Clear()
    {
        // Its icons have gone back to their pools by now.
        foreach (var child in m_ContentPanel.Children.ToArray()) child.Destroy();
        m_Topics.Clear();
        levelIcons.Clear();
        (m_ActiveTopicRectTransform, m_LeftPadding, m_RightPadding) = (null, null, null);
    }

    private void AddPadding(IGameObjectContext widgets)
    {
        var padding = widgets.CreatePrefab<LayoutElement>(MenuTemplates.EmptyPath);
        Attach(padding.Object);
        // The first padding after Clear is the left one and a later one the right, which is why
        // Clear must set both to null.
        if (m_LeftPadding is null) m_LeftPadding = padding;
        else m_RightPadding = padding;
    }

    private RectTransform AddNumber(IGameObjectContext widgets, PathStep step)
    {
        var number = widgets.CreatePrefab<LessonLevelNumber>(LessonPathTemplates.LevelNumberPath);
        number.SetText(step.Level);
        number.SetTinted(white: false);
        // At no progress the number is left as it was made, and no animation is started.
        if (step.Progress > 0) number.AnimateProgress(step.Progress, step.Delay, step.Duration);
        Attach(number.Object);
        return number.Rect;
    }

    private void AddSegment(IGameObjectContext widgets, PathStep step)
    {
        var segment = widgets.CreatePrefab<PathSegment>(LessonPathTemplates.SegmentPath);
        if (step.Progress > 0) segment.AnimateProgress(step.Progress, step.Delay, step.Duration);
        Attach(segment.Object);
    }

    private bool AddTopic(PathStep step, Language language, BrowseLayout layout)
    {
        var topic = m_Topics[step.Topic];
        var pool = BrowseIconUtility.TopicButtonPoolForActivityType(topic.ActivityType, lessonPlan: true);
        // The content panel is passed in as the parent, so the icon needs no call of Attach.
        var added = BrowseIconUtility.AddTopicButton(m_ContentPanel, pool, topic, language, layout);
        if (added is not BrowserIconTopicPath icon) return false;
        icon.Object.Name = BrowseIconUtility.NameOf(topic);
        // Runs at zero progress too, unlike for numbers and segments, because it also tells the
        // icon whether it is faded.
        icon.AnimateProgress(step.Progress, step.Delay, step.Duration, plan.IsFaded(step.Topic));
        var isActive = step.Topic == plan.ActiveTopic;
        icon.EnableHighlightAnimation(isActive);
        if (isActive) m_ActiveTopicRectTransform = icon.Rect;
        return true;
    }

    private void Attach(SceneObject part) => LayoutManager.CoreLayout!.AttachGameObjectToParent(m_ContentPanel, part);
}
