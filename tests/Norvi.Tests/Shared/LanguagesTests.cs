/*
 * Pins down the language tables and the helpers around them: facts per language, lookup by tag,
 * text or number, the choice between two languages, cultures, activity types and sorting by
 * translated name. Theories give hand-picked values, and one fact walks the whole enum and
 * compares totals, so a change to a single language can show up in either place. The lookups are
 * checked with unusable input too, which has to end in Unknown and not in an exception.
 */
using System.Globalization;
using Norvi.shared.models;

namespace Norvi.Tests.Shared;

public class LanguagesTests
{
    /// <summary>
    /// 151 is a number without a member, one of the three gaps in the enum. It shows the fallbacks:
    /// tag "en", the number itself as the name, and no engine rendering, whereas Unknown does get
    /// engine rendering.
    /// </summary>
    private const Language Nobody = (Language)151;

    /// <summary>
    /// Neighbouring rows show facts that can't be derived from each other. Uyghur shares its font
    /// with Arabic but isn't right-to-left, and Cantonese shares its font with Mandarin but wraps
    /// as "default". The code is padded to three digits, so Russian, 7, gives "007".
    /// </summary>
    [Theory]
    [InlineData(Language.Unknown, "000", "en", "(Unknown)", FontFace.NotoSans, false, true, "default")]
    [InlineData(Language.Russian, "007", "ru", "Russian", FontFace.NotoSans, false, true, "default")]
    [InlineData(Language.Hebrew, "017", "he", "Hebrew", FontFace.NotoSansHebrew, true, true, "default")]
    [InlineData(Language.Chinese_Mandarin, "019", "zh", "Chinese (Mandarin)", FontFace.NotoSansSC, false, true, "chinese")]
    [InlineData(Language.Japanese, "020", "ja", "Japanese", FontFace.NotoSansJP, false, true, "japanese")]
    [InlineData(Language.Thai, "040", "th", "Thai", FontFace.NotoSansThai, false, true, "thai")]
    [InlineData(Language.Korean, "042", "ko", "Korean", FontFace.NotoSansKR, false, true, "korean")]
    [InlineData(Language.Cantonese, "048", "yue", "Cantonese", FontFace.NotoSansSC, false, true, "default")]
    [InlineData(Language.Tok_Pisin, "043", "tpi", "Tok Pisin", FontFace.NotoSans, false, true, "default")]
    [InlineData(Language.Arabic, "141", "ar", "Arabic (Classical)", FontFace.NotoNaskhArabic, true, false, "default")]
    [InlineData(Language.Uyghur, "239", "ug", "Uyghur", FontFace.NotoNaskhArabic, false, false, "default")]
    [InlineData(Language.Chinese_Pu_Xian, "255", "cpx", "Chinese (Pu-Xian)", FontFace.NotoSansSC, false, true, "chinese")]
    [InlineData(Language.Kusunda, "276", "kgg", "Kusunda", FontFace.NotoSans, false, true, "default")]
    [InlineData(Nobody, "151", "en", "151", FontFace.NotoSans, false, false, "default")]
    public void Each_language_has_its_facts(
        Language language, string number, string tag, string name, FontFace face, bool rtl, bool engineRender, string wrap)
    {
        Assert.Equal(number, Languages.GetEnumCode(language));
        Assert.Equal(tag, Languages.GetCode(language));
        Assert.Equal(name, Languages.GetName(language));
        Assert.Equal(face, Languages.GetFontFace(language));
        Assert.Equal(rtl, Languages.IsRTL(language));
        Assert.Equal(engineRender, Languages.UsesEngineTextRender(language));
        Assert.Equal(wrap, Languages.GetTextWrapMethod(language));
    }

    /// <summary>The numbers are in files and on servers: a member that moves or goes takes a learner's progress with it.</summary>
    [Fact]
    public void The_whole_table_is_complete()
    {
        var all = Enum.GetValues<Language>();

        // GetValues returns members sorted by value and repeats a value that two names share, so
        // this comparison catches a missing number, a new one and an alias alike. 0 to 276 without
        // three gaps leaves 274 members.
        Assert.Equal(Enumerable.Range(0, 277).Except([151, 207, 257]), all.Select(language => (int)language));
        Assert.Equal(20, all.Count(Languages.IsRTL));
        Assert.Equal(41, all.Count(language => !Languages.UsesEngineTextRender(language)));
        Assert.Equal(64, all.Count(language => Languages.GetFontFace(language) != FontFace.NotoSans));
        Assert.Equal(9, all.Count(Languages.IsEnglish));
        Assert.Equal(5, all.Count(language => !Languages.IsSpaceDelimitedText(language)));
        // Counts languages whose tag leads back to a different one, because several can share a
        // tag. Arabic has "ar", which belongs to Modern_Standard_Arabic, and Unknown has "en",
        // which belongs to English_India. A new language with a tag already taken raises this
        // number.
        Assert.Equal(13, all.Count(language => Languages.GetLanguageByCode(Languages.GetCode(language)) != language));
    }

    /// <summary>
    /// Matching is case-sensitive: "en-gb" is found and "EN-GB" is not. Where languages share a
    /// tag, one fixed owner is returned, so "en" gives English_India and not British_English.
    /// </summary>
    [Theory]
    [InlineData("en", Language.English_India)]
    [InlineData("en-gb", Language.British_English)]
    [InlineData("EN-GB", Language.Unknown)]
    [InlineData("es", Language.Spanish)]
    [InlineData("zh", Language.Chinese_Mandarin)]
    [InlineData("ar", Language.Modern_Standard_Arabic)]
    [InlineData("nrf", Language.Guernésiais)]
    [InlineData("wuu", Language.Chinese_Wu)]
    [InlineData("grc", Language.Ancient_Greek)]
    [InlineData("", Language.Unknown)]
    [InlineData(null, Language.Unknown)]
    public void A_tag_leads_to_the_one_language_that_owns_it(string? tag, Language language)
    {
        Assert.Equal(language, Languages.GetLanguageByCode(tag));
    }

