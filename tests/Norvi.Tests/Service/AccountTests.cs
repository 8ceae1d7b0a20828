/*
 * Tests the account calls of the service over HTTP, each test against a RunningService of its own.
 * Requests go through Call, while pages and links from letters are fetched with Get and Post.
 * Letters holds what the service has sent, and its clock can be moved or intercepted, which is how
 * expiry and overlapping calls are tested. Tokens are checked by reading a profile with them.
 * ChangePassword and SignIn assume the password "secret pass" with which the accounts are made.
 */
using System.Net;
using Norvi.shared.models;
using static Norvi.shared.models.AuthenticateUserResponse;
using static Norvi.shared.models.ChangePasswordResponse;
using static Norvi.shared.models.CreateUserResponse;

namespace Norvi.Tests.Service;

/// <summary>Accounts from their first letter to a forgotten password, and the ways into them that others vouch for.</summary>
public sealed class AccountTests
{
    private const string University = "https://university.example/idp";
    private const string Library = "https://library.example/login";

    [Theory]
    [InlineData("ada@example.com", "secret pass", CreateUserErrorCode.EmailInUse)]
    [InlineData("ADA@Example.com", "secret pass", CreateUserErrorCode.EmailInUse)]
    [InlineData("no address", "secret pass", CreateUserErrorCode.InvalidEmail)]
    [InlineData("eve@example.com\nBcc: all@example.com", "secret pass", CreateUserErrorCode.InvalidEmail)]
    [InlineData("bob@example.com", "short", CreateUserErrorCode.InvalidPassword)]
    [InlineData("bob@example.com", "", CreateUserErrorCode.BadRequest)]
    [InlineData("", "secret pass", CreateUserErrorCode.BadRequest)]
    public async Task An_account_that_can_not_be_made_is_refused(string email, string password, CreateUserErrorCode code)
    {
        await using var service = await RunningService.Start();
        // This account makes the first two rows collide. The second differs only in case, so
        // addresses have to be compared without regard to it. An empty field is a BadRequest,
        // whereas a filled but unusable one gets an error of its own.
        await service.SignUp("ada@example.com");
        var reply = await service.SignUp(email, password);
        Assert.Equal((code, null, null), (reply.ErrorCode, reply.Token, reply.Identifier));
    }

    [Fact]
    public async Task An_address_is_verified_by_its_letter_and_not_by_the_client()
    {
        await using var service = await RunningService.Start();
        var learner = await service.Call<CreateUserResponse>("user/create_user", new CreateUserRequest
        {
            Email = "ada@example.com",
            Password = "secret pass",
            Verified = true,
        });
        // The request claims Verified, and the service must ignore that. Signing in works all the
        // same, but with a code that says the address is still unverified.
        Assert.False(learner.Verified);
        Assert.Equal(AuthenticateUserErrorCode.SuccessButUserNotVerified, (await SignIn(service, "ada@example.com")).ErrorCode);

        // The request's Identifier carries the token from signing up, not the Identifier of the
        // account.
        await service.Call<ChangeUserEmailResponse>(
            "user/change_user_email", new ChangeUserEmailRequest { Identifier = learner.Token!.Value, NewEmail = "ada@new.example" });
        // Letters come in the order in which they were sent: the first is from signing up, the
        // second from the change of address.
        var letters = service.Letters;
        Assert.Contains("To: ada@new.example", letters[1]);
        // The first letter went to an address that the account no longer has.
        Assert.Equal(HttpStatusCode.BadRequest, (await service.Get(RunningService.LinkIn(letters[0]).PathAndQuery)).StatusCode);
        Assert.Equal(HttpStatusCode.OK, (await service.Get(RunningService.LinkIn(letters[1]).PathAndQuery)).StatusCode);
        Assert.Equal(AuthenticateUserErrorCode.Success, (await SignIn(service, "ada@new.example")).ErrorCode);
    }

