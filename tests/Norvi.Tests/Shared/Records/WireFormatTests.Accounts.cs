/*
 * Supplies theory rows for the account side of the web API: signing up and in, passwords and
 * tokens, SAML and other external logins, the user profile, reminders and Blackboard connections.
 * Each row ties a record type to a route and a sample JSON message, so the samples document the
 * exact property names and value shapes. Requests mostly stand directly before the response of the
 * same route, and some responses appear twice, once filled and once with nulls. Fragments such as
 * Id, Date and Build are shared constants inserted into the samples, so changing one alters every
 * message that uses it.
 */
using Norvi.shared.core;
using Norvi.shared.models;

namespace Norvi.Tests.Shared.Records;

public partial class WireFormatTests
{
    /// <summary>
    /// The samples use two dollar signs, so a single brace is JSON and a double one inserts a
    /// constant. After an insertion, only one literal brace may follow directly: "{{Id}}}"
    /// compiles, but a fourth brace would not. That is why some samples close their outermost
    /// object on a line of its own. Property names must stay as spelled here, UserIdentifer
    /// included. Similar data also differs between calls: MailingListConsent is an object with a
    /// flag per name when creating a user, but a list of ItemName and Consent pairs in the profile,
    /// and results arrive as ErrorCode in some replies and Status in others.
    /// </summary>
    public static IEnumerable<TheoryDataRow<string, Func<string, string?>>> Accounts =>
    [
        Call<CreateUserRequest>("user/create_user", $$"""
            {"Email":"ana@example.org","Password":"secret","FirstName":"Ana","LastName":"Lee","AssumedLanguageEnum":2,
            "DeviceUniqueId":{{Id}},"BuildInfo":{{Build}},"SamlSessionId":{{NoId}},"ReferredByEmail":"bo@example.org",
            "MailingListConsent":{"News":true},"AddUserToMailingList":false,"Verified":true,"Region":"North","Group":"7b"}
            """),
        Call<CreateUserResponse>("user/create_user", $$"""
            {"Identifier":{{Id}},"Token":{{Id}},"ExternalLoginIssuer":"urn:school","ExternalLoginIssuerFeatures":{{Features}},
            "ExpiryTime":{{OptionalDate}},"Verified":true,"ErrorCode":10,"SendDeviceDiagnostics":true,"AccountConnectedToBb":true}
            """),
        Call<AuthenticateUserRequest>("user/authenticate_user", $$"""
            {"Email":"ana@example.org","Password":"secret","BuildInfo":{{Build}},"DeviceUniqueId":{{Id}}}
            """),
        Call<AuthenticateUserResponse>("user/authenticate_user", $$"""
            {"Identifier":{{Id}},"Token":{{Id}},"ExternalLoginIssuer":"urn:school","ExternalLoginIssuerFeatures":{{Features}},
            "ExpiryTime":{{OptionalDate}},"ErrorCode":1,"Verified":true,"SendDeviceDiagnostics":true}
            """),
        Call<AuthenticateUserResponse>("user/authenticate_user", """
            {"Identifier":null,"Token":null,"ExternalLoginIssuer":null,"ExternalLoginIssuerFeatures":null,
            "ExpiryTime":null,"ErrorCode":4,"Verified":false,"SendDeviceDiagnostics":false}
            """),
        Call<AuthenticateTokenRequest>("user/authenticate_token", $$"""
            {"Token":{{NoId}},"BuildInfo":{{Build}},"DeviceUniqueId":{{Id}},
            "LoadDataParams":{"AnswersTimestamp":{{OptionalDate}},
            "AchievementStatsTimestamp":null,"ScoresTimestamp":{{OptionalDate}}}
            }
            """),
        Call<AuthenticateTokenResponse>("user/authenticate_token", $$"""
            {"Token":{{Id}},"ExternalLoginIssuer":"urn:school","ExternalLoginIssuerFeatures":{{Features}},
            "ExpiryTime":{{OptionalDate}},"ErrorCode":0,"Verified":true,"RequestVerification":true,"SendDeviceDiagnostics":true,
            "UserData":{"Profile":{{ProfileReply}},"Answers":[{{AnswerItem}}],"AchievementStats":[{{StatisticsItem}}],
            "Notifications":{{NotificationsReply}},"Scores":{{ScoresReply}},"PhraseBook":{{PhraseBookReply}}}
            }
            """),
        Call<AuthenticateExternalRequest>("user/authenticate_external", $$"""
            {"Username":"ana","Password":"secret","Issuer":"urn:school","DefaultLanguage":2,"BuildInfo":{{Build}},
            "DeviceUniqueId":{{Id}},"ExistingAccountToken":{{NoId}},"ReferredByEmail":"bo@example.org"}
            """),
        Call<AuthenticateExternalResponse>("user/authenticate_external", $$"""
            {"ErrorCode":7,"SessionID":{{Id}},"Identifier":{{Id}},"Token":{{Id}},"ExpiryTime":{{Date}},"Verified":true,
            "SendDeviceDiagnostics":true,"Email":"ana@example.org","FirstName":"Ana","AccountHasPassword":true,
            "CoreDataResponse":{{Catalogue}}}
            """),
        Call<AuthenticateSamlRequest>("user/authenticate_saml", $$"""
            {"SessionID":{{Id}},"BuildInfo":{{Build}},"DeviceUniqueId":{{Id}}}
            """),
        Call<AuthenticateSamlResponse>("user/authenticate_saml", $$"""
            {"ErrorCode":1,"ExpiryTime":{{Date}},"ExternalLoginIssuerFeatures":{{Features}},"Identifier":{{Id}},
            "RequestVerification":true,"SendDeviceDiagnostics":true,"Token":{{Id}},"Verified":true}
            """),
        Call<ResendUserVerificationEmailRequest>("user/resend_user_verification_email", $$"""{"Token":{{Id}}}"""),
        Call<ResendUserVerificationEmailResponse>("user/resend_user_verification_email", """{"ErrorCode":7}"""),
        Call<ChangePasswordRequest>("user/change_password", $$"""{"Token":{{Id}},"OldPassword":"old","NewPassword":"new"}"""),
        Call<ChangePasswordResponse>("user/change_password", $$"""
            {"NewToken":{{Id}},"ExpiryTime":{{OptionalDate}},"ErrorCode":3}
            """),
        Call<InitiateResetPasswordRequest>("user/initiate_reset_password", """
            {"EmailAddress":"ana@example.org","Identifier":null,"AssumedLanguageEnum":2}
            """),
        Call<InitiateResetPasswordResponse>("user/initiate_reset_password", $$"""
            {"TokenExpiryTime":{{OptionalDate}},"ErrorCode":5}
            """),
        Call<TokenRequest>("user/logout", $$"""{"Token":{{Id}}}"""),
        Call<TokenResponse>("user/logout", """{"ErrorCode":1}"""),
        Call<ChangeUserEmailRequest>("user/change_user_email", $$"""{"Identifier":{{Id}},"NewEmail":"ana@example.com"}"""),
        Call<ChangeUserEmailResponse>("user/change_user_email", """{"ErrorCode":2,"NewEmail":"ana@example.com"}"""),
        Call<TokenRequest>("user/get_seed_phrase_from_token", """{"Token":null}"""),
        Call<GetSeedPhrasesResponse>("user/get_seed_phrase_from_token", """{"ErrorCode":0,"Phrases":["river","lamp"]}"""),
        Call<GetSeedPhrasesResponse>("user/get_seed_phrase_from_token", """{"ErrorCode":1,"Phrases":null}"""),
        Call<TransitionSamlAccountRequest>("user/transition_saml_account", $$"""{"Token":{{Id}},"Password":"secret"}"""),
        Call<TransitionSamlAccountResponse>("user/transition_saml_account", $$"""{"Status":1,"NewToken":{{Id}}}"""),
        Call<DeviceDiagnosticsRequest>("user/device_diagnostics", $$"""
            {"UserIdentifer":{{Id}},"BuildInfo":{{Build}},"DeviceUniqueId":{{Id}},"DeviceModelName":"Desk 3",
            "DeviceDiagnostics":{"Screen.dpi":"96","Device.name":"[null]"}
            }
            """),
        Call<DeviceDiagnosticsResponse>("user/device_diagnostics", """{"ErrorCode":2}"""),
        Call<ReadUserProfileRequest>("userProfile/read_user_profile", $$"""{"Token":{{Id}}}"""),
        Call<ReadUserProfileResponse>("userProfile/read_user_profile", ProfileReply),
        Call<SaveUserProfileRequest>("userProfile/save_user_profile", $$"""
            {"Token":{{Id}},"FirstName":"Ana","LastName":"Lee","SerializedJSON":"{\"Email\":\"\"}","TransliterationOn":true,
            "LanguageEnum":2,"MailingListConsent":[{"ItemName":"News","Consent":false}]}
            """),
        Call<SaveUserProfileResponse>("userProfile/save_user_profile", $$"""{"UpdateTime":{{Date}},"ErrorCode":1}"""),
        Call<GetReminderResponse>("userProfile/get_reminder", $$"""
            {"ErrorCode":0,"Reminders":[{"Name":"PromptReview","FrequencyHours":0.5,"ActivityPage":"BrowseMain",
            "Config":{"MaxNumPrompts":3,"MinScore":100,"PointsGained":50,"LoggedIn":true,"StopAfterResponse":null},
            "NextPromptTime":{{NoDate}}}]}
            """),
        Call<ConnectBbAccountRequest>("blackboard/connect_user", $$"""{"Token":{{Id}},"BbCode":"X1"}"""),
        Call<ConnectBbAccountResponse>("blackboard/connect_user", """{"Status":2}"""),
        Call<GetBlackboardConnectionsRequest>("blackboard/get_connections", $$"""{"Token":{{Id}}}"""),
        Call<GetBlackboardConnectionsResponse>("blackboard/get_connections", """{"Status":0,"Institutions":["North School"]}"""),
        Call<IdentityProviderList>("SamlLogin/Providers/True", $$"""
            {"Providers":[{"ProviderType":1,"EntityID":"urn:school","SignOnURL":"https://school.example/in","Name":"School",
            "NameLang":"en-gb","ExternalCredentialLabel":"Card","ExternalPasswordLabel":"PIN","ExternalCredentialType":2,
            "ExternalPasswordType":null,"Insecure":false,"Disabled":null,"Features":{{Features}}}]}
            """),
    ];

    /// <summary>
    /// Used twice: as the whole reply of read_user_profile and as the Profile part inside the
    /// authenticate_token reply, so an edit here changes both samples. Being a constant, it can
    /// only take in other constant strings, such as Date. SerializedJSON holds JSON as text, "{}"
    /// in quotes, and not a nested object, so its content is escaped once more, as the save request
    /// shows. Consent is null here and false in the save request, so the property has to accept a
    /// missing answer as well as a refusal.
    /// </summary>
    private const string ProfileReply = $$"""
        {"FirstName":"Ana","LastName":"Lee","EmailAddress":"ana@example.org","SerializedJSON":"{}","UpdateTime":{{Date}},
        "TransliterationOn":true,"LanguageEnum":2,"MailingListConsent":[{"ItemName":"News","Consent":null}],"ErrorCode":1}
        """;
}
