namespace Norvi.app.system;

/// <summary>A component of the root object that is told there where its routines run.</summary>
public interface IInitializedComponent
{
    void Initialize(ICoroutineScheduler scheduler);
}

/// <summary>Makes components of the root object.</summary>
public interface IComponentInitializer
{
    T InitializeComponent<T>() where T : Component, IInitializedComponent, new();
}
