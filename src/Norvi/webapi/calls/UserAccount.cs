/*
 * Creates accounts, signs learners in and out, and changes passwords and addresses. Methods that
 * return nothing send with a callback and report through EventQueue, where a null reply stands for
 * a call that brought no answer; the others return the reply as a task. Replies are checked before
 * anyone hears of them: a success that lacks the parts of a session is turned into an error,
 * mostly with IsSession, so that listeners can go by the error code. Where a reply could arrive
 * after the learner has changed, the event carries the learner or token it was asked for.
 */
using Norvi.util.webapi.controllers;
using static Norvi.shared.models.AuthenticateTokenResponse;
using static Norvi.shared.models.AuthenticateUserResponse;
using static Norvi.shared.models.ChangeUserEmailResponse;
using static Norvi.shared.models.CreateUserResponse;
using static Norvi.shared.models.GetSeedPhrasesResponse;
using static Norvi.shared.models.ResendUserVerificationEmailResponse;
using CancellationToken = Norvi.util.webapi.requests.CancellationToken;

namespace Norvi.api;

/// <summary>Everything that the application asks of the service about an account.</summary>
public static class UserAccount
{
    /// <summary>
    /// The limit after which LogOut cancels its request.
    /// </summary>
    private const int LongestLogoutMilliseconds = 3000;

    private static BuildInfo Build => Factory.GetProduct<BuildInfoFactory, BuildInfo>();

    /// <summary>Creates an account with a password.</summary>
    public static void CreateUser(string firstName, string email, string password, Language language, bool verified) =>
        CreateUser(new CreateUserRequest
        {
            FirstName = firstName,
            Email = email,
            Password = password,
            AssumedLanguageEnum = (long)language,
            BuildInfo = Build,
            DeviceUniqueId = Diagnostics.GetDeviceUniqueId(),
            Verified = verified,
        });

    /// <summary>Creates an account for an identity that an institution has confirmed.</summary>
    public static void CreateSamlUser(string firstName, string email, Guid samlSessionId, Language language) =>
        CreateUser(new CreateUserRequest
        {
            FirstName = firstName,
            Email = email,
            AssumedLanguageEnum = (long)language,
            BuildInfo = Build,
            DeviceUniqueId = Diagnostics.GetDeviceUniqueId(),
            SamlSessionId = samlSessionId,
        });

    /// <summary>
    /// Both methods above end here. It returns before the outcome is known: a null reply raises
    /// only RegisterErrorEvent, while any other raises RegisterResponseEvent, refusals included, so
    /// listeners have to look at the error code.
    /// </summary>
    public static void CreateUser(CreateUserRequest createUserRequest) =>
        GenericAPI.Send<CreateUserRequest, CreateUserResponse>(createUserRequest, "user/create_user", reply =>
        {
            if (reply is null)
            {
                EventQueue.SendEvent(new RegisterErrorEvent());
                return;
            }
            // Without a whole session the learner would be shown as signed in, with an empty one.
            if (reply.ErrorCode == CreateUserErrorCode.Success && !IsSession(reply.Token, reply.Identifier, reply.ExpiryTime))
                reply.ErrorCode = CreateUserErrorCode.SystemException;
            // The request and not the reply decides the kind of sign-in: only Guid.Empty counts as
            // having no institution's session.
            var loginType = createUserRequest.SamlSessionId == Guid.Empty ? LoginType.Email : LoginType.Federated;
            EventQueue.SendEvent(new RegisterResponseEvent(reply, loginType));
            // Comes second, so the outcome of the registration is queued before the request for
            // diagnostics.
            if (reply.SendDeviceDiagnostics) EventQueue.SendEvent(new SendDeviceDiagnosticsEvent());
        });

    public static void AuthenticateUser(string email, string password)
    {
        var request = new AuthenticateUserRequest
        {
            Email = email,
            Password = password,
            BuildInfo = Build,
            DeviceUniqueId = Diagnostics.GetDeviceUniqueId(),
        };
        // The outcome arrives as LoginErrorEvent or LoginResponseEvent, which
        // AuthenticateUserCompleted chooses.
        GenericAPI.Send<AuthenticateUserRequest, AuthenticateUserResponse>(request, "user/authenticate_user", AuthenticateUserCompleted);
    }

