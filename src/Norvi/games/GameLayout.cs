namespace Norvi.app.activities.game;

/// <summary>The base of the states of all games. "Back" leads where the screen led from which the game was started.</summary>
public abstract class GameLayout(IGameContext gameContext, IForcedLayout? forcedLayout) : ForcedLayout(forcedLayout), IActivityLayout
{
    public IGameContext GameContext { get; } = gameContext;

    /// <summary>The learner learns the language of the interface.</summary>
    public bool SameLanguage => GameContext.Source == GameContext.Target;

    public virtual void Initialise(ActivityPage.ePage page) { }
}
