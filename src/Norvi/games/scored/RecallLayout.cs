namespace Norvi.app.activities.game;

/// <summary>The base of the states of the two recall games.</summary>
public abstract class RecallLayout(IGameContext gameContext, IForcedLayout? forcedLayout) : GameLayout(gameContext, forcedLayout)
{
    /// <summary>Phrases still to recall, with the present one.</summary>
    public int CardCount { get; private set; }

    /// <summary>The phrase in the language of the interface; null where there is nothing to translate.</summary>
    public string? SourcePhrase { get; private set; }

    public string? TargetPhrase { get; private set; }

    /// <summary>The learner has not recorded yet, and sees the phrase in their own language only.</summary>
    public bool SourceTextLabel { get; private set; }

    /// <summary>That of the text on the card.</summary>
    public Language ShownLanguage => SourceTextLabel ? GameContext.Source : GameContext.Target;

    public void SetCardCount(int count) => CardCount = count;

    public void SetSourcePhrase(string? phrase) => SourcePhrase = phrase;

    public void SetTargetPhrase(string? phrase) => TargetPhrase = phrase;

    public void SwitchText(bool sourceText) => SourceTextLabel = sourceText;
}
