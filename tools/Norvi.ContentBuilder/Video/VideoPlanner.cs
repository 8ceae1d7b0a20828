using Norvi.ContentBuilder.Sound;
using Norvi.ContentBuilder.Tables;

namespace Norvi.ContentBuilder.Video;

/// <summary>Casts the phrases of a video: she and he speak single phrases in turn; in dialogues she asks, he answers.</summary>
public sealed class VideoPlanner(PhraseTable phrases, Speech speech)
{
    /// <summary>Grows when the times of the same phrases change.</summary>
    private const string Recipe = "2";

    public IEnumerable<string> Inputs(Topic topic, Language language) =>
        Clips(topic, language).SelectMany(clip => speech.Inputs(clip).Prepend(clip.Phrase.Key)).Prepend(Recipe);

    /// <summary>All that is said in both videos of a topic.</summary>
    public IEnumerable<Clip> Clips(Topic topic, Language language) =>
        Enum.GetValues<VideoKind>().SelectMany(kind => Clips(topic, language, kind));

    public async Task<VideoPlan> Plan(Topic topic, Language language, VideoKind kind)
    {
        var clips = Clips(topic, language, kind).ToList();
        var lines = clips.Zip(await speech.Say(clips), (clip, recording) => (clip.Phrase, clip.Speaker, recording));
        return VideoPlan.Of(lines.Chunk(kind == VideoKind.Phrase ? 1 : 2));
    }

    private IEnumerable<Clip> Clips(Topic topic, Language language, VideoKind kind) =>
        phrases[topic].Where(phrase => phrase.IsDialogue == (kind == VideoKind.Dialogue))
            .Select((phrase, index) => new Clip(language, phrase, index % 2 == 0 ? Speaker.Woman : Speaker.Man));
}
