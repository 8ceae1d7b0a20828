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
    private const int LongestSendingMilliseconds = 5000;

    public static void StoreLastUsedLocally()
    {
        if (!LocalDataHelper.StoreLocalDataEncrypted(USER_FILE, Session, Guid.Empty, encrypt: true)) WarnOfStorage();
    }

    /// <summary>
    /// Before a sign-out: sends what has not got through, as far as the service takes it within a few seconds. Whoever closes the window
    /// meanwhile has signed out too.
    /// </summary>
    public static async Task SendWhatWaits()
    {
        if (!HasLocalProfile) return;
        LocalDataHelper.ClearLocalData(USER_FILE);
        var sending = Task.WhenAll(
            HasUnsentProfile ? SaveProfile() : Task.CompletedTask,
            UserScoresManager.SendWhatWaits(),
            UserAnswersManager.SendWhatWaits(),
            AchievementManager.Instance.SendWhatWaits(),
            PhraseBook.SendWhatWaits());
        await Task.WhenAny(sending, TaskUtility.Delay(LongestSendingMilliseconds));
    }

    /// <summary>Signs out on this device at once, and tells the service. The task ends when the guest has a catalogue.</summary>
    public static Task SignOut(bool storeEmail)
    {
        UserAccount.LogOut(GetToken());
        ClearLastLoggedIn(storeEmail);
        return TopicManager.LoadCoreData(forceReload: false);
    }

    /// <summary>
    /// Ends the session on this device, and goes on with what was stored for a guest. With <paramref name="storeEmail"/> the address
    /// of an e-mail account stays for the next sign-in.
    /// </summary>
    public static void ClearLastLoggedIn(bool storeEmail)
    {
        var state = State.Value;
        // First of all: after a kill the session must not come back without its profile. An unreadable one goes too.
        LocalDataHelper.ClearLocalData(USER_FILE);
        if (HasLocalProfile)
        {
            var email = UserProfileData.Email;
            var isRemembered = storeEmail && GetLoginType() == LoginType.Email && email.Length > 0;
            // What the service has not got goes up after the learner's next sign-in here.
            if (!state.Profile.HasFile || !HasUnsentProfile)
            {
                state.Profile.Delete();
                SyncedProfileOf(GetIdentifier()).Delete();
            }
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
        // The next learner may not be able to read that of the last one.
        SwitchInterfaceLanguage();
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
            await SendWhatWaits();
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

    private static void OpenSession(IUserSessionEvent session, bool isNewAccount)
    {
        var state = State.Value;
        var guest = HasLocalProfile ? null : UserProfileData;
        state.Session.StoreSession(session);
        state.SwitchTo(session.Identifier);
        state.MailingListConsent = null;
        if (state.Profile.HasFile) state.CompleteProfile();
        else BeginProfile(guest is null ? new UserProfileData() : WithoutName(guest), isNewAccount);
        StoreLastUsedLocally();
    }

    /// <summary>
    /// The profile of an account on a device that does not know it. Whatever the service sends replaces it; only in a new account a
    /// guest's settings count as changes.
    /// </summary>
    private static void BeginProfile(UserProfileData profile, bool isNewAccount)
    {
        profile.SetUpdateTime(DateTime.MinValue);
        var synced = SyncedProfileOf(GetIdentifier());
        synced.Data = isNewAccount ? new UserProfileData() : new JsonSerializer().Copy(profile);
        synced.Save();
        UserProfileData = profile;
        StoreProfileLocally();
    }

    /// <summary>A guest's settings go on in a new account; a name and an address belong to who signed in before.</summary>
    private static UserProfileData WithoutName(UserProfileData guest)
    {
        var profile = new JsonSerializer().Copy(guest);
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
        OpenSession(answer, isNewAccount: true);
        InitUserPhraseBook(null).RunWithoutAwait();
    }

    private static void LoginResponseEventHandler(LoginResponseEvent answer)
    {
        if (answer.ErrorCode is not (AuthenticateUserErrorCode.Success or AuthenticateUserErrorCode.SuccessButUserNotVerified)) return;
        OpenSession(answer, answer.NewAccount);
        InitUserPhraseBook(null).RunWithoutAwait();
    }

    private static void TokenLoginResponseEventHandler(TokenLoginResponseEvent answer)
    {
        if (answer.ErrorCode != AuthenticateTokenErrorCode.Success) return;
        // A success without a session tells nothing of it.
        if (answer.Token != Guid.Empty)
        {
            Session.UpdateFromToken(answer);
            StoreLastUsedLocally();
        }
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

        /// <summary>By learner.</summary>
        public AutoFillDictionary<Guid, SharedRun<bool>> ProfileSaves { get; } = new();

        /// <summary>Until somebody signs in or out.</summary>
        public bool HasLostSession { get; private set; }

        /// <summary>What the learner chose last, which counts as played once a game has begun.</summary>
        public LastPlayedTopicUpdatedEvent? LastPlayedTopic { get; set; }

        public void SwitchTo(Guid learner)
        {
            Stores.SwitchTo(learner);
            (PhraseBook, HasLostSession) = (null, false);
            Guard.Tell(Changed, handler => handler(), nameof(OnLearnerChanged));
        }

        /// <summary>A window may be closed in the middle of a game.</summary>
        public void Dispose()
        {
            Stores.Warning = null;
            Stores.SaveChanges();
        }

        /// <summary>
        /// Earlier versions kept no copy of what the service has. The later profile won as a whole, and does so once more.
        /// </summary>
        public void CompleteProfile()
        {
            var synced = Stores.Get<UserProfileData>(SYNCED_PROFILE_FILE);
            if (synced.HasFile) return;
            synced.Data = new JsonSerializer().Copy(Profile.Data);
            synced.Save();
        }

        private void LoadStoredSession()
        {
            if (!LoadSession(out var stored))
            {
                HasLostSession = LocalDataHelper.HasLocalData(USER_FILE);
                PlatformDebug.VerboseWarning("UserDataManager: Last logged-in user data was not found.");
                return;
            }
            Session = stored;
            Stores.SwitchTo(stored.Identifier);
            if (Profile.HasFile)
            {
                PlatformDebug.VerboseLog($"UserDataManager: Local profile data was successfully loaded for {stored.Identifier}");
                CompleteProfile();
                return;
            }
            // The session is good without it, and brings the service's copy. Until then, what that was the last time.
            PlatformDebug.VerboseWarning($"UserDataManager: Local profile data was not found for {stored.Identifier}");
            Profile.Data = new JsonSerializer().Copy(Stores.Get<UserProfileData>(SYNCED_PROFILE_FILE).Data);
            Profile.Save();
        }

        /// <summary>Files of earlier versions hold the session in the clear.</summary>
        private static bool LoadSession([NotNullWhen(true)] out LastLoggedInUserData? stored) =>
            (LocalDataHelper.LoadLocalDataEncrypted(USER_FILE, out stored, Guid.Empty, encrypt: true)
                || LocalDataHelper.LoadLocalData(USER_FILE, out stored))
            && stored is not null;
    }
}
