using System.Text.Json;
using System.Text.Json.Nodes;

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

    /// <summary>These two stand in texts, and lead nowhere.</summary>
    private const string NoSupport = "norvi.example";
    private const string NoStore = "store.norvi.example";

    // Made by reflection, a damaged file would arrive wrapped in a fault that nobody expects.
    private static readonly PerRun<Configuration> State = new(static () => new Configuration());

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

    /// <summary>The web host that has the pages for support and for deleting an account. The built-in service has them too.</summary>
    public string SupportHost { get; init; } = NoSupport;

    /// <summary>The web host of the store where the application can be rated.</summary>
    public string StoreHost { get; init; } = NoStore;

    /// <summary>What that store knows the application by.</summary>
    public string PackageIdentifier { get; init; } = "example.norvi.app";

    /// <summary>The terms and conditions; without one, a page of <see cref="SupportHost"/>.</summary>
    public string? TERMS_URL { get; init; }

    /// <summary>The privacy policy; without one, a page of <see cref="SupportHost"/>.</summary>
    public string? PRIVACY_URL { get; init; }

    /// <summary>Where analytics messages are posted; without one there are none.</summary>
    public string? AnalyticsUrl { get; init; }

    /// <summary>The sites of the outside parties that learners can sign in with.</summary>
    public string FacebookSite { get; init; } = "facebook.com";
    public string FacebookMobileSite { get; init; } = "m.facebook.com";
    public string FacebookMainSite { get; init; } = "www.facebook.com";
    public string AppleIdSite { get; init; } = "appleid.apple.com";
    public string AppleMainSite { get; init; } = "www.apple.com";

    /// <summary>What these parties know the application by. Without it, signing in with one is not offered.</summary>
    public string FacebookAppId { get; init; } = "";
    public string AppleServiceId { get; init; } = "";

    public string AccessKey { get; init; } = "";
    public string SecretKey { get; init; } = "";

    /// <summary>The learners' files are enciphered with it: another one makes them unreadable.</summary>
    public string FILE_KEY { get; init; } = "r7Vq2LxW9mTz4KdB8nYc5HsP3gJf6RaE";
    public string IV { get; init; } = "Nw4uZ8kQe1Xo7TbM";

    public bool HasSupportPages => SupportHost != NoSupport;

    public bool HasStore => StoreHost != NoStore;

    public bool HasApple => AppleServiceId.Length > 0;

    public bool HasFacebook => FacebookAppId.Length > 0;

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
        var origins = new Dictionary<string, string>();
        foreach (var path in new[] { AppContext.BaseDirectory, Folders.Persistent }.Select(folder => Path.Combine(folder, FileName)))
        {
            foreach (var (name, value) in Read(path).Where(member => member.Value is not null))
                (members[name], origins[name]) = (value!.DeepClone(), path);
        }
        try
        {
            var settings = members.Deserialize<ServiceSettings>()!;
            settings.Check((name, reason) => Damaged(origins[name], $"{name} {reason}."));
            return settings;
        }
        catch (JsonException fault) when (fault.Path?.TrimStart('$', '.') is { } name)
        {
            throw Damaged(origins[name], $"{name} must be a text.", fault);
        }
    }

    private static KeyValuePair<string, JsonNode?>[] Read(string path)
    {
        if (!File.Exists(path)) return [];
        try
        {
            return JsonNode.Parse(File.ReadAllText(path)) is JsonObject found ? [.. found] : throw Damaged(path, "It is no JSON object.");
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException or JsonException or ArgumentException)
        {
            var reason = fault switch
            {
                JsonException { LineNumber: var line } => $"Its JSON breaks off in line {line + 1}.",
                ArgumentException => "A name stands in it twice.",
                _ => "It can't be opened.",
            };
            throw Damaged(path, reason, fault);
        }
    }

    /// <summary>The message is shown in a box of the system, which breaks no lines.</summary>
    private static InvalidDataException Damaged(string path, string reason, Exception? inner = null)
    {
        const int longestLine = 60;
        var folder = string.Join('\n', Path.GetDirectoryName(path)!.Chunk(longestLine).Select(line => new string(line)));
        return new(
            $"The file \"{FileName}\" is damaged.\n{reason}\n\nMend it or remove it, and Norvi will start. It lies in\n{folder}", inner);
    }

    /// <param name="refuse">Makes the fault for the name of a setting and what is wrong with it.</param>
    private void Check(Func<string, string, Exception> refuse)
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
        CheckHost(nameof(FacebookSite), FacebookSite);
        CheckHost(nameof(FacebookMobileSite), FacebookMobileSite);
        CheckHost(nameof(FacebookMainSite), FacebookMainSite);
        CheckHost(nameof(AppleIdSite), AppleIdSite);
        CheckHost(nameof(AppleMainSite), AppleMainSite);
        CheckHost(nameof(StoreHost), StoreHost);

        void CheckKey(string name, string key, int length)
        {
            // Each character gives one byte.
            if (key.Length != length || key.Any(character => character > 255))
                throw refuse(name, $"must have {length} characters of one byte each");
        }

        void CheckHost(string name, string host)
        {
            var text = host.StartsWith("http", StringComparison.Ordinal) ? host : "https://" + host;
            if (!Uri.TryCreate(text, UriKind.Absolute, out var address) || address.Host.Length == 0) throw refuse(name, "is no name of a host");
        }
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
            if (Service?.Address.GetLeftPart(UriPartial.Authority) is not { } host) return;
            Settings = Settings with { LIVE_API = host, LIVE_SERVICES = host, AccessKey = accessKey, SecretKey = secretKey };
            if (!Settings.HasSupportPages) Settings = Settings with { SupportHost = host };
        }

        public ServiceSettings Settings { get; }

        public BuiltInService? Service { get; }

        public void Dispose() => Service?.Dispose();
    }
}
