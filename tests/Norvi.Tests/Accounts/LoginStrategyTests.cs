using Norvi.app.accounts;
using Norvi.app.activities.browse;
using Norvi.Engine;
using Norvi.Tests.Hosting;
using Norvi.util;
using Norvi.util.web;
using CancellationToken = Norvi.util.webapi.requests.CancellationToken;

namespace Norvi.Tests.Accounts;

/// <summary>The ways of phones and browsers to get a token, with stand-ins for what a desktop lacks.</summary>
[Collection(ApplicationTests.Name)]
public sealed class LoginStrategyTests
{
    /// <summary>
    /// The two blanks stay because the text is status, token and code joined by blanks, with the
    /// last two empty.
    /// </summary>
    private const string Failed = "Failed  ";
    private static readonly IUrlRetriever Start = new PassthroughUrlRetriever("https://start.example", "https://start.example/login");

    /// <summary>
    /// The Apple window needs a token and a code and no error, and text that is cut short fails
    /// like a missing answer. The embedded view is laxer: a redirect address without tokens still
    /// counts as a success with empty values.
    /// </summary>
    [Theory]
    [InlineData("Facebook SDK", "abc", "Success abc ")]
    [InlineData("Facebook SDK", null, Failed)]
    [InlineData("Facebook window", "abc", "Success abc ")]
    [InlineData("Facebook window", "", Failed)]
    [InlineData("Apple window", """{"ID_Token":"abc","Code":"c"}""", "Success abc c")]
    [InlineData("Apple window", """{"ID_Token":"abc","Code":"c","Error":"denied"}""", Failed)]
    [InlineData("Apple window", """{"ID_Token":"abc"}""", Failed)]
    [InlineData("Apple window", """{"ID_Token":abc""", Failed)]
    [InlineData("Apple window", null, Failed)]
    [InlineData("Apple native", "abc", "Success abc c")]
    [InlineData("Apple native", null, Failed)]
    [InlineData("embedded", "https://norvi.example/redirect#id_token=abc&code=c", "Success abc c")]
    [InlineData("embedded", "https://norvi.example/redirect", "Success  ")]
    [InlineData("Facebook web view", "https://www.facebook.com/connect/login_success.html#access_token=abc", "Success abc ")]
    public void A_strategy_makes_its_result_of_what_the_device_answers(string way, string? answer, string expected)
    {
        using var run = Open();
        var device = Install();
        IExternalLogin strategy = way switch
        {
            "Facebook SDK" => new FacebookStandardLogin(),
            "Facebook window" => new FacebookWebGLLogin(100),
            "Apple window" => new AppleWebGLLogin(100),
            "Apple native" => new AppleStandardLogin(),
            "embedded" => new EmbeddedLogin(device),
            _ => new FacebookOSXLogin(device),
        };
        var login = strategy.LogIn(Start, new CancellationToken());
        run.Pass(1);
        // The strategy has to wait for the device. A result at this point would have been made
        // without an answer.
        Assert.False(login.IsCompleted);
        device.Answer(answer);
        var result = run.Await(login);
        Assert.Equal(expected, $"{result.Status} {result.Token} {result.Code}");
        // A strategy has to clean up after success and failure alike: close its window or view and
        // take back its handlers.
        Assert.False(device.IsOpen || device.IsListenedTo);
        // The token in the answers contains this text, so the log must not show it.
        Assert.DoesNotContain(run.Entries, entry => entry.Message.Contains("abc"));
    }

    [Fact]
    public void A_blank_page_gives_way_to_the_first_one_and_a_page_that_never_comes_can_be_cancelled()
    {
        using var run = Open();
        var device = Install();
        var token = new CancellationToken();
        var login = new FacebookOSXLogin(device).LogIn(Start, token);
        // The login has begun and the view now reports the blank page. The strategy has to notice
        // this within .3 seconds and load the start address again.
        device.Url = FacebookUtilities.BLANK_URL;
        run.Pass(.3);
        Assert.Equal(Start.Url, device.Url);

        (device.Url, device.LoadsPages) = ("", false);
        // With an empty address and LoadsPages off there is nothing to react to, so the login
        // would wait on. Only the token ends it, and it has to do so within .3 seconds.
        run.Pass(1);
        token.Cancel();
        Assert.Equal(LoginResult.LoginStatus.Cancelled, run.Await(login, withinSeconds: .3).Status);
    }

    [Fact]
    public void The_native_Apple_entry_is_asked_once_at_a_time_and_gives_way_to_the_web_view()
    {
        using var run = new AccountRun();
        // Asked before Install, while there is no plugin to turn to.
        Assert.Throws<NotImplementedException>(() => run.App.Await(SignInWithApple.Login()));
        Install();
        var login = new AppleStandardLogin().LogIn(new AppleDeeplinkUrlRetriever(), new CancellationToken());
        // While a request is open a second call gets the same task, so the plugin is not asked
        // twice.
        Assert.Same(SignInWithApple.Login(), SignInWithApple.Login());
        // The plugin reports that it cannot serve this platform. The login started above must go
        // on in the web view, where the link with the tokens then completes it.
        SignInWithApple.LoginCompletedCallback(LoginCallbackStatus.PlatformNotSupported, default);
        run.Settle();
        run.ComeBack("norvione://?id_token=abc&code=c");
        Assert.Equal("abc", run.App.Await(login).Token);
        Assert.Equal(
            "https://appleid.apple.com/auth/authorize?client_id=norvi&redirect_uri=http://service.test/Apple&response_type=code id_token&response_mode=form_post&",
            System.Net.WebUtility.UrlDecode(Assert.Single(run.OpenedPages).OriginalString));
    }

