namespace Norvi.util.generic;

/// <summary>A component that exists once in the scene and is found there on first use.</summary>
public abstract class SceneSingleton<T> : Component where T : SceneSingleton<T>
{
    private static readonly PerRun<Holder> State = new();

    public static T? Instance => State.Value.Instance ??= Scene.FindSingle<T>();

    private sealed class Holder
    {
        public T? Instance;
    }
}
