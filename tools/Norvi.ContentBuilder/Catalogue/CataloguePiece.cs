/*
 * Turns the languages and topics into three JSON files under Resources: the topic catalogue, the
 * languages' own names and the data for searching a language. Tables pairs each file name with its
 * content, and the public members all draw on it: Files takes the names, Inputs the contents, and
 * Make writes both. The builder compares the Inputs with those of the last run and calls Make with
 * a version when something differs.
 */
using System.Text.Json.Nodes;
using Norvi.ContentBuilder.Pack;
using Norvi.ContentBuilder.Tables;

namespace Norvi.ContentBuilder.Catalogue;

/// <summary>What the application knows about languages and topics before it has talked to a service.</summary>
public sealed class CataloguePiece(IReadOnlyList<Language> languages, IReadOnlyList<Topic> topics) : PackPiece
{
    private const string Recipe = "2";

    public override string Name => "catalogue";

    /// <summary>
    /// The finished texts serve as inputs, built as version 1 at all times. Only the timestamp
    /// depends on the version, so fixing it keeps a risen version from looking like a change of the
    /// sources.
    /// </summary>
    public override IEnumerable<string> Inputs =>
        [Recipe, .. Tables(version: 1).Select(table => table.Content.ToJsonString(JsonText.Options))];

    public override IEnumerable<string> Files(int version) => Tables(version).Select(table => table.File);

    public override Task Make(int version, string folder)
    {
        foreach (var (file, content) in Tables(version))
            Write(folder, file, JsonText.Bytes(content));
        return Task.CompletedTask;
    }

    private IEnumerable<(string File, JsonObject Content)> Tables(int version) =>
    [
        ("Resources/Embedded Core Data.json", Topics(version)),
        ("Resources/nativelanguages.json", OwnNames()),
        ("Resources/LanguageSearch.json", Search()),
    ];

    /// <summary>The categories are common to all languages, and each language has all topics.</summary>
    private JsonObject Topics(int version)
    {
        // Grouping by name and id together means that one name with two ids gives two categories.
        // SortOrder starts again at 1 in each category and follows the order of the topics list.
        var categories = topics.GroupBy(topic => (topic.Category, topic.CategoryId)).Select(category => new JsonObject
        {
            ["pc"] = category.Key.Category,
            ["id"] = category.Key.CategoryId.ToString(),
            ["to"] = Array(category.Select((topic, index) => new JsonObject
            {
                ["ActivityType"] = topic.Type,
                ["TopicCode"] = topic.Code,
                ["PhraseCode"] = topic.PhraseCode,
                ["SortOrder"] = index + 1,
                ["GroupingLevel"] = topic.Level,
            })),
        });
        // The timestamp moves one day for each version: version 1 has the production date itself,
        // version 3 the day two days later. It must rise with the version, or an application with
        // an older catalogue would not be given the new one.
        return new JsonObject
        {
            ["Categories"] = new JsonObject { ["0"] = Array(categories) },
            ["Languages"] = Map(languages, language => $"{language.Number}", _ => new JsonObject
            {
                ["et"] = Array(topics.Select(topic => new JsonObject { ["at"] = topic.Type, ["tc"] = topic.Code })),
            }),
            // The service hands a catalogue only to those whose own is older.
            ["Timestamp"] = JsonText.Date(JsonText.ProductionDate.AddDays(version - 1)),
        };
    }

    private JsonObject OwnNames() => new()
    {
        ["NativeLanguageStrings"] = Map(languages, language => language.Member, language => language.OwnName),
    };

    /// <summary>
    /// A language whose popularity is 0 is left out of the popularity list but keeps its aliases.
    /// The lowest positive number comes first.
    /// </summary>
    private JsonObject Search() => new()
    {
        ["popularityOrderList"] = Array(languages.Where(language => language.Popularity > 0)
            .OrderBy(language => language.Popularity).Select(language => (JsonNode)language.Number)),
        ["aliasList"] = Array(languages.Select(language => new JsonObject
        {
            ["Language"] = language.Number,
            ["Aliases"] = Array(language.SearchTerms.Select(term => (JsonNode)term)),
        })),
        ["searchTerms"] = new JsonArray(),
    };

    /// <summary>
    /// A JSON node can have only one parent, so the items must be new nodes that hang in no other
    /// tree.
    /// </summary>
    private static JsonArray Array(IEnumerable<JsonNode> items) => [.. items];

    private static JsonObject Map(IEnumerable<Language> languages, Func<Language, string> key, Func<Language, JsonNode> value) =>
        new(languages.Select(language => KeyValuePair.Create(key(language), (JsonNode?)value(language))));
}
