/*
 * Maps the device's locale to the language the interface is shown in. The whole mapping comes from
 * the Choices rows, which are turned once, when the type is initialised, into the
 * FallbackLanguages dictionary that the lookups read. A lookup starts from the codes of
 * PreciseLocale, joins them into a lower-case key such as "en-gb", and falls back to the language
 * code alone when that key isn't listed. GetRegionInfo uses the same dictionary to decide whether
 * a locale has a row, then leaves its name and spoken language to Describe.
 * GetLanguageWithoutRegion goes the other way, from a language through its locales to the
 * unregional code.
 */
using System.Diagnostics;
using Norvi.util.locale;

namespace Norvi.shared.models;

/// <summary>Chooses the language of the interface for the locale of the device.</summary>
public static partial class LocaleInformation
{
    /// <summary>
    /// Each row names an interface language and the locales that lead to it, in lower case and
    /// parted by exactly one space. A locale may stand in one row only, because ReadChoices throws
    /// on a second one and the type then fails to initialise. Where a row spans several strings,
    /// each but the last must end in a space, or two codes would melt into one. The order within a
    /// row matters too: GetLanguageWithoutRegion takes the first locale that has a hyphen.
    /// </summary>
    private static readonly (Language Language, string Locales)[] Choices =
    [
        (Language.American_English, "ch chr dak en-bz en-cb en-us haw nv"),
        (Language.British_English,
            "ach brx cy cy-gb dcc dgo din dv dv-mv dz en en-gb en-ie en-jm en-nz en-ph en-tt en-za en-zw fuc fue " +
            "fuf ga gd gd-ie gv hz knn kok kok-in ks kw lus mag mnk mup ng nr nrf ns ns-za nso rar rom rw sat ss " +
            "st sx tlh ts ttj tw ve vo"),
        (Language.French, "bm br co dje fak fr fr-be fr-ch fr-fr fr-lu fr-mc frp gsw kg ln mos oc pcd rn sg ty wa"),
        (Language.German, "bar de de-at de-de de-li de-lu hsb rm sb"),
        (Language.Spanish, "an ast emy es es-es gn"),
        (Language.Italian, "fur it it-ch it-it nap"),
        (Language.Russian, "ab ba ce cv ru ru-mo ru-ru tt tt-ru"),
        (Language.Dutch, "fy nl nl-be nl-nl pap"),
        (Language.Portuguese, "pt pt-pt"),
        (Language.Swedish, "sv sv-fi sv-se sv-sv"),
        (Language.Norwegian, "lsm nb nb-no nn nn-no no se se-fi se-no se-se"),
        (Language.Danish, "da da-dk fo fo-fo"),
        (Language.Finnish, "fi fi-fi svs sz"),
        (Language.Hungarian, "hu hu-hu"),
        (Language.Greek, "el el-gr grc"),
        (Language.Turkish, "tr tr-tr"),
        (Language.Hebrew, "he he-il iw iw-il ji yi"),
        (Language.Chinese_Mandarin, "bo cdo cjy cpx czh czo gan hak hmn hsn mnp pcc ug wuu zh zh-cn zh-sg"),
        (Language.Japanese, "aib ja ja-jp"),
        (Language.Maltese, "mt mt-mt"),
        (Language.Czech, "cs cs-cz"),
        (Language.Slovak, "sk sk-sk"),
        (Language.Croatian, "hr hr-ba hr-hr"),
        (Language.Serbian, "me sr sr-ba sr-sp"),
        (Language.Bulgarian, "bg bg-bg"),
        (Language.Polish, "pl pl-pl"),
        (Language.Romanian, "mo ro ro-mo ro-ro"),
        (Language.Hindi, "bho hi hi-in hne mai sa sa-in"),
        (Language.Urdu, "ur ur-pk"),
        (Language.Zulu, "xh xh-za zu zu-za"),
        (Language.Swahili, "ki mas myx nyn pko sgc sw sw-ke tec teo"),
        (Language.Tswana, "tn tn-za"),
        (Language.Persian_Iran, "fa fa-ir"),
        (Language.Icelandic, "is is-is"),
        (Language.Afrikaans, "af af-za"),
        (Language.Malay, "iba kxd ms ms-bn ms-my"),
        (Language.Indonesian, "ext id id-id su tet"),
        (Language.Thai, "isn th th-th"),
        (Language.Vietnamese, "brb vi vi-vn"),
        (Language.Korean, "ko ko-kp ko-kr"),
        (Language.Tok_Pisin, "tpi"),
        (Language.Albanian, "sq sq-al"),
        (Language.Brazilian_Portuguese, "pt-br"),
        (Language.Cantonese, "yue zh-hk zh-mo zh-tw"),
        (Language.Bengali, "bn"),
        (Language.Punjabi_India, "pa pa-in"),
        (Language.Marathi, "mr mr-in"),
        (Language.Assamese, "as"),
        (Language.Kannada, "kn kn-in"),
        (Language.Gujarati, "gu gu-in"),
        (Language.Malayalam, "ml"),
        (Language.Telugu, "te te-in"),
        (Language.Tamil, "ta ta-in"),
        (Language.Sindhi, "sd"),
        (Language.Latin, "la"),
        (Language.Slovenian, "sl sl-si"),
        (Language.Sardinian, "sc"),
        (Language.Catalan, "ca ca-es"),
        (Language.Basque, "eu eu-es"),
        (Language.Latin_American_Spanish,
            "arn ay es-bo es-cl es-co es-cr es-do es-ec es-gt es-hn es-mx es-ni es-pa es-pe es-pr es-py es-sv " +
            "es-uy es-ve nah qu qu-bo qu-ec qu-pe"),
        (Language.Estonian, "et et-ee"),
        (Language.Latvian, "lv"),
        (Language.Lithuanian, "lt lt-lv"),
        (Language.Amharic, "am"),
        (Language.Haitian, "ht"),
        (Language.Igbo, "ig"),
        (Language.Yoruba, "yo"),
        (Language.Khmer, "km"),
        (Language.Lao, "lo"),
        (Language.Filipino_Tagalog, "bik fil hil tl tl-ph"),
        (Language.Ukrainian, "uk uk-ua"),
        (Language.Nepali, "ne"),
        (Language.Swiss_German, "de-ch"),
        (Language.Modern_Standard_Arabic,
            "ar ar-ae ar-bh ar-dz ar-eg ar-iq ar-jo ar-kw ar-lb ar-ly ar-ma ar-om ar-qa ar-sa ar-sy ar-tn ar-ye " +
            "arc kab rif syr syr-sy tig tzm"),
        (Language.Somali, "so"),
        (Language.Maori, "mi mi-nz"),
        (Language.Burmese, "mnw my"),
        (Language.Luxembourgish, "lb"),
        (Language.Pashto, "ps ps-ar"),
        (Language.Sorani_Kurdish, "ckb"),
        (Language.Hausa, "ha"),
        (Language.Georgian, "ka ka-ge"),
        (Language.Macedonian, "mk mk-mk"),
        (Language.Armenian, "hy hy-am"),
        (Language.Mongolian, "mn mn-mn"),
        (Language.Shona, "sn"),
        (Language.Malagasy, "mg"),
        (Language.Australian_English, "en-au"),
        (Language.Canadian_English, "cr en-ca iu"),
        (Language.Canadian_French, "fr-ca"),
        (Language.Greenlandic, "kl"),
        (Language.Kurdish_Turkey, "ku"),
        (Language.Sinhala, "si"),
        (Language.Kazakh, "kk kk-kz"),
        (Language.Azerbaijani, "az az-az"),
        (Language.Belarusian, "be be-by"),
        (Language.Uzbek, "uz uz-uz"),
        (Language.Kyrgyz, "ky ky-kg"),
        (Language.Tajik, "tg"),
        (Language.Turkmen, "tk"),
        (Language.Chewa, "ny"),
        (Language.Samoan, "sm"),
        (Language.Kachchi, "kfr"),
        (Language.Tumbuka, "tum"),
        (Language.Luganda, "lg"),
        (Language.Galician, "gl gl-es"),
        (Language.Tigrinya, "ti"),
        (Language.Persian_Afghanistan, "prs"),
        (Language.Cebuano, "ceb war"),
        (Language.Bosnian, "bs bs-ba"),
        (Language.Chibemba, "bem"),
        (Language.Esperanto, "eo"),
        (Language.Fijian, "fj"),
        (Language.Ilocano, "ilo"),
        (Language.Javanese, "jv"),
        (Language.Oriya, "or"),
        (Language.Wolof, "wo"),
        (Language.Spanish_Argentina, "es-ar"),
        (Language.Sicilian, "scn"),
        (Language.Pidgin_Nigerian, "pcm"),
        (Language.Oromo, "om pm"),
        (Language.Punjabi_Pakistan, "pa-pk skr"),
        (Language.Ladino, "lad"),
    ];

