/*
 * Gathers an object's active components into one fade, clip and mask. Painter and PaintedScene
 * both read these, so painting and comparing go by the same values.
 */
namespace Norvi.Engine;

/// <summary>What an object's components do to the drawing of everything below it.</summary>
internal readonly record struct PaintEffects(float Fade, Clip? Clip, Mask? Mask)
{
    public static PaintEffects Of(SceneObject item)
    {
        var fade = 1f;
        Clip? clip = null;
        Mask? mask = null;
        for (var index = 0; index < item.Components.Count; index++)
        {
            // Fades multiply, so alphas of .5 and .5 give .25; of several clips or masks the last
            // one in the list counts.
            switch (item.Components[index])
            {
                case CanvasGroup { IsActive: true } group: fade *= group.Alpha; break;
                case Clip { IsActive: true } found: clip = found; break;
                case Mask { IsActive: true } found: mask = found; break;
            }
        }
        return new PaintEffects(fade, clip, mask);
    }
}
