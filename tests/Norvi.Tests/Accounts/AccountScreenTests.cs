/*
 * Drives the sign-in, sign-up and password screens through key presses and button names, against a
 * scripted service that answers by request path. A test builds a run of its own, changes the
 * service's Answers or Settings where it needs another reply, and then opens a form. It presses or
 * types, lets the run settle, and compares Place, Dialog, the opened pages and the requests sent.
 * Much of the state it reads or sets is static, such as the current layout, the user's profile,
 * the web view panel and the credential store, so statics are set only after the run exists. The
 * tests of the credential store put CredentialStandIn in place of the device's own.
 */
using Google.SmartLock;
using Norvi.api;
using Norvi.app.accounts;
using Norvi.app.activities;
using Norvi.app.activities.browse;
using Norvi.app.activities.login;
using Norvi.app.activities.register;
using Norvi.app.activities.settings;
using Norvi.app.events;
using Norvi.app.events.game;
using Norvi.app.events.login;
using Norvi.app.ui;
using Norvi.app.ui.localization;
using Norvi.app.user;
using Norvi.Engine;
using Norvi.shared.models;
using Norvi.Tests.Games;
using Norvi.Tests.Hosting;
using Norvi.util;
using Norvi.util.eventsystem;
using static Norvi.app.accounts.SessionStateManager;
using static Norvi.Tests.Accounts.AccountRun;
using static Norvi.Tests.Progress.LearnerFiles;

namespace Norvi.Tests.Accounts;

/// <summary>
/// xUnit does not run the tests of one collection in parallel with each other. That matters here
/// because they share static state such as UserDataManager, ActivityManager and
/// SmartLockCredentials.Instance.
/// </summary>
[Collection(ApplicationTests.Name)]
public sealed class AccountScreenTests
{
    [Fact]
    public void A_form_shows_its_errors_only_when_it_is_sent_and_drops_them_as_they_are_mended()
    {
        using var run = new AccountRun();
        run.OpenSignIn();
        run.Press("goToEmailLoginButton");
        run.App.Type("ada@");
        // Half an address is wrong already, but nothing is said while it is being typed. Return
        // sends the form and brings up both messages, since the password is empty too.
        Assert.False(run.App.Shows("emailErrorMessage"));
        run.App.Press(Key.Return);
        Assert.True(run.App.Shows("emailErrorMessage") && run.App.Shows("passwordErrorMessage"));
        // Typing goes on in the same field, so "ada@" becomes a whole address. Its message goes at
        // once, without the form being sent again, while that of the empty password stays.
        run.App.Type("example.com");
        Assert.Equal((false, true), (run.App.Shows("emailErrorMessage"), run.App.Shows("passwordErrorMessage")));

        // The first press leads from the e-mail form to the choices, the second out of them, so
        // that signing up starts afresh.
        run.Press("m_BackButton", "m_BackButton");
        run.OpenSignUp();
        run.App.Press(Key.Tab);
        run.Press("signUpEmailButton");
        run.App.Fill("emEmailInputField", Email);
        // Five characters, one fewer than the message below asks for.
        run.App.Fill("passwordField", "12345");
        run.Press("submitCreateUserButton");
        Assert.True(run.App.Sees("6 characters or longer"));
        // The short password has to be refused on the device: no request below user/ may have been
        // sent.
        Assert.DoesNotContain(run.Service.Paths, path => path.StartsWith("user/"));
    }

