/*
 * Draws panels, shadows, pictures, rings, tiled and filled images, clips and masks on seven cards
 * over a gradient page. Open places the cards and passes each to one Add method, which fills it
 * through Put with positions counted from the card's corner. Nothing reacts to a click: the
 * buttons are panels and labels painted as they would look in a given state. Small factories such
 * as ActionButton, RoundButton, Icon and Text make a new component at each call, so callers may
 * change what they get.
 */
using System.Numerics;

namespace Norvi.app.system;

/// <summary>Every way of drawing on one page, to look at in a real window.</summary>
internal static class DrawingScene
{
    private static readonly Color Blue = Color.FromHex("#0072FF");
    private static readonly Color Purple = Color.FromHex("#9C3E99");
    private static readonly Color Green = Color.FromHex("#19B046");
    private static readonly Color Track = Color.FromHex("#E6E9F0");
    private static readonly Color Ink = Color.FromHex("#404040");

    /// <summary>
    /// The cards and some panels on them are given this one array, so a change here shows in all of
    /// them.
    /// </summary>
    private static readonly Shadow[] CardShadows =
        [new(1, 2, Color.FromHex("#263254").WithAlpha(.06f)), new(6, 20, Color.FromHex("#263254").WithAlpha(.08f))];

    /// <summary>
    /// Asks for the atlas at each use instead of holding it. Without an atlas the callers skip Find
    /// and pass on a null sprite.
    /// </summary>
    private static SpriteAtlas? Icons => Resources.Load<SpriteAtlas>("UIAssetsAtlasSprites");

    public static void Open()
    {
        var page = new SceneObject("page") { Rect = { AnchorMin = Vector2.Zero, AnchorMax = Vector2.One, OffsetMin = Vector2.Zero, OffsetMax = Vector2.Zero } };
        page.Components.Add(new Panel { Upper = Color.FromHex("#F2F8FF"), Lower = Color.FromHex("#E0EEFF") });
        Scene.Root.Children.Add(page);
        // The cards form two columns 12 apart: 28 + 788 + 12 = 828. Rows keep the same gap, as in
        // 18 + 130 + 12 = 160, and the tall card on the right ends at 315 like the second on the
        // left. Changing one size means moving its neighbours.
        AddButtons(Card(page, 28, 18, 788, 130));
        AddRoundButtons(Card(page, 28, 160, 788, 155));
        AddPictures(Card(page, 28, 327, 788, 170));
        AddRings(Card(page, 828, 18, 422, 297));
        AddField(Card(page, 828, 327, 422, 170));
        AddFilled(Card(page, 28, 509, 788, 170));
        AddClips(Card(page, 828, 509, 422, 170));
    }

    private static void AddButtons(SceneObject card)
    {
        Put(card, 20, 40, 106, 49, ActionButton(1), Text("Start", 17, Color.White));
        Put(card, 150, 40, 106, 49, ActionButton(1.1f), Text("Over", 17, Color.White));
        Put(card, 280, 40, 106, 49, ActionButton(.85f), Text("Pressed", 17, Color.White));
        // The two focus rings reach 5 and 10 beyond the button at 410, 40, and their corners grow
        // alike from 14 to 19 and 24. They are added before the button, which therefore comes
        // later among the card's children.
        Put(card, 405, 35, 116, 59, new Panel { Corners = 19, Fill = Color.Clear, BorderWidth = 3, BorderColor = Blue });
        Put(card, 400, 30, 126, 69, new Panel { Corners = 24, Fill = Color.Clear, BorderWidth = 5, BorderColor = Blue.WithAlpha(.2f) });
        Put(card, 410, 40, 106, 49, ActionButton(1), Text("Focused", 17, Color.White));
        var disabled = Put(card, 540, 40, 106, 49, ActionButton(1), Text("Disabled", 17, Color.White));
        // Set on the object, so that one alpha fades panel and label together.
        disabled.Components.Add(new CanvasGroup { Alpha = .4f });
        Put(card, 665, 40, 106, 49, new Panel { Corners = 14, BorderWidth = 2, BorderColor = Color.FromHex("#E2E5EC") }, Text("Cancel", 17, Ink));
    }

