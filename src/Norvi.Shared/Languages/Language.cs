/*
 * Gives each language a fixed number and, through its LanguageDescription attribute, an English
 * display name, a language code and, where given, settings for direction, font and rendering. The
 * enum holds no logic: LanguageOrdering walks it with Enum.GetValues to rank languages by
 * translated name, and JsonSerializer, which registers no converter for enums, writes the bare
 * number. Some codes stand on several members, and in each such group just one member lacks
 * SkipInCodeLookup. A new entry therefore needs a number used once, a code with one unmarked
 * owner, and settings that suit its script.
 */
namespace Norvi.shared.models;

/// <summary>
/// Every language that can be taught or spoken by the interface. The numbers are wire values: the web service,
/// caches, files and content bundles carry them, so a number is never changed or reused.
/// </summary>
public enum Language
{
    /// <summary>
    /// Zero is what default(Language) gives, so a field that nothing has set reads as Unknown. It
    /// carries the code en but is marked SkipInCodeLookup; the unmarked owner of en is
    /// English_India. LanguageOrdering leaves this member out of its positions, so comparing it
    /// with French writes an error to the trace and returns 0, which a sort takes as equal.
    /// </summary>
    [LanguageDescription("(Unknown)", "en", SkipInCodeLookup = true)]
    Unknown = 0,

    /// <summary>
    /// Most English entries are told apart by region: en-us here, then en-gb, en-au, en-ca and
    /// en-ie. The whole code counts. Cutting the region off en-us leaves en, which stands on
    /// Unknown and English_India and not on this member.
    /// </summary>
    [LanguageDescription("English (American)", "en-us")]
    American_English = 1,

    [LanguageDescription("English (British)", "en-gb")]
    British_English = 2,

    [LanguageDescription("French", "fr")]
    French = 3,

    [LanguageDescription("German", "de")]
    German = 4,

    /// <summary>
    /// The unmarked owner of es. Latin_American_Spanish carries the same code, so the code alone
    /// cannot tell the two apart; data that must keep the difference needs the number, 5 or 66.
    /// </summary>
    [LanguageDescription("Spanish", "es")]
    Spanish = 5,

    [LanguageDescription("Italian", "it")]
    Italian = 6,

    [LanguageDescription("Russian", "ru")]
    Russian = 7,

    [LanguageDescription("Dutch", "nl")]
    Dutch = 8,

    [LanguageDescription("Portuguese", "pt")]
    Portuguese = 9,

    [LanguageDescription("Swedish", "sv")]
    Swedish = 10,

    [LanguageDescription("Norwegian", "no")]
    Norwegian = 11,

    [LanguageDescription("Danish", "da")]
    Danish = 12,

    [LanguageDescription("Finnish", "fi")]
    Finnish = 13,

    [LanguageDescription("Hungarian", "hu")]
    Hungarian = 14,

    [LanguageDescription("Greek", "el")]
    Greek = 15,

    [LanguageDescription("Turkish", "tr")]
    Turkish = 16,

    /// <summary>
    /// Direction and rendering are separate settings. Hebrew sets RTL and a font but leaves
    /// UseEngineRender at the attribute's default, as Yiddish does with the same font.
    /// </summary>
    [LanguageDescription("Hebrew", "he", RTL = true, FontFace = FontFace.NotoSansHebrew)]
    Hebrew = 17,

    /// <summary>
    /// Each entry that uses NotoNaskhArabic also sets UseEngineRender to false, whatever its
    /// language, so a new entry in this font should get both. Egyptian Arabic has a code of its
    /// own, ar-eg; plain ar stands on Modern_Standard_Arabic and Arabic.
    /// </summary>
    [LanguageDescription("Arabic (Egyptian)", "ar-eg", RTL = true, UseEngineRender = false, FontFace = FontFace.NotoNaskhArabic)]
    Arabic_Egypt = 18,

    /// <summary>
    /// The unmarked owner of zh. Chinese, Japanese and Korean share many code points for Han
    /// characters, and the font decides which regional shape is drawn. That is why these languages
    /// name different fonts, SC, JP and KR: the choice must follow the language, because the
    /// characters in a text do not show it.
    /// </summary>
    [LanguageDescription("Chinese (Mandarin)", "zh", FontFace = FontFace.NotoSansSC)]
    Chinese_Mandarin = 19,

    [LanguageDescription("Japanese", "ja", FontFace = FontFace.NotoSansJP)]
    Japanese = 20,

    [LanguageDescription("Welsh", "cy")]
    Welsh = 21,

