namespace Norvi.app.activities.game;

/// <summary>What the two practices on video add to the state of a practice.</summary>
public interface IVideoPracticeLayout
{
    /// <summary>The texts of the phrases in the language of the interface, by their keys.</summary>
    IReadOnlyDictionary<string, PhraseData> SourcePhraseData { get; }

    IReadOnlyDictionary<string, PhraseData> TargetPhraseData { get; }

    string? VideoFilename { get; }
}
