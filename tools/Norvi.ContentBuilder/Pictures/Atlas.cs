/*
 * Packs pictures in rows on one sheet and returns the sheet as PNG, with a tab-separated list of
 * places. The constructor sorts the pictures, Place gives each a rectangle, and Build pairs
 * pictures and rectangles by position, so both must keep the same order.
 */
using System.Text;
using SkiaSharp;

namespace Norvi.ContentBuilder.Pictures;

/// <summary>Many pictures in one, with a list of their places.</summary>
public sealed class Atlas(IEnumerable<(string Name, SKImage Image)> pictures)
{
    private const int Gap = 4;

    // The tall ones first, so that no row wastes height; by name within, so that the same pictures give the same atlas.
    private readonly (string Name, SKImage Image)[] pictures =
        [.. pictures.OrderByDescending(picture => picture.Image.Height).ThenBy(picture => picture.Name, StringComparer.Ordinal)];

    public (byte[] Png, byte[] List) Build()
    {
        var places = Place(out var width, out var height);
        using var drawing = new Drawing(width, height);
        var list = new StringBuilder("name\tx\ty\twidth\theight\n");
        foreach (var ((name, image), place) in pictures.Zip(places))
        {
            drawing.Canvas.DrawImage(image, place.Left, place.Top, SKSamplingOptions.Default);
            list.Append($"{name}\t{place.Left}\t{place.Top}\t{place.Width}\t{place.Height}\n");
        }

        using var finished = drawing.Finish();
        return (PictureFile.ToPng(finished), Encoding.UTF8.GetBytes(list.ToString()));
    }

    private List<SKRectI> Place(out int width, out int height)
    {
        // The gap counts with each picture, and long keeps the product from overflowing.
        var area = pictures.Sum(picture => (long)(picture.Image.Width + Gap) * (picture.Image.Height + Gap));
        // The sheet comes out roughly square, but never narrower than the widest picture. Four
        // pictures of 100 by 100 give an area of 43264 and a limit of about 212: two fit in a row
        // (204), the third starts a new one at y 104. Max throws when there are no pictures.
        var limit = Math.Max(Math.Sqrt(area) * 1.02, pictures.Max(picture => picture.Image.Width));
        var places = new List<SKRectI>();
        int x = 0, y = 0, row = 0;
        width = 0;
        foreach (var (_, image) in pictures)
        {
            if (x > 0 && x + image.Width > limit)
            {
                y += row + Gap;
                x = row = 0;
            }

            places.Add(SKRectI.Create(x, y, image.Width, image.Height));
            width = Math.Max(width, x + image.Width);
            row = Math.Max(row, image.Height);
            x += image.Width + Gap;
        }

        height = y + row;
        return places;
    }
}
