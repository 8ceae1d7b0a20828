/*
 * Fades the widget's graphics on every update towards the lit or unlit colour, as the count last
 * set decides.
 */
namespace Norvi.app.ui;

/// <summary>Three stars, of which as many shine as were earned.</summary>
public sealed class ThreeStars : Component
{
    private const float ShareOfWay = 0.1f;

    private Graphic[] m_Stars = [];
    private int m_StarValue;

    public Color OnColor { get; set; } = NorviColorPallette.Yellow;
    public Color OffColor { get; set; } = Look.Off;

    public void SetStars(int zStars) => m_StarValue = Math.Clamp(zStars, 0, 4);

    protected override void OnCreate()
    {
        // The order found here decides which graphics light first.
        m_Stars = [.. Object.FindAll<Graphic>(inactiveToo: true)];
        m_StarValue = Dice.Next(4);
    }

    protected override void OnUpdate()
    {
        for (var index = 0; index < m_Stars.Length; index++)
        {
            var target = index < m_StarValue ? OnColor : OffColor;
            // Covers a tenth of the remaining way, so fades slow down: after ten updates about 35%
            // is left.
            m_Stars[index].Color = Color.Lerp(m_Stars[index].Color, target, ShareOfWay);
        }
    }
}
