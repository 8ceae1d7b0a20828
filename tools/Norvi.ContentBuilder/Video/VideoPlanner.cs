using Norvi.ContentBuilder.Sound;
using Norvi.ContentBuilder.Tables;

namespace Norvi.ContentBuilder.Video;

/// <summary>Casts the phrases of a video: she and he speak single phrases in turn; in dialogues she asks, he answers.</summary>
public sealed class VideoPlanner(PhraseTable phrases, Speech speech)
{
    /// <summary>Grows when the times of the same phrases change.</summary>
    private const string Recipe = "2";

    public IEnumerable<string> Inputs(Topic topic, Language language) =>
    [
        Recipe,
        .. from kind in Enum.GetValues<VideoKind>()
           from line in Scenes(topic, kind).SelectMany(scene => scene)
           let spoken = Speech.Arguments(language, line.Phrase.Texts[language], line.Speaker, slow: false)
           from input in spoken.Prepend(line.Phrase.Key)
           select input,
    ];

    public async Task<VideoPlan> Plan(Topic topic, Language language, VideoKind kind)
    {
        var scenes = await Task.WhenAll(Scenes(topic, kind).Select(scene => Task.WhenAll(scene.Select(async line =>
            (line.Phrase, line.Speaker, await speech.Say(language, line.Phrase, line.Speaker, slow: false))))));
        return VideoPlan.Of(scenes);
    }

    private IEnumerable<(Phrase Phrase, Speaker Speaker)[]> Scenes(Topic topic, VideoKind kind)
    {
        var lines = phrases[topic].Where(phrase => phrase.IsDialogue == (kind == VideoKind.Dialogue))
            .Select((phrase, index) => (phrase, index % 2 == 0 ? Speaker.Woman : Speaker.Man));
        return lines.Chunk(kind == VideoKind.Phrase ? 1 : 2);
    }
}
