/*
 * Runs the app on several device folders in turn against one running service and checks which
 * profile values each device shows afterwards. Nearly every step goes through Use, which sets the
 * clocks, starts the app on a folder, hands it to the step, lets time pass and closes it again.
 * The devices therefore meet only through the service, and the hours given to the steps must rise.
 * SignUp, SignIn, Speak and Play work on the app that is running, so they belong inside a step.
 */
using Norvi.api;
using Norvi.app.activities.browse;
using Norvi.app.activities.login;
using Norvi.app.events;
using Norvi.app.events.browse;
using Norvi.app.events.userpreferences;
using Norvi.app.ui.localization;
using Norvi.app.user;
using Norvi.Engine;
using Norvi.Service.Hosting;
using Norvi.shared.models;
using Norvi.Tests.Hosting;
using Norvi.Tests.Service;
using Norvi.util.eventsystem;

namespace Norvi.Tests.Progress;

/// <summary>Name and language of a learner with two devices, and the real service between them. Hours count from the first start.</summary>
[Collection(ApplicationTests.Name)]
public sealed class ProfileOnTwoDevicesTests : IAsyncLifetime
{
    private const string Ada = "ada@example.com";
    private const string Ben = "ben@example.com";

    private static readonly DateTime Begin = new(2026, 3, 1, 0, 0, 0, DateTimeKind.Utc);
    /// <summary>
    /// Scripted for a single service call by the story that needs it; Use clears the script when
    /// its step ends.
    /// </summary>
    private static readonly ScriptedReply Unreachable = new() { Status = 503 };

    private readonly TemporaryFolder laptop = new();
    private readonly TemporaryFolder desktop = new();
    private RunningService service = null!;

    /// <summary>How far the laptop's clock is ahead.</summary>
    private int hoursAhead;

    /// <summary>
    /// Crosses six stories with three clock errors, which gives 18 cases. The names must match the
    /// case labels in the test letter by letter: one that matches none runs the default branch, the
    /// story of the guest.
    /// </summary>
    public static MatrixTheoryData<string, int> Stories => new(
        [
            "a change without a network",
            "two settings, one without a network",
            "one setting, last on the desktop",
            "one setting, last on the laptop",
            "a game on a laptop that was left open",
            "a guest and another learner at the laptop",
        ],
        [0, -3, 3]);

    public async ValueTask InitializeAsync() => service = await RunningService.Start(BareContent.Folder);

    public async ValueTask DisposeAsync()
    {
        await service.DisposeAsync();
        laptop.Dispose();
        desktop.Dispose();
    }

    [Theory]
    [MemberData(nameof(Stories))]
    public void Each_change_holds_everywhere_until_a_later_one(string story, int clockAhead)
    {
        // hoursAhead is still 0 here, so the account is made while both clocks agree. The laptop's
        // clock goes wrong only from its start at hour 2.
        Use(laptop, 0, app => SignUp(app, Ada));
        Use(desktop, 1, app => SignIn(app, Ada));
        hoursAhead = clockAhead;
        Use(laptop, 2, _ => { });
        // The expected end. A story assigns to these inside the call that should win, and passes a
        // plain value where the change should be overruled.
        var (name, language) = ("Ada", Language.British_English);
        switch (story)
        {
            case "a change without a network":
                Use(laptop, 3, _ => Speak(language = Language.French), isOnline: false);
                break;
            case "two settings, one without a network":
                Use(laptop, 3, _ => Speak(language = Language.French), isOnline: false);
                Use(desktop, 4, _ => UserDataManager.ChangeName(name = "Augusta", "King"));
                break;
            case "one setting, last on the desktop":
                // With the laptop 3 hours ahead, this change is made at 06:00 by its own clock and
                // the German one at 04:00. German must win all the same, so comparing the devices'
                // own times would not do.
                Use(laptop, 3, _ => Speak(Language.French), isOnline: false);
                Use(desktop, 4, _ => Speak(language = Language.German));
                break;
            case "one setting, last on the laptop":
                Use(desktop, 3, _ => Speak(Language.German));
                // The reverse case: 3 hours behind, the laptop reads 01:00 here and the desktop
                // read 03:00, yet French is the later change.
                Use(laptop, 4, _ => Speak(language = Language.French), isOnline: false);
                break;
            case "a game on a laptop that was left open":
                Use(desktop, 3, _ =>
                {
                    Speak(language = Language.German);
                    UserDataManager.ChangeName(name = "Augusta", "King");
                });
                // Since before three o'clock, so that its start has brought nothing new.
                service.Service.Script["user/authenticate_token"] = Unreachable;
                // The laptop saves its game while its profile may still hold the old name and
                // language. That save must not undo what the desktop changed an hour before.
                Use(laptop, 4, _ => Play());
                break;
            default:
                // Name and language keep their first values here: neither the guest's French nor
                // Ben's name may end up in Ada's profile.
                Use(laptop, 3, app =>
                {
                    UserDataManager.ClearLastLoggedIn(storeEmail: true);
                    Speak(Language.French);
                    Play();
                    SignUp(app, Ben);
                    UserDataManager.ChangeName("Benjamin", "");
                    app.Pass(1);
                    UserDataManager.ClearLastLoggedIn(storeEmail: true);
                    SignIn(app, Ada);
                });
                break;
        }

        using var third = new TemporaryFolder();
        // The laptop's first start with a network after the offline stories, and so its chance to
        // send what it kept. Only then can the desktop be expected to show it.
        Use(laptop, 6, _ => { });
        Use(desktop, 7, _ => AssertProfile());
        Use(laptop, 8, _ => AssertProfile());
        Use(third, 9, app =>
        {
            SignIn(app, Ada);
            AssertProfile();
        });

        // Compares the language twice, in the profile and in the user interface, because one could
        // change without the other.
        void AssertProfile()
        {
            var profile = UserDataManager.UserProfileData;
            Assert.Equal((name, language, language), (profile.FirstName, (Language)profile.LanguageEnum, GUILang.CurrentLanguage));
        }
    }

