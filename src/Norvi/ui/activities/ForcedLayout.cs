namespace Norvi.app.activities;

/// <summary>A screen's state that may say where "back" leads.</summary>
public interface IForcedLayout
{
    IForcedFunction GoBack { get; }
}

/// <summary>An action that, where it exists, takes the place of the screen's own.</summary>
public interface IForcedFunction
{
    /// <returns>Whether there was an action.</returns>
    bool Override();
}

public sealed class ForcedFunction(Action? forced) : IForcedFunction
{
    public static readonly ForcedFunction None = new(null);

    public Action? Forced { get; } = forced;

    public bool Override()
    {
        Forced?.Invoke();
        return Forced is not null;
    }
}

/// <summary>The base of states that may say where "back" leads.</summary>
public abstract class ForcedLayout(IForcedFunction? goBack) : IForcedLayout
{
    protected ForcedLayout() : this(goBack: null) { }

    /// <summary>Leads back where the other screen leads.</summary>
    protected ForcedLayout(IForcedLayout? other) : this(other?.GoBack) { }

    public IForcedFunction GoBack { get; } = goBack ?? ForcedFunction.None;
}
