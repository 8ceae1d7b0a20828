/*
 * Builds the numbers that achievements compare with their targets. CreateAchievementStats has to
 * run once per manager before any rule can act: for each statistic it puts an entry in stats and a
 * rule in one of three tables, chosen by the event that drives it. Some rules add to the value
 * they find, so their result depends on every event seen before; others work the value out anew
 * from the stored scores and answers, from gameHistory or from the clock. One game-end rule also
 * reads a streak that the answer rules keep, so both groups share the same stats.
 */
using static Norvi.app.achievements.AchievementStatType;

namespace Norvi.app.achievements;

// The statistics, each with the rule that moves it: after an answer, at the end of a game, or after a minute of play.
public sealed partial class AchievementManager
{
    /// <summary>
    /// Scores run on a scale where 1 is full marks, and both limits are inclusive: a score of
    /// exactly 0.8 is good.
    /// </summary>
    private const float Good = 0.8f;
    private const float Perfect = 1;

    /// <summary>
    /// The key is the statistic that the rule changes. Each type goes into one of the three tables
    /// only, because a type can be added just once.
    /// </summary>
    private readonly OrderedDictionary<AchievementStatType, AnswerGivenDelegate> answerGivenDelegates = [];
    private readonly OrderedDictionary<AchievementStatType, GameFinishedDelegate> gameFinishedDelegates = [];
    private readonly OrderedDictionary<AchievementStatType, TimePassedDelegate> timePassedDelegates = [];

    /// <summary>
    /// A rule returns nothing: it changes the statistic that it is handed, or leaves it alone when
    /// the event does not concern it.
    /// </summary>
    private delegate void AnswerGivenDelegate(AnswerGivenEvent answer, AchievementStat stat);

    private delegate void GameFinishedDelegate(GameFinishedEvent game, AchievementStat stat);

    private delegate void TimePassedDelegate(int minutes, AchievementStat stat);

    /// <summary>
    /// A game that was left early does not count, whatever its score was by then.
    /// </summary>
    private static bool Reached(GameFinishedEvent game, GameType type, float score) =>
        game.Completed && game.GameTypeID == type && game.ScoreSheet.Score >= score;

    /// <summary>Practices and recall are meant to be left at any time, and have no score to fail by.</summary>
    private static bool CanBeFailed(GameFinishedEvent game) =>
        game.GameTypeID is not (GameType.RecallGame or GameType.RecallVideoGame) && !GameTypeUtility.IsPractice(game.GameTypeID);

    private static bool WasQuit(GameFinishedEvent game) => CanBeFailed(game) && !game.Completed;

    /// <summary>
    /// The fraction is cut off, not rounded: 0.999 gives 99, so only full marks reach 100.
    /// </summary>
    private static int Percent(float score) => (int)(score * 100);

    /// <summary>
    /// The topic of the key plays no part: every topic of its language and activity type counts
    /// once, as soon as one of its phrases was practised.
    /// </summary>
    private static int CountPractisedTopics(IActivityKey key) => UserAnswersManager.GetAllTopicAnwerData(key.Language, key.ActivityType)
        .Count(topic => topic.Phrases.Values.Any(phrase => phrase.Practiced));

    /// <summary>Practice stores no score, and is one of a topic's activities all the same.</summary>
    private static int CountActivities(IActivityKey key) => UserScoresManager.GetGameScoreCount(key)
        + (UserAnswersManager.GetPracticedPhrases(key.Language, key.ActivityType, key.TopicLongCode).Any() ? 1 : 0);

    /// <summary>
    /// A second call on the same manager would throw, as the rule tables refuse a key that they
    /// already hold.
    /// </summary>
    private void CreateAchievementStats()
    {
        CreateAnswerStats();
        CreateGameStats();
        CreateTopicStats();
        CreateTimeStats();
    }

    private void CreateAnswerStats()
    {
        CountAnswers(Answers_Correct_Total, answer => answer is { Recording: false, Correct: true });
        CountStreak(Answers_Correct_Streak, correct: true);
        CountAnswers(Answers_Incorrect_Total, answer => answer is { Recording: false, Correct: false });
        CountStreak(Answers_Incorrect_Streak, correct: false);
        CountAnswers(Answers_Recorded_Phrase_Practice_Total, answer => answer is { Recording: true, GameTypeID: GameType.PhrasePractice });
        CountAnswers(Answers_Incorrect_Speaking_Total, answer => answer is { Recording: false, Correct: false, GameTypeID: GameType.SpeakingGame });
        // Recall answers are matched as recordings, so a wrong one counts here but enters neither
        // the total of incorrect answers nor the streaks.
        CountAnswers(Answers_Incorrect_Recall_Total, answer => answer is { Recording: true, Correct: false, GameTypeID: GameType.RecallGame });

        void CountAnswers(AchievementStatType type, Func<AnswerGivenEvent, bool> counts) =>
            answerGivenDelegates.Add(CreateStat(type), (answer, stat) => stat.Value += counts(answer) ? 1 : 0);

        // A recording neither lengthens nor breaks a streak. Right, right, recording, right makes
        // a correct streak of 3; a wrong answer then sets it to 0 and starts the incorrect streak
        // at 1.
        void CountStreak(AchievementStatType type, bool correct) => answerGivenDelegates.Add(CreateStat(type), (answer, stat) =>
        {
            if (!answer.Recording) stat.Value = answer.Correct == correct ? stat.Value + 1 : 0;
        });
    }

