namespace Norvi.app.ui;

/// <summary>The card on which an asked phrase stands. Its sharp corner lies where the phrase begins.</summary>
public sealed class SpeechCard : Component
{
    /// <summary>Room for a phrase and its transliteration.</summary>
    public const float Height = 81;

    /// <summary>What the cards above leave free for it.</summary>
    public const float ReservedHeight = Height + 12;

    [Part] private readonly Panel card = null!;

    /// <summary>Holds the texts.</summary>
    public SceneObject Texts => card.Object;

    /// <summary>For what helps to read the phrase.</summary>
    public static void MakeSecondary(TextBox text)
    {
        (text.text.Weight, text.text.Color) = (400, Look.Soft);
        if (text.TextStyle is { } style) style.ColorStyle = DynamicTextColorStyle.Unchanged;
    }

    public void Show(bool shown) => card.Object.ActiveSelf = shown;

    public void SetLanguage(Language language)
    {
        var (upperLeft, upperRight, lowerRight, lowerLeft) = Look.SpeechCorners;
        card.Corners = Languages.IsRTL(language) ? new Corners(upperRight, upperLeft, lowerLeft, lowerRight) : Look.SpeechCorners;
    }
}
