/*
 * Puts three pictures into the scene's root, at lefts of 20, 140 and 260, to compare ways of
 * drawing: plain with a colour, filled radially to 0.7, and tiled. Open draws one orange dot and
 * shares its sprite among all three images; Picture gives each image an object and a place.
 */
using System.Numerics;
using Norvi.Engine;
using SkiaSharp;

namespace Norvi.Core;

/// <summary>Every way of drawing on one page, to look at in a real window.</summary>
internal static class DrawingScene
{
    public static void Open()
    {
        var icon = Dot(192);
        Scene.Root.Children.Add(Picture("simple", new Image { Sprite = icon, Color = Color.FromHex("#0072FF") }, 20));
        Scene.Root.Children.Add(Picture("radial", new Image { Sprite = icon, Kind = ImageKind.Filled, FillMethod = FillMethod.Radial, FillOrigin = FillOrigin.Top, FillAmount = .7f }, 140));
        Scene.Root.Children.Add(Picture("tiled", new Image { Sprite = icon, Kind = ImageKind.Tiled, PixelsPerUnit = 8 }, 260));
    }

    private static SceneObject Picture(string name, Image image, float left)
    {
        var item = new SceneObject(name) { Components = { image } };
        item.Rect.Place(Vector2.Zero, new Vector2(100), new Vector2(left, 600));
        return item;
    }

    private static Sprite Dot(int size)
    {
        using var surface = SKSurface.Create(new SKImageInfo(size, size));
        using var paint = new SKPaint { IsAntialias = true, Color = SKColors.Orange };
        // At size 192 the centre is 96 and the radius 92, so four pixels stay free around the
        // circle for its smoothed edge.
        surface.Canvas.DrawCircle(size / 2f, size / 2f, size / 2f - 4, paint);
        return new Sprite("dot", surface.Snapshot());
    }
}