    [LanguageDescription("Maltese", "mt")]
    Maltese = 22,

    [LanguageDescription("Czech", "cs")]
    Czech = 23,

    [LanguageDescription("Slovak", "sk")]
    Slovak = 24,

    [LanguageDescription("Croatian", "hr")]
    Croatian = 25,

    [LanguageDescription("Serbian", "sr")]
    Serbian = 26,

    [LanguageDescription("Bulgarian", "bg")]
    Bulgarian = 27,

    [LanguageDescription("Polish", "pl")]
    Polish = 28,

    [LanguageDescription("Romanian", "ro")]
    Romanian = 29,

    /// <summary>
    /// Each entry in the Devanagari font also sets UseEngineRender to false: Hindi, Marathi,
    /// Nepali, Sanskrit, Konkani, Bhojpuri, Chhattisgarhi and Bodo. Keep the two settings together
    /// when an entry is added or moved to this font.
    /// </summary>
    [LanguageDescription("Hindi", "hi", UseEngineRender = false, FontFace = FontFace.NotoSansDevanagari)]
    Hindi = 30,

    [LanguageDescription("Urdu", "ur", RTL = true, UseEngineRender = false, FontFace = FontFace.NotoNaskhArabic)]
    Urdu = 31,

    [LanguageDescription("Zulu", "zu")]
    Zulu = 32,

    [LanguageDescription("Swahili", "sw")]
    Swahili = 33,

    [LanguageDescription("Tswana", "tn")]
    Tswana = 34,

    /// <summary>
    /// The member name and the display name differ here, and Dari is a separate entry,
    /// Persian_Afghanistan, with the code prs. EnumText matches member names in exact case, so
    /// neither Persian nor persian_iran would parse as a Language, while Persian_Iran and 35 would.
    /// </summary>
    [LanguageDescription("Persian", "fa", RTL = true, UseEngineRender = false, FontFace = FontFace.NotoNaskhArabic)]
    Persian_Iran = 35,

    [LanguageDescription("Icelandic", "is")]
    Icelandic = 36,

    [LanguageDescription("Afrikaans", "af")]
    Afrikaans = 37,

    [LanguageDescription("Malay", "ms")]
    Malay = 38,

    [LanguageDescription("Indonesian", "id")]
    Indonesian = 39,

    [LanguageDescription("Thai", "th", FontFace = FontFace.NotoSansThai)]
    Thai = 40,

    [LanguageDescription("Vietnamese", "vi")]
    Vietnamese = 41,

    [LanguageDescription("Korean", "ko", FontFace = FontFace.NotoSansKR)]
    Korean = 42,

    [LanguageDescription("Tok Pisin", "tpi")]
    Tok_Pisin = 43,

    [LanguageDescription("Irish", "ga")]
    Irish = 44,

    [LanguageDescription("Xhosa", "xh")]
    Xhosa = 45,

    [LanguageDescription("Albanian", "sq")]
    Albanian = 46,

    /// <summary>
    /// Needs no SkipInCodeLookup, because pt-br and the pt of Portuguese are different codes when
    /// compared as whole strings.
    /// </summary>
    [LanguageDescription("Portuguese (Brazilian)", "pt-br")]
    Brazilian_Portuguese = 47,

    [LanguageDescription("Cantonese", "yue", FontFace = FontFace.NotoSansSC)]
    Cantonese = 48,

    [LanguageDescription("Tongan", "rar")]
    Tongan = 49,

    [LanguageDescription("Bengali", "bn", UseEngineRender = false, FontFace = FontFace.NotoSansBengali)]
    Bengali = 50,

    /// <summary>
    /// Punjabi is split by script as well as by country. This entry has the Gurmukhi font and no
    /// RTL; Punjabi_Pakistan, 262, has the Arabic font and RTL. Swapping one number for the other
    /// would therefore change how a text is laid out, not only its label.
    /// </summary>
    [LanguageDescription("Punjabi (Indian)", "pa-in", UseEngineRender = false, FontFace = FontFace.NotoSansGurmukhi)]
    Punjabi_India = 51,

    [LanguageDescription("Marathi", "mr", UseEngineRender = false, FontFace = FontFace.NotoSansDevanagari)]
    Marathi = 52,

    /// <summary>
    /// The font follows the script, not the language, so Assamese takes the Bengali font. In the
    /// same way Dzongkha takes the Tibetan one, Kachchi the Gujarati one and Tigrinya the Ethiopic
    /// one that Amharic uses.
    /// </summary>
    [LanguageDescription("Assamese", "as", UseEngineRender = false, FontFace = FontFace.NotoSansBengali)]
    Assamese = 53,

