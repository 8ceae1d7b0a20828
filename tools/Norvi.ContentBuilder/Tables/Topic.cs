namespace Norvi.ContentBuilder.Tables;

/// <summary>A topic of the pack.</summary>
/// <param name="Category">Empty for a topic that stands in no catalogue.</param>
/// <param name="Type">"va" with pictures and sound, "vpa" as a video.</param>
/// <param name="Borrowed">Keys of the phrases that it repeats from other topics, or the code of one; empty when it has its own.</param>
/// <param name="Speakers">The pictures of the woman and the man in a video.</param>
/// <param name="OnlyIn">The languages that it is made for; empty for all.</param>
public sealed record Topic(
    string Category, Guid CategoryId, string Code, string Type, int Level, string[] Borrowed, string[] Speakers, string[] OnlyIn)
{
    public bool IsVideo => Type == "vpa";

    public bool IsListed => Category.Length > 0;

    /// <summary>The key of its name among the interface texts.</summary>
    public string PhraseCode => "pk_topic_" + Code;

    public static List<Topic> ReadAll(Workplace place) => [.. TabTable.Read(place.Source("topics.tsv")).Skip(1).Select(Read)];

    private static Topic Read(TabRow row)
    {
        if (!Guid.TryParse(row[1], out var categoryId) && row[0].Length > 0)
            throw row.Fault("the category has no valid id");
        if (row[3] is not ("va" or "vpa"))
            throw row.Fault("a topic is of the type va or vpa");
        if (!int.TryParse(row[4], out var level) || level < 1)
            throw row.Fault("a topic needs a level from 1 up, or its language's page hides the other categories");
        var topic = new Topic(row[0], categoryId, row[2], row[3], level, Words(row[5]), Words(row[6]), Words(row[7]));
        if (topic.IsListed && topic.OnlyIn.Length > 0)
            throw row.Fault("a topic of the catalogue is there in all languages");
        return topic.IsVideo && topic.Speakers.Length != 2 ? throw row.Fault("a video needs a woman and a man who speak") : topic;
    }

    private static string[] Words(string cell) => cell.Split(' ', StringSplitOptions.RemoveEmptyEntries);
}