    /// <summary>
    /// The second row remembers an address, so the first empty field is the password. In the other
    /// rows nothing is remembered and typing starts in the topmost field named.
    /// </summary>
    [Theory]
    [InlineData("loginButton", "goToEmailLoginButton", "emailInputField", "emailLoginSubmitButton")]
    [InlineData("loginButton", "goToEmailLoginButton", "passwordInputField", "emailLoginSubmitButton", Email)]
    [InlineData("signUpButton", "signUpEmailButton", "firstNameField", "submitCreateUserButton")]
    public void A_form_begins_in_its_first_empty_field_and_its_button_can_be_read_before_it_is_filled_in(
        string way, string page, string field, string submit, string remembered = "")
    {
        using var run = new AccountRun();
        // Set before the form is opened, because the form takes the remembered address over when
        // it is built.
        UserDataManager.UserProfileData.SetEmail(remembered);
        run.Press(way, page);
        var (face, caption) = (run.App[submit].Get<Panel>()!, run.App[submit].Find<Label>()!);
        // Before anything is filled in, the button's face is white and its caption opaque but not
        // white, so the caption stands out. Once the boxes are filled the caption itself turns
        // white, which marks the button as ready.
        Assert.Equal((Color.White, 1), (face.Lower, caption.Tint.A));
        Assert.NotEqual(Color.White, caption.Color);
        run.App.Type("ada");
        Assert.Equal("ada", run.App.Field(field).Text);
        // ToList takes the boxes before the first one is filled, so changes to the scene cannot
        // disturb the walk. One address serves as name and password alike, being long enough for
        // both.
        foreach (var box in Scene.Root.FindAll<MenuEditableTextBox>().ToList()) run.App.Fill(box.Object.Name, Email);
        Assert.Equal(Color.White, caption.Color);
    }

    [Fact]
    public void In_Arabic_what_is_written_in_Latin_letters_begins_at_the_right_too()
    {
        using var run = new AccountRun();
        GUILang.LoadLanguage(Language.Modern_Standard_Arabic);
        run.Settle();
        run.OpenSignIn();
        run.Press("shibbolethLoginButton");
        AssertAtTheRight("Example Library");
        run.Press("provider-0");
        run.App.Fill("emailInputField", "reader1");
        // The change to a tall window comes after the field is filled, so the checks below also
        // cover a form that was laid out again with its text kept.
        run.App.Resize(800, 1200);
        run.Settle();
        AssertAtTheRight("Username");
        AssertAtTheRight("reader1");

        // Single makes this fail as well when the text is missing or is shown by two labels.
        static void AssertAtTheRight(string text) => Assert.Equal(Alignment.MiddleRight, Scene.Root.FindAll<Label>().Single(label => label.Text == text).Align);
    }

    [Fact]
    public void A_sign_up_that_is_under_way_outlasts_back_a_second_Return_and_another_window()
    {
        // The reply comes five seconds late, which leaves the request open while Escape, the
        // resize and the second Return are tried below.
        using var run = new AccountRun(service => service.Answers["user/create_user"] = () =>
            Reply(0, more: ""","AccountConnectedToBb":true""") with { AfterSeconds = 5 });
        run.OpenSignUp();
        run.Press("signUpEmailButton");
        run.SignUp();
        run.App.Press(Key.Escape);
        run.App.Resize(800, 1200);
        run.Settle();
        run.App.Press(Key.Return);
        // Back has not left the form, the resize has kept the address, and the button stays
        // unusable while the request is under way.
        Assert.Equal(("RegisterEmail", Email, false), (Place, run.App.Field("emEmailInputField").Text, run.IsUsable("submitCreateUserButton")));

        // Taken before the reply arrives, because the screen may have changed by the time the
        // password is checked. The check proves that the layout does not hold on to the password
        // after the sign-up.
        var layout = (RegisterLayout)ActivityManager.CurrentLayout!;
        run.UntilDialogOrHome();
        Assert.Single(run.Sent("user/create_user"));
        Assert.Equal("", layout.RegisterPasswordField);
        run.Dismiss();
        Assert.StartsWith("Connect Blackboard Account", Dialog);
    }

    [Fact]
    public void An_address_that_is_in_use_leads_to_the_form_for_signing_in()
    {
        using var run = new AccountRun();
        run.Answer("user/create_user", 2);
        // A different address from the one typed into the form. Without it, the last check could
        // not tell whether the sign-in form shows the address just used or the remembered one.
        UserDataManager.UserProfileData.SetEmail("who.left@example.com");
        run.OpenSignUp();
        run.Press("signUpEmailButton");
        run.SignUp();
        run.UntilDialogOrHome();
        run.Dismiss("Login");
        Assert.Equal(("LoginEmail", Email), (Place, run.App.Field("emailInputField").Text));
    }

