/*
 * Drives the settings screens through a TestApp against a service that runs for one test, and
 * checks the page, the dialog, the typed text, the stored profile and the lines that the service
 * logs. The usual path is Start, which opens the application on a device's folder, then SignUp,
 * which ends on the settings, Prepare, which fills the form of a call, and Submit. Answer scripts
 * a reply beforehand where the service's own is not wanted. The helpers work on the application
 * that Start made last, so Start must come before them. Separate folders act as separate devices
 * with one service.
 */
using Norvi.api;
using Norvi.app.activities;
using Norvi.app.activities.browse;
using Norvi.app.activities.settings;
using Norvi.app.events;
using Norvi.app.events.login;
using Norvi.app.events.register;
using Norvi.app.events.userpreferences;
using Norvi.app.topics;
using Norvi.app.ui;
using Norvi.app.ui.localization;
using Norvi.app.user;
using Norvi.Engine;
using Norvi.Service.Hosting;
using Norvi.shared.core;
using Norvi.shared.models;
using Norvi.Tests.Hosting;
using Norvi.Tests.Progress;
using Norvi.Tests.Service;
using Norvi.util.eventsystem;
using static Norvi.app.activities.ActivityPage;
using static Norvi.app.events.settings.SettingsActivityButtonEvent;
using static Norvi.Tests.Settings.SettingsUse;

namespace Norvi.Tests.Settings;

/// <summary>Ada changes her account on the settings screen, and the local service answers.</summary>
[Collection(ApplicationTests.Name)]
public sealed class AccountChangeTests : IAsyncLifetime
{
    private const string Email = "ada@example.com";
    private const string NewEmail = "lovelace@example.com";
    private const string Password = "secret pass";
    /// <summary>
    /// A letter outside ASCII, a no-break space, a space at the end and a length of more than 100
    /// characters must all survive, since the restart test signs in with this text after changing
    /// to it.
    /// </summary>
    private const string NewPassword = "n\u0254uveau\u00a0mot that somebody pastes who has a manager of passwords make them, or who likes whole sentences best ";
    private const string Code = "123456";

    private const string Name = "userProfile/save_user_profile";
    private const string Address = "user/change_user_email";
    private const string Secret = "user/change_password";
    private const string Letter = "user/resend_user_verification_email";
    private const string Connections = "blackboard/get_connections";
    private const string Connect = "blackboard/connect_user";
    private const string Convert = "user/transition_saml_account";

    /// <summary>In place of a code: the connection ends without a reply.</summary>
    private const int Lost = -1;
    /// <summary>
    /// A code for which the cases expect a general text, such as "Error updating settings", and not
    /// one about a particular cause.
    /// </summary>
    private const int Unlisted = 77;

    /// <summary>
    /// The test framework makes a new instance of the class for each case, so this folder starts
    /// without anything from another case.
    /// </summary>
    private readonly TemporaryFolder laptop = new();
    private RunningService service = null!;
    private TestApp app = null!;

    public async ValueTask InitializeAsync() => service = await RunningService.Start(BareContent.Folder);

    /// <summary>
    /// Each test disposes its own application before this runs, so nothing is using the service or
    /// the folder any more.
    /// </summary>
    public async ValueTask DisposeAsync()
    {
        await service.DisposeAsync();
        laptop.Dispose();
    }

