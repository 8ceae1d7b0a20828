/*
 * Plays and records through SDL's disk audio driver, which writes the samples it would play to one
 * file and reads the samples it "hears" from another, so sound can be checked as numbers. The
 * constructor names the output file in a temporary folder; each test then chooses the driver by
 * hint before it creates a frame loop, since a hint has to be there when the device is opened.
 * Loudness reads back what was written. Hints belong to the whole process, so Dispose resets them,
 * and the shared collection keeps these tests from running beside others in it.
 */
using System.Runtime.InteropServices;
using Norvi.Engine;
using Norvi.Tests.Hosting;
using Norvi.Tests.Media;
using static SDL.SDL3;

namespace Norvi.Tests.Engine;

[Collection(ApplicationTests.Name)]
public sealed class SoundDeviceTests : IDisposable
{
    private readonly TemporaryFolder folder = new();

    public SoundDeviceTests()
    {
        // One above the highest priority silences the category, as some cases make a device fail
        // on purpose.
        SDL_SetLogPriority((int)SDL.SDL_LogCategory.SDL_LOG_CATEGORY_AUDIO, SDL.SDL_LogPriority.SDL_LOG_PRIORITY_CRITICAL + 1);
        SDL_SetHint(SDL_HINT_AUDIO_DISK_OUTPUT_FILE, folder["played"]);
    }

    /// <summary>The strongest value in what the device has played since it was opened. It may be writing just now.</summary>
    private float Loudness
    {
        get
        {
            if (!File.Exists(folder["played"])) return 0;
            // Sharing for writing as well lets the file be opened while the driver still holds it.
            using var file = new FileStream(folder["played"], FileMode.Open, FileAccess.Read, FileShare.ReadWrite);
            using var played = new MemoryStream();
            file.CopyTo(played);
            // The cast drops an incomplete sample at the end: 10 bytes give two floats.
            return Tone.Peak(MemoryMarshal.Cast<byte, float>(played.ToArray()).ToArray(), 0, 10);
        }
    }

    public void Dispose()
    {
        SDL_ResetHint(SDL_HINT_AUDIO_DRIVER);
        SDL_ResetHint(SDL_HINT_AUDIO_DISK_OUTPUT_FILE);
        SDL_ResetHint(SDL_HINT_AUDIO_DISK_INPUT_FILE);
        folder.Dispose();
    }

    /// <summary>In real time, on a device that writes what it would play to a file, and on one that can't be opened.</summary>
    [Theory]
    [InlineData("disk", 0.5f)]
    [InlineData("no such driver", 0)]
    public void A_sound_is_played_and_ends_whether_there_is_a_device_or_not(string driver, float level)
    {
        SDL_SetHint(SDL_HINT_AUDIO_DRIVER, driver);
        using (var loop = new FrameLoop(new OffscreenHost()))
        {
            var source = new AudioSource { Clip = Tone.Clip(0.2) };
            Scene.Root.Children.Add(new SceneObject("player") { Components = { source } });
            source.Play();
            // The sleep paces the frames in real time; after ten seconds the loop gives up, so a
            // source that never ends fails the assertion instead of hanging.
            for (var end = Clock.Now + 10; source.IsPlaying && Clock.Now < end; Thread.Sleep(5)) loop.RunFrame();
            Assert.False(source.IsPlaying);
            Assert.Equal(level == 0, Sound.IsUnheard);
        }
        // Read once the loop is disposed. Without a device there is no file, and Loudness gives 0.
        Assert.Equal(level, Loudness, 0.01);
    }

    /// <summary>In real time, on a device that hears a file. Without that file it is listed, but refuses.</summary>
    [Theory]
    [InlineData("disk", true, 1, 0.5f)]
    [InlineData("disk", false, 1, 0)]
    [InlineData("no such driver", false, 0, 0)]
    public void A_capture_holds_what_the_device_hears_and_ends_whether_it_works_or_not(string driver, bool hasFile, int devices, float level)
    {
        SDL_SetHint(SDL_HINT_AUDIO_DRIVER, driver);
        SDL_SetHint(SDL_HINT_AUDIO_DISK_INPUT_FILE, folder["heard"]);
        if (hasFile) File.WriteAllBytes(folder["heard"], MemoryMarshal.AsBytes(Tone.Clip(2).Samples));
        using var loop = new FrameLoop(new OffscreenHost());
        SoundSystem.Shared.Connect();
        Assert.Equal(devices, Microphone.Devices.Count);
        // The case without devices ends here, with nothing to record from.
        if (Microphone.Devices is not [var name]) return;

        var frequency = Microphone.GetFrequencyRange(name).Maximum;
        // One second at the highest rate fills the clip with as many samples as the frequency
        // says, which the count below relies on.
        var capture = Microphone.Start(name, 1, frequency)!;
        for (var end = Clock.Now + 30; capture.IsRunning && Clock.Now < end; Thread.Sleep(5)) loop.RunFrame();
        Assert.False(Microphone.IsRecording(name));
        Assert.Equal(hasFile ? frequency : 0, capture.Clip.SampleCount);
        // Max throws on an empty sequence, so a refused capture is given a single 0.
        Assert.Equal(level, capture.Clip.Samples.ToArray().DefaultIfEmpty().Max(), 0.01);
    }

    [Fact]
    public void A_device_rests_after_a_while_of_silence_and_wakes_for_the_next_sound()
    {
        SDL_SetHint(SDL_HINT_AUDIO_DRIVER, "disk");
        using var loop = new FrameLoop(new OffscreenHost());
        using var output = new SoundOutput(restAfter: 0.3);
        // This driver begins its file anew whenever it is opened.
        Until(() => File.Exists(folder["played"]));
        // A file that has stopped growing shows that the device rests.
        Until(() => !Grows());
        output.Start(new ClipVoice(new AudioSource(), Tone.Clip(0.2), 0));
        Until(() => Loudness > 0.4f);

        bool Grows()
        {
            // A FileInfo keeps the length it has read, so each look needs a new one.
            var length = new FileInfo(folder["played"]).Length;
            Thread.Sleep(200);
            return new FileInfo(folder["played"]).Length > length;
        }

        // The loop does not know of this test's own output, so both are driven here on every
        // round, for at most 20 seconds.
        void Until(Func<bool> condition)
        {
            for (var end = Clock.Now + 20; !condition(); Thread.Sleep(5))
            {
                Assert.True(Clock.Now < end);
                loop.RunFrame();
                output.BeginFrame();
            }
        }
    }
}