    [LanguageDescription("Kannada", "kn", UseEngineRender = false, FontFace = FontFace.NotoSansKannada)]
    Kannada = 54,

    [LanguageDescription("Gujarati", "gu", UseEngineRender = false, FontFace = FontFace.NotoSansGujarati)]
    Gujarati = 55,

    [LanguageDescription("Malayalam", "ml", FontFace = FontFace.NotoSansMalayalam)]
    Malayalam = 56,

    [LanguageDescription("Telugu", "te", UseEngineRender = false, FontFace = FontFace.NotoSansTelugu)]
    Telugu = 57,

    [LanguageDescription("Tamil", "ta", UseEngineRender = false, FontFace = FontFace.NotoSansTamil)]
    Tamil = 58,

    [LanguageDescription("Sindhi", "sd", RTL = true, UseEngineRender = false, FontFace = FontFace.NotoNaskhArabic)]
    Sindhi = 59,

    [LanguageDescription("Latin", "la")]
    Latin = 60,

    [LanguageDescription("Slovenian", "sl")]
    Slovenian = 61,

    [LanguageDescription("Tibetan", "bo", UseEngineRender = false, FontFace = FontFace.NotoSansTibetan)]
    Tibetan = 62,

    [LanguageDescription("Sardinian", "sc")]
    Sardinian = 63,

    [LanguageDescription("Catalan", "ca")]
    Catalan = 64,

    [LanguageDescription("Basque", "eu")]
    Basque = 65,

    /// <summary>
    /// The mark must stay as long as the code is es. Without it, es would have two unmarked owners,
    /// this member and Spanish.
    /// </summary>
    [LanguageDescription("Spanish (Latin American)", "es", SkipInCodeLookup = true)]
    Latin_American_Spanish = 66,

    [LanguageDescription("Scottish Gaelic", "gd")]
    Scottish_Gaelic = 67,

    [LanguageDescription("Savo", "svs")]
    Savo = 68,

    [LanguageDescription("Saami (Northern)", "se")]
    Northern_Sami = 69,

    [LanguageDescription("Estonian", "et")]
    Estonian = 70,

    [LanguageDescription("Latvian", "lv")]
    Latvian = 71,

    [LanguageDescription("Lithuanian", "lt")]
    Lithuanian = 72,

    [LanguageDescription("Amharic", "am", FontFace = FontFace.NotoSansEthiopic)]
    Amharic = 73,

    [LanguageDescription("Haitian Creole", "ht")]
    Haitian = 74,

    [LanguageDescription("Igbo", "ig")]
    Igbo = 75,

    [LanguageDescription("Sotho (Southern)", "sot")]
    Southern_Sotho = 76,

    [LanguageDescription("Yoruba", "yo")]
    Yoruba = 77,

    [LanguageDescription("Khmer", "km", UseEngineRender = false, FontFace = FontFace.NotoSansKhmer)]
    Khmer = 78,

    [LanguageDescription("Lao", "lo", FontFace = FontFace.NotoSansLao)]
    Lao = 79,

    [LanguageDescription("Filipino (Tagalog)", "fil")]
    Filipino_Tagalog = 80,

    [LanguageDescription("Occitan (Standard)", "oc")]
    Occitan = 81,

    [LanguageDescription("Breton", "br")]
    Breton = 82,

    [LanguageDescription("Ukrainian", "ua")]
    Ukrainian = 83,

    [LanguageDescription("Papiamentu", "pap")]
    Papiamento = 84,

    [LanguageDescription("Manx", "gv")]
    Manx = 85,

    [LanguageDescription("Ainu", "aib")]
    Ainu = 86,

    [LanguageDescription("Cornish", "kw")]
    Cornish = 87,

    [LanguageDescription("Nepali", "ne", UseEngineRender = false, FontFace = FontFace.NotoSansDevanagari)]
    Nepali = 88,

    [LanguageDescription("German (Swiss)", "gsw")]
    Swiss_German = 89,

    [LanguageDescription("Romansh", "rm")]
    Romansh = 90,

    [LanguageDescription("Corsican", "co")]
    Corsican = 91,

    [LanguageDescription("Arabic (Modern Standard)", "ar", RTL = true, UseEngineRender = false, FontFace = FontFace.NotoNaskhArabic)]
    Modern_Standard_Arabic = 92,

