namespace Norvi.app.activities.browse;

/// <summary>What follows each other on a lesson path.</summary>
public enum PathElement
{
    Padding,
    LevelNumber,
    Segment,
    Topic,
    Spacer,
}

/// <summary>One element of the path, and its part in the intro.</summary>
/// <param name="Element">What it is.</param>
/// <param name="Level">The level of a number or a topic.</param>
/// <param name="Topic">Place of the topic among all of the path.</param>
/// <param name="Progress">How far it fills, from 0 to 1.</param>
/// <param name="Delay">Seconds until it begins to.</param>
/// <param name="Duration">Seconds that it needs.</param>
public readonly record struct PathStep(
    PathElement Element, int Level = 0, int Topic = -1, float Progress = 0, float Delay = 0, float Duration = 0);

/// <summary>
/// How a lesson path looks and comes to life: from the topics' scores follow the topic to go on with, everything on the way there
/// that fills, and when.
/// </summary>
public sealed class LessonPathPlan
{
    /// <summary>A topic with this score is done with.</summary>
    private const float PassedFrom = 0.7f;

    private readonly float[] scores;

    /// <param name="levels">The scores of each level's topics, in order.</param>
    public LessonPathPlan(IEnumerable<KeyValuePair<int, float[]>> levels)
    {
        var ordered = levels.OrderBy(level => level.Key).ToArray();
        scores = [.. ordered.SelectMany(level => level.Value)];
        var toGoOnWith = Array.FindIndex(scores, score => score < PassedFrom);
        IsBegun = toGoOnWith >= 0 && scores[toGoOnWith] > 0;
        ActiveTopic = toGoOnWith >= 0 ? toGoOnWith : scores.Length - 1;
        TimeStep = GetTimeStep(scores.Length);

        var steps = new List<PathStep> { new(PathElement.Padding) };
        var before = 0;
        foreach (var (level, topics) in ordered)
        {
            if (before > 0) steps.Add(new PathStep(PathElement.Spacer));
            steps.AddRange(StepsOf(level, topics.Length, before));
            before += topics.Length;
        }
        steps.Add(new PathStep(PathElement.Padding));
        Steps = steps;
    }

    public IReadOnlyList<PathStep> Steps { get; }

    /// <summary>The first topic that is not done with. When all are it is the last one, to be played again; -1 without any topic.</summary>
    public int ActiveTopic { get; }

    /// <summary>Whether there is something to go on with: the active topic was begun, and is not done with.</summary>
    public bool IsBegun { get; }

    /// <summary>Seconds between the beginnings of two neighbours.</summary>
    public float TimeStep { get; }

    /// <summary>Seconds that the view takes to get to the active topic.</summary>
    public float IntroDuration => TimeStep * (ActiveTopic + 5) * 2;

    public bool IsFaded(int topic) => topic > ActiveTopic;

    private static float GetTimeStep(int topics) => (topics < 2 ? 1 : 1f / topics) + 0.025f;

    /// <summary>A number, and after it the topics with a segment before each.</summary>
    private IEnumerable<PathStep> StepsOf(int level, int topics, int before)
    {
        var isReached = ActiveTopic >= before;
        yield return Filled(PathElement.LevelNumber, isReached, level + 2 * before + 2, steps: 2) with { Level = level };
        yield return Filled(PathElement.Segment, isReached, level + 2 * before + 3);
        for (var topic = before; topic < before + topics; topic++)
        {
            var place = level + 2 * topic;
            yield return new PathStep(PathElement.Topic, level, topic, scores[topic], TimeStep * (place + 4), 3 * TimeStep);
            if (topic < before + topics - 1) yield return Filled(PathElement.Segment, topic < ActiveTopic, place + 5);
        }
    }

    private PathStep Filled(PathElement element, bool fills, int place, int steps = 1) =>
        fills ? new PathStep(element, Progress: 1, Delay: TimeStep * place, Duration: TimeStep * steps) : new PathStep(element);
}
