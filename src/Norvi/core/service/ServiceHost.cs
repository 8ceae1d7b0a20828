namespace Norvi.util;

/// <summary>The environments that the two hosts of the service are used in.</summary>
public interface IReadonlyServiceHost
{
    eServiceHost API { get; }
    eServiceHost Services { get; }
}

/// <summary>Released programs talk to the live servers.</summary>
public class ServiceHost : IReadonlyServiceHost
{
    public virtual eServiceHost API => eServiceHost.Live;
    public virtual eServiceHost Services => eServiceHost.Live;
}

public sealed class ServiceHostFactory : IFactory<IReadonlyServiceHost>
{
    public IReadonlyServiceHost CreateProduct() => new ServiceHost();
}
