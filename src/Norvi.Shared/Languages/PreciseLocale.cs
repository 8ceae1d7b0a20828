using System.Globalization;

namespace Norvi.util.locale;

/// <summary>The language and the region that the device is set to.</summary>
public static class PreciseLocale
{
    /// <summary>A code such as "en"; null when the device tells none.</summary>
    public static string? Language => Parts[0] is { Length: > 0 } code ? code : null;

    /// <summary>A code such as "GB"; null when the device tells none.</summary>
    public static string? Region => Parts.Skip(1).FirstOrDefault(IsRegion);

    private static string[] Parts => CultureInfo.CurrentUICulture.Name.Split('-', '_');

    /// <summary>Between language and region a script of four letters may stand, as in "zh-Hant-TW".</summary>
    private static bool IsRegion(string part) => part.Length == 2 || (part.Length == 3 && part.All(char.IsAsciiDigit));
}
