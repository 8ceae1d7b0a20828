/*
 * Checks that the time spans stored for video phrases and dialogues contain their speech and don't
 * cut it off. The spans come from the database in a topic's common bundle, the films from one
 * bundle per language. ffmpeg turns each film's sound into bare samples, and so has to be
 * installed where the tests run.
 */
using System.Runtime.InteropServices;
using Norvi.ContentBuilder;
using Norvi.ContentBuilder.Check;

namespace Norvi.Tests.ContentBuilder;

public sealed class ShippedVideoTests
{
    private const int SamplesPerMillisecond = 8;
    private const short Audible = 300;

    [Theory]
    [InlineData("travellingvideo", "phrase", "actor_start, actor_end")]
    [InlineData("travellingvideo", "dialogue", "actor1_start, actor2_end")]
    [InlineData("shoppingvideo", "phrase", "actor_start, actor_end")]
    [InlineData("shoppingvideo", "dialogue", "actor1_start, actor2_end")]
    public async Task Every_item_holds_its_speech_to_the_end(string topic, string kind, string times)
    {
        using var common = Open($"vpa-{topic}-common-*.zip");
        // Each row becomes the language, the start and the end, with times in milliseconds; a
        // dialogue runs from the first actor's start to the second one's end.
        var items = common.Query($"SELECT language_id, {times} FROM {kind}_videodata").Select(row => Array.ConvertAll(row, Convert.ToInt32)).ToList();
        Assert.NotEmpty(items);
        foreach (var language in items.GroupBy(item => item[0]))
        {
            using var videos = Open($"vpa-{topic}-{language.Key:D3}-*.zip");
            var film = videos.Read($"{language.Key:D3}/video/{topic}_{kind}.mp4");
            var sound = MemoryMarshal.Cast<byte, short>(await Tool.Run(
                "ffmpeg", ["-v", "error", "-i", "pipe:0", "-vn", "-f", "s16le", "-ac", "1", "-ar", $"{SamplesPerMillisecond}000", "pipe:1"],
                input => input.WriteAsync(film).AsTask())).ToArray();
            Assert.All(language, item =>
            {
                // At 8 samples per millisecond, an item starting at 1,500 ms begins at sample
                // 12,000.
                var heard = sound[(item[1] * SamplesPerMillisecond)..(item[2] * SamplesPerMillisecond)];
                // Finds the last sample louder than the threshold, in seconds from the item's
                // start. A silent item gives index -1 and so falls below the lower bound.
                var speech = Array.FindLastIndex(heard, sample => sample is > Audible or < -Audible) / (SamplesPerMillisecond * 1000f);
                Assert.InRange(speech, .1f, (item[2] - item[1]) / 1000f - .1f);
            });
        }
    }

    private static BundleFile Open(string pattern)
    {
        // Single throws unless exactly one version of the bundle lies in the folder.
        var folder = Path.Combine(AppContext.BaseDirectory, "content", "Content");
        return new BundleFile(folder, Path.GetFileName(Directory.GetFiles(folder, pattern).Single()));
    }
}