    private void CreateGameStats()
    {
        // Overwritten at every game end, so it tells of the latest game only; one left early gives
        // 0.
        AtGameEnd(Game_Score_Previous, (game, stat) => stat.Value = game.Completed ? Percent(game.ScoreSheet.Score) : 0);
        CountGames(Game_Incomplete_Total, WasQuit);
        // Quitting adds one and completing resets, while practices and recall pass by unnoticed:
        // quit, quit, practice, quit makes 3.
        AtGameEnd(Game_Incomplete_Streak, (game, stat) =>
        {
            if (CanBeFailed(game)) stat.Value = game.Completed ? 0 : stat.Value + 1;
        });
        // The streak is above 0 when the latest answer that was no recording was wrong. It is
        // looked up when the rule runs, by which time CreateAnswerStats must have created it.
        CountGames(Game_Incomplete_After_Incorrect_Total, game => WasQuit(game) && stats[Answers_Incorrect_Streak].Value != 0);
        CountGames(Game_Score_100_Total, game => game.ScoreSheet.Score >= Perfect);
        CountGames(Game_Score_80_Easy_Total, game => Reached(game, GameType.EasyGame, Good));
        CountGames(Game_Score_100_Easy_Total, game => Reached(game, GameType.EasyGame, Perfect));
        CountGames(Game_Score_80_Hard_Total, game => Reached(game, GameType.HardGame, Good));
        CountGames(Game_Score_100_Hard_Total, game => Reached(game, GameType.HardGame, Perfect));
        CountGames(Game_Score_80_Speaking_Total, game => Reached(game, GameType.SpeakingGame, Good));
        CountGames(Game_Score_80_Memory_Total, game => Reached(game, GameType.MemoryGame, Good));
        CountGames(Game_Score_100_Memory_Total, game => Reached(game, GameType.MemoryGame, Perfect));
        // The limits are exclusive and the two totals overlap: 0.2 counts in both, 0.3 in this one
        // only, and 0.5 in neither.
        CountGames(Game_Score_Under_50_Total, game => game.Completed && CanBeFailed(game) && game.ScoreSheet.Score < 0.5f);
        CountGames(Game_Score_Under_25_Total, game => game.Completed && CanBeFailed(game) && game.ScoreSheet.Score < 0.25f);
        CountTopics(Game_Score_80_Easy_Total_Distinct, GameType.EasyGame, Good);
        CountTopics(Game_Score_80_Hard_Total_Distinct, GameType.HardGame, Good);
        CountTopics(Game_Score_80_Memory_Total_Distinct, GameType.MemoryGame, Good);
        CountTopics(Game_Score_100_Recall_Total_Distinct, GameType.RecallGame, Perfect);
        // Completion is not asked for, since a phrase practice may be left at any time.
        Raise(Game_Score_Any_Phrase_Total_Distinct, game => game.GameTypeID == GameType.PhrasePractice, CountPractisedTopics);

        // Counts the stored scores of the whole language instead of adding one per game, so
        // playing the same topic well twice does not count it twice. The game just ended matters
        // only if its score is stored before the rule runs.
        void CountTopics(AchievementStatType type, GameType gameType, float least) => Raise(
            type,
            game => game.Completed && game.GameTypeID == gameType,
            key => UserScoresManager.GetGameTypeScoresForLanguage(key.Language, gameType).Count(score => score >= least));
    }

