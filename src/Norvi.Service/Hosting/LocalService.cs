using System.Net;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Http;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.Hosting;
using Norvi.Service.Accounts;
using Norvi.Service.Content;
using Norvi.Service.Messages;
using Norvi.Service.Partners;
using Norvi.Service.Progress;
using Norvi.Service.Storage;

namespace Norvi.Service.Hosting;

/// <summary>The running service. A test can have one in its own process.</summary>
public sealed class LocalService : IAsyncDisposable
{
    private const long LargestBody = 16 << 20;

    private readonly WebApplication host;
    private readonly Database database;
    private readonly ServiceKeys keys;

    private LocalService(WebApplication host, Database database, ServiceKeys keys)
    {
        this.host = host;
        this.database = database;
        this.keys = keys;
    }

    public Uri Address => new(host.Urls.Single());

    /// <summary>Has calls end otherwise than they would.</summary>
    public ServiceScript Script { get; } = [];

    /// <summary>Starts to listen. The content is read meanwhile; calls that need it wait for it.</summary>
    /// <exception cref="IOException">The port is taken, or the data folder can't be written to.</exception>
    /// <exception cref="InvalidDataException">A file in the data folder can't be understood.</exception>
    public static async Task<LocalService> Start(ServiceOptions options)
    {
        MakePrivate(options.Data);
        var keys = Open(options, ServiceKeys.FileName, () => ServiceKeys.Open(options.Data));
        if (options.Keys is { } given) (keys.AccessKey, keys.SecretKey) = given;
        var now = options.Time.GetUtcNow().UtcDateTime;
        var settings = Open(options, HostSettings.FileName, () => HostSettings.Open(options.Data, now, withSamples: !options.IsBuiltIn));
        var database = new Database(Path.Combine(options.Data, "service.sqlite"));
        var service = new LocalService(Build(options), database, keys);
        try
        {
            var address = new ServiceAddress();
            var pipeline = new RequestPipeline(service.Script, options.Log);
            service.host.Use(next => context =>
            {
                // Not once the start has returned: a call that has waited for the service may come sooner.
                address.Root ??= new Uri($"http://{IPAddress.Loopback}:{context.Connection.LocalPort}");
                return pipeline.Run(context, next);
            });
            service.Offer(options, settings, address);
            await service.host.StartAsync();
            if (options.ClientSettings is { } client) service.SetUp(client);
            return service;
        }
        catch
        {
            await service.DisposeAsync();
            throw;
        }
    }

    /// <summary>Has the application with this file of settings talk to the service.</summary>
    /// <exception cref="InvalidDataException">The present settings can't be read, so they are not touched.</exception>
    public void SetUp(string clientSettings) => ClientSettingsFile.Write(clientSettings, Address, keys);

    /// <summary>Waits for Ctrl+C, or for the system to end the process.</summary>
    public Task UntilStopped() => host.WaitForShutdownAsync();

    public async ValueTask DisposeAsync()
    {
        await host.DisposeAsync();
        database.Dispose();
    }

    /// <summary>Whoever starts the service by hand has written into its files, and wants to hear of a mistake.</summary>
    private static T Open<T>(ServiceOptions options, string name, Func<T> open) =>
        options.IsBuiltIn ? JsonFile.OpenOrRenew(Path.Combine(options.Data, name), open, options.Log) : open();

    private static WebApplication Build(ServiceOptions options)
    {
        // Empty but for what is used here, so that the first answer comes soon.
        var builder = WebApplication.CreateEmptyBuilder(new WebApplicationOptions());
        builder.Services.AddRoutingCore();
        if (options.IsBuiltIn) builder.Services.AddSingleton<IHostLifetime, UnattendedLifetime>();
        builder.WebHost.UseKestrelCore().ConfigureKestrel(server =>
        {
            server.AddServerHeader = false;
            server.Limits.MaxRequestBodySize = LargestBody;
            if (options.InheritedSocket is { } handle) server.ListenHandle((ulong)handle);
            else server.Listen(IPAddress.Loopback, options.Port);
        });
        return builder.Build();
    }

    /// <summary>What learners entrust to the service is nothing for other users of the machine.</summary>
    private static void MakePrivate(string folder)
    {
        if (OperatingSystem.IsWindows()) Directory.CreateDirectory(folder);
        else Directory.CreateDirectory(folder, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);
    }

    private void Offer(ServiceOptions options, HostSettings settings, ServiceAddress address)
    {
        var time = options.Time;
        var api = new Api(host, new RequestVerifier(keys, time));
        var signer = new LinkSigner(keys);
        var sessions = new Sessions(database, time);
        var accounts = new AccountStore(database, time) { BelievesAddresses = options.IsBuiltIn };
        var letters = new Letters(database, Path.Combine(options.Data, "outbox"), options.ShowLetter, address, time);
        var devices = new Devices(database, accounts, time);
        var institutions = new Institutions(settings, database, signer, time);

        var profiles = new ProfileCalls(database, sessions, settings);
        var points = new Points(database, sessions);
        var scores = new ScoreCalls(database, sessions, points);
        var answers = new AnswerCalls(database, sessions);
        var statistics = new StatisticsCalls(database, sessions);
        var phraseBooks = new PhraseBookCalls(database, sessions);
        var notifications = new NotificationCalls(settings, database, sessions);
        var learnerData = new LearnerData(profiles, answers, statistics, scores, phraseBooks, notifications);

        var library = Task.Run(() => ContentLibrary.Load(options.Content, options.Log));
        var addresses = new ContentAddresses(address, signer, time);

        new SystemCalls(settings, time).Offer(api);
        new AccountCalls(database, accounts, sessions, letters, institutions, devices, learnerData).Offer(api);
        new InstitutionCalls(database, accounts, sessions, institutions, devices).Offer(api);
        devices.Offer(api);
        profiles.Offer(api);
        scores.Offer(api);
        answers.Offer(api);
        new AchievementCalls(database, sessions, points).Offer(api);
        statistics.Offer(api);
        points.Offer(api);
        new TopicCalls(library, addresses).Offer(api);
        new PhraseCalls(library, addresses).Offer(api);
        phraseBooks.Offer(api);
        notifications.Offer(api);
        new ReportCalls(settings, database, time).Offer(api);
        new BlackboardCalls(settings, database, sessions).Offer(api);

        new Downloads(library, addresses).Offer(host);
        new LetterPages(database, accounts, sessions, letters).Offer(host);
        new DeletionPage(database, accounts).Offer(host);
        new HelpPages(options).Offer(host);
        var institutionPages = new InstitutionPages(institutions);
        institutionPages.OfferProviders(host);
        if (options.IsBuiltIn) return;
        institutionPages.Offer(host);
        new LearningManagement(settings, database).Offer(host);
    }

    /// <summary>Unlike the usual one it takes no signals: whoever started the service decides when it ends.</summary>
    private sealed class UnattendedLifetime : IHostLifetime
    {
        public Task WaitForStartAsync(System.Threading.CancellationToken cancellationToken) => Task.CompletedTask;

        public Task StopAsync(System.Threading.CancellationToken cancellationToken) => Task.CompletedTask;
    }
}
