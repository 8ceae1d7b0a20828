namespace Norvi.app.ui.search;

/// <summary>Further words that a language is found by.</summary>
public readonly record struct LanguageAliases(Language Language, string[] Aliases);
