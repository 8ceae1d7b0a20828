/*
 * Measures whole frames of a scene in which a tenth of the icons change. Measure builds all icons
 * once, in a grid under the scene root, and keeps them in an array. Each run passes the next group
 * of them to Change and then runs one frame, so the figure covers both the changes and the frame
 * that they cause.
 */
using System.Numerics;
using Norvi.Engine;

namespace Norvi.Benchmarks;

/// <summary>A frame, drawn without a graphics card, of 300 icons with their names, of which 30 move, change their colour and their name.</summary>
internal sealed class SceneBenchmark() : Benchmark("scene-300", 8, "ms")
{
    private const int Icons = 300;
    private const int Changing = 30;
    private const int Columns = 25;

    public override double Measure()
    {
        using var loop = new FrameLoop(new OffscreenHost());
        var atlas = Resources.Load<SpriteAtlas>("UIAssetsAtlasSprites") ?? throw new InvalidOperationException("The content is missing.");
        var pictures = atlas.Sprites.Values.ToArray();
        var icons = Enumerable.Range(0, Icons).Select(index => Icon(index, pictures[index % pictures.Length])).ToArray();
        return MedianMilliseconds(run =>
        {
            // The group moves on by 30 and wraps: run 0 changes icons 0 to 29, run 9 icons 270 to
            // 299, run 10 the first ones again.
            for (var change = 0; change < Changing; change++) Change(icons[(run * Changing + change) % Icons], run);
            loop.RunFrame();
        });
    }

    private static SceneObject Icon(int index, Sprite picture)
    {
        // Integer division gives the row: index 26 is column 1, row 1, at (53, 68).
        var place = new Vector2(index % Columns * 51 + 2, index / Columns * 66 + 2);
        var icon = new SceneObject("icon") { Components = { new Image { Sprite = picture, Color = Color.FromHex("#0072FF") } } };
        var label = new SceneObject("label") { Components = { new Label { Text = $"Icon {index}", Size = 12, Align = Alignment.MiddleCenter, Color = Color.Black } } };
        label.Rect.Place(Vector2.Zero, new Vector2(48, 16), new Vector2(0, -16));
        icon.Rect.Place(Vector2.Zero, new Vector2(48), place + new Vector2(0, 16));
        icon.Children.Add(label);
        icon.SetParent(Scene.Root);
        return icon;
    }

    private static void Change(SceneObject icon, int run)
    {
        // The shade goes from .5 to .99 in steps of a hundredth, then starts again after 50 runs.
        icon.Get<Image>()!.Tint = Color.White.Shade(.5f + run % 50 / 100f);
        icon.Rect.Position += new Vector2(0, run % 2 == 0 ? 1 : -1);
        icon.Find<Label>()!.Text = $"Run {run}";
    }
}
