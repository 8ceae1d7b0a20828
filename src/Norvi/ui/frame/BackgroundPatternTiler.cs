using System.Numerics;

namespace Norvi.app.ui;

/// <summary>Fills the parent with a pattern in the present colour, its tiles centred and whole.</summary>
public sealed class BackgroundPatternTiler : Component
{
    public const float TILE_SIZE_LARGE = 280;
    public const float TILE_SIZE_SMALL = 220;

    /// <summary>Strong colours need less of a pattern than light ones.</summary>
    private static readonly (Color Color, float Alpha)[] VisibleAlphas =
    [
        (NorviColorPallette.Blue, 0.08f),
        (NorviColorPallette.Crimson, 0.1f),
        (NorviColorPallette.Green, 0.1f),
        (NorviColorPallette.Orange, 0.115f),
        (NorviColorPallette.Purple, 0.06f),
        (NorviColorPallette.Turqoise, 0.09f),
        (NorviColorPallette.Yellow, 0.11f),
    ];

    private readonly Image tiles = new() { Kind = ImageKind.Tiled, TakesPointer = false };
    private Vector2 parentRectSize;
    private double timeStartedAnimation;
    private float timeToAnimate;
    private float initialAlpha;
    private float targetAlpha;
    private float currentAlpha;
    private bool animate;

    /// <summary>What to tile with until somebody chooses another picture.</summary>
    public Sprite? FirstPattern { init => tiles.Sprite = value; }

    /// <summary>Rows beyond the parent's upper and lower edge.</summary>
    public int RowsAround { get; init; }

    public bool GotPatternSprite => tiles.Sprite is not null;

    /// <summary>How strong a pattern of this colour is when it shows.</summary>
    public static float VisibleAlpha(Color color)
    {
        foreach (var (known, alpha) in VisibleAlphas)
        {
            if (IsSame(known, color)) return alpha;
        }
        var brightness = MathF.Sqrt(0.241f * color.R * color.R + 0.691f * color.G * color.G + 0.068f * color.B * color.B);
        return brightness * 0.1f + 0.05f;
    }

    public float GetAlpha() => currentAlpha;

    public void Show(bool enable) => SetAlpha(enable);

    /// <summary>The picture to tile with. Null hides the tiles and keeps the old one.</summary>
    public void SetImage(Sprite? sprite)
    {
        if (sprite is null) Show(false);
        else tiles.Sprite = sprite;
        LayTiles();
    }

    public void SetAlpha(bool show) => SetAlpha(TargetFor(show));

    public void SetAlpha(float alpha)
    {
        (targetAlpha, animate) = (alpha, false);
        Apply(alpha);
    }

    public void AnimateAlpha(bool show, float seconds)
    {
        (initialAlpha, targetAlpha) = (currentAlpha, TargetFor(show));
        (timeStartedAnimation, timeToAnimate, animate) = (Clock.FrameTime, seconds, true);
    }

    protected override void OnCreate() => Object.Components.Add(tiles);

    protected override void OnEnable()
    {
        LayTiles();
        ColourSwitcher.OnColorChanged += Recolour;
        Recolour(ColourSwitcher.CurrentColor);
    }

    protected override void OnDisable() => ColourSwitcher.OnColorChanged -= Recolour;

    protected override void OnUpdate()
    {
        if (parentRectSize != Object.Parent!.Rect.Size) LayTiles();
        if (!animate) return;
        var progress = timeToAnimate > 0 ? Math.Clamp((float)(Clock.FrameTime - timeStartedAnimation) / timeToAnimate, 0, 1) : 1;
        Apply(progress < 1 ? initialAlpha + (targetAlpha - initialAlpha) * progress : targetAlpha);
        animate = progress < 1;
    }

    private static bool IsSame(Color left, Color right) =>
        Vector4.DistanceSquared(new Vector4(left.R, left.G, left.B, left.A), new Vector4(right.R, right.G, right.B, right.A)) < 1e-10f;

    private static float TargetFor(bool show) => show ? VisibleAlpha(ColourSwitcher.CurrentColor) : 0;

    /// <summary>As many whole tiles as cover the parent, around its middle.</summary>
    private void LayTiles()
    {
        if (Object.Parent is not { } parent) return;
        parentRectSize = parent.Rect.Size;
        var size = DeviceClassManager.DeviceSpecifier.ScreenSizeIsSmall() ? TILE_SIZE_SMALL : TILE_SIZE_LARGE;
        if (tiles.Sprite is { } sprite) tiles.PixelsPerUnit = sprite.Size.X / size;
        var half = new Vector2(MathF.Ceiling(parentRectSize.X / size), MathF.Ceiling(parentRectSize.Y / size) + 2 * RowsAround) * size / 2;
        (Rect.OffsetMin, Rect.OffsetMax) = (-half, half);
    }

    private void Recolour(Color color)
    {
        // The strength follows the colour as long as the pattern shows at rest.
        if (currentAlpha > 0 && !animate) currentAlpha = targetAlpha = VisibleAlpha(color);
        tiles.Color = color.WithAlpha(currentAlpha);
    }

    private void Apply(float alpha)
    {
        currentAlpha = alpha;
        tiles.Color = tiles.Color.WithAlpha(alpha);
    }
}
