/*
 * Runs the application inside the test process with the service as a separate process beside it,
 * and checks when that service starts, what outlives a run, and what its loss costs. Tests that
 * need the application go through Start, which reads the launch options, opens the application on
 * the test's data folder and waits for the browse screen. A second Start in the same test finds
 * the accounts and the port that the first one left there. Launch options and the service address
 * are static state, so the collection keeps these tests from running beside others that belong to
 * it.
 */
using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using Norvi.api;
using Norvi.app.activities.browse;
using Norvi.app.activities.register;
using Norvi.Engine;
using Norvi.Service.Hosting;
using Norvi.shared.models;
using Norvi.Tests.Hosting;
using Norvi.util;

namespace Norvi.Tests.Service;

/// <summary>The application with the real service process beside it, as <c>./run</c> starts them.</summary>
[Collection(ApplicationTests.Name)]
public sealed class BuiltInServiceTests : IDisposable
{
    private static readonly string Service = $"--service={Path.Combine(AppContext.BaseDirectory, "Norvi.Service")}";

    private readonly TemporaryFolder data = new();

    /// <summary>
    /// Read afresh at each use. The file is there only after a run that has started the service;
    /// before that the read throws.
    /// </summary>
    private int RememberedPort => int.Parse(File.ReadAllText(data["service/port"]));

    public void Dispose() => data.Dispose();

    [Fact]
    public void An_account_is_verified_from_the_start_and_is_there_at_the_next_one()
    {
        int port;
        using (var app = Start(Service))
        {
            Assert.True(SignUp(app).Verified);
            // Taken while the first run is alive, because the endpoint is static and the next
            // Start sets it again.
            port = ServerConfiguration.ApiEndpoint.Port;
            Assert.Empty(Losses(app));
        }
        // Disposing the application must have ended the service too, or the next start would meet
        // a process that still holds the same data.
        Assert.Empty(ServiceProcesses());
        Assert.False(File.Exists(data[ServiceSettings.FileName]));
        Assert.False(Directory.Exists(data["service/outbox"]));
        Assert.DoesNotContain("Example", File.ReadAllText(data["service/settings.json"]));

        using var again = Start(Service);
        Assert.Equal(port, ServerConfiguration.ApiEndpoint.Port);
        // The same address is refused the second time, which proves that the account outlived both
        // processes.
        Assert.Equal(CreateUserResponse.CreateUserErrorCode.EmailInUse, SignUp(again).ErrorCode);
    }

    [Fact]
    public void A_letter_opens_in_the_browser_and_leads_to_a_new_password()
    {
        using var app = Start(Service);
        SignUp(app);
        Uri? opened = null;
        // Catches the address instead of starting a real browser; returning true tells the caller
        // that the page was opened.
        OpenUrl.Opener = page =>
        {
            opened = page;
            return true;
        };
        UserAccount.ForgotPassword("ada@example.com", Language.Modern_Standard_Arabic);
        app.Until(() => opened is not null, what: "The letter");
        Assert.False(Directory.Exists(data["service/outbox"]));

        var page = Browse(HttpMethod.Get, opened!);
        Assert.Contains("كلمة المرور الجديدة", page);
        // The address stands in the list of processes, for everybody at this machine.
        Assert.DoesNotContain("ada@example.com", Browse(HttpMethod.Get, opened!));
        // The first post lacks the hidden token that the page carries, the second brings it. That
        // token comes from the first fetch, so fetching the page again must not have spent it.
        Browse(HttpMethod.Post, opened!, ("password", "stolen pass"));
        Browse(HttpMethod.Post, opened!, ("password", "new secret"), ("token", page.Split("type=\"hidden\" value=\"")[1].Split('"')[0]));
        var reply = app.Await(GenericAPI.ApiRequest<AuthenticateUserRequest, AuthenticateUserResponse>(
            new AuthenticateUserRequest { Email = "ada@example.com", Password = "new secret" }, "user/authenticate_user"));
        Assert.NotNull(reply.Token);
    }

    [Fact]
    public void Whoever_has_taken_the_remembered_port_receives_nothing()
    {
        Start(Service).Dispose();
        // The first run has left its port in the file. Occupying it before the second start forces
        // the service to another one.
        using var stranger = new TcpListener(IPAddress.Loopback, RememberedPort);
        stranger.Start();

        using var app = Start(Service);
        Assert.True(SignUp(app).Verified);
        // Pending would be true if a connection were waiting, so nothing may have called at the
        // old port.
        Assert.False(stranger.Pending());
    }

    /// <summary>
    /// The option rules the service out in the first case, a host in the settings file in the
    /// second. The program is named both times, yet not even its folder may appear.
    /// </summary>
    [Theory]
    [InlineData("--no-service", null)]
    [InlineData(null, """{ "LIVE_API": "school.invalid" }""")]
    public void None_is_started_where_none_or_another_is_wanted(string? option, string? settings)
    {
        if (settings is not null) File.WriteAllText(data[ServiceSettings.FileName], settings);
        using var app = option is null ? Start(Service) : Start(Service, option);
        Assert.False(ServiceSettings.UsesBuiltInService);
        Assert.False(Directory.Exists(data["service"]));
    }