    /// <summary>
    /// The marked member of a group need not be the later one: the unmarked owner of nrf is
    /// Guernésiais, 152. The accent is part of the member name, and names are matched character by
    /// character, so Jerriais without it would not parse. The number 93 does not have that problem.
    /// </summary>
    [LanguageDescription("Jèrriais", "nrf", SkipInCodeLookup = true)]
    Jèrriais = 93,

    [LanguageDescription("Navajo", "nv")]
    Navajo = 94,

    [LanguageDescription("Somali", "som")]
    Somali = 95,

    [LanguageDescription("Hawaiian", "haw")]
    Hawaiian = 96,

    [LanguageDescription("Berber (Tarifit)", "rif")]
    Berber_Tarifit = 97,

    [LanguageDescription("Maori", "mi")]
    Maori = 98,

    [LanguageDescription("Yiddish", "yi", RTL = true, FontFace = FontFace.NotoSansHebrew)]
    Yiddish = 99,

    [LanguageDescription("Burmese", "mya", UseEngineRender = false, FontFace = FontFace.NotoSansMyanmarUI)]
    Burmese = 100,

    [LanguageDescription("Quechua", "qu")]
    Quechua = 101,

    [LanguageDescription("Luxembourgish", "lb")]
    Luxembourgish = 102,

    /// <summary>
    /// Going from member to code and back does not end where it began: 103 gives gsw, and the
    /// unmarked owner of gsw is Swiss_German, 89. Store the number where the difference matters.
    /// </summary>
    [LanguageDescription("Alsatian", "gsw", SkipInCodeLookup = true)]
    Alsatian = 103,

    [LanguageDescription("Pashto", "ps", RTL = true, UseEngineRender = false, FontFace = FontFace.NotoNaskhArabic)]
    Pashto = 104,

    /// <summary>
    /// The two Kurdish entries differ in more than their codes. Sorani is set up for Arabic script,
    /// with RTL, its font and UseEngineRender off, while Kurdish_Turkey, 119, sets none of these.
    /// </summary>
    [LanguageDescription("Kurdish (Sorani)", "ckb", RTL = true, UseEngineRender = false, FontFace = FontFace.NotoNaskhArabic)]
    Sorani_Kurdish = 105,

    [LanguageDescription("Hausa", "ha")]
    Hausa = 106,

    [LanguageDescription("Georgian", "ka", FontFace = FontFace.NotoSansGeorgian)]
    Georgian = 107,

    [LanguageDescription("Macedonian", "mk")]
    Macedonian = 108,

    [LanguageDescription("Armenian", "hy", FontFace = FontFace.NotoSansArmenian)]
    Armenian = 109,

    [LanguageDescription("Mongolian", "mn")]
    Mongolian = 110,

    [LanguageDescription("Maya", "emy")]
    Maya = 111,

    [LanguageDescription("Shona", "sn")]
    Shona = 112,

    [LanguageDescription("Malagasy", "mg")]
    Malagasy = 113,

    /// <summary>
    /// One of three marked entries that share en-gb with British_English, 2; the others are
    /// Scottish_Standard_English, 221, and English_Welsh, 260. From the code alone all four look
    /// the same.
    /// </summary>
    [LanguageDescription("English (Cockney)", "en-gb", SkipInCodeLookup = true)]
    English_Cockney = 114,

    [LanguageDescription("English (Australian)", "en-au")]
    Australian_English = 115,

    [LanguageDescription("English (Canadian)", "en-ca")]
    Canadian_English = 116,

    [LanguageDescription("French (Canadian)", "fr-ca")]
    Canadian_French = 117,

    [LanguageDescription("Greenlandic", "kl")]
    Greenlandic = 118,

    [LanguageDescription("Kurdish (Kurmanji)", "ku")]
    Kurdish_Turkey = 119,

    [LanguageDescription("Sinhala", "si", UseEngineRender = false, FontFace = FontFace.NotoSansSinhala)]
    Sinhala = 120,

    [LanguageDescription("Kazakh", "kk")]
    Kazakh = 121,

    [LanguageDescription("Tatar", "tt")]
    Tatar = 122,

    [LanguageDescription("Bashkir", "ba")]
    Bashkir = 123,

    [LanguageDescription("Azerbaijani", "az")]
    Azerbaijani = 124,

    [LanguageDescription("Belarusian", "be")]
    Belarusian = 125,

    [LanguageDescription("Uzbek", "uz")]
    Uzbek = 126,

    [LanguageDescription("Abkhaz", "ab")]
    Abkhazian = 127,

    [LanguageDescription("Chechen", "ce")]
    Chechen = 128,

    [LanguageDescription("Kyrgyz", "ky")]
    Kyrgyz = 129,

