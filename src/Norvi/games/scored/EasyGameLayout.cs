namespace Norvi.app.activities.game;

/// <summary>The state of the easy game.</summary>
public sealed class EasyGameLayout(IGameContext gameContext, IForcedLayout? forcedLayout) : ScoredGame(gameContext, forcedLayout)
{
    /// <summary>The cards in the order in which they lie on the table; as many entries as there are cards.</summary>
    public List<int> buttonOrder { get; set; } = [0, 1, 2, 3];

    public int NumberOfRounds { get; private set; }

    /// <summary>Transliterations are to be shown.</summary>
    public bool TransliterationsPresent { get; private set; }

    public void SetNumberOfRounds(int rounds) => NumberOfRounds = rounds;

    public void SetTransliterations(bool present) => TransliterationsPresent = present;
}