    [Theory]
    [InlineData(null, "on this computer")]
    [InlineData("""{ "LIVE_API": "school.invalid" }""", "on any device")]
    public void Signing_up_promises_other_devices_only_where_they_share_a_service(string? settings, string promise)
    {
        if (settings is not null) File.WriteAllText(data[ServiceSettings.FileName], settings);
        using var app = Start(Service);
        app.Await(RegisterActivity.Open());
        Assert.True(app.Sees(promise), string.Join('|', app.Texts));
    }

    [Fact]
    public void A_damaged_database_costs_the_accounts_of_the_run_and_stays_as_it_is()
    {
        // A SQLite file begins with a fixed header, so 4096 times the letter x can not be opened
        // as a database.
        var damaged = new string('x', 4096);
        Directory.CreateDirectory(data["service"]);
        File.WriteAllText(data["service/service.sqlite"], damaged);

        using var app = Start(Service);
        Assert.Contains("service.sqlite", Assert.Single(Losses(app)));
        Assert.Equal(damaged, File.ReadAllText(data["service/service.sqlite"]));
    }

    [Fact]
    public void A_program_that_is_missing_costs_one_line()
    {
        using var app = Start($"--service={data["nothing"]}");
        Assert.Single(Losses(app));
    }

    [Fact]
    public void The_port_of_a_service_that_has_died_goes_to_nobody_else()
    {
        using var app = Start(Service);
        Assert.Single(ServiceProcesses()).Kill();
        // The application notices the death on its own time, so its log is polled for up to a
        // minute.
        Assert.True(SpinWait.SpinUntil(() => Losses(app).Count == 1, TimeSpan.FromMinutes(1)));

        Assert.True(ServiceSettings.IsNowhere(ServerConfiguration.ApiEndpoint));
        using var stranger = new TcpListener(IPAddress.Loopback, RememberedPort);
        // Start throws because the address is already taken: the port must stay occupied although
        // the service that listened there is dead.
        Assert.Throws<SocketException>(stranger.Start);
    }

    [Fact]
    public void A_call_that_is_made_as_the_window_closes_gets_through()
    {
        using (var app = Start(Service))
        {
            // The task is deliberately not awaited, so the window closes while the call is under
            // way. The refusal in the next run shows that it arrived.
            SendSignUp();
            app.Close();
        }
        using var again = Start(Service);
        Assert.Equal(CreateUserResponse.CreateUserErrorCode.EmailInUse, SignUp(again).ErrorCode);
    }

    [Fact]
    public void Its_log_stays_within_two_files()
    {
        using (var log = new LogFile(data["service.log"], longest: 100))
        {
            // The lines make 10 × 7 + 90 × 8 = 790 bytes. Two files of at most 130 bytes can hold
            // only 260 of them, so older lines must have been dropped, and the newest must be the
            // last.
            for (var line = 0; line < 100; line++) log.Write($"line {line}");
        }
        Assert.Equal(["service.log", "service.log.old"], data.Files);
        Assert.All(data.Files, name => Assert.InRange(new FileInfo(data[name]).Length, 1, 130));
        Assert.EndsWith("line 99\n", File.ReadAllText(data["service.log"]));
    }

    private TestApp Start(params string[] options)
    {
        // The options must be read before the application is built, which starts the service or
        // leaves it out according to them.
        Launch.Read(options);
        var app = new TestApp(data.Path, online: true);
        app.UntilShown<BrowseActivity>();
        return app;
    }

    /// <summary>
    /// Stands for a browser outside the application, with a client of its own. It returns the text
    /// of the reply whatever its status, so a refusal does not throw here.
    /// </summary>
    private static string Browse(HttpMethod method, Uri page, params (string Name, string Value)[] form)
    {
        using var browser = new HttpClient();
        using var request = new HttpRequestMessage(method, page);
        request.Content = new FormUrlEncodedContent(form.Select(field => KeyValuePair.Create(field.Name, field.Value)));
        using var reply = browser.Send(request);
        using var text = new StreamReader(reply.Content.ReadAsStream());
        return text.ReadToEnd();
    }

    private static List<string> Losses(TestApp app)
    {
        // Other threads may add entries meanwhile, so the lock covers the whole walk and the
        // caller gets a copy.
        lock (app.Entries) return [.. app.Entries.Select(entry => entry.Message).Where(message => message.Contains("no accounts in this run"))];
    }

    /// <summary>
    /// The process name alone would also match services of other runs on this machine; the path of
    /// the data folder in the command line picks out this test's own.
    /// </summary>
    private Process[] ServiceProcesses() =>
        [.. Process.GetProcessesByName("Norvi.Service").Where(process => CommandLine(process).Contains(data.Path))];

    private static string CommandLine(Process process)
    {
        try
        {
            return File.ReadAllText($"/proc/{process.Id}/cmdline");
        }
        catch (IOException)
        {
            // The process may end between being listed and being read. An empty line contains no
            // folder path, so it is not counted.
            return "";
        }
    }

    private static CreateUserResponse SignUp(TestApp app) => app.Await(SendSignUp());

    /// <summary>
    /// The address is fixed, so a second call on the same data gives EmailInUse. The call is only
    /// begun here; SignUp waits for its reply.
    /// </summary>
    private static Task<CreateUserResponse> SendSignUp() => GenericAPI.ApiRequest<CreateUserRequest, CreateUserResponse>(
        new CreateUserRequest { FirstName = "Ada", Email = "ada@example.com", Password = "secret pass" }, "user/create_user");
}
