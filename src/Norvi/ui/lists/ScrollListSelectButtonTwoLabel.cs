namespace Norvi.app.ui;

/// <summary>A row to choose, with a picture and a second text.</summary>
public sealed class ScrollListSelectButtonTwoLabel : ScrollListSelectButton
{
    [Part(Optional = true)] private readonly TextBox? m_SecondTextBox = null;
    [Part(Optional = true)] private readonly Image? m_Photo = null;

    public void SetSecondTextBox(string? text, Language language) => m_SecondTextBox.ShowPhrase(text, language);

    /// <summary>Without a picture its place is empty.</summary>
    public void SetPhoto(Sprite? sprite) => m_Photo.ShowSprite(sprite);
}