    [Fact]
    public async Task A_letter_leads_to_a_new_password_once_and_for_an_hour()
    {
        await using var service = await RunningService.Start();
        var learner = await service.SignUp("ada@example.com");
        var late = await AskForPassword();
        // 61 minutes is just past the hour for which a letter holds. The clock stays ahead, so the
        // next letter is both written and used at the later time.
        service.Clock.Ahead += TimeSpan.FromMinutes(61);
        Assert.Equal(HttpStatusCode.BadRequest, (await service.Post(late, ("password", "stolen pass"))).StatusCode);

        var link = await AskForPassword();
        // Opening the page doesn't use the link up. Only the new password that is posted next
        // does, and a second post is refused.
        Assert.Equal(HttpStatusCode.OK, (await service.Get(link)).StatusCode);
        Assert.Equal(HttpStatusCode.OK, (await service.Post(link, ("password", "new secret"))).StatusCode);
        Assert.Equal(HttpStatusCode.BadRequest, (await service.Post(link, ("password", "stolen pass"))).StatusCode);

        Assert.Equal(AuthenticateUserErrorCode.PasswordMisMatch, (await SignIn(service, "ada@example.com")).ErrorCode);
        Assert.NotNull((await SignIn(service, "ada@example.com", "new secret")).Token);
        // The token from before the reset must be unknown now, so a new password also ends the
        // sessions that were open.
        var old = await service.Call<ReadUserProfileResponse>("userProfile/read_user_profile", new ReadUserProfileRequest { Token = learner.Token });
        Assert.Equal(ReadUserProfileResponse.ReadUserProfileErrorCode.UnrecognisedToken, old.ErrorCode);

        // Takes the last letter, so the service must have sent it by the time the call returns.
        async Task<string> AskForPassword()
        {
            await service.Call<InitiateResetPasswordResponse>(
                "user/initiate_reset_password", new InitiateResetPasswordRequest { EmailAddress = "ada@example.com" });
            return RunningService.LinkIn(service.Letters[^1]).PathAndQuery;
        }
    }

    [Fact]
    public async Task A_letter_that_is_written_while_the_address_changes_opens_nothing()
    {
        await using var service = await RunningService.Start();
        // Counts the letters that were really written to an old address. Without the check at the
        // end the test would also pass if there had been none to try.
        var written = 0;
        // The address changes at each moment of the call at which somebody looks at the clock.
        for (var moment = 1; moment <= 5; moment++)
        {
            var old = $"ada{moment}@example.com";
            var learner = await service.SignUp(old);
            var readings = 0;
            // The reading whose number equals the moment changes the address and waits for that to
            // finish, so the change falls inside the call for the letter. With moment 2, reading 1
            // just returns the time and reading 2 makes the change. The readings of the change
            // itself count on from 3, so it can't start a second one. The count is interlocked
            // because requests may read the clock on different threads.
            service.Clock.Follows = () =>
            {
                if (Interlocked.Increment(ref readings) == moment) ChangeAddress(learner.Token!.Value, $"ada{moment}@new.example").GetAwaiter().GetResult();
                return DateTime.UtcNow;
            };
            await service.Call<InitiateResetPasswordResponse>("user/initiate_reset_password", new InitiateResetPasswordRequest { EmailAddress = old });
            // Letters also holds those from signing up and from earlier rounds. The old address
            // and the path of the link pick out this round's password letter.
            foreach (var letter in service.Letters.Where(letter => letter.Contains($"To: {old}") && letter.Contains("letters/password")))
            {
                written++;
                var link = RunningService.LinkIn(letter).PathAndQuery;
                Assert.Equal(HttpStatusCode.BadRequest, (await service.Post(link, ("password", "stolen pass"))).StatusCode);
            }
        }
        Assert.NotEqual(0, written);

        Task<ChangeUserEmailResponse> ChangeAddress(Guid token, string email) => service.Call<ChangeUserEmailResponse>(
            "user/change_user_email", new ChangeUserEmailRequest { Identifier = token, NewEmail = email });
    }

