/*
 * Checks how LocalDataHelper stores, loads, measures and deletes files, with and without a
 * learner. Each test gets a temporary folder, and the application is pointed at "data" inside it,
 * so the folder itself lies outside the application's storage. Expected failures show in return
 * values, in exceptions of the asynchronous methods and in the faults of the TestRun. Asynchronous
 * work is driven to its end by run.Await.
 */
using System.Security.Cryptography;
using System.Text;
using Norvi.Engine;
using Norvi.Tests.Hosting;
using Norvi.util;
using Norvi.util.json;

namespace Norvi.Tests.Core;

[Collection(ApplicationTests.Name)]
public sealed class LocalDataTests : IDisposable
{
    private static readonly Guid Learner = new("6f1d0c52-0f4b-4c3e-9a57-1f6f6b2f0a01");

    private readonly string folder = Directory.CreateTempSubdirectory("norvi-test").FullName;
    private readonly TestRun run = new();

    /// <summary>
    /// The field initialisers have run by now, so the folder and the run exist before the path is
    /// set.
    /// </summary>
    public LocalDataTests() => Folders.Use(Path.Combine(folder, "data"));

    public void Dispose()
    {
        run.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    public sealed class Progress
    {
        public string Name { get; set; } = "";
        public List<int> Scores { get; set; } = [];
    }

    [Fact]
    public void A_learners_file_is_a_file_of_its_own_and_encrypted()
    {
        Assert.True(LocalDataHelper.StoreLocalData("scores.txt", new Progress { Name = "nobody" }));
        Assert.True(LocalDataHelper.StoreLocalData("scores.txt", new Progress { Name = "Ada" }, Learner));

        var root = Path.Combine(folder, "data", "localData");
        // Without a learner the file is plain JSON, here 29 bytes long.
        Assert.Equal("{\"Name\":\"nobody\",\"Scores\":[]}", File.ReadAllText(Path.Combine(root, "scores.txt")));
        var stored = File.ReadAllBytes(Path.Combine(root, "users", Learner.ToString(), "scores.txt"));
        // The cipher works in blocks of 16 bytes and pads the last one.
        Assert.Equal(0, stored.Length % 16);
        Assert.DoesNotContain("Ada", Encoding.UTF8.GetString(stored));
        Assert.True(LocalDataHelper.LoadLocalData("scores.txt", out Progress? loaded, Learner));
        Assert.Equal("Ada", loaded!.Name);
        // The 29 bytes are the plain file above, so the size for the empty Guid includes the files
        // of the learners.
        Assert.Equal(run.Await(LocalDataHelper.CalculateLocalDataSize(Guid.Empty)), stored.Length + 29);
    }

    [Fact]
    public void A_folder_is_measured_while_its_files_come_and_go()
    {
        var files = Enumerable.Range(0, 50).Select(number => Path.Combine(folder, $"{number}.tmp")).ToList();
        // Files vanish between being listed and being measured, which must not make the measuring
        // throw.
        var saves = Task.Run(() =>
        {
            for (var round = 0; round < 20; round++)
            {
                files.ForEach(file => File.WriteAllBytes(file, [1]));
                files.ForEach(File.Delete);
            }
        }, TestContext.Current.CancellationToken);
        try
        {
            while (!saves.IsCompleted) Assert.True(LocalDataHelper.CalculateDirectorySize(folder) >= 0);
        }
        finally
        {
            // Waits for the writer also after a failed assertion, since Dispose could otherwise
            // delete the folder while files are still being created in it. Unlike Wait, this does
            // not throw if the task has failed.
            SpinWait.SpinUntil(() => saves.IsCompleted);
        }
    }

    /// <summary>
    /// Each function gets the bytes of a good file and returns those to put in its place. They fail
    /// at different stages: the cut one is no longer a multiple of 16 bytes, while the broken JSON
    /// decrypts well and fails only in parsing, as its closing brace is missing.
    /// </summary>
    public static TheoryData<string, Func<byte[], byte[]>> Damages => new()
    {
        { "cut by one byte", bytes => bytes[..^1] },
        { "plain instead of encrypted", _ => "{\"Name\":\"Ada\"}"u8.ToArray() },
        { "encrypted with another key", _ => Encrypt("{\"Name\":\"Ada\"}", new string('k', 32)) },
        { "broken JSON", _ => Encrypt("{\"Name\":\"Ada\"", new ServiceSettings().FILE_KEY) },
        { "empty", _ => [] },
    };

    /// <summary>
    /// Discovery does not list the rows one by one, because functions cannot be serialised as test
    /// arguments.
    /// </summary>
    [Theory]
    [MemberData(nameof(Damages), DisableDiscoveryEnumeration = true)]
    public void A_damaged_file_does_not_load_and_is_kept_beside(string damage, Func<byte[], byte[]> spoil)
    {
        LocalDataHelper.StoreLocalData("scores.txt", new Progress { Name = "Ada", Scores = [1, 2, 3] }, Learner);
        var path = LocalDataHelper.GetLocalPath("scores.txt", Learner);
        var damaged = spoil(File.ReadAllBytes(path));
        File.WriteAllBytes(path, damaged);

        Assert.False(LocalDataHelper.LoadLocalData("scores.txt", out Progress? loaded, Learner), damage);
        Assert.Null(loaded);
        Assert.Contains("occurred loading local data from", Assert.Single(run.Faults));
        // The copy must hold the damaged bytes unchanged, so that the data is not lost with the
        // failed load.
        Assert.Equal(damaged, File.ReadAllBytes(path + ".damaged"));
        // The asynchronous load has no result to say false with and throws instead.
        Assert.ThrowsAny<ArgumentNullException>(() => run.Await(LocalDataHelper.LoadLocalDataAsync<Progress>("scores.txt", Learner)));
    }

    /// <summary>
    /// Uses the IV of the settings, so the case with another key differs from a good file in the
    /// key alone. The 32 letters give a key of valid length, which leaves the decryption to fail
    /// and not the setting of the key.
    /// </summary>
    private static byte[] Encrypt(string text, string key)
    {
        using var aes = Aes.Create();
        aes.Key = Encoding.ASCII.GetBytes(key);
        return aes.EncryptCbc(Encoding.UTF8.GetBytes(text), Encoding.ASCII.GetBytes(new ServiceSettings().IV));
    }

    /// <summary>
    /// Covers steps upwards, directly and by way of a subfolder, both kinds of separator, and
    /// absolute paths. "/ROOT" is replaced by the temporary folder, whose name is known only at run
    /// time.
    /// </summary>
    [Theory]
    [InlineData("../x")]
    [InlineData("a/../../x")]
    [InlineData("..\\x")]
    [InlineData("/ROOT/x")]
    [InlineData("C:\\x")]
    public void A_name_that_leads_out_of_the_folder_touches_nothing(string name)
    {
        var outside = Path.Combine(folder, "x");
        // For the absolute name this is the very file it leads to, so the refusal to load it
        // cannot be mistaken for a missing file.
        File.WriteAllText(outside, "{}");
        name = name.Replace("/ROOT", folder);
        var before = Snapshot();

        Assert.False(LocalDataHelper.StoreLocalData(name, new Progress()));
        Assert.False(LocalDataHelper.LoadLocalData(name, out Progress? _));
        Assert.False(LocalDataHelper.HasLocalData(name));
        Assert.False(LocalDataHelper.ClearLocalData(name));
        Assert.False(run.Await(LocalDataHelper.StoreBytesAsync(name, [1])));
        // A refused name throws, whereas a name that is merely missing yields an empty array, as
        // the next test shows.
        Assert.ThrowsAny<ArgumentNullException>(() => run.Await(LocalDataHelper.LoadBytesAsync(name)));
        Assert.Equal(before, Snapshot());

        // Sorted because the order of a directory listing is not guaranteed; compares paths, not
        // contents.
        string[] Snapshot() => [.. Directory.GetFiles(folder, "*", SearchOption.AllDirectories).Order()];
    }

    [Fact]
    public void What_is_missing_is_no_error()
    {
        Assert.False(LocalDataHelper.LoadLocalData("none.txt", out Progress? _));
        Assert.Empty(run.Await(LocalDataHelper.LoadBytesAsync("none.bin")));
        Assert.False(LocalDataHelper.ClearLocalData("none.txt"));
        Assert.Empty(run.Faults);
    }

    [Fact]
    public void Deleting_all_data_leaves_an_application_that_can_save_again()
    {
        LocalDataHelper.StoreLocalData("scores.txt", new Progress(), Learner);
        run.Await(Norvi.util.tasks.TaskUtility.StartCoroutine(new Context(), LocalDataHelper.ClearUserData()));
        // The whole folder is gone, so the save that follows has to create it again along with the
        // learner's own.
        Assert.False(Directory.Exists(Path.Combine(folder, "data", "localData")));
        Assert.True(LocalDataHelper.StoreLocalData("scores.txt", new Progress(), Learner));
    }

    /// <summary>
    /// Lets the deleting coroutine run on the routines of the TestRun.
    /// </summary>
    private sealed class Context : Norvi.util.tasks.ICoroutineContext
    {
        public Routine StartCoroutine(System.Collections.IEnumerator routine) => Routines.Run(routine);
    }
}
