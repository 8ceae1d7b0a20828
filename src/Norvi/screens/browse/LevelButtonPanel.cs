/*
 * Shows a button for each available level up to the third and marks one as active. A click marks
 * its level at once and asks LessonPlanPath to scroll there; in return that path calls
 * SetActiveLevel on its updates, so the mark follows the scrolling. Levels count from 1 and the
 * buttons array from 0.
 */
namespace Norvi.app.activities.browse;

/// <summary>The buttons that lead to the levels of a lesson path, and show which one is in view.</summary>
public sealed class LevelButtonPanel : Component
{
    private int[] m_AvailableLevels = [];
    private LevelButtonElements[] buttons = [];

    [Part] private readonly LessonPlanLevelButton m_Level1Button = null!;
    [Part] private readonly LessonPlanLevelButton m_Level2Button = null!;
    [Part] private readonly LessonPlanLevelButton m_Level3Button = null!;

    public void SetAvailableLevels(IEnumerable<int> levels)
    {
        // Sorted, so that the first entry is the lowest level, to which SetActiveLevel falls back.
        m_AvailableLevels = [.. levels.Order()];
        SetActiveLevel(0);
    }

    /// <summary>A level that is not there gives way to the first one.</summary>
    public void SetActiveLevel(int level)
    {
        // With levels 2 and 3, asking for 1 gives 2. With none the level becomes 0, which matches
        // no button.
        if (!m_AvailableLevels.Contains(level)) level = m_AvailableLevels.FirstOrDefault();
        for (var index = 0; index < buttons.Length; index++)
        {
            buttons[index].SetButtonActive(m_AvailableLevels.Contains(index + 1));
            buttons[index].SetActiveLevel(index + 1 == level);
        }
    }

    protected override void OnCreate()
    {
        LessonPlanLevelButton[] levels = [m_Level1Button, m_Level2Button, m_Level3Button];
        buttons = [.. levels.Select(button => new LevelButtonElements(button.Object))];
        for (var index = 0; index < buttons.Length; index++)
        {
            // A copy for each turn of the loop; the handlers would otherwise share index and see
            // its final value.
            var level = index + 1;
            buttons[index].m_Root.Get<Button>()!.Clicked += () =>
            {
                SetActiveLevel(level);
                Scene.FindSingle<LessonPlanPath>()?.SkipToLevel(level);
            };
        }
    }

    /// <summary>A button with its two looks.</summary>
    private sealed record LevelButtonElements(SceneObject m_Root)
    {
        /// <summary>
        /// Found by the field's own name, so renaming the field means renaming the child object.
        /// </summary>
        private readonly SceneObject m_Inactive = m_Root.FindChild(nameof(m_Inactive))!;
        private readonly SceneObject m_Active = m_Root.FindChild(nameof(m_Active))!;

        public void SetButtonActive(bool active) => m_Root.ActiveSelf = active;

        public void SetActiveLevel(bool active) => (m_Active.ActiveSelf, m_Inactive.ActiveSelf) = (active, !active);
    }
}
