namespace Norvi.app.activities.game;

/// <summary>One of the two voices of a <see cref="GenderRandomiser"/>, which change places after each round.</summary>
public enum GameVoice
{
    Primary,
    Secondary,
}

/// <summary>Who says what in a card game.</summary>
/// <param name="Picked">The phrase of the card that the learner has picked.</param>
/// <param name="Yes">The praise of a right answer.</param>
/// <param name="No">What is said to a wrong one.</param>
/// <param name="WellDone">The praise on the score screen.</param>
public sealed record CardGameVoices(GameVoice Picked, GameVoice Yes, GameVoice No, GameVoice WellDone);