    [LanguageDescription("Tajik", "tg")]
    Tajik = 130,

    [LanguageDescription("Turkmen", "tk")]
    Turkmen = 131,

    [LanguageDescription("Isan", "isn")]
    Isan = 132,

    [LanguageDescription("Chewa", "ny")]
    Chewa = 133,

    [LanguageDescription("Sotho (Northern)", "nso")]
    Northern_Sotho = 134,

    [LanguageDescription("Chuvash", "cv")]
    Chuvash = 135,

    [LanguageDescription("Samoan", "sm")]
    Samoan = 136,

    /// <summary>
    /// Shares oc with Occitan, 81, which is the unmarked owner. The cedilla belongs to the member
    /// name and has to be present when the name is parsed.
    /// </summary>
    [LanguageDescription("Occitan (Provençal)", "oc", SkipInCodeLookup = true)]
    Occitan_Provençal = 137,

    [LanguageDescription("Twi", "tw")]
    Twi = 138,

    [LanguageDescription("Kachchi", "kfr", UseEngineRender = false, FontFace = FontFace.NotoSansGujarati)]
    Kachchi = 139,

    [LanguageDescription("Terik", "tec")]
    Terik = 140,

    /// <summary>
    /// The bare name Arabic means the classical language here, not Arabic in general. The unmarked
    /// owner of ar is Modern_Standard_Arabic, 92, so the code ar and the name Arabic lead to
    /// different members.
    /// </summary>
    [LanguageDescription("Arabic (Classical)", "ar", RTL = true, UseEngineRender = false, FontFace = FontFace.NotoNaskhArabic, SkipInCodeLookup = true)]
    Arabic = 141,

    [LanguageDescription("Tumbuka", "tum")]
    Tumbuka = 142,

    [LanguageDescription("Taiwanese (Hokkien)", "zh-tw")]
    Taiwanese_Hokkien = 143,

    [LanguageDescription("Ateso", "teo")]
    Ateso = 144,

    [LanguageDescription("Pokot", "pko")]
    Pokot = 145,

    [LanguageDescription("Kipsigis", "sgc")]
    Kipsigis = 146,

    [LanguageDescription("Acholi", "ach")]
    Acholi = 147,

    [LanguageDescription("Masaaba", "myx")]
    Masaaba = 148,

    [LanguageDescription("Luganda", "lg")]
    Luganda = 149,

    [LanguageDescription("Runyankole", "nyn")]
    Runyankole = 150,

    /// <summary>
    /// The number 151 has no member, yet Enum.TryParse also accepts numbers without one, so the
    /// text 151 would become a Language with no name and no attribute. LanguageOrdering finds no
    /// position for such a value, traces an error and returns 0. Code that reads the attribute must
    /// be ready to find none.
    /// </summary>
    [LanguageDescription("Guernésiais", "nrf")]
    Guernésiais = 152,

    [LanguageDescription("Galician", "gl")]
    Galician = 153,

    [LanguageDescription("Faroese", "fo")]
    Faroese = 154,

    [LanguageDescription("Kashmiri", "ks", RTL = true)]
    Kashmiri = 155,

    [LanguageDescription("Sanskrit", "sa", UseEngineRender = false, FontFace = FontFace.NotoSansDevanagari)]
    Sanskrit = 156,

    [LanguageDescription("Tigrinya", "tir", FontFace = FontFace.NotoSansEthiopic)]
    Tigrinya = 157,

    [LanguageDescription("Mizo", "lus")]
    Mizo = 158,

    [LanguageDescription("Ndebele", "nr")]
    Ndebele = 159,

    [LanguageDescription("Lingala", "ln")]
    Lingala = 160,

    /// <summary>
    /// Shares ny with Chewa, 133, which holds the code unmarked. The display names differ, so the
    /// two can still appear as separate entries in a list.
    /// </summary>
    [LanguageDescription("Nyanja", "ny", SkipInCodeLookup = true)]
    Nyanja = 161,

    [LanguageDescription("Dari", "prs", RTL = true, UseEngineRender = false, FontFace = FontFace.NotoNaskhArabic)]
    Persian_Afghanistan = 162,

    [LanguageDescription("Cebuano", "ceb")]
    Cebuano = 163,

    [LanguageDescription("Romani", "rom")]
    Romani = 164,

    [LanguageDescription("Herero", "hz")]
    Herero = 165,

    [LanguageDescription("Mandinka", "mnk")]
    Mandinka = 166,

    [LanguageDescription("Frisian", "fry")]
    Frisian = 167,

