using System.Numerics;

namespace Norvi.app.ui;

/// <summary>How dialogs come: the box shows in the third frame, when its layout has settled, and the page dims in six.</summary>
internal sealed class ModalEntrance
{
    private const int HiddenFrames = 2;
    private const int DimmingFrames = 6;

    private SceneObject? box;
    private Graphic? overlay;
    private int frame;

    public bool ShowsBox => frame > HiddenFrames;

    public void Begin(SceneObject container, Graphic dimming)
    {
        (box, overlay) = (container, dimming);
        Hide();
    }

    public void Hide()
    {
        frame = 0;
        if (box is not null) box.Rect.Scale = Vector2.Zero;
        if (overlay is not null) overlay.Tint = Color.White.WithAlpha(0);
    }

    /// <summary>Takes the next frame's step. Answers whether the box shows from this one on.</summary>
    public bool Step()
    {
        if (box is null || overlay is null || frame >= DimmingFrames) return false;
        frame++;
        overlay.Tint = Color.White.WithAlpha(frame / (float)DimmingFrames);
        if (frame != HiddenFrames + 1) return false;
        box.Rect.Scale = Vector2.One;
        return true;
    }
}
