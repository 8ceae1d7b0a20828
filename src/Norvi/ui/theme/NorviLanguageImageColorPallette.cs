namespace Norvi.app.ui;

/// <summary>The colour of each language to learn.</summary>
public sealed class NorviLanguageImageColorPallette : Component
{
    private static readonly PerRun<Holder> State = new();

    /// <summary>Null until the scene has the table.</summary>
    public static NorviLanguageImageColorPallette? Instance => State.Value.Instance;

    /// <summary>Each is the ground of the language's picture.</summary>
    public Dictionary<Language, Color> LanguageColors { get; } = new()
    {
        [Language.British_English] = NorviColorPallette.Blue,
        [Language.French] = Color.FromHex("#5C50D6"),
        [Language.German] = NorviColorPallette.Crimson,
        [Language.Spanish] = Color.FromHex("#C75300"),
        [Language.Italian] = Color.FromHex("#168046"),
        [Language.Russian] = NorviColorPallette.Purple,
        [Language.Chinese_Mandarin] = Color.FromHex("#C8242B"),
        [Language.Modern_Standard_Arabic] = NorviColorPallette.Turqoise,
    };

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