    private void CreateTopicStats()
    {
        Raise(Topics_Attempted_Total, _ => true, key => UserScoresManager.GetLanguageTopicsAttempted(key.Language));
        Raise(
            Topic_Score_100_Total,
            game => game.Completed,
            key => UserScoresManager.GetAllTopicScoresForLanguage(key.Language).Count(score => score >= Perfect));

        // The topic codes are compared exactly, including case, with TopicLongCode. A code that
        // matches no topic raises no error; its statistic just never moves.
        FollowScore(Topic_Score_Numbers, "numbersto20");
        FollowScore(Topic_Score_Accommodation, "accommodation");
        FollowScore(Topic_Score_Directions, "directions");
        FollowScore(Topic_Score_Prepositions, "prepositions");
        FollowScore(Topic_Score_Food_And_Drink, "fooddrink");
        FollowScore(Topic_Score_Business, "business");
        FollowScore(Topic_Score_Countries, "countries");
        FollowScore(Topic_Score_Places, "places");
        FollowScore(Topic_Score_Family, "family");

        CountGoodGames(Topic_Games_Score_80_Time_Total, "time");
        CountGoodGames(Topic_Games_Score_80_First_Words_Total, "firstwords");
        CountGoodGames(Topic_Games_Score_80_Occupations_Total, "occupations");
        CountGoodGames(Topic_Games_Score_80_Shopping_Or_Clothes_Total, "shopping", "clothes");
        CountGoodGames(Topic_Games_Score_80_Adjectives_Or_Holiday_Total, "adjectives", "holiday");
        CountGoodGames(Topic_Games_Score_80_Illness_Or_Bathroom_Total, "illness", "bathroom");
        CountGoodGames(Topic_Games_Score_80_Leisure_Or_Sport_Total, "leisure", "sports");
        CountGoodGames(Topic_Games_Score_80_Outdoors_Or_Animals_Total, "outdoors", "animals");
        CountGoodGames(Topic_Games_Score_80_Kitchen_Or_Cooking_Total, "kitchen", "cooking");

        FollowActivities(Topic_Travel_Activities_Attempted, "travelling");
        FollowActivities(Topic_Transport_Activities_Attempted, "transport");
        FollowActivities(Topic_Technology_Activities_Attempted, "technology");
        FollowActivities(Topic_Emergencies_Activities_Attempted, "emergencies");
        FollowActivities(Topic_Doctor_Activities_Attempted, "doctor");
        FollowActivities(Topic_Body_Activities_Attempted, "body");
        FollowActivities(Topic_Social_Phrases_Activities_Attempted, "socialphrases", whenCompleted: false);
        FollowActivities(Topic_Phrases_Actvities_Attempted, "shortphrases");
        FollowActivities(Topic_Home_Activities_Attempted, "home", whenCompleted: false);
        FollowActivities(Topic_Accommodation_Activities_Attempted, "accommodation", whenCompleted: false);

        void FollowScore(AchievementStatType type, string topic) => Raise(
            type, game => game.Completed && game.ActivityKey.TopicLongCode == topic, key => Percent(UserScoresManager.GetTopicScore(key)));

        // Adds one for each good game in any of the named topics, so repeats count: two good games
        // on "shopping" and one on "clothes" make 3.
        void CountGoodGames(AchievementStatType type, params string[] topics) =>
            CountGames(type, game => game.Completed && game.ScoreSheet.Score >= Good && topics.Contains(game.ActivityKey.TopicLongCode));

        // The value is replaced, not added to: three stored scores and some practised phrases give
        // 4. With whenCompleted false, only a game that was left early refreshes it; a completed
        // one leaves the old value.
        void FollowActivities(AchievementStatType type, string topic, bool whenCompleted = true) => AtGameEnd(type, (game, stat) =>
        {
            if (game.Completed == whenCompleted && game.ActivityKey.TopicLongCode == topic) stat.Value = CountActivities(game.ActivityKey);
        });
    }

    private void CreateTimeStats()
    {
        AtGameEnd(Last_Hour_Games_Total, (_, stat) => stat.Value = gameHistory.Count(ended => Clock.UtcNow - ended < TimeSpan.FromHours(1)));
        EachMinute(Time_Played_Minutes_Total, (minutes, stat) => stat.Value += minutes);
        // Taken from the clock, not summed from the minutes passed in. The division drops the
        // rest: 119 seconds give 1.
        EachMinute(Time_Played_Minutes_Streak, (_, stat) => stat.Value = (int)Clock.Elapsed / SecondsPerMinute);
        EachMinute(
            Time_Since_Last_Game_Minutes,
            (_, stat) => stat.Value = gameHistory.Count > 1 ? (int)(Clock.UtcNow - gameHistory[^1]).TotalMinutes : 0);

        void EachMinute(AchievementStatType type, TimePassedDelegate rule) => timePassedDelegates.Add(CreateStat(type), rule);
    }

    private void AtGameEnd(AchievementStatType type, GameFinishedDelegate rule) => gameFinishedDelegates.Add(CreateStat(type), rule);

    private void CountGames(AchievementStatType type, Func<GameFinishedEvent, bool> counts) =>
        AtGameEnd(type, (game, stat) => stat.Value += counts(game) ? 1 : 0);

    /// <summary>
    /// The condition is tested first, so the stored scores and answers are not searched for games
    /// that don't matter to the statistic.
    /// </summary>
    private void Raise(AchievementStatType type, Func<GameFinishedEvent, bool> applies, Func<IActivityKey, int> value) =>
        AtGameEnd(type, (game, stat) =>
        {
            if (applies(game)) stat.RaiseTo(value(game.ActivityKey));
        });

    /// <summary>
    /// Handing the type back lets callers nest this call in the Add of a rule table. Arguments are
    /// evaluated first, so the statistic exists before its rule is entered.
    /// </summary>
    private AchievementStatType CreateStat(AchievementStatType type)
    {
        stats.Add(type, new AchievementStat(type));
        return type;
    }
}
