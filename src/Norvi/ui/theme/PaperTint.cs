namespace Norvi.app.ui;

/// <summary>Colours its object as the ground of every screen: nearly white, with a touch of the application's colour.</summary>
public sealed class PaperTint : Component
{
    private const float WhiteAtTop = .95f;
    private const float WhiteAtBottom = .88f;

    protected override void OnEnable()
    {
        ColourSwitcher.OnColorChanged += Apply;
        Apply(ColourSwitcher.CurrentColor);
    }

    protected override void OnDisable() => ColourSwitcher.OnColorChanged -= Apply;

    private void Apply(Color color)
    {
        if (Get<Panel>() is { } paper)
        {
            paper.Upper = ColorUtil.ShiftToWhite(color, WhiteAtTop);
            paper.Lower = ColorUtil.ShiftToWhite(color, WhiteAtBottom);
        }
        // What lies on the paper to cover a part of it has the colour that the paper has halfway down.
        if (Get<Glow>() is { } cover) cover.Color = ColorUtil.ShiftToWhite(color, (WhiteAtTop + WhiteAtBottom) / 2);
    }
}
