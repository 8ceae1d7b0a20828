using System.Text.Json;
using System.Text.Json.Nodes;
using Norvi.shared.core;

namespace Norvi.util;

/// <summary>
/// What an installation is configured with: its servers, the keys it signs with, and the key of the learners' files. Members of
/// "service.json", first beside the program and then in the data folder, take the place of the built-in values.
/// </summary>
public sealed record ServiceSettings
{
    public const string FileName = "service.json";

    /// <summary>Names under it are reserved for hosts that do not exist.</summary>
    private const string Nowhere = ".invalid";
    private const string NoApi = "api.norvi" + Nowhere;
    private const string NoServices = "services.norvi" + Nowhere;

    private static readonly PerRun<Configuration> State = new();

    /// <summary>The settings of this run. The first use reads them.</summary>
    /// <exception cref="InvalidDataException">They cannot be used; the message names the file or the setting.</exception>
    public static ServiceSettings Current => State.Value.Settings;

    /// <summary>Whether the calls of this run go to a service that ends with the program.</summary>
    public static bool UsesBuiltInService => State.Value.Service is { HasEnded: false };

    public string DEV_API { get; init; } = NoApi;
    public string STAGING_API { get; init; } = NoApi;
    public string LIVE_API { get; init; } = NoApi;
    public string DEV_SERVICES { get; init; } = NoServices;
    public string STAGING_SERVICES { get; init; } = NoServices;
    public string LIVE_SERVICES { get; init; } = NoServices;

    /// <summary>The web host that has the support page.</summary>
    public string SupportHost { get; init; } = "norvi.example";

    /// <summary>The web host of the store where the application can be rated.</summary>
    public string StoreHost { get; init; } = "store.norvi.example";

    /// <summary>What that store knows the application by.</summary>
    public string PackageIdentifier { get; init; } = "example.norvi.app";

    /// <summary>The terms and conditions; without one, a page of <see cref="SupportHost"/>.</summary>
    public string? TERMS_URL { get; init; }

    /// <summary>The privacy policy; without one, a page of <see cref="SupportHost"/>.</summary>
    public string? PRIVACY_URL { get; init; }

    /// <summary>Where analytics messages are posted; without one there are none.</summary>
    public string? AnalyticsUrl { get; init; }

    public string AccessKey { get; init; } = "";
    public string SecretKey { get; init; } = "";

    /// <summary>The learners' files are enciphered with it: another one makes them unreadable.</summary>
    public string FILE_KEY { get; init; } = "r7Vq2LxW9mTz4KdB8nYc5HsP3gJf6RaE";
    public string IV { get; init; } = "Nw4uZ8kQe1Xo7TbM";

    /// <summary>Whether the host is only a placeholder for one that is not configured, or a built-in service that has ended.</summary>
    public static bool IsNowhere(Uri address) =>
        address.IsAbsoluteUri
        && (address.Host.EndsWith(Nowhere, StringComparison.OrdinalIgnoreCase)
            || (State.Value.Service is { HasEnded: true } ended && ended.Address.IsBaseOf(address)));

    /// <summary>Hides the keys, so that the record may be logged.</summary>
    public override string ToString() => $"{nameof(ServiceSettings)} {{ {LIVE_API}, {LIVE_SERVICES} }}";

    private static ServiceSettings Load()
    {
        var members = new JsonObject();
        foreach (var folder in new[] { AppContext.BaseDirectory, Folders.Persistent }) Read(Path.Combine(folder, FileName), members);
        try
        {
            var settings = members.Deserialize<ServiceSettings>()!;
            settings.Check();
            return settings;
        }
        catch (JsonException fault)
        {
            throw new InvalidDataException($"{FileName}: {fault.Path?.TrimStart('$', '.')} must be a text.", fault);
        }
    }

    private static void Read(string path, JsonObject members)
    {
        if (!File.Exists(path)) return;
        try
        {
            if (JsonNode.Parse(File.ReadAllText(path)) is not JsonObject found) throw new JsonException("It is no object.");
            foreach (var (name, value) in found)
            {
                if (value is not null) members[name] = value.DeepClone();
            }
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException or JsonException or ArgumentException)
        {
            throw new InvalidDataException($"The settings in {path} can't be read: {fault.Message}", fault);
        }
    }

    private void Check()
    {
        CheckKey(nameof(FILE_KEY), FILE_KEY, 32);
        CheckKey(nameof(IV), IV, 16);
        CheckHost(nameof(DEV_API), DEV_API);
        CheckHost(nameof(STAGING_API), STAGING_API);
        CheckHost(nameof(LIVE_API), LIVE_API);
        CheckHost(nameof(DEV_SERVICES), DEV_SERVICES);
        CheckHost(nameof(STAGING_SERVICES), STAGING_SERVICES);
        CheckHost(nameof(LIVE_SERVICES), LIVE_SERVICES);
        CheckHost(nameof(SupportHost), SupportHost);
        CheckHost(nameof(StoreHost), StoreHost);
    }

    private static void CheckKey(string name, string key, int length)
    {
        // Each character gives one byte.
        if (key.Length != length || key.Any(character => character > 255))
            throw new InvalidDataException($"{FileName}: {name} must have {length} characters of one byte each.");
    }

    private static void CheckHost(string name, string host)
    {
        if (!Uri.TryCreate(host.StartsWith("http", StringComparison.Ordinal) ? host : "https://" + host, UriKind.Absolute, out var address)
            || address.Host.Length == 0)
            throw new InvalidDataException($"{FileName}: {name} is no name of a host.");
    }

    /// <summary>
    /// The settings, and the service that the option <c>--service=PROGRAM</c> names. That is started unless the settings name a host,
    /// or <c>--no-service</c> is given.
    /// </summary>
    private sealed class Configuration : IDisposable
    {
        public Configuration()
        {
            Settings = Load();
            if (Launch.Option("service") is not { Length: > 0 } program || Launch.Option("no-service") is not null) return;
            if (Settings is not { LIVE_API: NoApi, LIVE_SERVICES: NoServices }) return;

            var made = Credentials.NewCredentials();
            var accessKey = Settings.AccessKey.Length > 0 ? Settings.AccessKey : made.AccessKey!;
            var secretKey = Settings.SecretKey.Length > 0 ? Settings.SecretKey : made.SecretKey!;
            Service = BuiltInService.Start(program, accessKey, secretKey);
            if (Service?.Address.GetLeftPart(UriPartial.Authority) is { } host)
                Settings = Settings with { LIVE_API = host, LIVE_SERVICES = host, AccessKey = accessKey, SecretKey = secretKey };
        }

        public ServiceSettings Settings { get; }

        public BuiltInService? Service { get; }

        public void Dispose() => Service?.Dispose();
    }
}
