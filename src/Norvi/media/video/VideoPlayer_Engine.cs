namespace Norvi.app.video;

/// <summary>Plays with the engine's <see cref="VideoPlayer"/>, which it puts on the object of the picture.</summary>
public sealed class VideoPlayer_Engine : VideoPlayerBase
{
    private Image? renderTarget;
    private VideoPlayer? videoPlayer;
    private bool error;

    public override bool Error => error;

    /// <summary>The file has failed before, so that another failure is no news.</summary>
    public bool IsRetry { get; init; }

    /// <summary>Also true after an error, so that the owner stops waiting and looks.</summary>
    public override bool Ready => error || videoPlayer is { IsPrepared: true };

    public override bool Playing => videoPlayer is { IsPlaying: true };

    public override float CurrentTime => (float)(videoPlayer?.Time ?? -1);

    public override float Duration => (float)(videoPlayer?.Length ?? -1);

    public override bool SupportsPlayStill => true;

    /// <param name="fileName">A path, or the address of a local file.</param>
    public override void Initialise(string fileName, Image renderTarget)
    {
        DestroyPlayer();
        this.renderTarget = renderTarget;
        if (fileName.Length == 0) return;
        var isAddress = fileName.StartsWith("file://", StringComparison.OrdinalIgnoreCase);
        videoPlayer = new VideoPlayer(isAddress && Uri.TryCreate(fileName, UriKind.Absolute, out var address) ? address.LocalPath : fileName);
        videoPlayer.Failed += HandleVideoError;
        renderTarget.Object.Components.Add(videoPlayer);
    }

    /// <summary>The engine's player moves on by itself.</summary>
    public override void Update() { }

    public override void Play() => videoPlayer?.Play();

    public override void Pause() => videoPlayer?.Pause();

    public override void Stop() => videoPlayer?.Stop();

    public override void Mute(bool mute) => renderTarget?.Get<AudioSource>()?.Mute = mute;

    public override Task Seek(float time) => UntilDrawn(videoPlayer?.Seek(time));

    public override Task PlayStill(float time) => UntilDrawn(videoPlayer?.ShowStill(time));

    public override void Destroy()
    {
        renderTarget = null;
        DestroyPlayer();
    }

    protected override void OnDestroy() => Destroy();

    private static async Task UntilDrawn(Task? search)
    {
        if (search is null) return;
        await search;
        await Task.Yield();
    }

    private void HandleVideoError(string message)
    {
        if (IsRetry) Log.Message($"Video Error, once more: {message}");
        else Log.Error($"Video Error: {message}");
        error = true;
        DestroyPlayer();
    }

    private void DestroyPlayer()
    {
        var player = videoPlayer;
        videoPlayer = null;
        player?.Remove();
    }
}
