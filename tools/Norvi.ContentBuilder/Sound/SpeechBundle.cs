using Norvi.ContentBuilder.Pack;
using Norvi.ContentBuilder.Tables;

namespace Norvi.ContentBuilder.Sound;

/// <summary>The phrases of a topic in one language, by two voices at two speeds, and what games say about answers.</summary>
public sealed class SpeechBundle(Topic topic, SourceTables tables, Language language, Speech speech)
    : BundlePiece(topic, tables.TitleOf(topic), language.Number, "mp3")
{
    private const string Recipe = "1";

    public override IEnumerable<string> Inputs =>
        Clips().SelectMany(clip =>
            Speech.Arguments(language, clip.Phrase.Texts[language], clip.Speaker, clip.Slow).Prepend(clip.File)).Prepend(Recipe);

    protected override async Task<Dictionary<string, byte[]>> Entries()
    {
        var clips = Clips().ToList();
        var spoken = await Task.WhenAll(clips.Select(clip => speech.Say(language, clip.Phrase, clip.Speaker, clip.Slow)));
        var files = await Mp3.Encode(spoken);
        return clips.Zip(files).ToDictionary(pair => pair.First.File, pair => pair.Second);
    }

    private IEnumerable<(string File, Phrase Phrase, Speaker Speaker, bool Slow)> Clips() =>
        from speaker in Enum.GetValues<Speaker>()
        let folder = $"{language.Number:D3}/audio/{(speaker == Speaker.Woman ? "f" : "m")}"
        from clip in tables.Phrases[Topic].Select(phrase => (phrase, slow: false))
            .Concat(tables.Phrases[Topic].Select(phrase => (phrase, slow: true)))
            .Concat(tables.Phrases.Feedback.Select(phrase => (phrase, slow: false)))
        select ($"{folder}/{clip.phrase.Key}{(clip.slow ? "-slow" : "")}.mp3", clip.phrase, speaker, clip.slow);
}
