namespace Norvi.app.ui;

/// <summary>Hears from the clip of a round button that the button has stopped showing a sound or a recording.</summary>
public interface IPlayBackAnimHandler
{
    void PlayBackAnimFinished();
}