    private static void AddRoundButtons(SceneObject card)
    {
        float left = 20;
        foreach (var size in (float[])[59, 59, 88, 24, 12])
        {
            var button = Put(card, left, 70 - size / 2, size, size, RoundButton(Purple));
            // The icon takes .48 of the button, and .26 on either side makes up the whole, so it
            // stays centred at any size.
            Put(button, size * .26f, size * .26f, size * .48f, size * .48f, Icon("UIAtlas/ActivityIcon-Practice", Color.White));
            left += size + 30;
        }
        // Goes on from where the buttons left off, at 412; the last icon ends at 672 of the card's
        // 788.
        foreach (var size in (float[])[24, 32, 48, 96])
        {
            Put(card, left, 70 - size / 2, size, size, Icon("UIAtlas/ActivityIcon-Practice", Ink));
            left += size + 20;
        }
    }

    private static void AddPictures(SceneObject card)
    {
        var picture = Resources.Load<Sprite>("TopicIcons/animals");
        var frame = Put(card, 20, 40, 90, 90, new Panel { Corners = 24, Shadows = CardShadows });
        // An inset of 8 on both sides leaves 90 - 16 = 74, and corners of 24 - 8 = 16 keep the
        // border equally wide around the bends.
        Put(frame, 8, 8, 74, 74, new Image { Sprite = picture, Corners = 16 });
        var right = Put(card, 150, 40, 90, 90, new Panel { Corners = 24, Fill = Green, Shadows = CardShadows });
        Put(right, 8, 8, 74, 74, new Image { Sprite = picture, Corners = 16 });
        // A badge that overhangs the frame by 10 at the top and at the right, where 60 + 40 = 100
        // against 90.
        Put(right, 60, -10, 40, 40, new Panel { Corners = Corners.Round, Fill = Green, BorderWidth = 3 });
        Put(card, 290, 40, 90, 90, new Image { Sprite = picture, Corners = Corners.Round });
        // The box is twice as wide as high, to show a picture keeping its own proportions instead
        // of being stretched.
        Put(card, 420, 40, 120, 60, new Image { Sprite = picture, PreserveAspect = true });
        Put(card, 560, 40, 200, 70, new Panel { Corners = new Corners(20, 20, 20, 5), Shadows = CardShadows }, Text("píngguǒ", 20, Ink));
    }

    private static void AddRings(SceneObject card)
    {
        // Two rings share one object: the whole track comes first and the part that is reached
        // second, so their order matters.
        Put(card, 20, 30, 83, 83, new Ring { Thickness = 7, Color = Track }, new Ring { Thickness = 7, Color = Blue, Amount = .35f });
        Put(card, 120, 30, 83, 83, new Ring { Thickness = 7, Color = Track }, new Ring { Thickness = 7, Color = Blue, Amount = 1 });
        Put(card, 20, 130, 170, 12, new Panel { Corners = Corners.Round, Fill = Track });
        Put(card, 20, 130, 100, 12, new Panel { Corners = Corners.Round, Fill = Blue });
        // The arc runs from -126 to 126 degrees, even on both sides of 0, and leaves 108 open. An
        // amount of .9 covers 226.8 of its 252 degrees.
        Put(card, 220, 20, 190, 190,
            new Ring { Thickness = 18, Start = -126, Sweep = 252, Color = Track },
            new Ring { Thickness = 18, Start = -126, Sweep = 252, Amount = .9f, Color = Color.FromHex("#F78E14") },
            Text("27", 60, Ink));
    }

    private static void AddField(SceneObject card)
    {
        var patterns = Resources.Load<SpriteAtlas>("PatternAtlasSprites");
        // Takes whichever sprite comes first; a missing or empty atlas gives null.
        var pattern = patterns?.Sprites.Values.FirstOrDefault();
        // As large as the card made in Open, which it covers completely; the two sizes have to
        // change together.
        Put(card, 0, 0, 422, 170,
            new Panel { Corners = new Corners(0, 0, 32, 32), Upper = Color.FromHex("#5B50D0"), Lower = Color.FromHex("#473EA2") },
            new Image { Sprite = pattern, Kind = ImageKind.Tiled, PixelsPerUnit = 2, Color = Color.White.WithAlpha(.1f) });
        for (var level = 0; level < 3; level++)
        {
            // Only the first level is shown as chosen, with a solid fill and blue text; the others
            // are mostly transparent.
            var isOn = level == 0;
            Put(card, 120 + level * 63, 50, 52, 52,
                new Panel
                {
                    Corners = Corners.Round,
                    Fill = Color.White.WithAlpha(isOn ? 1 : .15f),
                    BorderWidth = 2,
                    BorderColor = Color.White.WithAlpha(isOn ? 1 : .5f),
                },
                Text($"{level + 1}", 17, isOn ? Blue : Color.White));
        }
    }

