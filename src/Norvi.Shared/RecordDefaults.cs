namespace Norvi.shared.models;

/// <summary>
/// What new records take from the program that uses them. The application puts its own clock and the language
/// that suits the device here; the web service has no need to.
/// </summary>
public static class RecordDefaults
{
    public static Func<DateTime> UtcNow { get; set; } = () => DateTime.UtcNow;

    public static Func<Language> InterfaceLanguage { get; set; } = () => Language.British_English;
}
