using System.Diagnostics;
using System.Runtime.CompilerServices;
using Norvi.Engine;
using Norvi.Tests.Hosting;
using Norvi.util.json;

namespace Norvi.Tests.Core;

/// <summary>Processes that save a learner's file over and over are killed at any moment: the file is always whole.</summary>
[Collection(ApplicationTests.Name)]
public sealed class KilledWriterTests
{
    private const string FolderVariable = "NORVI_TEST_WRITER";
    private const int Kills = 50;
    private const int AtOnce = 5;

    private static readonly Guid Learner = new("6f1d0c52-0f4b-4c3e-9a57-1f6f6b2f0a02");

    private static int[] FullRecord => [.. Enumerable.Range(0, 5_000)];

    [Fact]
    public async Task A_killed_process_leaves_a_complete_file()
    {
        var folders = Enumerable.Range(0, AtOnce).Select(_ => Directory.CreateTempSubdirectory("norvi-test").FullName).ToArray();
        try
        {
            for (var round = 0; round < Kills / AtOnce; round++)
            {
                await Task.WhenAll(folders.Select(KillAWriter));
                foreach (var folder in folders) Assert.Equal(FullRecord, Load(folder));
            }
        }
        finally
        {
            foreach (var folder in folders) Directory.Delete(folder, recursive: true);
        }
    }

    /// <summary>Makes the processes that this test starts into writers, before there is any test runner in them.</summary>
    [ModuleInitializer]
    internal static void SaveForEver()
    {
        if (Environment.GetEnvironmentVariable(FolderVariable) is not { } folder) return;
        Folders.Use(folder);
        for (var time = Stopwatch.StartNew(); time.Elapsed < TimeSpan.FromSeconds(60);)
        {
            if (LocalDataHelper.StoreLocalData("scores.txt", FullRecord, Learner)) File.WriteAllText(Path.Combine(folder, "saved"), "");
        }
        Environment.Exit(0);
    }

    private static async Task KillAWriter(string folder)
    {
        var mark = Path.Combine(folder, "saved");
        File.Delete(mark);
        var start = new ProcessStartInfo(Environment.ProcessPath!);
        if (Path.GetFileNameWithoutExtension(start.FileName) == "dotnet") start.ArgumentList.Add(typeof(KilledWriterTests).Assembly.Location);
        start.Environment[FolderVariable] = folder;
        using var writer = Process.Start(start)!;
        try
        {
            for (var wait = Stopwatch.StartNew(); !File.Exists(mark);)
            {
                Assert.True(wait.Elapsed < TimeSpan.FromSeconds(60) && !writer.HasExited, "The writing process saved nothing.");
                await Task.Delay(5);
            }
            await Task.Delay(Random.Shared.Next(20));
        }
        finally
        {
            writer.Kill(entireProcessTree: true);
            await writer.WaitForExitAsync();
        }
    }

    private static int[]? Load(string folder)
    {
        using var run = new TestRun();
        Folders.Use(folder);
        return LocalDataHelper.LoadLocalData("scores.txt", out int[]? record, Learner) ? record : null;
    }
}
