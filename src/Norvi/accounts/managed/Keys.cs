namespace Norvi.util.aicc;

/// <summary>The keys of a link that launches a lesson.</summary>
public static class Keys
{
    public const string AICC_URL = "aicc_url";
    public const string AICC_SID = "aicc_sid";
    public const string AICC_PROXY_FORWARD_URL = "aicc_proxy_forward_url";
}
