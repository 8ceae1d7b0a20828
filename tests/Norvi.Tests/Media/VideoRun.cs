using Norvi.app.video;
using Norvi.Engine;
using Norvi.Tests.Hosting;

namespace Norvi.Tests.Media;

/// <summary>A run with one video on its screen. It notes the numbers that are seen, and the answers that sections get.</summary>
internal sealed class VideoRun : TestRun
{
    public VideoRun(string? file) : base(320, 200)
    {
        Scene.Root.Children.Add(new SceneObject("card")
        {
            Components = { Video, new Watcher(this) },
            Children = { new SceneObject("picture") { Components = { Picture } } },
        });
        Video.Rect.Stretch();
        Picture.Rect.Stretch();
        Video.Filename = file;
    }

    public VideoController Video { get; } = new();

    public Image Picture { get; } = new();

    /// <summary>The numbers that were on screen at the end of a frame, each once.</summary>
    public List<int> Seen { get; } = [];

    public List<string> Answers { get; } = [];

    /// <summary>Queues a section whose answers read "a done", "a interrupted" or "a failed".</summary>
    public void Play(string name, float start, float end, Action? then = null, bool mute = false) =>
        Video.QueuePlayClip(start, end, mute, interrupted =>
        {
            Answers.Add($"{name} {(!interrupted ? "done" : Video.Failed ? "failed" : "interrupted")}");
            then?.Invoke();
        });

    public void UntilReady() => Until(() => Video.Ready);

    private sealed class Watcher(VideoRun run) : Component
    {
        private bool isLooking;

        protected override async void OnUpdate()
        {
            if (isLooking) return;
            isLooking = true;
            await Frame.Next;
            isLooking = false;
            var number = NumberedVideo.Shown(run.Picture);
            if (number >= 0 && run.Seen.LastOrDefault(-1) != number) run.Seen.Add(number);
        }
    }
}
