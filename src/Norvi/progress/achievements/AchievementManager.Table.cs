/*
 * Builds the table that ties each achievement to the statistics it watches and the value each has
 * to reach. ResetAchievements empties the dictionary before it calls CreateAchievements, and
 * Reload then puts stored values and completed flags back. Each row goes through the local Add,
 * which makes the achievement and has AddStatAndTarget link it to the live statistics. Those must
 * exist by then, which is why OnCreate calls CreateAchievementStats before it registers for
 * events. Rows hold targets only; the counting is done by the rules that change the statistics.
 */
using static Norvi.app.achievements.AchievementType;
using Stat = Norvi.app.achievements.AchievementStatType;

namespace Norvi.app.achievements;

// Which achievements there are, and what earns each of them.
public sealed partial class AchievementManager
{
    /// <summary>Achievements about particular topics exist only where the catalogue has those.</summary>
    private void CreateAchievements()
    {
        // One snapshot serves the counted targets and every Has check, so all rows agree on the
        // same catalogue. CoreTopicDataReceivedEvent causes a rebuild when the catalogue arrives.
        var topics = TopicManager.Topics.ToArray();

        // Rows with the same statistic are tiers: all seven here share one object, so a value of
        // 250 meets the first three targets at once.
        Add(Answers_Correct_Total_1, 1, Stat.Answers_Correct_Total);
        Add(Answers_Correct_Total_100, 100, Stat.Answers_Correct_Total);
        Add(Answers_Correct_Total_250, 250, Stat.Answers_Correct_Total);
        Add(Answers_Correct_Total_500, 500, Stat.Answers_Correct_Total);
        Add(Answers_Correct_Total_1000, 1000, Stat.Answers_Correct_Total);
        Add(Answers_Correct_Total_1500, 1500, Stat.Answers_Correct_Total);
        Add(Answers_Correct_Total_2000, 2000, Stat.Answers_Correct_Total);
        Add(Answers_Correct_Streak_15, 15, Stat.Answers_Correct_Streak);
        Add(Answers_Correct_Streak_30, 30, Stat.Answers_Correct_Streak);
        Add(Answers_Correct_Streak_50, 50, Stat.Answers_Correct_Streak);
        Add(Answers_Incorrect_Streak_5, 5, Stat.Answers_Incorrect_Streak);
        Add(Answers_Incorrect_Total_Speaking_1, 1, Stat.Answers_Incorrect_Speaking_Total);
        Add(Answers_Incorrect_Total_Recall_5, 5, Stat.Answers_Incorrect_Recall_Total);
        Add(Answers_Recorded_Phrase_Practice_5, 5, Stat.Answers_Recorded_Phrase_Practice_Total);

        Add(Game_Score_100_Total_1, 1, Stat.Game_Score_100_Total);
        Add(Game_Score_80_Speaking_15, 15, Stat.Game_Score_80_Speaking_Total);
        Add(Game_Score_80_Speaking_30, 30, Stat.Game_Score_80_Speaking_Total);
        Add(Game_Score_100_Easy_10, 10, Stat.Game_Score_100_Easy_Total);
        Add(Game_Score_100_Hard_10, 10, Stat.Game_Score_100_Hard_Total);
        Add(Game_Score_100_Memory_40, 40, Stat.Game_Score_100_Memory_Total);
        Add(Game_Score_100_Recall_1, 1, Stat.Game_Score_100_Recall_Total_Distinct);
        Add(Game_Score_100_Recall_10, 10, Stat.Game_Score_100_Recall_Total_Distinct);
        Add(Game_Score_100_Recall_20, 20, Stat.Game_Score_100_Recall_Total_Distinct);
        Add(Game_Score_80_Easy_Distinct_5, 5, Stat.Game_Score_80_Easy_Total_Distinct);
        Add(Game_Score_80_Hard_Distinct_5, 5, Stat.Game_Score_80_Hard_Total_Distinct);
        Add(Game_Score_80_Memory_Distinct_5, 5, Stat.Game_Score_80_Memory_Total_Distinct);
        Add(Game_Score_Under_50, 1, Stat.Game_Score_Under_50_Total);
        Add(Game_Scored_Under_25, 1, Stat.Game_Score_Under_25_Total);
        Add(Game_Incomplete_Total_1, 1, Stat.Game_Incomplete_Total);
        Add(Games_Incomplete_After_Incorrect_5, 5, Stat.Game_Incomplete_After_Incorrect_Total);
        Add(Game_Score_Any_Phrase_Total_Distinct_10, 10, Stat.Game_Score_Any_Phrase_Total_Distinct);

        Add(Topic_Score_100_Total_1, 1, Stat.Topic_Score_100_Total);
        // A quiz has no topic score, and a target of 0 would be reached for good.
        Add(Topic_Score_100_All, Math.Max(1, topics.Count(topic => !topic.IsQuiz)), Stat.Topic_Score_100_Total);
        // Quizzes count in this row and the next, unlike in the one above. With 9 topics, one of
        // them a quiz, the three targets are 8, 4 and 9. The division drops the remainder, so a
        // single topic would give 0 without the lower limit of 1.
        Add(Topics_Attempted_Half, Math.Max(1, topics.Length / 2), Stat.Topics_Attempted_Total);
        Add(Topics_Attempted_All, Math.Max(1, topics.Length), Stat.Topics_Attempted_Total);

        // A row left out here loses no progress: the learner's record keeps the completed flag,
        // and LoadAchievementData restores it once a rebuilt table has the row again.
        if (Has("numbersto20")) Add(Topics_Score_Numbers_100, 100, Stat.Topic_Score_Numbers);
        if (Has("accommodation")) Add(Topic_Score_Accommodation_100, 100, Stat.Topic_Score_Accommodation);
        if (Has("directions")) Add(Topic_Score_Directions_100, 100, Stat.Topic_Score_Directions);
        if (Has("prepositions")) Add(Topic_Score_Prepositions_100, 100, Stat.Topic_Score_Prepositions);
        if (Has("fooddrink")) Add(Topic_Score_Food_And_Drink_100, 100, Stat.Topic_Score_Food_And_Drink);
        if (Has("business")) Add(Topic_Score_Business_100, 100, Stat.Topic_Score_Business);
        if (Has("countries")) Add(Topic_Score_Countries_100, 100, Stat.Topic_Score_Countries);
        if (Has("places")) Add(Topic_Score_Places_100, 100, Stat.Topic_Score_Places);
        if (Has("family")) Add(Topic_Score_Family_100, 100, Stat.Topic_Score_Family);

        // Both topics are required because each has its own statistic, and each statistic gets the
        // full target: 6 and 6, not 6 between them.
        if (Has("travelling") && Has("transport"))
            Add(Topics_Travelling_And_Transport_Activities_Attempted_All, 6,
                Stat.Topic_Travel_Activities_Attempted, Stat.Topic_Transport_Activities_Attempted);
        if (Has("technology") && Has("emergencies"))
            Add(Topic_Technology_And_Emergencies_Activities_Attempted_All, 6,
                Stat.Topic_Technology_Activities_Attempted, Stat.Topic_Emergencies_Activities_Attempted);
        if (Has("doctor") && Has("body"))
            Add(Topic_Doctor_And_Body_Activities_Attempted_All, 6,
                Stat.Topic_Doctor_Activities_Attempted, Stat.Topic_Body_Activities_Attempted);
        if (Has("socialphrases") && Has("shortphrases"))
            Add(Topic_Social_Phrases_And_Phrases_Attempted_All, 6,
                Stat.Topic_Social_Phrases_Activities_Attempted, Stat.Topic_Phrases_Actvities_Attempted);
        if (Has("home") && Has("accommodation"))
            Add(Topic_Home_And_Accommodation_Activities_Attempted_All, 6,
                Stat.Topic_Home_Activities_Attempted, Stat.Topic_Accommodation_Activities_Attempted);

        if (Has("time")) Add(Topic_Games_Score_80_Time_2, 2, Stat.Topic_Games_Score_80_Time_Total);
        if (Has("firstwords")) Add(Topic_Games_Score_80_First_Words_2, 2, Stat.Topic_Games_Score_80_First_Words_Total);
        if (Has("occupations")) Add(Topic_Games_Score_80_Occupations_2, 2, Stat.Topic_Games_Score_80_Occupations_Total);
        // Here one statistic covers both topics, so either is enough for the row to exist. The
        // target stays the same when the catalogue has only one of them.
        if (Has("shopping") || Has("clothes"))
            Add(Topic_Games_Score_80_Shopping_Or_Clothes_4, 4, Stat.Topic_Games_Score_80_Shopping_Or_Clothes_Total);
        if (Has("adjectives") || Has("holiday"))
            Add(Topic_Games_Score_80_Adjectvies_Or_Holiday_4, 4, Stat.Topic_Games_Score_80_Adjectives_Or_Holiday_Total);
        if (Has("illness") || Has("bathroom"))
            Add(Topic_Games_Score_80_Illness_Or_Bathroom_4, 4, Stat.Topic_Games_Score_80_Illness_Or_Bathroom_Total);
        if (Has("leisure") || Has("sports"))
            Add(Topic_Games_Score_80_Leisure_Or_Sport_6, 6, Stat.Topic_Games_Score_80_Leisure_Or_Sport_Total);
        if (Has("outdoors") || Has("animals"))
            Add(Topic_Games_Score_80_Outdoors_Or_Animals_6, 6, Stat.Topic_Games_Score_80_Outdoors_Or_Animals_Total);
        if (Has("kitchen") || Has("cooking"))
            Add(Topic_Games_Score_80_Kitchen_Or_Cooking_6, 6, Stat.Topic_Games_Score_80_Kitchen_Or_Cooking_Total);

        // SyncAchievements trims gameHistory to MAX_HISTORY entries, 15, which equals the highest
        // target here. Consider both before raising either.
        Add(Games_Completed_In_An_Hour_5, 5, Stat.Last_Hour_Games_Total);
        Add(Games_Completed_In_An_Hour_10, 10, Stat.Last_Hour_Games_Total);
        Add(Games_Completed_In_An_Hour_15, 15, Stat.Last_Hour_Games_Total);
        Add(Time_Played_Streak_90, 90, Stat.Time_Played_Minutes_Total);
        // The targets are in minutes: 24 × 60 = 1440 for one day, and three times that, 4320, for
        // three.
        Add(Time_Since_Last_Game_1Day, 1440, Stat.Time_Since_Last_Game_Minutes);
        Add(Time_Since_Last_Game_3_Days, 4320, Stat.Time_Since_Last_Game_Minutes);

        // The match is exact and case-sensitive. A misspelt code raises no error; its achievement
        // is just missing.
        bool Has(string topicCode) => topics.Any(topic => topic.TopicCode == topicCode);

        void Add(AchievementType type, int target, params ReadOnlySpan<Stat> watched)
        {
            // Has to come first, since AddStatAndTarget looks the achievement up by type.
            CreateAchievement(type);
            foreach (var stat in watched) AddStatAndTarget(type, stat, target);
        }
    }

    /// <summary>
    /// Dictionary.Add throws on a type that is already there, so a type may have only one row, and
    /// the dictionary must be cleared before a rebuild. A rebuild makes new objects; references
    /// handed out earlier no longer follow the table.
    /// </summary>
    private void CreateAchievement(AchievementType type) => achievements.Add(type, new Achievement(type));

    /// <summary>
    /// Passes on the shared statistic itself, not its value, so later changes reach the
    /// achievement. That is also why a reset sets statistics to 0 instead of replacing them.
    /// </summary>
    private void AddStatAndTarget(AchievementType type, Stat statType, int target)
    {
        // An unknown statistic is only logged: the achievement stays in the table without that
        // target, and the remaining rows are still built.
        if (GetAchievementStat(statType) is not { } stat)
            PlatformDebug.VerboseError($"AchievementManager: Trying to add AchievementStat {statType} that does not exist");
        else if (GetAchievement(type) is not { } achievement)
            PlatformDebug.VerboseError($"AchievementManager: Tring to add a stat to AchievementType {type} that does not exist");
        else
            achievement.AddStatAndTarget(stat, target);
    }
}
