/*
 * Mixes a clip into the output buffer, resampling it by the clip's frequency and the source's
 * pitch. Mix deals with loading, pausing and the delay; one Add then splits the buffer into a fade
 * and a steady part, and the other writes the values that Sample works out. The lock guards
 * position, gain and waiting, since Mix runs on the thread that asks for sound.
 */
namespace Norvi.Engine;

/// <summary>The playback of a clip.</summary>
internal sealed class ClipVoice(AudioSource source, AudioClip clip, float delay) : Voice(source)
{
    private readonly Lock gate = new();
    /// <summary>
    /// Output moments still to pass in silence: half a second is 22050. The limit of an hour keeps
    /// the product within an int.
    /// </summary>
    private int waiting = (int)(Math.Clamp(delay, 0, 3600) * SoundMixer.Frequency);
    private double position;
    /// <summary>
    /// Null until the first mix, so that a clip begins at its level instead of fading in.
    /// </summary>
    private float? gain;

    /// <summary>Seconds of the clip that have been played.</summary>
    public float Time
    {
        get
        {
            lock (gate) return clip.Data is { } data ? (float)(position / data.Frequency) : 0;
        }
    }

    public void MoveTo(float seconds)
    {
        lock (gate)
        {
            if (clip.Data is { } data) position = Math.Clamp(seconds, 0, clip.Length) * (double)data.Frequency;
        }
    }

    public override bool Mix(Span<float> target)
    {
        lock (gate)
        {
            // True keeps the voice in the mixer; the delay doesn't count down while the clip
            // loads.
            if (clip.LoadState == AudioLoadState.Loading) return !Stopped;
            if (clip.Data is not { Count: > 0 } data) return false;
            if (Paused || Stopped) return FadeOut(target, data);
            if (waiting > 0)
            {
                var skipped = Math.Min(waiting, target.Length / 2);
                waiting -= skipped;
                target = target[(2 * skipped)..];
            }
            return Add(target, data, Source.Gain);
        }
    }

    /// <summary>What is paused goes on later where it was when the fading began.</summary>
    private bool FadeOut(Span<float> target, SoundData data)
    {
        // Once for each pause: gain is 0 afterwards, so later calls add nothing and resuming fades
        // in.
        if (gain > 0)
        {
            var pausedAt = position;
            Add(target[..Math.Min(target.Length, 2 * FadeLength)], data, 0);
            position = pausedAt;
            gain = 0;
        }
        return !Stopped;
    }

    private bool Add(Span<float> target, SoundData data, float newGain)
    {
        var begun = gain ?? newGain;
        gain = newGain;
        // Clip moments for each output moment: a clip of 22050 at pitch 2 gives 1.
        var step = data.Frequency * (double)Source.Pitch / SoundMixer.Frequency;
        var fade = begun == newGain ? 0 : Math.Min(target.Length / 2, FadeLength);
        return Add(target[..(2 * fade)], data, step, begun, (newGain - begun) / Math.Max(fade, 1))
            && Add(target[(2 * fade)..], data, step, newGain, 0);
    }

    private bool Add(Span<float> target, SoundData data, double step, float level, float slope)
    {
        // Mono goes to both sides; beyond two channels, only the first two are heard.
        var right = Math.Min(1, data.Channels - 1);
        for (var index = 0; index < target.Length; index += 2)
        {
            if (position >= data.Count)
            {
                if (!Source.Loop) return false;
                // The remainder keeps the overshoot, so loops stay in time: 100.5 of 100 goes on
                // at 0.5.
                position %= data.Count;
            }
            var moment = (int)position;
            var between = (float)(position - moment);
            var left = Sample(data, moment, between, 0);
            target[index] += left * level;
            target[index + 1] += (right == 0 ? left : Sample(data, moment, between, right)) * level;
            level += slope;
            position += step;
        }
        return Source.Loop || position < data.Count;
    }

    /// <summary>The value between two samples, on the curve through them and their neighbours.</summary>
    private static float Sample(SoundData data, int moment, float between, int channel)
    {
        var samples = data.Samples;
        var width = data.Channels;
        var at = moment * width + channel;
        var here = samples[at];
        if (between == 0) return here;
        var before = moment > 0 ? samples[at - width] : here;
        var next = moment + 1 < data.Count ? samples[at + width] : 0;
        var after = moment + 2 < data.Count ? samples[at + 2 * width] : 0;
        // Each slope comes from the neighbours on both sides. For 0, 1, 2, 3 both are 1, cubic and
        // square vanish, and halfway gives 1.5.
        var slopeHere = (next - before) / 2;
        var slopeNext = (after - here) / 2;
        var change = here - next;
        var cubic = 2 * change + slopeHere + slopeNext;
        var square = -3 * change - 2 * slopeHere - slopeNext;
        return ((cubic * between + square) * between + slopeHere) * between + here;
    }
}