    [LanguageDescription("Cree", "cr")]
    Cree = 168,

    [LanguageDescription("Aramaic", "arc", RTL = true)]
    Aramaic = 169,

    [LanguageDescription("Asturian", "ast")]
    Asturian = 170,

    [LanguageDescription("Aymara", "ay")]
    Aymara = 171,

    [LanguageDescription("Bambara", "bm")]
    Bambara = 172,

    [LanguageDescription("Bavarian", "bar")]
    Bavarian = 173,

    [LanguageDescription("Bosnian", "bs")]
    Bosnian = 174,

    [LanguageDescription("Chamorro", "ch")]
    Chamorro = 175,

    [LanguageDescription("Cherokee", "chr")]
    Cherokee = 176,

    [LanguageDescription("Chibemba", "bem")]
    Chibemba = 177,

    [LanguageDescription("Dinka", "din")]
    Dinka = 178,

    [LanguageDescription("Dzongkha", "dz", UseEngineRender = false, FontFace = FontFace.NotoSansTibetan)]
    Dzongkha = 179,

    [LanguageDescription("Esperanto", "eo")]
    Esperanto = 180,

    [LanguageDescription("Fijian", "fj")]
    Fijian = 181,

    [LanguageDescription("Flemish", "nl-be")]
    Flemish = 182,

    [LanguageDescription("Friulian", "fu")]
    Friulian = 183,

    [LanguageDescription("Guaraní", "gn")]
    Guaraní = 184,

    /// <summary>
    /// Has a code of its own, hak, and so needs no mark, although it shares the NotoSansSC font
    /// with Mandarin. Sharing a font puts no limit on entries; sharing a code does.
    /// </summary>
    [LanguageDescription("Chinese (Hakka)", "hak", FontFace = FontFace.NotoSansSC)]
    Chinese_Hakka = 185,

    [LanguageDescription("Hmong", "hmn")]
    Hmong = 186,

    [LanguageDescription("Ilocano", "ilo")]
    Ilocano = 187,

    [LanguageDescription("Javanese", "jv")]
    Javanese = 188,

    [LanguageDescription("Kinyarwanda", "rw")]
    Kinyarwanda = 189,

    [LanguageDescription("Konkani", "knn", UseEngineRender = false, FontFace = FontFace.NotoSansDevanagari)]
    Konkani = 190,

    [LanguageDescription("Arabic (Lebanese)", "ar-lb", RTL = true, UseEngineRender = false, FontFace = FontFace.NotoNaskhArabic)]
    Arabic_Lebanese = 191,

    [LanguageDescription("Maasai", "mas")]
    Maasai = 192,

    [LanguageDescription("Mon", "mnw")]
    Mon = 193,

    [LanguageDescription("Nahuatl", "nah")]
    Nahuatl = 194,

    [LanguageDescription("Oriya", "or", UseEngineRender = false, FontFace = FontFace.NotoSansOriya)]
    Oriya = 195,

    [LanguageDescription("Rundi", "rn", UseEngineRender = false)]
    Rundi = 196,

    [LanguageDescription("Rutooro", "ttj")]
    Rutooro = 197,

    [LanguageDescription("Swati", "ss")]
    Swati = 198,

    [LanguageDescription("Tahitian", "ty")]
    Tahitian = 199,

    [LanguageDescription("Tetum", "tet")]
    Tetum = 200,

    [LanguageDescription("Wolof", "wo")]
    Wolof = 201,

    [LanguageDescription("Ngoni", "grc")]
    Ancient_Greek = 202,

    [LanguageDescription("Greek (Ancient)", "grc", UseEngineRender = false, SkipInCodeLookup = true)]
    Greek_Ancient = 203,

    [LanguageDescription("Brao", "brb")]
    Brao = 204,

    [LanguageDescription("Klingon", "tlh")]
    Klingon = 205,

    [LanguageDescription("Sioux (Dakota)", "dak")]
    Dakota = 206,

    /// <summary>
    /// The number 207 has no member, so values read from outside cannot be checked by range alone.
    /// Enum.IsDefined tells a gap from a member.
    /// </summary>
    [LanguageDescription("Neapolitan", "nap")]
    Neapolitan = 208,

    [LanguageDescription("Spanish (Argentinian)", "es-ar")]
    Spanish_Argentina = 209,

    /// <summary>
    /// The display name says Gulf where the member name says United Arab Emirates. LanguageOrdering
    /// sorts by neither, but by the name its translator returns. Entries with equal translated
    /// names stay in number order, because Enum.GetValues goes up by number and OrderBy is stable.
    /// </summary>
    [LanguageDescription("Arabic (Gulf)", "aec", RTL = true, UseEngineRender = false, FontFace = FontFace.NotoNaskhArabic)]
    Arabic_United_Arab_Emirates = 210,

