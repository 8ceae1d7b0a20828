using System.Globalization;

namespace Norvi.shared.models;

// What describes a locale, and decides nothing.
public static partial class LocaleInformation
{
    /// <summary>Locales that have another name here than in the framework, or another language than their code gives.</summary>
    private static readonly Dictionary<string, (string Name, Language Spoken)> Descriptions = new()
    {
        ["ar"] = ("Arabic (Standard)", Language.Arabic),
        ["cdo"] = ("Chinese_Min_Dong", Language.Chinese_Min_Dong),
        ["cy"] = ("Welsh", Language.British_English),
        ["en-bz"] = ("English (Belize)", Language.British_English),
        ["fa"] = ("Farsi", Language.Persian_Iran),
        ["ng"] = ("Ndonga", Language.Afrikaans),
        ["syr"] = ("Syriac", Language.Arabic_Syria),
        ["tig"] = ("Tigre", Language.Tigrinya),
        ["vo"] = ("Volapuk", Language.Esperanto),
        ["zh-tw"] = ("Chinese (Taiwan)", Language.Taiwanese_Hokkien),
    };

    private static LanguageRegionInfo Describe(string locale, Language fallback)
    {
        if (Descriptions.TryGetValue(locale, out var known)) return new(locale, known.Name, known.Spoken, fallback);
        var spoken = Languages.GetLanguageByCode(locale);
        return new(locale, GetEnglishName(locale), spoken == Language.Unknown ? fallback : spoken, fallback);
    }

    private static string GetEnglishName(string locale)
    {
        try
        {
            return CultureInfo.GetCultureInfo(locale).EnglishName;
        }
        catch (CultureNotFoundException)
        {
            return locale;
        }
    }

    /// <summary>A locale, its name, the language that is spoken there, and the one that the interface takes.</summary>
    public sealed record LanguageRegionInfo(
        string LanguageRegion, string LanguageStringInEnglish, Language ApplicationLanguage, Language FallbackLanguage);
}
