using Norvi.app.activities.game;
using Norvi.app.system;
using Norvi.util.tasks;

namespace Norvi.app.ui;

/// <summary>The application, which goes straight into a game: --game, --topic and --language say which.</summary>
internal static class GamesScene
{
    public static void Open() => ApplicationScene.Open(whenHome: () =>
    {
        var game = Option("game", GameType.EasyGame);
        var code = Launch.Option("topic") ?? (GameTypeUtility.IsVideoGame(game) ? "travellingvideo" : "fooddrink");
        var topic = new TopicContext(GameTypeUtility.GetActivityType(game), code, Option("language", Language.Chinese_Mandarin));
        GameUtility.SwitchToGame(game, topic).RunWithoutAwait();
    });

    private static T Option<T>(string name, T otherwise) where T : struct, Enum =>
        Enum.TryParse<T>(Launch.Option(name), ignoreCase: true, out var value) ? value : otherwise;
}
