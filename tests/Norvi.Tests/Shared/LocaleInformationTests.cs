/*
 * Checks how a device's culture becomes an interface language: PreciseLocale splits the UI culture
 * into language and region, LocaleInformation joins them into a lower-case key, and its lookups
 * turn a locale into a supported language or a description.
 */
using System.Globalization;
using Norvi.shared.models;
using Norvi.util.locale;

namespace Norvi.Tests.Shared;

public class LocaleInformationTests
{
    /// <summary>
    /// A region without an entry of its own falls back to the language, as pt with AO gives
    /// Portuguese. Case is forgiven for "EN" with "GB" but not for "EN" with "IN", so callers
    /// should pass the language in lower case.
    /// </summary>
    [Theory]
    [InlineData("en", "US", Language.American_English)]
    [InlineData("en", "IN", Language.British_English)]
    [InlineData("en", "IE", Language.British_English)]
    [InlineData("EN", "GB", Language.British_English)]
    [InlineData("EN", "IN", Language.Unknown)]
    [InlineData("pt", "BR", Language.Brazilian_Portuguese)]
    [InlineData("pt", "AO", Language.Portuguese)]
    [InlineData("es", "MX", Language.Latin_American_Spanish)]
    [InlineData("es", "AR", Language.Spanish_Argentina)]
    [InlineData("es", "US", Language.Spanish)]
    [InlineData("zh", "TW", Language.Cantonese)]
    [InlineData("zh", null, Language.Chinese_Mandarin)]
    [InlineData("cy", "GB", Language.British_English)]
    [InlineData("de", "CH", Language.Swiss_German)]
    [InlineData("skr", "", Language.Punjabi_Pakistan)]
    [InlineData("xx", "XX", Language.Unknown)]
    [InlineData("", "GB", Language.Unknown)]
    [InlineData(null, null, Language.Unknown)]
    public void A_locale_gives_the_language_of_the_interface(string? language, string? region, Language expected)
    {
        Assert.Equal(expected, LocaleInformation.GetLanguageForLocale(language, region));
    }

    /// <summary>
    /// The spoken language and the fallback are separate values: Breton is spoken for "br", but the
    /// fallback is French.
    /// </summary>
    [Theory]
    [InlineData("zh-tw", "Chinese (Taiwan)", Language.Taiwanese_Hokkien, Language.Cantonese)]
    [InlineData("de-at", "German (Austria)", Language.German, Language.German)]
    [InlineData("br", "Breton", Language.Breton, Language.French)]
    public void A_locale_is_described(string locale, string name, Language spoken, Language fallback) =>
        Assert.Equal(new(locale, name, spoken, fallback), LocaleInformation.GetRegionInfo(locale));

    [Theory]
    [InlineData("en-GB", "en", "GB", "en-gb")]
    [InlineData("zh-Hant-TW", "zh", "TW", "zh-tw")]
    [InlineData("es-419", "es", "419", "es-419")]
    [InlineData("ca-ES-valencia", "ca", "ES", "ca-es")]
    [InlineData("is-IS", "is", "IS", "is-is")]
    [InlineData("sw", "sw", null, "sw")]
    [InlineData("", null, null, null)]
    public void The_device_tells_language_and_region(string culture, string? language, string? region, string? key)
    {
        CultureInfo.CurrentCulture = new CultureInfo("tr-TR");
        CultureInfo.CurrentUICulture = new CultureInfo(culture);

        // Script and variant are dropped, so zh-Hant-TW gives zh and TW. The invariant culture
        // gives null for both parts and for the key.
        Assert.Equal((language, region), (PreciseLocale.Language, PreciseLocale.Region));
        Assert.Equal(key, LocaleInformation.GetCurrentLanguageAndRegion());
    }
}
