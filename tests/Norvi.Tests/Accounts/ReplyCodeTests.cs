/*
 * Answers one request of the account screens with a chosen code and checks the dialog, the page
 * behind it and the state of the form. SignInWith prepares the answer and goes through the email
 * sign-in; the other tests take their own way to the screen. Expect compares and dismisses the
 * dialog and then checks the place, so whatever follows it, such as ExpectForm, sees the page
 * after the dialog.
 */
using Norvi.app.accounts;
using Norvi.app.activities;
using Norvi.app.activities.login;
using Norvi.app.ui.localization;
using Norvi.app.user;
using Norvi.Engine;
using Norvi.shared.models;
using Norvi.Tests.Hosting;
using static Norvi.Tests.Accounts.AccountRun;

namespace Norvi.Tests.Accounts;

/// <summary>What each answer of the service leads to: which dialog, which page after it, and a form that works again.</summary>
[Collection(ApplicationTests.Name)]
public sealed class ReplyCodeTests
{
    /// <summary>
    /// Ends the text of dialogs that offer the support link. It is part of the expectation, as
    /// Expect tells dialogs with and without it apart.
    /// </summary>
    private const string Support = " | Visit support page";
    private const string Welcome = "Welcome | Welcome back, Ada";
    /// <summary>
    /// Only a beginning, like the other texts here, since Expect compares no further than the given
    /// words.
    /// </summary>
    private const string Invalid = "Invalid Login Details";
    private const string ServerError = "Login Error | Server Error" + Support;
    private const string NoNetwork = "Login Error | Network unavailable" + Support;
    private const string NoProfile = "Login Error | Failed to read user profile" + Support;
    private const string LoggedOut = "Login Error | You have been logged out";
    private const string Profile = "userProfile/read_user_profile";

    /// <summary>
    /// Code 1 also signs in, but asks for a confirmed email first. A 500 and a -1 both count as a
    /// missing network here.
    /// </summary>
    [Theory]
    [InlineData(0, Welcome, "Home")]
    [InlineData(1, "User Profile | Please confirm your email", "Home")]
    [InlineData(2, Invalid, "LoginEmail")]
    [InlineData(3, "Login Error | Invalid Login Details", "LoginEmail")]
    [InlineData(4, Invalid, "LoginEmail")]
    [InlineData(5, ServerError, "LoginEmail")]
    [InlineData(7, ServerError, "LoginEmail")]
    [InlineData(500, NoNetwork, "LoginEmail")]
    [InlineData(-1, NoNetwork, "LoginEmail")]
    public void Sign_in(int code, string? dialog, string place)
    {
        using var run = SignInWith(run => run.Answer("user/authenticate_user", code));
        Expect(run, dialog, place);
        // Single also proves that a failed sign-in is not repeated by itself.
        Assert.Equal(Password, (string?)Assert.Single(run.Sent("user/authenticate_user"))["Password"]);
        Assert.Equal(place == "Home", UserDataManager.HasLocalProfile);
        // After a refusal the email stays and the password is emptied, unlike in the tests below,
        // where the sign-in itself had succeeded.
        if (place != "Home") ExpectForm(run, Email, "");
    }

    /// <summary>
    /// The service accepts the sign-in here, and the step after it fails. A 500 for the profile
    /// shows the general error, not the missing network that the same code gives at the sign-in.
    /// </summary>
    [Theory]
    [InlineData(Profile, 1, NoProfile)]
    [InlineData(Profile, 3, "Login Error | Invalid Login Details")]
    [InlineData(Profile, 4, LoggedOut)]
    [InlineData(Profile, 5, NoProfile)]
    [InlineData(Profile, 6, NoProfile)]
    [InlineData(Profile, 500, "Error | Sorry, the application encountered an error.")]
    [InlineData(Profile, -1, NoNetwork)]
    [InlineData("topic/get_core_data_and_topics", -1, NoNetwork)]
    public void Profile_and_catalogue_after_a_sign_in(string path, int code, string dialog)
    {
        using var run = SignInWith(run => run.Answer(path, code));
        Expect(run, dialog, "LoginEmail");
        ExpectForm(run, Email, Password);
        // Whoever plays now is a guest.
        Assert.Equal((false, SessionStateManager.SessionState.Inactive), (UserDataManager.HasLocalProfile, SessionStateManager.State));
        // The service already considers the learner signed in, so the application has to sign out
        // again, exactly once.
        Assert.Single(run.Sent("user/logout"));

        // The form still sends what it shows.
        run.App.Press(Key.Return);
        run.Settle();
        Assert.Equal([Email, Email], run.Sent("user/authenticate_user").Select(request => (string?)request["Email"]));
    }

