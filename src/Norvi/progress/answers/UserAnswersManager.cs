/*
 * Answers the games' questions about a topic's phrases and records each new answer. The queries go
 * through Answers[language][activityType] to TryGetTopicAnswers, so asking may make the language
 * and activity records, but not the topic's. New answers and marks start at Answers.GetTopic, and
 * the topic's Set methods then mark it as new for the next upload. AnswerGivenEventHandler is
 * registered when the Synchronisation object is constructed.
 */
namespace Norvi.app.user;

/// <summary>Remembers how the learner has answered each phrase. Games ask it which phrases to choose, and where to go on.</summary>
public static partial class UserAnswersManager
{
    /// <summary>
    /// A copy of the counts, empty for a topic without a record. A phrase that has only marks or
    /// wrong answers is in it with 0.
    /// </summary>
    public static Dictionary<string, int> GetRightAnswerPhraseCounts(Language language, eActivityType activityType, string topicCode) =>
        PhrasesOf(language, activityType, topicCode).ToDictionary(phrase => phrase.Key, phrase => phrase.Value.NumTimesRight);

    public static Dictionary<string, int> GetWrongAnswerPhraseCounts(Language language, eActivityType activityType, string topicCode) =>
        PhrasesOf(language, activityType, topicCode).ToDictionary(phrase => phrase.Key, phrase => phrase.Value.NumTimesWrong);

    /// <summary>
    /// Evaluated during enumeration, on the live records; adding a phrase to the topic meanwhile
    /// makes it throw.
    /// </summary>
    public static IEnumerable<string> GetPracticedPhrases(Language language, eActivityType activityType, string topicCode) =>
        PhrasesOf(language, activityType, topicCode).Where(phrase => phrase.Value.Practiced).Select(phrase => phrase.Key);

    public static IEnumerable<string> GetRecalledPhrases(Language language, eActivityType activityType, string topicCode) =>
        PhrasesOf(language, activityType, topicCode).Where(phrase => phrase.Value.Recalled).Select(phrase => phrase.Key);

    /// <summary>True also for a topic without phrases, but not for one that was never played.</summary>
    public static bool AllPhrasesRecalled(Language language, eActivityType activityType, string topicCode) =>
        Answers[language][activityType].TryGetTopicAnswers(topicCode, out var topic) && topic.Phrases.Values.All(phrase => phrase.Recalled);

    /// <summary>Lets the learner recall the topic from the beginning.</summary>
    public static void ClearRecalledPhrases(Language language, eActivityType activityType, string topicCode)
    {
        // Without this check GetTopic would make an empty record, and AllPhrasesRecalled would
        // then be true for a topic that was never played.
        if (!Answers[language][activityType].TryGetTopicAnswers(topicCode, out _)) return;
        // GetTopic may first have to work out which marks count as changed. It skips that once
        // IsNew is set, so it has to come before SetRecalled.
        var topic = Answers.GetTopic(new ActivityKey(language, activityType, topicCode));
        foreach (var phraseKey in topic.Phrases.Keys) topic.SetRecalled(phraseKey, false);
        Store.SaveInBackground().RunWithoutAwait();
    }

    /// <summary>Forgets the answers to phrases that the topic does not have any more.</summary>
    public static void CleanUserAnswerData(Language language, eActivityType activityType, string topicCode, List<string> phraseKeys)
    {
        if (!Answers[language][activityType].TryGetTopicAnswers(topicCode, out var topic)) return;
        // ToArray finishes reading the keys before the first removal, as Except is lazy.
        foreach (var phraseKey in topic.Phrases.Keys.Except(phraseKeys).ToArray()) topic.RemovePhrase(phraseKey);
    }

    public static IEnumerable<UserTopicAnswerData> GetAllTopicAnwerData(Language language, eActivityType activityType) =>
        Answers[language][activityType].Topics.Values;

    private static IEnumerable<KeyValuePair<string, UserPhraseAnswerData>> PhrasesOf(
        Language language, eActivityType activityType, string topicCode) =>
        Answers[language][activityType].TryGetTopicAnswers(topicCode, out var topic) ? topic.Phrases : [];

    private static void AnswerGivenEventHandler(AnswerGivenEvent answer)
    {
        var topic = Answers.GetTopic(answer);
        Store.MarkAsChanged();
        switch (answer.GameTypeID)
        {
            // Practice only sets or clears the mark; the counts stay as they are.
            case var game when GameTypeUtility.IsPractice(game):
                topic.SetPracticed(answer.PhraseKey, answer.Correct);
                break;
            case GameType.RecallGame or GameType.RecallVideoGame:
                topic.SetRecalled(answer.PhraseKey, answer.Correct);
                topic.SetAnswer(answer.PhraseKey, answer.Correct);
                break;
            default:
                if (answer.Recording) return;
                topic.SetAnswer(answer.PhraseKey, answer.Correct);
                // When A is answered correctly and B was missed, A gets one more right and B one
                // more wrong. The return skips the save below; SyncUserAnswers stores these counts
                // when the game ends.
                if (answer.MissedPhraseKey is { } missed) topic.SetAnswer(missed, correct: false);
                return;
        }
        // The learner sees the mark, and these games may be left hours later, or never.
        Store.SaveInBackground().RunWithoutAwait();
    }
}