    /// <param name="code">Null leaves the answer to the service.</param>
    /// <param name="dialog">Part of what it says; null for none.</param>
    [Theory]
    [InlineData(Name, null, ePage.SettingsEditDetails, null)]
    [InlineData(Name, 4, ePage.SettingsEditDetails, "You need to be logged in")]
    [InlineData(Name, Unlisted, ePage.SettingsEditDetails, "Error updating settings")]
    [InlineData(Name, Lost, ePage.SettingsEditDetails, "Error updating profile")]
    [InlineData(Address, null, ePage.SettingsEditDetails, null)]
    [InlineData(Address, 2, ePage.SettingsEditEmail, "Email is already in use")]
    [InlineData(Address, 3, ePage.SettingsEditEmail, "Invalid Email Address")]
    [InlineData(Address, Lost, ePage.SettingsEditEmail, "process your request")]
    [InlineData(Secret, null, ePage.SettingsEditDetails, null)]
    [InlineData(Secret, 2, ePage.SettingsEditPassword, "You need to be logged in")]
    [InlineData(Secret, 3, ePage.SettingsEditPassword, "Invalid Login Details")]
    [InlineData(Secret, 4, ePage.SettingsEditPassword, null)]
    [InlineData(Secret, Unlisted, ePage.SettingsEditPassword, "process your request")]
    [InlineData(Secret, Lost, ePage.SettingsEditPassword, "unable to connect")]
    [InlineData(Letter, 0, ePage.SettingsEditDetails, $"has been sent to : {Email}")]
    [InlineData(Letter, null, ePage.SettingsEditDetails, "Please wait")]
    [InlineData(Letter, Lost, ePage.SettingsEditDetails, "process your request")]
    [InlineData(Connections, Lost, ePage.SettingsMain, "Network unavailable")]
    [InlineData(Connect, null, ePage.SettingsConnectBbSuccess, null)]
    [InlineData(Connect, 2, ePage.SettingsConnectBbAccount, null, "Invalid Blackboard Connect code")]
    [InlineData(Connect, Lost, ePage.SettingsConnectBbAccount, null, "Network unavailable")]
    [InlineData(Convert, 1, ePage.SettingsConvertShibbolethAccount, "Server Error")]
    [InlineData(Convert, Lost, ePage.SettingsConvertShibbolethAccount, "unable to connect")]
    public void Every_answer_leads_to_its_page_and_dialog(string call, int? code, ePage page, string? dialog, string? line = null)
    {
        using var running = Start(laptop);
        SignUp();
        var submit = Prepare(call);
        // Read before the submit, as the state to compare with: a refusal must leave the learner
        // on this page with this text.
        var (form, typed) = (ShownPage, Typed());
        Answer(call, code);
        Submit(submit);

        Assert.Equal(page, ShownPage);
        Assert.Equal(dialog is not null, ModalManager.IsDisplayingModal);
        // An empty text is contained in any other, so with null for the dialog the line above does
        // the checking alone.
        Assert.Contains(dialog ?? "", Dialog);
        Assert.True(app.Sees(line ?? ""));
        Assert.False(LayoutManager.CoreLayout!.IsLoading);
        // Code 2 for a new address, for example, stays on SettingsEditEmail: the address must
        // still be in its box and the button ready for another try. A saved name ends on the page
        // it came from too, so it is held to the same rule.
        if (page == form) Assert.Equal(typed, Typed());
        if (page == form && submit is not null) Assert.True(app.CanPress(submit));
        // The token is read here, after the sign-up, because it does not exist earlier. None of
        // these texts may turn up in what the application logs.
        string[] secrets = [Password, NewPassword, Code, UserDataManager.GetToken().ToString()];
        Assert.DoesNotContain(app.Entries, entry => secrets.Any(entry.Message.Contains));
    }

    /// <summary>
    /// The answer arrives after the learner has gone back, and must not pull the screen on to the
    /// page that follows a success.
    /// </summary>
    [Theory]
    [InlineData(Address, ePage.SettingsEditDetails)]
    [InlineData(Secret, ePage.SettingsEditDetails)]
    [InlineData(Connect, ePage.SettingsMain)]
    public void An_answer_to_a_form_that_was_left_leaves_the_page_alone(string call, ePage page)
    {
        using var running = Start(laptop);
        SignUp();
        // Submit would not do here: the tests that use it find the answer's page straight
        // afterwards. The button is pressed directly, so that GoBack comes before Settle gives the
        // answer time to arrive.
        app[Prepare(call)!].Get<Button>()!.OnSubmit();
        Screen.GoBack();
        app.Settle();
        // Without this the test would also pass if the call had never been sent or had failed.
        Assert.Contains(service.Lines.ToArray(), line => line.Contains($"{call} 200"));
        // The page stays, but its content may change: the details page must show the new address
        // after the change of address, and must not after the change of password.
        Assert.Equal((page, call == Address), (ShownPage, app.Sees(NewEmail)));
    }

