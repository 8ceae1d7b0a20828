namespace Norvi.app.ui;

/// <summary>The card on which an asked phrase stands. Its sharp corner lies where the phrase begins.</summary>
public sealed class SpeechCard : Component
{
    /// <summary>Room for a phrase and its transliteration.</summary>
    public const float Height = 81;

    [Part] private readonly Panel card = null!;

    /// <summary>Holds the texts.</summary>
    public SceneObject Texts => card.Object;

    public void Show(bool shown) => card.Object.ActiveSelf = shown;

    public void SetLanguage(Language language)
    {
        var (upperLeft, upperRight, lowerRight, lowerLeft) = Look.SpeechCorners;
        card.Corners = Languages.IsRTL(language) ? new Corners(upperRight, upperLeft, lowerLeft, lowerRight) : Look.SpeechCorners;
    }
}
