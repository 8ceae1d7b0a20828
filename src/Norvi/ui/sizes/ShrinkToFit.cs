using System.Numerics;

namespace Norvi.app.ui;

/// <summary>For a card that is as high as its text: where long words in large letters make it too high for its parent, it shrinks as a whole.</summary>
public sealed class ShrinkToFit : Component
{
    /// <summary>Units that stay free above it and below it.</summary>
    private const float Margin = 20;

    protected override void OnLateUpdate()
    {
        var room = Object.Parent!.Rect.Height - 2 * Margin;
        Rect.Scale = new Vector2(room > 0 && Rect.Height > room ? room / Rect.Height : 1);
    }
}
