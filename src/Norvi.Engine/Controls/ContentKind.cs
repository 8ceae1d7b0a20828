namespace Norvi.Engine;

/// <summary>What a text field is for. It decides which characters come in and whether they are shown.</summary>
public enum ContentKind
{
    Standard,

    /// <summary>No spaces, one "@".</summary>
    Email,

    /// <summary>Anything, shown as dots; it can't be copied.</summary>
    Password,

    /// <summary>Digits, and a minus before them.</summary>
    Integer,

    /// <summary>Like <see cref="Integer"/>, with one point.</summary>
    Decimal,

    /// <summary>Letters and digits of any script.</summary>
    Alphanumeric,

    /// <summary>Letters of any script with what stands between them in names.</summary>
    Name,
}

/// <summary>Decides about a character that is about to enter a text: the one to insert, or '\0' for none.</summary>
/// <param name="text">The text so far.</param>
/// <param name="index">Where the character goes.</param>
/// <param name="added">The character.</param>
public delegate char CharacterValidator(string text, int index, char added);

internal static class ContentKinds
{
    /// <summary>The rule of each kind that has one.</summary>
    private static readonly Dictionary<ContentKind, CharacterValidator> Rules = new()
    {
        [ContentKind.Email] = (text, _, added) => char.IsWhiteSpace(added) || (added == '@' && text.Contains('@')) ? '\0' : added,
        [ContentKind.Integer] = (text, index, added) => IsDigit(text, index, added) ? added : '\0',
        [ContentKind.Decimal] = (text, index, added) =>
        {
            if (added == ',') added = '.';
            return IsDigit(text, index, added) || (added == '.' && !text.Contains('.')) ? added : '\0';
        },
        [ContentKind.Alphanumeric] = (_, _, added) => IsWordPart(added) ? added : '\0',
        [ContentKind.Name] = (_, _, added) => (IsWordPart(added) && !char.IsDigit(added)) || added is ' ' or '-' or '.' or '\'' or '’' ? added : '\0',
    };

    public static CharacterValidator? RuleOf(ContentKind kind) => Rules.GetValueOrDefault(kind);

    private static bool IsDigit(string text, int index, char added) =>
        char.IsAsciiDigit(added) ? index > 0 || !text.StartsWith('-') : added == '-' && index == 0 && !text.StartsWith('-');

    /// <summary>Marks belong to their letters, and halves of a pair to letters beyond the first plane.</summary>
    private static bool IsWordPart(char character) =>
        char.IsLetterOrDigit(character) || char.IsSurrogate(character) || char.GetUnicodeCategory(character) is
            System.Globalization.UnicodeCategory.NonSpacingMark or System.Globalization.UnicodeCategory.SpacingCombiningMark;
}
