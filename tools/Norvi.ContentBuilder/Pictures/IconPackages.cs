/*
 * Looks up an icon in the icons.json of its package and wraps its body in a complete SVG element.
 * Svg splits the name, fetches the package through a cache that threads may share, and loads the
 * file on first use.
 */
using System.Collections.Concurrent;
using System.Text.Json;

namespace Norvi.ContentBuilder.Pictures;

/// <summary>The icons of the npm packages, as complete SVG texts.</summary>
public sealed class IconPackages(Workplace place)
{
    /// <summary>
    /// GetOrAdd may call its factory twice when threads meet; the Lazy still parses the file just
    /// once.
    /// </summary>
    private readonly ConcurrentDictionary<string, Lazy<JsonElement>> packages = new();

    /// <param name="icon">PACKAGE:ICON</param>
    public string Svg(string icon)
    {
        if (icon.Split(':') is not [var packageName, var name])
            throw new ContentFault($"\"{icon}\" names no icon");
        var package = packages.GetOrAdd(packageName, key => new Lazy<JsonElement>(() => Load(key))).Value;
        if (!package.GetProperty("icons").TryGetProperty(name, out var found))
            throw new ContentFault($"the package {packageName} has no picture \"{name}\"");
        var width = Size("width");
        var height = Size("height");
        return $"""
            <svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink"
                viewBox="0 0 {width} {height}" width="{width}" height="{height}">{found.GetProperty("body").GetString()}</svg>
            """;

        // The icon's own size wins, then the package's, then 16. An icon with only a width of 24,
        // in a package without sizes, becomes 24 by 16.
        int Size(string side) =>
            found.TryGetProperty(side, out var own) || package.TryGetProperty(side, out own) ? own.GetInt32() : 16;
    }

    private JsonElement Load(string package)
    {
        var file = Path.Combine(place.Icons, package, "icons.json");
        if (!File.Exists(file))
            throw new ContentFault($"the icon package {package} is missing: run \"npm ci\" in {place.Tool}");
        // The document is not disposed, since the cached element reads from it.
        return JsonDocument.Parse(File.ReadAllBytes(file)).RootElement;
    }
}
