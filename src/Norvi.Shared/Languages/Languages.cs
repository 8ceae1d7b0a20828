using System.Globalization;

namespace Norvi.shared.models;

/// <summary>
/// Answers every question about a single language. Numbers without a member are accepted everywhere and count as
/// languages about which nothing is known.
/// </summary>
public static class Languages
{
    private static readonly Dictionary<string, Language> LanguagesByCode = FindOwnersOfCodes();

    public static string GetCode(Language language) => GetDescription(language)?.LanguageCode ?? "en";

    public static Language GetLanguageByCode(string? ietfCode) =>
        ietfCode is null ? Language.Unknown : LanguagesByCode.GetValueOrDefault(ietfCode);

    public static Language GetLanguage(long? value) => value is { } number ? GetLanguage(number) : Language.Unknown;

    public static Language GetLanguage(long value) =>
        value == (int)value && LanguageDescriptions.All.ContainsKey((Language)value) ? (Language)value : Language.Unknown;

    /// <summary>Reads a member's name or a number, which may have leading zeros.</summary>
    public static Language GetLanguage(string? language) =>
        EnumText.TryParse<Language>(language?.TrimStart('0'), out var parsed) ? parsed : Language.Unknown;

    /// <summary>The number as files, folders and bundles have it in their names.</summary>
    public static string GetEnumCode(Language zLanguage) => ((int)zLanguage).ToString("D3", CultureInfo.InvariantCulture);

    public static string GetName(Language language) => GetDescription(language)?.Name ?? language.ToString();

    public static bool IsRTL(Language language) => GetDescription(language) is { RTL: true };

    public static bool UsesEngineTextRender(Language language) => GetDescription(language) is { UseEngineRender: true };

    public static FontFace GetFontFace(Language language) => GetDescription(language)?.FontFace ?? FontFace.NotoSans;

    /// <summary>Which of two languages decides the font and the rendering of a text that mixes them.</summary>
    public static Language LanguageForMixedText(Language zSourceLang, Language zTargetLang)
    {
        var targetDecides = GetFontFace(zSourceLang) == FontFace.NotoSans
            || UsesEngineTextRender(zTargetLang)
            || (UsesEngineTextRender(zSourceLang) && IsRTL(zTargetLang));
        return targetDecides ? zTargetLang : zSourceLang;
    }

    /// <summary>The name of the rule by which lines are broken.</summary>
    public static string GetTextWrapMethod(Language language) => language switch
    {
        Language.Thai => "thai",
        Language.Korean => "korean",
        Language.Japanese => "japanese",
        Language.Chinese_Mandarin or Language.Chinese_Hakka or Language.Chinese_Teochew or Language.Chinese_Shanghainese
            or Language.Chinese_Jinyu or Language.Chinese_Xiang or Language.Chinese_Wu or Language.Chinese_Gan
            or Language.Chinese_Min_Bei or Language.Chinese_Min_Dong or Language.Chinese_Huizhou
            or Language.Chinese_Min_Zhong or Language.Chinese_Pu_Xian => "chinese",
        _ => "default",
    };

    public static bool IsEnglish(Language language) => language
        is Language.American_English or Language.British_English or Language.English_Cockney
        or Language.Australian_English or Language.Canadian_English or Language.Scottish_Standard_English
        or Language.English_India or Language.English_Welsh or Language.English_Ireland;

    public static bool IsSpaceDelimitedText(Language language) => language
        is not (Language.Chinese_Mandarin or Language.Japanese or Language.Thai or Language.Korean or Language.Cantonese);

    /// <summary>The culture with a region for the language; the invariant one when the platform knows none.</summary>
    public static CultureInfo GetCultureInfo(Language language)
    {
        try
        {
            return CultureInfo.CreateSpecificCulture(GetCode(language));
        }
        catch (CultureNotFoundException)
        {
            return CultureInfo.InvariantCulture;
        }
        catch (NotImplementedException)
        {
            return CultureInfo.InstalledUICulture;
        }
    }

    private static Dictionary<string, Language> FindOwnersOfCodes()
    {
        var owners = new Dictionary<string, Language>();
        foreach (var (language, description) in LanguageDescriptions.All)
        {
            if (!description.SkipInCodeLookup) owners.TryAdd(description.LanguageCode, language);
        }
        return owners;
    }

    private static LanguageDescription? GetDescription(Language language) =>
        LanguageDescriptions.All.GetValueOrDefault(language);
}
