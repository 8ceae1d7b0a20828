/*
 * Maps the attribution JSON to typed members: the outer class takes the object under the version
 * key, and the inner one its fields, whose hyphenated names cannot be C# identifiers and so are
 * given by attribute.
 */
using System.Text.Json.Serialization;

namespace AdAttribution;

/// <summary>What the search-ads service of iOS tells about an installation.</summary>
public class iOSSearchAd
{
    /// <summary>
    /// Stays null when the JSON has no such key, so check it before reading the details.
    /// </summary>
    [JsonPropertyName("Version3.1")]
    public iOSSearchAdVersion3_1? Ad { get; set; }
}

/// <summary>The advertisement that led to an installation, in version 3.1 of the service's form.</summary>
public class iOSSearchAdVersion3_1
{
    [JsonPropertyName("iad-org-name")]
    public string? OrganisationName { get; set; }

    [JsonPropertyName("iad-creative-id")]
    public string? CreativeId { get; set; }

    [JsonPropertyName("iad-creative-name")]
    public string? CreativeName { get; set; }

    [JsonPropertyName("iad-campaign-id")]
    public string? CampaignId { get; set; }

    [JsonPropertyName("iad-campaign-name")]
    public string? CampaignName { get; set; }

    [JsonPropertyName("iad-lineitem-id")]
    public string? LineItemId { get; set; }

    [JsonPropertyName("iad-lineitem-name")]
    public string? LineItemName { get; set; }

    /// <summary>
    /// Stays at the minimum date when the key is missing.
    /// </summary>
    [JsonPropertyName("iad-click-date")]
    public DateTime ClickDate { get; set; }

    [JsonPropertyName("iad-conversion-date")]
    public DateTime ConversionDate { get; set; }

    [JsonPropertyName("iad-attribution")]
    public string? Attribution { get; set; }
}
