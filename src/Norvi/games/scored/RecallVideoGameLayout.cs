namespace Norvi.app.activities.game;

/// <summary>The state of the recall game on video. A dialogue is one item, whose question stands where a single phrase would.</summary>
public sealed class RecallVideoGameLayout(IGameContext gameContext, IForcedLayout? forcedLayout) : RecallLayout(gameContext, forcedLayout)
{
    public bool IsDialogue { get; set; }

    /// <summary>The second line of a dialogue; null for a single phrase.</summary>
    public string? SourceAnswer { get; set; }

    public string? TargetAnswer { get; set; }

    /// <summary>Null when the topic lacks it.</summary>
    public string? PhraseVideoFilename { get; set; }

    public string? DialogueVideoFilename { get; set; }

    /// <summary>The video that the present item is in.</summary>
    public string? VideoFilename => IsDialogue ? DialogueVideoFilename : PhraseVideoFilename;
}
