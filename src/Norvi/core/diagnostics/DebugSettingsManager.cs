namespace Norvi.util.diagnostics;

/// <summary>Settings for testers, switched on by a launch link: the hidden debug panel, and other numbers of rounds for each game.</summary>
public sealed class DebugSettingsManager
{
    private static readonly PerRun<Holder> State = new();

    private readonly bool enableDebugPanel;
    private readonly Dictionary<GameType, int> roundCounts = [];

    /// <summary>The newest manager takes the place of the one before.</summary>
    public DebugSettingsManager(bool enableDebugPanel)
    {
        this.enableDebugPanel = enableDebugPanel;
        State.Value.Instance = this;
    }

    public static DebugSettingsManager? Instance => State.Value.Instance;

    public static bool EnableDebugPanel => Instance is { enableDebugPanel: true };

    public void SetGameRoundCount(GameType gameType, int roundCount) => roundCounts[gameType] = roundCount;

    /// <summary>The number set for this game, or 0.</summary>
    public int GetGameRoundCount(GameType gameType) => roundCounts.GetValueOrDefault(gameType);

    private sealed class Holder
    {
        public DebugSettingsManager? Instance;
    }
}
