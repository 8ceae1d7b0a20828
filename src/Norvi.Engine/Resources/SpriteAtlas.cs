using System.Globalization;
using SkiaSharp;

namespace Norvi.Engine;

/// <summary>Many small pictures that are kept in one file and found by name.</summary>
public sealed class SpriteAtlas : IDisposable
{
    private readonly Dictionary<string, Sprite> sprites = [];

    /// <summary>Cuts the picture up by a list with a header line and then name, x, y, width and height, separated by tabs.</summary>
    /// <remarks>Each sprite has pixels of its own: it shrinks without a rim of its neighbours.</remarks>
    internal SpriteAtlas(string name, SKImage sheet, string list)
    {
        Name = name;
        foreach (var line in list.Split('\n').Skip(1))
        {
            var cells = line.TrimEnd('\r').Split('\t');
            if (cells.Length < 5) continue;
            if (Area(cells) is { } area && SKRectI.Create(sheet.Width, sheet.Height).Contains(area) && !area.IsEmpty)
                sprites[cells[0]] = new Sprite(cells[0], Shapes.Slim(sheet.Subset(area)));
            else
                Log.Warning($"The atlas \"{name}\" has no place for \"{cells[0]}\".");
        }
    }

    public string Name { get; }

    public IReadOnlyDictionary<string, Sprite> Sprites => sprites;

    public Sprite? Find(string name) => sprites.GetValueOrDefault(name);

    public void Dispose()
    {
        foreach (var sprite in sprites.Values) sprite.Dispose();
    }

    private static SKRectI? Area(string[] cells)
    {
        Span<int> numbers = stackalloc int[4];
        for (var index = 0; index < 4; index++)
        {
            if (!int.TryParse(cells[index + 1], NumberStyles.None, CultureInfo.InvariantCulture, out numbers[index])) return null;
        }
        return SKRectI.Create(numbers[0], numbers[1], numbers[2], numbers[3]);
    }
}
