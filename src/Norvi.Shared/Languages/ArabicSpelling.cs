namespace Norvi.shared.models;

/// <summary>Arabic as it is typed, for searches. Texts for learners are written with all their signs.</summary>
public static class ArabicSpelling
{
    /// <summary>Lengthens a word and says nothing.</summary>
    private const char Stretch = 'ـ';

    /// <summary>Leaves out the vowel signs, and takes letters for one that differ only in careful writing. Other scripts stay as they are.</summary>
    public static string Simplify(string text) =>
        text.AsSpan().ContainsAnyInRange('\u0621', '\u0671') ? string.Concat(text.Where(letter => !IsSign(letter)).Select(Simplify)) : text;

    private static bool IsSign(char letter) => letter is Stretch or (>= '\u064B' and <= '\u065F') or '\u0670';

    private static char Simplify(char letter) => letter switch
    {
        'آ' or 'أ' or 'إ' or 'ٱ' => 'ا',
        'ؤ' => 'و',
        'ئ' or 'ى' => 'ي',
        'ة' => 'ه',
        _ => letter,
    };
}