    /// <summary>
    /// An empty list, code 2 and an unreadable reply do not stop the sign-in; the learner merely
    /// starts without those answers. Codes 3 and 4 show the logged-out text with the support link,
    /// which the same text lacks when the profile is refused with 4.
    /// </summary>
    [Theory]
    [InlineData("[]", Welcome, "Home")]
    [InlineData("""[{"ErrorCode":2}]""", Welcome, "Home")]
    [InlineData("nonsense", Welcome, "Home")]
    [InlineData("""[{"ErrorCode":1}]""", ServerError, "LoginEmail")]
    [InlineData("""[{"ErrorCode":3}]""", LoggedOut + Support, "LoginEmail")]
    [InlineData("""[{"ErrorCode":4}]""", LoggedOut + Support, "LoginEmail")]
    [InlineData("""[{"ErrorCode":5}]""", ServerError, "LoginEmail")]
    [InlineData("""[{"ErrorCode":7}]""", ServerError, "LoginEmail")]
    public void Answers_after_a_sign_in(string reply, string dialog, string place)
    {
        using var run = SignInWith(run => run.Service.Answers["userAnswers/read_user_answers_all"] = () => WebAnswer.Json(reply));
        Expect(run, dialog, place);
        Assert.Equal(place == "Home", UserDataManager.HasLocalProfile);
        if (place != "Home") ExpectForm(run, Email, Password);
    }

    [Fact]
    public void A_learner_of_another_language_is_refused_in_that_of_the_form()
    {
        using var run = SignInWith(run =>
        {
            // The text added to the reply begins with a comma because it continues the fields of
            // the JSON object.
            run.Service.Answers[Profile] = () => Reply(0, more: $""","LanguageEnum":{(int)Language.French}""");
            run.Service.Answers["userAnswers/read_user_answers_all"] = () => WebAnswer.Json("""[{"ErrorCode":3}]""");
        });
        Expect(run, LoggedOut + Support, "LoginEmail");
        // The French profile had been read before the refusal, yet the interface must be in the
        // form's language afterwards.
        Assert.Equal(Language.British_English, GUILang.CurrentLanguage);
    }

    /// <summary>
    /// The last value is the email left in the form: null skips the check because another page is
    /// shown, an empty text means it was cleared. Codes 2 and 5 clear it, while 9 and a missing
    /// connection keep it. If only the profile fails, the account exists already, so the learner
    /// still gets home, greeted without a name.
    /// </summary>
    [Theory]
    [InlineData("user/create_user", 0, "Welcome | Thanks for signing up to Norvi, Ada", "Home", null)]
    [InlineData("user/create_user", 2, "Registration Error | There's already a Norvi account", "RegisterEmail", "")]
    [InlineData("user/create_user", 5, "Registration Error | Sorry, there has been an error", "RegisterEmail", "")]
    [InlineData("user/create_user", 8, "Registration Error | Your account is already associated", "RegisterSignUpChoices", null)]
    [InlineData("user/create_user", 9, "Registration Error | Invalid Email Address" + Support, "RegisterEmail", Email)]
    [InlineData("user/create_user", -1, "Registration Error | Sorry, the application is unable to connect", "RegisterEmail", Email)]
    [InlineData(Profile, -1, "Welcome | Thanks for signing up to Norvi!", "Home", null)]
    [InlineData("topic/get_core_data_and_topics", -1, "Registration Error | Sorry, the application is unable to connect", "RegisterEmail", Email)]
    public void Sign_up(string path, int code, string dialog, string place, string? emailAfterwards)
    {
        using var run = new AccountRun();
        run.Answer(path, code);
        run.OpenSignUp();
        run.Press("signUpEmailButton");
        run.SignUp();
        run.UntilDialogOrHome();
        Expect(run, dialog, place);
        var request = Assert.Single(run.Sent("user/create_user"));
        Assert.Equal(("Ada", Email, Password), ((string?)request["FirstName"], (string?)request["Email"], (string?)request["Password"]));
        if (emailAfterwards is null) return;
        // The first name and the password survive every failure that returns to this form, even
        // when the email is cleared.
        Assert.Equal(
            ("Ada", emailAfterwards, Password),
            (run.App.Field("firstNameField").Text, run.App.Field("emEmailInputField").Text, run.App.Field("passwordField").Text));
        Assert.True(run.IsUsable("submitCreateUserButton") && run.IsUsable("passwordField"));
    }

