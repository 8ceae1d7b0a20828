namespace Norvi.app.activities.game;

/// <summary>The state of the memory game.</summary>
public sealed class MemoryGameLayout(IGameContext gameContext, IForcedLayout? forcedLayout) : SubRoundGameLayout(gameContext, forcedLayout);
