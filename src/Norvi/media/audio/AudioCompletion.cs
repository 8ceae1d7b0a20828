namespace Norvi.app.audio;

/// <summary>The promise of one playback. Its first outcome counts.</summary>
public sealed class AudioCompletion(AudioClip? clip)
{
    private readonly TaskCompletionSource<AudioCompletionState> completionPromise = new();

    public AudioClip? AudioClip { get; } = clip;

    public Task<AudioCompletionState> AudioCompletionTask => completionPromise.Task;

    public void Complete(AudioCompletionState state) => completionPromise.TrySetResult(state);
}
