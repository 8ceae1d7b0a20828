namespace Norvi.app.activities.game;

/// <summary>The state of the hard game.</summary>
public sealed class HardGameLayout(IGameContext gameContext, IForcedLayout? forcedLayout) : SubRoundGameLayout(gameContext, forcedLayout);
