/*
 * Holds what a bundle's info.json says, deserialized when the bundle is extracted and when its
 * folder is opened again. The lower-case properties take the JSON values, where an enum left out
 * stays null; their capitalised twins turn that null into unknown for GetLanguage, HasMediaFormat
 * and Validate to compare with. Reading a manifest does not prove it complete: Validate tells
 * that, and has to be called for it.
 */
using System.Globalization;
using System.Text.Json.Serialization;
using Norvi.util.webapi.platform;

namespace Norvi.app.assetmanagement;

/// <summary>What a bundle says about itself in its file "info.json".</summary>
public sealed class BundleManifest
{
    public string topicCode { get; set; } = "";
    public string topicName { get; set; } = "";

    /// <summary>The language's number; 0 for a bundle that all languages share.</summary>
    [JsonConverter(typeof(LanguageConverter))]
    public int language { get; set; }

    public int bundleVersion { get; set; }

    /// <summary>The schema of the phrase database in the bundle.</summary>
    public int dbVersion { get; set; }

    [JsonConverter(typeof(DateConverterDefault))]
    public DateTime productionDate { get; set; }

    [JsonConverter(typeof(JsonStringEnumConverter<eActivityType>))]
    public eActivityType? activityType { get; set; }

    [JsonConverter(typeof(JsonStringEnumConverter<eBundleType>))]
    public eBundleType? bundleType { get; set; }

    [JsonConverter(typeof(JsonStringEnumConverter<eAudioFormat>))]
    public eAudioFormat? audioFormat { get; set; }

    [JsonConverter(typeof(JsonStringEnumConverter<eVideoFormat>))]
    public eVideoFormat? videoFormat { get; set; }

    /// <summary>
    /// Kept out of the JSON, as its name differs from activityType by case alone and would clash
    /// with it where names are matched without case.
    /// </summary>
    [JsonIgnore]
    public eActivityType ActivityType => activityType ?? eActivityType.unknown;

    [JsonIgnore]
    public eBundleType BundleType => bundleType ?? eBundleType.unknown;

    [JsonIgnore]
    public eAudioFormat AudioFormat => audioFormat ?? eAudioFormat.unknown;

    [JsonIgnore]
    public eVideoFormat VideoFormat => videoFormat ?? eVideoFormat.unknown;

    /// <summary>
    /// A number in a common bundle is ignored: bundleType common with language 5 gives Unknown. The
    /// cast also accepts numbers that the enum does not define.
    /// </summary>
    public Language GetLanguage() => BundleType == eBundleType.language ? (Language)language : Language.Unknown;

    /// <summary>Whether the manifest says all that a bundle of its kind has to say.</summary>
    public bool Validate() =>
        bundleVersion >= 1 && ActivityType != eActivityType.unknown
        && !string.IsNullOrEmpty(topicName) && !string.IsNullOrEmpty(topicCode) && productionDate != DateTime.MinValue
        && BundleType switch
        {
            eBundleType.common => dbVersion >= 1,
            eBundleType.language => language != 0 && HasMediaFormat,
            _ => false,
        };

    public override string ToString() => string.Create(
        CultureInfo.InvariantCulture,
        $"activityType={activityType}, bundleType={bundleType}, topicCode='{topicCode}'(\"{topicName}\"), "
        + $"language='{language}'(\"{Languages.GetName(GetLanguage())}\"), audioFormat={audioFormat}, videoFormat={videoFormat}, "
        + $"bundleVersion={bundleVersion}, dbVersion={dbVersion}, productionDate={productionDate:d}");

    /// <summary>
    /// Validate asks this of language bundles alone. With an activity type other than vpa or va, a
    /// language bundle does not pass, whatever formats it names.
    /// </summary>
    private bool HasMediaFormat => ActivityType switch
    {
        eActivityType.vpa => VideoFormat != eVideoFormat.unknown,
        eActivityType.va => AudioFormat != eAudioFormat.unknown,
        _ => false,
    };
}
