namespace Norvi.app.activities.game;

/// <summary>The state of the quiz game.</summary>
public sealed class QuizGameLayout(IGameContext gameContext, IForcedLayout? forcedLayout) : SubRoundGameLayout(gameContext, forcedLayout);
