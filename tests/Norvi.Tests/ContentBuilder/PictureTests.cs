/*
 * Draws sprites from a tiny icon package written into a temporary folder, and checks the pixels,
 * the messages for missing pictures and the palette encoding. SpriteDrawer gets its icons through
 * IconPackages, which reads the package from the workplace. The palette tests encode pixels with
 * PalettePng and then either decode them again for comparison or search the raw bytes.
 */
using Norvi.ContentBuilder;
using Norvi.ContentBuilder.Pictures;
using Norvi.ContentBuilder.Tables;
using Norvi.Tests.Hosting;
using SkiaSharp;

namespace Norvi.Tests.ContentBuilder;

/// <summary>How the builder draws pictures and writes them small.</summary>
public sealed class PictureTests : IDisposable
{
    private readonly TemporaryFolder repository = new();
    private readonly SpriteDrawer drawer;

    public PictureTests()
    {
        var place = new Workplace(repository.Path);
        Directory.CreateDirectory(Path.Combine(place.Icons, "shapes"));
        // The path fills the whole 10 by 10 field, so any clear edge in the result is a margin
        // added by the drawer. Its currentColor leaves the colour to the drawer as well.
        File.WriteAllText(Path.Combine(place.Icons, "shapes", "icons.json"), """
            {"width":10,"height":10,"icons":{"box":{"body":"<path fill=\"currentColor\" d=\"M0 0H10V10H0Z\"/>"}}}
            """);
        drawer = new SpriteDrawer(place, new IconPackages(place));
    }

    [Fact]
    public void A_symbol_is_white_with_a_margin()
    {
        using var picture = SKBitmap.FromImage(Draw("shapes:box"));
        Assert.Equal((192, 192), (picture.Width, picture.Height));
        // The box covers pixels 12 to 179, which is 168 of 192 and leaves 12 on each side; pixel
        // 11 is the last clear one.
        Assert.Equal(SKColors.White, picture.GetPixel(12, 179));
        Assert.Equal(0, picture.GetPixel(11, 100).Alpha);
    }

    /// <summary>
    /// The three sources fail at different steps: a known package without the picture, an unknown
    /// package, and a path to a drawing file. Row 7 comes from the TabRow built in Draw.
    /// </summary>
    [Theory]
    [InlineData("shapes:ball", "sprites.tsv, row 7: the package shapes has no picture \"ball\"")]
    [InlineData("stars:box", "sprites.tsv, row 7: the icon package stars is missing")]
    [InlineData("drawn/box.svg", "sprites.tsv, row 7: there is no drawing drawn/box.svg")]
    public void A_missing_picture_is_refused_with_its_row(string source, string reason) =>
        Assert.StartsWith(reason, Assert.Throws<ContentFault>(() => Draw(source)).Message);

    [Fact]
    public void A_palette_keeps_a_drawing_as_it_looks()
    {
        using var drawing = new Drawing(64, 48);
        using var paint = new SKPaint { IsAntialias = true, Color = SKColors.OrangeRed };
        // Fractional radii, smooth edges and a half-clear circle over an opaque one give many
        // mixed colours and alphas, which are hard for a palette.
        drawing.Canvas.DrawCircle(24, 24, 20.3f, paint);
        paint.Color = SKColors.SteelBlue.WithAlpha(120);
        drawing.Canvas.DrawCircle(40, 22, 17.7f, paint);
        using var image = drawing.Finish();
        using var pixels = image.PeekPixels();

        using var before = SKBitmap.FromImage(image);
        using var after = SKBitmap.Decode(PalettePng.Encode(pixels));
        // Zip stops at the shorter list, so the sizes have to be compared first.
        Assert.Equal((64, 48), (after.Width, after.Height));
        // Colour differences are weighted by the lower alpha: 200 steps apart at alpha 10 count as
        // about 8 and pass, while 30 steps between opaque pixels fail.
        Assert.All(before.Pixels.Zip(after.Pixels), pair => Assert.InRange(Difference(pair.First, pair.Second), 0, 21));
    }

    [Fact]
    public void A_palette_without_clear_colours_has_no_list_of_them()
    {
        using var pixels = drawer.Card("shapes:box", "#e0eeff", 32, 20).PeekPixels();
        // A PNG palette keeps its alpha values in a tRNS chunk; on an opaque card it would only
        // add bytes.
        Assert.Equal(-1, PalettePng.Encode(pixels).AsSpan().IndexOf("tRNS"u8));
    }

    public void Dispose() => repository.Dispose();

    /// <summary>As the eye sees it: what is hardly there has hardly a colour.</summary>
    private static double Difference(SKColor a, SKColor b) => Math.Max(
        Math.Abs(a.Alpha - b.Alpha),
        new[] { a.Red - b.Red, a.Green - b.Green, a.Blue - b.Blue }.Max(Math.Abs) * Math.Min(a.Alpha, b.Alpha) / 255.0);

    private SKImage Draw(string source) =>
        drawer.Draw(new Sprite(new TabRow("sprites.tsv", 7, ["UIAtlas/Box", "symbol", source])));
}
