namespace Norvi.app.system;

/// <summary>The application, which goes straight into a game: --game, --topic and --language say which.</summary>
internal static class GamesScene
{
    public static void Open() => ApplicationScene.Open(whenHome: () =>
    {
        var game = Launch.Option("game", GameType.EasyGame);
        var code = Launch.Option("topic") ?? (GameTypeUtility.IsVideoGame(game) ? "travellingvideo" : "fooddrink");
        var topic = new TopicContext(GameTypeUtility.GetActivityType(game), code, Launch.Option("language", Language.Chinese_Mandarin));
        GameUtility.SwitchToGame(game, topic).RunWithoutAwait();
    });
}
