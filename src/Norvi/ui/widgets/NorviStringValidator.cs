using System.Text.RegularExpressions;

namespace Norvi.app.ui;

/// <summary>Rules for what learners type: for whole texts, and for characters that are about to enter a field.</summary>
public static partial class NorviStringValidator
{
    /// <summary>Most characters in a search for a language.</summary>
    public const int MAX_STRING_LENGTH = 50;

    /// <summary>Stands for a space where the field would take one for the end of a word.</summary>
    public const char WHITESPACE_REPLACEMENT = '\u0254';

    private const char Nothing = '\0';

    [GeneratedRegex(
        @"\A[a-z0-9!#$%&'*+\-/=?^_`{|}~]+(\.[a-z0-9!#$%&'*+\-/=?^_`{|}~]+)*@([a-z0-9]([a-z0-9\-]*[a-z0-9])?\.)+[a-z0-9][a-z0-9\-]*[a-z0-9]\z",
        RegexOptions.IgnoreCase | RegexOptions.CultureInvariant)]
    private static partial Regex EMAIL_REGEX { get; }

    public static bool ValidateEmail(string? text) => text is not null && EMAIL_REGEX.IsMatch(text) && text.All(char.IsAscii);

#pragma warning disable IDE0060 // The form of all rules for characters.
    public static char ValidateNoNewLine(string text, int index, char added) => added is '\n' or '\r' ? Nothing : added;

    /// <summary>No language has a number in its name.</summary>
    public static char ValidateLanguageNameInput(string text, int index, char added) =>
        added == '\n' || char.IsNumber(added) ? Nothing : added;

    public static char ReplaceWhiteSpace(string text, int index, char added) => char.IsWhiteSpace(added) ? WHITESPACE_REPLACEMENT : added;
#pragma warning restore IDE0060

    /// <summary>Shows a text in the empty field.</summary>
    public static void SetTemporaryText(FocusedInputFieldTMP field, string text)
    {
        if (field.Placeholder is { } placeholder) placeholder.Text = text.Replace("\n", "", StringComparison.Ordinal);
    }
}
