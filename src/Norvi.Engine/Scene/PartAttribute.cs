using System.Collections.Concurrent;
using System.Reflection;

namespace Norvi.Engine;

/// <summary>
/// Marks a field or property that points to an inner object of the component's template, found by the member's own name:
/// the object itself, or its component of the member's type. Filled before <c>OnCreate</c>, unless it already has a value.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class PartAttribute : Attribute
{
    /// <summary>A template may do without it.</summary>
    public bool Optional { get; init; }
}

/// <summary>Fills the members marked with <see cref="PartAttribute"/>.</summary>
public static class PartBinding
{
    private sealed record Part(string Name, Type Type, bool Optional, Func<object, object?> Read, Action<object, object?> Write);

    private static readonly ConcurrentDictionary<Type, Part[]> Known = new();

    /// <summary>Names of the parts that are neither optional nor there.</summary>
    public static IReadOnlyList<string> Missing(Component component) =>
        [.. PartsOf(component.GetType()).Where(part => !part.Optional && part.Read(component) is null).Select(part => part.Name)];

    internal static void Bind(Component component)
    {
        foreach (var part in PartsOf(component.GetType()))
        {
            if (part.Read(component) is not null) continue;
            var found = Find(component.Object, part);
            if (found is not null) part.Write(component, found);
            else if (!part.Optional) Log.Warning($"{component.Object.Name} has no part \"{part.Name}\" for {component.GetType().Name}.");
        }
    }

    private static object? Find(SceneObject from, Part part)
    {
        foreach (var candidate in from.Descendants(part.Name))
        {
            if (part.Type == typeof(SceneObject)) return candidate;
            if (part.Type == typeof(RectTransform)) return candidate.Rect;
            if (candidate.Components.FirstOrDefault(part.Type.IsInstanceOfType) is { } component) return component;
        }
        return null;
    }

    private static Part[] PartsOf(Type type) => Known.GetOrAdd(type, static type =>
    {
        var parts = new List<Part>();
        const BindingFlags declared = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        for (var level = type; level is not null && level != typeof(Component); level = level.BaseType)
        {
            foreach (var field in level.GetFields(declared))
            {
                if (field.GetCustomAttribute<PartAttribute>() is { } mark)
                    parts.Add(new Part(field.Name, field.FieldType, mark.Optional, field.GetValue, field.SetValue));
            }
            foreach (var property in level.GetProperties(declared))
            {
                if (property.GetCustomAttribute<PartAttribute>() is { } mark)
                    parts.Add(new Part(property.Name, property.PropertyType, mark.Optional, property.GetValue, property.SetValue));
            }
        }
        return [.. parts];
    });
}
