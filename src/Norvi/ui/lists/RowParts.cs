namespace Norvi.app.ui;

/// <summary>Fills the parts of a row. A part that the row's template does without is skipped.</summary>
internal static class RowParts
{
    /// <summary>An empty text hides its line.</summary>
    public static void ShowPhrase(this TextBox? box, string? text, Language language)
    {
        box?.EnableTextBox(!string.IsNullOrEmpty(text));
        box?.SetPhrase(text, language);
    }

    /// <summary>Rows are used again, so a missing picture must take the old one away.</summary>
    public static void ShowSprite(this Image? image, Sprite? sprite)
    {
        if (image is not null) image.Sprite = sprite;
    }

    public static void ShowSymbol(this Button? button, Sprite? sprite) => button?.Object.Find<Image>(inactiveToo: true).ShowSprite(sprite);

    public static void Show(this SceneObject? part, bool visible)
    {
        if (part is not null) part.ActiveSelf = visible;
    }

    public static void Listen(this Button? button, Action? action)
    {
        if (button is not null && action is not null) button.Clicked += action;
    }

    /// <summary>A button with nothing to do is hidden.</summary>
    public static void Offer(this Button? button, Action? action)
    {
        button?.Object.Show(action is not null);
        button.Listen(action);
    }
}
