/*
 * Shows two buttons whose text boxes are both sized from one string, so that neither comes out
 * smaller than the other. Callers set texts and sprites through the methods here and reach the
 * buttons themselves for anything else.
 */
namespace Norvi.app.ui;

/// <summary>Two buttons side by side, equally high.</summary>
public class DoubleMenuButton : Component
{
    [Part] private readonly Button m_ButtonA = null!;
    [Part] private readonly Button m_ButtonB = null!;
    [Part] private readonly Image m_IconA = null!;
    [Part] private readonly Image m_IconB = null!;

    public Button ButtonA => m_ButtonA;
    public Button ButtonB => m_ButtonB;

    [Part] protected TextBox m_ButtonTextA { get; private set; } = null!;
    [Part] protected TextBox m_ButtonTextB { get; private set; } = null!;

    public void SetButtonText(string textA, string textB, Language langA, Language langB)
    {
        // Compares character counts, not drawn widths; on a tie textB is taken. With "No" and
        // "Cancel" both boxes are sized for "Cancel", and only then does each get its own phrase.
        var longer = textA.Length > textB.Length ? textA : textB;
        m_ButtonTextA.SetSizeFromString(longer);
        m_ButtonTextB.SetSizeFromString(longer);
        m_ButtonTextA.SetPhrase(textA, langA);
        m_ButtonTextB.SetPhrase(textB, langB);
    }

    public void SetSpriteA(Sprite? sprite) => Show(m_IconA, sprite);

    public void SetSpriteB(Sprite? sprite) => Show(m_IconB, sprite);

    protected override void OnStart()
    {
        foreach (var icon in (Image[])[m_IconA, m_IconB]) icon.Get<ClipPlayer>()?.Play();
        foreach (var button in (Button[])[m_ButtonA, m_ButtonB]) button.Get<AudioEventTrigger>()?.SetAudioResource(AudioPlaybackController.ButtonTap);
    }

    private static void Show(Image icon, Sprite? sprite)
    {
        // A null sprite still activates the icon's object.
        icon.Sprite = sprite;
        icon.Object.ActiveSelf = true;
    }
}
