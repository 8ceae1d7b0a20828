namespace Norvi.util.web;

/// <summary>The maker's pages that the settings, the sign-up and dialogs lead to.</summary>
public static class URLs
{
    public static string TERMS_URL => ServiceSettings.Current.TERMS_URL ?? SupportPage("terms");

    public static string PRIVACY_URL => ServiceSettings.Current.PRIVACY_URL ?? SupportPage("privacy");

    public static string SUPPORT_URL => SupportPage("support");

    /// <summary>Null where no such page is set up.</summary>
    public static string? DELETE_ACCOUNT_URL => ServiceSettings.Current.HasSupportPages ? SupportPage("delete") : null;

    /// <summary>Opens the address in the system's browser.</summary>
    /// <returns>Whether the system has taken it.</returns>
    public static bool OpenURL(string address) => OpenUrl.Open(address);

    /// <summary>The built-in service writes its pages in the interface's language.</summary>
    private static string SupportPage(string name)
    {
        var settings = ServiceSettings.Current;
        var isBuiltIn = ServiceSettings.UsesBuiltInService && settings.SupportHost == settings.LIVE_SERVICES;
        var page = $"{ServerConfiguration.GetEndpoint(settings.SupportHost)}{name}";
        return isBuiltIn ? $"{page}?lang={Languages.GetCode(GUILang.CurrentLanguage)}" : page;
    }
}