    private static void AddFilled(SceneObject card)
    {
        float left = 20;
        // A new fill method appears here by itself, but room is limited: six images end at 720 of
        // 788, and a seventh would reach 840.
        foreach (var method in Enum.GetValues<FillMethod>())
        {
            foreach (var origin in (FillOrigin[])[FillOrigin.Left, FillOrigin.Top])
            {
                var image = Icon("UIAtlas/Book", Purple);
                (image.Kind, image.FillMethod, image.FillOrigin, image.FillAmount) = (ImageKind.Filled, method, origin, .6f);
                Put(card, left, 40, 100, 100, image);
                left += 120;
            }
        }
    }

    private static void AddClips(SceneObject card)
    {
        // The squares overrun the clip on purpose, by 20 at the upper left and 30 at the lower
        // right, so that its rounded and its square corners both show.
        var round = Put(card, 20, 30, 110, 110, new Clip { Corners = new Corners(40, 0, 40, 0) });
        Put(round, -20, -20, 90, 90, new Panel { Fill = Blue });
        Put(round, 50, 50, 90, 90, new Panel { Fill = Green });
        var mask = Put(card, 150, 30, 110, 110, new Mask { Sprite = Icons?.Find("UIAtlas/ZoboHappy") });
        // Two halves of 55 fill the mask's 110, so the sprite's shape appears in two colours.
        Put(mask, 0, 0, 110, 55, new Panel { Fill = Blue });
        Put(mask, 0, 55, 110, 55, new Panel { Fill = Green });
        // Clip and panel sit on the same turned object, and the child overruns it by 40 to the
        // right and below. This shows whether clipping follows the rotation.
        var turned = Put(card, 300, 40, 80, 80, new Clip(), new Panel { Fill = Track });
        turned.Rect.Rotation = 20;
        Put(turned, 40, 40, 80, 80, new Panel { Fill = Purple });
    }

    /// <summary>
    /// The light scales both ends of the gradient while the blue stays the same: 1.1 gives 1.012
    /// and .858, and .85 gives .782 and .663.
    /// </summary>
    private static Panel ActionButton(float light) => new()
    {
        Corners = 14,
        Color = Blue,
        Upper = Color.White.Shade(.92f * light),
        Lower = Color.White.Shade(.78f * light),
    };

    private static Panel RoundButton(Color color) => new()
    {
        Corners = Corners.Round,
        Color = color,
        Upper = Color.White.Shade(.97f),
        Lower = Color.White.Shade(.83f),
        Shadows = [new Shadow(2, 6, Color.White.Shade(.6f).WithAlpha(.25f))],
    };

    private static Image Icon(string name, Color color) => new() { Sprite = Icons?.Find(name), Color = color };

    private static Label Text(string text, float size, Color color) =>
        new() { Text = text, Size = size, Weight = 700, Color = color, Align = Alignment.MiddleCenter };

    private static SceneObject Card(SceneObject page, float left, float top, float width, float height) =>
        Put(page, left, top, width, height, new Panel { Corners = 24, Shadows = CardShadows });

    /// <summary>Puts an object with these components at a place counted from the parent's upper left corner.</summary>
    private static SceneObject Put(SceneObject parent, float left, float top, float width, float height, params Component[] components)
    {
        // Names the object after its first component, so a call without components fails with an
        // index error.
        var item = new SceneObject(components[0].GetType().Name);
        foreach (var component in components) item.Components.Add(component);
        item.Rect.SetInset(0, left, width);
        item.Rect.SetInset(1, top, height);
        parent.Children.Add(item);
        return item;
    }
}
