namespace Norvi.app.system;

/// <summary>A part of the application that loads itself.</summary>
public interface ICoreComponent
{
    /// <summary>Loading has finished.</summary>
    bool Initialized { get; }

    void Initialize();
}
