namespace Norvi.app.ui;

/// <summary>Colours a symbol like the application, or white where it lies on a strong colour.</summary>
public sealed class SymbolTint : Component
{
    private bool isWhite;

    public bool IsWhite
    {
        get => isWhite;
        set
        {
            isWhite = value;
            if (IsActive) Apply(ColourSwitcher.CurrentColor);
        }
    }

    protected override void OnEnable()
    {
        ColourSwitcher.OnColorChanged += Apply;
        Apply(ColourSwitcher.CurrentColor);
    }

    protected override void OnDisable() => ColourSwitcher.OnColorChanged -= Apply;

    private void Apply(Color color)
    {
        if (Get<Graphic>() is { } symbol) symbol.Color = isWhite ? Color.White : color;
    }
}
