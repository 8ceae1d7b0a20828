/*
 * Turns clips into recordings. Say decodes those with a voice file in one ffmpeg run and has
 * espeak-ng speak the others, and Recording then checks both kinds and makes them equally loud.
 * Inputs picks its source by the same IsRecorded and Arguments as Say, so what it reports matches
 * what is heard.
 */
using System.Collections.Concurrent;
using System.Security.Cryptography;
using Norvi.ContentBuilder.Tables;

namespace Norvi.ContentBuilder.Sound;

/// <summary>Speaks phrases: by their recordings, and by the speech program where there is none.</summary>
public sealed class Speech(Workplace place)
{
    /// <summary>
    /// Kept by path, so a voice file that changes after its first hashing still reports the old
    /// hash.
    /// </summary>
    private readonly ConcurrentDictionary<string, string> hashes = new();
    /// <summary>
    /// Say starts its clips all at once; this holds the speech processes to one per processor.
    /// </summary>
    private readonly SemaphoreSlim voices = new(Environment.ProcessorCount);

    /// <summary>Everything that shapes a clip: the bytes of its recording, or what the speech program is told.</summary>
    public IEnumerable<string> Inputs(Clip clip) => IsRecorded(clip)
        ? [hashes.GetOrAdd(Recorded(clip), file => Convert.ToHexStringLower(SHA256.HashData(File.ReadAllBytes(file))))]
        : Arguments(clip);

    /// <summary>The phrases among the clips that the speech program speaks, wholly or in part.</summary>
    public IEnumerable<string> Unrecorded(IEnumerable<Clip> clips) =>
        clips.Where(clip => !IsRecorded(clip)).Select(clip => clip.Phrase.Recording).Distinct();

    public async Task<Recording[]> Say(IReadOnlyList<Clip> clips)
    {
        var recorded = clips.Where(IsRecorded).ToList();
        var decoded = await SoundFiles.Convert([.. recorded.Select(clip => (string[])["-i", Recorded(clip)])], Recording.Format);
        // Pairs by position, which works because Convert returns its results in the order of its
        // inputs.
        var sounds = recorded.Zip(decoded).ToDictionary(pair => pair.First, pair => pair.Second);
        return await Task.WhenAll(clips.Select(async clip =>
        {
            try
            {
                return sounds.TryGetValue(clip, out var sound) ? Recording.FromSamples(sound) : Recording.FromWave(await Speak(clip));
            }
            catch (ContentFault fault)
            {
                // Recording knows only the samples, so the row of the phrase and the language are
                // added to its message here.
                throw clip.Phrase.Row.Fault($"{clip.Language.Member}: {fault.Message}");
            }
        }));
    }

    private bool IsRecorded(Clip clip) => File.Exists(Recorded(clip));

    private string Recorded(Clip clip) => place.Source("voices", clip.Language.Member, clip.PathOf(clip.Phrase.Recording) + ".opus");

    private async Task<byte[]> Speak(Clip clip)
    {
        await voices.WaitAsync();
        try
        {
            return await Tool.Run("espeak-ng", Arguments(clip));
        }
        finally
        {
            voices.Release();
        }
    }

    /// <summary>
    /// The "--" ends the options, so a text that begins with a hyphen is still spoken.
    /// </summary>
    private static string[] Arguments(Clip clip) =>
    [
        "-v", clip.Language.Voice + (clip.Speaker == Speaker.Woman ? "+f3" : "+m3"), "-p", clip.Speaker == Speaker.Woman ? "55" : "40",
        "-s", clip.Slow ? "85" : "135", "-a", "100", "--stdout", "--",
        SpokenForm.Of(clip.Language, clip.Phrase.Texts[clip.Language]),
    ];
}
