namespace Norvi.util.web;

/// <summary>The maker's pages that the settings and the sign-up lead to.</summary>
public static class URLs
{
    public static string TERMS_URL => ServiceSettings.Current.TERMS_URL ?? SupportPage("terms");

    public static string PRIVACY_URL => ServiceSettings.Current.PRIVACY_URL ?? SupportPage("privacy");

    public static string DELETE_ACCOUNT_URL => SupportPage("delete");

    /// <summary>Opens the address in the system's browser.</summary>
    /// <returns>Whether the system has taken it.</returns>
    public static bool OpenURL(string address) => OpenUrl.Open(address);

    private static string SupportPage(string name) => $"{ServerConfiguration.GetEndpoint(ServiceSettings.Current.SupportHost)}{name}";
}
