namespace Norvi.app.activities.score;

/// <summary>The result of a game, as the score screen shows it. The game fills it.</summary>
public sealed class ScoreLayout(IForcedLayout? gameLayout) : ForcedLayout(gameLayout), IActivityLayout, IActivityKey
{
    /// <summary>The screen is being built for the first time; later only its recap is filled.</summary>
    public bool Init { get; set; }

    public eActivityType ActivityType { get; set; }
    public string TopicLongCode { get; set; } = "";
    public Language Language { get; set; }
    public GameType CurrentGameActivity { get; set; }

    /// <summary>What the game has earned, in order. Null when nobody has asked.</summary>
    public Task<List<Achievement>>? Achievements { get; set; }

    /// <summary>A fraction from 0 to 1.</summary>
    public float Score { get; set; }

    /// <summary>The best score before this game.</summary>
    public float HighScore { get; set; }

    /// <summary>The topic's progress before this game.</summary>
    public float TopicProgress { get; set; }

    /// <summary>The language's progress before this game.</summary>
    public float LanguageProgress { get; set; }

    public int PointScore { get; set; }

    /// <summary>Points that the service has given for this game.</summary>
    public Task<int> RedeemedPoints { get; set; } = Task.FromResult(0);

    /// <summary>The learner's points before this game.</summary>
    public Task<int> PreviousPointBalance { get; set; } = Task.FromResult(0);

    /// <summary>The recording that praises the learner; null when the topic has none.</summary>
    public string? WellDoneAudioKey { get; set; }

    public void Initialise(ActivityPage.ePage page) { }
}
