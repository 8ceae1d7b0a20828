namespace Norvi.shared.models;

/// <summary>Body of "topic/get_topic_media_list": asks where the bundles of one topic can be downloaded.</summary>
public class TopicMediaListRequest
{
    public string? topic_code { get; set; }
    public string? activity_type { get; set; }
    public long language_enum_code { get; set; }
    public string? media_format { get; set; }
    public string? version_number { get; set; }
}

/// <summary>One downloadable bundle, in the reply array of "topic/get_topic_media_list".</summary>
public class TopicMediaListResponse
{
    public string? topic_code { get; set; }
    public string? activity_type { get; set; }

    /// <summary>Null for the bundle that all languages share.</summary>
    public long? language_enum_code { get; set; }

    public string? media_format { get; set; }

    /// <summary>The bundle's key.</summary>
    public string? name { get; set; }

    public long version_number { get; set; }
    public TopicMediaListErrorCode ErrorCode { get; set; }
    public DateTime media_url_expiry { get; set; }

    /// <summary>Hexadecimal digest of the bundle file.</summary>
    public string? media_digest { get; set; }

    public long file_size { get; set; }
    public string? media_url { get; set; }

    public enum TopicMediaListErrorCode
    {
        Success = 0,
        SystemException = 1,
        BadRequest = 2,
    }
}

/// <summary>Body of "topic/get_topic_media_lists": the same question for many topics at once.</summary>
public class TopicsDownloadMediaListRequest
{
    public List<TopicMediaListRequest>? topic_requests { get; set; }
}

/// <summary>Reply of "topic/get_topic_media_lists": the common and the language bundle of each topic.</summary>
public class TopicsDownloadMediaListResponse
{
    public List<TopicMediaListResponse>? topic_responses { get; set; }
    public TopicMediaListErrorCode ErrorCode { get; set; }

    /// <summary>In bytes.</summary>
    public float TotalFileSize { get; set; }

    public DateTime media_url_expiry { get; set; }

    public enum TopicMediaListErrorCode
    {
        Success = 0,
        SystemException = 1,
    }
}
