namespace Norvi.app.activities.settings;

/// <summary>The state of the settings screen: its page, what was typed and chosen, and what was measured and fetched for it.</summary>
public sealed class SettingsLayout(ActivityPage.ePage page) : IActivityLayout
{
    private const double Kilobyte = 1024;

    private long? userDataSizeBytes;
    private long? installedContentSizeBytes;

    public event Action<SettingsLayout>? OnCacheSizesUpdated;

    public ActivityPage.ePage CurrentPage { get; set; } = page;

    /// <summary>That of the screen that has opened this one.</summary>
    public IActivityLayout? PreviousLayout { get; set; }

    public bool EmailVerified { get; set; }

    /// <summary>Marked in the list of languages. The interface takes it when that page is left.</summary>
    public Language SelectedLanguage { get; set; }

    public string FirstName { get; set; } = "";
    public string LastName { get; set; } = "";
    public string CurrentPassword { get; set; } = "";
    public string NewPassword { get; set; } = "";
    public string ConfirmNewPassword { get; set; } = "";
    public string[]? ConnectedInstitutions { get; set; }

    /// <summary>Empty while there is nothing wrong with the code.</summary>
    public string ConnectBbErrorMessage { get; set; } = "";

    /// <summary>What the languages are searched by.</summary>
    public string? InputString { get; set; }

    /// <summary>The words that stand for the account. They are asked for at once, to be there when their page opens.</summary>
    public Task<GetSeedPhrasesResponse> SeedPhraseKey { get; } = UserAccount.GetSeedPhrases(UserDataManager.GetToken());

    public double UserDataSizeKB => (userDataSizeBytes ?? 0) / Kilobyte;

    public double InstalledContentSizeMB => (installedContentSizeBytes ?? 0) / Kilobyte / Kilobyte;

    public bool HasCacheSizes => userDataSizeBytes is not null && installedContentSizeBytes is not null;

    public void Initialise(ActivityPage.ePage page) => CurrentPage = page;

    public void UpdateCacheSizes(long userDataBytes, long installedContentBytes)
    {
        (userDataSizeBytes, installedContentSizeBytes) = (userDataBytes, installedContentBytes);
        OnCacheSizesUpdated?.Invoke(this);
    }

    public void ClearPasswords() => CurrentPassword = NewPassword = ConfirmNewPassword = "";
}
