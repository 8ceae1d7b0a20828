using System.Runtime.Loader;
using Microsoft.Data.Sqlite;
using Norvi.util.webapi.platform;

namespace Norvi.app.system;

/// <summary>
/// Libraries take their time when they are first used. Another core has them ready by the time the window is open and the
/// interface's texts are read.
/// </summary>
internal static class WarmUp
{
    /// <summary>Has the runtime note what it compiles during this start, and compile on another core what it noted during the last.</summary>
    public static void RecallLastStart()
    {
        AssemblyLoadContext.Default.SetProfileOptimizationRoot(Folders.Cache);
        AssemblyLoadContext.Default.StartProfileOptimization("start.profile");
    }

    public static void Begin() => Task.Run(static () =>
    {
        Guard.Run(OpenDatabase, "preparing SQLite");
        Guard.Run(ReadJson, "preparing JSON");
    });

    private static void OpenDatabase()
    {
        using var database = new SqliteConnection("Data Source=:memory:");
        database.Open();
        using var command = database.CreateCommand();
        command.CommandText = "SELECT 1";
        using var reader = command.ExecuteReader();
        reader.Read();
    }

    private static void ReadJson() => new JsonSerializer().Deserialize<Dictionary<Language, string>>("""{ "French": "Français" }""");
}