    /// <summary>Signs in through an institution's form or with what a web sign-in provider returned.</summary>
    public static async Task<AuthenticateExternalResponse> AuthenticateExternal(
        string username, string password, string issuer, Language defaultLanguage, Guid existingAccountToken, string? referrer)
    {
        var request = new AuthenticateExternalRequest
        {
            Username = username,
            Password = password,
            Issuer = issuer,
            DefaultLanguage = defaultLanguage,
            BuildInfo = Build,
            DeviceUniqueId = Diagnostics.GetDeviceUniqueId(),
            ExistingAccountToken = existingAccountToken,
            ReferredByEmail = referrer,
        };
        // Neither name, password nor token: the name may be a provider's code.
        PlatformDebug.StrippedLog(string.Join(
            "\n\t",
            "Authenticate External Request:",
            $"BuildInfo: {request.BuildInfo}",
            $"DeviceUniqueId: {request.DeviceUniqueId}",
            $"DefaultLanguage: {defaultLanguage}",
            $"Issuer: {issuer}",
            $"ReferredByEmail: {referrer}"));
        var reply = await GenericAPI.ApiRequest<AuthenticateExternalRequest, AuthenticateExternalResponse>(
            request, "user/authenticate_external");
        // The caller gets the same reply with only its code replaced. A success with token and
        // identifier but no expiry, for example, comes back as SystemException. A refusal needs no
        // session and keeps its code.
        if (reply.ErrorCode.AuthenticateExternalStatusIsSuccess() && !IsSession(reply.Token, reply.Identifier, reply.ExpiryTime))
            reply.ErrorCode = AuthenticateExternalStatus.SystemException;
        return reply;
    }

    /// <summary>Renews the stored session, and fetches what has changed since this device was last synchronised.</summary>
    /// <exception cref="InvalidDataException">A success without a session, which is no answer and no refusal.</exception>
    public static async Task<AuthenticateTokenResponse> AuthenticateToken(Guid token)
    {
        // The three timestamps tell the service how far this device has got with answers,
        // achievements and scores. They are read anew for each call, so a synchronisation in
        // between counts.
        var request = new AuthenticateTokenRequest
        {
            Token = token,
            BuildInfo = Build,
            DeviceUniqueId = Diagnostics.GetDeviceUniqueId(),
            LoadDataParams = new AuthenticatedUserDataParams
            {
                AnswersTimestamp = UserAnswersManager.LastSyncTime,
                AchievementStatsTimestamp = AchievementManager.Instance.LastStatsSyncTime,
                ScoresTimestamp = UserScoresManager.LastSyncTime,
            },
        };
        var reply = await GenericAPI.ApiRequest<AuthenticateTokenRequest, AuthenticateTokenResponse>(
            request, "user/authenticate_token", CompressionMode.AcceptCompression);
        // Only a success is held to this, so a refusal reaches the caller with its own code.
        // Throwing before the data is touched also keeps the notifications of such a reply from
        // being processed.
        if (reply.ErrorCode == AuthenticateTokenErrorCode.Success && (reply.Token is null || reply.ExpiryTime is null))
            throw new InvalidDataException("The session was renewed without a token or an expiry.");
        // A sign-in without data is one with nothing new.
        reply.UserData ??= new AuthenticatedUserData();
        // UserData can't be null any more at this point, even after a refusal. The messages are
        // completed before the reply is returned, so the caller doesn't have to do it.
        if (reply.UserData.Notifications is { } messages) NotificationCalls.Complete(messages);
        return reply;
    }

