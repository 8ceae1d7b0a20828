using System.Numerics;

namespace Norvi.Engine;

/// <summary>One property of one part, moved by a curve.</summary>
/// <param name="Part">Name of an object below the animated one; empty for that one itself.</param>
/// <param name="Set">Gives the part its value. Called only when the value has changed.</param>
public sealed record AnimationTrack(string Part, Curve Curve, Action<SceneObject, float> Set)
{
    public static AnimationTrack Scale(string part, Curve curve) => new(part, curve, static (item, value) => item.Rect.Scale = new Vector2(value));

    /// <summary>For turning a card: 1, 0 and 1 again.</summary>
    public static AnimationTrack ScaleX(string part, Curve curve) => new(part, curve, static (item, value) => item.Rect.Scale = item.Rect.Scale with { X = value });

    /// <summary>In degrees, anticlockwise.</summary>
    public static AnimationTrack Rotation(string part, Curve curve) => new(part, curve, static (item, value) => item.Rect.Rotation = value);

    /// <summary>Across, from the part's anchors. A part that a layout group places needs an inner object to move.</summary>
    public static AnimationTrack X(string part, Curve curve) => new(part, curve, static (item, value) => item.Rect.Position = item.Rect.Position with { X = value });

    /// <summary>Upwards, from the part's anchors.</summary>
    public static AnimationTrack Y(string part, Curve curve) => new(part, curve, static (item, value) => item.Rect.Position = item.Rect.Position with { Y = value });

    /// <summary>Fades the part with all that it holds if it has a <see cref="CanvasGroup"/>, else its own picture or text.</summary>
    public static AnimationTrack Alpha(string part, Curve curve) => new(part, curve, static (item, value) =>
    {
        if (item.Get<CanvasGroup>() is { } group) group.Alpha = value;
        else if (item.Get<Graphic>() is { } graphic) graphic.Tint = graphic.Tint.WithAlpha(Math.Clamp(value, 0, 1));
    });

    /// <summary>Tints the part's picture or text: <paramref name="from"/> where the curve is 0, <paramref name="to"/> where it is 1.</summary>
    public static AnimationTrack Tint(string part, Color from, Color to, Curve curve) => new(part, curve, (item, value) =>
    {
        if (item.Get<Graphic>() is { } graphic) graphic.Tint = Color.Lerp(from, to, value);
    });

    /// <summary>The share of a filled image that shows.</summary>
    public static AnimationTrack Fill(string part, Curve curve) => new(part, curve, static (item, value) =>
    {
        if (item.Get<Image>() is { } image) image.FillAmount = value;
    });

    /// <summary>A value of the object's own <see cref="Animator"/>, for code to read.</summary>
    public static AnimationTrack Value(string name, Curve curve) => new("", curve, (item, value) => item.Get<Animator>()?.Show(name, value));
}
