namespace Norvi.app.activities.game;

/// <summary>The pair of languages that a game is played in.</summary>
public interface IGameContext
{
    /// <summary>The language of the interface.</summary>
    Language Source { get; }

    /// <summary>The language that is learned.</summary>
    Language Target { get; }

    /// <summary>The topic teaches the letters of a script.</summary>
    bool AlphabetTopic { get; }
}

public sealed class GameContext(Language source, Language target, bool alphabetTopic) : IGameContext
{
    public Language Source { get; } = source;
    public Language Target { get; } = target;
    public bool AlphabetTopic { get; } = alphabetTopic;

    public static IGameContext GetContext(Language source, Language target, bool alphabetTopic) =>
        new GameContext(source, target, alphabetTopic);
}
