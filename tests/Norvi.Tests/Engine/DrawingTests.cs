/*
 * Paints small scenes offscreen and compares the colours of chosen pixels with values worked out
 * by hand. Put places an object with its components under the root or another parent. Pixel,
 * Pixels and Bytes each run a frame before they read, so a change made in a test is seen by the
 * next reading. Small graphics at the end of the class count their paintings or fail on purpose,
 * to test repainting and recovery. The scene is static, hence the shared test collection.
 */
using System.Numerics;
using Norvi.Engine;
using Norvi.Tests.Hosting;
using SkiaSharp;

namespace Norvi.Tests.Engine;

/// <summary>What stands in the picture, read from single pixels of a window of 100 x 100.</summary>
[Collection(ApplicationTests.Name)]
public sealed class DrawingTests : IDisposable
{
    private static readonly Color Red = new(1, 0, 0);
    private static readonly Color Blue = new(0, 0, 1);

    private readonly TestRun run = new(100, 100);

    public DrawingTests()
    {
        run.Host.PaintsWhenAsked = false;
        // The reference size equals the window, so one unit is one pixel and places can be read
        // off directly.
        Canvas.ReferenceSize = new Vector2(100, 100);
    }

    public void Dispose() => run.Dispose();

    [Fact]
    public void The_shadow_of_a_faded_panel_hardly_shines_through_it()
    {
        Put(new Rect(0, 0, 100, 100), new Panel());
        Put(new Rect(10, 10, 80, 80), new Panel { Fill = Red, Tint = Color.White.WithAlpha(.4f), Shadows = [new Shadow(2, 6, new Color(0, 0, 0, .25f))] });
        // White and red both have full red, so any loss in this channel comes from the black
        // shadow. A shadow of .25 * .4 = .1 left whole under the panel would give about .4 * 255 +
        // .6 * 230 = 240, which is below the range.
        Assert.InRange(Bytes((50, 50)).Red, 247, 255);
    }

    /// <summary>Which quarters show: upper left, upper right, lower left, lower right.</summary>
    [Theory]
    [InlineData(FillMethod.Horizontal, FillOrigin.Left, true, .5f, "x.x.")]
    [InlineData(FillMethod.Horizontal, FillOrigin.Right, true, .5f, ".x.x")]
    [InlineData(FillMethod.Vertical, FillOrigin.Bottom, true, .5f, "..xx")]
    [InlineData(FillMethod.Vertical, FillOrigin.Top, true, .5f, "xx..")]
    [InlineData(FillMethod.Radial, FillOrigin.Top, true, .25f, ".x..")]
    [InlineData(FillMethod.Radial, FillOrigin.Top, false, .25f, "x...")]
    [InlineData(FillMethod.Radial, FillOrigin.Right, true, .75f, "x.xx")]
    [InlineData(FillMethod.Radial, FillOrigin.Bottom, true, .5f, "x.x.")]
    [InlineData(FillMethod.Radial, FillOrigin.Left, true, 1, "xxxx")]
    [InlineData(FillMethod.Radial, FillOrigin.Left, true, 0, "....")]
    public void A_filled_picture_shows_its_share(FillMethod method, FillOrigin origin, bool clockwise, float amount, string shown)
    {
        // The sprite is white, so its tint comes out as pure red. A radial fill starts at its
        // origin: a quarter from the top, clockwise, covers twelve to three o'clock, the upper
        // right. Counterclockwise it covers the upper left.
        Put(new Rect(0, 0, 100, 100), new Image
        {
            Sprite = Plain(),
            Color = Red,
            Kind = ImageKind.Filled,
            FillMethod = method,
            FillOrigin = origin,
            FillClockwise = clockwise,
            FillAmount = amount,
        });
        // The four points lie well inside the quarters, away from the edges of the fill, where
        // colours may be blended.
        var quarters = string.Concat(Pixels((30, 80), (70, 80), (30, 20), (70, 20)).Select(color => color == Red ? 'x' : '.'));
        Assert.Equal(shown, quarters);
    }

