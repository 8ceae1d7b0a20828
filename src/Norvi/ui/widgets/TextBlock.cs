namespace Norvi.app.ui;

/// <summary>A paragraph or a caption in the language of the interface, as high as its text.</summary>
public sealed class TextBlock : Component
{
    private TextBox? box;

    private TextBox m_TextBox => box ??= Object.Find<TextBox>(inactiveToo: true) ?? throw new InvalidOperationException($"{Object.Name} has no text box.");

    /// <summary>An empty text changes nothing.</summary>
    public void SetText(string? text) => m_TextBox.SetPhraseAndResize(text, GUILang.CurrentLanguage);

    /// <summary>Counts from the next text or refresh.</summary>
    public void SetTextAlignment(DynamicTextAlignment alignment) => m_TextBox.SetAlignment(alignment);

    /// <summary>Counts from the next text or refresh.</summary>
    public void SetSize(DynamicTextStyleData.TextStylePreset size) => m_TextBox.SetSize(size);
}
