namespace Norvi.Engine;

/// <summary>The font faces that are shipped. The numbers are the ones that the languages' descriptions use.</summary>
public enum FontFace
{
    NotoSansKhmer = 1,
    NotoSansEthiopic = 2,
    NotoNaskhArabic = 3,
    NotoSansKannada = 4,
    NotoSansSC = 5,
    NotoSansSinhala = 6,
    NotoSansTibetan = 7,
    NotoSansTelugu = 8,
    NotoSansLao = 9,
    NotoSansMalayalam = 10,
    NotoSans = 11,
    NotoSansDevanagari = 12,
    NotoSansBengali = 13,
    NotoSansGurmukhi = 14,
    NotoSansOriya = 15,
    NotoSansMyanmarUI = 16,
    NotoSansTamil = 17,
    NotoSansHebrew = 18,
    NotoSansGujarati = 19,
    NotoSansGeorgian = 20,
    NotoSansArmenian = 21,
    NotoSansThai = 22,
    NotoSansJP = 23,
    NotoSansKR = 24,
}
