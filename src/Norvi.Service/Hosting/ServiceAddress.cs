namespace Norvi.Service.Hosting;

/// <summary>Where the service can be reached; known from the first call on.</summary>
internal sealed class ServiceAddress
{
    public Uri? Root { get; set; }

    /// <summary>The address of a path, which may have a query.</summary>
    public Uri Of(string path) => new(Root!, path);
}
