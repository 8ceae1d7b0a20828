using System.Collections.Concurrent;
using System.Reflection;

namespace Norvi.Engine;

/// <summary>The callbacks that cost time in every frame, and so are only made for components that override them.</summary>
[Flags]
internal enum FrameCallback
{
    None = 0,
    Start = 1,
    FixedStep = 2,
    Update = 4,
    LateUpdate = 8,
    Focus = 16,
    RectChanged = 32,
}

internal static class FrameCallbacks
{
    private static readonly ConcurrentDictionary<Type, FrameCallback> Known = new();

    /// <summary>The callbacks that the type overrides.</summary>
    public static FrameCallback Of(Type type) => Known.GetOrAdd(type, static type =>
    {
        var found = FrameCallback.None;
        foreach (var callback in Enum.GetValues<FrameCallback>())
        {
            if (callback == FrameCallback.None) continue;
            var method = type.GetMethod("On" + callback, BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.Public);
            if (method is not null && method.DeclaringType != typeof(Component)) found |= callback;
        }
        return found;
    });
}