    /// <summary>
    /// Must stay below Choices: static fields are initialised in the order they are written, so
    /// ReadChoices would otherwise find Choices still null. Keys are compared exactly, case
    /// included.
    /// </summary>
    private static readonly Dictionary<string, Language> FallbackLanguages = ReadChoices();

    /// <summary>The locale of the device, such as "en-gb"; null when the device tells no language.</summary>
    public static string? GetCurrentLanguageAndRegion() => GetKey(PreciseLocale.Language, PreciseLocale.Region);

    /// <summary>
    /// Passes the code on as PreciseLocale gives it, without the lowering that GetKey does; null
    /// when there is none.
    /// </summary>
    public static string? GetCurrentLanguage() => PreciseLocale.Language;

    /// <summary>The interface language for the device; <see cref="Language.Unknown"/> when its locale is not known.</summary>
    public static Language GetLanguageForCurrentRegion() => GetLanguageForLocale(PreciseLocale.Language, PreciseLocale.Region);

    /// <summary>
    /// The language that the code of a regional form gives without its region: German for Swiss German, which is that of "de-ch".
    /// Any other language stays what it is.
    /// </summary>
    public static Language GetLanguageWithoutRegion(Language language)
    {
        // Empty for a language that has no row, which leaves only its own tag to be examined
        // below.
        var locales = Choices.Where(choice => choice.Language == language).SelectMany(choice => choice.Locales.Split(' '));
        // The row's locales come before the language's own tag, and the first with a hyphen wins.
        // For Cantonese "yue" is passed over and "zh-hk" taken; for American_English it is
        // "en-bz".
        var regional = locales.Append(Languages.GetCode(language)).FirstOrDefault(locale => locale.Contains('-'));
        // Only the part before the first hyphen is looked up, so "zh-hk" becomes "zh" and gives
        // Chinese_Mandarin. With no regional locale the key is "", which no row contains, and the
        // language itself comes back.
        return FallbackLanguages.GetValueOrDefault(regional?.Split('-')[0] ?? "", language);
    }

