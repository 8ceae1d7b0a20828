/*
 * Turns an identity confirmed by an institution into a session of an account. The external call
 * checks the credentials through Institutions, then links, finds or creates an account inside one
 * transaction. The SAML call starts from an identity that was confirmed earlier under a session
 * identifier and only opens accounts already linked to it. In both, the pair of issuer and subject
 * identifies the person, and the session is opened with the issuer.
 */
using Norvi.Service.Accounts;
using Norvi.Service.Hosting;
using Norvi.Service.Storage;

namespace Norvi.Service.Partners;

/// <summary>Signing in with an identity that somebody else vouches for.</summary>
internal sealed class InstitutionCalls(
    Database database, AccountStore accounts, Sessions sessions, Institutions institutions, Devices devices)
{
    /// <summary>
    /// The type of the request picks which overload of SignIn serves the path.
    /// </summary>
    public void Offer(Api api)
    {
        api.Post<AuthenticateExternalRequest, AuthenticateExternalResponse>("user/authenticate_external", SignIn);
        api.Post<AuthenticateSamlRequest, AuthenticateSamlResponse>("user/authenticate_saml", SignIn);
    }

    /// <summary>
    /// Checks the request and the credentials, and leaves the choice of account to the overload
    /// below. A missing user name is passed on as empty text.
    /// </summary>
    private AuthenticateExternalResponse SignIn(AuthenticateExternalRequest request)
    {
        if (string.IsNullOrEmpty(request.Issuer) || string.IsNullOrEmpty(request.Password))
            return new AuthenticateExternalResponse { ErrorCode = AuthenticateExternalStatus.BadRequest };
        if (institutions.Check(request.Issuer, request.Username ?? "", request.Password) is not { } identity)
            return new AuthenticateExternalResponse { ErrorCode = AuthenticateExternalStatus.InvalidCredentials };
        // Lookup, creation, linking and the new session belong together: a failure midway must not
        // leave an account without its link.
        return database.InTransaction(() => SignIn(request, identity));
    }

    /// <summary>
    /// The order of cases decides the outcome: a present session links the identity to its account;
    /// otherwise a linked account is opened; otherwise a new one is made if the identity has an
    /// unused e-mail address.
    /// </summary>
    private AuthenticateExternalResponse SignIn(AuthenticateExternalRequest request, OutsideIdentity identity)
    {
        var linked = accounts.FindByIdentity(identity.Issuer, identity.Subject);
        // A session that is over is none: it must not keep its learner from signing in again.
        if (sessions.Find(request.ExistingAccountToken) is { } present)
        {
            // One identity belongs to one account. If it is linked to account 7 and the session is
            // that of account 9, nothing changes; if both are 7, the call goes on and succeeds.
            if (linked is not null && linked.Id != present)
                return new AuthenticateExternalResponse { ErrorCode = AuthenticateExternalStatus.AccountAlreadyLinked };
            accounts.Link(present, identity.Issuer, identity.Subject);
            if (identity.Email is { } email) accounts.Verify(present, email);
            // Read again after linking and verifying, so that the reply shows the account as it is
            // now.
            return Open(accounts.Get(present)!, AuthenticateExternalStatus.SuccessLinkedToAccount);
        }
        if (linked is not null) return Open(linked, AuthenticateExternalStatus.Success);

        // An account needs an address here. Without one the identity is kept under a fresh
        // identifier, which the reply hands over as SessionID so that registration can refer to
        // it. Confirmed identities are found for one hour.
        if (string.IsNullOrEmpty(identity.Email))
        {
            var registration = Sessions.NewToken();
            institutions.Confirm(registration, identity);
            return new AuthenticateExternalResponse
            {
                ErrorCode = AuthenticateExternalStatus.IncompleteRegistration,
                SessionID = registration,
                FirstName = identity.Name,
            };
        }
        // An equal address alone does not link the identity to the existing account. Its learner
        // links it by calling with that account's token.
        if (accounts.FindByEmail(identity.Email) is not null)
            return new AuthenticateExternalResponse { ErrorCode = AuthenticateExternalStatus.EmailInUse, Email = identity.Email };

        // The address counts as verified since it comes from the confirmed identity, and there is
        // no password.
        var account = accounts.Create(identity.Email, identity.Name, null, (long)request.DefaultLanguage, password: null, verified: true);
        accounts.Link(account.Id, identity.Issuer, identity.Subject);
        return Open(account, AuthenticateExternalStatus.SuccessNewAccount);

        // Shared ending of the three successful cases, which differ only in status. The first name
        // is the one the institution gives, not one read from the account.
        AuthenticateExternalResponse Open(Account account, AuthenticateExternalStatus status)
        {
            var session = sessions.Open(account.Id, identity.Issuer);
            return new AuthenticateExternalResponse
            {
                ErrorCode = status,
                Identifier = account.Identifier,
                Token = session.Token,
                ExpiryTime = session.Expiry,
                Verified = account.Verified,
                SendDeviceDiagnostics = devices.IsUnknown(request.DeviceUniqueId),
                Email = account.Email,
                FirstName = identity.Name,
                AccountHasPassword = account.PasswordHash is not null,
            };
        }
    }

    private AuthenticateSamlResponse SignIn(AuthenticateSamlRequest request)
    {
        // An empty identifier is a malformed request; an unknown or expired one gets
        // InvalidSession below.
        if (request.SessionID == Guid.Empty) return new AuthenticateSamlResponse(AuthenticateSamlResponse.Status.BadRequest);
        return database.InTransaction(() =>
        {
            // An identity without an account counts as no session: the application then opens the form for signing up.
            if (institutions.FindConfirmed(request.SessionID) is not { } identity
                || accounts.FindByIdentity(identity.Issuer, identity.Subject) is not { } account)
                return new AuthenticateSamlResponse(AuthenticateSamlResponse.Status.InvalidSession);

            // Confirmation is only read, not used up, so the same identifier can open another
            // session within its hour.
            var session = sessions.Open(account.Id, identity.Issuer);
            return new AuthenticateSamlResponse
            {
                Identifier = account.Identifier,
                Token = session.Token,
                ExpiryTime = session.Expiry,
                ExternalLoginIssuerFeatures = institutions.FeaturesOf(identity.Issuer),
                Verified = account.Verified,
                RequestVerification = !account.Verified,
                SendDeviceDiagnostics = devices.IsUnknown(request.DeviceUniqueId),
            };
        });
    }
}
