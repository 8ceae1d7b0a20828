using Norvi.app.activities;

namespace Norvi.app.ui;

/// <summary>The grid of picture cards. So far it has none.</summary>
public sealed class ImageBoxPanel : Component
{
    public void DisplayPhraseTexture(Sprite? texture, int index, string phraseKey) { }

    public void EnableImageBoxButton(int index, bool enabled) { }

    public void EnableAllImageBoxButtons(bool enabled) { }

    public void SetImageBoxActive(int index, bool active) { }

    public void FlipAllCards(bool faceUp) { }

    public void SwapSide(bool faceUp, int index) { }

    public void PlayAnimation(string trigger, int index) { }

    public void DeactivateAllButtons() { }

    public void ShuffleCards(IActivityLayout layout) { }
}
