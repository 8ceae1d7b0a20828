using System.Numerics;

namespace Norvi.app.ui;

/// <summary>Makes the one card on its object as large as there is room for, in the card's proportions.</summary>
public sealed class CardArea : Component
{
    /// <summary>The length of a phrase's card in a window in which cards have their usual size.</summary>
    private const float UsualLength = 247;

    private static readonly Vector2 PictureCard = new(416, 474);

    /// <summary>How much larger than usual a picture card may become.</summary>
    public float Magnification { get; init; } = 1;

    /// <summary>How much larger than usual all cards are, because the screen is.</summary>
    internal static float Growth => Math.Max(1, DynamicLayoutIntData.GetValue(DynamicLayoutIntData.Preset.PhraseCard).GetValue() / UsualLength);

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
        var scale = Math.Min(Magnification * Growth, Math.Min(Rect.Width / PictureCard.X, Rect.Height / PictureCard.Y));
        (size.PreferredWidth, size.PreferredHeight) = (MathF.Floor(PictureCard.X * scale), MathF.Floor(PictureCard.Y * scale));
    }
}
