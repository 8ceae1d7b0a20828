namespace Norvi.app.accounts;

/// <summary>What phones and browsers bring for signing in. A desktop has none of it, and answers so.</summary>
public sealed class LoginPlatform
{
    private static readonly PerRun<LoginPlatform> State = new();

    public static LoginPlatform Current => State.Value;

    public static bool IsDesktop => Device.Facts.Platform is DevicePlatform.Linux or DevicePlatform.Windows or DevicePlatform.MacOS;

    public IFacebookSdk FacebookSdk { get; set; } = new Desktop();
    public IAppleLoginPlugin ApplePlugin { get; set; } = new Desktop();
    public IBrowserWindow BrowserWindow { get; set; } = new Desktop();
    public ISmartLockSupport? CredentialSupport { get; set; }

    /// <summary>What every <see cref="IEmbeddedBrowser"/> calls itself; null for its own name.</summary>
    public string? EmbeddedBrowserUserAgent { get; set; }

    private sealed class Desktop : IFacebookSdk, IAppleLoginPlugin, IBrowserWindow
    {
        public event Action<string?>? OnHide;

        public bool IsInitialized => false;
        public bool IsLoggedIn => false;

        public void Init(Action completed) => completed();

        public void ActivateApp() { }

        public void LogInWithReadPermissions(IReadOnlyList<string> permissions, Action<string?> completed) => completed(null);

        public void LogOut() { }

        public void Login(Action<LoginCallbackStatus, UserInfo> completed) =>
            throw new NotImplementedException("Apple login is not available on this platform");

        /// <summary>No window opens, so it counts as closed at once.</summary>
        public void OpenWindow(string url) => OnHide?.Invoke(null);

        public void CloseWindow() { }
    }
}
