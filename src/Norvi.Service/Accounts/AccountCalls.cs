/*
 * Answers the account calls under "user/", telling refusals by a code in the response. Offer binds
 * each path to a private handler, which checks the form of the request, then the session or
 * password, and makes its changes through the stores it was given. Passwords are checked and
 * hashed outside the transactions, because that work is awaited while the transactions take
 * synchronous functions. Handlers that read an account or session before such a wait therefore
 * check it again inside the transaction.
 */
using Norvi.Service.Hosting;
using Norvi.Service.Partners;
using Norvi.Service.Progress;
using Norvi.Service.Storage;
using static Norvi.shared.models.AuthenticateTokenResponse;
using static Norvi.shared.models.AuthenticateUserResponse;
using static Norvi.shared.models.ChangePasswordResponse;
using static Norvi.shared.models.ChangeUserEmailResponse;
using static Norvi.shared.models.CreateUserResponse;
using static Norvi.shared.models.GetSeedPhrasesResponse;
using static Norvi.shared.models.InitiateResetPasswordResponse;
using static Norvi.shared.models.ResendUserVerificationEmailResponse;
using static Norvi.shared.models.TokenResponse;

namespace Norvi.Service.Accounts;

/// <summary>Signing up, in and out, and what belongs to an account: its address and its password.</summary>
internal sealed class AccountCalls(
    Database database, AccountStore accounts, Sessions sessions, Letters letters, Institutions institutions, Devices devices,
    LearnerData learnerData)
{
    private static readonly TimeSpan LetterPause = TimeSpan.FromMinutes(1);

    /// <summary>
    /// The handlers are private, so a call can be reached only through the path bound here. Clients
    /// send these exact paths, and changing one cuts them off.
    /// </summary>
    public void Offer(Api api)
    {
        api.Post<CreateUserRequest, CreateUserResponse>("user/create_user", Create);
        api.Post<AuthenticateUserRequest, AuthenticateUserResponse>("user/authenticate_user", SignIn);
        api.Post<AuthenticateTokenRequest, AuthenticateTokenResponse>("user/authenticate_token", Renew);
        api.Post<TokenRequest, TokenResponse>("user/logout", SignOut);
        api.Post<ResendUserVerificationEmailRequest, ResendUserVerificationEmailResponse>(
            "user/resend_user_verification_email", SendVerification);
        api.Post<ChangePasswordRequest, ChangePasswordResponse>("user/change_password", ChangePassword);
        api.Post<InitiateResetPasswordRequest, InitiateResetPasswordResponse>("user/initiate_reset_password", ForgetPassword);
        api.Post<ChangeUserEmailRequest, ChangeUserEmailResponse>("user/change_user_email", ChangeEmail);
        api.Post<TokenRequest, GetSeedPhrasesResponse>("user/get_seed_phrase_from_token", GetSeedPhrases);
        api.Post<TransitionSamlAccountRequest, TransitionSamlAccountResponse>("user/transition_saml_account", GivePassword);
    }

    /// <summary>
    /// Settles what the request alone can tell and hashes the password, then leaves everything that
    /// needs the database to the overload below, in one transaction.
    /// </summary>
    private async Task<CreateUserResponse> Create(CreateUserRequest request)
    {
        // An empty session id means a sign-up without an institution, and only then is a password
        // compulsory. One that is given must satisfy IsPassword in either case.
        var fromInstitution = request.SamlSessionId != Guid.Empty;
        if (string.IsNullOrWhiteSpace(request.Email) || (!fromInstitution && string.IsNullOrEmpty(request.Password)))
            return new CreateUserResponse { ErrorCode = CreateUserErrorCode.BadRequest };
        if (!AccountStore.IsEmail(request.Email)) return new CreateUserResponse { ErrorCode = CreateUserErrorCode.InvalidEmail };

        // Stays null for a sign-up through an institution without a password. SignIn refuses an
        // account that has no hash with NoUserCredentials.
        PasswordHash? password = null;
        if (!string.IsNullOrEmpty(request.Password))
        {
            if (!AccountStore.IsPassword(request.Password))
                return new CreateUserResponse { ErrorCode = CreateUserErrorCode.InvalidPassword };
            password = await PasswordHash.Of(request.Password);
        }
        return database.InTransaction(() => Create(request, password, fromInstitution));
    }

    /// <summary>
    /// Must run inside a transaction: the look-ups for a taken identity or address and the creation
    /// belong together, or another sign-up could come between them.
    /// </summary>
    private CreateUserResponse Create(CreateUserRequest request, PasswordHash? password, bool fromInstitution)
    {
        // Without an institution the identity stays null, and with it the link and the session's
        // issuer are left out. With one, a null identity means that the session id led to no
        // confirmed sign-in.
        var identity = fromInstitution ? institutions.FindConfirmed(request.SamlSessionId) : null;
        if (fromInstitution)
        {
            if (identity is null) return new CreateUserResponse { ErrorCode = CreateUserErrorCode.InvalidSamlSession };
            if (!institutions.Knows(identity.Issuer))
                return new CreateUserResponse { ErrorCode = CreateUserErrorCode.UnrecognizedIssuer };
            if (accounts.FindByIdentity(identity.Issuer, identity.Subject) is not null)
                return new CreateUserResponse { ErrorCode = CreateUserErrorCode.SamlIdentityInUse };
        }
        if (accounts.FindByEmail(request.Email!) is not null)
            return new CreateUserResponse { ErrorCode = CreateUserErrorCode.EmailInUse };

        // What the client says of it is not believed.
        var verified = string.Equals(identity?.Email, request.Email!.Trim(), StringComparison.OrdinalIgnoreCase);
        var account = accounts.Create(
            request.Email, request.FirstName, request.LastName, request.AssumedLanguageEnum, password, verified);
        // Comes after the creation, because the link needs the new account's id.
        if (identity is not null) accounts.Link(account.Id, identity.Issuer, identity.Subject);
        if (!account.Verified) letters.Send(LetterKind.Verification, account.Id, account.Email);
        var session = sessions.Open(account.Id, identity?.Issuer);
        return new CreateUserResponse
        {
            Identifier = account.Identifier,
            Token = session.Token,
            ExpiryTime = session.Expiry,
            ExternalLoginIssuer = identity?.Issuer,
            ExternalLoginIssuerFeatures = institutions.FeaturesOf(identity?.Issuer),
            Verified = account.Verified,
            SendDeviceDiagnostics = devices.IsUnknown(request.DeviceUniqueId),
        };
    }

    /// <summary>
    /// Checks the password against the account as first read, then opens a session only if that
    /// password still stands. An account that is not verified is let in as well; only the code
    /// differs.
    /// </summary>
    private async Task<AuthenticateUserResponse> SignIn(AuthenticateUserRequest request)
    {
        if (string.IsNullOrWhiteSpace(request.Email) || string.IsNullOrEmpty(request.Password))
            return Refuse(AuthenticateUserErrorCode.BadRequest);
        if (accounts.FindByEmail(request.Email) is not { } account) return Refuse(AuthenticateUserErrorCode.NoSuchUser);
        // Tested before HasPassword, so that an account without a password gets a code of its own
        // rather than a mismatch.
        if (account.PasswordHash is null) return Refuse(AuthenticateUserErrorCode.NoUserCredentials);
        if (!await account.HasPassword(request.Password)) return Refuse(AuthenticateUserErrorCode.PasswordMisMatch);

        // Checking a password takes long enough for somebody to change it.
        var opened = database.InTransaction<Session?>(() => HasSamePassword(account) ? sessions.Open(account.Id, issuer: null) : null);
        // Null means that the password was changed during the check, so the one given counts as
        // wrong by now.
        if (opened is not { } session) return Refuse(AuthenticateUserErrorCode.PasswordMisMatch);
        return new AuthenticateUserResponse
        {
            Identifier = account.Identifier,
            Token = session.Token,
            ExpiryTime = session.Expiry,
            ErrorCode = account.Verified ? AuthenticateUserErrorCode.Success : AuthenticateUserErrorCode.SuccessButUserNotVerified,
            Verified = account.Verified,
            SendDeviceDiagnostics = devices.IsUnknown(request.DeviceUniqueId),
        };

        static AuthenticateUserResponse Refuse(AuthenticateUserErrorCode code) => new() { ErrorCode = code };
    }

    /// <summary>
    /// Exchanges a token for a renewed one and sends along the learner's data that changed.
    /// Admission, renewal and reading share one transaction, so the reply describes a single state.
    /// </summary>
    private AuthenticateTokenResponse Renew(AuthenticateTokenRequest request)
    {
        // Lets Admit refuse in this call's own enum. The order of the arguments matters: no usable
        // token, an unknown one, an expired one.
        var codes = new TokenCodes<AuthenticateTokenErrorCode>(
            AuthenticateTokenErrorCode.BadRequest,
            AuthenticateTokenErrorCode.NoMatchingToken,
            AuthenticateTokenErrorCode.TokenExpired);
        return database.InTransaction(() =>
        {
            if (!sessions.Admit(request.Token, codes, out var id, out var refusal))
                return new AuthenticateTokenResponse { ErrorCode = refusal };

            // Admit has yielded the id and accepted the token, which is why neither the account
            // nor the token is tested for null here.
            var account = accounts.Get(id)!;
            var session = sessions.Renew(request.Token!.Value);
            // Asked with the renewed token, so the issuer in the reply is the one that the new
            // session carries.
            var issuer = sessions.IssuerOf(session.Token);
            return new AuthenticateTokenResponse
            {
                Token = session.Token,
                ExpiryTime = session.Expiry,
                ExternalLoginIssuer = issuer,
                ExternalLoginIssuerFeatures = institutions.FeaturesOf(issuer),
                Verified = account.Verified,
                RequestVerification = !account.Verified,
                SendDeviceDiagnostics = devices.IsUnknown(request.DeviceUniqueId),
                UserData = learnerData.ChangedSince(account, request.LoadDataParams ?? new AuthenticatedUserDataParams()),
            };
        });
    }

    /// <summary>
    /// Needs no look-up beforehand: the result of Close itself tells whether the token had a
    /// session.
    /// </summary>
    private TokenResponse SignOut(TokenRequest request) => new()
    {
        ErrorCode = request.Token is not { } token ? TokenErrorCode.BadRequest
            : sessions.Close(token) ? TokenErrorCode.Success
            : TokenErrorCode.NoMatchingToken,
    };

    /// <summary>
    /// Sends the verification letter again, for the account that the token's session belongs to.
    /// The address comes from the account, not from the request.
    /// </summary>
    private ResendUserVerificationEmailResponse SendVerification(ResendUserVerificationEmailRequest request)
    {
        return new ResendUserVerificationEmailResponse { ErrorCode = database.InTransaction(Send) };

        ResendUserVerificationEmailErrorCode Send()
        {
            if (sessions.Find(request.Token) is not { } id) return ResendUserVerificationEmailErrorCode.NoMatchingUserAccount;
            var account = accounts.Get(id)!;
            if (account.Verified) return ResendUserVerificationEmailErrorCode.AlreadyVerified;
            // Asked in the same transaction as the sending. If a letter of this kind went out 20 s
            // ago, the call is refused; after the full minute it may go again.
            if (letters.HasSentWithin(LetterPause, LetterKind.Verification, id))
                return ResendUserVerificationEmailErrorCode.TooManyRequests;
            // Caught inside the transaction's function, so a letter that could not be written
            // becomes an ordinary answer and no exception leaves the transaction. Other kinds of
            // fault pass through.
            try
            {
                letters.Send(LetterKind.Verification, id, account.Email);
                return ResendUserVerificationEmailErrorCode.Success;
            }
            catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
            {
                return ResendUserVerificationEmailErrorCode.FailedSendingEmail;
            }
        }
    }

    /// <summary>
    /// Needs both a valid session and the old password. Success ends all sessions of the account
    /// and hands back a new one, so the caller must go on with NewToken.
    /// </summary>
    private async Task<ChangePasswordResponse> ChangePassword(ChangePasswordRequest request)
    {
        var codes = new TokenCodes<ChangePasswordErrorCode>(
            ChangePasswordErrorCode.BadRequest, ChangePasswordErrorCode.NoMatchingToken, ChangePasswordErrorCode.TokenExpired);
        if (!sessions.Admit(request.Token, codes, out var id, out var refusal))
            return new ChangePasswordResponse { ErrorCode = refusal };
        // The old password only has to be present, since HasPassword judges it; the rules of
        // IsPassword apply to the new one.
        if (string.IsNullOrEmpty(request.OldPassword) || request.NewPassword is null || !AccountStore.IsPassword(request.NewPassword))
            return new ChangePasswordResponse { ErrorCode = ChangePasswordErrorCode.BadRequest };
        if (!await accounts.Get(id)!.HasPassword(request.OldPassword))
            return new ChangePasswordResponse { ErrorCode = ChangePasswordErrorCode.PasswordMisMatch };

        var password = await PasswordHash.Of(request.NewPassword);
        return database.InTransaction(() =>
        {
            // Of several changes at once the first ends the sessions of the others.
            if (!sessions.Admit(request.Token, codes, out _, out refusal)) return new ChangePasswordResponse { ErrorCode = refusal };
            // Has to be read before CloseAll ends the session that holds it, so that the new
            // session can keep the same issuer.
            var issuer = sessions.IssuerOf(request.Token);
            accounts.SetPassword(id, password);
            // Must come before Open, or the session just handed out would be closed along with the
            // others.
            sessions.CloseAll(id);
            // A letter asked for under the old password should not be able to replace the one just
            // set.
            letters.Withdraw(LetterKind.NewPassword, id);
            var session = sessions.Open(id, issuer);
            return new ChangePasswordResponse { NewToken = session.Token, ExpiryTime = session.Expiry };
        });
    }

    /// <summary>
    /// Sends a letter for choosing a new password and tells when its token expires. It needs no
    /// session, as whoever calls it cannot sign in.
    /// </summary>
    private InitiateResetPasswordResponse ForgetPassword(InitiateResetPasswordRequest request)
    {
        if (string.IsNullOrWhiteSpace(request.EmailAddress) && request.Identifier is null)
            return new InitiateResetPasswordResponse { ErrorCode = InitiateResetPasswordErrorCode.BadRequest };
        // The address wins if both are given. The identifier is used only when the address is
        // blank, and the check above has then made sure that it is there.
        var account = string.IsNullOrWhiteSpace(request.EmailAddress)
            ? accounts.FindByIdentifier(request.Identifier!.Value)
            : accounts.FindByEmail(request.EmailAddress);
        if (account is null)
            return new InitiateResetPasswordResponse { ErrorCode = InitiateResetPasswordErrorCode.NoMatchingUserAccount };
        // An account without a password has none to reset; GivePassword is the call that sets a
        // first one.
        if (account.PasswordHash is null)
            return new InitiateResetPasswordResponse { ErrorCode = InitiateResetPasswordErrorCode.NoMatchingCredentials };
        try
        {
            var expiry = letters.Send(LetterKind.NewPassword, account.Id, account.Email, request.AssumedLanguageEnum);
            return new InitiateResetPasswordResponse { TokenExpiryTime = expiry };
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            return new InitiateResetPasswordResponse { ErrorCode = InitiateResetPasswordErrorCode.SendingFailed };
        }
    }

    /// <summary>
    /// Moves the account to another address and answers with the trimmed form that was stored.
    /// </summary>
    private ChangeUserEmailResponse ChangeEmail(ChangeUserEmailRequest request)
    {
        if (string.IsNullOrWhiteSpace(request.NewEmail))
            return new ChangeUserEmailResponse { ErrorCode = ChangeUserEmailErrorCode.BadRequest };
        return database.InTransaction(() =>
        {
            // Despite its name, this field is looked up as a session's token, not as the
            // Identifier that other replies carry.
            if (sessions.Find(request.Identifier) is not { } id)
                return new ChangeUserEmailResponse { ErrorCode = ChangeUserEmailErrorCode.UserNotFound };
            if (!AccountStore.IsEmail(request.NewEmail))
                return new ChangeUserEmailResponse { ErrorCode = ChangeUserEmailErrorCode.InvalidEmail };

            var email = request.NewEmail.Trim();
            // Finding the caller's own account is no conflict, so somebody may change just the
            // spelling of the address.
            if (accounts.FindByEmail(email) is { } owner && owner.Id != id)
                return new ChangeUserEmailResponse { ErrorCode = ChangeUserEmailErrorCode.EmailInUse };
            if (accounts.Get(id)!.Email != email)
            {
                accounts.SetEmail(id, email);
                // Letters for a new password went to the old address, whose reader should no
                // longer be able to use them.
                letters.Withdraw(LetterKind.NewPassword, id);
                // A store that believes addresses needs no proof of the new one, so no
                // verification letter is sent then.
                if (!accounts.BelievesAddresses) letters.Send(LetterKind.Verification, id, email);
            }
            return new ChangeUserEmailResponse { NewEmail = email };
        });
    }

    /// <summary>
    /// Derives the phrases from the account's Identifier at each call. Refusals carry an empty
    /// list, so that Phrases is not null in any reply.
    /// </summary>
    private GetSeedPhrasesResponse GetSeedPhrases(TokenRequest request)
    {
        if (request.Token is not { } token) return new GetSeedPhrasesResponse { Phrases = [], ErrorCode = SeedPhraseErrorCode.BadRequest };
        if (sessions.Find(token) is not { } id) return new GetSeedPhrasesResponse { Phrases = [], ErrorCode = SeedPhraseErrorCode.NoSuchUser };
        return new GetSeedPhrasesResponse { Phrases = [.. Seed.GetPhrases(accounts.Get(id)!.Identifier)] };
    }

    /// <summary>
    /// Gives a password to an account that has none, as after a sign-up through an institution, and
    /// opens a session without an issuer. An account that already has a password passes only if the
    /// request repeats it.
    /// </summary>
    private async Task<TransitionSamlAccountResponse> GivePassword(TransitionSamlAccountRequest request)
    {
        if (request.Password is null || !AccountStore.IsPassword(request.Password))
            return new TransitionSamlAccountResponse { Status = TransitionSamlAccountStatus.BadRequest };
        if (sessions.Find(request.Token) is not { } id)
            return new TransitionSamlAccountResponse { Status = TransitionSamlAccountStatus.InvalidAccount };
        var account = accounts.Get(id)!;
        // The same password once more is a call whose reply was lost.
        if (account.PasswordHash is not null && !await account.HasPassword(request.Password))
            return new TransitionSamlAccountResponse { Status = TransitionSamlAccountStatus.InvalidAccount };

        var password = await PasswordHash.Of(request.Password);
        return database.InTransaction(() =>
        {
            // Both answers may be out of date after the hashing. If two calls start while there is
            // no password, the first sets one and the second finds a hash where it had read null,
            // so it is refused; sent again with the same password, it passes.
            if (sessions.Find(request.Token) is null || !HasSamePassword(account))
                return new TransitionSamlAccountResponse { Status = TransitionSamlAccountStatus.InvalidAccount };
            accounts.SetPassword(id, password);
            // The old session lives on for the sign-out that follows.
            return new TransitionSamlAccountResponse { NewToken = sessions.Open(id, issuer: null).Token };
        });
    }

    /// <summary>Whether the account still has the password with which it was read.</summary>
    private bool HasSamePassword(Account account) => accounts.Get(account.Id) is { } now && now.PasswordHash == account.PasswordHash;
}
