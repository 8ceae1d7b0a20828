namespace Norvi.util;

/// <summary>Makes a product that depends on the platform or the build.</summary>
public interface IFactory<out T>
{
    T CreateProduct();
}

public interface IFactory<out T, in U>
{
    T CreateProduct(U initialiser);
}

/// <summary>Gets a product from a new factory of the named kind.</summary>
public static class Factory
{
    public static U GetProduct<T, U>() where T : IFactory<U>, new() => new T().CreateProduct();

    public static U GetProduct<T, U, V>(V initialiser) where T : IFactory<U, V>, new() => new T().CreateProduct(initialiser);
}
