/*
 * Checks how the list of shipped bundles is searched by topic, activity type and language, and how
 * an item is made from the name of a zip. Both ways end in the same bundle key, made of type,
 * topic, format and version, by which the results are compared.
 */
using Norvi.app.assetmanagement;
using Norvi.shared.models;
using Norvi.util.webapi.platform;

namespace Norvi.Tests.Assets;

public sealed class EmbeddedContentManifestTests
{
    [Fact]
    public void Bundles_are_found_by_topic_language_and_the_format_that_is_played()
    {
        // The ogg bundle is newer than the mp3 one but has a format that isn't played, so the
        // search must pass it over and return version 4.
        var document = new JsonSerializer().Deserialize<EmbeddedContentManifest.Document>("""
            {"items":[
                {"fileSize":201344,"topicCode":"food","activityType":1,"language":0,"mediaFormat":"common","version":4},
                {"fileSize":1,"topicCode":"food","activityType":1,"language":2,"mediaFormat":"ogg","version":5},
                {"fileSize":1,"topicCode":"food","activityType":1,"language":2,"mediaFormat":"mp3","version":4},
                {"fileSize":1,"topicCode":"food","activityType":3,"language":2,"mediaFormat":"mp4","version":1}]}
            """);
        var manifest = new EmbeddedContentManifest(document!.Items);

        Assert.Equal("va-food-common-4", manifest.GetCommonBundle("food", eActivityType.va)!.GetBundleKey());
        Assert.Equal("va-food-002-mp3-4", FindEnglish(eActivityType.va));
        Assert.Equal("vpa-food-002-mp4-1", FindEnglish(eActivityType.vpa));
        Assert.True(manifest.HasBundles("food", eActivityType.va, Language.British_English));
        // Topic codes are compared with regard to case. The vpa topic below has a language bundle
        // but no common one, and a topic needs both.
        Assert.False(manifest.HasBundles("Food", eActivityType.va, Language.British_English));
        Assert.False(manifest.HasBundles("food", eActivityType.vpa, Language.British_English));

        // Gives null if no bundle matches, so a failed search shows as a wrong key and not as a
        // NullReferenceException.
        string? FindEnglish(eActivityType type) =>
            manifest.GetLanguageBundle("food", type, Language.British_English)?.GetBundleKey();
    }

    [Theory]
    [InlineData("/pack/va-food-common-4.zip", "va-food-common-4", Language.Unknown)]
    [InlineData("va-food-002-mp3-4.zip", "va-food-002-mp3-4", Language.British_English)]
    [InlineData("va-food-002-mp3.zip", null, Language.Unknown)]
    [InlineData("va-food.zip", null, Language.Unknown)]
    public void Names_of_zips_tell_what_is_in_them(string path, string? key, Language language)
    {
        // A row without a key is a name that must be refused: one lacks the version, the other
        // format and version.
        if (key is null)
        {
            var fault = Assert.Throws<ArgumentException>(() => EmbeddedContentManifestItem.FromFile(path));
            Assert.Equal("bad bundle filename: " + path, fault.Message);
            return;
        }
        var item = EmbeddedContentManifestItem.FromFile(path);
        // The size is 0 because a name says nothing of it. The folder before the name is ignored.
        Assert.Equal((key, language, 0), (item.GetBundleKey(), item.Language, item.FileSize));
    }
}
