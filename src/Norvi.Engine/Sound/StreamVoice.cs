namespace Norvi.Engine;

/// <summary>The playback of a stream. While the stream has nothing it is silent, and loses nothing.</summary>
internal sealed class StreamVoice(AudioSource source, SoundStream stream) : Voice(source)
{
    private float gain;

    public override bool Mix(Span<float> target)
    {
        var isHeld = Paused || Stopped;
        var wanted = isHeld ? 0 : Source.Gain;
        Span<float> part = stackalloc float[2 * FadeLength];
        while (!target.IsEmpty && (!isHeld || gain > 0))
        {
            var count = stream.Peek(part[..Math.Min(part.Length, target.Length)]);
            if (count == 0) break;
            for (var index = 0; index < count; index += 2)
            {
                gain = Math.Clamp(wanted, gain - 1f / FadeLength, gain + 1f / FadeLength);
                target[index] += part[index] * gain;
                target[index + 1] += part[index + 1] * gain;
            }
            // What fades out is heard again when the playback goes on.
            if (isHeld) break;
            stream.Skip(count);
            target = target[count..];
        }
        if (isHeld) gain = 0;
        return !Stopped && !stream.HasRunOut;
    }
}
