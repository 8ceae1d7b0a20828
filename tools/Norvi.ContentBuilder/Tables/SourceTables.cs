namespace Norvi.ContentBuilder.Tables;

/// <summary>All that people wrote for the pack, read and checked against each other.</summary>
public sealed class SourceTables
{
    public SourceTables(Workplace place)
    {
        Languages = Language.ReadAll(place);
        Topics = Topic.ReadAll(place);
        Texts = new InterfaceTexts(place, Languages);
        Phrases = new PhraseTable(place, Languages, Topics);
        Sprites = Sprite.ReadAll(place);
        foreach (var topic in Topics)
        {
            if (topic.IsListed)
                Texts.Require(topic.Category, "the category");
            Texts.Require(topic.PhraseCode, "the topic");
        }
    }

    public IReadOnlyList<Language> Languages { get; }

    public IReadOnlyList<Topic> Topics { get; }

    public InterfaceTexts Texts { get; }

    public PhraseTable Phrases { get; }

    public IReadOnlyList<Sprite> Sprites { get; }

    /// <summary>The languages that a topic is made for.</summary>
    public IEnumerable<Language> LanguagesOf(Topic topic) =>
        Languages.Where(language => topic.OnlyIn.Length == 0 || topic.OnlyIn.Contains(language.Member));

    /// <summary>The English name of a topic.</summary>
    public string TitleOf(Topic topic) => Texts.English[topic.PhraseCode];

    /// <summary>The colour behind the pictures of a topic, which is that of its icon.</summary>
    public string GroundOf(Topic topic) =>
        Sprites.Where(sprite => sprite.Kind == "topic")
            .FirstOrDefault(sprite => sprite.BareName == topic.Code || sprite.BareName == topic.PhraseCode)?.Ground
            ?? throw new ContentFault($"sprites.tsv: the topic {topic.Code} has no icon with a ground");
}
