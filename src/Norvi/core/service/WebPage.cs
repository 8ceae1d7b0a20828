using System.Diagnostics.CodeAnalysis;

namespace Norvi.util.web;

/// <summary>Tells addresses on the web from whatever else a link or a server may name: files, programs, mail.</summary>
public static class WebPage
{
    /// <summary>Whether the text is an absolute http or https address.</summary>
    public static bool TryParse(string? text, [NotNullWhen(true)] out Uri? address) =>
        Uri.TryCreate(text, UriKind.Absolute, out address) && (address.Scheme == Uri.UriSchemeHttp || address.Scheme == Uri.UriSchemeHttps);
}
