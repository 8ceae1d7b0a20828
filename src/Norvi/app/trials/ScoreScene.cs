using System.Globalization;

namespace Norvi.app.system;

/// <summary>
/// The application, which goes straight to a made-up result: --game, --topic and --language say of what, --score how good it is,
/// --achievements how many it has earned.
/// </summary>
internal static class ScoreScene
{
    public static void Open() => ApplicationScene.Open(whenHome: Show);

    private static void Show()
    {
        var game = Launch.Option("game", GameType.EasyGame);
        var context = new TopicContext(
            GameTypeUtility.GetActivityType(game), Launch.Option("topic") ?? "fooddrink", Launch.Option("language", Language.Chinese_Mandarin));
        ActivityManager.SwitchToActivity<ScoreActivity, ScoreLayout>(MakeUp(game, context), context).RunWithoutAwait();
        // As a game leaves them. The home screen, which had its own, has gone by now.
        ColourSwitcher.SwitchColor(GameHelp.Of(game)!.Color);
        EventQueue.SendEvent(new BackroundPatternUpdatedEvent(context.Language));
        EventQueue.SendEvent(new EnableBackgroundPatternEvent(true));
    }

    private static ScoreLayout MakeUp(GameType game, TopicContext context)
    {
        var score = float.Parse(Launch.Option("score") ?? "0.9", CultureInfo.InvariantCulture);
        var earned = Enum.GetValues<AchievementType>().Take(int.Parse(Launch.Option("achievements") ?? "0", CultureInfo.InvariantCulture));
        return new ScoreLayout(null)
        {
            CurrentGameActivity = game,
            ActivityType = context.ActivityType,
            TopicLongCode = context.TopicLongCode,
            Language = context.Language,
            Score = score,
            PointScore = game.GameScoreToPointScore(score),
            HighScore = 0.7f,
            TopicProgress = 0.5f,
            LanguageProgress = 0.02f,
            WellDoneAudioKey = "wdone",
            Achievements = Task.FromResult(earned.Select(type => new Achievement(type)).ToList()),
        };
    }
}
