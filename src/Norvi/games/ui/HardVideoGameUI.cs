namespace Norvi.app.activities.game;

/// <summary>The screen of the hard video game, which shows the phrase only in the language of the interface.</summary>
public sealed class HardVideoGameUI : VideoGameUI<VideoGameLayout>
{
    protected override void DisplayPhraseText(VideoGameLayout layout) => videoBox.SetOnlyText(layout.SourcePhrase, layout.GameContext.Source);
}