    /// <summary>
    /// Success shows no dialog but a page of its own. Of the failures only code 5 keeps the
    /// address, so that sending can be tried again at once.
    /// </summary>
    [Theory]
    [InlineData(0, null, null)]
    [InlineData(1, "Forgotten Password | Invalid Email Address", "")]
    [InlineData(2, "Forgotten Password | Invalid Email Address", "")]
    [InlineData(3, "Forgotten Password | Server Error" + Support, "")]
    [InlineData(4, "Forgotten Password | Server Error" + Support, "")]
    [InlineData(5, "Forgotten Password | There was an error when attempting to send", Email)]
    [InlineData(-1, "Forgotten Password | Network unavailable" + Support, "")]
    public void Password_reset(int code, string? dialog, string? emailAfterwards)
    {
        using var run = new AccountRun();
        run.Answer("user/initiate_reset_password", code);
        run.OpenSignIn();
        run.Press("goToEmailLoginButton", "forgottenPasswordButton");
        // The button depends on the field: it is unusable while the field is empty, which is also
        // why it must be unusable again after a failure that clears the address.
        Assert.False(run.IsUsable("resetPasswordButton"));
        run.App.Fill("emailInputField", Email);
        run.Press("resetPasswordButton");
        Expect(run, dialog, code == 0 ? "LoginForgotPasswordSent" : "LoginForgotPassword");
        if (code == 0)
        {
            run.Press("forgotPasswordOkButton");
            // The way back leads to the sign-in form, which has taken over the address.
            ExpectForm(run, Email, "");
            return;
        }
        Assert.Equal((emailAfterwards, emailAfterwards == Email), (run.App.Field("emailInputField").Text, run.IsUsable("resetPasswordButton")));
    }

    /// <summary>
    /// Code 6 leads home too, but without a profile, so the learner goes on as a guest. Code 5
    /// opens the registration without any dialog.
    /// </summary>
    [Theory]
    [InlineData(0, Welcome, "Home")]
    [InlineData(1, "Welcome | Thanks for signing up", "Home")]
    [InlineData(7, "Account Connected", "Home")]
    [InlineData(2, ServerError, "LoginChoices")]
    [InlineData(3, Invalid, "LoginChoices")]
    [InlineData(9, ServerError, "LoginChoices")]
    [InlineData(5, null, "RegisterEmail")]
    [InlineData(6, "Email in use | If you want to connect", "Home")]
    [InlineData(8, "Connect failed | This Facebook profile", "LoginChoices")]
    [InlineData(-1, NoNetwork, "LoginChoices")]
    public void Outside_login(int code, string? dialog, string place)
    {
        using var run = new AccountRun();
        run.Answer("user/authenticate_external", code);
        run.OpenSignIn();
        run.OpenPage("facebookLoginButton");
        run.ComeBack("norvione://?access_token=tell-nobody");
        Expect(run, dialog, place);
        // The token from the link travels in the Password field of the request, and below it must
        // not turn up in the log.
        Assert.Equal("tell-nobody", (string?)Assert.Single(run.Sent("user/authenticate_external"))["Password"]);
        Assert.Equal(code is 0 or 1 or 7, UserDataManager.HasLocalProfile);
        if (place == "LoginChoices") Assert.True(run.IsUsable("facebookLoginButton") && run.IsUsable("goToEmailLoginButton"));
        Assert.DoesNotContain(run.App.Entries.ToArray(), entry => entry.Message.Contains("tell-nobody"));
    }

