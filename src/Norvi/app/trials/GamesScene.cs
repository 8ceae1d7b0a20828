using Norvi.app.activities.game;
using Norvi.app.system;
using Norvi.util.tasks;

namespace Norvi.app.ui;

/// <summary>The application, which goes straight into a game: --game, --topic and --language say which.</summary>
internal static class GamesScene
{
    public static void Open() => ApplicationScene.Open(whenHome: () =>
    {
        var topic = new TopicContext(eActivityType.va, Launch.Option("topic") ?? "fooddrink", Option("language", Language.Chinese_Mandarin));
        GameUtility.SwitchToGame(Option("game", GameType.EasyGame), topic).RunWithoutAwait();
    });

    private static T Option<T>(string name, T otherwise) where T : struct, Enum =>
        Enum.TryParse<T>(Launch.Option(name), ignoreCase: true, out var value) ? value : otherwise;
}
