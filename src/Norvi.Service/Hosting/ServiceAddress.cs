namespace Norvi.Service.Hosting;

/// <summary>Where the service can be reached; known once it listens.</summary>
internal sealed class ServiceAddress
{
    public Uri Root { get; set; } = new("http://127.0.0.1/");

    /// <summary>The address of a path, which may have a query.</summary>
    public Uri Of(string path) => new(Root, path);
}
