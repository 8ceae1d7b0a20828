namespace Norvi.app.ui;

/// <summary>The two buttons that play the model and the learner's recording, as a game needs them.</summary>
public interface IPhraseComparisonUI
{
    void SetActive(bool active);

    void SetButtonInteractable(bool active);

    /// <param name="animationName">One of those of <see cref="IconButton"/>.</param>
    void PhraseButtonAnimation(string animationName);

    void RecordedButtonAnimation(string animationName);
}
