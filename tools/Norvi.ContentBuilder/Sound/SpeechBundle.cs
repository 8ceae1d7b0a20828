/*
 * Makes the sound files of one topic in one language. Entries passes the clips through Speech and
 * then SoundFiles, and both keep their order, so each file can be matched to its clip by position.
 * Entries, Inputs and Unrecorded all start from Clips.
 */
using Norvi.ContentBuilder.Pack;
using Norvi.ContentBuilder.Tables;

namespace Norvi.ContentBuilder.Sound;

/// <summary>The phrases of a topic in one language, by two voices at two speeds, and what games say about answers.</summary>
public sealed class SpeechBundle(Topic topic, SourceTables tables, Language language, Speech speech)
    : BundlePiece(topic, tables.TitleOf(topic), language.Number, "mp3")
{
    /// <summary>
    /// Comes first among the inputs, so a new value changes them even when no clip has changed.
    /// </summary>
    private const string Recipe = "2";

    public override IEnumerable<string> Inputs => Clips().SelectMany(clip => speech.Inputs(clip).Prepend(FileOf(clip))).Prepend(Recipe);

    public override IEnumerable<string> Unrecorded => speech.Unrecorded(Clips());

    protected override async Task<Dictionary<string, byte[]>> Entries()
    {
        var clips = Clips().ToList();
        var files = await SoundFiles.ToMp3(await speech.Say(clips));
        return clips.Zip(files).ToDictionary(pair => FileOf(pair.First), pair => pair.Second);
    }

    /// <summary>
    /// Language 7 gives "007/audio/…"; a borrowed phrase is filed under its own key, not under that
    /// of its recording.
    /// </summary>
    private static string FileOf(Clip clip) => $"{clip.Language.Number:D3}/audio/{clip.PathOf(clip.Phrase.Key)}.mp3";

    private IEnumerable<Clip> Clips() =>
        from speaker in Enum.GetValues<Speaker>()
        from clip in tables.Phrases[Topic].Select(phrase => new Clip(language, phrase, speaker))
            .Concat(tables.Phrases[Topic].Select(phrase => new Clip(language, phrase, speaker, Slow: true)))
            .Concat(tables.Phrases.Feedback.Select(phrase => new Clip(language, phrase, speaker)))
        select clip;
}
