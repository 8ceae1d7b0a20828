using System.Numerics;

namespace Norvi.app.ui;

/// <summary>Makes the one card on its object as large as there is room for, in the card's proportions.</summary>
public sealed class CardArea : Component
{
    private static readonly Vector2 PictureCard = new(416, 474);

    /// <summary>How much larger than usual a picture card may become.</summary>
    public float Magnification { get; init; } = 1;

    protected override void OnRectChanged() => Fit();

    protected override void OnLateUpdate() => Fit();

    private void Fit()
    {
        if (Object.Children is not [var card, ..] || card.Get<LayoutElement>() is not { } size || Rect.Height <= 0) return;
        if (card.Get<IFittedCard>() is { } fitted)
        {
            fitted.Fit(Rect.Size);
            return;
        }
        var scale = Math.Min(Magnification, Math.Min(Rect.Width / PictureCard.X, Rect.Height / PictureCard.Y));
        (size.PreferredWidth, size.PreferredHeight) = (MathF.Floor(PictureCard.X * scale), MathF.Floor(PictureCard.Y * scale));
    }
}
