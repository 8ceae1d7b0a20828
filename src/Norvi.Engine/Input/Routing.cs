using System.Numerics;

namespace Norvi.Engine;

/// <summary>Finds what the pointer hits and who handles an event there.</summary>
internal static class Routing
{
    /// <summary>The topmost object at a point in window pixels: what is drawn last is hit first.</summary>
    public static SceneObject? HitTest(Vector2 point) => HitTest(Scene.Root, point);

    /// <summary>The nearest object, from here upwards, with a working component of this kind. Groups that take no input are passed over.</summary>
    public static SceneObject? FindHandler<T>(SceneObject? from, Func<T, bool>? wants = null) where T : class
    {
        for (var level = Usable(from); level is not null; level = level.Parent)
        {
            for (var index = 0; index < level.Components.Count; index++)
            {
                var component = level.Components[index];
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

    /// <summary>Whether no group around the object keeps input from it.</summary>
    public static bool TakesInput(SceneObject item) => Usable(item) == item;

    /// <summary>The object, or what lies above the outermost group that takes no input.</summary>
    private static SceneObject? Usable(SceneObject? item)
    {
        for (var level = item; level is not null; level = level.Parent)
        {
            if (level.Get<CanvasGroup>() is { IsActive: true, TakesInput: false }) item = level.Parent;
        }
        return item;
    }

    private static SceneObject? HitTest(SceneObject item, Vector2 point)
    {
        if (!item.ActiveInHierarchy) return null;
        var hitsItself = false;
        var admitsChildren = true;
        for (var index = 0; index < item.Components.Count; index++)
        {
            var component = item.Components[index];
            if (!component.IsActive) continue;
            switch (component)
            {
                case CanvasGroup { BlocksInput: false }:
                    return null;
                case IClipsChildren clip:
                    admitsChildren &= clip.Admits(item.Rect.FromWorld(point));
                    break;
                case Graphic { TakesPointer: true } graphic:
                    hitsItself |= item.Rect.ContainsWorld(point) && graphic.Hits(item.Rect.FromWorld(point));
                    break;
            }
        }
        for (var index = admitsChildren ? item.Children.Count - 1 : -1; index >= 0; index--)
        {
            if (HitTest(item.Children[index], point) is { } hit) return hit;
        }
        return hitsItself ? item : null;
    }
}