    /// <summary>Signs in with an identity that an institution has confirmed.</summary>
    public static void AuthenticateWithSamlSession(SamlClient.IAppSession session)
    {
        var request = new AuthenticateSamlRequest
        {
            SessionID = session.Id,
            BuildInfo = Build,
            DeviceUniqueId = Diagnostics.GetDeviceUniqueId(),
        };
        GenericAPI.Send<AuthenticateSamlRequest, AuthenticateSamlResponse>(request, "user/authenticate_saml", reply =>
        {
            if (reply is null)
            {
                EventQueue.SendEvent(new LoginErrorEvent());
                return;
            }
            // Has to happen before the event is sent, and before the test for diagnostics below. A
            // success without an identifier becomes SystemException, which listeners then see as a
            // failed sign-in, and which also keeps SendDeviceDiagnosticsEvent from being sent.
            if (reply.ErrorCode == AuthenticateSamlResponse.Status.Success && !IsSession(reply.Token, reply.Identifier, reply.ExpiryTime))
                reply.ErrorCode = AuthenticateSamlResponse.Status.SystemException;
            EventQueue.SendEvent(new LoginResponseEvent(reply, session.IdentityProvider.EntityID));
            if (reply is { ErrorCode: AuthenticateSamlResponse.Status.Success, SendDeviceDiagnostics: true })
                EventQueue.SendEvent(new SendDeviceDiagnosticsEvent());
        });
    }

    public static void ReSendVerificationEmail()
    {
        // The token is that of whoever is signed in at the moment of the call. There is no
        // separate error event: a missing reply is reported as FailedSendingEmail.
        var request = new ResendUserVerificationEmailRequest { Token = UserDataManager.GetToken() };
        GenericAPI.Send<ResendUserVerificationEmailRequest, ResendUserVerificationEmailResponse>(
            request,
            "user/resend_user_verification_email",
            reply => EventQueue.SendEvent(new ReSendUserVerificationResponseEvent(
                reply?.ErrorCode ?? ResendUserVerificationEmailErrorCode.FailedSendingEmail)));
    }

    public static void ChangePassword(string oldPassword, string newPassword, Guid token)
    {
        PlatformDebug.VerboseLog("Changing the password");
        // Read now and not in the callback, because somebody else may be signed in by the time the
        // reply comes. Listeners can compare it before they store a new token.
        var learner = UserDataManager.GetIdentifier();
        var request = new ChangePasswordRequest { Token = token, OldPassword = oldPassword, NewPassword = newPassword };
        GenericAPI.Send<ChangePasswordRequest, ChangePasswordResponse>(
            request,
            "user/change_password",
            reply =>
            {
                // Three outcomes: no reply, a reply with a new session, and a reply without one.
                // Token and expiry count only together, so a new token without an expiry is
                // reported by its error code alone.
                if (reply is null) EventQueue.SendEvent(new ChangePasswordErrorEvent());
                else if (reply is { NewToken: { } newToken, ExpiryTime: { } expiry })
                    EventQueue.SendEvent(new ChangePasswordResponseEvent(reply.ErrorCode, newToken, expiry) { Learner = learner });
                else EventQueue.SendEvent(new ChangePasswordResponseEvent(reply.ErrorCode) { Learner = learner });
            },
            CompressionMode.AcceptCompression);
    }

    /// <summary>Asks for the letter that leads to a new password.</summary>
    public static void ForgotPassword(string email, Language language)
    {
        var request = new InitiateResetPasswordRequest { EmailAddress = email, AssumedLanguageEnum = (long)language };
        GenericAPI.Send<InitiateResetPasswordRequest, InitiateResetPasswordResponse>(request, "user/initiate_reset_password", reply =>
        {
            // Without a reply there is no code to report, hence an event of its own. Otherwise the
            // service's code is passed on unchanged, whether the letter was sent or refused.
            if (reply is null) EventQueue.SendEvent(new ForgotPasswordErrorEvent());
            else EventQueue.SendEvent(new ForgotPasswordResponseEvent(reply.ErrorCode));
        });
    }

    /// <summary>Waits a few seconds at most for the answer, as the learner does: on this device the session ends without one too.</summary>
    public static void LogOut(Guid token)
    {
        var limit = new CancellationToken();
        // Both events carry the token, so a late answer can be matched to the session that it
        // ended and not to one begun since.
        GenericAPI.Send<TokenRequest, TokenResponse>(
            new TokenRequest { Token = token },
            "user/logout",
            reply =>
            {
                if (reply is null) EventQueue.SendEvent(new LogoutErrorEvent { Token = token });
                else EventQueue.SendEvent(new LogoutResponseEvent(reply.ErrorCode) { Token = token });
            },
            cancellationToken: limit);
        // Runs beside the request, so LogOut itself returns at once. An early answer doesn't stop
        // the delay: after a reply at 500 milliseconds, Cancel is still called at 3000, on a
        // request that is already over. The limit belongs to this one call, so no other request is
        // touched.
        CancelLater().RunWithoutAwait();

        async Task CancelLater()
        {
            await TaskUtility.Delay(LongestLogoutMilliseconds);
            limit.Cancel();
        }
    }

