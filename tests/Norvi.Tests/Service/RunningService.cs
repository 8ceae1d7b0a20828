using System.Net;
using Norvi.Service.Hosting;
using Norvi.shared.core;
using Norvi.shared.models;
using Norvi.Tests.Hosting;

namespace Norvi.Tests.Service;

/// <summary>The service on a free port, with a folder and a clock of its own.</summary>
public sealed class RunningService : IAsyncDisposable
{
    private readonly TemporaryFolder folder = new();
    private readonly ServiceClient client;
    private int learners;

    private RunningService() => client = new ServiceClient(ClientSettings, Clock);

    public LocalService Service { get; private set; } = null!;
    public Uri Address => Service.Address;
    public TestClock Clock { get; } = new();
    public List<string> Lines { get; } = [];
    public string Data => folder["data"];

    /// <summary>The settings with which an application finds the service.</summary>
    public string ClientSettings => folder["service.json"];

    /// <summary>The letters that were written, oldest first.</summary>
    public string[] Letters => Directory.Exists(Path.Combine(Data, "outbox"))
        ? [.. Directory.GetFiles(Path.Combine(Data, "outbox")).Order(StringComparer.Ordinal).Select(File.ReadAllText)]
        : [];

    /// <param name="content">The folder of topics; without one there are none.</param>
    /// <param name="isBuiltIn">As the application starts it beside itself.</param>
    /// <param name="files">What lies in its data folder already, by name.</param>
    public static async Task<RunningService> Start(string? content = null, bool isBuiltIn = false, params (string Name, string Text)[] files)
    {
        var running = new RunningService();
        Directory.CreateDirectory(running.Data);
        foreach (var (name, text) in files) await File.WriteAllTextAsync(Path.Combine(running.Data, name), text);
        running.Service = await LocalService.Start(new ServiceOptions
        {
            Port = 0,
            Data = running.Data,
            Content = content,
            IsBuiltIn = isBuiltIn,
            ClientSettings = running.ClientSettings,
            Time = running.Clock,
            Log = line =>
            {
                lock (running.Lines) running.Lines.Add(line);
            },
        });
        return running;
    }

    /// <summary>The link of a letter.</summary>
    public static Uri LinkIn(string letter) => new(letter.Split('\n').First(line => line.StartsWith("http", StringComparison.Ordinal)));

    /// <summary>Reads a file that the service has open.</summary>
    public static string ReadShared(string path)
    {
        using var file = new StreamReader(new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete));
        return file.ReadToEnd();
    }

    /// <summary>Calls the service and reads the record that it answers with.</summary>
    public Task<T> Call<T>(string path, object? record) where T : class => client.Call<T>(path, record);

    /// <inheritdoc cref="ServiceClient.Send"/>
    public Task<(HttpStatusCode Status, string Text)> Send(string path, string? body, Action<IDictionary<string, string>>? spoil = null) =>
        client.Send(path, body, spoil);

    /// <summary>Fetches a page or a file, as a browser does.</summary>
    public Task<HttpResponseMessage> Get(string path) => client.Http.GetAsync(new Uri(Address, path));

    /// <summary>Sends a page's form.</summary>
    public Task<HttpResponseMessage> Post(string path, params (string Name, string Value)[] form) =>
        client.Http.PostAsync(new Uri(Address, path), new FormUrlEncodedContent(form.Select(field => KeyValuePair.Create(field.Name, field.Value))));

    /// <summary>Signs up somebody new.</summary>
    public Task<CreateUserResponse> SignUp(string? email = null, string password = "secret pass") => Call<CreateUserResponse>("user/create_user", new CreateUserRequest
    {
        Email = email ?? $"learner{Interlocked.Increment(ref learners)}@example.com",
        Password = password,
        FirstName = "Ada",
        AssumedLanguageEnum = (long)Language.British_English,
    });

    public async ValueTask DisposeAsync()
    {
        client.Dispose();
        await Service.DisposeAsync();
        folder.Dispose();
    }
}

/// <summary>A clock that a test moves on.</summary>
public sealed class TestClock : TimeProvider, ITimeProvider
{
    public TimeSpan Ahead { get; set; }
    public TimeSpan? Delta => TimeSpan.Zero;
    public DateTime UtcNow => GetUtcNow().UtcDateTime;

    /// <summary>The time that it goes by, in place of the machine's.</summary>
    public Func<DateTime>? Follows { get; set; }

    public override DateTimeOffset GetUtcNow() => (Follows?.Invoke() ?? base.GetUtcNow()) + Ahead;

    public void Reset() { }
}
