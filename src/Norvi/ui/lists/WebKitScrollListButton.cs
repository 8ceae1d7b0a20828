namespace Norvi.app.ui;

/// <summary>A phrase in the list of a practice: filled while it is the present one, ticked once it is done.</summary>
public sealed class WebKitScrollListButton : Component
{
    [Part] private readonly Label text = null!;

    [Part] public ImageFadeOnOff m_Tick { get; private set; } = null!;

    [Part] public ImageFadeOnOff m_Fill { get; private set; } = null!;

    /// <summary>For a picture of the phrase in place of its text. Labels draw every script, so it stays hidden.</summary>
    [Part(Optional = true)] public Image? m_RawPhraseTextImage { get; private set; }

    public IGameObjectContext.RefreshButtonCallback? mRefreshCallback { get; set; }

    public Label Text => text;

    public Button Button => Get<Button>()!;

    /// <summary>Has the row's screen bring it up to date.</summary>
    public void UpdateButton() => mRefreshCallback?.Invoke(Object.SiblingIndex, this);

    // Colour alone does not tell everybody which one is chosen.
    protected override void OnCreate() => m_Fill.StateChanged += isChosen => text.Bold = isChosen;

    protected override void OnEnable() => UpdateButton();
}
