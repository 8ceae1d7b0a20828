namespace Norvi.Engine;

/// <summary>
/// Widgets and screens by path. A template is a static method made of object initialisers; it is registered once for each run
/// and runs for every object that is created from it.
/// </summary>
public static class Templates
{
    private static readonly PerRun<Dictionary<string, Func<SceneObject>>> Registered = new();

    public static IReadOnlyCollection<string> Paths => Registered.Value.Keys;

    public static void Register(string path, Func<SceneObject> template)
    {
        if (!Registered.Value.TryAdd(path, template)) throw new InvalidOperationException($"There already is a template \"{path}\".");
    }

    public static bool Exists(string path) => Registered.Value.ContainsKey(path);

    /// <summary>Makes the template's object and puts it under the parent, if there is one.</summary>
    /// <exception cref="KeyNotFoundException">No template has this path.</exception>
    public static SceneObject Create(string path, SceneObject? parent = null)
    {
        if (!Registered.Value.TryGetValue(path, out var template)) throw new KeyNotFoundException($"There is no template \"{path}\".");
        var made = Make(template);
        if (parent is not null) made.SetParent(parent);
        return made;

        static SceneObject Make(Func<SceneObject> template)
        {
            var made = template();
            made.MadeBy(() => Make(template));
            return made;
        }
    }
}
