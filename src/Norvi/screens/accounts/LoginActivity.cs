namespace Norvi.app.activities.login;

/// <summary>The sign-in screen. There is none so far.</summary>
public static class LoginActivity
{
    /// <summary>Opens the page of the identity provider with this identifier, if it is known.</summary>
    public static Task SwitchToIDPLogin(string entityID) => Task.CompletedTask;
}
