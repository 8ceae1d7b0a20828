/*
 * Lets the user choose between two sides, each with a button for the whole side and another on its
 * picture. Listeners go to both buttons of a side, so a press on either counts. EnableHighlight
 * adds the class's own listeners, which call Highlight to mark the pressed side and unmark the
 * other. Listeners given by callers are added beside these and stay when highlighting is turned
 * off.
 */
namespace Norvi.app.ui;

/// <summary>A choice between two pictures, each with a button below it.</summary>
public sealed class DoubleButtonLargeIcon : DoubleMenuButton
{
    /// <summary>
    /// Kept in fields so that EnableHighlight can remove the very delegates it added.
    /// </summary>
    private readonly Action highlightA;
    private readonly Action highlightB;
    private bool follows;

    [Part] private readonly Image m_ImageA = null!;
    [Part] private readonly Image m_ImageB = null!;
    [Part] private readonly Graphic m_ButtonAHighlight = null!;
    [Part] private readonly Graphic m_ButtonBHighlight = null!;
    [Part] private readonly Button m_IconButtonA = null!;
    [Part] private readonly Button m_IconButtonB = null!;

    public DoubleButtonLargeIcon()
    {
        highlightA = () => Highlight(sideA: true);
        highlightB = () => Highlight(sideA: false);
    }

    public enum DefaultHighightButton
    {
        NONE = 0,
        BUTTON_A = 1,
        BUTTON_B = 2,
    }

    public void SetImageA(Sprite? sprite) => m_ImageA.Sprite = sprite;

    public void SetImageB(Sprite? sprite) => m_ImageB.Sprite = sprite;

    public void SetButtonAListener(Action action) => Listen(action, ButtonA, m_IconButtonA);

    public void SetButtonBListener(Action action) => Listen(action, ButtonB, m_IconButtonB);

    /// <summary>Whether the side that was pressed last stands out.</summary>
    public void EnableHighlight(bool enable, DefaultHighightButton mode)
    {
        // Comes before the early return, so that a call can choose another side while highlighting
        // is already on. NONE leaves both sides as they are.
        if (enable && mode != DefaultHighightButton.NONE) Highlight(mode == DefaultHighightButton.BUTTON_A);
        if (enable == follows) return;
        follows = enable;
        if (enable)
        {
            Listen(highlightA, ButtonA, m_IconButtonA);
            Listen(highlightB, ButtonB, m_IconButtonB);
            return;
        }
        // Only ends the following of presses; the side that was marked last stays marked.
        foreach (var button in (Button[])[ButtonA, m_IconButtonA]) button.Clicked -= highlightA;
        foreach (var button in (Button[])[ButtonB, m_IconButtonB]) button.Clicked -= highlightB;
    }

    private static void Listen(Action action, params Button[] buttons)
    {
        foreach (var button in buttons) button.Clicked += action;
    }

    private void Highlight(bool sideA)
    {
        Show(m_ButtonAHighlight, m_ButtonTextA, sideA);
        Show(m_ButtonBHighlight, m_ButtonTextB, !sideA);
    }

    private static void Show(Graphic highlight, TextBox text, bool chosen)
    {
        highlight.Enabled = chosen;
        if (text.TextStyle is not { } style) return;
        style.ColorStyle = chosen ? DynamicTextColorStyle.Black : DynamicTextColorStyle.White;
        style.UpdateTextStyle();
    }
}
