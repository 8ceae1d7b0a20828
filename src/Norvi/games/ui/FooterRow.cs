/*
 * Places the visible children of a footer, one axis at a time: Arrange centres each of them
 * vertically on axis 1 and shares out the width on axis 0. Every control gets its preferred
 * length, and the place of the ProgressPips child among its siblings decides which controls go
 * left and which go right.
 */
using System.Numerics;

namespace Norvi.app.ui;

/// <summary>
/// Arranges the controls of a footer: the markers of the rounds in the middle of the window, what comes before them at the left,
/// the rest at the right. Without markers all stand together in the middle.
/// </summary>
public sealed class FooterRow : LayoutBehaviour, ILayoutController
{
    private const float SideOfWideWindow = 40;
    private const float SideOfTallWindow = 28;

    private float spacing = 12;

    public float Spacing { get => spacing; set => Set(ref spacing, value); }

    public void Arrange(int axis)
    {
        // Hidden controls are left out before anything is measured, so they leave no gap.
        var controls = Object.Children.Where(child => child.ActiveSelf).ToArray();
        if (axis == 1)
        {
            foreach (var control in controls) Put(control, axis, (Rect.Height - Length(control, axis)) / 2);
            return;
        }
        // The first child with ProgressPips counts as the markers; -1 means there is none.
        var markers = Array.FindIndex(controls, control => control.Get<ProgressPips>() is not null);
        if (markers < 0)
        {
            PutInLine(controls, (Rect.Width - LengthOf(controls)) / 2);
            return;
        }
        var isTall = DeviceClassManager.CurrentOrientation == ResolutionSettings.SimpleOrientation.Portrait;
        var padding = isTall ? SideOfTallWindow : SideOfWideWindow;
        var (before, after) = (controls[..markers], controls[(markers + 1)..]);
        PutInLine(before, padding);
        // The right group is measured first so that it ends at the padding. In a wide window of
        // 800, two controls of 50 take 112 with the gap, and begin at 800 - 40 - 112 = 648.
        PutInLine(after, Rect.Width - padding - LengthOf(after));
        Put(controls[markers], axis, (Rect.Width - Length(controls[markers], axis)) / 2);
    }

    private static float Length(SceneObject control, int axis) => Layout.Measure(control, axis).Preferred;

    private static void Put(SceneObject control, int axis, float from) => control.Rect.SetInset(axis, from, Length(control, axis));

    /// <summary>
    /// There is one gap fewer than controls. Math.Max keeps an empty group at 0 instead of -12.
    /// </summary>
    private float LengthOf(SceneObject[] controls) =>
        controls.Sum(control => Length(control, 0)) + spacing * Math.Max(0, controls.Length - 1);

    private void PutInLine(SceneObject[] controls, float from)
    {
        foreach (var control in controls)
        {
            Put(control, 0, from);
            from += Length(control, 0) + spacing;
        }
    }
}
