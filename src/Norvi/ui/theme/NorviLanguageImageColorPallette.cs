namespace Norvi.app.ui;

/// <summary>The colour of each language to learn.</summary>
public sealed class NorviLanguageImageColorPallette : Component
{
    private static readonly PerRun<Holder> State = new();

    /// <summary>Null until the scene has the table.</summary>
    public static NorviLanguageImageColorPallette? Instance => State.Value.Instance;

    public Dictionary<Language, Color> LanguageColors { get; } = [];

    /// <summary>Tints the application in the language's colour and returns it. Without the table nothing changes.</summary>
    public static Color SetColorForLanguage(Language language) =>
        Instance?.SwitchColourForLanguaugeCode(language) ?? NorviColorPallette.Turqoise;

    public Color SwitchColourForLanguaugeCode(Language language)
    {
        var color = GetColourForLanguaugeCode(language);
        ColourSwitcher.SwitchColor(color);
        return color;
    }

    public Color GetColourForLanguaugeCode(Language language) => LanguageColors.GetValueOrDefault(language, NorviColorPallette.Blue);

    protected override void OnCreate() => State.Value.Instance = this;

    private sealed class Holder
    {
        public NorviLanguageImageColorPallette? Instance { get; set; }
    }
}
