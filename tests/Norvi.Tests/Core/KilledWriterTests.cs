/*
 * Starts the test program a second time as a writer, kills it and reads what it left behind. The
 * environment variable carries the folder to the writer and so tells it apart from the testing
 * process. SaveForEver does the writing and leaves a mark for each learner; KillAWriter waits for
 * all the marks before it kills. The test then loads each file in a fresh TestRun, and repeats
 * this on the same folder.
 */
using System.Diagnostics;
using Norvi.Engine;
using Norvi.Tests.Hosting;
using Norvi.util.json;

namespace Norvi.Tests.Core;

/// <summary>A process that saves ten learners' files over and over is killed at any moment: all of them are whole.</summary>
[Collection(ApplicationTests.Name)]
public sealed class KilledWriterTests
{
    private const string FolderVariable = "NORVI_TEST_WRITER";
    private const int Kills = 5;

    /// <summary>
    /// Built from fixed numbers, so that both processes arrive at the same learners.
    /// </summary>
    private static readonly Guid[] Learners = [.. Enumerable.Range(1, 10).Select(number => new Guid(number, 0, 0, new byte[8]))];

    /// <summary>
    /// The content is the same for each save, so a file is right whether the kill left the older or
    /// the newer version, and wrong if it is cut or mixed.
    /// </summary>
    private static int[] FullRecord => [.. Enumerable.Range(0, 5_000)];

    [Fact]
    public async Task A_killed_process_leaves_complete_files()
    {
        var folder = Directory.CreateTempSubdirectory("norvi-test").FullName;
        try
        {
            for (var kill = 0; kill < Kills; kill++)
            {
                await KillAWriter(folder);
                using var run = new TestRun();
                Folders.Use(folder);
                foreach (var learner in Learners)
                {
                    Assert.True(LocalDataHelper.LoadLocalData("scores.txt", out int[]? record, learner));
                    Assert.Equal(FullRecord, record);
                }
            }
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    /// <summary>Where this process shall write, if it is one that the test has started.</summary>
    internal static string? FolderToWrite => Environment.GetEnvironmentVariable(FolderVariable);

    internal static int SaveForEver(string folder)
    {
        Folders.Use(folder);
        var time = Stopwatch.StartNew();
        Parallel.ForEach(Learners, new ParallelOptions { MaxDegreeOfParallelism = Learners.Length }, learner =>
        {
            // The limit ends a writer that nobody kills.
            while (time.Elapsed < TimeSpan.FromSeconds(60))
            {
                // The mark follows a successful save, so once it exists there is a complete file
                // that a kill could spoil.
                if (LocalDataHelper.StoreLocalData("scores.txt", FullRecord, learner)) File.WriteAllText(Mark(folder, learner), "");
            }
        });
        return 0;
    }

    private static string Mark(string folder, Guid learner) => Path.Combine(folder, $"saved-{learner}");

    private static async Task KillAWriter(string folder)
    {
        // Marks of the round before would end the wait below at once.
        foreach (var learner in Learners) File.Delete(Mark(folder, learner));
        var start = new ProcessStartInfo(Environment.ProcessPath!);
        // If the tests run through the dotnet host, the process path is that of the host, which
        // needs the assembly as its argument.
        if (Path.GetFileNameWithoutExtension(start.FileName) == "dotnet") start.ArgumentList.Add(typeof(KilledWriterTests).Assembly.Location);
        start.Environment[FolderVariable] = folder;
        using var writer = Process.Start(start)!;
        try
        {
            for (var wait = Stopwatch.StartNew(); !Learners.All(learner => File.Exists(Mark(folder, learner)));)
            {
                Assert.True(wait.Elapsed < TimeSpan.FromSeconds(60) && !writer.HasExited, "The writing process saved nothing.");
                await Task.Delay(5);
            }
            // A random pause of 0 to 19 milliseconds lets the kills strike at different moments of
            // a save.
            await Task.Delay(Random.Shared.Next(20));
        }
        finally
        {
            // Runs also when the wait has failed, and waits for the exit so that the writer no
            // longer touches the folder when it is read or deleted.
            writer.Kill(entireProcessTree: true);
            await writer.WaitForExitAsync();
        }
    }
}
