using System.Diagnostics.CodeAnalysis;
using Norvi.util.webapi.platform;
using static Norvi.shared.models.AuthenticateTokenResponse;
using static Norvi.shared.models.AuthenticateUserResponse;
using static Norvi.shared.models.ChangePasswordResponse;
using static Norvi.shared.models.CreateUserResponse;

namespace Norvi.app.user;

// Who is signed in, and how that changes.
public static partial class UserDataManager
{
    public static void StoreLastUsedLocally()
    {
        if (!LocalDataHelper.StoreLocalDataEncrypted(USER_FILE, Session, Guid.Empty, encrypt: true)) WarnOfStorage();
    }

    /// <summary>
    /// Ends the session on this device, and goes on with what was stored for a guest. With <paramref name="storeEmail"/> the address
    /// of an e-mail account stays for the next sign-in.
    /// </summary>
    public static void ClearLastLoggedIn(bool storeEmail)
    {
        var state = State.Value;
        if (HasLocalProfile)
        {
            var email = UserProfileData.Email;
            var isRemembered = storeEmail && GetLoginType() == LoginType.Email && email.Length > 0;
            LocalDataHelper.ClearLocalData(USER_FILE);
            state.Profile.Delete();
            SwitchToGuest(state);
            if (isRemembered || (email.Length > 0 && UserProfileData.Email == email))
            {
                UserProfileData.SetEmail(isRemembered ? email : null);
                StoreProfileLocally();
            }
        }
        else
        {
            SwitchToGuest(state);
        }
        AnalyticsHandler.UserLoggedOut();
        ActivityManager.ClearCachedLayouts();
    }

    /// <summary>A file of the learner could not be written.</summary>
    internal static void WarnOfStorage() => State.Value.Stores.Warning?.Give();

    /// <summary>Opens the learner's phrase book, and adds what the service has of it.</summary>
    public static Task InitUserPhraseBook(ReadUserPhraseBookResponse? serverData) => UserPhraseBook.Initialize(serverData);

    /// <summary>The current learner's data of one kind.</summary>
    internal static LearnerStore<T> GetStore<T>(string fileName) where T : class, new() => State.Value.Stores.Get<T>(fileName);

    /// <summary>The data of the learner whom a reply is about, who may have left.</summary>
    internal static LearnerStore<T> GetStore<T>(string fileName, Guid learner) where T : class, new() =>
        State.Value.Stores.Get<T>(fileName, learner);

    /// <summary>What was stored while nobody was signed in.</summary>
    internal static LearnerStore<T> GetFreePlayStore<T>(string fileName) where T : class, new() =>
        State.Value.Stores.Get<T>(fileName, Guid.Empty);

    /// <summary>Signs the learner out, and opens the sign-in page of another identity provider, if the service has it.</summary>
    internal static async Task IDPLoginHandler(string entityID)
    {
        if (entityID == GetExternalLoginIssuer()) return;
        if (!(await SamlClient.LoadIdentityProviders()).Any(provider => provider.EntityID == entityID)) return;
        if (ActivityManager.CurrentActivity is IGameScreen and IActivityLoader game)
        {
            // What was answered so far belongs to the learner who leaves.
            game.GoBack();
            await TaskUtility.WaitUntil(() => !ActivityManager.IsSwitching);
        }
        EventQueue.SendEvent(new DisplayLoadingEvent(true));
        try
        {
            ColourSwitcher.SwitchColor(NorviColorPallette.Blue);
            LayoutManager.CoreLayout?.HideGameHelpOverlay();
            using var signedOut = new WaitUntilNextOrError<LogoutResponseEvent, LogoutErrorEvent>();
            UserAccount.LogOut(GetToken());
            await signedOut.Task;
            await TopicManager.LoadCoreData(forceReload: false);
            await LoginActivity.SwitchToIDPLogin(entityID);
        }
        finally
        {
            EventQueue.SendEvent(new DisplayLoadingEvent(false));
        }
    }

    private static void SwitchToGuest(Learner state)
    {
        state.Session = new LastLoggedInUserData();
        state.SwitchTo(Guid.Empty);
        state.MailingListConsent = null;
        state.LastPlayedTopic = null;
    }

    /// <summary>The profile counts as older than any: the first one that the service sends will replace it.</summary>
    private static void OpenSession(IUserSessionEvent session)
    {
        var state = State.Value;
        var guest = HasLocalProfile ? null : UserProfileData;
        state.Session.StoreSession(session);
        state.SwitchTo(session.Identifier);
        state.MailingListConsent = null;
        if (!state.Profile.HasFile && guest is not null) UserProfileData = WithoutName(guest);
        UserProfileData.SetUpdateTime(DateTime.MinValue);
        // The next start forgets a session that has no profile.
        StoreProfileLocally();
        StoreLastUsedLocally();
    }

    /// <summary>A guest's settings go on in a new account; a name and an address belong to who signed in before.</summary>
    private static UserProfileData WithoutName(UserProfileData guest)
    {
        var json = new JsonSerializer();
        var profile = json.Deserialize<UserProfileData>(json.Serialize(guest))!;
        profile.SetName(null, null);
        profile.SetEmail(null);
        profile.SetSecondaryEmail(null);
        return profile;
    }

    private static void RegisterResponseEventHandler(RegisterResponseEvent answer)
    {
        if (answer.ErrorCode != CreateUserErrorCode.Success)
        {
            PlatformDebug.VerboseWarning($"RegisterResponseEventHandler: Unexpected response from server, ErrorCode={answer.ErrorCode}");
            return;
        }
        OpenSession(answer);
        InitUserPhraseBook(null).RunWithoutAwait();
    }

