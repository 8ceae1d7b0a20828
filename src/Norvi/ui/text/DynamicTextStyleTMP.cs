namespace Norvi.app.ui;

/// <summary>
/// Gives the label on its object the size, face, place and colour of its style: for the present device, the learner's text size
/// and the language of the text.
/// </summary>
public sealed class DynamicTextStyleTMP : Component
{
    private IDisposable? register;

    /// <summary>The text as the spacing marks left it: they are not applied to their own result.</summary>
    private string? cachedText;

    public DynamicTextStyleData.TextStylePreset StylePreset { get; set; }
    public DynamicTextColorStyle ColorStyle { get; set; }
    public DynamicTextAlignment Alignment { get; set; }
    public DynamicTextVerticalAlignment VerticalAlignment { get; set; } = DynamicTextVerticalAlignment.Middle;

    /// <summary>The language of the text, when neither its letters nor the interface's language tell it.</summary>
    public Language LanguageOverride { get; set; }

    /// <summary>Whether the text stands at the side where the interface's lines begin, however its own language is read.</summary>
    public bool TakesSideOfInterface { get; set; }

    /// <summary>Replacements that each new text goes through.</summary>
    public FontSpacingMarksList? spacingMarks { get; set; }

    public Label? TextField => Get<Label>();

    public static Alignment AlignmentToAnchor(DynamicTextAlignment alignment, DynamicTextVerticalAlignment vertical, bool rtl)
    {
        var column = alignment switch
        {
            DynamicTextAlignment.Justified => rtl ? 2 : 0,
            DynamicTextAlignment.Opposite => rtl ? 0 : 2,
            _ => 1,
        };
        var row = vertical switch
        {
            DynamicTextVerticalAlignment.Top => 0,
            DynamicTextVerticalAlignment.Bottom => 2,
            _ => 1,
        };
        return (Alignment)(row * 3 + column);
    }

    public Language GetDisplayLanguage()
    {
        if (LanguageOverride != Language.Unknown) return LanguageOverride;
        var written = RenderedTextLanguageIdentifier.TryIdentifyLanguage(TextField?.Text);
        return written != Language.Unknown ? written : GUILang.CurrentLanguage;
    }

    /// <summary>Applies the style now. Changes of its properties and of the text count from then on.</summary>
    public void UpdateTextStyle()
    {
        if (TextField is not { } label) return;
        var language = GetDisplayLanguage();
        var face = Languages.GetFontFace(language);
        var size = DynamicTextStyleData.GetStylePreset(StylePreset).GetSize(face);
        if (spacingMarks is not null && label.Text.Length > 0 && label.Text != cachedText)
            label.Text = cachedText = spacingMarks.Apply(label.Text);
        label.Face = TextFonts.Find(face).mFont;
        label.Align = AlignmentToAnchor(Alignment, VerticalAlignment, Languages.IsRTL(TakesSideOfInterface ? GUILang.CurrentLanguage : language));
        label.Color = ColorStyle switch
        {
            DynamicTextColorStyle.White => Color.White,
            DynamicTextColorStyle.Tinted => ColourSwitcher.CurrentColor.WithAlpha(1),
            DynamicTextColorStyle.Black => NorviColorPallette.DarkGrey,
            _ => label.Color,
        };
        label.Size = size;
        label.MinSize = Math.Clamp(MathF.Round(size * 0.5f), 10, 80);
    }

    protected override void OnCreate() => register = DynamicUIManager.RegisterDynamicTextStyle(UpdateIfActive);

    protected override void OnEnable() => UpdateTextStyle();

    protected override void OnRectChanged() => UpdateTextStyle();

    protected override void OnDestroy() => register?.Dispose();

    private void UpdateIfActive()
    {
        if (IsActive) UpdateTextStyle();
    }
}
