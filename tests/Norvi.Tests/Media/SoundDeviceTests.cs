/*
 * Plays one tone from a scene until its source stops by itself, then measures the peak of what
 * reached the audio driver. The driver and output file are chosen by SDL hints, which have to be
 * set before the loop is made and are reset in Dispose because they belong to the whole process.
 * The file is read after the loop is disposed.
 */
using System.Runtime.InteropServices;
using Norvi.Engine;
using Norvi.Tests.Hosting;
using static SDL.SDL3;

namespace Norvi.Tests.Media;

[Collection(ApplicationTests.Name)]
public sealed class SoundDeviceTests : IDisposable
{
    private readonly TemporaryFolder folder = new();

    public void Dispose()
    {
        SDL_ResetHint(SDL_HINT_AUDIO_DRIVER);
        SDL_ResetHint(SDL_HINT_AUDIO_DISK_OUTPUT_FILE);
        folder.Dispose();
    }

    /// <summary>In real time, on a device that writes what it would play to a file, and on one that can't be opened.</summary>
    [Theory]
    [InlineData("disk", 0.5f)]
    [InlineData("no such driver", 0)]
    public void A_sound_is_played_and_ends_whether_there_is_a_device_or_not(string driver, float level)
    {
        SDL_SetLogPriority((int)SDL.SDL_LogCategory.SDL_LOG_CATEGORY_AUDIO, SDL.SDL_LogPriority.SDL_LOG_PRIORITY_CRITICAL + 1);
        SDL_SetHint(SDL_HINT_AUDIO_DRIVER, driver);
        SDL_SetHint(SDL_HINT_AUDIO_DISK_OUTPUT_FILE, folder["played"]);
        using (var loop = new FrameLoop(new OffscreenHost()))
        {
            var source = new AudioSource { Clip = Tone.Clip(0.2) };
            Scene.Root.Children.Add(new SceneObject("player") { Components = { source } });
            source.Play();
            // The tone lasts 0.2 seconds; the ten seconds just keep a source that never stops from
            // hanging the test.
            for (var end = Clock.Now + 10; source.IsPlaying && Clock.Now < end; Thread.Sleep(5)) loop.RunFrame();
            Assert.False(source.IsPlaying);
        }
        // Without a device there is no file, and the peak of an empty array is 0.
        var played = File.Exists(folder["played"]) ? MemoryMarshal.Cast<byte, float>(File.ReadAllBytes(folder["played"])).ToArray() : [];
        Assert.Equal(level, Tone.Peak(played, 0, 10), 0.01);
    }
}
