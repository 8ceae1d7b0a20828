namespace Norvi.app.activities.game;

/// <summary>The phrases of a topic that the learner has still to recall, in the order in which they come. Earlier games count.</summary>
internal sealed class RecallList
{
    private readonly List<string> recallPhrases;
    private readonly int phraseCount;

    /// <param name="topic">Who has recalled all of it begins anew.</param>
    /// <param name="phrases">Those that can be played. Marks of others are neither counted nor lost.</param>
    /// <param name="most">Only so many are asked, the last of the topic; 0 for all.</param>
    public RecallList(IActivityKey topic, IReadOnlyList<string> phrases, int most)
    {
        phraseCount = phrases.Count;
        recallPhrases = [.. phrases.Except(UserAnswersManager.GetRecalledPhrases(topic.Language, topic.ActivityType, topic.TopicLongCode))];
        if (recallPhrases.Count == 0)
        {
            ClearMarks(topic);
            recallPhrases.AddRange(phrases);
        }
        else if (most > 0)
        {
            recallPhrases = [.. recallPhrases.TakeLast(most)];
        }
        recallPhrases.Shuffle();
    }

    public string Current => recallPhrases[0];

    /// <summary>Phrases to come, with the present one.</summary>
    public int Count => recallPhrases.Count;

    public int Recalled => phraseCount - Count;

    public float Score => (float)Recalled / phraseCount;

    public static void ClearMarks(IActivityKey topic) =>
        UserAnswersManager.ClearRecalledPhrases(topic.Language, topic.ActivityType, topic.TopicLongCode);

    /// <summary>The present phrase is done, or comes again later. Another one follows, where there is one.</summary>
    public void Mark(bool isRecalled)
    {
        var marked = Current;
        if (isRecalled) recallPhrases.RemoveAt(0);
        while (Count > 1 && Current == marked) recallPhrases.Shuffle();
    }
}
