/*
 * Finds the background picture for a language. The table is written by picture, since many
 * languages share one, and is turned round once, when the class is initialised, into a lookup by
 * language. GetBackgroundPattern takes the name from that lookup, or the fallback name, puts the
 * root path before it and loads the sprite. Callers have to cope with null: FieldWallpaper, for
 * one, then leaves its tiles as they are.
 */
namespace Norvi.app.ui;

/// <summary>The pattern that fills the background while a language is learned.</summary>
public static class LanguagePatternLoader
{
    /// <summary>
    /// Ends in a slash because the picture's name is appended as it is: French gives
    /// "LanguagePatterns/french".
    /// </summary>
    public const string LanguagePatternPathRoot = "LanguagePatterns/";

    /// <summary>
    /// Used for a language that no list below names, Language.Unknown among them, which gives
    /// "LanguagePatterns/0". It steps in only for a missing entry, not for a missing picture: when
    /// a listed language's picture can't be loaded, this one is not tried in its place.
    /// </summary>
    private const string Fallback = "0";

    /// <summary>
    /// Each key is the last part of a resource path, so renaming one means renaming its picture
    /// too. A key need not describe its languages: Finnish and Quechua both use "musictree". A
    /// language may stand in one list only, as a second entry, even under the same key, makes the
    /// lookup below throw while the class is initialised, and then no pattern can be had at all. To
    /// give a language another picture, move it rather than copy it. One left out altogether is
    /// allowed and gets the fallback.
    /// </summary>
    private static readonly Dictionary<string, Language[]> LanguagesOfPatterns = new()
    {
        ["american"] = [Language.American_English],
        ["english"] = [Language.British_English],
        ["french"] = [Language.French],
        ["german"] = [Language.German],
        ["spanish"] = [Language.Spanish],
        ["italian"] = [Language.Italian],
        ["mosque"] =
        [
            Language.Russian, Language.Romanian, Language.Latvian, Language.Ukrainian, Language.Georgian, Language.Belarusian,
            Language.Chuvash,
        ],
        ["dutch"] = [Language.Dutch],
        ["portuguese"] = [Language.Portuguese],
        ["swedish"] = [Language.Swedish],
        ["scandinavia1"] = [Language.Norwegian, Language.Danish, Language.Faroese],
        ["musictree"] =
        [
            Language.Finnish, Language.Hungarian, Language.Czech, Language.Slovak, Language.Croatian, Language.Serbian,
            Language.Bulgarian, Language.Polish, Language.Albanian, Language.Latin, Language.Slovenian, Language.Sardinian,
            Language.Catalan, Language.Basque, Language.Lithuanian, Language.Amharic, Language.Lao, Language.Occitan,
            Language.Breton, Language.Corsican, Language.Quechua, Language.Luxembourgish, Language.Alsatian,
            Language.Macedonian, Language.Armenian, Language.Mongolian, Language.Kazakh, Language.Azerbaijani, Language.Kyrgyz,
            Language.Tajik, Language.Turkmen, Language.Occitan_Provençal, Language.Bosnian, Language.Esperanto,
            Language.Flemish, Language.Ilocano, Language.Sicilian, Language.Scots,
        ],
        ["musicpalm"] =
        [
            Language.Greek, Language.Maltese, Language.Urdu, Language.Persian_Iran, Language.Malay, Language.Indonesian,
            Language.Brazilian_Portuguese, Language.Haitian, Language.Khmer, Language.Manx, Language.Berber_Tarifit,
            Language.Pashto, Language.Malagasy, Language.Sinhala, Language.Cebuano, Language.Neapolitan,
        ],
        ["moonstar"] =
        [
            Language.Turkish, Language.Sorani_Kurdish, Language.Kurdish_Turkey, Language.Uzbek, Language.Persian_Afghanistan,
            Language.Arabic_Lebanese, Language.Arabic_Morocco,
        ],
        ["handstar"] = [Language.Hebrew, Language.Yiddish],
        ["egypt"] = [Language.Arabic_Egypt],
        ["mandarin"] = [Language.Chinese_Mandarin],
        ["japanese"] = [Language.Japanese],
        ["beersunfish"] = [Language.Welsh, Language.Cornish, Language.Jèrriais],
        ["palmsun"] =
        [
            Language.Hindi, Language.Bengali, Language.Punjabi_India, Language.Marathi, Language.Assamese, Language.Kannada,
            Language.Gujarati, Language.Malayalam, Language.Telugu, Language.Tamil, Language.Sindhi,
            Language.Australian_English, Language.Kachchi, Language.Oriya, Language.English_India, Language.Punjabi_Pakistan,
        ],
        ["gazelle"] =
        [
            Language.Zulu, Language.Tswana, Language.Afrikaans, Language.Xhosa, Language.Southern_Sotho, Language.Yoruba,
            Language.Hausa, Language.Shona, Language.Tumbuka, Language.Tigrinya, Language.Lingala, Language.Chibemba,
            Language.Kinyarwanda, Language.Wolof, Language.Oromo,
        ],
        ["swahili"] = [Language.Swahili],
        ["icelandic"] = [Language.Icelandic],
        ["sunfan"] =
        [
            Language.Thai, Language.Vietnamese, Language.Korean, Language.Burmese, Language.Dzongkha, Language.Javanese,
        ],
        ["turtle"] =
        [
            Language.Tok_Pisin, Language.Papiamento, Language.Hawaiian, Language.Maori, Language.Samoan, Language.Fijian,
        ],
        ["irish"] = [Language.Irish],
        ["cantonese"] = [Language.Cantonese],
        ["tibetan"] = [Language.Tibetan],
        ["cowsun"] = [Language.Latin_American_Spanish, Language.Aymara, Language.Spanish_Argentina],
        ["brolley"] = [Language.Scottish_Gaelic, Language.Galician, Language.Scottish_Standard_English],
        ["block"] = [Language.Northern_Sami, Language.Estonian, Language.Swiss_German, Language.Romansh, Language.Greenlandic],
        ["thumbsup"] = [Language.Filipino_Tagalog],
        ["nepali"] = [Language.Nepali],
        ["msa"] = [Language.Modern_Standard_Arabic],
        ["navajo"] = [Language.Navajo],
        ["cockney"] = [Language.English_Cockney],
        ["maple"] = [Language.Canadian_English, Language.Canadian_French],
        ["chewa"] = [Language.Chewa],
        ["ndebele"] = [Language.Ndebele],
        ["frisian"] = [Language.Frisian],
    };

    /// <summary>
    /// Flattens the table into pairs of language and picture and keys them by language:
    /// "scandinavia1" becomes three entries, for Norwegian, Danish and Faroese, all with that name.
    /// It has to stay below LanguagesOfPatterns, because static fields are initialised from top to
    /// bottom and the table would still be null if this came first.
    /// </summary>
    private static readonly Dictionary<Language, string> ImageMapping =
        LanguagesOfPatterns.SelectMany(entry => entry.Value, (entry, language) => (language, entry.Key)).ToDictionary();

    /// <summary>Null when the picture is missing.</summary>
    public static Sprite? GetBackgroundPattern(Language language) =>
        Resources.Load<Sprite>(LanguagePatternPathRoot + ImageMapping.GetValueOrDefault(language, Fallback));
}
