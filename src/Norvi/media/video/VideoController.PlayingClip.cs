namespace Norvi.app.video;

public sealed partial class VideoController
{
    /// <summary>A section of the video, in seconds, and who hears of its end.</summary>
    public sealed record PlayingClip(
        float Start, float StopAt, float? Actor1End, bool IsMute, ClipCompletedCallback? OnComplete, ActorCompletedCallback? OnActor1Complete)
    {
        /// <summary>It asks for the one picture at its start.</summary>
        public bool ZeroLength => StopAt == Start;

        public override string ToString() =>
            $"[Start: {VideoPhraseData.FormatTime(Start)} StopAt: {VideoPhraseData.FormatTime(StopAt)} Actor1End: {VideoPhraseData.FormatTime(Actor1End ?? -1)}]";
    }

    /// <summary>A section on its way from the queue to its one answer.</summary>
    private sealed class Section(PlayingClip clip)
    {
        private bool isActorTold;
        private bool isAnswered;

        public PlayingClip Clip { get; private set; } = clip;

        /// <summary>Its first picture is there, and the time is watched for its end.</summary>
        public bool IsWatched { get; set; }

        public bool PlaysAfterSeek { get; set; } = true;

        public void FitInto(float duration)
        {
            Clip = Clip with { Start = Fit(Clip.Start), StopAt = Fit(Clip.StopAt) };

            float Fit(float time) => time > 0 ? Math.Min(time, duration) : 0;
        }

        public void TellActorDone()
        {
            if (isActorTold) return;
            isActorTold = true;
            Guard.Run(() => Clip.OnActor1Complete?.Invoke(false), nameof(VideoController));
        }

        public void Answer(bool interrupted)
        {
            if (isAnswered) return;
            isAnswered = true;
            if (interrupted) Guard.Run(() => Clip.OnActor1Complete?.Invoke(true), nameof(VideoController));
            Guard.Run(() => Clip.OnComplete?.Invoke(interrupted), nameof(VideoController));
        }
    }
}