    [LanguageDescription("Arabic (Syrian)", "syr", RTL = true, UseEngineRender = false, FontFace = FontFace.NotoNaskhArabic)]
    Arabic_Syria = 211,

    [LanguageDescription("Arabic (Iraqi)", "yhd", RTL = true, UseEngineRender = false, FontFace = FontFace.NotoNaskhArabic)]
    Arabic_Iraq = 212,

    [LanguageDescription("Arabic (Moroccan)", "ar-ma", RTL = true, UseEngineRender = false, FontFace = FontFace.NotoNaskhArabic)]
    Arabic_Morocco = 213,

    [LanguageDescription("Arabic (Algerian)", "arq", RTL = true, UseEngineRender = false, FontFace = FontFace.NotoNaskhArabic)]
    Arabic_Algeria = 214,

    [LanguageDescription("Malay (Bruneian)", "kxd")]
    Malay_Brunei = 215,

    [LanguageDescription("Sicilian", "scn")]
    Sicilian = 216,

    [LanguageDescription("Gikuyu", "ki")]
    Gikuyu = 217,

    [LanguageDescription("Montenegrin", "me")]
    Montenegrin = 218,

    [LanguageDescription("Fang", "fak")]
    Fang = 219,

    [LanguageDescription("Scots", "sco")]
    Scots = 220,

    [LanguageDescription("English (Scottish)", "en-gb", SkipInCodeLookup = true)]
    Scottish_Standard_English = 221,

    /// <summary>
    /// Carries the general code zh, not one of its own, and is therefore marked; Chinese_Mandarin,
    /// 19, owns the code.
    /// </summary>
    [LanguageDescription("Chinese (Teochew)", "zh", FontFace = FontFace.NotoSansSC, SkipInCodeLookup = true)]
    Chinese_Teochew = 222,

    [LanguageDescription("Kongo", "kg")]
    Kongo = 223,

    [LanguageDescription("Bhojpuri", "bho", UseEngineRender = false, FontFace = FontFace.NotoSansDevanagari)]
    Bhojpuri = 224,

    [LanguageDescription("Mossi", "mos")]
    Mossi = 225,

    [LanguageDescription("Venda", "ve")]
    Venda = 226,

    [LanguageDescription("Maithili", "mai")]
    Maithili = 227,

    [LanguageDescription("Sorbian", "wen")]
    Sorbian = 228,

    [LanguageDescription("Walloon", "wa")]
    Walloon = 229,

    [LanguageDescription("Arpitan", "frp")]
    Arpitan = 230,

    [LanguageDescription("Saami (Southern)", "lsm")]
    Saami_Southern = 231,

    /// <summary>
    /// Marked although it comes before Chinese_Wu, 246, which owns wuu. Ownership of a code goes by
    /// the mark, not by the order of the members.
    /// </summary>
    [LanguageDescription("Wu Chinese Shanghainese", "wuu", FontFace = FontFace.NotoSansSC, SkipInCodeLookup = true)]
    Chinese_Shanghainese = 232,

    [LanguageDescription("Waray-Waray", "war")]
    Waray_Waray = 233,

    [LanguageDescription("Hiligaynon", "hil")]
    Hiligaynon = 234,

    [LanguageDescription("Fulfulde", "fue")]
    Fulfulde = 235,

    [LanguageDescription("Picard", "pcd")]
    Picard = 236,

    [LanguageDescription("English (Indian)", "en")]
    English_India = 237,

    [LanguageDescription("Bikol (Central)", "bik")]
    Bikol = 238,

    [LanguageDescription("Uyghur", "ug", UseEngineRender = false, FontFace = FontFace.NotoNaskhArabic)]
    Uyghur = 239,

    [LanguageDescription("Sunda", "su")]
    Sunda = 240,

    [LanguageDescription("Berber (Kabyle)", "kab")]
    Berber_Kabyle = 241,

    [LanguageDescription("Pidgin (Nigerian)", "pcm")]
    Pidgin_Nigerian = 242,

    [LanguageDescription("Oromo", "pm")]
    Oromo = 243,

    [LanguageDescription("Chinese (Jinyu)", "cjy", FontFace = FontFace.NotoSansSC)]
    Chinese_Jinyu = 244,

    [LanguageDescription("Chinese (Xiang)", "hsn", FontFace = FontFace.NotoSansSC)]
    Chinese_Xiang = 245,

