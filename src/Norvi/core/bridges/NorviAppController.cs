namespace Norvi.util.web;

/// <summary>The link that a phone has opened the application with. A desktop has none here: see <see cref="WindowsLinkHandler"/>.</summary>
public static class NorviAppController
{
    public static string? GetDeepLink() => null;
}