    [Fact]
    public void After_a_failed_list_of_connections_the_screen_is_on_its_main_page_again()
    {
        using var running = Start(laptop);
        SignUp();
        Answer(Connections, Lost);
        app.Use(eButtonID.ConnectBbAccount);
        // The first button closes the dialog. A single step back must then leave the settings; if
        // the screen still believed itself on the page for connecting, that step would only lead
        // to the main page.
        app.Use("m_ButtonA", "m_BackButton");
        app.UntilShown<BrowseActivity>(withinSeconds: 1);
    }

    [Fact]
    public void A_code_connects_its_institution()
    {
        using var running = Start(laptop);
        SignUp();
        app.Use(eButtonID.ConnectBbAccount);
        // An untouched empty box blocks the button without a complaint; the message is due only
        // after something was typed and removed again.
        Assert.Equal((false, false), (app.CanPress("connectBbSubmitButton"), app.Shows("connectedInstitutionsTitle")));
        app.Fill("connectBbCode", "1");
        app.Fill("connectBbCode", "");
        Assert.Equal((false, true), (app.CanPress("connectBbSubmitButton"), app.Shows("connectBbErrorMessage")));

        // The code is expected to be accepted although letters and spaces stand between its
        // digits.
        app.Fill("connectBbCode", "123 abc 456");
        app.Use("connectBbSubmitButton", "connectBbSuccessContinueButton");
        app.Use(eButtonID.ConnectBbAccount);
        Assert.True(app.Sees("Example University"));
    }

    [Fact]
    public void Name_address_and_password_hold_after_a_restart_and_on_another_device()
    {
        // The desktop signs up and is closed, the laptop then makes the changes. So the desktop's
        // folder holds the old name and address until it hears from the service.
        using var desktop = new TemporaryFolder();
        using (Start(desktop)) SignUp();
        using (Start(laptop))
        {
            Assert.True(SignIn(Email, Password));
            app.OpenSettings();
            Submit(Prepare(Name));
            app.Use("m_BackButton");
            // The screen is left before the answer comes.
            app[Prepare(Address)!].Get<Button>()!.OnSubmit();
            ToolBarDestinations.OpenHome!();
            // The form is gone, so the stored profile is the only place left to wait for the
            // answer.
            app.Until(() => UserDataManager.UserProfileData.Email == NewEmail);
        }

        // With the profile and the token out of reach, the laptop can show the changes only from
        // its own folder.
        Answer("userProfile/read_user_profile", Lost);
        Answer(StoredLearner.TokenCall, Lost);
        ExpectChanges(laptop);
        // The desktop has to read the changes from the service, so the connection must work again
        // before its turn.
        service.Service.Script.Clear();
        ExpectChanges(desktop);

        using (Start(laptop))
        {
            app.OpenSettings();
            Submit(Prepare(Secret));
            app.Use("m_BackButton", "signOutButton");
            app.UntilShown<BrowseActivity>();
            // The order matters: SignIn reports whether anybody is signed in afterwards, so the
            // old password has to be tried while nobody is. It must fail, and the new one must
            // then succeed.
            Assert.Equal((false, true), (SignIn(NewEmail, Password), SignIn(NewEmail, NewPassword)));
        }

        void ExpectChanges(TemporaryFolder device)
        {
            using var running = Start(device);
            app.OpenSettings();
            app.Use("editAccountDetailsButton");
            // The tags must come back as plain characters, neither removed nor taken for
            // formatting.
            Assert.Equal(["Augusta", "<b>King</b>"], Typed());
            Assert.True(app.Sees(NewEmail));
        }
    }

    [Fact]
    public void A_name_is_not_sent_over_a_profile_that_was_never_read()
    {
        // Scripted before the sign-up, because Enter already asks for the profile there.
        Answer("userProfile/read_user_profile", Lost);
        using var running = Start(laptop);
        SignUp();
        Submit(Prepare(Name));
        Assert.Contains("Error updating profile", Dialog);
        Assert.True(app.CanPress("confirmDetailsButton"));
        // The dialog alone would not show whether the name went out; the service's log does.
        Assert.DoesNotContain(service.Lines.ToArray(), line => line.Contains(Name));
    }

