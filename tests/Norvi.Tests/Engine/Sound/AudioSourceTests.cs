/*
 * Plays clips through an AudioSource in the scene and measures the recorded output for its
 * loudness, pitch and timing. The constructor attaches the source, counts its Ended events and
 * starts the recording before the first frame. A test starts or silences the source, runs frames,
 * and then looks at the recorded samples, which are interleaved stereo at 44,100 Hz.
 */
using Norvi.Engine;
using Norvi.Tests.Hosting;
using Norvi.Tests.Media;

namespace Norvi.Tests.Engine;

[Collection(ApplicationTests.Name)]
public sealed class AudioSourceTests : IDisposable
{
    private readonly TestRun run = new();
    private readonly AudioSource source = new();
    private readonly SoundRecording recording;
    private int ends;

    public AudioSourceTests()
    {
        Scene.Root.Children.Add(new SceneObject("player") { Components = { source } });
        source.Ended += () => ends++;
        recording = Sound.Record();
        run.NextFrame();
    }

    public void Dispose() => run.Dispose();

    /// <summary>
    /// The plain tone has a level of 0.5 and 441 Hz, and the other rows follow from it. Double
    /// pitch halves the second it lasts and doubles the frequency, a volume or group of 0.5 halves
    /// the level to 0.25, and a level of 3 is cut to 1.
    /// </summary>
    public static TheoryData<string, Action<AudioSource>, double, double, double, double> Playbacks => new()
    {
        // how it is played, and then: when it begins and ends, how loud and how high it is
        { "as it is", source => source.Play(), 0, 1, 0.5, 441 },
        { "an octave up", source => { source.Pitch = 2; source.Play(); }, 0, 0.5, 0.5, 882 },
        { "later", source => source.PlayDelayed(0.5f), 0.5, 1.5, 0.5, 441 },
        { "softer", source => { source.Volume = 0.5f; source.Play(); }, 0, 1, 0.25, 441 },
        { "in a soft group", source => { source.Output = new MixerGroup("soft", 0.5f); source.Play(); }, 0, 1, 0.25, 441 },
        { "from its middle", source => { source.Play(); source.Time = 0.5f; }, 0, 0.5, 0.5, 441 },
        { "recorded at half the rate", source => { source.Clip = Tone.Clip(1, 22_050); source.Play(); }, 0, 1, 0.5, 441 },
        { "in stereo at another rate", source => { source.Clip = Tone.Clip(1, 48_000, 2); source.Play(); }, 0, 1, 0.5, 441 },
        { "too loud", source => { source.Clip = Tone.Clip(1, level: 3); source.Play(); }, 0, 1, 1, 441 },
    };

    /// <summary>
    /// The rows hold delegates, which cannot be serialized, so they are not listed singly at
    /// discovery.
    /// </summary>
    [Theory]
    [MemberData(nameof(Playbacks), DisableDiscoveryEnumeration = true)]
    public void A_clip_sounds_as_told_and_ends_in_time(
        string how, Action<AudioSource> play, double begin, double end, double level, double hertz)
    {
        _ = how;
        // The seconds recorded so far. The expected times count from here, as the recording began
        // earlier.
        var before = recording.Samples.Length / 2 / 44_100.0;
        source.Clip = Tone.Clip(1);
        var begun = Clock.Now;
        play(source);
        Assert.True(source.IsPlaying);
        run.Until(() => !source.IsPlaying, 10);
        // The end is noticed in a frame, so it may come up to one frame late.
        Assert.Equal(begun + end, Clock.Now, TestRun.FrameSeconds + 0.001);
        Assert.Equal(1, ends);
        // Records some silence after the end, which the last check needs.
        run.Pass(0.2);

        var played = recording.Samples;
        Assert.Equal(0, Tone.Peak(played, 0, before + begin - 0.001));
        Assert.Equal(level, Tone.Peak(played, before + begin, before + end), 0.005);
        // Leaves out 0.05 seconds at both ends, so the edges of the tone do not disturb the count.
        Assert.Equal(hertz, Tone.Hertz(played, before + begin + 0.05, before + end - 0.05), 6.0);
        Assert.Equal(0, Tone.Peak(played, before + end + 0.001, before + end + 0.2));
    }

    [Fact]
    public void A_pause_holds_the_clip_and_a_loop_has_no_end_of_its_own()
    {
        source.Clip = Tone.Clip(0.3);
        source.Play();
        run.Pass(0.2);
        source.Pause();
        run.Pass(5);
        Assert.False(source.IsPlaying);
        // Five seconds of pause have not moved the position on.
        Assert.Equal(0.2f, source.Time, 0.001f);
        Assert.Equal(0, ends);

        source.Loop = true;
        source.Resume();
        run.Pass(5);
        Assert.True(source.IsPlaying);
        source.Loop = false;
        // The round that is running when Loop is switched off still plays to its end, which takes
        // at most 0.3 seconds.
        run.Pass(0.31);
        Assert.False(source.IsPlaying);
        Assert.Equal(1, ends);
    }

    public static TheoryData<string, Action<AudioSource>> Silences => new()
    {
        { "stopped", source => source.Stop() },
        { "given another clip", source => source.Clip = null },
        { "its object switched off", source => source.Object.ActiveSelf = false },
        { "played again without a clip", source => { source.Clip = null; source.Play(); } },
        { "played again with an empty clip", source => { source.Clip = new AudioClip("", [], 1, 44_100); source.Play(); } },
        { "given a broken clip", source => { source.Clip = AudioClip.Decode([1, 2], AudioType.Wav); source.Play(); } },
    };

    [Theory]
    [MemberData(nameof(Silences), DisableDiscoveryEnumeration = true)]
    public void An_end_is_told_once_and_never_inside_the_call_that_caused_it(string how, Action<AudioSource> silence)
    {
        _ = how;
        // Far longer than the test, so the end that is counted comes from the silencing and not
        // from the clip.
        source.Clip = Tone.Clip(60);
        source.Play();
        run.NextFrame();
        silence(source);
        // Ended must not be raised during the call itself; it follows in a later frame.
        Assert.Equal(0, ends);
        run.Until(() => !source.IsPlaying, 1);
        run.Pass(0.2);
        Assert.Equal(1, ends);
        // The last 4,000 values are 2,000 pairs, about 45 milliseconds.
        Assert.Equal(0, Tone.Peak(recording.Samples[^4_000..], 0, 1));
    }

    [Fact]
    public void A_stopped_sound_fades_and_does_not_click()
    {
        // A constant level, so a difference between neighbouring samples can come only from fading
        // in or out.
        source.Clip = new AudioClip("even", [.. Enumerable.Repeat(0.8f, 44_100)], 1, 44_100);
        source.Play();
        run.Pass(0.1);
        source.Stop();
        run.Pass(0.1);
        var played = recording.Samples;
        // Takes the left channel, every second value, and subtracts each sample from the one after
        // it.
        var steps = Enumerable.Range(1, played.Length / 2 - 1).Select(index => played[2 * index] - played[2 * index - 2]);
        // A sudden stop would show as a step of -0.8. At no more than 0.01 a step the fade takes
        // at least 80 samples, and the upper bound proves that the sound did fall.
        Assert.InRange(steps.Min(), -0.01f, -0.001f);
    }
}
