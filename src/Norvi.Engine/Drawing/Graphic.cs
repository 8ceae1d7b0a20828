using System.Numerics;
using SkiaSharp;

namespace Norvi.Engine;

/// <summary>A component that draws its object.</summary>
public abstract class Graphic : Component
{
    private Color color = Color.White;
    private Color tint = Color.White;

    /// <summary>The colour that the design gives the picture or text.</summary>
    public Color Color
    {
        get => color;
        set
        {
            if (color == value) return;
            color = value;
            Repaint();
        }
    }

    /// <summary>A second colour, multiplied with the first: for states and animations.</summary>
    public Color Tint
    {
        get => tint;
        set
        {
            if (tint == value) return;
            tint = value;
            Repaint();
        }
    }

    /// <summary>Whether the pointer can hit the drawn object; what it hits does not reach what lies beneath.</summary>
    public bool TakesPointer { get; set; } = true;

    /// <summary>How many units the drawing may reach beyond the object's rectangle: shadows, text that runs over.</summary>
    public virtual float Overhang => 0;

    /// <summary>Whether it draws anything at all.</summary>
    internal virtual bool Shows => color.A > 0 && tint.A > 0;

    /// <summary>Counts the changes of what it draws.</summary>
    internal int Changes { get; private set; }

    /// <summary>Its number among the graphics of the last picture that it was in.</summary>
    internal int PlaceInPicture { get; set; }

    /// <summary>Draws into the object's rectangle: (0, 0) is its upper left corner here, y downwards, units as everywhere.</summary>
    /// <param name="canvas">Already moved, scaled and clipped.</param>
    /// <param name="size">The object's size.</param>
    /// <param name="paintColor">Colour times tint times the alphas of all groups around.</param>
    public abstract void Paint(SKCanvas canvas, Vector2 size, Color paintColor);

    /// <summary>Whether a point of the object's rectangle, seen from its lower left corner, counts as hit.</summary>
    public virtual bool Hits(Vector2 point) => true;

    /// <summary>Has the graphic drawn again. Without this call a change of what it draws stays unseen.</summary>
    protected void Repaint()
    {
        Changes++;
        if (IsActive) Scene.NoteChange();
    }

    /// <summary>For changes that also change the room that the graphic wants.</summary>
    protected void Relayout()
    {
        Repaint();
        if (IsActive) Layout.MarkDirty(Object);
    }
}
