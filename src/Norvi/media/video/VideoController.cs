namespace Norvi.app.video;

/// <summary>
/// Plays sections of one video file and shows single pictures of it. Commands wait in a queue until the file is ready. Every section
/// is answered exactly once, whatever becomes of it.
/// </summary>
public sealed partial class VideoController : Component
{
    /// <summary>Callbacks may queue commands that bring callbacks. The frame must end all the same.</summary>
    private const int MostCommandsInAFrame = 100;

    private readonly Queue<(QueuedCommand Run, Section? Section)> commands = new();
    private string? fileName;
    private VideoPlayerBase? videoPlayer;
    private Section? playingClip;
    private bool failed;
    private bool isDestroyed;

    /// <summary>Answers false to stay at the head of the queue.</summary>
    private delegate bool QueuedCommand(VideoPlayerBase player);

    /// <summary>Never raised: a desktop does not take the player away while the program is in the background.</summary>
    public event Action<PlayingClip>? OnApplicationResume { add { } remove { } }

    /// <summary>Where the video is seen. Without one the first picture among the children is taken.</summary>
    public Image? RenderTarget { get; set; }

    /// <summary>The video file, or none. Another one interrupts all sections.</summary>
    public string? Filename
    {
        get => fileName;
        set
        {
            if (fileName == value) return;
            fileName = value;
            CreateVideoPlayer();
        }
    }

    public bool Ready => videoPlayer is { Ready: true };

    public bool Playing => videoPlayer is { Playing: true };

    /// <summary>The file can't be played. It is true when the callbacks that this interrupts run, and until something else is to be played.</summary>
    public bool Failed => failed || videoPlayer is { Error: true };

    /// <summary>Seconds; -1 without a player.</summary>
    public float CurrentTime => videoPlayer?.CurrentTime ?? -1;

    /// <summary>Seconds; -1 without a player.</summary>
    public float Duration => videoPlayer?.Duration ?? -1;

    /// <summary>Goes on from where the video stands.</summary>
    public void QueuePlay() => Queue(player =>
    {
        playingClip?.PlaysAfterSeek = true;
        if (playingClip is not { IsWatched: false }) player.Play();
    });

    /// <summary>A section stays what it is, and ends when it has been played on.</summary>
    public void QueuePause() => Queue(player =>
    {
        playingClip?.PlaysAfterSeek = false;
        player.Pause();
    });

    public void QueueStop() => Queue(player =>
    {
        CancelPlayingClip();
        player.Stop();
    });

    public void QueueMute(bool mute) => Queue(player => player.Mute(mute));

    /// <summary>Plays a section in place of the present one, and rests on its last picture. One without a length is a still.</summary>
    /// <param name="actor1End">The time after which <paramref name="onActor1Complete"/> is called.</param>
    public void QueuePlayClip(
        float start, float end, bool mute,
        ClipCompletedCallback? onComplete = null, ActorCompletedCallback? onActor1Complete = null, float actor1End = 0)
    {
        var section = new Section(new PlayingClip(start, end, actor1End, mute, onComplete, onActor1Complete));
        Queue(player => PlayClip(player, section), section);
    }

    protected override void OnCreate()
    {
        if (videoPlayer is null) OpenFile();
    }

    protected override void OnUpdate()
    {
        if (videoPlayer is not { } player) return;
        player.Update();
        if (player.Error)
        {
            failed = true;
            DestroyVideoPlayer();
            return;
        }
        for (var left = MostCommandsInAFrame; left > 0 && IsUsable(player) && commands.TryPeek(out var command); left--)
        {
            // A callback that sets another file has emptied the queue.
            if (!command.Run(player) || !IsUsable(player)) break;
            commands.Dequeue();
            CheckPlayingClip(player);
        }
        CheckPlayingClip(player);
    }

    protected override void OnDestroy()
    {
        isDestroyed = true;
        DestroyVideoPlayer();
    }

