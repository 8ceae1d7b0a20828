namespace Norvi.app.ui;

/// <summary>The card of the score screen, with its slides, and behind it the room for celebrations.</summary>
public sealed class ScorePanel : Component
{
    [Part] public Slider ScoreSlider { get; private set; } = null!;
}
