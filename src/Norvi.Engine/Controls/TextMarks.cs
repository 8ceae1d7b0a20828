using System.Numerics;
using SkiaSharp;

namespace Norvi.Engine;

/// <summary>Draws what editing adds to a text: caret, selection, and a line under what is still being composed.</summary>
internal sealed class TextMarks(Label label) : Graphic
{
    private const float CaretWidth = 2;

    private int? caret;
    private (int Start, int End) selection;
    private (int Start, int End) composition;

    /// <summary>The caret's index in the shown text, or null while it does not show.</summary>
    public int? Caret { get => caret; set => Set(ref caret, value); }

    public (int Start, int End) Selection { get => selection; set => Set(ref selection, value); }

    public (int Start, int End) Composition { get => composition; set => Set(ref composition, value); }

    public Color CaretColor { get; set; } = Color.Black;

    public Color SelectionColor { get; set; } = Color.Black;

    public override float Overhang => CaretWidth;

    public override void Paint(SKCanvas canvas, Vector2 size, Color paintColor)
    {
        using var paint = new SKPaint();
        Fill(selection, SelectionColor, part => part);
        Fill(composition, CaretColor, part => part with { Height = 1 });
        if (caret is { } index) Draw(Bar(label.PositionOf(index)), CaretColor);

        // A text that stands at the right ends on the edge, and what is beyond that is clipped.
        Rect Bar(Rect place) => place with { X = Math.Abs(size.X - place.X) < CaretWidth ? size.X - CaretWidth : place.X, Width = CaretWidth };

        void Fill((int Start, int End) range, Color color, Func<Rect, Rect> shape)
        {
            if (range.End <= range.Start) return;
            foreach (var part in label.SelectionOf(range.Start, range.End)) Draw(shape(part), color);
        }

        void Draw(Rect part, Color color)
        {
            paint.ColorF = color with { A = color.A * paintColor.A };
            canvas.DrawRect(part.X, size.Y - part.Top, part.Width, part.Height, paint);
        }
    }

    private void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        Repaint();
    }
}
