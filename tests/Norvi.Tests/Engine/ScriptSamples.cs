/*
 * Maps a FontFace to sample text in a script that the face can draw. It is plain constant data,
 * built once and shared read-only.
 */
using Norvi.Engine;

namespace Norvi.Tests.Engine;

/// <summary>A short sentence for each shipped face, in a language that is written with it.</summary>
public static class ScriptSamples
{
    /// <summary>
    /// A face without an entry makes the indexer throw, so a new face needs a sentence here. The
    /// first entry mixes Latin, Greek and Cyrillic, since one face serves them. The Thai, Lao,
    /// Burmese, Khmer, Chinese and Japanese samples have no spaces, so code that breaks lines
    /// cannot rely on spaces there. A face entered twice would silently keep the later sentence,
    /// because the initializer assigns by index.
    /// </summary>
    public static readonly IReadOnlyDictionary<FontFace, string> Sentences = new Dictionary<FontFace, string>
    {
        [FontFace.NotoSans] = "Türkçe, Tiếng Việt, Ελληνικά, Русский",
        [FontFace.NotoSansArmenian] = "Հայերենը գեղեցիկ լեզու է",
        [FontFace.NotoSansGeorgian] = "ქართული ლამაზი ენაა",
        [FontFace.NotoSansHebrew] = "עברית היא שפה יפה",
        [FontFace.NotoNaskhArabic] = "اللغة العربية لغة جميلة",
        [FontFace.NotoSansEthiopic] = "አማርኛ ቆንጆ ቋንቋ ነው",
        [FontFace.NotoSansDevanagari] = "हिन्दी एक सुन्दर भाषा है",
        [FontFace.NotoSansBengali] = "বাংলা একটি সুন্দর ভাষা",
        [FontFace.NotoSansGurmukhi] = "ਪੰਜਾਬੀ ਇੱਕ ਸੋਹਣੀ ਭਾਸ਼ਾ ਹੈ",
        [FontFace.NotoSansGujarati] = "ગુજરાતી એક સુંદર ભાષા છે",
        [FontFace.NotoSansOriya] = "ଓଡ଼ିଆ ଏକ ସୁନ୍ଦର ଭାଷା",
        [FontFace.NotoSansTamil] = "தமிழ் ஒரு அழகான மொழி",
        [FontFace.NotoSansTelugu] = "తెలుగు ఒక అందమైన భాష",
        [FontFace.NotoSansKannada] = "ಕನ್ನಡ ಒಂದು ಸುಂದರ ಭಾಷೆ",
        [FontFace.NotoSansMalayalam] = "മലയാളം മനോഹരമായ ഭാഷയാണ്",
        [FontFace.NotoSansSinhala] = "සිංහල ලස්සන භාෂාවකි",
        [FontFace.NotoSansThai] = "ภาษาไทยเป็นภาษาที่สวยงามมาก",
        [FontFace.NotoSansLao] = "ພາສາລາວເປັນພາສາທີ່ສວຍງາມ",
        [FontFace.NotoSansMyanmarUI] = "မြန်မာဘာသာသည်လှပသောဘာသာစကားဖြစ်သည်",
        [FontFace.NotoSansKhmer] = "ភាសាខ្មែរគឺជាភាសាដ៏ស្រស់ស្អាត",
        [FontFace.NotoSansTibetan] = "བོད་སྐད་ནི་སྐད་ཡིག་མཛེས་པོ་ཞིག་རེད།",
        [FontFace.NotoSansSC] = "中文是一种美丽的语言",
        [FontFace.NotoSansJP] = "日本語は美しい言語です",
        [FontFace.NotoSansKR] = "한국어는 아름다운 언어입니다",
    };
}
