using static Norvi.app.accounts.SessionStateManager;

namespace Norvi.app.user;

/// <summary>
/// The learner who uses the application: the session, the profile with its settings, and the phrase book. Without a session the
/// learner plays as a guest. Only this class changes whose stored data is the current one.
/// </summary>
public static partial class UserDataManager
{
    public const string USER_FILE = "user.txt";
    public const string PROFILE_FILE = "profile.txt";
    public const string SYNCED_PROFILE_FILE = "profileSynced.txt";

    private static readonly PerRun<Learner> State = new();

    /// <summary>Somebody has signed in, up or out: what was loaded for the learner before is not to be used any more.</summary>
    public static event Action OnLearnerChanged { add => State.Value.Changed += value; remove => State.Value.Changed -= value; }

    public static UserProfileData UserProfileData
    {
        get => State.Value.Profile.Data;
        set => State.Value.Profile.Data = value;
    }

    /// <summary>The present learner's. Every change of learner puts it away, so it is not to be kept.</summary>
    public static UserPhraseBook PhraseBook => State.Value.PhraseBook ??= UserPhraseBook.Open(GetIdentifier());

    /// <summary>The learner's answers to mailing lists; null until the service has sent them.</summary>
    public static List<MailingConsent>? MailingListConsent
    {
        get => State.Value.MailingListConsent;
        set => State.Value.MailingListConsent = value;
    }

    /// <summary>Whether somebody is signed in.</summary>
    public static bool HasLocalProfile => GetToken() != Guid.Empty;

    /// <summary>Somebody was signed in when the application last ended, and the file that tells who can't be read.</summary>
    public static bool HasLostSession => State.Value.HasLostSession;

    public static bool Verified => Session.Verified;

    /// <summary>The learner is to be asked to verify the e-mail address.</summary>
    public static bool VerificationRequested => Session.RequestVerification;

    public static bool AccountHasPassword => Session.AccountHasPassword;

    /// <summary>Somebody else than this service vouches for the learner.</summary>
    public static bool IsFederatedUser =>
        SessionStateManager.State == SessionState.LoggedIn && !string.IsNullOrEmpty(GetExternalLoginIssuer());

    public static bool IsNonFacebookFederatedUser => IsFederatedUser && GetExternalLoginIssuer() != FacebookUtilities.ENTITY_ID;

    public static bool IsBlackboardUser => IsFederatedUser && Session.ExternalLoginIssuerFeatures.DisableBlackboard != true;

    public static bool IsFederatedWithoutPhrasebook => IsFederatedUser && Session.ExternalLoginIssuerFeatures.DisablePhrasebook == true;

    /// <summary>Whether a learning-management system leads the learner, who then sees its topic only.</summary>
    public static bool IsLanguageKioskMode => ManagedSession.Current is not null;

    public static UserProfileData.FontSizeSetting FontSizeSetting => UserProfileData.CurrentFontSizeSetting;

    private static LastLoggedInUserData Session => State.Value.Session;

    /// <summary>The session; all zeros when nobody is signed in.</summary>
    public static Guid GetToken() => Session.Token;

    /// <summary>The learner's own number; all zeros when nobody is signed in.</summary>
    public static Guid GetIdentifier() => Session.Identifier;

    public static LoginType GetLoginType() => Session.LoginType;

    public static DateTime GetExpiry() => Session.ExpiryTime;

    public static string? GetExternalLoginIssuer() => Session.ExternalLoginIssuer;
}
