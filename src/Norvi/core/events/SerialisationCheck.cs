/*
 * Examines a class by reflection for two obstacles to serialising it. The checks are independent:
 * a missing constructor is logged and then thrown, while unsuitable members are only logged, one
 * message each.
 */
using System.Numerics;

namespace Norvi.util.eventsystem;

/// <summary>Debugging aids that tell whether an event class could be written out and read back.</summary>
public static class SerialisationCheck
{
    private static readonly HashSet<Type> AllowedClasses =
        [typeof(string), typeof(byte[]), typeof(Vector2[]), typeof(List<int>), typeof(List<string>)];

    public static void CheckDefaultConstructorExists(Type type)
    {
        // Finds public constructors only, so a private one without parameters still ends in the
        // exception.
        if (type.GetConstructor(Type.EmptyTypes) is not null) return;
        PlatformDebug.VerboseError($"No default constructor provided for {type.Name} which will prevent it from being serializable");
        throw new NotImplementedException($"{type.Name} has no default constructor.");
    }

    public static void CheckForNonValueTypes(Type type)
    {
        foreach (var property in type.GetProperties()) Check("property", property.Name, property.PropertyType);
        foreach (var field in type.GetFields()) Check("field", field.Name, field.FieldType);

        void Check(string kind, string name, Type member)
        {
            // Structs, enums and interfaces are not classes and pass; List<int> passes as listed,
            // but List<float> is reported.
            if (!member.IsClass || AllowedClasses.Contains(member)) return;
            PlatformDebug.VerboseError(
                $"{type.Name} has {kind} {name} with return type {member.Name} which will prevent it from being serializable");
        }
    }
}
