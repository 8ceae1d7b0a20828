using System.Numerics;

namespace Norvi.Engine;

/// <summary>Finds what the pointer hits and who handles an event there.</summary>
internal static class Routing
{
    /// <summary>The topmost object at a point in window pixels: what is drawn last is hit first.</summary>
    public static SceneObject? HitTest(Vector2 point) => HitTest(Scene.Root, point);

    /// <summary>The nearest object, from here upwards, with a working component of this kind.</summary>
    public static SceneObject? FindHandler<T>(SceneObject? from, Func<T, bool>? wants = null) where T : class
    {
        for (var level = from; level is not null; level = level.Parent)
        {
            foreach (var component in level.Components)
            {
                if (component is T handler && component.IsActive && (wants is null || wants(handler))) return level;
            }
        }
        return null;
    }

    /// <summary>Tells all components of this kind on the object. One that throws, or ends the object, stops nobody else.</summary>
    public static void Tell<T>(SceneObject? target, Action<T> call) where T : class
    {
        if (target is not { ActiveInHierarchy: true }) return;
        foreach (var component in target.Components.ToArray())
        {
            if (component is T handler && component.IsActive) Guard.Run(() => call(handler), $"{target.Name}.{component.GetType().Name}.{typeof(T).Name}");
        }
    }

    private static SceneObject? HitTest(SceneObject item, Vector2 point)
    {
        if (!item.ActiveInHierarchy) return null;
        for (var index = item.Children.Count - 1; index >= 0; index--)
        {
            if (HitTest(item.Children[index], point) is { } hit) return hit;
        }
        return HitsItself(item, point) ? item : null;
    }

    private static bool HitsItself(SceneObject item, Vector2 point)
    {
        foreach (var component in item.Components)
        {
            if (component is Graphic { IsActive: true, TakesPointer: true } graphic && item.Rect.ContainsWorld(point) && graphic.Hits(item.Rect.FromWorld(point)))
            {
                return true;
            }
        }
        return false;
    }
}