    /// <summary>The row of a locale such as "en-gb"; null when there is none.</summary>
    internal static LanguageRegionInfo? GetRegionInfo(string? regionStr) =>
        FallbackLanguages.TryGetValue(regionStr ?? "", out var fallback) ? Describe(regionStr!, fallback) : null;

    /// <summary>Tries language and region together, then the language alone as it was told.</summary>
    internal static Language GetLanguageForLocale(string? language, string? region)
    {
        // "zh" and "TW" give "zh-tw", which has a choice of its own, Cantonese, and so never
        // reaches the row of "zh".
        var key = GetKey(language, region);
        var found = GetLanguageForRegion(key);
        // Catches regions that no row lists: "es-419" isn't found, but "es" then gives Spanish.
        if (found == Language.Unknown) found = GetLanguageForRegion(language);
        // Reached only after both lookups failed. The caller still gets Unknown rather than an
        // exception, and has to choose a language itself.
        if (found == Language.Unknown) Trace.TraceWarning("Failed getting language for region " + key);
        return found;
    }

    /// <summary>
    /// A missing key yields the enum's zero value, which GetLanguageForLocale compares with
    /// Unknown, so Unknown has to remain the zero member. Null is turned into "" because a
    /// dictionary lookup throws on a null key.
    /// </summary>
    private static Language GetLanguageForRegion(string? regionStr) => FallbackLanguages.GetValueOrDefault(regionStr ?? "");

    private static Dictionary<string, Language> ReadChoices()
    {
        var languages = new Dictionary<string, Language>();
        foreach (var (language, locales) in Choices)
        {
            // Add is used rather than the indexer so that a locale listed twice fails at once
            // instead of silently taking the later row's language.
            foreach (var locale in locales.Split(' ')) languages.Add(locale, language);
        }
        return languages;
    }

    /// <summary>
    /// A region without a language gives null; a language without a region stands alone, with no
    /// trailing hyphen. Lowering is invariant because the keys are plain lower-case ASCII: under
    /// Turkish rules "fi-FI" would end in a dotless i and miss "fi-fi".
    /// </summary>
    private static string? GetKey(string? language, string? region) =>
        string.IsNullOrEmpty(language) ? null
        : string.IsNullOrEmpty(region) ? language.ToLowerInvariant()
        : $"{language}-{region}".ToLowerInvariant();
}
