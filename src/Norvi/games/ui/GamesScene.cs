using System.Collections;
using Norvi.app.activities;
using Norvi.app.activities.browse;
using Norvi.app.activities.game;
using Norvi.app.system;
using Norvi.util.tasks;

namespace Norvi.app.ui;

/// <summary>The application, which goes straight into a game: --game, --topic and --language say which.</summary>
internal static class GamesScene
{
    public static void Open() => OpenApplication(() => GameUtility.SwitchToGame(
        Option("game", GameType.EasyGame),
        new TopicContext(eActivityType.va, Launch.Option("topic") ?? "fooddrink", Option("language", Language.Chinese_Mandarin))).RunWithoutAwait());

    /// <summary>Starts the application, and goes on from its home screen.</summary>
    internal static void OpenApplication(Action whenStarted)
    {
        ApplicationScene.Open();
        Routines.Run(Wait());

        IEnumerator Wait()
        {
            while (ActivityManager.CurrentActivity is not BrowseActivity || LayoutManager.IsLoading) yield return null;
            whenStarted();
        }
    }

    private static T Option<T>(string name, T otherwise) where T : struct, Enum =>
        Enum.TryParse<T>(Launch.Option(name), ignoreCase: true, out var value) ? value : otherwise;
}
