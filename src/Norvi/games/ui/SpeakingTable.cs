namespace Norvi.app.ui;

/// <summary>Where the learner records phrases in the speaking game: a row of cards, and above it the one that is chosen.</summary>
public sealed class SpeakingTable : Component
{
    [Part] public SceneObject AnswerArea { get; private set; } = null!;

    [Part] public SceneObject CardRow { get; private set; } = null!;
}
