using System.Text.Json.Nodes;
using Norvi.app.activities;
using Norvi.app.activities.browse;
using Norvi.app.activities.login;
using Norvi.app.activities.register;
using Norvi.app.ui;
using Norvi.Engine;
using Norvi.Tests.Hosting;
using Norvi.Tests.Progress;
using Norvi.util;

namespace Norvi.Tests.Accounts;

/// <summary>The whole application, and somebody at its account screens. The pages that it opens in the browser are only noted.</summary>
internal sealed class AccountRun : IDisposable
{
    public const string Email = "ada@example.com";
    public const string Password = "secret ɔ pass";

    public const string Providers = """
        {"Providers":[
          {"ProviderType":0,"EntityID":"https://university.example","Name":"Example University"},
          {"ProviderType":1,"EntityID":"https://library.example","Name":"Example Library"},
          {"ProviderType":0,"EntityID":"https://closed.example","Name":"Closed College","Disabled":true},
          {"ProviderType":2,"EntityID":"https://odd.example","Name":"Odd <b>School</b>","SignOnURL":"file:///etc/passwd"}]}
        """;

    /// <summary>With a service that lets Anna in, whichever way she comes, until a test gives it other answers.</summary>
    public AccountRun(Action<ScriptedService>? prepare = null, string? dataFolder = null, string? shipped = null)
    {
        Service = CreateService();
        prepare?.Invoke(Service);
        App = Watch(new TestApp(dataFolder, Service, shipped: shipped));
    }

    /// <param name="app">It ends with this run.</param>
    public AccountRun(TestApp app) => (Service, App) = (null!, Watch(app));

    public ScriptedService Service { get; }
    public TestApp App { get; }
    public List<Uri> OpenedPages { get; } = [];

    /// <summary>The open dialog's title and message, and whether it leads to the support page; or null.</summary>
    public static string? Dialog => LayoutManager.CoreLayout!.GetModal() is { } panel
        ? string.Join(" | ", panel.Object.FindAll<Label>().Select(label => label.Text).Where(text => text.Length > 0 && text != "OK"))
        : null;

    /// <summary>The present screen, with its page where it is one of the accounts.</summary>
    public static string Place => ActivityManager.CurrentLayout switch
    {
        LoginLayout login => login.CurrentPage.ToString(),
        RegisterLayout register => register.CurrentPage.ToString(),
        BrowseLayout => "Home",
        var other => other?.GetType().Name ?? "",
    };

    /// <summary>A reply with this code. It has a session too, which counts only with a success.</summary>
    public static WebAnswer Reply(int code, Guid? learner = null, string more = "") => WebAnswer.Json($$"""
        {"ErrorCode":{{code}},"Token":"{{LearnerFiles.TokenOf(learner ?? LearnerFiles.Anna)}}","Identifier":"{{learner ?? LearnerFiles.Anna}}",
         "ExpiryTime":"2027-01-02T03:04:05Z"{{more}}}
        """);

    /// <summary>Has the service answer with a code; -1 for no connection, 500 for that status.</summary>
    public void Answer(string path, int code) => Service.Answers[path] = () => code switch
    {
        -1 => WebAnswer.NoConnection,
        500 => WebAnswer.Json("", 500),
        _ => Reply(code),
    };

    /// <summary>The bodies of the calls to this path.</summary>
    public List<JsonNode> Sent(string path) =>
        [.. Service.Calls.Where(call => call.Address.AbsolutePath == $"/{path}").Select(call => JsonNode.Parse(call.Text)!)];

    public bool IsUsable(string name) => App[name].Find<Selectable>()!.Interactable;

    public void Settle() => App.Settle();

    public void Press(params string[] names)
    {
        foreach (var name in names)
        {
            App.Click(name);
            Settle();
        }
    }

    public void OpenSignIn() => Press("loginButton");

    public void OpenSignUp() => Press("signUpButton");

    public void SignIn(string name = Email, string password = Password)
    {
        App.Fill("emailInputField", name);
        App.Fill("passwordInputField", password);
        App.Press(Key.Return);
        Settle();
    }

    public void SignUp()
    {
        App.Fill("firstNameField", " Ada ");
        App.Fill("emEmailInputField", Email);
        if (App.Shows("passwordField")) App.Fill("passwordField", Password);
        App.Press(Key.Return);
    }

    public void UntilDialogOrHome()
    {
        App.Until(() => Dialog is not null || Place == "Home", what: "A dialog or the home screen");
        Settle();
    }

    /// <summary>Presses the dialog's button with this text.</summary>
    public void Dismiss(string button = "OK")
    {
        App.Click(LayoutManager.CoreLayout!.GetModal()!.Object.FindAll<Label>().Last(label => label.Text == button).Object);
        Settle();
    }

    /// <summary>Chooses an outside party, and waits for its page.</summary>
    public void OpenPage(string button)
    {
        App.Click(button);
        App.Until(() => WebViewPanel.Current is not null, what: "The page in the browser");
        App.Pass(.6);
    }

    public void ComeBack(string link)
    {
        App.Host.Send(new LinkForwarded(link));
        App.Frames(2);
        Settle();
    }

    public void PressContinue()
    {
        App.Click(WebViewPanel.Current!.Get<ModalPanel>()!.ButtonA.Object);
        Settle();
    }

    public void Dispose() => App.Dispose();

    private static ScriptedService CreateService() => new()
    {
        Settings =
        {
            [nameof(ServiceSettings.LIVE_SERVICES)] = "http://service.test",
            [nameof(ServiceSettings.AppleServiceId)] = "norvi",
            [nameof(ServiceSettings.FacebookAppId)] = "123",
        },
        Answers =
        {
            ["topic/get_core_data_and_topics"] = ScriptedService.ShippedCatalogue,
            ["connectionTest/test_connection"] = () => WebAnswer.Json("{}"),
            ["SamlLogin/Providers/True"] = () => WebAnswer.Json(Providers),
            ["SamlLogin/Identity"] = () => WebAnswer.Json("""{"IdentityProvider":"https://university.example","Name":"ada"}"""),
            ["user/authenticate_user"] = () => Reply(0),
            ["user/authenticate_saml"] = () => Reply(0),
            ["user/authenticate_external"] = () => Reply(0),
            ["user/create_user"] = () => Reply(0),
            ["user/logout"] = () => Reply(0),
            ["userProfile/read_user_profile"] = () => Reply(0, more: $$""","FirstName":"Ada","Email":"{{Email}}" """),
            ["userScores/read_user_scores"] = () => Reply(0),
            ["userAnswers/read_user_answers_all"] = () => WebAnswer.Json("[]"),
        },
    };

    private TestApp Watch(TestApp app)
    {
        OpenUrl.Opener = page =>
        {
            OpenedPages.Add(page);
            return true;
        };
        app.UntilShown<BrowseActivity>();
        app.Pass(1);
        return app;
    }
}
