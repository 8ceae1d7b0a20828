using CancellationToken = Norvi.util.webapi.requests.CancellationToken;

namespace Norvi.app.activities;

/// <summary>Builds the widgets of a screen and lays them out.</summary>
public interface IActivityUI<T>
{
    Task LoadAllPrefabs(IActivityUIContext<T> context);

    Task LayoutPrefabs(IActivityUIContext<T> context);

    /// <summary>After the screen was built, for the first time or for another class of device.</summary>
    Task ReInitOnLayoutChange(IActivityUIContext<T> context);

    void Remove();
}

/// <summary>The widgets of a screen with a video.</summary>
public interface IVideoActivityUI<T> : IActivityUI<T>
{
    void PauseVideo();
}

/// <summary>What a screen's widgets are made with.</summary>
public interface IActivityUIContext
{
    /// <summary>Makes the screen's widgets, and destroys them with the screen.</summary>
    IGameObjectContext GameObjectContext { get; }

    /// <summary>Cancelled once the widgets are gone: the screen was left, or is being built anew.</summary>
    CancellationToken CancellationToken { get; }
}

public interface IActivityUIContext<out T> : IActivityUIContext
{
    /// <summary>The state that the widgets show.</summary>
    T Layout { get; }
}
