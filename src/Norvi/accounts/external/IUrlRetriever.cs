namespace Norvi.app.accounts;

/// <summary>Knows where a sign-in with an outside party begins.</summary>
public interface IUrlRetriever
{
    string BaseUrl { get; }
    string Url { get; }
}

/// <summary>Addresses that are known beforehand.</summary>
public readonly record struct PassthroughUrlRetriever(string BaseUrl, string Url) : IUrlRetriever;