    [Fact]
    public void A_sliced_picture_keeps_its_border_and_a_tiled_one_its_size()
    {
        var framed = Sprite(10, new Padding(2), canvas =>
        {
            canvas.Clear(SKColors.Red);
            canvas.DrawRect(2, 2, 6, 6, new SKPaint { Color = SKColors.Blue });
        });
        // At .5 pixels per unit each sprite pixel covers 2 units. The border of 2 becomes 4 wide
        // on either side, so 2 and 47 are red while 6 and 43 are blue.
        Put(new Rect(0, 0, 50, 100), new Image { Sprite = framed, Kind = ImageKind.Sliced, PixelsPerUnit = .5f });
        // A tile is 10 pixels, or 20 units, wide. Measured from the left edge at 50, the points
        // lie at 1, 10, 20 and 30: border, middle, the next tile's border and its middle.
        Put(new Rect(50, 0, 50, 100), new Image { Sprite = framed, Kind = ImageKind.Tiled, PixelsPerUnit = .5f });
        Assert.Equal([Red, Blue, Blue, Red], Pixels((2, 50), (6, 50), (43, 50), (47, 50)));
        Assert.Equal([Red, Blue, Red, Blue], Pixels((51, 90), (60, 90), (70, 90), (80, 90)));
    }

    [Fact]
    public void A_panel_has_its_own_corners_outline_and_gradient()
    {
        var panel = new Panel { Corners = new Corners(0, 40, 0, 0), Upper = Color.Black, Lower = Color.White, BorderWidth = 10, BorderColor = Red };
        Put(new Rect(0, 0, 100, 100), panel);
        // The second corner value belongs to the upper right, the one place where the ground shows
        // instead of the red outline.
        Assert.Equal([Red, Color.White, Red, Red], Pixels((1, 98), (98, 98), (98, 1), (5, 50)));
        // The gradient runs from black at the top to white at the bottom. At y = 85 it has gone 15
        // % of the way, and .15 * 255 is about 38.
        Assert.Equal([(38, 38, 38), (127, 127, 127), (216, 216, 216)], [Bytes((50, 85)), Bytes((50, 50)), Bytes((50, 15))], Near);
        // Hit testing follows the rounded shape too, so the cut-off corner is no longer part of
        // the panel.
        Assert.Equal([true, false], ((Vector2[])[new(1, 98), new(98, 98)]).Select(panel.Hits));
    }

    [Fact]
    public void A_ring_runs_clockwise_from_its_start()
    {
        // Half of the 180 degrees is shown, from 90, which is three o'clock, to 180, which is six.
        // Only the lower right point is covered, and the middle stays open inside the thickness of
        // 20.
        Put(new Rect(0, 0, 100, 100), new Ring { Thickness = 20, Color = Red, Start = 90, Sweep = 180, Amount = .5f, RoundEnds = false });
        Assert.Equal([Color.White, Red, Color.White, Color.White], Pixels((83, 83), (83, 17), (17, 17), (50, 50)));
    }

    [Fact]
    public void A_picture_is_as_sharp_after_an_animation_as_without_one()
    {
        // Stripes of 8 pixels are drawn at half size, 4 units each from x = 10 on, so the points
        // read afterwards stand in four neighbouring stripes.
        var checks = Sprite(64, default, canvas =>
        {
            canvas.Clear(SKColors.White);
            for (var line = 0; line < 64; line += 16) canvas.DrawRect(line, 0, 8, 64, new SKPaint { Color = SKColors.Red });
        });
        var image = Put(new Rect(10, 10, 32, 32), new Image { Sprite = checks });
        var expected = Pixels((11, 20), (15, 20), (19, 20), (23, 20));
        Assert.Equal([Red, Color.White, Red, Color.White], expected);
        for (var step = 0; step < 5; step++)
        {
            // The scale goes .7, .775, .85, .925 and 1, so the last frame of the motion has the
            // size the picture began with.
            image.Rect.Scale = new Vector2(.7f + step * .075f);
            run.NextFrame();
        }
        var drawn = run.Host.DrawnFrames;
        Assert.Equal(expected, Pixels((11, 20), (15, 20), (19, 20), (23, 20)));
        // Reading four pixels runs four frames, but one of them is drawn: the first paints the
        // picture sharply after the motion, and the others find nothing changed.
        Assert.Equal(drawn + 1, run.Host.DrawnFrames);
    }

    [Fact]
    public void Clips_and_masks_cut_children_and_follow_their_object()
    {
        // The panel below is much larger than the clip, so whatever is white at (1, 1) and (60,
        // 20) was cut by the round corner or by the edge.
        var clip = Put(new Rect(0, 0, 40, 40), new Clip { Corners = Corners.Round });
        Put(new Rect(-50, -50, 200, 200), clip, new Panel { Fill = Red });
        Assert.Equal([Red, Color.White, Color.White], Pixels((20, 20), (1, 1), (60, 20)));

        // The inner clip never shows what the outer one hides.
        var inner = Put(new Rect(20, 0, 60, 40), clip, new Clip());
        Put(new Rect(0, 0, 60, 40), inner, new Panel { Fill = Blue });
        // Moving the outer clip takes everything below it along. The inner one then spans x = 20
        // to 80, but the outer ends at 40, so blue shows at 30 and not at 50.
        clip.Rect.Position += new Vector2(0, 50);
        Assert.Equal([Red, Blue, Color.White, Color.White], Pixels((10, 70), (30, 70), (50, 70), (20, 20)));

        // The left half of the sprite stays transparent. The mask lets its children show where the
        // sprite is opaque, which here is x = 70 to 90.
        var rightHalf = Sprite(10, default, canvas => canvas.DrawRect(5, 0, 5, 10, new SKPaint()));
        var mask = Put(new Rect(50, 0, 40, 40), new Mask { Sprite = rightHalf });
        Put(new Rect(0, 0, 40, 40), mask, new Panel { Fill = Red });
        Assert.Equal([Color.White, Red], Pixels((55, 20), (85, 20)));
    }

