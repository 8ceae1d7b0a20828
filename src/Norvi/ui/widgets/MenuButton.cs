namespace Norvi.app.ui;

/// <summary>Base of the buttons with a text.</summary>
public class MenuButton : Component
{
    private Button? button;
    private DynamicTextStyleTMP? dynamicText;
    private bool mButtonIsFadedOut;

    [Part(Optional = true)] public TextBox? m_ButtonText { get; set; }

    /// <summary>Whether the button sounds like most others.</summary>
    public bool m_AddAudioTrigger { get; set; } = true;

    public Button Button => button ??= Object.Find<Button>(inactiveToo: true)
        ?? throw new InvalidOperationException($"{Object.Name} has nothing to press.");

    public DynamicTextStyleTMP? DynamicText => dynamicText ??= Label?.TextStyle;

    /// <summary>In the language of the interface, unless the text's style names another one. An empty text changes nothing.</summary>
    public string? Text
    {
        set
        {
            var language = DynamicText?.LanguageOverride ?? Language.Unknown;
            Label?.SetPhraseAndResize(value, language == Language.Unknown ? GUILang.CurrentLanguage : language);
        }
    }

    // Parts are bound when the object is first active; the text may be set before.
    private TextBox? Label => m_ButtonText ??= Object.FindChild(nameof(m_ButtonText))?.Get<TextBox>();

    public void SetTextRenderLanguageOverrride(Language language)
    {
        if (DynamicText is { } style) style.LanguageOverride = language;
    }

    /// <summary>Pale, but it can be pressed.</summary>
    public void SetButtonFaded(bool faded) => mButtonIsFadedOut = faded;

    protected virtual void UpdateButtonFaded(bool faded) { }

    protected override void OnStart()
    {
        if (m_AddAudioTrigger) Get<AudioEventTrigger>()?.SetAudioResource(AudioPlaybackController.ButtonTap);
    }

    protected override void OnUpdate()
    {
        UpdateButtonFaded(mButtonIsFadedOut);
        m_ButtonText?.SetTextAlpha(!mButtonIsFadedOut);
    }
}