    [Fact]
    public void On_a_phone_Facebook_needs_its_SDK_initialised()
    {
        using var run = new AccountRun();
        Device.Facts = Device.Facts with { Platform = DevicePlatform.Other };
        var device = Install();
        // The SDK is installed but not initialised, and the login fails without waiting for an
        // answer. Initialize has to come first.
        Assert.Equal(LoginResult.LoginStatus.Failed, run.App.Await(new FacebookLogin().LogIn(new CancellationToken())).Status);

        FacebookLogin.Initialize();
        var login = new FacebookLogin().LogIn(new CancellationToken());
        // Answer also sets IsLoggedIn, so the false value at the end can only come from LogOut.
        device.Answer("abc");
        Assert.Equal("abc", run.App.Await(login).Token);
        FacebookLogin.LogOut();
        Assert.Equal((true, false), (device.IsActivated, device.IsLoggedIn));
    }

    private static TestApp Open()
    {
        var app = new TestApp();
        app.UntilShown<BrowseActivity>();
        return app;
    }

    private static StandIn Install()
    {
        // The same object takes all three roles, so a test need not know which one its strategy
        // asks.
        var (device, platform) = (new StandIn(), LoginPlatform.Current);
        (platform.FacebookSdk, platform.ApplePlugin, platform.BrowserWindow) = (device, device, device);
        return device;
    }

    /// <summary>
    /// The smallest strategy that can run on the base class: it borrows Apple's rules for addresses
    /// and goes to the login page by setting the browser's address.
    /// </summary>
    private sealed class EmbeddedLogin(IEmbeddedBrowserViews views) : EmbeddedWebViewLogin(views)
    {
        protected override bool IsLoginDomain(string url) => AppleUtilities.IsAppleDomain(url);

        protected override bool RedirectSuccess(string url, out RedirectTokens tokens) => AppleUtilities.TryHandleRedirectUrl(url, out tokens);

        protected override bool URLConsideredEmpty(string url) => url.Length == 0;

        protected override Task GoToLoginUrl(string loginUrl, CancellationToken token) => Task.FromResult(Browser.Url = loginUrl);
    }

    /// <summary>Plays whichever is asked, until the test gives the answer.</summary>
    private sealed class StandIn : IFacebookSdk, IAppleLoginPlugin, IBrowserWindow, IEmbeddedBrowserViews, IEmbeddedBrowser, IWebView
    {
        /// <summary>
        /// Kept apart because they come by different routes: windowClosed from subscribers to the
        /// browser window, answered from a login call to the SDK or the plugin.
        /// </summary>
        private Action<string?>? windowClosed;
        private Action<string?>? answered;

        /// <summary>
        /// Implemented explicitly because the window's OnHide passes a text, while the other OnHide
        /// has no argument.
        /// </summary>
        event Action<string?>? IBrowserWindow.OnHide { add => windowClosed += value; remove => windowClosed -= value; }

        public event Action? OnHide;

        public event Action? OnShow { add { } remove { } }

        public bool IsInitialized { get; private set; }
        public bool IsActivated { get; private set; }
        public bool IsLoggedIn { get; private set; }
        public bool IsOpen { get; private set; }
        public bool LoadsPages { get; set; } = true;
        /// <summary>
        /// Covers both OnHide events, so a handler left on either of them shows up in the test.
        /// </summary>
        public bool IsListenedTo => windowClosed is not null || OnHide is not null;
        public string Url { get; set; } = "";
        public IEmbeddedBrowser Browser => this;

        /// <summary>
        /// The address and login state are set before the callback runs, so code that it calls
        /// already sees them. Strategies that watch the address need no callback. A null text
        /// stands for a refusal and leaves the address empty.
        /// </summary>
        public void Answer(string? text)
        {
            (Url, IsLoggedIn) = (text ?? "", text is not null);
            (answered ?? windowClosed)?.Invoke(text);
        }

        public void Init(Action completed)
        {
            IsInitialized = true;
            completed();
        }

        public void ActivateApp() => IsActivated = true;

        public void LogInWithReadPermissions(IReadOnlyList<string> permissions, Action<string?> completed) => answered = completed;

        public void LogOut() => IsLoggedIn = false;

        /// <summary>
        /// The error text is filled in on success as well, so a strategy has to go by the status.
        /// </summary>
        public void Login(Action<LoginCallbackStatus, UserInfo> completed) => answered = token =>
            completed(token is null ? LoginCallbackStatus.Error : LoginCallbackStatus.Success, new UserInfo { idToken = token, code = "c", error = "refused" });

        public void OpenWindow(string url) => IsOpen = true;

        public void CloseWindow() => IsOpen = false;

        public void SetupEmbeddedWebView(string url) => IsOpen = true;

        public void HideWebViewBrowser() => IsOpen = false;

        /// <summary>
        /// With LoadsPages off the view opens but its address stays empty, like a page that never
        /// arrives.
        /// </summary>
        public void Show(string title, string url) => (IsOpen, Url) = (true, LoadsPages ? url : "");

        public void Hide() => IsOpen = false;

        public string GetURL() => Url;

        public void EvalJS(string js) { }

        public void SetMaxSize(int width, int height) { }

        public void SetUserAgent(string userAgent) { }

        public void ClearCookies() { }
    }
}