    [Fact]
    public void The_answer_to_a_screen_that_was_left_changes_no_other()
    {
        // The refusal takes five seconds. The test opens another layout meanwhile and then passes
        // six, so the answer arrives when its own screen has gone.
        using var run = new AccountRun(service => service.Answers["user/authenticate_user"] = () => Reply(4) with { AfterSeconds = 5 });
        run.OpenSignIn();
        run.Press("goToEmailLoginButton");
        run.App.Fill("emailInputField", Email);
        run.App.Fill("passwordInputField", Password);
        run.App.Press(Key.Return);
        var left = (LoginLayout)ActivityManager.CurrentLayout!;
        run.App.Await(LoginActivity.Open(new LoginLayout(ActivityPage.ePage.LoginChoices)));
        run.App.Pass(6);
        // The refusal raises no dialog on the new screen, yet the layout that was left has still
        // had its password emptied.
        Assert.Equal(("LoginChoices", null, ""), (Place, Dialog, left.Password));
    }

    [Theory]
    [InlineData(true, "Keep your progress?")]
    [InlineData(false, "Welcome back")]
    public void Only_a_guest_who_has_answered_is_asked_about_the_progress(bool hasAnswered, string dialog)
    {
        using var run = new AccountRun();
        var game = new GameRun(run.App);
        game.Enter(GameType.EasyGame);
        game.UntilAsked();
        // The only difference between the two cases: both guests start a game and reach a
        // question, but just one picks an answer. Having started a game is not enough to be asked.
        if (hasAnswered) game.PickRight();
        game.GoBack();
        run.App.UntilShown<BrowseActivity>();
        // Awaited before the sign-in, so that the question about progress does not depend on a
        // sync that is still running.
        run.App.Await(UserAnswersManager.SyncUserAnswers());
        run.App.Await(LoginActivity.Open(new LoginLayout(ActivityPage.ePage.LoginEmail) { PreviousLayout = new BrowseLayout(Language.French) }));
        run.Settle();
        run.SignIn();
        Assert.Contains(dialog, Dialog, StringComparison.OrdinalIgnoreCase);
    }

    [Fact]
    public void The_terms_and_the_privacy_policy_are_opened_by_the_keys()
    {
        using var run = new AccountRun();
        run.OpenSignUp();
        run.Press("signUpEmailButton");
        // The links are children of one text button, so each has to be reached with Tab and opened
        // with Return by itself.
        foreach (var link in run.App["viewTermsAndPPButton"].Children)
        {
            run.App.TabTo(link);
            run.App.Press(Key.Return);
            run.Settle();
        }
        // Distinct shows that the two links lead to different pages, not to the same one twice.
        Assert.Equal(2, run.OpenedPages.Distinct().Count());
    }

    [Fact]
    public void The_list_of_institutions_is_searched_and_opens_only_web_pages()
    {
        using var run = new AccountRun();
        run.OpenSignIn();
        run.Press("shibbolethLoginButton");
        // The tags in the last name have to reach the label as plain text.
        Assert.Equal(["Example Library", "Example University", "Odd <b>School</b>"], Rows());
        // Type goes to whatever has the focus, so this also shows that the search field has it
        // from the start. The match ignores case: "univ" finds "University".
        run.App.Type("univ");
        Assert.Equal(["Example University"], Rows());
        run.App.Fill("searchField", "odd");
        // A row keeps its number from the whole list. "odd" leaves one row on the screen, and it
        // is still provider-2, not provider-0.
        run.Press("provider-2");
        Assert.StartsWith("Student login | Sorry", Dialog);
        Assert.Empty(run.OpenedPages);

        // Read from the scene afresh whenever it is compared, so it gives the rows that are shown
        // at that moment.
        IEnumerable<string> Rows() => run.App["providerList"].FindAll<Label>().Select(label => label.Text);
    }

