/*
 * Lists the account, session, Blackboard and profile calls as data for the tests of this class. An
 * entry pairs a path with a delegate that makes the call, the body it must send, the replies to
 * play and the text expected after success, refusal and failure. Calls wrapped in Event are judged
 * by the events they raise alone, while the others also add "done" or "failed" when their task
 * ends. Some paths appear twice, because an entry has room for only two replies and the handling
 * of incomplete sessions needs more.
 */
using Norvi.api;
using Norvi.app.accounts;
using Norvi.shared.core;
using Norvi.shared.models;

namespace Norvi.Tests.WebApi;

public sealed partial class EndpointTests
{
    /// <summary>
    /// Builds new entries on each access, but calls nothing yet: the delegates run only when a test
    /// plays them, and the main test plays each four times. The delegates must therefore bear
    /// repetition.
    /// </summary>
    private static Endpoint[] Accounts =>
    [
        new("user/create_user", Event(() => UserAccount.CreateUser("Ana", "ana@example.org", "secret", Language.French, verified: true)))
        {
            // A new account with a password: the SAML session is the empty id and Verified is
            // passed through. Session is a fragment without braces, so Reply adds them. The flag
            // SendDeviceDiagnostics raises its own event here even when the address is refused,
            // with code 2 for EmailInUse.
            Body = $$"""
                {"Email":"ana@example.org","Password":"secret","FirstName":"Ana","LastName":null,
                "AssumedLanguageEnum":{{French}},"SamlSessionId":{{NoId}},"ReferredByEmail":null,"MailingListConsent":null,
                "AddUserToMailingList":true,"Verified":true,"Region":null,"Group":null}
                """,
            Reply = $"{{{Session}}}",
            Refusal = """{"ErrorCode":2,"SendDeviceDiagnostics":true}""",
            WhenDone = "RegisterResponse Success, SendDeviceDiagnostics",
            WhenRefused = "RegisterResponse EmailInUse, SendDeviceDiagnostics",
            WhenFailed = "RegisterError",
        },
        new("user/create_user", Event(() => UserAccount.CreateSamlUser("Ana", "ana@example.org", Token, Language.French)))
        {
            // The SAML variant sends the session's id and no password, and Verified is false. Its
            // refusal has code 0, a token and an identifier but no ExpiryTime, which is told as
            // SystemException and not as Success.
            Body = $$"""
                {"Email":"ana@example.org","Password":null,"FirstName":"Ana","LastName":null,
                "AssumedLanguageEnum":{{French}},"SamlSessionId":{{Id}},"ReferredByEmail":null,"MailingListConsent":null,
                "AddUserToMailingList":true,"Verified":false,"Region":null,"Group":null}
                """,
            // A success that opens no session is none.
            Refusal = $$"""{"ErrorCode":0,"Token":{{Id}},"Identifier":{{Id}}}""",
            Reply = $"{{{Session}}}",
            WhenDone = "RegisterResponse Success, SendDeviceDiagnostics",
            WhenRefused = "RegisterResponse SystemException",
            WhenFailed = "RegisterError",
        },
        new("user/authenticate_user", Event(() => UserAccount.AuthenticateUser("ana@example.org", "secret")))
        {
            // Logging in treats the diagnostics flag differently from registering: both replies
            // set it, but after code 4 only PasswordMisMatch is told, with no
            // SendDeviceDiagnostics event.
            Body = """{"Email":"ana@example.org","Password":"secret"}""",
            Reply = $"{{{Session}}}",
            Refusal = """{"ErrorCode":4,"SendDeviceDiagnostics":true}""",
            WhenDone = "LoginResponse Success, SendDeviceDiagnostics",
            WhenRefused = "LoginResponse PasswordMisMatch",
            WhenFailed = "LoginError",
        },
        new("user/authenticate_user", Event(() => UserAccount.AuthenticateUser("ana@example.org", "secret")))
        {
            // The same call with incomplete replies. Code 0 without any session data becomes
            // SystemException, and so does code 1 that comes with a token and an identifier. The
            // flag in the second reply raises no event.
            Body = """{"Email":"ana@example.org","Password":"secret"}""",
            Reply = """{"ErrorCode":0}""",
            Refusal = $$"""{"ErrorCode":1,"Token":{{Id}},"Identifier":{{Id}},"SendDeviceDiagnostics":true}""",
            WhenDone = "LoginResponse SystemException",
            WhenRefused = "LoginResponse SystemException",
            WhenFailed = "LoginError",
        },
        new("user/authenticate_saml", Event(() => UserAccount.AuthenticateWithSamlSession(new Institution())))
        {
            // SessionID is the Id of the Institution below; neither its EntityID nor its LoginUrl
            // is sent. Code 1 means NoUserCredentials here, and again a refused login raises no
            // diagnostics event.
            Body = $$"""{"SessionID":{{Id}}}""",
            Reply = $"{{{Session}}}",
            Refusal = """{"ErrorCode":1,"SendDeviceDiagnostics":true}""",
            WhenDone = "LoginResponse Success, SendDeviceDiagnostics",
            WhenRefused = "LoginResponse NoUserCredentials",
            WhenFailed = "LoginError",
        },
        new("user/authenticate_saml", Event(() => UserAccount.AuthenticateWithSamlSession(new Institution())))
        {
            // Two more ways to end in SystemException: a success that has an identifier and an
            // expiry time but lacks the token, and code 77, which the application is not told as
            // such.
            Body = $$"""{"SessionID":{{Id}}}""",
            Reply = $$"""{"ErrorCode":0,"Identifier":{{Id}},"ExpiryTime":"2027-01-02T03:04:05Z","SendDeviceDiagnostics":true}""",
            Refusal = """{"ErrorCode":77}""",
            WhenDone = "LoginResponse SystemException",
            WhenRefused = "LoginResponse SystemException",
            WhenFailed = "LoginError",
        },
        new("user/authenticate_external", () => UserAccount.AuthenticateExternal("ana", "secret", "urn:school", Language.French, Token, "bo@example.org"))
        {
            Body = $$"""
                {"Username":"ana","Password":"secret","Issuer":"urn:school","DefaultLanguage":{{French}},"ExistingAccountToken":{{Id}},"ReferredByEmail":"bo@example.org"}
                """,
        },
        new("user/authenticate_token", () => UserAccount.AuthenticateToken(Token))
        {
            Body = $$"""{"Token":{{Id}},"LoadDataParams":{"AnswersTimestamp":null,"AchievementStatsTimestamp":null,"ScoresTimestamp":null} }""",
            Reply = $$"""{"ErrorCode":0,"Token":{{Id}},"ExpiryTime":"2030-01-01T00:00:00Z"}""",
            TakesGzip = true,
        },
        new("user/resend_user_verification_email", Event(UserAccount.ReSendVerificationEmail))
        {
            Body = $$"""{"Token":{{NoId}}}""",
            Refusal = """{"ErrorCode":7}""",
            WhenDone = "ReSendUserVerificationResponse Success",
            WhenRefused = "ReSendUserVerificationResponse TooManyRequests",
            WhenFailed = "ReSendUserVerificationResponse FailedSendingEmail",
        },
        new("user/change_password", Event(() => UserAccount.ChangePassword("old", "new", Token)))
        {
            // The refusal also carries a new token, yet the outcome follows the code alone: 3 is
            // told as PasswordMisMatch.
            Body = $$"""{"Token":{{Id}},"OldPassword":"old","NewPassword":"new"}""",
            TakesGzip = true,
            Refusal = $$"""{"ErrorCode":3,"NewToken":{{Id}}}""",
            WhenDone = "ChangePasswordResponse Success",
            WhenRefused = "ChangePasswordResponse PasswordMisMatch",
            WhenFailed = "ChangePasswordError",
        },
        new("user/initiate_reset_password", Event(() => UserAccount.ForgotPassword("ana@example.org", Language.French)))
        {
            // Relies on the default replies, so code 0 is Success and code 1 is
            // NoMatchingUserAccount. Identifier is sent as null because the account is named by
            // its address.
            Body = $$"""{"EmailAddress":"ana@example.org","Identifier":null,"AssumedLanguageEnum":{{French}}}""",
            WhenDone = "ForgotPasswordResponse Success",
            WhenRefused = "ForgotPasswordResponse NoMatchingUserAccount",
            WhenFailed = "ForgotPasswordError",
        },
        new("user/logout", Event(() => UserAccount.LogOut(Token)))
        {
            // The default refusal, code 1, means NoMatchingToken for this call. The same number
            // has another meaning on other paths, so the expected names can't be shared between
            // entries.
            Body = $$"""{"Token":{{Id}}}""",
            WhenDone = "LogoutResponse Success",
            WhenRefused = "LogoutResponse NoMatchingToken",
            WhenFailed = "LogoutError",
        },
        new("user/change_user_email", Event(() => UserAccount.ChangeEmail(Token, "bo@example.org")))
        {
            // Both replies have code 0 and differ only in NewEmail, so the code alone doesn't
            // decide: Success is told when the new address comes back. A breakdown is reported by
            // the same response event with UnknownError, not by an error event.
            Body = $$"""{"Identifier":{{Id}},"NewEmail":"bo@example.org"}""",
            Reply = """{"ErrorCode":0,"NewEmail":"bo@example.org"}""",
            Refusal = """{"ErrorCode":0,"NewEmail":""}""",
            WhenDone = "ChangeEmailResponse Success",
            WhenRefused = "ChangeEmailResponse UnknownError",
            WhenFailed = "ChangeEmailResponse UnknownError",
        },
        new("user/get_seed_phrase_from_token", () => UserAccount.GetSeedPhrases(Token)) { Body = $$"""{"Token":{{Id}}}""", WhenFailed = "done" },
        new("user/transition_saml_account", Event(() => SessionCalls.ConvertShibbolethAccount(Token, "secret")))
        {
            // This service answers with Status instead of ErrorCode. CodeOf looks for either
            // property, so the expected text has the same form as elsewhere.
            Body = $$"""{"Token":{{Id}},"Password":"secret"}""",
            Reply = """{"Status":0}""",
            Refusal = """{"Status":1}""",
            WhenDone = "ConvertShibbolethAccountResponse Success",
            WhenRefused = "ConvertShibbolethAccountResponse InvalidAccount",
            WhenFailed = "ConvertShibbolethAccountError",
        },
        new("blackboard/connect_user", Event(() => SessionCalls.ConnectBbAcount(Token, "1234")))
        {
            // Status 2 is InvalidCode. When the service breaks down the response event is used
            // again, with SystemError as its code, so listeners have one event to handle.
            Body = $$"""{"Token":{{Id}},"BbCode":"1234"}""",
            Reply = """{"Status":0}""",
            Refusal = """{"Status":2}""",
            WhenDone = "ConnectBbAccountResponse Success",
            WhenRefused = "ConnectBbAccountResponse InvalidCode",
            WhenFailed = "ConnectBbAccountResponse SystemError",
        },
        new("blackboard/get_connections", Event(BlackboardCalls.GetConnections))
        {
            Body = $$"""{"Token":{{NoId}}}""",
            Reply = """{"Status":0,"Institutions":[]}""",
            Refusal = """{"Status":2,"Institutions":["School"]}""",
            WhenDone = "BlackboardConnectionsResponse",
            WhenRefused = "BlackboardConnectionsError",
            WhenFailed = "BlackboardConnectionsError",
        },
        new("userProfile/read_user_profile", () => UserProfile.LoadProfile(Token))
        {
            Body = $$"""{"Token":{{Id}}}""",
            WhenDone = "LoadProfileResponse Success, done",
            WhenRefused = "LoadProfileResponse NoProfileInDB, done",
        },
        new("userProfile/save_user_profile", Event(() => UserProfile.SaveProfile(Token)))
        {
            // SerializedJSON is expected as an empty object because BodyOf replaces a profile's
            // text, which holds a time, before comparing. The default refusal isn't one here: code
            // 1 is told as SuccessUpdated, next to SuccessAdded for code 0.
            Body = $$"""
                {"Token":{{Id}},"FirstName":"","LastName":"","SerializedJSON":"{}",
                "TransliterationOn":true,"LanguageEnum":{{(int)Language.British_English}},"MailingListConsent":null}
                """,
            WhenDone = "SaveProfileResponse SuccessAdded",
            WhenRefused = "SaveProfileResponse SuccessUpdated",
            WhenFailed = "SaveProfileError",
        },
        new("userProfile/get_reminder", UserProfile.GetReminders),
    ];

    /// <summary>
    /// A session that is already known, so that the SAML login can be called without any sign-in
    /// page.
    /// </summary>
    private sealed class Institution : SamlClient.IAppSession
    {
        /// <summary>
        /// Must be the shared Token, since the expected bodies hold the same id as text.
        /// </summary>
        public Guid Id => Token;
        public string? LoginUrl => null;
        public IdentityProvider IdentityProvider { get; } = new() { EntityID = "urn:school" };
        public SamlClient.Identity? Identity => null;
        /// <summary>
        /// Already completed, so code that awaits the identity goes on at once; Identity stays null
        /// afterwards.
        /// </summary>
        public Task LoadIdentity() => Task.CompletedTask;
    }
}
