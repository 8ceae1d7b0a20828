namespace Norvi.shared.models;

/// <summary>What is fixed about a language.</summary>
internal sealed class LanguageDescription(string name, string languageCode)
{
    /// <summary>The English display name.</summary>
    public string Name { get; } = name;

    /// <summary>The IETF-style tag, in lower case.</summary>
    public string LanguageCode { get; } = languageCode;

    /// <summary>The script is written from right to left.</summary>
    public bool RTL { get; init; }

    /// <summary>The engine's own text renderer can draw the script.</summary>
    public bool UseEngineRender { get; init; } = true;

    public FontFace FontFace { get; init; } = FontFace.NotoSans;

    /// <summary>Another language owns the tag, so the tag never leads to this one.</summary>
    public bool SkipInCodeLookup { get; init; }
}
