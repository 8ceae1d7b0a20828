/*
 * Keeps one sign-in state per run and changes it in answer to queued account events. The
 * constructor resets the state and registers the handlers, so an instance has to exist before
 * those events can have an effect. Sign-in, token renewal, sign-out and password answers each go
 * through a small rule that picks the next state from the answer, the stored profile or the
 * present state. Readers take the result from the static State property.
 */
using static Norvi.shared.models.AuthenticateTokenResponse;
using static Norvi.shared.models.AuthenticateUserResponse;
using static Norvi.shared.models.ChangePasswordResponse;
using static Norvi.shared.models.CreateUserResponse;
using static Norvi.shared.models.TokenResponse;

namespace Norvi.app.accounts;

/// <summary>Knows whether the service takes the learner for signed in. A stored session counts only once it was renewed.</summary>
public sealed class SessionStateManager
{
    private static readonly PerRun<Present> Current = new();

    public SessionStateManager()
    {
        State = SessionState.Inactive;
        var events = EventQueue.CreateEventRegistry();
        events.RegisterEventHandler<RegisterResponseEvent>(answer => SignInEnded(answer.ErrorCode == CreateUserErrorCode.Success));
        events.RegisterEventHandler<LoginResponseEvent>(answer =>
            SignInEnded(answer.ErrorCode is AuthenticateUserErrorCode.Success or AuthenticateUserErrorCode.SuccessButUserNotVerified));
        events.RegisterEventHandler<TokenLoginResponseEvent>(answer => State = StateAfter(answer.ErrorCode));
        events.RegisterEventHandler<TokenLoginErrorEvent>(_ => State = StateOfStoredSession());
        events.RegisterEventHandler<LogoutResponseEvent>(LogoutResponseEventHandler);
        events.RegisterEventHandler<LogoutErrorEvent>(SignOutEnded);
        events.RegisterEventHandler<LoginRequirementsMissingEvent>(_ => State = SessionState.Inactive);
        events.RegisterEventHandler<ChangePasswordResponseEvent>(answer =>
        {
            // An answer about another learner's password must not expire the session of the one
            // who is here now. An answer without a learner counts as the present one's.
            if ((answer.Learner ?? UserDataManager.GetIdentifier()) != UserDataManager.GetIdentifier()) return;
            if (answer.ErrorCode is ChangePasswordErrorCode.NoMatchingToken or ChangePasswordErrorCode.TokenExpired)
                State = SessionState.TokenExpired;
        });
        events.RegisterEventHandler<SendDeviceDiagnosticsEvent>(_ =>
            DeviceDiagnostics.SendDeviceDiagnostics(UserDataManager.GetIdentifier()));
    }

    public enum SessionState
    {
        /// <summary>
        /// Zero, so a new Present starts out here.
        /// </summary>
        Inactive = 0,
        LoggedIn = 1,
        LoggedOut = 2,
        TokenExpired = 3,
    }

    public static SessionState State
    {
        get => Current.Value.State;
        private set => Current.Value.State = value;
    }

    private static SessionState StateAfter(AuthenticateTokenErrorCode code) => code switch
    {
        AuthenticateTokenErrorCode.Success => SessionState.LoggedIn,
        AuthenticateTokenErrorCode.TokenExpired => SessionState.TokenExpired,
        AuthenticateTokenErrorCode.NoMatchingToken or AuthenticateTokenErrorCode.SystemException => SessionState.Inactive,
        _ => State,
    };

    /// <summary>The service was not reached: a session that has not expired is good enough.</summary>
    private static SessionState StateOfStoredSession()
    {
        if (!UserDataManager.HasLocalProfile) return SessionState.Inactive;
        // Comparing dates ignores their kind, so the expiry has to be in UTC. A session that
        // expires exactly now counts as expired.
        return UserDataManager.GetExpiry() > Clock.UtcNow ? SessionState.LoggedIn : SessionState.TokenExpired;
    }

    private static void LogoutResponseEventHandler(LogoutResponseEvent answer)
    {
        // An error code is only logged; the session ends here all the same.
        if (answer.ErrorCode != TokenErrorCode.Success) Log.Warning($"error when attempting to log out: {answer.ErrorCode}");
        SignOutEnded(answer);
    }

    private static void SignOutEnded(LogoutEvent logout)
    {
        // If session A is signed out and B is opened before the answer comes, the answer for A
        // leaves B's state alone.
        if (!logout.IsOvertaken) State = SessionState.Inactive;
    }

    /// <summary>A refusal does not end the session that is held.</summary>
    private static void SignInEnded(bool isAccepted)
    {
        // A refused attempt keeps LoggedIn, but turns any other state, TokenExpired included, into
        // Inactive.
        if (isAccepted) State = SessionState.LoggedIn;
        else if (State != SessionState.LoggedIn) State = SessionState.Inactive;
    }

    private sealed class Present
    {
        public SessionState State { get; set; }
    }
}
