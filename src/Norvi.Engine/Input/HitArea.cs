using System.Numerics;
using SkiaSharp;

namespace Norvi.Engine;

/// <summary>Takes the pointer where nothing is drawn: the room between the rows of a list, the surroundings of a dialog.</summary>
public sealed class HitArea : Graphic
{
    internal override bool Shows => false;

    public override void Paint(SKCanvas canvas, Vector2 size, Color paintColor) { }
}