    [Fact]
    public void An_institutions_page_is_opened_once_and_its_identity_signs_in()
    {
        using var run = new AccountRun(service =>
        {
            // The answer set up before is kept in a local and called by the new one, which only
            // delays it. Looking it up inside the lambda would find the lambda itself and never
            // end.
            var identity = service.Answers["SamlLogin/Identity"];
            service.Answers["SamlLogin/Identity"] = () => identity() with { AfterSeconds = 5 };
            service.Answers["user/authenticate_saml"] = () => Reply(0, more: ""","SendDeviceDiagnostics":true""");
        });
        run.OpenSignIn();
        run.Press("shibbolethLoginButton");
        // From here to the return home the login is disturbed by two resizes, a step past
        // SamlLoginUI.Timeout and a Return. None of them may open a second page or send a second
        // sign-in.
        run.OpenPage("provider-1");
        run.App.Resize(800, 1200);
        run.Settle();
        run.App.NextFrame(SamlLoginUI.Timeout + 1);
        run.Settle();
        run.App.Press(Key.Return);
        run.App.Resize(1280, 800);
        run.UntilDialogOrHome();

        Assert.Equal(("Home", Anna), (Place, UserDataManager.GetIdentifier()));
        // The session sent to the service has to be the one in the address of the opened page, as
        // that ties the identity to this login.
        var session = (string)Assert.Single(run.Sent("user/authenticate_saml"))["SessionID"]!;
        Assert.Contains(session, Assert.Single(run.OpenedPages).Query);
        // The diagnostics are sent because the reply above asks for them, and they have to carry
        // the identifier of the learner who has just signed in.
        Assert.Contains(Anna.ToString(), Assert.Single(run.Sent("user/device_diagnostics")).ToJsonString());
        // Whoever knows the session could ask for the identity, so it must not appear in the log.
        Assert.DoesNotContain(run.App.Entries.ToArray(), entry => entry.Message.Contains(session));
    }

    /// <summary>
    /// One row has no identity at all, the other a successful status with a body that is not JSON.
    /// Both have to end the same way, without a dialog.
    /// </summary>
    [Theory]
    [InlineData(404, "")]
    [InlineData(200, "<html>")]
    public void Without_an_identity_the_list_is_shown_again(int status, string identity)
    {
        using var run = new AccountRun(service => service.Answers["SamlLogin/Identity"] = () => WebAnswer.Json(identity, status));
        run.OpenSignUp();
        run.Press("signUpShibbolethButton");
        run.OpenPage("provider-1");
        // Read while the page is open, since the layout may let go of the session once the login
        // is given up.
        var session = ((RegisterLayout)ActivityManager.CurrentLayout!).SamlLoginSession!.Id.ToString();
        run.PressContinue();
        Assert.Equal(("RegisterShibboleth", null, null), (Place, Dialog, WebViewPanel.Current));
        Assert.DoesNotContain(run.App.Entries.ToArray(), entry => entry.Message.Contains(session));
    }

    [Fact]
    public void A_link_opens_the_page_of_its_institution()
    {
        using var run = new AccountRun();
        // The idp parameter holds the percent-encoded address of an institution. The link alone
        // has to lead to the academic login and open the page, with no button pressed.
        run.ComeBack("norvione://?idp=https%3A%2F%2Funiversity.example");
        run.App.Until(() => WebViewPanel.Current is not null);
        Assert.Equal(("LoginShibboleth", "/SamlLogin"), (Place, Assert.Single(run.OpenedPages).AbsolutePath));
    }