    [Fact]
    public void A_fading_group_does_not_show_what_it_covers()
    {
        var group = Put(new Rect(0, 0, 100, 100), new CanvasGroup { Alpha = .5f }, new Panel { Fill = Red });
        Put(new Rect(0, 0, 50, 100), group, new Panel { Fill = Blue });
        var single = Put(new Rect(0, 0, 50, 50), group, new CanvasGroup { Alpha = .5f });
        Put(new Rect(0, 0, 50, 50), single, new Panel { Fill = Color.White });
        // The group is blended as a whole, so no red shines through the blue. The white inside the
        // inner group is first mixed half and half with blue, giving (127, 127, 255), and then
        // again with the white ground, giving (191, 191, 255).
        Assert.Equal([(127, 127, 255), (255, 127, 127), (191, 191, 255)], [Bytes((20, 80)), Bytes((70, 80)), Bytes((20, 20))], Near);

        group.Get<CanvasGroup>()!.Alpha = 0;
        Assert.Equal(Color.White, Pixel((20, 80)));
    }

    [Fact]
    public void What_reaches_into_the_window_is_drawn_although_its_object_lies_outside()
    {
        // The panel ends at x = -10, but its blurred shadow reaches across the window's edge.
        Put(new Rect(-60, 20, 50, 50), new Panel { Shadows = [new Shadow(0, 30, Color.Black)] });
        var moved = new SceneObject("moved") { Components = { new Panel { Fill = Blue } } };
        // The parent lies at x = 200, outside the window, and its child 120 to the left of it, at
        // 80 to 100. Leaving out children because their parent is out of sight would lose it.
        Put(new Rect(200, 0, 10, 10)).Children.Add(moved);
        moved.Rect.Place(Vector2.Zero, new Vector2(20), new Vector2(-120, 0));
        Assert.NotEqual(Color.White, Pixel((2, 45)));
        Assert.Equal(Blue, Pixel((90, 10)));
    }

    [Fact]
    public void A_graphic_that_fails_costs_one_log_entry_and_its_own_place()
    {
        Put(new Rect(0, 0, 50, 100), new Faulty());
        Put(new Rect(50, 0, 50, 100), new Panel { Fill = Blue });
        // The faulty graphic leaves a clip of 1 x 1 on the canvas. The panel beside it shows only
        // if the canvas is restored after the exception.
        Assert.Equal(Blue, Pixel((70, 50)));
        Assert.Contains("drawing Faulty", Assert.Single(run.Faults));
    }

    [Fact]
    public void A_fault_below_a_clip_leaves_the_next_frame_a_clean_canvas()
    {
        var ground = new Panel { Fill = Red };
        Put(new Rect(0, 0, 100, 100), ground);
        // The failing graphic stands inside a clip from 40 to 60 and throws outside Paint, while
        // that clip is in force.
        Put(new Rect(0, 0, 10, 10), Put(new Rect(40, 40, 20, 20), new Clip()), new FailsOutsideItsPainting());
        run.NextFrame();
        Assert.Single(run.Faults);

        ground.Fill = Blue;
        // The point lies outside the clip of the failed frame, so it would stay red if that clip
        // were still on the canvas.
        Assert.Equal(Blue, Pixel((2, 2)));
    }

    [Fact]
    public void A_minimised_window_is_painted_only_when_it_shows_again()
    {
        var ground = new Panel { Fill = Red };
        Put(new Rect(0, 0, 100, 100), ground);
        run.NextFrame();
        run.Host.IsMinimised = true;
        ground.Fill = Blue;
        // A frame has run since the colour changed, yet the picture is still the one from before
        // the window was minimised.
        Assert.Equal(Red, Pixel((2, 2)));

        run.Host.IsMinimised = false;
        Assert.Equal(Blue, Pixel((2, 2)));
    }

