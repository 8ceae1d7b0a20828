namespace Norvi.shared.models;

/// <summary>Reads members of enumerations from text that came from outside.</summary>
internal static class EnumText
{
    /// <summary>
    /// Takes one name in exact case, or one number, with white space around it. The platform's parser also takes
    /// lists and combines their members, so that "va,pa" would be a third activity type.
    /// </summary>
    public static bool TryParse<T>(string? text, out T value) where T : struct, Enum
    {
        value = default;
        return text is not null && !text.Contains(',') && Enum.TryParse(text, out value);
    }
}
