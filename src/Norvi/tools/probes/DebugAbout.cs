/*
 * Builds a panel of build information with a button to dismiss it, and ties its visibility to
 * whether the component is enabled. Enabling creates the overlay the first time, shows it and lays
 * it out; disabling only hides it, so a later enable reuses the same objects. Each change of the
 * rectangle runs the layout again.
 */
using System.Numerics;
using static Norvi.app.ui.TemplateParts;

namespace Norvi.util.diagnostics;

/// <summary>Shows the build's facts above everything while it is enabled. Its lengths follow from the height of the window.</summary>
public sealed class DebugAbout : Component
{
    /// <summary>
    /// Stays the same at every window height, unlike the sizes worked out in OnRectChanged.
    /// </summary>
    private const float Top = 50;

    private static readonly Color Ink = new(0, 0, .5f, 1);

    private readonly Label text = new() { Color = Ink, Align = Alignment.UpperLeft, LineHeight = 1.25f, TakesPointer = false };
    private readonly Label caption = new() { Text = "Dismiss", Color = Color.White, Weight = 700, Align = Alignment.MiddleCenter, TakesPointer = false };
    private SceneObject? overlay;

    /// <summary>Puts one over whatever the window shows.</summary>
    public static void Show() => Scene.Root.Children.Add(Filling(nameof(DebugAbout), [new DebugAbout()]));

    protected override void OnEnable()
    {
        overlay ??= CreateOverlay();
        overlay.ActiveSelf = true;
        OnRectChanged();
    }

    protected override void OnDisable() => overlay!.ActiveSelf = false;

    protected override void OnRectChanged()
    {
        // The rectangle may change before the first enable, when the labels have no parents to
        // place yet.
        if (overlay is null) return;
        // Whole-number division: a height of 1080 gives an area 360 high and a text size of 30,
        // with the button 300 by 60 at 50 + 360 + 30 = 440. Below a height of 36 the size would be
        // 0, so it is held at 1.
        var height = (int)Rect.Height / 3;
        var size = Math.Max(1, height / 12);
        text.Size = caption.Size = size;
        text.Rect.Stretch(size, size, size / 4f, 0);
        Place(text.Object.Parent!, Top, new Vector2(Rect.Width, height));
        Place(caption.Object.Parent!, Top + height + size, new Vector2(10, 2) * size);
    }

    private static void Place(SceneObject item, float top, Vector2 size)
    {
        item.Rect.SetInset(0, 0, size.X);
        item.Rect.SetInset(1, top, size.Y);
    }

    private SceneObject CreateOverlay()
    {
        text.Text = $"{GUIDictionaryKeys.PhraseKey_AboutNorvi.Translate()}:\r\n{Factory.GetProduct<BuildInfoFactory, BuildInfo>()}";
        var dismiss = new Button();
        // Disabling the component leads to OnDisable, which hides the overlay and leaves it in the
        // tree.
        dismiss.Clicked += () => Enabled = false;
        var made = Filling("overlay", [],
            Part("area", [new Panel { Shadows = Look.CardShadows }], Filling("aboutInfo", [text])),
            Part("Dismiss", [new Panel { Fill = Ink, Corners = new Corners(0, Look.ControlCorners, Look.ControlCorners, 0) }, dismiss, new StateTint()],
                Filling("caption", [caption])));
        Object.Children.Add(made);
        return made;
    }
}