    [Fact]
    public void Only_what_has_changed_is_painted_again()
    {
        var still = new Counting();
        Put(new Rect(10, 10, 20, 20), still);
        var red = Put(new Rect(50, 50, 20, 20), new Panel { Fill = Red });
        var blue = Put(new Rect(60, 60, 20, 20), new Panel { Fill = Blue });
        Assert.Equal(Blue, Pixel((65, 65)));

        // Blue was added later and covers the overlap. Taking its sibling index puts red on top.
        red.SiblingIndex = blue.SiblingIndex;
        Assert.Equal(Red, Pixel((65, 65)));
        red.Rect.Position += new Vector2(25, 0);
        // Red now spans x = 75 to 95. The place it left must be cleared, and the part of blue it
        // had covered must come back.
        Assert.Equal([Color.White, Blue, Red], Pixels((55, 55), (65, 65), (90, 55)));
        red.Destroy();
        Assert.Equal(Color.White, Pixel((90, 55)));
        // The still object lies apart from all the changes, so one painting has to do for every
        // frame of this test.
        Assert.Equal(1, still.Paintings);
    }

    private static SceneObject Put(Rect place, params Component[] components) => Put(place, Scene.Root, components);

    /// <summary>
    /// The place is counted from the parent's lower left corner. The object takes the name of its
    /// first component's type, and the components keep the order in which they are given.
    /// </summary>
    private static SceneObject Put(Rect place, SceneObject parent, params Component[] components)
    {
        var item = new SceneObject(components.FirstOrDefault()?.GetType().Name ?? "empty");
        foreach (var component in components) item.Components.Add(component);
        item.Rect.Place(Vector2.Zero, place.Size, place.Position);
        parent.Children.Add(item);
        return item;
    }

    private static Sprite Plain() => Sprite(8, default, canvas => canvas.Clear(SKColors.White));

    private static Sprite Sprite(int size, Padding border, Action<SKCanvas> draw)
    {
        // A new surface is transparent, so whatever the callback doesn't draw stays clear. The
        // snapshot is an image of its own and remains usable after the surface is disposed.
        using var surface = SKSurface.Create(new SKImageInfo(size, size));
        draw(surface.Canvas);
        return new Sprite("made here", surface.Snapshot(), border);
    }

    /// <summary>
    /// Each place costs a frame of its own, which matters to tests that count drawn frames or
    /// paintings.
    /// </summary>
    private Color[] Pixels(params (int X, int Y)[] places) => [.. places.Select(Pixel)];

    /// <summary>The colour at a place counted from the lower left corner.</summary>
    private Color Pixel((int X, int Y) place)
    {
        var (red, green, blue) = Bytes(place);
        return new Color(red / 255f, green / 255f, blue / 255f);
    }

    private (int Red, int Green, int Blue) Bytes((int X, int Y) place)
    {
        run.NextFrame();
        using var picture = run.Host.Snapshot();
        using var pixels = picture.PeekPixels();
        // Skia counts rows from the top while the tests count from the bottom, so y = 0 is row 99
        // of the 100.
        var color = pixels.GetPixelColor(place.X, 99 - place.Y);
        return (color.Red, color.Green, color.Blue);
    }

    /// <summary>
    /// Blending and gradients round differently by a step or so, hence the allowance of 2 for each
    /// channel.
    /// </summary>
    private static bool Near((int Red, int Green, int Blue) left, (int Red, int Green, int Blue) right) =>
        Math.Abs(left.Red - right.Red) <= 2 && Math.Abs(left.Green - right.Green) <= 2 && Math.Abs(left.Blue - right.Blue) <= 2;

    private sealed class Counting : Graphic
    {
        public int Paintings { get; private set; }

        public override void Paint(SKCanvas canvas, Vector2 size, Color paintColor) => Paintings++;
    }

    /// <summary>Its reach is asked twice in a frame: when the changes are sought, and then on the way to painting it.</summary>
    private sealed class FailsOutsideItsPainting : Graphic
    {
        private int questions;

        /// <summary>
        /// The count goes on over all frames, so the fault comes once, at the second question, and
        /// later frames get 0.
        /// </summary>
        public override float Overhang => ++questions == 2 ? throw new InvalidOperationException("no") : 0;

        public override void Paint(SKCanvas canvas, Vector2 size, Color paintColor) { }
    }

    private sealed class Faulty : Graphic
    {
        public override void Paint(SKCanvas canvas, Vector2 size, Color paintColor)
        {
            // The clip is left on the canvas on purpose when the exception is thrown.
            canvas.ClipRect(SKRect.Create(1, 1));
            throw new InvalidOperationException("no");
        }
    }
}
