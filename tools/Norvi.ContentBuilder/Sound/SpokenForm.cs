using System.Text.RegularExpressions;
using Norvi.ContentBuilder.Tables;

namespace Norvi.ContentBuilder.Sound;

/// <summary>Writes a text so that the speech program pronounces it well.</summary>
public static partial class SpokenForm
{
    private const string Sukun = "\u0652", TaMarbuta = "\u0629", Ha = "\u0647";

    public static string Of(Language language, PhraseText text) => language.Voice switch
    {
        // This voice reads Latin letters with tones; the one for characters takes most of them for English.
        "cmn-latn-pinyin" => text.Transliteration ?? text.Text,
        "ar" => Arabic(text),
        _ => text.Text,
    };

    private static string Arabic(PhraseText text)
    {
        var words = text.Text.Normalize().Split(' ');
        var readings = text.Transliteration?.Split(' ') ?? [];
        for (var i = 0; i < words.Length; i++)
        {
            // The last letter of many nouns is a "t" only where the next word belongs to them.
            var isT = i < words.Length - 1 && readings.Length == words.Length && readings[i].EndsWith('t');
            words[i] = isT ? words[i] : LastTaMarbuta().Replace(words[i], Ha);
            words[i] = ArticleAfterBi().Replace(words[i], "");
            // The program drops the vowel of a doubled letter, so that letter is written twice.
            // After the article it doubles the letter itself.
            words[i] = DoubledAfterArticle().Replace(words[i], "");
            words[i] = Doubled().Replace(words[i], "$1" + Sukun + "$1$2");
            // It hears "your" in every last k.
            words[i] = LastKaf().Replace(words[i], "$0" + Sukun);
        }

        return string.Join(' ', words);
    }

    [GeneratedRegex(TaMarbuta + @"(?=[^\p{L}\p{M}]*$)")]
    private static partial Regex LastTaMarbuta();

    [GeneratedRegex("(?<=^\u0628\u0650)\u0627(?=\u0644)")]
    private static partial Regex ArticleAfterBi();

    [GeneratedRegex("(?<=^\u0627\u0644\\p{L}[\u064B-\u0650])\u0651")]
    private static partial Regex DoubledAfterArticle();

    [GeneratedRegex("(\\p{L})([\u064B-\u0650])\u0651")]
    private static partial Regex Doubled();

    [GeneratedRegex("\u0643(?=[^\\p{L}\\p{M}]*$)")]
    private static partial Regex LastKaf();
}
