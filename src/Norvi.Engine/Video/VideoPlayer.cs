using System.Numerics;
using SkiaSharp;

namespace Norvi.Engine;

/// <summary>
/// Plays a video file into the <see cref="Image"/> of its object, with the sound on that object's <see cref="AudioSource"/>. The
/// sound is the clock of the pictures, and late ones are skipped. While the object is not active, everything rests.
/// </summary>
public sealed class VideoPlayer(string file) : Component
{
    /// <summary>Seconds that preparing, a sought picture or the sound may take.</summary>
    private const double Patience = 5;

    /// <summary>Seconds of one frame that count as waiting. While a machine stands still, nothing could have come.</summary>
    private const double LongestFrame = 0.25;

    /// <summary>So many pictures are decoded and thrown away sooner than a new process has started.</summary>
    private const int MostSkipped = 30;

    /// <summary>The output takes sound in portions of about these seconds, and plays each after it has taken it.</summary>
    private const double SoundPortion = 0.025;

    /// <summary>A picture that is shown this much larger than it was decoded is decoded anew.</summary>
    private const float MostEnlarged = 1.1f;

    private Image screen = null!;
    private AudioSource loudspeaker = null!;
    private Sprite? sprite;

    private DecoderProcess? listing;
    private VideoFacts? listed;
    private VideoFacts? facts;
    private PictureFeed? pictures;
    private SKSizeI decodedSize;
    private SoundFeed? sound;

    private double time;
    private double timedAt;
    private Search? search;
    private double waitingSince;
    private IDisposable? busy;
    private bool isOver;

    /// <summary>The player has given up, for this reason. It does nothing more.</summary>
    public event Action<string>? Failed;

    /// <summary>The file has played out. Its last picture stays.</summary>
    public event Action? Ended;

    /// <summary>Whether this machine has the program that decodes videos.</summary>
    public static bool HasDecoder => Decoders.OfThisRun.HasProgram;

    /// <summary>The file has been looked through, and commands are taken.</summary>
    public bool IsPrepared => facts is not null && !isOver;

    public bool IsPlaying { get; private set; }

    /// <summary>Seconds; 0 until it is prepared.</summary>
    public double Length => facts?.Length ?? 0;

    /// <summary>
    /// Seconds from the start. It is the same throughout a frame, and the picture follows it only late in that frame: who stops the
    /// player for a time that has gone too far, does so before that is seen.
    /// </summary>
    public double Time
    {
        get
        {
            MoveTime();
            return time;
        }
    }

    /// <summary>The number of the picture on screen; -1 before the first, and after <see cref="Stop"/>.</summary>
    public int Frame { get; private set; } = -1;

    /// <summary>Decoded pictures in memory, with the one on screen.</summary>
    internal int PicturesHeld => (pictures?.Waiting ?? 0) + (sprite is null ? 0 : 1);

    /// <summary>The time that the sound has reached, if there is one.</summary>
    internal double? SoundTime => sound?.Time;

    public void Play()
    {
        if (!IsPrepared || IsPlaying) return;
        if (Frame < 0 && search is null) Find(time, withSound: true);
        IsPlaying = true;
        timedAt = waitingSince = Clock.FrameTime;
        Supply();
    }

    public void Pause()
    {
        MoveTime();
        IsPlaying = false;
        Supply();
    }

    /// <summary>Goes back to the start, and ends the decoding. The picture stays.</summary>
    public void Stop()
    {
        IsPlaying = false;
        time = 0;
        Frame = -1;
        Rest();
        EndSearch();
    }

    /// <summary>
    /// Goes to a time, and shows the first picture that does not begin before it. The task ends when that is on screen, or will never be.
    /// </summary>
    public Task Seek(double to) => IsPrepared ? Find(Math.Clamp(to, 0, Length), withSound: true) : Task.CompletedTask;

