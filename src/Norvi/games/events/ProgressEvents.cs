namespace Norvi.app.events.game;

/// <summary>The learner has answered a phrase. It can stand wherever a topic is named.</summary>
public sealed class AnswerGivenEvent(
    Language language,
    eActivityType activityType,
    string topicLongCode,
    GameType gameTypeID,
    string phraseKey,
    bool correct,
    bool recording) : QueuedEvent, IActivityKey
{
    public AnswerGivenEvent(
        Language language,
        eActivityType activityType,
        string topicLongCode,
        GameType gameTypeID,
        string phraseKey,
        bool correct,
        bool recording,
        float currentScore)
        : this(language, activityType, topicLongCode, gameTypeID, phraseKey, correct, recording) =>
        CurrentScore = currentScore;

    public Language Language { get; } = language;
    public eActivityType ActivityType { get; } = activityType;
    public string TopicLongCode { get; } = topicLongCode;
    public GameType GameTypeID { get; } = gameTypeID;

    /// <summary>The phrase that was answered; in games with cards that of the card that was picked.</summary>
    public string PhraseKey { get; } = phraseKey;

    /// <summary>The phrase that was asked for, when a card of another one was picked: neither is known.</summary>
    public string? MissedPhraseKey { get; init; }

    public bool Correct { get; } = correct;

    /// <summary>The answer is about a recording of the learner's own voice.</summary>
    public bool Recording { get; } = recording;

    /// <summary>The score that the game has reached, where it tells.</summary>
    public float? CurrentScore { get; }

    public override string ToString() => "[AnswerGivenEvent]";
}

/// <summary>A game has started.</summary>
public sealed class GameEnteredEvent(IActivityKey activityKey, GameType gameTypeID) : QueuedEvent
{
    public IActivityKey ActivityKey { get; } = activityKey;
    public GameType GameTypeID { get; } = gameTypeID;

    public override string ToString() => StringUtility.FromFormat(
        ("Language ID: {0}", ActivityKey.Language),
        ("Activity Type: {0}", ActivityKey.ActivityType),
        ("Topic Code: {0}", ActivityKey.TopicLongCode),
        ("Game Type ID: {0}", GameTypeID));
}

/// <summary>A game has ended, or the learner has left it.</summary>
public sealed class GameFinishedEvent(IActivityKey activityKey, GameType gameTypeID, bool completed, IScoreSheet scoreSheet)
    : QueuedEvent
{
    public IActivityKey ActivityKey { get; } = activityKey;
    public GameType GameTypeID { get; } = gameTypeID;

    /// <summary>False when the learner left before the end.</summary>
    public bool Completed { get; } = completed;

    public IScoreSheet ScoreSheet { get; } = scoreSheet;

    public override string ToString() => StringUtility.FromFormat(
        ("LanguageID: {0}", ActivityKey.Language),
        ("ActivityType: {0}", ActivityKey.ActivityType),
        ("TopicCode: {0}", ActivityKey.TopicLongCode),
        ("GameTypeID: {0}", GameTypeID),
        ("Completed: {0}", Completed),
        ("Score: {0}", ScoreSheet.Score));
}