    public static void ChangeEmail(Guid token, string newEmail)
    {
        var learner = UserDataManager.GetIdentifier();
        // The field called Identifier takes the session's token here, not the learner's
        // identifier, which goes only into the event.
        var request = new ChangeUserEmailRequest { Identifier = token, NewEmail = newEmail };
        GenericAPI.Send<ChangeUserEmailRequest, ChangeUserEmailResponse>(request, "user/change_user_email", reply =>
        {
            // A missing reply becomes an ordinary one with UnknownError, so listeners have a
            // single event to handle and the lines below need no test for null.
            reply ??= new ChangeUserEmailResponse { ErrorCode = ChangeUserEmailErrorCode.UnknownError };
            // The profile would take over the empty address.
            if (reply.ErrorCode == ChangeUserEmailErrorCode.Success && string.IsNullOrWhiteSpace(reply.NewEmail))
                reply.ErrorCode = ChangeUserEmailErrorCode.UnknownError;
            EventQueue.SendEvent(new ChangeEmailResponseEvent(reply) { Learner = learner });
        });
    }

    /// <summary>The words that stand for the account. The task never fails.</summary>
    public static async Task<GetSeedPhrasesResponse> GetSeedPhrases(Guid token)
    {
        try
        {
            return await GenericAPI.ApiRequest<TokenRequest, GetSeedPhrasesResponse>(
                new TokenRequest { Token = token }, "user/get_seed_phrase_from_token");
        }
        catch (Exception fault)
        {
            // Asked whenever the settings open, also without a network.
            Log.Warning($"The account's words could not be fetched: {fault.GetBaseException().Message}");
            // To the caller this looks the same as a refusal by the service; the log line above is
            // the only trace of the difference.
            return new GetSeedPhrasesResponse { ErrorCode = SeedPhraseErrorCode.BadRequest };
        }
    }

    /// <summary>Whether a reply that tells of success brings what a session needs.</summary>
    private static bool IsSession(Guid? token, Guid? identifier, DateTime? expiry) =>
        token.GetValueOrDefault() != Guid.Empty && identifier.GetValueOrDefault() != Guid.Empty && expiry > DateTime.MinValue;

    /// <summary>
    /// Ends every sign-in with email and password in exactly one login event: LoginErrorEvent
    /// without a reply, otherwise LoginResponseEvent, with the session's values only if all of them
    /// are usable.
    /// </summary>
    private static void AuthenticateUserCompleted(AuthenticateUserResponse? reply)
    {
        if (reply is null)
        {
            EventQueue.SendEvent(new LoginErrorEvent());
            return;
        }
        // The pattern unwraps the three nullable values for use further down. IsSession then also
        // turns down values that are present but empty, such as Guid.Empty or DateTime.MinValue.
        if (reply is not { Token: { } token, Identifier: { } identifier, ExpiryTime: { } expiry } || !IsSession(token, identifier, expiry))
        {
            // Both codes promise a session, so without one either becomes SystemException. A
            // refusal, which is expected to come without a session, keeps its code and so its
            // reason.
            var isSuccess = reply.ErrorCode
                is AuthenticateUserErrorCode.Success
                or AuthenticateUserErrorCode.SuccessButUserNotVerified;
            EventQueue.SendEvent(new LoginResponseEvent(
                isSuccess ? AuthenticateUserErrorCode.SystemException : reply.ErrorCode));
            return;
        }
        // The code goes along unchanged, so SuccessButUserNotVerified reaches listeners together
        // with a full session, and it is for them to treat it differently from Success.
        EventQueue.SendEvent(new LoginResponseEvent(
            reply.ErrorCode, token, identifier, reply.ExternalLoginIssuer, reply.ExternalLoginIssuerFeatures, expiry));
        // Reached only with a usable session, and queued after the sign-in itself.
        if (reply.SendDeviceDiagnostics) EventQueue.SendEvent(new SendDeviceDiagnosticsEvent());
    }
}