    [Fact]
    public async Task Nobody_who_knew_the_old_password_is_signed_in_once_it_is_changed()
    {
        await using var service = await RunningService.Start();
        var learner = await service.SignUp("ada@example.com");
        // The change is started but not awaited, so that the sign-ins below run alongside it.
        var change = ChangePassword(service, learner.Token!.Value, "new secret");
        var tokens = await Task.WhenAll(Enumerable.Range(0, 3).Select(async _ =>
        {
            // Each of the three loops signs in with the old password until the change is done and
            // keeps the last token it got. A refused sign-in has no token and leaves the earlier
            // one. The token from signing up is the first value, so there is always one to check.
            Guid? last = learner.Token;
            while (!change.IsCompleted) last = (await SignIn(service, "ada@example.com")).Token ?? last;
            return last;
        }));

        Assert.Equal(ChangePasswordErrorCode.Success, (await change).ErrorCode);
        // Whatever was handed out up to the last moment must be unknown now, and so must the token
        // with which the password was changed, if a loop got no other.
        foreach (var token in tokens)
        {
            var profile = await service.Call<ReadUserProfileResponse>("userProfile/read_user_profile", new ReadUserProfileRequest { Token = token });
            Assert.Equal(ReadUserProfileResponse.ReadUserProfileErrorCode.UnrecognisedToken, profile.ErrorCode);
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task Of_several_new_passwords_at_once_the_one_that_is_confirmed_holds(bool byLetter)
    {
        await using var service = await RunningService.Start();
        var learner = await service.SignUp("ada@example.com");
        await service.Call<InitiateResetPasswordResponse>(
            "user/initiate_reset_password", new InitiateResetPasswordRequest { EmailAddress = "ada@example.com" });
        // Signing up sent a letter too, so the path tells the two apart. Single also makes sure
        // that one request led to one password letter.
        var link = RunningService.LinkIn(service.Letters.Single(letter => letter.Contains("letters/password"))).PathAndQuery;
        string[] passwords = ["first secret", "second secret", "third secret"];
        // All three requests run at once, either with the same link or with the same old password.
        // Only one may be told that it succeeded, because the link is used up, or the old password
        // replaced, by the first.
        var confirmed = await Task.WhenAll(passwords.Select(async password => byLetter
            ? (await service.Post(link, ("password", password))).IsSuccessStatusCode
            : (await ChangePassword(service, learner.Token!.Value, password)).ErrorCode == ChangePasswordErrorCode.Success));

        // WhenAll keeps the order of the passwords, so the index joins each with its answer. For
        // false, true, false that leaves "second secret", and signing in with it shows that the
        // confirmed password is the one that was kept.
        var holds = Assert.Single(passwords.Where((_, index) => confirmed[index]));
        Assert.NotNull((await SignIn(service, "ada@example.com", holds)).Token);
    }

    [Fact]
    public async Task A_form_in_a_forbidden_encoding_is_a_bad_request()
    {
        await using var service = await RunningService.Start();
        using var form = new ByteArrayContent("password=new+secret"u8.ToArray());
        // The header is added without validation and the request is sent by a plain HttpClient,
        // since the helper takes only pairs of fields. Modern .NET refuses UTF-7, so reading such
        // a form fails, and that has to be answered as the client's error, not the server's.
        form.Headers.TryAddWithoutValidation("Content-Type", "application/x-www-form-urlencoded; charset=utf-7");
        using var http = new HttpClient();
        var reply = await http.PostAsync(new Uri(service.Address, "letters/password"), form, TestContext.Current.CancellationToken);
        Assert.Equal(HttpStatusCode.BadRequest, reply.StatusCode);
    }

    [Fact]
    public async Task A_page_confirms_an_identity_from_which_an_account_is_made()
    {
        await using var service = await RunningService.Start();
        var session = Guid.NewGuid();
        // The issuer is itself an address and must be escaped to fit into the query.
        var page = $"SamlLogin?sessionId={session}&idp={Uri.EscapeDataString(University)}";
        // The client chooses the session's id. Until the page has been filled in, no identity is
        // known for it.
        Assert.Equal(HttpStatusCode.NotFound, (await service.Get($"SamlLogin/Identity?sessionId={session}")).StatusCode);
        Assert.Contains("Example University", await (await service.Get(page)).Content.ReadAsStringAsync());
        await service.Post(page, ("name", "Ada"), ("email", "ada@university.example"));
        Assert.Contains("ada@university.example", await (await service.Get($"SamlLogin/Identity?sessionId={session}")).Content.ReadAsStringAsync());

        // The identity is confirmed by now, but no account belongs to it, so signing in must still
        // fail. The same session works once the account has been made.
        Assert.Equal(AuthenticateSamlResponse.Status.InvalidSession, (await SignInWith(session)).ErrorCode);
        // No password is given, because the session vouches for the learner. The address comes
        // from the university too, so the account is verified at once.
        var created = await service.Call<CreateUserResponse>(
            "user/create_user", new CreateUserRequest { Email = "ada@university.example", FirstName = "Ada", SamlSessionId = session });
        Assert.Equal((CreateUserErrorCode.Success, true, University), (created.ErrorCode, created.Verified, created.ExternalLoginIssuer));
        var signedIn = await SignInWith(session);
        Assert.Equal((AuthenticateSamlResponse.Status.Success, created.Identifier), (signedIn.ErrorCode, signedIn.Identifier));
        Assert.False(signedIn.ExternalLoginIssuerFeatures!.Value.DisableBlackboard);

        // This gives the account a password. The sign-in below must then find the same account by
        // address and password, without the university.
        var transition = await service.Call<TransitionSamlAccountResponse>(
            "user/transition_saml_account", new TransitionSamlAccountRequest { Token = signedIn.Token, Password = "secret pass" });
        Assert.Equal(TransitionSamlAccountStatus.Success, transition.Status);
        Assert.Equal(created.Identifier, (await SignIn(service, "ada@university.example")).Identifier);

        Task<AuthenticateSamlResponse> SignInWith(Guid id) =>
            service.Call<AuthenticateSamlResponse>("user/authenticate_saml", new AuthenticateSamlRequest { SessionID = id });
    }

    [Fact]
    public async Task An_institution_s_name_and_password_open_make_or_link_an_account()
    {
        await using var service = await RunningService.Start();
        // A wrong password must not create anything: the next call, with the right one, still
        // reports a new account. The one after that finds the same account again.
        Assert.Equal(AuthenticateExternalStatus.InvalidCredentials, (await Try("reader1", "0000")).ErrorCode);
        var created = await Try("reader1", "1234");
        Assert.Equal((AuthenticateExternalStatus.SuccessNewAccount, "robin@library.example"), (created.ErrorCode, created.Email));
        Assert.Equal((AuthenticateExternalStatus.Success, created.Identifier), await Outcome("reader1"));

        // For this reader the service can't make an account yet and returns a session instead.
        // Creating the account with that session completes it. The address was typed by the
        // learner and not confirmed by the library, so the account stays unverified.
        var incomplete = await Try("reader2", "1234");
        Assert.Equal(AuthenticateExternalStatus.IncompleteRegistration, incomplete.ErrorCode);
        var completed = await service.Call<CreateUserResponse>(
            "user/create_user", new CreateUserRequest { Email = "kim@example.com", SamlSessionId = incomplete.SessionID });
        Assert.Equal((CreateUserErrorCode.Success, false), (completed.ErrorCode, completed.Verified));
        Assert.Equal((AuthenticateExternalStatus.Success, completed.Identifier!.Value), await Outcome("reader2"));

        // A reader belongs to one account. Linking reader1 to another learner's account is refused
        // and gives no identifier, whereas linking it to its own account again succeeds.
        var other = await service.SignUp();
        Assert.Equal((AuthenticateExternalStatus.AccountAlreadyLinked, Guid.Empty), await Outcome("reader1", other.Token!.Value));
        Assert.Equal((AuthenticateExternalStatus.SuccessLinkedToAccount, created.Identifier), await Outcome("reader1", created.Token));

        // Leaving the token out sends an empty Guid, which asks to sign in or to make an account.
        // A token asks to link the reader to the account that it belongs to.
        Task<AuthenticateExternalResponse> Try(string name, string password, Guid token = default) => service.Call<AuthenticateExternalResponse>(
            "user/authenticate_external",
            new AuthenticateExternalRequest { Issuer = Library, Username = name, Password = password, ExistingAccountToken = token });

        // Keeps only the code and the identifier, so that both can be compared at once. The
        // password is fixed to the one that works for both readers.
        async Task<(AuthenticateExternalStatus, Guid)> Outcome(string name, Guid token = default)
        {
            var reply = await Try(name, "1234", token);
            return (reply.ErrorCode, reply.Identifier);
        }
    }

    [Fact]
    public async Task The_page_in_Apple_s_place_gives_out_a_token_that_signs_in()
    {
        await using var service = await RunningService.Start();
        // The page answers with a form whose hidden fields a browser would send on. The test reads
        // them and posts them to "Apple" itself.
        var page = await (await service.Post("auth/authorize?response_mode=form_post", ("name", "Ada"), ("email", "ada@example.com"))).Content.ReadAsStringAsync();
        var (code, token) = (HiddenField(page, "code"), HiddenField(page, "id_token"));
        var back = await service.Post("Apple", ("code", code), ("id_token", token));
        // The service passes both values on to the application by redirecting to its own scheme.
        // OriginalString is compared because Uri could otherwise change the form of the address.
        Assert.Equal($"norvione://?id_token={token}&code={code}", back.Headers.Location!.OriginalString);

        // The token alone isn't enough, as the code must match it. The failed try doesn't use the
        // token up, since the next one succeeds with it.
        Assert.Equal(AuthenticateExternalStatus.InvalidCredentials, await SignInWith("0123"));
        Assert.Equal(AuthenticateExternalStatus.SuccessNewAccount, await SignInWith(code));

        // Cuts the page at the field's attributes and reads up to the next quotation mark. It
        // needs name, type and value in just this order, and throws if the field is missing.
        static string HiddenField(string page, string name) => page.Split($"name=\"{name}\" type=\"hidden\" value=\"")[1].Split('"')[0];

        // The code travels as the user name and the token as the password, so that this sign-in
        // uses the same call as a library's.
        async Task<AuthenticateExternalStatus> SignInWith(string givenCode) => (await service.Call<AuthenticateExternalResponse>(
            "user/authenticate_external",
            new AuthenticateExternalRequest { Issuer = "https://appleid.apple.com", Username = givenCode, Password = token })).ErrorCode;
    }

    /// <summary>
    /// The old password is always "secret pass", so this works only as long as the account still
    /// has it. Of several calls at once, all but the first to finish therefore hold an outdated
    /// password.
    /// </summary>
    private static Task<ChangePasswordResponse> ChangePassword(RunningService service, Guid token, string password) =>
        service.Call<ChangePasswordResponse>(
            "user/change_password", new ChangePasswordRequest { Token = token, OldPassword = "secret pass", NewPassword = password });

    private static Task<AuthenticateUserResponse> SignIn(RunningService service, string email, string password = "secret pass") =>
        service.Call<AuthenticateUserResponse>("user/authenticate_user", new AuthenticateUserRequest { Email = email, Password = password });
}
