using System.Numerics;
using TextPreset = Norvi.app.ui.DynamicTextStyleData.TextStylePreset;

namespace Norvi.app.ui;

/// <summary>What templates are put together from.</summary>
public static class TemplateParts
{
    private const float LineHeight = 1.35f;
    private const float LineHeightOfTitles = 1.15f;

    public static SceneObject Part(string name, Component[] components, params SceneObject[] children)
    {
        var made = new SceneObject(name);
        foreach (var component in components) made.Components.Add(component);
        foreach (var child in children) made.Children.Add(child);
        return made;
    }

    /// <summary>As large as its parent.</summary>
    public static SceneObject Filling(string name, Component[] components, params SceneObject[] children)
    {
        var made = Part(name, components, children);
        made.Rect.Stretch();
        return made;
    }

    /// <summary>Of a fixed size at a point of its parent, given as a share of the parent's size, and moved from there.</summary>
    public static SceneObject At(this SceneObject item, Vector2 anchor, Vector2 size, Vector2 moved = default)
    {
        item.Rect.Place(anchor, size, moved);
        return item;
    }

    public static SceneObject Hidden(this SceneObject item)
    {
        item.ActiveSelf = false;
        return item;
    }

    /// <summary>A text in one of the application's styles.</summary>
    public static Component[] Text(
        TextPreset preset,
        DynamicTextAlignment alignment = DynamicTextAlignment.Justified,
        DynamicTextColorStyle color = DynamicTextColorStyle.Black,
        int weight = 700,
        string text = "") =>
    [
        new Label { Text = text, Weight = weight, LineHeight = preset == TextPreset.ExtraLarge ? LineHeightOfTitles : LineHeight, TakesPointer = false },
        new DynamicTextStyleTMP { StylePreset = preset, Alignment = alignment, ColorStyle = color },
    ];

    /// <summary>A picture of the interface's atlas in its own proportions. All of them are white until they are given a colour.</summary>
    public static Image Picture(string name, Color? color = null) =>
        new() { Sprite = SpriteAssets.UIAssets?.Find(name), Color = color ?? Color.White, PreserveAspect = true, TakesPointer = false };

    /// <summary>A symbol of this size in the middle of its parent.</summary>
    public static SceneObject Symbol(string name, string picture, float size, Color? color = null) =>
        Part(name, [Picture(picture, color)]).At(new Vector2(.5f), new Vector2(size * Look.SymbolMargin));
}
