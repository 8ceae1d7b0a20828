namespace Norvi.util;

/// <summary>Describes the running build, with the environment of its API host.</summary>
public sealed class BuildInfoFactory : IFactory<BuildInfo>
{
    public BuildInfo CreateProduct() => new(ServerConfiguration.ServiceHost.API);
}