    private static void LoginResponseEventHandler(LoginResponseEvent answer)
    {
        if (answer.ErrorCode is not (AuthenticateUserErrorCode.Success or AuthenticateUserErrorCode.SuccessButUserNotVerified)) return;
        OpenSession(answer);
        InitUserPhraseBook(null).RunWithoutAwait();
    }

    private static void TokenLoginResponseEventHandler(TokenLoginResponseEvent answer)
    {
        if (answer.ErrorCode != AuthenticateTokenErrorCode.Success) return;
        Session.UpdateFromToken(answer);
        InitUserPhraseBook(answer.UserData?.PhraseBook).RunWithoutAwait();
    }

    private static void LogoutEventHandler(LogoutEvent logout)
    {
        if (!logout.IsOvertaken) ClearLastLoggedIn(storeEmail: true);
    }

    /// <summary>A new password may come without a new session: then the old one goes on.</summary>
    private static void ChangePasswordResponseEventHandler(ChangePasswordResponseEvent answer)
    {
        if (answer.ErrorCode != ChangePasswordErrorCode.Success || answer.Token == Guid.Empty) return;
        if (!HasLocalProfile || (answer.Learner ?? GetIdentifier()) != GetIdentifier()) return;
        (Session.Token, Session.ExpiryTime, Session.LoginType) = (answer.Token, answer.Expiry, LoginType.Email);
        StoreLastUsedLocally();
    }

    /// <summary>Whenever the session's system leads on to another topic, the next learner may sit there.</summary>
    private static void NewAICCSessionHandler(ManagedSession session) =>
        session.OnSwitchToTopic += (_, _) => ClearLastLoggedIn(storeEmail: true);

    private sealed class Learner : IDisposable
    {
        private readonly IDisposableEventRegister events = EventQueue.CreateEventRegistry();

        public Learner()
        {
            events.RegisterEventHandler<RegisterResponseEvent>(RegisterResponseEventHandler);
            events.RegisterEventHandler<LoginResponseEvent>(LoginResponseEventHandler);
            events.RegisterEventHandler<TokenLoginResponseEvent>(TokenLoginResponseEventHandler);
            events.RegisterEventHandler<TokenLoginErrorEvent>(_ => InitUserPhraseBook(null).RunWithoutAwait());
            events.RegisterEventHandler<LoadProfileResponseEvent>(LoadProfileResponseEventHandler);
            events.RegisterEventHandler<SaveProfileResponseEvent>(SaveProfileResponseEventHandler);
            events.RegisterEventHandler<LogoutResponseEvent>(LogoutEventHandler);
            events.RegisterEventHandler<LogoutErrorEvent>(LogoutEventHandler);
            events.RegisterEventHandler<ChangePasswordResponseEvent>(ChangePasswordResponseEventHandler);
            events.RegisterEventHandler<ChangeEmailResponseEvent>(ChangeEmailResponseEventHandler);
            events.RegisterEventHandler<SourceLanguageChangedEvent>(SourceLanguageChangedEventHandler);
            events.RegisterEventHandler<TransliterationSwitchEvent>(TransliterationSwitchEventHandler);
            events.RegisterEventHandler<LastPlayedTopicUpdatedEvent>(chosen => LastPlayedTopic = chosen);
            events.RegisterEventHandler<ReadUserPointsResponseEvent>(ReadUserPointsResponseHandler);
            WebLinkHandler.OnNewAICCSession += NewAICCSessionHandler;
            WebLinkHandler.OnIDPLogin += IDPLoginHandler;
            LoadStoredSession();
        }

        public LearnerStores Stores { get; } = new();
        public LastLoggedInUserData Session { get; set; } = new();
        public LearnerStore<UserProfileData> Profile => Stores.Get<UserProfileData>(PROFILE_FILE);
        public UserPhraseBook? PhraseBook { get; set; }
        public Action? Changed { get; set; }
        public List<MailingConsent>? MailingListConsent { get; set; }
        public ReminderService Reminders { get; } = new();

        /// <summary>What the learner chose last, which counts as played once a game has begun.</summary>
        public LastPlayedTopicUpdatedEvent? LastPlayedTopic { get; set; }

        public void SwitchTo(Guid learner)
        {
            Stores.SwitchTo(learner);
            PhraseBook = null;
            Guard.Tell(Changed, handler => handler(), nameof(OnLearnerChanged));
        }

        /// <summary>A window may be closed in the middle of a game.</summary>
        public void Dispose()
        {
            Stores.Warning = null;
            Stores.SaveChanges();
        }

        /// <summary>A session without its profile is forgotten.</summary>
        private void LoadStoredSession()
        {
            if (!LoadSession(out var stored))
            {
                PlatformDebug.VerboseWarning("UserDataManager: Last logged-in user data was not found.");
                return;
            }
            Stores.SwitchTo(stored.Identifier);
            if (Profile.HasFile)
            {
                Session = stored;
                PlatformDebug.VerboseLog($"UserDataManager: Local profile data was successfully loaded for {stored.Identifier}");
                return;
            }
            PlatformDebug.VerboseWarning($"UserDataManager: Local profile data was not found for {stored.Identifier}");
            Stores.SwitchTo(Guid.Empty);
        }

        /// <summary>Files of earlier versions hold the session in the clear.</summary>
        private static bool LoadSession([NotNullWhen(true)] out LastLoggedInUserData? stored) =>
            (LocalDataHelper.LoadLocalDataEncrypted(USER_FILE, out stored, Guid.Empty, encrypt: true)
                || LocalDataHelper.LoadLocalData(USER_FILE, out stored))
            && stored is not null;
    }
}
