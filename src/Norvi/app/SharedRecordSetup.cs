using System.Runtime.CompilerServices;

namespace Norvi.app.system;

/// <summary>Gives the records that the application shares with the web service what they take from their surroundings.</summary>
internal static class SharedRecordSetup
{
    /// <summary>Runs before any code of the application, so that no record can be made too early.</summary>
    [ModuleInitializer]
    internal static void Apply()
    {
        RecordDefaults.UtcNow = () => Clock.UtcNow;
        RecordDefaults.InterfaceLanguage = GUILang.GetPlatformLanguage;
    }
}
