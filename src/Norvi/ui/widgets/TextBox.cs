namespace Norvi.app.ui;

/// <summary>The text inside a widget, in the style and direction of its language.</summary>
public sealed class TextBox : Component
{
    private const float FadedAlpha = 0.3f;

    private Label? label;
    private ResponsiveTextElement? responsiveTextElement;

    /// <summary>Holds the text, and is shown or hidden with it.</summary>
    [Part(Optional = true)] public SceneObject? mTextPanel { get; set; }

    // Found when asked for: a box is often filled before it was ever active.
    public Label text => label ??= Object.Find<Label>(inactiveToo: true) ?? throw new InvalidOperationException($"{Object.Name} has no label.");

    public DynamicTextStyleTMP? TextStyle => text.Get<DynamicTextStyleTMP>();

    /// <summary>What was shown last.</summary>
    public string AssociatedPhrase { get; private set; } = "";

    private ResponsiveTextElement? Responsive => responsiveTextElement ??= Object.Find<ResponsiveTextElement>(inactiveToo: true);

    /// <summary>Shows the phrase as its language is written. Without a phrase the old one stays.</summary>
    public void SetPhrase(string? phrase, Language sourceLanguage)
    {
        if (string.IsNullOrEmpty(phrase)) return;
        text.Text = AssociatedPhrase = phrase.Trim();
        if (TextStyle is { } style) style.LanguageOverride = sourceLanguage;
        UpdateTextStyle();
    }

    public void SetPhraseAndResize(string? phrase, Language sourceLanguage) => SetPhrase(phrase, sourceLanguage);

    /// <summary>Counts from the next time the style is applied.</summary>
    public void SetAlignment(DynamicTextAlignment alignment)
    {
        if (TextStyle is { } style) style.Alignment = alignment;
    }

    /// <summary>Counts from the next time the style is applied.</summary>
    public void SetSize(DynamicTextStyleData.TextStylePreset preset)
    {
        if (TextStyle is { } style) style.StylePreset = preset;
    }

    public void UpdateTextStyle() => TextStyle?.UpdateTextStyle();

    public void SetTextAlpha(bool enabled) => text.Tint = text.Tint.WithAlpha(enabled ? 1 : FadedAlpha);

    /// <summary>Makes room for this text in place of the one that is shown, so that neighbours can be equally high.</summary>
    public void SetSizeFromString(string sizeString) => Responsive?.GetHeightFromString(sizeString);

    public void UseMinimumHeight() => Responsive?.UseMinimumHeight();

    public void EnableTextBox(bool active) => (mTextPanel ?? Object).ActiveSelf = active;
}
