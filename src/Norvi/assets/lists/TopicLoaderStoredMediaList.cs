using System.Text.Json.Serialization;

namespace Norvi.app.assetmanagement;

/// <summary>The media list of a topic as its file has it.</summary>
public sealed class TopicLoaderStoredMediaList
{
    public List<TopicMediaListResponse> Responses { get; set; } = [];

    /// <summary>One of its addresses is no longer good.</summary>
    [JsonIgnore]
    public bool Expired => Responses.Exists(bundle => bundle?.media_url_expiry <= Clock.UtcNow);
}