    [Fact]
    public void A_new_address_does_not_reach_whoever_is_there_after_a_sign_out()
    {
        using var running = Start(laptop);
        SignUp();
        // Called without a form and without waiting, so that the sign-out and the other learner's
        // arrival both happen before Settle lets the answer through.
        UserAccount.ChangeEmail(UserDataManager.GetToken(), NewEmail);
        UserDataManager.ClearLastLoggedIn(storeEmail: false);
        LearnerFiles.SignIn(LearnerFiles.Anna);
        app.Settle();
        // The change did succeed for Ada, so the check below is about where its answer went.
        Assert.Contains(service.Lines.ToArray(), line => line.Contains($"{Address} 200"));
        Assert.NotEqual(NewEmail, UserDataManager.UserProfileData.Email);
    }

    [Theory]
    [InlineData(null)]
    [InlineData(2)]
    [InlineData(Lost)]
    public void Every_answer_to_a_sign_out_leads_home_as_a_guest(int? code)
    {
        using var running = Start(laptop);
        SignUp();
        // The interface is in Arabic before the sign-out, so the English words looked for
        // afterwards show that the guest does not inherit that language.
        GUILang.LoadLanguage(Language.Arabic);
        EventQueue.SendEvent(new SourceLanguageChangedEvent(Language.Arabic));
        app.Until(() => GUILang.Ready);
        app.Settle();
        Answer("user/logout", code);
        app.Use("signOutButton");
        app.UntilShown<BrowseActivity>(withinSeconds: 5);
        Assert.True(app.Sees("Browse All Languages"));
        // The address outlasts this sign-out while the profile is gone; after the conversion of an
        // account it is expected to be empty.
        Assert.Equal((false, Email, ""), (UserDataManager.HasLocalProfile, UserDataManager.UserProfileData.Email, Dialog));
    }

    /// <summary>While a silent service is being sent what waits.</summary>
    [Theory]
    [InlineData("leaves the screen")]
    [InlineData("closes the window")]
    public void Who_signs_out_and_does_not_wait_is_signed_out_at_once(string deed)
    {
        using (Start(laptop))
        {
            SignUp();
            // The failure comes only after 30 seconds, far beyond the one second that passes
            // below, so the sign-out is still waiting when the learner acts.
            HttpTransfer.Web = new ScriptedWeb { Script = _ => WebAnswer.NoConnection with { AfterSeconds = 30 } };
            UserDataManager.ToggleUISounds();
            app.Click("signOutButton");
            app.Pass(1);
            // Makes sure that the sign-out is really pending; otherwise the rest would prove
            // nothing about leaving early.
            Assert.True(UserDataManager.HasLocalProfile && LayoutManager.IsLoading);
            if (deed == "leaves the screen")
            {
                // As a link does.
                ToolBarDestinations.OpenHome!();
                app.UntilShown<BrowseActivity>(withinSeconds: 1);
                Assert.False(UserDataManager.HasLocalProfile);
            }
            app.Close();
        }
        // A new start on the same folder shows that the sign-out was stored and did not only
        // happen in memory. For the case that closes the window this is the only check of it.
        using (Start(laptop))
        {
            app.UntilShown<BrowseActivity>();
            Assert.False(UserDataManager.HasLocalProfile);
        }
    }

    [Fact]
    public void A_converted_account_is_signed_out_once_the_learner_has_read_of_it()
    {
        using var running = Start(laptop);
        SignUp();
        var submit = Prepare(Convert);
        // Overwrites the matching confirmation from Prepare. After the dialog is closed both boxes
        // must be empty, which is why the form is prepared a second time.
        app.Fill("convertShibbolethConfirmPassword", "another one");
        app.Use(submit!, "m_ButtonA");
        Assert.Equal(["", ""], Typed());

        Submit(Prepare(Convert));
        // The learner is still signed in while the dialog is open; its button is what sets off the
        // sign-out.
        Assert.True(Dialog.Contains("Account Converted") && UserDataManager.HasLocalProfile);
        app.Use("m_ButtonA");
        app.UntilShown<BrowseActivity>(withinSeconds: 5);
        Assert.Equal((false, ""), (UserDataManager.HasLocalProfile, UserDataManager.UserProfileData.Email));
    }

