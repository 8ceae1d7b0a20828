using System.Numerics;

namespace Norvi.app.ui;

/// <summary>A card that finds its own size in a <see cref="CardArea"/>.</summary>
public interface IFittedCard
{
    void Fit(Vector2 room);
}
