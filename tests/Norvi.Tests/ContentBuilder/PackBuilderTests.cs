/*
 * Runs the pack builder on small invented pieces in a temporary repository and looks at the file
 * names, versions and ledger it leaves. Each call of Build makes a new PackBuilder, so what one
 * build knows of the last comes from the pack folder and the ledger on disk. The nested Piece
 * counts how often it was made, which tells a piece that was kept from one that was made again
 * with the same result.
 */
using System.Text;
using Norvi.ContentBuilder;
using Norvi.ContentBuilder.Pack;
using Norvi.Tests.Hosting;

namespace Norvi.Tests.ContentBuilder;

/// <summary>Which pieces of the pack are made again, and under which version.</summary>
public sealed class PackBuilderTests : IDisposable
{
    private readonly TemporaryFolder repository = new();
    private readonly Workplace place;

    public PackBuilderTests()
    {
        place = new Workplace(repository.Path);
        Directory.CreateDirectory(place.Tool);
        Directory.CreateDirectory(place.Pack);
        // No piece accounts for this file, so its presence in the later lists shows that the
        // builder clears away only what pieces have left behind.
        File.WriteAllText(Path.Combine(place.Pack, "by-hand"), "");
    }

    [Fact]
    public async Task Only_a_changed_piece_is_made_again_and_gets_the_next_version()
    {
        Piece dog = new("dog", "woof"), cat = new("cat", "miaow");
        await Build(dog, cat);
        Assert.Equal(["by-hand", "cat-1", "dog-1"], Files());

        await Build(dog, cat);
        Assert.Equal((1, 1), (dog.Made, cat.Made));

        // The text is the only input of a piece, so dog now differs from its ledger entry: it
        // becomes dog-2 and dog-1 goes, while cat is not touched.
        dog.Text = "bow-wow";
        await Build(dog, cat);
        Assert.Equal(["by-hand", "cat-1", "dog-2"], Files());
        Assert.Equal((2, 1), (dog.Made, cat.Made));

        // A lost output with unchanged inputs is made again under its old version, so cat stays at
        // 1.
        File.Delete(Path.Combine(place.Pack, "Content", "cat-1"));
        await Build(dog, cat);
        Assert.Equal(["by-hand", "cat-1", "dog-2"], Files());
    }

    [Fact]
    public async Task A_fault_leaves_the_old_pack_as_it_was()
    {
        Piece dog = new("dog", "woof"), cat = new("cat", "miaow");
        await Build(dog, cat);
        var ledger = File.ReadAllText(place.Ledger);

        (dog.Text, cat.Text) = ("bow-wow", "");
        // The empty text makes cat throw while dog also has a change waiting. Neither dog-2 nor a
        // new ledger may show, so nothing can reach the pack before all pieces are made.
        await Assert.ThrowsAsync<ContentFault>(() => Build(dog, cat));

        Assert.Equal(["by-hand", "cat-1", "dog-1"], Files());
        Assert.Equal(ledger, File.ReadAllText(place.Ledger));
    }

    [Fact]
    public async Task A_pack_that_is_too_large_is_refused()
    {
        // The text takes 9 bytes, one more than the limit.
        var builder = new PackBuilder(place, [new Piece("dog", "woof woof")], _ => { }) { Limit = 8 };
        await Assert.ThrowsAsync<ContentFault>(builder.Build);
    }

    /// <summary>Whoever has the program keeps a copy of such files until its version changes.</summary>
    [Theory]
    [InlineData("3.1 woof, 3.1 woof", true)]
    [InlineData("3.1 woof, 3.1 miaow", false)]
    [InlineData("3.1 woof, 3.2 miaow", true)]
    [InlineData("3.1 woof, 3.2 woof, 3.2 miaow", false)]
    public async Task What_the_application_copies_changes_only_with_its_version(string builds, bool isAccepted)
    {
        // The first three characters are the release and the text starts after the space: "3.1
        // woof" gives release 3.1 and text woof.
        var pieces = builds.Split(", ").Select(build => new Piece("dog", build[4..], release: build[..3])).ToList();
        foreach (var piece in pieces.SkipLast(1)) await Build(piece);

        var last = pieces[^1];
        // The ledger is read before the last build, which would otherwise have entered the piece
        // already. In the fourth case 3.2 is already entered with woof, so miaow under 3.2 is
        // refused, though it differs from 3.1 too.
        Assert.Equal(isAccepted, PackLedger.Read(place.Ledger).Unseen(last) is null);
        if (isAccepted) await Build(last);
        else await Assert.ThrowsAsync<ContentFault>(() => Build(last));
    }

    public void Dispose() => repository.Dispose();

    private Task Build(params PackPiece[] pieces) => new PackBuilder(place, pieces, _ => { }).Build();

    /// <summary>
    /// Only names are compared, without folders, and the manifest is left out because it belongs to
    /// no piece.
    /// </summary>
    private IEnumerable<string> Files() => Directory.EnumerateFiles(place.Pack, "*", SearchOption.AllDirectories)
        .Select(file => Path.GetFileName(file)!).Where(file => file != "manifest.json").Order();

    private sealed class Piece(string name, string text, string release = "") : PackPiece
    {
        public string Text { get; set; } = text;

        public int Made { get; private set; }

        public override string Name => name;

        public override string Release => release;

        public override IEnumerable<string> Inputs => [Text];

        public override IEnumerable<string> Files(int version) => [$"Content/{name}-{version}"];

        public override Task Make(int version, string folder)
        {
            // Counted before the check, so an attempt that fails counts as well.
            Made++;
            if (Text.Length == 0)
                throw new ContentFault($"{name} says nothing");
            Write(folder, $"Content/{name}-{version}", Encoding.UTF8.GetBytes(Text));
            return Task.CompletedTask;
        }
    }
}
