/*
 * Starts the application on a temporary copy of the bare content whose search terms are replaced
 * by three entries, then types names under different interface languages. Each search must leave
 * exactly one language icon.
 */
using System.Text.Json.Nodes;
using Norvi.app.activities.browse;
using Norvi.Engine;
using Norvi.shared.models;
using Norvi.Tests.Hosting;

namespace Norvi.Tests.Screens.Home;

[Collection(ApplicationTests.Name)]
public sealed class CountrySearchTests
{
    [Fact]
    public void A_country_is_found_by_its_name_in_the_language_of_the_interface()
    {
        using var content = new TemporaryFolder();
        foreach (var file in Directory.EnumerateFiles(BareContent.Folder, "*", SearchOption.AllDirectories))
        {
            // The relative path is kept, so the copy has the folder layout that the application
            // expects.
            var copy = content[Path.GetRelativePath(BareContent.Folder, file)];
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy);
        }
        var path = content["Resources/LanguageSearch.json"];
        var lists = JsonNode.Parse(File.ReadAllText(path))!;
        lists["searchTerms"] = new JsonArray(
            Terms(Language.German, "Deutschland", "Allemagne"), Terms(Language.Spanish, "España", "إسبانيا"), Terms(Language.Modern_Standard_Arabic, "مصر"));
        // The terms must be on disk before HomeRun starts the application on this folder.
        File.WriteAllText(path, lists.ToJsonString());

        using var run = new HomeRun(shipped: content.Path);
        // Lower case and a trailing space still match "Deutschland". Further down, "Espana"
        // matches without its tilde, and the Arabic name of Spain without the hamza on its first
        // letter.
        AssertFinds(Language.German, "deutschland ", Language.German);
        AssertFinds(Language.French, "Allemagne", Language.German);
        AssertFinds(Language.Spanish, "Espana", Language.Spanish);
        AssertFinds(Language.Modern_Standard_Arabic, "مصر", Language.Modern_Standard_Arabic);
        AssertFinds(Language.Modern_Standard_Arabic, "اسبانيا", Language.Spanish);

        void AssertFinds(Language spoken, string typed, Language found)
        {
            run.Speak(spoken);
            run.Open();
            run.App.Click("inputField");
            run.App.Type(typed);
            run.Settle();
            // Icons outside a BrowsePanel don't count. Comparing whole sequences also fails on a
            // second hit.
            Assert.Equal([found], Scene.Root.FindAll<BrowserIconLanguage>().Where(icon => icon.Object.FindUp<BrowsePanel>() is not null).Select(icon => icon.AssignedLanguage));
        }

        static JsonNode Terms(Language language, params string[] terms) =>
            new JsonObject { ["Language"] = (int)language, ["Aliases"] = new JsonArray([.. terms.Select(term => JsonValue.Create(term))]) };
    }
}
