namespace Norvi.Service.Hosting;

/// <summary>Signs what the service gives out and wants to recognise as its own.</summary>
internal sealed class LinkSigner(ServiceKeys keys)
{
    public string Sign(string text) => SHA256.GetHMACSHA256Hash(text, keys.LinkKey);

    public bool IsSigned(string text, string signature) => Password.SafeEquals(Sign(text), signature);
}
