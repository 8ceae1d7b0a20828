using System.Globalization;
using Norvi.Service.Hosting;

namespace Norvi.Service.Content;

/// <summary>
/// Where bundles and single files are fetched. The application keeps its copies under these paths and finds them again by them.
/// </summary>
internal sealed class ContentAddresses(ServiceAddress address, LinkSigner signer, TimeProvider time)
{
    private static readonly TimeSpan BundleLifetime = TimeSpan.FromHours(24);

    public DateTime BundleExpiry => time.GetUtcNow().UtcDateTime + BundleLifetime;

    public string OfBundle(Bundle bundle, DateTime expiry)
    {
        var end = new DateTimeOffset(expiry).ToUnixTimeSeconds();
        return address.Of($"downloads/{Uri.EscapeDataString(bundle.Key)}.zip?expires={end}&signature={Sign(bundle.Key, end)}").AbsoluteUri;
    }

    /// <summary>Whether the address is one that was given out, and is still good.</summary>
    public bool IsGood(string key, string? expires, string? signature) =>
        long.TryParse(expires, NumberStyles.None, CultureInfo.InvariantCulture, out var end)
        && signer.IsSigned(TextOf(key, end), signature ?? "")
        && end > time.GetUtcNow().ToUnixTimeSeconds();

    /// <summary>A recording; null when the bundle has none.</summary>
    public string? OfRecording(Bundle? bundle, string phrase, bool female, bool slow = false)
    {
        if (bundle?.Language is not { } language) return null;
        var number = Languages.GetEnumCode((Language)language);
        return OfFile(bundle, $"{bundle.Activity}-{bundle.Topic}-{number}-{bundle.Format}",
            $"{number}/audio/{(female ? "f" : "m")}/{phrase}{(slow ? "-slow" : "")}.{bundle.Format}");
    }

    /// <summary>A picture; null when the bundle has none.</summary>
    public string? OfPicture(Bundle? bundle, string phrase) =>
        bundle is null ? null : OfFile(bundle, $"{bundle.Activity}-{bundle.Topic}-common", $"img/{phrase}.jpg");

    private string Sign(string key, long end) => signer.Sign(TextOf(key, end));

    private static string TextOf(string key, long end) => $"bundle {key} {end.ToString(CultureInfo.InvariantCulture)}";

    private string? OfFile(Bundle bundle, string folder, string file) =>
        bundle.Has(file) ? address.Of($"streaming/{bundle.Topic}/{folder}/{file}").AbsoluteUri : null;
}