    /// <summary>
    /// Not every failure returns to the screen where the learner began: code 4 and an unreadable
    /// profile end at the sign-in choices, 8 and a missing network at the sign-up choices.
    /// </summary>
    [Theory]
    [InlineData("user/authenticate_external", 4, ServerError, "LoginChoices")]
    [InlineData("user/authenticate_external", 8, "Connect failed", "RegisterSignUpChoices")]
    [InlineData("user/authenticate_external", -1, NoNetwork, "RegisterSignUpChoices")]
    [InlineData(Profile, 5, NoProfile, "LoginChoices")]
    public void Outside_login_that_the_sign_up_screen_has_begun(string path, int code, string dialog, string place)
    {
        using var run = new AccountRun();
        run.Answer(path, code);
        run.OpenSignUp();
        run.OpenPage("appleSignUpButton");
        run.ComeBack("norvione://?id_token=a&code=b");
        Expect(run, dialog, place);
        // The same party has a button of another name on each screen, so the place decides which
        // one must work again.
        Assert.True(run.IsUsable(place == "LoginChoices" ? "appleLoginButton" : "appleSignUpButton"));
    }

    /// <summary>
    /// Here the form takes a reader's name in place of an email. Code 3 keeps it and 6 clears it,
    /// and the password is emptied in all three cases. Even code 0 can end without a profile, as
    /// the last case shows.
    /// </summary>
    [Theory]
    [InlineData(3, "", Invalid, "reader1")]
    [InlineData(6, "", "Registration Error | Email is already in use", "")]
    [InlineData(0, ",\"ExpiryTime\":\"2026-01-01T00:00:00Z\"", NoNetwork, "reader1")]
    public void An_institutions_own_form(int code, string more, string dialog, string nameAfterwards)
    {
        using var run = new AccountRun(service => service.Answers["user/authenticate_external"] = () => Reply(code, more: more));
        run.OpenSignIn();
        run.Press("shibbolethLoginButton", "provider-0");
        run.SignIn("reader1", "1234");
        Expect(run, dialog, "LoginEmail");
        ExpectForm(run, nameAfterwards, "");
        Assert.False(UserDataManager.HasLocalProfile);
    }

    private static AccountRun SignInWith(Action<AccountRun> prepare)
    {
        var run = new AccountRun();
        // Before the first press, so that the answer is in place when the request leaves.
        prepare(run);
        run.OpenSignIn();
        run.Press("goToEmailLoginButton");
        run.SignIn();
        return run;
    }

    /// <param name="dialog">How it begins. With the support link it must have that; without, not right after its end.</param>
    private static void Expect(AccountRun run, string? dialog, string place)
    {
        if (dialog is null)
        {
            Assert.Null(Dialog);
        }
        else
        {
            Assert.StartsWith(dialog, Dialog, StringComparison.OrdinalIgnoreCase);
            // StartsWith alone would accept an unexpected support link: with LoggedOut expected,
            // the same text plus the link begins alike and is caught only here.
            Assert.NotEqual(dialog + Support, Dialog, StringComparer.OrdinalIgnoreCase);
            // The question about the unconfirmed email is declined, so that the application stays
            // on the page to be checked.
            run.Dismiss(dialog.StartsWith("User Profile") ? "Cancel" : "OK");
        }
        // Checked after the dismissal, so a second dialog behind the first fails as well.
        Assert.Equal((place, null), (Place, Dialog));
    }

    private static void ExpectForm(AccountRun run, string email, string password)
    {
        Assert.IsType<LoginActivity>(ActivityManager.CurrentActivity);
        Assert.Equal((email, password), (run.App.Field("emailInputField").Text, run.App.Field("passwordInputField").Text));
        // The button must be usable even when the password was emptied, unlike the one for the
        // password reset.
        Assert.True(run.IsUsable("emailLoginSubmitButton"));
    }
}
