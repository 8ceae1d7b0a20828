namespace Norvi.app.activities.game;

/// <summary>The state of the phrase practice on video. It has no autoplay.</summary>
public sealed class PhrasePracticeVideoLayout(IGameContext gameContext, IForcedLayout? forcedLayout)
    : PhrasePracticeLayout(gameContext, forcedLayout), IVideoPracticeLayout
{
    public IReadOnlyDictionary<string, PhraseData> SourcePhraseData { get; set; } = new Dictionary<string, PhraseData>();
    public IReadOnlyDictionary<string, PhraseData> TargetPhraseData { get; set; } = new Dictionary<string, PhraseData>();
    public string? VideoFilename { get; set; }
}