    /// <summary>
    /// Text may be a number or an exact member name. Spaces are tolerated even inside a number, so
    /// "00 44 " is read as 44, and a number too large for an int gives Unknown. "999" comes back as
    /// an undefined value, so callers of this overload can't assume that the result is a member.
    /// </summary>
    [Theory]
    [InlineData("007", Language.Russian)]
    [InlineData("000", Language.Unknown)]
    [InlineData("00 44 ", Language.Irish)]
    [InlineData("French", Language.French)]
    [InlineData("Jèrriais", Language.Jèrriais)]
    [InlineData("french", Language.Unknown)]
    [InlineData("French,German", Language.Unknown)]
    [InlineData("99999999999", Language.Unknown)]
    [InlineData("999", (Language)999)]
    [InlineData(null, Language.Unknown)]
    public void Text_from_links_and_files_gives_a_language(string? text, Language language)
    {
        Assert.Equal(language, Languages.GetLanguage(text));
    }

    /// <summary>
    /// Unlike the text overload, this one accepts only defined members: 277 lies just past the end
    /// and 207 is a gap. 4294967298 is 2^32 + 2, which a plain cast to int would turn into 2, a
    /// real member, so the range has to be checked before narrowing.
    /// </summary>
    [Theory]
    [InlineData(276L, Language.Kusunda)]
    [InlineData(277L, Language.Unknown)]
    [InlineData(207L, Language.Unknown)]
    [InlineData(-1L, Language.Unknown)]
    [InlineData(4294967298L, Language.Unknown)]
    [InlineData(null, Language.Unknown)]
    public void Only_numbers_of_members_give_a_language(long? number, Language language)
    {
        Assert.Equal(language, Languages.GetLanguage(number));
    }

    /// <summary>
    /// The order of the arguments matters: English and Hindi give whichever is the target. No
    /// single ranking explains the rows either, since Japanese wins over Hindi, Hindi over Urdu,
    /// and Urdu over Japanese.
    /// </summary>
    [Theory]
    [InlineData(Language.British_English, Language.Hindi, Language.Hindi)]
    [InlineData(Language.Hindi, Language.British_English, Language.British_English)]
    [InlineData(Language.Japanese, Language.Urdu, Language.Urdu)]
    [InlineData(Language.Japanese, Language.Hindi, Language.Japanese)]
    [InlineData(Language.Hindi, Language.Urdu, Language.Hindi)]
    public void One_of_two_languages_decides_how_a_mixed_text_is_drawn(Language source, Language target, Language decides)
    {
        Assert.Equal(decides, Languages.LanguageForMixedText(source, target));
    }

    /// <summary>
    /// The invariant culture has an empty name. Tok Pisin has the tag "tpi" and still gets that
    /// culture, so having a tag doesn't promise a specific culture.
    /// </summary>
    [Theory]
    [InlineData(Language.British_English, "en-GB")]
    [InlineData(Language.French, "fr-FR")]
    [InlineData(Language.Tok_Pisin, "")]
    [InlineData(Language.Savo, "")]
    public void Cultures_have_a_region_or_are_the_invariant_one(Language language, string culture)
    {
        Assert.Equal(culture, Languages.GetCultureInfo(language).Name);
    }

    /// <summary>
    /// Names match by exact case after trimming, and a number in text form works as well. The
    /// "va,pa" row guards against enum parsing, which would otherwise combine comma-separated names
    /// into one value.
    /// </summary>
    [Theory]
    [InlineData("va", eActivityType.va)]
    [InlineData(" vpa ", eActivityType.vpa)]
    [InlineData("3", eActivityType.vpa)]
    [InlineData("VA", eActivityType.unknown)]
    [InlineData("va,pa", eActivityType.unknown)]
    [InlineData("", eActivityType.unknown)]
    [InlineData(null, eActivityType.unknown)]
    public void Text_gives_an_activity_type(string? text, eActivityType activityType)
    {
        Assert.Equal(activityType, ActivityTypeUtility.Parse(text));
    }

    [Fact]
    public void Languages_are_ordered_by_their_translated_names()
    {
        string Translate(Language language) => language switch
        {
            Language.Spanish => "español",
            Language.Greek => "Ελληνικά",
            Language.Danish => "Ødansk",
            Language.German => "zysk",
            _ => "m",
        };
        // Ø separates the two cultures: Danish places it after z, so "Ødansk" follows "zysk",
        // while English sorts it near o. The ordering must therefore compare with the culture it
        // is given.
        var danish = new util.webapi.platform.LanguageOrdering(Translate, new CultureInfo("da-DK"));
        var english = new util.webapi.platform.LanguageOrdering(Translate, new CultureInfo("en-GB"));

        Assert.Equal([Language.Spanish, Language.German, Language.Danish], Sorted(danish));
        Assert.Equal([Language.Spanish, Language.Danish, Language.German], Sorted(english));
        // Unknown compares as equal to German although their names here, "m" and "zysk", differ,
        // so the result doesn't come from the names.
        Assert.Equal(0, english.Compare(Language.Unknown, Language.German));

        static IEnumerable<Language> Sorted(IComparer<Language> order) =>
            new[] { Language.German, Language.Danish, Language.Spanish }.Order(order);
    }
}
