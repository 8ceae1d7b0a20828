using Norvi.app.events.game;
using Norvi.util.eventsystem;

namespace Norvi.app.ui;

/// <summary>Tells the game that a button has stopped showing that its sound plays. The button's clip calls it.</summary>
public sealed class PlayButtonAnimationHandler : Component
{
    public void PlayBackAnimFinished() => EventQueue.SendEvent(new PlayButtonAnimEvent());
}
