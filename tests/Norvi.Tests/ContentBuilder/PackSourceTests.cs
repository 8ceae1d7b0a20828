/*
 * Copies the real source tables into a temporary repository, spoils one place in them and expects
 * the builder to refuse with a reason that names the trouble. Because the tables are the real
 * ones, the replaced passages, row numbers and counts in the cases follow their content and may
 * have to change with it. A last test lets the pack check compare good sources with a ledger that
 * doesn't fit them.
 */
using Norvi.ContentBuilder;
using Norvi.ContentBuilder.Check;
using Norvi.ContentBuilder.Tables;
using Norvi.Tests.Hosting;

namespace Norvi.Tests.ContentBuilder;

/// <summary>What the builder refuses: one fault at a time in otherwise good sources.</summary>
public sealed class PackSourceTests : IDisposable
{
    private readonly TemporaryFolder repository = new();
    private readonly Workplace place;

    public PackSourceTests()
    {
        place = new Workplace(repository.Path);
        var sources = Workplace.Find().Sources;
        // The pattern takes in the .txt and .tsv tables and passes over recordings and other large
        // sources, which SourceTables can do without.
        foreach (var source in Directory.EnumerateFiles(sources, "*.t*", SearchOption.AllDirectories))
        {
            var copy = place.Source(Path.GetRelativePath(sources, source));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(source, copy);
        }
    }

    /// <summary>
    /// Several cases work by counting. Taking out "la banane" with one bar leaves 7 columns for 8
    /// languages; a new heading before lion ends the animals section early, at 10 phrases; dropping
    /// six words leaves quizone with 10. The key cases show that a capital, the word info and a
    /// number without its leading zero are refused.
    /// </summary>
    [Theory]
    [InlineData("phrases.txt", "banana|banana|la banane", "banana|apple|la banane",
        "phrases.txt, row 25: \"apple\" stands in fooddrink twice")]
    [InlineData("phrases.txt", "bread|bread", "Bread|bread", "\"Bread\" cannot be a key")]
    [InlineData("phrases.txt", "bread|bread", "info|bread", "\"info\" cannot be a key")]
    [InlineData("phrases.txt", "\n02 taxi|", "\n2 taxi|", "\"travellingvideo_2\" cannot be a key")]
    [InlineData("phrases.txt", "|la banane|", "|", "7 texts for 8 languages")]
    [InlineData("phrases.txt", "\nlion|", "\n[wild]\nlion|", "animals has 10 phrases, and games need at least 11")]
    [InlineData("topics.tsv", "sun apple bread cheese dog cat ", "", "quizone has 10 phrases")]
    [InlineData("topics.tsv", "man woman book", "man wumon book", "no topic has the phrase \"wumon\"")]
    [InlineData("topics.tsv", "\tva\t2\t", "\tva\t0\t", "topics.tsv, row 8: a topic needs a level from 1 up")]
    [InlineData("topics.tsv", "\tanimals\t", "\tbeasts\t", "the topic beasts is missing")]
    [InlineData("texts/fr.tsv", "pk_topic_animals\tAnimaux", "pk_topic_animals\t",
        "pk_topic_animals must be empty in all languages or in none")]
    [InlineData("texts/de.tsv", "“ {1}", "“", "pk_download_message has the placeholders {0}, in English {0} {1}")]
    [InlineData("texts/es.tsv", "pk_topic_animals\t", "pk_topic_beasts\t",
        "pk_topic_beasts stands where the English texts have pk_topic_animals")]
    public void Refuses(string file, string good, string bad, string reason)
    {
        // Loading the untouched copy first proves that a later fault comes from the replacement
        // alone.
        _ = new SourceTables(place);
        var text = File.ReadAllText(place.Source(file));
        // If the passage were no longer in the table, Replace would change nothing and the test
        // would fail with a misleading message.
        Assert.Contains(good, text);
        File.WriteAllText(place.Source(file), text.Replace(good, bad));

        var fault = Assert.Throws<ContentFault>(() => new SourceTables(place));
        Assert.Contains(reason, fault.Message);
    }

    [Fact]
    public void The_check_of_the_pack_tells_what_to_do_about_a_new_topic_and_its_texts()
    {
        File.WriteAllText(repository["Directory.Build.props"], "<Project><PropertyGroup><Version>3.1</Version></PropertyGroup></Project>");
        Directory.CreateDirectory(place.Source("sounds"));
        // The constructor copied only tables, so the check gets an empty file in place of this
        // one.
        File.WriteAllText(place.Source("sounds", "make-sounds"), "");
        // The ledger knows only texts, so the animals piece counts as never made. The entry for
        // texts has inputs that cannot match and the same application version, 3.1, as the project
        // file, which is why the advice is to raise Version.
        File.WriteAllText(place.Ledger, "piece\tversion\tinputs\toutput\tapplication\ntexts\t1\tbefore\tbefore\t3.1\n");

        var problems = new PackCheck(place, new SourceTables(place)).Problems().ToList();
        Assert.Contains("va-animals-common was never made: run the builder", problems);
        Assert.Contains(problems, problem => problem.StartsWith("texts changed") && problem.Contains("raise Version"));
    }

    public void Dispose() => repository.Dispose();
}
