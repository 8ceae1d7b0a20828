using Norvi.app.activities;

namespace Norvi.app.user;

/// <summary>The learner who uses the application. So far nobody can sign in.</summary>
public static class UserDataManager
{
    private static readonly PerRun<Session> State = new();

    public static UserProfileData UserProfileData => State.Value.Profile;

    /// <summary>Whether the device shows one language only, and settings are not for everybody.</summary>
    public static bool IsLanguageKioskMode => false;

    public static List<MailingConsent>? MailingListConsent => null;

    /// <summary>The session; all zeros when nobody is signed in.</summary>
    public static Guid GetToken() => Guid.Empty;

    /// <summary>The learner's own number; all zeros when nobody is signed in.</summary>
    public static Guid GetIdentifier() => Guid.Empty;

    /// <summary>Forgets who was signed in, so that the next start asks again.</summary>
    public static void ClearLastLoggedIn(bool storeEmail) { }

    /// <summary>Shows the next reminder that belongs to the page, if there is one.</summary>
    public static Task DisplayNextReminderForPage(ActivityPage.ePage page) => Task.CompletedTask;

    private sealed class Session
    {
        public UserProfileData Profile { get; } = new();
    }
}
