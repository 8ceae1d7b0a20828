/*
 * Turns a row of the picture table into an image. Draw picks a method by the sprite's kind; each
 * makes a Drawing of fixed height, lays one or more layers on it and returns the finished image.
 * Svg supplies the text of a layer, from a drawing file or an icon package, with currentColor
 * already replaced. Card is also open to callers that have no sprite.
 */
using Norvi.ContentBuilder.Tables;
using SkiaSharp;

namespace Norvi.ContentBuilder.Pictures;

/// <summary>Draws the rows of the picture table, each kind in its own manner.</summary>
public sealed class SpriteDrawer(Workplace place, IconPackages icons)
{
    private const int SymbolSize = 192;
    private const int PictureSize = 256;

    /// <summary>
    /// A topic without a ground fails the condition of its case and ends in the last one, hence the
    /// wording of that fault.
    /// </summary>
    public SKImage Draw(Sprite sprite) => sprite.Row.Do(() => sprite.Kind switch
    {
        "symbol" => Symbol(sprite),
        "pattern" => Filled(sprite, 560, 560),
        "banner" => Filled(sprite, 1920, 540),
        "app icon" => Filled(sprite, PictureSize, PictureSize),
        "topic" when sprite.Ground is { } ground => Card(sprite.Layers[0], ground, PictureSize, 168),
        "achievement" => Medal(sprite),
        "flag" => Flag(sprite),
        _ => throw new ContentFault($"\"{sprite.Kind}\" is no kind of picture, or a topic without a ground"),
    });

    /// <summary>A coloured picture on a plain square ground.</summary>
    public SKImage Card(string icon, string ground, int size, float pictureSize)
    {
        using var drawing = new Drawing(size, size, ground);
        drawing.Lay(Svg(icon), Drawing.Square(size / 2f, size / 2f, pictureSize));
        return drawing.Finish();
    }

    /// <summary>White on nothing, with a margin when it is square; wider ones fill their box.</summary>
    private SKImage Symbol(Sprite sprite)
    {
        var svg = Svg(sprite.Layers[0]);
        // Only strokes written exactly as width 2 change; a drawing with other widths keeps them.
        if (sprite.Stroke is { } stroke)
            svg = svg.Replace("stroke-width=\"2\"", $"stroke-width=\"{stroke}\"");
        var size = Drawing.SizeOf(svg);
        if (size.Width > size.Height)
        {
            // The height stays and the width follows the proportions: 48 by 24 becomes 384 by 192.
            using var wide = new Drawing((int)MathF.Round(SymbolSize * size.Width / size.Height), SymbolSize);
            wide.Lay(svg, wide.Canvas.LocalClipBounds);
            return wide.Finish();
        }

        using var drawing = new Drawing(SymbolSize, SymbolSize);
        // 168 of 192 leaves a margin of 12 on each side.
        drawing.Lay(svg, Drawing.Square(SymbolSize / 2f, SymbolSize / 2f, 168));
        return drawing.Finish();
    }

    private SKImage Filled(Sprite sprite, int width, int height)
    {
        using var drawing = new Drawing(width, height);
        // The ground is not painted behind the picture but replaces currentColor within it. The
        // picture is fitted whole, so one with other proportions than the box leaves transparent
        // strips.
        drawing.Lay(Svg(sprite.Layers[0], sprite.Ground), SKRect.Create(width, height));
        return drawing.Finish();
    }

    private SKImage Medal(Sprite sprite)
    {
        using var drawing = new Drawing(PictureSize, PictureSize);
        drawing.Lay(Svg(sprite.Layers[0]), SKRect.Create(PictureSize, PictureSize));
        // The second layer goes on top of the first, at half its size and in the middle. A medal
        // therefore needs two layers in this order.
        drawing.Lay(Svg(sprite.Layers[1]), Drawing.Square(128, 128, 128));
        return drawing.Finish();
    }

    /// <summary>Languages that share a flag, or have none, are told apart by letters.</summary>
    private SKImage Flag(Sprite sprite)
    {
        using var drawing = new Drawing(PictureSize, PictureSize);
        // A layer "tag AB" stands for the letters AB; null means that the flag needs none.
        var tag = sprite.Layers.FirstOrDefault(layer => layer.StartsWith("tag "))?[4..];
        using var paint = new SKPaint { IsAntialias = true };
        // With a tag as the first layer there is no flag to show: the letters stand large on a
        // plain disc.
        if (sprite.Layers[0].StartsWith("tag "))
        {
            paint.Color = SKColor.Parse("#5b6b82");
            drawing.Canvas.DrawCircle(128, 128, 120, paint);
            Letters(drawing, tag!, 128, 96, 71, "#fff");
            return drawing.Finish();
        }

        drawing.Lay(Svg(sprite.Layers[0]), Drawing.Square(128, 128, 240));
        if (tag is not null)
        {
            // The plate grows with the text: two letters give 144, from x 56 to 200. It spans y
            // 160 to 240, so the letters are centred at 200.
            var width = (50 * tag.Length) + 44;
            paint.Color = SKColors.White;
            drawing.Canvas.DrawRoundRect(SKRect.Create(128 - (width / 2f), 160, width, 80), 40, 40, paint);
            Letters(drawing, tag, 200, 64, 47, "#222");
        }

        return drawing.Finish();
    }

    private void Letters(Drawing drawing, string text, float middleY, float size, float step, string colour)
    {
        for (var i = 0; i < text.Length; i++)
        {
            // The letters are icons too, so the result does not depend on installed fonts. The
            // thicker stroke must be set before the text is laid.
            var letter = icons.Svg($"tabler:letter-{char.ToLowerInvariant(text[i])}")
                .Replace("stroke-width=\"2\"", "stroke-width=\"3\"").Replace("currentColor", colour);
            // Letters spread evenly around x 128: two with a step of 71 stand at 92.5 and 163.5, a
            // single one at 128.
            drawing.Lay(letter, Drawing.Square(128 + ((i - ((text.Length - 1) / 2f)) * step), middleY, size));
        }
    }

    /// <summary>
    /// The ending decides the source: ".svg" means a file among the pictures, anything else an icon
    /// as PACKAGE:ICON. Without a colour, currentColor becomes white.
    /// </summary>
    private string Svg(string layer, string? colour = null)
    {
        var file = place.Source("pictures", layer);
        if (layer.EndsWith(".svg") && !File.Exists(file))
            throw new ContentFault($"there is no drawing {layer}");
        return (layer.EndsWith(".svg") ? File.ReadAllText(file) : icons.Svg(layer)).Replace("currentColor", colour ?? "#fff");
    }
}