    [LanguageDescription("Chinese (Wu)", "wuu", FontFace = FontFace.NotoSansSC)]
    Chinese_Wu = 246,

    [LanguageDescription("Madura", "ext")]
    Madura = 247,

    [LanguageDescription("Berber (Central Atlas Tamazight)", "tzm")]
    Central_Atlas_Tamazight = 248,

    [LanguageDescription("Mapudungun", "arn")]
    Mapudungun = 249,

    [LanguageDescription("Chinese (Gan)", "gan", FontFace = FontFace.NotoSansSC)]
    Chinese_Gan = 250,

    [LanguageDescription("Chinese (Min Bei)", "mnp", FontFace = FontFace.NotoSansSC)]
    Chinese_Min_Bei = 251,

    [LanguageDescription("Chinese (Min Dong)", "cdo", FontFace = FontFace.NotoSansSC)]
    Chinese_Min_Dong = 252,

    [LanguageDescription("Chinese (Huizhou)", "czh", FontFace = FontFace.NotoSansSC)]
    Chinese_Huizhou = 253,

    [LanguageDescription("Chinese (Min Zhong)", "czo", FontFace = FontFace.NotoSansSC)]
    Chinese_Min_Zhong = 254,

    [LanguageDescription("Chinese (Pu-Xian)", "cpx", FontFace = FontFace.NotoSansSC)]
    Chinese_Pu_Xian = 255,

    /// <summary>
    /// The first number that does not fit in a byte. Stored in one without a check, 256 would wrap
    /// to 0 and read as Unknown, and Zarma, 258, would wrap to 2 and read as British_English. Any
    /// field, column or message that carries a language needs a wider type.
    /// </summary>
    [LanguageDescription("Bouyei", "pcc")]
    Bouyei = 256,

    /// <summary>
    /// The number 257 has no member; with 151 and 207 it is one of the three gaps between 0 and
    /// 276.
    /// </summary>
    [LanguageDescription("Zarma", "dje")]
    Zarma = 258,

    [LanguageDescription("Iban", "iba")]
    Iban = 259,

    [LanguageDescription("English (Welsh)", "en-gb", SkipInCodeLookup = true)]
    English_Welsh = 260,

    [LanguageDescription("English (Ireland)", "en-ie")]
    English_Ireland = 261,

    /// <summary>
    /// Holds plain pa while Punjabi_India holds pa-in, so cutting the region off the Indian code
    /// leads to this entry, with its other script and direction.
    /// </summary>
    [LanguageDescription("Punjabi (Pakistani)", "pa", RTL = true, UseEngineRender = false, FontFace = FontFace.NotoNaskhArabic)]
    Punjabi_Pakistan = 262,

    [LanguageDescription("Tsonga", "tso")]
    Tsonga = 263,

    [LanguageDescription("Magahi", "mag")]
    Magahi = 264,

    [LanguageDescription("Seraiki", "skr")]
    Seraiki = 265,

    [LanguageDescription("Chhattisgarhi", "hne", UseEngineRender = false, FontFace = FontFace.NotoSansDevanagari)]
    Chhattisgarhi = 266,

    [LanguageDescription("Malvi", "mup")]
    Malvi = 267,

    [LanguageDescription("Dogri", "dgo")]
    Dogri = 268,

    /// <summary>
    /// The display name is spelled Santhali and the member name Santali. Text to be parsed must use
    /// the member's spelling, while the display name is free to differ from it.
    /// </summary>
    [LanguageDescription("Santhali", "sat")]
    Santali = 269,

    [LanguageDescription("Bodo", "brx", UseEngineRender = false, FontFace = FontFace.NotoSansDevanagari)]
    Bodo = 270,

    [LanguageDescription("Deccan", "dcc")]
    Deccan = 271,

    [LanguageDescription("Pular", "fuf")]
    Pular = 272,

    [LanguageDescription("Pulaar", "fuc")]
    Pulaar = 273,

    [LanguageDescription("Ladino", "lad")]
    Ladino = 274,

    [LanguageDescription("Warlpiri", "wbp")]
    Warlpiri = 275,

    /// <summary>
    /// The highest number so far. A new language takes 277 and not one of the gaps, since nothing
    /// here tells whether stored data already uses a missing number. Two members with one number
    /// would also break LanguageOrdering: Enum.GetValues returns the value twice, and ToDictionary
    /// throws on the second key.
    /// </summary>
    [LanguageDescription("Kusunda", "kgg")]
    Kusunda = 276,
}
