namespace Norvi.app.accounts;

/// <summary>Facebook's own way to sign in on a phone.</summary>
public interface IFacebookSdk
{
    bool IsInitialized { get; }
    bool IsLoggedIn { get; }

    /// <param name="completed">Called also when it has failed.</param>
    void Init(Action completed);

    void ActivateApp();

    /// <param name="permissions">What the application wants to read.</param>
    /// <param name="completed">Given the access token, or null.</param>
    void LogInWithReadPermissions(IReadOnlyList<string> permissions, Action<string?> completed);

    void LogOut();
}
