/*
 * Checks how bundle manifests are read from JSON, when they count as valid and which language they
 * report. Only the serializer and the manifest take part, so no run of the program is needed.
 */
using Norvi.app.assetmanagement;
using Norvi.shared.models;
using Norvi.util.webapi.platform;

namespace Norvi.Tests.Assets;

public sealed class BundleManifestTests
{
    /// <summary>
    /// A common bundle needs a dbVersion above zero and reports no language even if it names one. A
    /// language bundle needs an audioFormat for va but a videoFormat for vpa. The language may be a
    /// string with blanks and leading zeros: ' 007' is read as 7, Russian. Without a bundleType
    /// nothing is valid.
    /// </summary>
    [Theory]
    [InlineData("'bundleType':'common','activityType':'va','dbVersion':1,'language':7", true, Language.Unknown)]
    [InlineData("'bundleType':'common','activityType':'va','dbVersion':0", false, Language.Unknown)]
    [InlineData("'bundleType':'language','activityType':'va','audioFormat':'mp3','language':' 007'", true, Language.Russian)]
    [InlineData("'bundleType':'language','activityType':'va','audioFormat':'mp3','language':'x'", false, Language.Unknown)]
    [InlineData("'bundleType':'language','activityType':'va','audioFormat':'mp3','language':null", false, Language.Unknown)]
    [InlineData("'bundleType':'language','activityType':'va','videoFormat':'mp4','language':7", false, Language.Russian)]
    [InlineData("'bundleType':'language','activityType':'vpa','videoFormat':'mp4','language':7", true, Language.Russian)]
    [InlineData("'activityType':'va','dbVersion':1", false, Language.Unknown)]
    public void Manifests_say_what_their_kind_of_bundle_has_to_say(string members, bool valid, Language language)
    {
        var text = $"{{'topicCode':'food','topicName':'Food','bundleVersion':3,'productionDate':'2026-01-01',{members}}}";
        // The rows use single quotes for legibility and all of them become double ones here, so no
        // value may contain an apostrophe.
        var manifest = new JsonSerializer().Deserialize<BundleManifest>(text.Replace('\'', '"'))!;
        Assert.Equal((valid, language), (manifest.Validate(), manifest.GetLanguage()));
    }

    [Fact]
    public void A_manifest_without_members_is_empty_and_one_with_a_strange_language_cannot_be_read()
    {
        var empty = new JsonSerializer().Deserialize<BundleManifest>("{}")!;
        // Absent members get usable defaults, an empty text rather than null, so Validate can
        // refuse the manifest without throwing.
        Assert.Equal(("", 0, eActivityType.unknown), (empty.topicCode, empty.language, empty.ActivityType));
        Assert.False(empty.Validate());

        var fault = Assert.ThrowsAny<Exception>(() => new JsonSerializer().Deserialize<BundleManifest>("""{"language":true}"""));
        Assert.StartsWith("LanguageConverter expected a number but got True in True", fault.Message);
    }
}
