/// <summary>What the program knows of each game.</summary>
public static class GameTypeUtility
{
    /// <summary>A row a game, in the order of the menu, which is also that in which the games of a topic follow each other.</summary>
    private static readonly Facts[] Games =
    [
        new(GameType.PhrasePractice, eActivityType.va) { IsPractice = true, NeedsMicrophone = true },
        new(GameType.EasyGame, eActivityType.va) { Points = 30, Rounds = 10 },
        new(GameType.SpeakingGame, eActivityType.va) { Points = 60, Rounds = 5, NeedsMicrophone = true },
        new(GameType.HardGame, eActivityType.va) { Points = 50, Rounds = 5 },
        new(GameType.MemoryGame, eActivityType.va) { Points = 100, Rounds = 10 },
        new(GameType.RecallGame, eActivityType.va) { Points = 90, NeedsMicrophone = true },

        new(GameType.PhrasePracticeVideo, eActivityType.vpa) { IsPractice = true, NeedsMicrophone = true },
        new(GameType.DialoguePracticeVideo, eActivityType.vpa) { IsPractice = true, NeedsMicrophone = true },
        new(GameType.EasyVideoGame, eActivityType.vpa) { Points = 30, Rounds = 10, NeedsMicrophone = true },
        new(GameType.HardVideoGame, eActivityType.vpa) { Points = 50, Rounds = 10, NeedsMicrophone = true },
        new(GameType.RecallVideoGame, eActivityType.vpa) { Points = 90, NeedsMicrophone = true },

        new(GameType.QuizGame, eActivityType.va) { IsQuiz = true, Points = GameScoreUtility.MAX_QUIZ_SCORE, Rounds = 10 },
    ];

    public static eActivityType GetActivityType(GameType gameType) => Of(gameType)?.ActivityType ?? eActivityType.va;

    public static bool IsQuiz(GameType gameType) => Of(gameType) is { IsQuiz: true };

    public static bool IsVideoGame(GameType gameType) => GetActivityType(gameType) == eActivityType.vpa;

    public static bool IsPractice(GameType gameType) => Of(gameType) is { IsPractice: true };

    public static bool RequiresMicrophone(GameType gameType) => Of(gameType) is not { NeedsMicrophone: false };

    /// <summary>The points of a perfect game.</summary>
    public static int MostPoints(GameType gameType) => Of(gameType)?.Points ?? 0;

    /// <summary>Rounds of a game, or 0 where their number is not fixed. The debug panel can set another number.</summary>
    public static int RoundCount(GameType gameType)
    {
        var wanted = DebugSettingsManager.EnableDebugPanel ? DebugSettingsManager.Instance!.GetGameRoundCount(gameType) : 0;
        return wanted > 0 ? wanted : Of(gameType)?.Rounds ?? 0;
    }

    /// <summary>The games of a topic, in the order of the menu.</summary>
    public static GameType[] GamesOf(eActivityType activityType, bool isQuiz) =>
        [.. Games.Where(game => game.ActivityType == activityType && game.IsQuiz == isQuiz).Select(game => game.Game)];

    /// <summary>The game that follows in the course of a topic; after the last one the first.</summary>
    public static GameType NextGame(GameType gameType)
    {
        var course = CourseOf(gameType);
        return course[(Array.IndexOf(course, gameType) + 1) % course.Length];
    }

    /// <summary>Whether the course of a topic ends with this game.</summary>
    public static bool IsLastGame(GameType gameType) => CourseOf(gameType)[^1] == gameType;

    private static GameType[] CourseOf(GameType gameType) => Of(gameType) is { } game
        ? GamesOf(game.ActivityType, game.IsQuiz)
        : throw new ArgumentOutOfRangeException(nameof(gameType), gameType, null);

    private static Facts? Of(GameType gameType) => Array.Find(Games, game => game.Game == gameType);

    /// <param name="Game">The game.</param>
    /// <param name="ActivityType">The kind of topic that it is played with.</param>
    private sealed record Facts(GameType Game, eActivityType ActivityType)
    {
        /// <summary>It is played with the topics of the quiz, and with no others.</summary>
        public bool IsQuiz { get; init; }

        /// <summary>It has no end, no score and no points.</summary>
        public bool IsPractice { get; init; }

        /// <summary>What a perfect game earns.</summary>
        public int Points { get; init; }

        /// <summary>0 where their number depends on the topic.</summary>
        public int Rounds { get; init; }

        public bool NeedsMicrophone { get; init; }
    }
}
