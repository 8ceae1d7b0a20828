/*
 * Drives two scenes of the running application, the phrase search and the build facts, by
 * simulated clicks and keys, and reads the outcome from what is on screen. Each test lets
 * Launch.Read pick its scene before the start and then waits until the scene's controls are there.
 * The class belongs to a named xUnit collection, so it does not run in parallel with other classes
 * of that collection.
 */
using System.Text.Json.Nodes;
using Norvi.app.ui;
using Norvi.Engine;
using Norvi.shared.models;
using Norvi.Tests.Hosting;

namespace Norvi.Tests.Tools;

[Collection(ApplicationTests.Name)]
public sealed class ProbeTests
{
    [Fact]
    public void The_phrase_search_shows_five_results_at_most_and_says_when_there_are_none()
    {
        var service = new ScriptedService();
        using var app = new TestApp(service: service, beforeStart: () => Launch.Read(["--scene=PhraseSearchDemo"]));
        app.Until(() => app.Shows("mSearchBox") && !LayoutManager.IsLoading);
        app["mTargetLangDropdown"].Get<Dropdown>()!.Value = Array.IndexOf(Enum.GetValues<Language>(), Language.French);
        app.Click("inputField");
        app.Type("cat");

        Assert.Equal([Line(1), Line(2), Line(3), Line(4), Line(5)], Search(Results(7)));
        // Single throws on a second POST, so this has to come before the next search.
        var asked = service.Calls.Single(call => call.Method == "POST");
        Assert.False(asked.Headers.ContainsKey("Authorization"));
        Assert.Equal(("cat", 3), ((string?)JsonNode.Parse(asked.Text)!["QueryPhrase"], (int)JsonNode.Parse(asked.Text)!["TargetLang"]!));
        Assert.Equal([Line(1), Line(2), "", "", ""], Search(Results(2)));
        Assert.Equal(["No results found", Line(2), "", "", ""], Search(WebAnswer.Json("""{"ErrorCode":2}""")));
        Assert.Equal(["Error", Line(2), "", "", ""], Search(WebAnswer.NoConnection));

        static string Line(int number) => $"cat, [chat], [{number}], [animals]";

        static WebAnswer Results(int count) => WebAnswer.Json($$"""{"SearchResults":[{{string.Join(',', Enumerable.Range(1, count).Select(Result))}}]}""");

        static string Result(int number) => $$"""{"SourcePhrase":"cat","TargetPhrase":"chat","PhraseCode":"{{number}}","TopicCode":"animals"}""";

        // The labels are read lazily, when Assert.Equal walks the sequence, so each result must be
        // compared before the next search changes them.
        IEnumerable<string> Search(WebAnswer answer)
        {
            service.Answers["phrases/search_phrases"] = () => answer;
            app.Press(Key.Return);
            app.Pass(1);
            return Enumerable.Range(1, 5).Select(line => app[$"mResult{line}"].Get<Label>()!.Text);
        }
    }

    [Fact]
    public void The_facts_of_the_build_lie_over_the_home_screen_until_they_are_dismissed()
    {
        using var app = new TestApp(beforeStart: () => Launch.Read(["--scene=DebugAbout"]));
        app.Until(() => app.Sees("About Norvi:") && app.Sees("Version: "));
        app.Click("Dismiss");
        Assert.False(app.Sees("About Norvi:"));
        app.Click("language-3");
    }
}
