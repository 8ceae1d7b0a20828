/*
 * Answers each connection on a Unix socket with one JSON snapshot of what the program shows. A
 * background thread takes one asker at a time, posts Look through MainThread and blocks until Look
 * has filled the shared task with a View. StartupHook starts this within the program, and
 * RealWindow.Look is the other end.
 */
using System.Net.Sockets;
using System.Text.Json;
using Norvi.app.activities;
using Norvi.app.ui;
using Norvi.app.video;
using Norvi.Engine;
using Norvi.util.tasks;

namespace Norvi.Walks;

/// <summary>A walk's eyes inside the real program: tells whoever connects what the window shows. It changes nothing.</summary>
internal static class Lookout
{
    /// <summary>Names the socket on which it answers.</summary>
    public const string Variable = "NORVI_LOOKOUT";

    public static void Start(string socket) => new Thread(() => Serve(socket)) { IsBackground = true }.Start();

    private static void Serve(string socket)
    {
        using var listener = new Socket(AddressFamily.Unix, SocketType.Stream, ProtocolType.Unspecified);
        // Bind creates the socket's file and fails when one is there already, so RealWindow
        // deletes it before each start.
        listener.Bind(new UnixDomainSocketEndPoint(socket));
        listener.Listen();
        while (true)
        {
            // Leaving the loop's body closes the connection, which is how the asker, who reads to
            // the end of the stream, knows that the view is complete.
            using var asker = new NetworkStream(listener.Accept(), ownsSocket: true);
            var seen = new TaskCompletionSource<View>();
            MainThread.Post(() => Look(seen).RunWithoutAwait());
            try
            {
                asker.Write(JsonSerializer.SerializeToUtf8Bytes(seen.Task.Result));
            }
            catch (IOException)
            {
                // The walk has stopped waiting.
            }
        }
    }

    private static async Task Look(TaskCompletionSource<View> seen)
    {
        await Frame.Next;
        var shown = Shown(Scene.Root).ToList();
        seen.SetResult(new View(
            ActivityManager.CurrentActivity?.GetType().Name ?? "",
            LayoutManager.IsLoading,
            shown.Exists(item => item.Get<VideoController>()?.RenderTarget?.Sprite is not null),
            Path.GetFileNameWithoutExtension(Scene.Root.FindAll<AudioSource>().FirstOrDefault(IsSpeech)?.Clip!.Name),
            [.. shown.SelectMany(item => item.Components.OfType<Label>()).Select(label => label.Text).Where(text => text.Length > 0)],
            [.. shown.Where(CanBePressed).Select(Describe)]));
    }

    /// <summary>
    /// An inactive or wholly transparent object takes all that lies below it out of the view;
    /// otherwise a parent comes before its children.
    /// </summary>
    private static IEnumerable<SceneObject> Shown(SceneObject item) =>
        !item.ActiveInHierarchy || item.Get<CanvasGroup>() is { IsActive: true, Alpha: 0 } ? [] : item.Children.SelectMany(Shown).Prepend(item);

    /// <summary>
    /// Other sounds may play at the same time, so the clip's name decides. With no such source,
    /// Speaks becomes null.
    /// </summary>
    private static bool IsSpeech(AudioSource source) =>
        source is { IsPlaying: true, Clip.Name: var name } && (name == "Microphone" || name.EndsWith(".mp3", StringComparison.Ordinal));

    private static bool CanBePressed(SceneObject item)
    {
        if (!item.Components.Any(part => part is IPointerClick or IPointerDown && part.IsActive) || item.Get<Selectable>() is { Interactable: false })
            return false;
        var middle = item.Rect.WorldRect.Center;
        // The middle must lie in the window and be hit on the object itself or on something within
        // it, such as its label; what another object covers there is left out.
        return new Rect(default, App.Host.PixelSize).Contains(middle) && Routing.TakesInput(item)
            && Routing.HitTest(middle) is { } hit && (hit == item || hit.IsBelow(item));
    }

    private static Control Describe(SceneObject item)
    {
        var levels = new List<SceneObject>();
        for (var level = item; level is not null; level = level.Parent) levels.Add(level);
        // The order matters: Control.ToString prints the first three names, so the object's own
        // name must lead.
        List<string> names = [.. levels.Select(level => level.Name), .. levels.SelectMany(level => level.Components).Select(part => part.GetType().Name).Distinct()];
        if (item.FindUp<ImageBox>()?.AssociatedPhrase is { Length: > 0 } phrase) names.Add(phrase);
        var middle = item.Rect.WorldRect.Center;
        var text = (item.Find<Label>() ?? item.FindUp<BrowserIcon>()?.Object.Find<Label>())?.Text ?? "";
        // The scene counts Y upwards and the mouse counts it downwards: in a window 800 high, a
        // middle at 100 becomes 700.
        return new Control(names, text, (int)middle.X, (int)(App.Host.PixelSize.Y - middle.Y));
    }
}
