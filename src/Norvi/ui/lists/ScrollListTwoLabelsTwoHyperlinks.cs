namespace Norvi.app.ui;

/// <summary>Two paragraphs and two links below them, in the language of the interface. A link is as wide as its text.</summary>
public sealed class ScrollListTwoLabelsTwoHyperlinks : Component
{
    [Part] private readonly TextBox textTop = null!;
    [Part] private readonly TextBox textBottom = null!;
    [Part] private readonly Button mHyperLinkTop = null!;
    [Part] private readonly Button mHyperLinkBottom = null!;
    [Part] private readonly TextBox hyperLinkTopText = null!;
    [Part] private readonly TextBox hyperLinkBottomText = null!;

    /// <summary>An empty text hides its paragraph.</summary>
    public void SetText(string? top, string? bottom)
    {
        textTop.ShowPhrase(top?.Trim(), GUILang.CurrentLanguage);
        textBottom.ShowPhrase(bottom?.Trim(), GUILang.CurrentLanguage);
    }

    /// <summary>Without a text the link is hidden; without an action it can't be pressed.</summary>
    public void SetTopButtonTextAndAction(string? text, Action? action) => SetLink(mHyperLinkTop, hyperLinkTopText, text, action);

    /// <inheritdoc cref="SetTopButtonTextAndAction"/>
    public void SetBottomButtonTextAndAction(string? text, Action? action) => SetLink(mHyperLinkBottom, hyperLinkBottomText, text, action);

    public void RemoveAllListeners()
    {
        mHyperLinkTop.ClearClicked();
        mHyperLinkBottom.ClearClicked();
    }

    private static void SetLink(Button link, TextBox label, string? text, Action? action)
    {
        link.Object.ActiveSelf = !string.IsNullOrEmpty(text);
        label.SetPhrase(text, GUILang.CurrentLanguage);
        link.Interactable = action is not null;
        link.Listen(action);
    }
}
