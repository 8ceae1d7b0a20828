using System.Globalization;

namespace Norvi.Engine;

/// <summary>Facts about characters that layout turns on.</summary>
internal static class Characters
{
    /// <summary>A letter of a script that is written from the right.</summary>
    public static bool IsRightToLeft(int codePoint) =>
        codePoint is >= 0x590 and < 0x900 or >= 0xFB1D and < 0xFE00 or >= 0xFE70 and < 0xFEFF or >= 0x10800 and < 0x11000 or >= 0x1E800 and < 0x1F000
        && IsLetter(codePoint);

    /// <summary>A letter of a script that is written from the left.</summary>
    public static bool IsLeftToRight(int codePoint) => IsLetter(codePoint) && !IsRightToLeft(codePoint);

    /// <summary>Draws nothing itself, so any face will do for it.</summary>
    public static bool IsInvisible(int codePoint) =>
        codePoint is 0xAD or 0x34F or 0x61C or 0x17B4 or 0x17B5 or >= 0x180B and <= 0x180F or >= 0x200B and <= 0x200F
            or >= 0x202A and <= 0x202E or >= 0x2060 and <= 0x206F or >= 0xFE00 and <= 0xFE0F or 0xFEFF or >= 0xE0000 and < 0xE1000;

    /// <summary>Belongs to the letter before it.</summary>
    public static bool IsMark(int codePoint) => Category(codePoint)
        is UnicodeCategory.NonSpacingMark or UnicodeCategory.SpacingCombiningMark or UnicodeCategory.EnclosingMark;

    /// <summary>Thai, Lao, Burmese, Khmer, Chinese and Japanese write words without spaces between them.</summary>
    public static bool IsOfUnspacedScript(int codePoint) =>
        codePoint is >= 0x0E00 and < 0x0F00 or >= 0x1000 and < 0x10A0 or >= 0x1780 and < 0x1800 or >= 0x3040 and < 0xA000;

    public static bool IsHangul(int codePoint) => codePoint is >= 0xAC00 and < 0xD7A4;

    public static bool IsDigit(int codePoint) => Category(codePoint) is UnicodeCategory.DecimalDigitNumber;

    private static bool IsLetter(int codePoint) => codePoint < 128 ? char.IsAsciiLetter((char)codePoint) : Category(codePoint)
        is UnicodeCategory.UppercaseLetter or UnicodeCategory.LowercaseLetter or UnicodeCategory.TitlecaseLetter
        or UnicodeCategory.ModifierLetter or UnicodeCategory.OtherLetter or UnicodeCategory.SpacingCombiningMark;

    private static UnicodeCategory Category(int codePoint) => CharUnicodeInfo.GetUnicodeCategory(codePoint);
}