    /// <summary>Like <see cref="Seek"/>, but rests on that picture.</summary>
    public Task ShowStill(double at)
    {
        if (!IsPrepared) return Task.CompletedTask;
        IsPlaying = false;
        return Find(facts!.StartOf(facts.FrameFrom(at)), withSound: false);
    }

    protected override void OnCreate()
    {
        screen = Get<Image>() ?? Object.Add<Image>();
        loudspeaker = Get<AudioSource>() ?? Object.Add<AudioSource>();
    }

    protected override void OnEnable()
    {
        timedAt = waitingSince = Clock.FrameTime;
        Supply();
    }

    protected override void OnLateUpdate()
    {
        if (isOver) return;
        waitingSince = Math.Min(Clock.FrameTime, waitingSince + Math.Max(0, Clock.Delta - LongestFrame));
        if ((facts is null ? Prepare() : Present()) is { } problem) Fail(problem);
        else Supply();
    }

    protected override void OnDisable() => Rest();

    protected override void OnDestroy()
    {
        isOver = true;
        if (screen.Sprite == sprite) screen.Sprite = null;
        sprite?.Dispose();
        sprite = null;
        Stop();
    }

    private bool HasWaitedTooLong => Clock.FrameTime - waitingSince >= Patience;

    private Task Find(double to, bool withSound)
    {
        var replaced = search;
        var next = search = new Search(facts!.FrameFrom(to));
        time = to;
        waitingSince = Clock.FrameTime;
        DropSound();
        // The picture on screen needs no decoding, but those after it do: an earlier search may have led elsewhere.
        var isOnScreen = next.Frame == Frame;
        var leadsThere = isOnScreen ? pictures?.Next == Frame + 1 : next.Frame - pictures?.Next is >= 0 and <= MostSkipped;
        if (!leadsThere) DropPictures();
        // The sound gets ready while the picture is looked for.
        if (!leadsThere && !isOnScreen && withSound && IsActive) StartSound();
        Supply();
        replaced?.Done.SetResult();
        return next.Done.Task;
    }

    private void EndSearch()
    {
        var ended = search;
        search = null;
        timedAt = waitingSince = Clock.FrameTime;
        ended?.Done.SetResult();
    }

    /// <summary>Answers what went wrong, or null.</summary>
    private string? Prepare()
    {
        if (listing is not { HasEnded: true }) return HasWaitedTooLong ? "it did not open in time" : null;
        if (listing.Problem is not null || listed is null) return listing.Problem ?? "it holds no pictures";
        facts = listed;
        listing = null;
        return null;
    }

    private void MoveTime()
    {
        var passed = Clock.FrameTime - timedAt;
        timedAt = Clock.FrameTime;
        if (passed == 0 || !IsPlaying || search is not null || !IsActive) return;
        var next = time + passed;
        if (facts!.HasSound && sound is not { HasRunOut: true })
        {
            // The frames' even pace, held close to the sound's uneven one.
            var heard = sound?.Time ?? time;
            next = Math.Clamp(next, heard - SoundPortion, heard);
        }
        if (next <= time) return;
        time = Math.Min(next, facts.Length);
        waitingSince = Clock.FrameTime;
    }

    /// <summary>Shows the picture that is due. Answers what went wrong, or null.</summary>
    private string? Present()
    {
        MoveTime();
        var due = DueFrame;
        if (pictures?.TakeUpTo(due) is { } picture)
        {
            // On the way to a sought picture the old one stays.
            if (search is not null && pictures.Next <= due) picture.Dispose();
            else Show(picture, pictures.Next - 1);
        }
        if (Frame != due && pictures?.Problem is { } problem) return problem;

        if (search is not null)
        {
            if (Frame != due) return HasWaitedTooLong ? $"picture {due} did not come in time" : null;
            EndSearch();
        }
        else if (IsPlaying && time >= Length && Frame == due)
        {
            IsPlaying = false;
            Guard.Tell(Ended, handler => handler(), nameof(VideoPlayer));
        }
        else if (IsPlaying && HasWaitedTooLong)
        {
            return "its playback is stuck";
        }
        return null;
    }