    [Theory]
    [InlineData("appleLoginButton", "continue")]
    [InlineData("facebookLoginButton", "continue")]
    [InlineData("appleLoginButton", "back")]
    public void An_outside_login_that_is_given_up_leaves_nothing(string button, string way)
    {
        using var run = new AccountRun();
        // A null layout leads to the page with the choices, as Place shows below.
        run.App.Await(LoginActivity.Open(null));
        run.Settle();
        run.OpenPage(button);
        // "continue" presses the button beside the open page, while the other way calls the
        // activity's own GoBack. Either has to close the panel and make the login button usable
        // again.
        if (way == "continue") run.PressContinue();
        else ActivityManager.CurrentActivity!.GoBack();
        run.Settle();
        Assert.Equal(("LoginChoices", null, null, true), (Place, Dialog, WebViewPanel.Current, run.IsUsable(button)));
        Assert.Empty(run.Sent("user/authenticate_external"));
        Assert.Single(run.OpenedPages);
    }

    [Fact]
    public void A_link_without_tokens_gives_the_login_up_at_whichever_frame_it_comes()
    {
        using var run = new AccountRun();
        run.App.Await(LoginActivity.Open(null));
        run.Settle();
        // More frames than lie between two looks at the address.
        for (var frames = 0; frames < 20; frames++)
        {
            run.OpenPage("appleLoginButton");
            run.App.Frames(frames);
            // The link comes back with an error and no tokens, after 0 to 19 frames. It thus falls
            // before, on and after a look at the address, and none of these moments may leave the
            // login hanging.
            run.ComeBack("norvione://?error=cancelled");
            run.Settle();
            Assert.Empty(run.Sent("user/authenticate_external"));
            // The page count grows by one a round: 1 after round 0, 20 after round 19. A higher
            // number would mean that a login had been started again by itself.
            Assert.Equal(("LoginChoices", null, null, frames + 1), (Place, Dialog, WebViewPanel.Current, run.OpenedPages.Count));
        }
    }

    [Theory]
    [InlineData(nameof(ServiceSettings.AppleServiceId), "appleLoginButton", "appleSignUpButton")]
    [InlineData(nameof(ServiceSettings.FacebookAppId), "facebookLoginButton", "facebookSignUpButton")]
    [InlineData("SamlLogin/Providers/True", "shibbolethLoginButton", "signUpShibbolethButton")]
    public void A_way_that_is_not_set_up_is_not_offered(string missing, string login, string signUp)
    {
        string[] logins = ["goToEmailLoginButton", "shibbolethLoginButton", "appleLoginButton", "facebookLoginButton"];
        string[] signUps = ["signUpEmailButton", "signUpShibbolethButton", "appleSignUpButton", "facebookSignUpButton"];
        using var run = new AccountRun(service =>
        {
            // Remove returns false for a name that is not a setting. Such a name is taken as a
            // request path and answered with an empty list, so one parameter serves both kinds of
            // row.
            if (!service.Settings.Remove(missing)) service.Answers[missing] = () => WebAnswer.Json("""{"Providers":[]}""");
        });
        run.OpenSignIn();
        // Except keeps the order of the array, so exactly the one button has to be missing and the
        // other three shown.
        Assert.Equal(logins.Except([login]), logins.Where(run.App.Shows));
        run.Press("m_BackButton");
        run.OpenSignUp();
        Assert.Equal(signUps.Except([signUp]), signUps.Where(run.App.Shows));
    }

    [Fact]
    public void An_academic_login_that_proves_to_be_none_goes_from_the_page()
    {
        // Without a connection it is not known whether there are institutions, so the button is
        // offered all the same. The second answer then says there are none, and pressing the
        // button has to remove it and leave the other ways usable.
        using var run = new AccountRun(service => service.Answers["SamlLogin/Providers/True"] = () => WebAnswer.NoConnection);
        run.OpenSignIn();
        run.Service.Answers["SamlLogin/Providers/True"] = () => WebAnswer.Json("""{"Providers":[]}""");
        run.Press("shibbolethLoginButton");
        Assert.Equal(("LoginChoices", null, false, true), (Place, Dialog, run.App.Shows("shibbolethLoginButton"), run.IsUsable("goToEmailLoginButton")));
    }

