namespace Norvi.app.database;

/// <summary>The text of one phrase in one language. Whoever holds it sees the changes of all others.</summary>
public sealed class PhraseData(string? zScriptSource, string? zScriptTarget, string? zTransliteration)
{
    public static PhraseData Empty { get; } = new("", "", "");

    /// <summary>The phrase in its own script.</summary>
    public string? ScriptSource { get; } = zScriptSource;

    /// <summary>The phrase as it is shown to a learner of its language.</summary>
    public string? ScriptTarget { get; private set; } = zScriptTarget;

    public string? Transliteration { get; } = zTransliteration;

    public void ReplaceTargetWithSource() => ScriptTarget = ScriptSource;
}
