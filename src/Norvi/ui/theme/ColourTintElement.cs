namespace Norvi.app.ui;

/// <summary>Has the graphics on its object follow the application's colour, while it is enabled.</summary>
public sealed class ColourTintElement : Component
{
    private Color[] ownColours = [];
    private Graphic[] graphics = [];

    /// <summary>How far the colour is lightened, from 0 to 1.</summary>
    public float m_AddWhite { get; set; }

    public float m_Alpha { get; set; } = 1;

    public bool m_GetAlphaFromColourSwitcher { get; set; }

    /// <summary>Multiplies the graphics' own colours instead of replacing them.</summary>
    public bool preserveImageColour { get; set; }

    protected override void OnCreate()
    {
        graphics = [.. Object.GetAll<Graphic>()];
        ownColours = [.. graphics.Select(graphic => preserveImageColour ? graphic.Color : Color.White)];
    }

    protected override void OnEnable()
    {
        ColourSwitcher.OnColorChanged += Apply;
        Apply(ColourSwitcher.CurrentColor);
    }

    protected override void OnDisable() => ColourSwitcher.OnColorChanged -= Apply;

    private void Apply(Color color)
    {
        var tint = ColorUtil.ShiftToWhite(color, m_AddWhite);
        var alpha = m_GetAlphaFromColourSwitcher ? color.A : m_Alpha;
        for (var index = 0; index < graphics.Length; index++) graphics[index].Color = (ownColours[index] * tint).WithAlpha(alpha);
    }
}