    [Fact]
    public void Return_asks_once_for_a_new_password()
    {
        using var run = new AccountRun(service => service.Answers["user/initiate_reset_password"] = () => Reply(0));
        run.OpenSignIn();
        run.Press("goToEmailLoginButton", "forgottenPasswordButton");
        run.App.Fill("emailInputField", AccountRun.Email);
        run.App.Press(Key.Return);
        run.Settle();
        Assert.Equal("LoginForgotPasswordSent", Place);
        // Return must not both send the form and press its button, which would ask for two mails.
        Assert.Single(run.Sent("user/initiate_reset_password"));
    }

    [Theory]
    [InlineData("appleLoginButton", "connectionTest/test_connection", "Network unavailable | Sorry")]
    [InlineData("shibbolethLoginButton", "SamlLogin/Providers/True", "Network unavailable | Sorry")]
    public void A_way_that_cannot_begin_says_so_and_leads_back(string button, string missing, string dialog)
    {
        // Remove is asserted so that a path which no longer exists among the answers fails the
        // test, instead of leaving the service whole and the case untested.
        using var run = new AccountRun(service => Assert.True(service.Answers.Remove(missing)));
        run.OpenSignIn();
        run.Press(button);
        Assert.StartsWith(dialog, Dialog);
        run.Dismiss();
        Assert.Equal("Home", Place);
        Assert.Empty(run.OpenedPages);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(-1)]
    public void Who_signs_in_during_the_sign_out_of_another_stays_signed_in(int code)
    {
        using var run = new AccountRun();
        // The delay applies to both outcomes: the sign-out is answered, or fails for want of a
        // connection, eight seconds later. By then the next learner has signed in.
        run.Service.Answers["user/logout"] = () => (code == 0 ? Reply(0) : WebAnswer.NoConnection) with { AfterSeconds = 8 };
        Progress.LearnerFiles.SignIn(Ben);
        // Made before LogOut, so that the event which ends the sign-out cannot be missed.
        using var signedOut = new WaitUntilNextOrError<LogoutResponseEvent, LogoutErrorEvent>();
        UserAccount.LogOut(TokenOf(Ben));
        run.App.Await(LoginActivity.Open(new LoginLayout(ActivityPage.ePage.LoginEmail)));
        run.Settle();
        run.SignIn();
        // Makes sure the two really overlap. Had the sign-out ended already, the rest would prove
        // nothing.
        Assert.False(signedOut.Task.IsCompleted);
        var catalogues = run.Sent("topic/get_core_data_and_topics").Count;

        run.App.Await(signedOut.Task);
        // A late answer that concerns Ben's expired token. Anna holds the session now, so it must
        // neither sign her out nor load the catalogue again.
        EventQueue.SendEvent(new ChangePasswordResponseEvent(ChangePasswordResponse.ChangePasswordErrorCode.TokenExpired) { Learner = Ben });
        run.Settle();
        Assert.Equal((Anna, SessionState.LoggedIn, "Ada"), (UserDataManager.GetIdentifier(), State, UserDataManager.UserProfileData.FirstName));
        Assert.Equal(catalogues, run.Sent("topic/get_core_data_and_topics").Count);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Only_the_settings_link_an_identity_to_the_session_that_is_held(bool fromSettings)
    {
        using var run = new AccountRun();
        // This reply lets the sign-in end in a dialog while a token is already held, which gives
        // the state the test is about: a session without a finished sign-in.
        run.Answer("userProfile/read_user_profile", 5);
        run.Answer("user/authenticate_external", 3);
        var previous = fromSettings ? new SettingsLayout(ActivityPage.ePage.SettingsMain) : null;
        run.App.Await(LoginActivity.Open(new LoginLayout(ActivityPage.ePage.LoginEmail) { PreviousLayout = previous }));
        run.Settle();
        run.SignIn();
        run.Dismiss();
        run.Press("m_BackButton");
        // Coming from the settings, the new identity is sent with Anna's token and joins her
        // account. Otherwise the token is empty and the held session is dropped, so that a
        // stranger's identity cannot be linked to it.
        if (fromSettings)
        {
            run.OpenPage("facebookLoginButton");
            run.ComeBack("norvione://?access_token=a");
        }
        else
        {
            run.Press("shibbolethLoginButton", "provider-0");
            run.SignIn("reader1", "1234");
        }
        var sent = (Guid)Assert.Single(run.Sent("user/authenticate_external"))["ExistingAccountToken"]!;
        Assert.Equal(fromSettings ? (TokenOf(Anna), SessionState.LoggedIn) : (Guid.Empty, SessionState.Inactive), (sent, State));
    }

    [Theory]
    [InlineData(Password, 0)]
    [InlineData("an older one", 1)]
    public void The_devices_store_fills_the_form_and_learns_a_changed_password(string stored, int saves)
    {
        using var run = new AccountRun();
        var store = new CredentialStandIn { Stored = (Email, stored) };
        // Replaced after the run is built and before the form is opened, because the form asks the
        // store as it opens.
        SmartLockCredentials.Instance = new AndroidCredentials(store);
        run.OpenSignIn();
        run.Press("goToEmailLoginButton");
        Assert.Equal((Email, stored), (run.App.Field("emailInputField").Text, run.App.Field("passwordInputField").Text));
        run.SignIn();
        // The same password needs no save, a different one needs one. In both cases the store ends
        // up with the password that was accepted.
        Assert.Equal((saves, (Email, Password)), (store.Saves, store.Stored));
    }

    [Fact]
    public void An_institutions_form_neither_reads_the_store_nor_writes_it()
    {
        using var run = new AccountRun();
        // The store does hold an entry, so the empty field below shows that it was not used,
        // rather than that there was nothing to use.
        var store = new CredentialStandIn { Stored = (Email, Password) };
        SmartLockCredentials.Instance = new AndroidCredentials(store);
        run.OpenSignIn();
        run.Press("shibbolethLoginButton", "provider-0");
        Assert.Equal("", run.App.Field("passwordInputField").Text);
        run.SignIn("reader1", "1234");
        Assert.Equal(("Home", 0), (Place, store.Saves));
    }

    [Fact]
    public void A_store_that_is_still_asking_is_not_asked_again()
    {
        using var run = new TestRun();
        var support = new CredentialStandIn { Waits = true };
        var store = new AndroidCredentials(support);
        var first = SmartLockUtility.LoadCredentials(store);
        Assert.Equal(Status.Interrupted, run.Await(SmartLockUtility.LoadCredentials(store)).Status);
        // An address and password come with the cancellation, yet the result must carry no
        // credentials: the status decides.
        support.Waiting!.OnResult((int)Status.Canceled, Email, Password, "", "", "");
        Assert.Equal(new SmartLockStatus(Status.Canceled, null), run.Await(first));
        Assert.Equal(Status.Error, run.Await(SmartLockUtility.LoadCredentials(SmartLockCredentials.Instance)).Status);
        Assert.Empty(run.Faults);
    }

    /// <summary>
    /// Completes a load at once from Stored, or with Waits keeps the handler so that the test can
    /// finish it when it likes.
    /// </summary>
    private sealed class CredentialStandIn : ISmartLockSupport
    {
        public (string Id, string Password) Stored { get; set; }
        public int Saves { get; private set; }
        public bool Waits { get; init; }
        public AndroidCredentials.LoadCallback? Waiting { get; private set; }

        public void DoLoad(AndroidCredentials.LoadCallback handler, string[] accountTypes)
        {
            if (Waits) Waiting = handler;
            else handler.OnResult(0, Stored.Id, Stored.Password, "", "", "");
        }

        public void DoSave(AndroidCredentials.LoadCallback handler, string id, string password, string accountType, string name, string profilePictureURL)
        {
            (Stored, Saves) = ((id, password), Saves + 1);
            handler.OnResult(0, id, password, name, accountType, profilePictureURL);
        }

        /// <summary>
        /// No test here expects a deletion, so one throws instead of passing as done.
        /// </summary>
        public void DoDelete(AndroidCredentials.LoadCallback handler, string id, string password, string accountType) => throw new NotSupportedException();
    }
}