    private static async Task InterruptInNextFrame(Section section)
    {
        var frame = Clock.FrameCount;
        await TaskUtility.WaitUntil(() => Clock.FrameCount > frame);
        section.Answer(interrupted: true);
    }

    private bool IsUsable(VideoPlayerBase player) => player == videoPlayer && player is { Ready: true, Error: false };

    private void Queue(Action<VideoPlayerBase> command) => Queue(
        player =>
        {
            command(player);
            return true;
        },
        section: null);

    private void Queue(QueuedCommand command, Section? section)
    {
        // What was in the way may have passed: a disk that took its time, a machine that stood still.
        if (failed && !isDestroyed && section is not null) OpenFile();
        commands.Enqueue((command, section));
        if (failed || isDestroyed) DropCommands();
    }

    private void DropCommands()
    {
        while (commands.TryDequeue(out var command))
        {
            if (command.Section is { } section) InterruptInNextFrame(section).RunWithoutAwait();
        }
    }

    private bool PlayClip(VideoPlayerBase player, Section section)
    {
        CancelPlayingClip();
        if (!IsUsable(player)) return false;
        section.FitInto(player.Duration);
        playingClip = section;
        if (section.Clip.ZeroLength && player.SupportsPlayStill)
        {
            section.IsWatched = true;
            player.PlayStill(section.Clip.Start).RunWithoutAwait();
        }
        else
        {
            SeekAndPlay(player, section).RunWithoutAwait();
        }
        return true;
    }

    private async Task SeekAndPlay(VideoPlayerBase player, Section section)
    {
        QueueMute(section.Clip.IsMute);
        player.Pause();
        await player.Seek(section.Clip.Start);
        if (playingClip != section || !IsUsable(player)) return;
        if (section.PlaysAfterSeek && !section.Clip.ZeroLength) player.Play();
        section.IsWatched = true;
    }

    private void CheckPlayingClip(VideoPlayerBase player)
    {
        if (playingClip is not { IsWatched: true, Clip: var clip } section) return;
        var time = player.CurrentTime;
        if (clip.ZeroLength || time > clip.Actor1End) section.TellActorDone();
        // The time never passes the end of the file.
        if (playingClip != section || !(clip.ZeroLength || time > clip.StopAt || time >= player.Duration)) return;

        playingClip = null;
        if (!clip.ZeroLength) (player.SupportsPlayStill ? player.PlayStill(clip.StopAt) : player.Seek(clip.StopAt)).RunWithoutAwait();
        player.Pause();
        section.Answer(interrupted: false);
    }

    private void CancelPlayingClip()
    {
        var section = playingClip;
        playingClip = null;
        Interrupt(section);
    }

    private static void Interrupt(Section? section)
    {
        if (section is null) return;
        Log.Message($"playing clip {section.Clip} was cancelled");
        section.Answer(interrupted: true);
    }

    /// <summary>The section hears of it last, so that its callbacks find the new player, and may replace that too.</summary>
    private void CreateVideoPlayer()
    {
        var section = playingClip;
        playingClip = null;
        DestroyVideoPlayer();
        failed = false;
        OpenFile();
        Interrupt(section);
    }

    private void OpenFile()
    {
        var isRetry = failed;
        failed = false;
        if (string.IsNullOrEmpty(fileName) || !Alive) return;
        RenderTarget ??= Object.Children.SelectMany(child => child.FindAll<Image>(inactiveToo: true)).FirstOrDefault()
            ?? throw new InvalidOperationException($"{Object.Name} has no picture for its video.");
        videoPlayer = new VideoPlayer_Engine { IsRetry = isRetry };
        Object.Components.Add(videoPlayer);
        videoPlayer.Initialise(fileName, RenderTarget);
    }

    private void DestroyVideoPlayer()
    {
        var player = videoPlayer;
        videoPlayer = null;
        player?.Destroy();
        player?.Remove();
        DropCommands();
        CancelPlayingClip();
    }
}
