namespace Norvi.app.video;

/// <summary>Plays one file into a picture. Its owner calls <see cref="Update"/> each frame and drops a player that reports an error.</summary>
public abstract class VideoPlayerBase : Component
{
    /// <summary>The player has failed and can't play.</summary>
    public abstract bool Error { get; }

    /// <summary>The place in the film, in seconds.</summary>
    public abstract float CurrentTime { get; }

    public abstract float Duration { get; }

    /// <summary>The file is open and commands are taken.</summary>
    public abstract bool Ready { get; }

    public abstract bool Playing { get; }

    /// <summary>Nothing more to wait for: the player is ready, or it never will be.</summary>
    public bool Initialised => Error || Ready;

    public virtual bool SupportsPlayStill => false;

    public abstract void Initialise(string fileName, Image renderTarget);

    public abstract void Update();

    public abstract void Play();

    public abstract void Pause();

    public abstract void Stop();

    /// <summary>The task completes when the place has been reached.</summary>
    public abstract Task Seek(float time);

    public abstract void Mute(bool mute);

    public abstract void Destroy();

    /// <summary>Shows the one picture at this time.</summary>
    public virtual Task PlayStill(float time) =>
        Task.FromException(new InvalidOperationException("Does not support playing still frames"));
}
