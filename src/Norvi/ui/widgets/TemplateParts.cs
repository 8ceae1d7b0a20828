using System.Numerics;
using TextPreset = Norvi.app.ui.DynamicTextStyleData.TextStylePreset;

namespace Norvi.app.ui;

/// <summary>What templates are put together from.</summary>
public static class TemplateParts
{
    public const float LineHeightOfTitles = 1.15f;

    private const float LineHeight = 1.35f;

    public static SceneObject Part(string name, Component[] components, params SceneObject[] children)
    {
        var made = new SceneObject(name);
        foreach (var component in components) made.Components.Add(component);
        foreach (var child in children) made.Children.Add(child);
        return made;
    }

    /// <summary>Another template as a part, under the name that its owner looks for.</summary>
    public static SceneObject Named(string path, string name)
    {
        var made = Templates.Create(path);
        made.Name = name;
        return made;
    }

    /// <summary>As large as its parent.</summary>
    public static SceneObject Filling(string name, Component[] components, params SceneObject[] children)
    {
        var made = Part(name, components, children);
        made.Rect.Stretch();
        return made;
    }

    /// <summary>Smaller than its parent by a margin on each side, or larger by a negative one.</summary>
    public static SceneObject Inset(string name, float margin, Component[] components, params SceneObject[] children)
    {
        var made = Part(name, components, children);
        made.Rect.Stretch(margin, margin, margin, margin);
        return made;
    }

    /// <summary>For a part of a row or column that is this long both ways, whatever room there is.</summary>
    public static LayoutElement SquareOf(float size) => new() { MinWidth = size, PreferredWidth = size, MinHeight = size, PreferredHeight = size };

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
    /// <param name="name">Null where code will choose the picture.</param>
    /// <param name="color">White without one.</param>
    public static Image Picture(string? name, Color? color = null) =>
        new() { Sprite = SpriteAssets.UIAssets?.Find(name), Color = color ?? Color.White, PreserveAspect = true, TakesPointer = false };

    /// <summary>Shows that the keys work on its parent: some room, a line in the application's colour, and a halo that breathes.</summary>
    /// <param name="name">What the parent's component looks for.</param>
    /// <param name="corners">Those of the parent.</param>
    public static SceneObject FocusFrame(string name, float corners)
    {
        const float room = 3, halo = 5;
        const float reach = room + Look.FocusWidth + halo;
        return Inset(name, -reach, [Outline(halo, corners + reach), new ColourTintElement(), new Breathing(), new LayoutElement { Ignore = true }],
            Inset("line", halo, [Outline(Look.FocusWidth, corners + room + Look.FocusWidth), new ColourTintElement()])).Hidden();
    }

    /// <summary>A line inside the edge, and nothing within it.</summary>
    public static Panel Outline(float width, float corners) => new() { Fill = Color.Clear, BorderWidth = width, Corners = corners, TakesPointer = false };

    /// <summary>Turns while something is waited for, in the application's colour.</summary>
    public static SceneObject Spinner(string name, float thickness, params Component[] components) => Part(name,
        [new Ring { Thickness = thickness, TakesPointer = false }, new ColourTintElement { m_AddWhite = .78f }, new Turning(), .. components],
        Filling("arc", [new Ring { Thickness = thickness, Amount = .25f, TakesPointer = false }, new ColourTintElement()]));

    /// <summary>A symbol of this size in the middle of its parent.</summary>
    public static SceneObject Symbol(string name, string picture, float size, Color? color = null) =>
        Part(name, [Picture(picture, color)]).At(new Vector2(.5f), new Vector2(size * Look.SymbolMargin));
}