    [Theory]
    [InlineData("m_ButtonA", true, false)]
    [InlineData("m_ButtonA", false, true)]
    [InlineData("m_ButtonB", true, true)]
    public void Deleting_the_account_signs_out_only_when_its_page_has_opened(string answer, bool hasBrowser, bool staysSignedIn)
    {
        using var running = Start(laptop);
        SignUp();
        // A wrong address counts as a browser that did not open, so the first case also checks
        // where the button leads.
        OpenUrl.Opener = address => hasBrowser && address == new Uri(service.Address, "delete");
        app.Use("editAccountDetailsButton", "deleteAccountButton", answer);
        // Confirming with a browser signs out, confirming without one keeps the learner and shows
        // the error, and declining keeps the learner without an error.
        Assert.Equal((staysSignedIn, !hasBrowser), (UserDataManager.HasLocalProfile, Dialog.Contains("encountered an error")));
    }

    [Fact]
    public void Clearing_all_user_data_leaves_no_account_on_the_device()
    {
        using var running = Start(laptop);
        SignUp();
        Screen.ClearUserData();
        app.UntilShown<BrowseActivity>(withinSeconds: 5);
        Assert.False(UserDataManager.HasLocalProfile);
        // The whole path is searched, so a file with any name inside a folder called users counts
        // as well.
        Assert.DoesNotContain(Directory.GetFiles(laptop.Path, "*", SearchOption.AllDirectories), file => file.Contains("users"));
    }

    [Fact]
    public void The_words_on_the_about_page_stand_for_the_account()
    {
        using var running = Start(laptop);
        SignUp();
        app.Use("aboutButton");
        // What follows the label is a list of words parted by commas, and Seed must turn them back
        // into the learner's identifier.
        var words = app["textTop"].Get<Label>()!.Text.Split("User Profile: ")[1];
        Assert.Equal(UserDataManager.GetIdentifier(), Seed.GetGuid(words.Split(", ")));
    }

    [Fact]
    public void The_forms_say_what_is_wrong_and_send_nothing_until_it_is_right()
    {
        using var running = Start(laptop);
        SignUp();
        app.Use("editAccountDetailsButton", "changeEmailButton");
        // An unfinished address is not complained about while it is being typed, only once the
        // button is pressed, and a valid one takes the complaint away.
        app.Type("ada@");
        Assert.False(app.Shows("emailErrorMessage"));
        app.Use("confirmEmailButton");
        Assert.True(app.Shows("emailErrorMessage"));
        app.Fill("secondaryEmailInputField", NewEmail);
        Assert.False(app.Shows("emailErrorMessage"));

        app.Use("m_BackButton", "changePasswordButton");
        (string Field, string Text, string Wrong)[] steps =
        [
            ("newPasswordInputField", "12345", "current new"),
            ("currentPasswordInputField", "x", "new"),
            ("newPasswordInputField", "123456", ""),
            ("confirmNewPasswordInputField", "12345", "confirmNew"),
        ];
        // The steps build on one another. "12345" is too short and the current password is still
        // empty, so both are wrong; "x" settles the current one, "123456" the new one. The button
        // stays blocked even then, as the confirmation is empty, and "12345" there does not match
        // until the 6 is added.
        foreach (var (field, text, wrong) in steps)
        {
            app.Fill(field, text);
            app.Settle();
            Assert.Equal((wrong, false), (Wrong(), app.CanPress("confirmPasswordButton")));
        }
        // The keys are still where they were.
        app.Type("6");
        Assert.Equal(("", true), (Wrong(), app.CanPress("confirmPasswordButton")));

        // The form is now complete, but "x" is not Ada's password. Once the dialog about it is
        // closed, the three boxes are expected to be empty.
        app.Press(Key.Return);
        app.Settle();
        app.Use("m_ButtonA");
        Assert.Equal(["", "", ""], Typed());
        // The valid address was filled in but never confirmed, and the press on the button came
        // with "ada@", so no call may have been made.
        Assert.DoesNotContain(service.Lines.ToArray(), line => line.Contains(Address));

        // The array fixes the order of the names, which the expected texts such as "current new"
        // depend on.
        string Wrong() => string.Join(' ', ((string[])["current", "new", "confirmNew"]).Where(box => app.Shows($"{box}PasswordErrorMessage")));
    }

