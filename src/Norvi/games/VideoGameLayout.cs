namespace Norvi.app.activities.game;

/// <summary>The state of the easy and the hard video game.</summary>
public class VideoGameLayout(IGameContext gameContext, IForcedLayout? forcedLayout) : GameLayout(gameContext, forcedLayout)
{
    public enum eGameState
    {
        Undefined = 0,

        /// <summary>The first pass: each phrase is recorded.</summary>
        Recording = 1,

        /// <summary>The second pass: a recording and its model are heard.</summary>
        Selection = 2,

        /// <summary>Both were heard.</summary>
        Marking = 3,
    }

    public string? VideoFilename { get; set; }
    public string? SourcePhrase { get; set; }
    public string? Transliteration { get; set; }
    public string? TargetPhrase { get; set; }

    /// <summary>Transliterations are to be shown.</summary>
    public bool TransliterationsPresent { get; set; }

    /// <summary>The controls can be used.</summary>
    public bool InteractionEnabled { get; set; }

    /// <summary>Counted from 0 in each pass.</summary>
    public int CurrentRound { get; set; }

    /// <summary>The rounds of one pass.</summary>
    public int RoundCount { get; set; }

    public eGameState GameState { get; set; }
}
