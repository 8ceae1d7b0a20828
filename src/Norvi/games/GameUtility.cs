/*
 * Starts a game from its GameType. The table Games maps a type to a delegate that builds the
 * game's layout and lets ActivityManager switch to its activity. SwitchToGame finds the delegate,
 * works out the language pair and whether the topic teaches letters, and passes these on with the
 * topic and an optional forced layout.
 */
namespace Norvi.app.activities.game;

/// <summary>Starts games.</summary>
public static class GameUtility
{
    private delegate Task Start(IGameContext gameContext, IForcedLayout? forcedLayout, IActivityContext context);

    /// <summary>
    /// SwitchToActivity takes activity and layout as type arguments, so they have to be written out
    /// for each game; `new(game, forced)` creates the layout named there. A type without an entry
    /// can't be started. EasyVideoGame and HardVideoGame share VideoGameLayout and differ only in
    /// their activity.
    /// </summary>
    private static readonly Dictionary<GameType, Start> Games = new()
    {
        [GameType.PhrasePractice] = (game, forced, context) =>
            ActivityManager.SwitchToActivity<PhrasePracticeActivity, PhrasePracticeLayout>(new(game, forced), context),
        [GameType.PhrasePracticeVideo] = (game, forced, context) =>
            ActivityManager.SwitchToActivity<PhrasePracticeVideoActivity, PhrasePracticeVideoLayout>(new(game, forced), context),
        [GameType.DialoguePracticeVideo] = (game, forced, context) =>
            ActivityManager.SwitchToActivity<DialoguePracticeVideoActivity, DialoguePracticeVideoLayout>(new(game, forced), context),
        [GameType.EasyGame] = (game, forced, context) =>
            ActivityManager.SwitchToActivity<EasyGameActivity, EasyGameLayout>(new(game, forced), context),
        [GameType.SpeakingGame] = (game, forced, context) =>
            ActivityManager.SwitchToActivity<SpeakingGameActivity, SpeakingGameLayout>(new(game, forced), context),
        [GameType.RecallGame] = (game, forced, context) =>
            ActivityManager.SwitchToActivity<RecallGameActivity, RecallGameLayout>(new(game, forced), context),
        [GameType.HardGame] = (game, forced, context) =>
            ActivityManager.SwitchToActivity<HardGameActivity, HardGameLayout>(new(game, forced), context),
        [GameType.MemoryGame] = (game, forced, context) =>
            ActivityManager.SwitchToActivity<MemoryGameActivity, MemoryGameLayout>(new(game, forced), context),
        [GameType.QuizGame] = (game, forced, context) =>
            ActivityManager.SwitchToActivity<QuizGameActivity, QuizGameLayout>(new(game, forced), context),
        [GameType.EasyVideoGame] = (game, forced, context) =>
            ActivityManager.SwitchToActivity<EasyVideoGameActivity, VideoGameLayout>(new(game, forced), context),
        [GameType.HardVideoGame] = (game, forced, context) =>
            ActivityManager.SwitchToActivity<HardVideoGameActivity, VideoGameLayout>(new(game, forced), context),
        [GameType.RecallVideoGame] = (game, forced, context) =>
            ActivityManager.SwitchToActivity<RecallVideoGameActivity, RecallVideoGameLayout>(new(game, forced), context),
    };

    public static Task SwitchToGame(GameType gameType, IActivityContext context) => SwitchToGame(gameType, context, null);

    /// <summary>Switches to a new game. One that does not exist is logged, and the learner stays where they are.</summary>
    /// <param name="gameType">The game to play.</param>
    /// <param name="context">The topic to play it with.</param>
    /// <param name="forcedLayout">The state of the screen that asks, when "back" shall lead where it leads from there.</param>
    public static Task SwitchToGame(GameType gameType, IActivityContext context, IForcedLayout? forcedLayout)
    {
        SystemManager.Instance.ReportTiming($"ActivityManager.SwitchToGame: GameType : {gameType}, context : {context}");
        // The lookup comes before the canvas is touched, so an unknown type changes nothing on
        // screen. The caller gets a completed task and can't tell from it that no game was
        // started.
        if (!Games.TryGetValue(gameType, out var start))
        {
            Log.Error("GameType not defined");
            return Task.CompletedTask;
        }
        // The flag is read from the `va` topic with the same code, even when the game is played
        // with another activity type. If there is no such topic, it is false.
        var isAlphabet = TopicManager.GetTopic(context.TopicLongCode, eActivityType.va)?.IsAlphabetTopic == true;
        // The interface language is read now and becomes the Source of this game's context.
        var gameContext = GameContext.GetContext(GUILang.CurrentLanguage, context.Language, isAlphabet);
        LayoutManager.CoreLayout?.EnableActivityCanvasLayout(true);
        // The task of the switch is handed on, so a failure in it shows only to a caller that
        // awaits it.
        return start(gameContext, forcedLayout, context);
    }
}
