/*
 * Checks that replacing a file shows readers either the old or the new content, and that failures
 * leave no temporary files behind. The tests block single steps with folders that occupy the names
 * needed, then look at what is left in the temporary folder.
 */
using Norvi.Engine;
using Norvi.Tests.Hosting;

namespace Norvi.Tests.Engine;

public sealed class SafeFileTests : IDisposable
{
    private readonly TemporaryFolder folder = new();

    public void Dispose() => folder.Dispose();

    [Fact]
    public async Task Whoever_looks_while_a_file_is_replaced_finds_one_whole_content()
    {
        var path = folder["scores.txt"];
        File.WriteAllText(path + ".tmp", "left by a process that was killed, and longer than what comes after it");
        SafeFile.Write(path, Content(0));

        var writer = Task.Run(() =>
        {
            for (var version = 1; version <= 100; version++) SafeFile.Write(path, Content(version));
        }, TestContext.Current.CancellationToken);
        while (!writer.IsCompleted)
        {
            // The first byte tells the version, and with it the expected length and every other
            // byte. A mixture of two versions, or a file cut short, can't match.
            var found = File.ReadAllBytes(path);
            Assert.Equal(Content(found[0]), found);
        }
        // The loop also ends when the writer fails, and awaiting it brings that exception into the
        // test.
        await writer;

        Assert.Equal(Content(100), File.ReadAllBytes(path));
        Assert.Equal(["scores.txt"], folder.Files);

        static byte[] Content(int version) => [.. Enumerable.Repeat((byte)version, 20_000 + version)];
    }

    [Fact]
    public void A_replacement_that_fails_leaves_the_old_file_and_nothing_else()
    {
        File.WriteAllText(folder["answers.txt"], "old");
        // The replacement is disposed without being completed, which must drop the half-written
        // content.
        using (var replacement = new FileReplacement(folder["answers.txt"])) replacement.Stream.Write("ne"u8);
        Assert.Equal("old", File.ReadAllText(folder["answers.txt"]));

        Directory.CreateDirectory(folder["taken"]);
        Assert.ThrowsAny<Exception>(() => SafeFile.Write(folder["taken"], "new"u8));
        Assert.Equal(["answers.txt"], folder.Files);
    }

    [Fact]
    public void A_damaged_file_that_cannot_be_copied_is_kept_all_the_same()
    {
        File.WriteAllText(folder["answers.txt"], "damaged");
        // As a full disk would, it keeps the copy from being written.
        Directory.CreateDirectory(folder["answers.txt.damaged.tmp"]);
        // With the copy blocked, the damaged content still has to arrive under its new name. The
        // result is false if there was no file to keep.
        Assert.True(SafeFile.KeepDamaged(folder["answers.txt"]));
        Assert.Equal("damaged", File.ReadAllText(folder["answers.txt.damaged"]));
        Assert.False(SafeFile.KeepDamaged(folder["missing.txt"]));
    }
}