    [Fact]
    public void A_window_of_another_shape_keeps_each_form_as_it_was_filled()
    {
        using var running = Start(laptop);
        SignUp();
        foreach (var call in (string[])[Name, Address, Secret, Connect, Convert])
        {
            var submit = Prepare(call)!;
            var (page, typed, before) = (ShownPage, Typed(), app[submit]);
            // Width and height change places, so each pass turns the window the other way from the
            // one before.
            app.Resize((int)app.Host.PixelSize.Y, (int)app.Host.PixelSize.X);
            // Until the old button is gone, the checks could pass on the form from before the
            // change of shape.
            app.Until(() => !before.Alive);
            app.Settle();
            Assert.Equal((page, true), (ShownPage, app.CanPress(submit)));
            Assert.Equal(typed, Typed());
            while (ShownPage != ePage.SettingsMain) app.Use("m_BackButton");
        }
    }

    /// <summary>
    /// Gives the texts in the order in which the layout's fields are found, so two results can be
    /// compared only for the same form.
    /// </summary>
    private static string[] Typed() => [.. LayoutManager.CoreLayout!.Object.FindAll<InputField>().Select(field => field.Text)];

    private void Answer(string call, int? code)
    {
        // Null does not take back an earlier script. An entry stays, even over a restart of the
        // application, until it is replaced or the script is cleared.
        if (code is not null) service.Service.Script[call] = code == Lost ? new ScriptedReply { Drops = true } : new ScriptedReply { Code = code };
    }

    private TestApp Start(TemporaryFolder device)
    {
        // The settings of the service have to be in the device's folder before the application
        // starts on it.
        service.Service.SetUp(device["service.json"]);
        return app = new TestApp(device.Path, online: true);
    }

    /// <summary>Ends on the main page of the settings.</summary>
    private void SignUp()
    {
        Enter<RegisterResponseEvent>(() => UserAccount.CreateUser("Ada", Email, Password, Language.British_English, verified: false));
        app.OpenSettings();
    }

    private bool SignIn(string email, string password)
    {
        Enter<LoginResponseEvent>(() => UserAccount.AuthenticateUser(email, password));
        // Tells the state of the device and not the answer itself, so it means something only if
        // nobody was signed in before.
        return UserDataManager.HasLocalProfile;
    }

    private void Enter<TAnswer>(Action ask) where TAnswer : QueuedEvent
    {
        app.UntilShown<BrowseActivity>();
        // The waiting begins before the request, so that an answer that comes quickly is not
        // missed.
        using var answer = new WaitUntilNext<TAnswer>();
        ask();
        app.Await(answer.Task);
        var profile = UserProfile.LoadProfile(UserDataManager.GetToken());
        app.Await(TopicManager.LoadCoreData(forceReload: false));
        // Waits only for the end of the loading, whether it succeeded or not, since some tests let
        // the profile fail on purpose.
        app.Until(() => profile.IsCompleted);
    }

    /// <summary>Goes from the main page to the form of a call and fills it.</summary>
    /// <returns>The name of the button that makes the call; null where opening a page does.</returns>
    private string? Prepare(string call)
    {
        if (call is Name or Address or Secret or Letter) app.Use("editAccountDetailsButton");
        switch (call)
        {
            case Name:
                app.Fill("firstNameInputField", "Augusta");
                app.Fill("lastNameInputField", "<b>King</b>");
                return "confirmDetailsButton";
            case Address:
                app.Use("changeEmailButton");
                // Typed without choosing a box, so this also relies on the page putting the
                // keyboard into its first field.
                app.Type(NewEmail);
                return "confirmEmailButton";
            case Secret:
                app.Use("changePasswordButton");
                app.Type(Password);
                app.Fill("newPasswordInputField", NewPassword);
                app.Fill("confirmNewPasswordInputField", NewPassword);
                return "confirmPasswordButton";
            case Letter:
                return "resendVerificationEmailButton";
            case Connect:
                app.Use(eButtonID.ConnectBbAccount);
                app.Fill("connectBbCode", Code);
                return "connectBbSubmitButton";
            case Convert:
                app.Use(eButtonID.GoToConvertShibbolethAccount);
                app.Fill("convertShibbolethPassword", Password);
                app.Fill("convertShibbolethConfirmPassword", Password);
                return "convertShibbolethSubmitButton";
            default:
                // The list of connections is asked for by opening its page, so nothing is opened
                // here and Submit does it on getting null.
                return null;
        }
    }

    private void Submit(string? button)
    {
        if (button is null) app.Use(eButtonID.ConnectBbAccount);
        else app.Use(button);
    }
}