    private int DueFrame => search?.Frame ?? (Frame < 0 ? -1 : Math.Max(Frame, facts!.FrameAt(time)));

    private void Show(SKImage picture, int frame)
    {
        Frame = frame;
        if (sprite is null) sprite = Sprite.Moving(Path.GetFileName(file), picture, facts!.Size);
        else sprite.MoveOn(picture);
        screen.ShowAnew(sprite);
    }

    /// <summary>Starts the processes that the present state needs, and holds a virtual clock while something is awaited of them.</summary>
    private void Supply()
    {
        if (!IsActive || isOver) return;
        if (facts is null)
        {
            listing ??= Decoders.OfThisRun.Start(file, [], VideoFacts.Listing, output => listed = VideoFacts.Read(output));
            HoldClock(true);
            return;
        }
        SupplyPictures();
        var sounds = IsPlaying && search is null;
        if (sounds) StartSound();
        if (sounds && sound is { HasRunOut: false } && !loudspeaker.IsPlaying) loudspeaker.Play(sound.Stream);
        else if (!sounds) loudspeaker.Stop();

        var lacksPicture = pictures is { Problem: null } && (pictures.Next <= DueFrame || (sounds && pictures is { Waiting: 0 } && pictures.Next < facts.FrameCount));
        var lacksSound = sounds && sound is { IsComplete: false, Stream.Ahead: < SoundStream.SecondsKept * 0.75 };
        HoldClock(lacksPicture || lacksSound);
    }

    private void SupplyPictures()
    {
        var due = DueFrame;
        if (due < 0) return;
        var size = ShownSize();
        var isBlurred = search is null && size.Width > decodedSize.Width * MostEnlarged;
        if (isBlurred) DropPictures();
        if (pictures is not null || (due == Frame && !isBlurred && !IsPlaying)) return;
        pictures = new PictureFeed(file, facts!, due, size);
        decodedSize = size;
    }

    /// <summary>The pixels that the picture covers, at most those of the file. A card that flies in counts with the size it will have.</summary>
    private SKSizeI ShownSize()
    {
        var shares = Vector2.Max(Rect.Size * Canvas.Scale, Rect.WorldRect.Size) / facts!.Size;
        var share = screen.PreserveAspect ? Math.Min(shares.X, shares.Y) : Math.Max(shares.X, shares.Y);
        var pixels = Vector2.Max(Vector2.Round(facts.Size * (share > 0 ? Math.Min(share, 1) : 1)), Vector2.One);
        return new SKSizeI((int)pixels.X, (int)pixels.Y);
    }

    private void StartSound()
    {
        if (facts!.HasSound && time < Length) sound ??= new SoundFeed(file, time);
    }

    private void HoldClock(bool hold)
    {
        if (hold == busy is not null) return;
        busy?.Dispose();
        busy = hold ? Clock.Busy() : null;
    }

    private void Fail(string problem)
    {
        isOver = true;
        IsPlaying = false;
        Rest();
        Guard.Tell(Failed, handler => handler($"{file}: {problem.Replace($"file:{file}: ", "", StringComparison.Ordinal)}"), nameof(VideoPlayer));
        EndSearch();
    }

    /// <summary>Ends all processes. What is needed of them later is started anew.</summary>
    private void Rest()
    {
        listing?.Dispose();
        listing = null;
        DropPictures();
        DropSound();
        HoldClock(false);
    }

    private void DropPictures()
    {
        pictures?.Dispose();
        pictures = null;
    }

    private void DropSound()
    {
        if (sound is null) return;
        loudspeaker.Stop();
        sound.Dispose();
        sound = null;
    }

    private sealed record Search(int Frame)
    {
        public TaskCompletionSource Done { get; } = new();
    }
}
