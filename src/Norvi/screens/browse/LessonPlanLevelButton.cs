namespace Norvi.app.activities.browse;

/// <summary>Marks a button that leads to a level of the lesson path.</summary>
public sealed class LessonPlanLevelButton : Component;
