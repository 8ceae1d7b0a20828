namespace Norvi.util;

/// <summary>The addresses of the two hosts that the application talks to, in the environment that it is built for.</summary>
public static class ServerConfiguration
{
    private static readonly PerRun<Environments> State = new();

    public static string DEV_API => ServiceSettings.Current.DEV_API;
    public static string STAGING_API => ServiceSettings.Current.STAGING_API;
    public static string LIVE_API => ServiceSettings.Current.LIVE_API;
    public static string DEV_SERVICES => ServiceSettings.Current.DEV_SERVICES;
    public static string STAGING_SERVICES => ServiceSettings.Current.STAGING_SERVICES;
    public static string LIVE_SERVICES => ServiceSettings.Current.LIVE_SERVICES;

    public static string HostProtocol => "https";

    /// <summary>The support page on the web.</summary>
    public static string SupportUrl => $"{GetEndpoint(ServiceSettings.Current.SupportHost)}support";

    public static IReadonlyServiceHost ServiceHost => State.Value.ServiceHost;

    /// <summary>Base address of the JSON web API.</summary>
    public static Uri ApiEndpoint => GetEndpoint(ChooseHost(ServiceHost.API, DEV_API, STAGING_API, LIVE_API));

    /// <summary>Base address of the pages for institutions and other ways to sign in.</summary>
    public static Uri ServicesEndpoint => GetEndpoint(ChooseHost(ServiceHost.Services, DEV_SERVICES, STAGING_SERVICES, LIVE_SERVICES));

    /// <summary>Address of a host: secure, unless its name comes with a scheme of its own.</summary>
    public static Uri GetEndpoint(string hostName) =>
        new(hostName.StartsWith("http", StringComparison.Ordinal) ? $"{hostName}/" : $"{HostProtocol}://{hostName}/");

    /// <summary>Address of a call such as "errorLog/add_error".</summary>
    public static Uri GetApiEndpoint(string relativeUrl)
    {
        if (string.IsNullOrEmpty(relativeUrl)) throw new ArgumentException("relativeUrl cannot be null or empty");
        return new Uri(ApiEndpoint, relativeUrl);
    }

    internal static string ChooseHost(eServiceHost environment, string dev, string staging, string live) => environment switch
    {
        eServiceHost.Dev => dev,
        eServiceHost.Staging => staging,
        eServiceHost.Live => live,
        _ => throw new NotSupportedException($"The specified eServiceHost value is not supported: {environment}"),
    };

    private sealed class Environments
    {
        public IReadonlyServiceHost ServiceHost { get; } = Factory.GetProduct<ServiceHostFactory, IReadonlyServiceHost>();
    }
}
