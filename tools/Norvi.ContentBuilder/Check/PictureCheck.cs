/*
 * Decodes the finished pictures and reports those that show nothing. Problems loads the first
 * single file of each sprite, then Atlas cuts each sprite out of its atlas at the place that the
 * table beside it gives. Both leave the verdict to IsSeen.
 */
using Norvi.ContentBuilder.Pictures;
using Norvi.ContentBuilder.Tables;
using SkiaSharp;

namespace Norvi.ContentBuilder.Check;

/// <summary>Looks whether every picture of the table can be seen, alone and in its atlas.</summary>
public sealed class PictureCheck(Workplace place, IEnumerable<Sprite> sprites)
{
    public IEnumerable<string> Problems()
    {
        var files = from sprite in sprites
                    from file in PicturePiece.SingleFiles(sprite).Take(1)
                    where !IsSeen(Load(file))
                    select $"{file} shows nothing";
        return files.Concat(PicturePiece.Atlases.SelectMany(Atlas));
    }

    private IEnumerable<string> Atlas(string name)
    {
        using var atlas = Load($"Resources/Atlases/{name}.png");
        // After the heading, each row has a name and then whole numbers, of which the first four
        // are left, top, width and height in pixels.
        var places = TabTable.Read(Path.Combine(place.Pack, "Resources", "Atlases", name + ".tsv")).Skip(1)
            .ToDictionary(row => row[0], row => row.Cells.Skip(1).Select(int.Parse).ToArray());
        foreach (var sprite in sprites.Where(sprite => PicturePiece.AtlasOf(sprite) == name))
        {
            using var part = new SKBitmap();
            // One message covers a sprite without a place, an atlas that could not be loaded, an
            // area that can't be cut out and a part of a single colour.
            if (!places.TryGetValue(PicturePiece.NameInAtlas(sprite), out var place)
                || atlas?.ExtractSubset(part, SKRectI.Create(place[0], place[1], place[2], place[3])) != true || !IsSeen(part))
            {
                yield return $"{name} does not show {sprite.Name}";
            }
        }
    }

    private SKBitmap? Load(string file) => SKBitmap.Decode(Path.Combine(place.Pack, file));

    /// <summary>
    /// At least two different pixel values make a picture visible. An empty or plain area has one,
    /// and a file that can't be decoded is null; both count as unseen.
    /// </summary>
    private static bool IsSeen(SKBitmap? picture) => picture?.Pixels.Distinct().Skip(1).Any() == true;
}
