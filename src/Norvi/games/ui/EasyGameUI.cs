using Norvi.app.ui;

namespace Norvi.app.activities.game;

/// <summary>The screen of the easy game. So far it is empty.</summary>
public sealed class EasyGameUI : ActivityUI<EasyGameLayout>
{
    public ImageBoxPanel imageBoxPanel { get; } = new();

    public override Task LoadAllPrefabs(IActivityUIContext<EasyGameLayout> context) => Task.CompletedTask;

    public override Task LayoutPrefabs(IActivityUIContext<EasyGameLayout> context) => DynamicUIManager.UpdateUIElements(full: true);

    public void UpdateLayout(IActivityLayout layout) { }

    public void UpdateScores(IActivityLayout layout) { }

    public void DisplayPhraseInTextBox(string? zPhraseText, string? zTransliteration, Language zTargetLanguage) { }

    public void EnableTextLabels(bool enabled) { }

    public void EnablePlaybackButton(bool enabled) { }

    public void PlayAudioAnimation(bool zActive, int zButtonIndex) { }

    public void MarkButton(int index, bool correct) { }

    public void DismissCards() { }
}
