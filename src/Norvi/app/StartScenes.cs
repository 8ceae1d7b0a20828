namespace Norvi.app.system;

/// <summary>What the window can open with, by name: the application, or a scene that shows a part of it alone (--scene=NAME).</summary>
public static class StartScenes
{
    private const string Application = "norvi";

    private static readonly Dictionary<string, Action> Known = new(StringComparer.OrdinalIgnoreCase)
    {
        [Application] = ApplicationScene.Open,
        ["drawing"] = DrawingScene.Open,
        ["controls"] = ControlsScene.Open,
        ["frame"] = FrameScene.Open,
        ["widgets"] = WidgetsScene.Open,
        ["games"] = GamesScene.Open,
        ["score"] = ScoreScene.Open,
        ["DebugAbout"] = () => ApplicationScene.Open(whenHome: DebugAbout.Show),
        ["PhraseSearchDemo"] = PhraseSearchScene.Open,
        [nameof(VideoPhraseTool)] = ReviewScenes.OpenPhraseTool,
        [nameof(VideoTest)] = ReviewScenes.OpenVideoTest,
    };

    public static IReadOnlyCollection<string> Names => Known.Keys;

    /// <summary>What is wrong with the name, for whoever typed it; null when there is such a scene.</summary>
    public static string? Refusal(string? name) =>
        Known.ContainsKey(name ?? Application) ? null : $"There is no scene \"{name}\"; there are {string.Join(", ", Names)}.";

    /// <summary>Builds the scene of this name, or the application when there is no name.</summary>
    public static void Open(string? name) => Known[name ?? Application]();
}