    /// <summary>
    /// One switch event leaves transliteration off, so it must have been on before. The desktop's
    /// guest still has it on, which shows that signing in again neither brings that value into
    /// Ada's account nor, as the laptop confirms at hour 2, sends it to the service.
    /// </summary>
    [Fact]
    public void A_guests_settings_go_along_into_a_new_account_but_not_into_an_older_one()
    {
        Use(laptop, 0, app =>
        {
            EventQueue.SendEvent(new TransliterationSwitchEvent());
            UserDataManager.SetUIFontSize(UserProfileData.FontSizeSetting.Large);
            SignUp(app, Ada);
        });
        Use(desktop, 1, app =>
        {
            SignIn(app, Ada);
            AssertSettings();
            UserDataManager.ClearLastLoggedIn(storeEmail: true);
            Assert.True(UserDataManager.UserProfileData.TransliterationOn);
            SignIn(app, Ada);
        });
        Use(laptop, 2, _ => AssertSettings());

        static void AssertSettings()
        {
            var profile = UserDataManager.UserProfileData;
            Assert.Equal((false, UserProfileData.FontSizeSetting.Large), (profile.TransliterationOn, profile.CurrentFontSizeSetting));
        }
    }

    [Fact]
    public void A_new_password_leads_the_other_device_to_the_sign_in_page()
    {
        Use(laptop, 0, app => SignUp(app, Ada));
        Use(desktop, 1, app => SignIn(app, Ada));
        Use(laptop, 2, app =>
        {
            var session = UserDataManager.GetToken();
            UserAccount.ChangePassword("secret pass", "another pass", session);
            // The token changes once the new password is accepted. Closing the app earlier could
            // leave the desktop's session valid.
            app.Until(() => UserDataManager.GetToken() != session);
        });
        // Started without Use, which waits for the browse page and would not find it here.
        using var app = new TestApp(desktop.Path, online: true);
        app.UntilShown<LoginActivity>();
        app.Settle();
        Assert.Equal((false, Ada), (UserDataManager.HasLocalProfile, app.Field("emailInputField").Text));
    }

    private static void Speak(Language language)
    {
        GUILang.LoadLanguage(language);
        EventQueue.SendEvent(new SourceLanguageChangedEvent(language));
    }

    /// <summary>
    /// Changes the profile without touching name or language. Italian is expected by no story, so
    /// it would show up if the language of a game were taken for the learner's own.
    /// </summary>
    private static void Play()
    {
        EventQueue.SendEvent(new LastPlayedTopicUpdatedEvent(Language.Italian, "animals", "", eActivityType.va, "", false, Guid.Empty));
        UserDataManager.SaveTempLastPlayedTopic();
    }

    /// <summary>
    /// Ben is signed up under the first name Ada too, and gets his own name only afterwards.
    /// </summary>
    private static void SignUp(TestApp app, string email)
    {
        UserAccount.CreateUser("Ada", email, "secret pass", GUILang.CurrentLanguage, verified: false);
        AwaitProfile(app);
    }

    private static void SignIn(TestApp app, string email)
    {
        UserAccount.AuthenticateUser(email, "secret pass");
        AwaitProfile(app);
    }

    /// <summary>
    /// The order matters: the token handed to LoadProfile belongs to the learner only once the
    /// local profile exists, and the loaded profile may bring another language, which must be ready
    /// before a step goes on.
    /// </summary>
    private static void AwaitProfile(TestApp app)
    {
        app.Until(() => UserDataManager.HasLocalProfile);
        app.Await(UserProfile.LoadProfile(UserDataManager.GetToken()));
        app.Until(() => GUILang.Ready);
    }

    private void Use(TemporaryFolder device, int hour, Action<TestApp> use, bool isOnline = true)
    {
        var ahead = device == laptop ? hoursAhead : 0;
        service.Service.SetUp(device["service.json"]);
        using var app = new TestApp(device.Path, online: isOnline, beforeStart: () =>
        {
            // The device's clock includes the error and the service's clock takes it off again. At
            // hour 4 with 3 hours ahead, the laptop reads 07:00 and the service 04:00.
            Clock.UseVirtual(Begin.AddHours(hour + ahead));
            service.Clock.Follows = () => Clock.UtcNow.AddHours(-ahead);
        });
        app.UntilShown<BrowseActivity>();
        use(app);
        app.Pass(1);
        app.Close();
        service.Service.Script.Clear();
    }
}
