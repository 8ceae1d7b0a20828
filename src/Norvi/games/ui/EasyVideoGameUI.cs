namespace Norvi.app.activities.game;

/// <summary>The screen of the easy video game, which shows the phrase in the language that is learned.</summary>
public sealed class EasyVideoGameUI : VideoGameUI<VideoGameLayout>
{
    protected override void DisplayPhraseText(VideoGameLayout layout) => videoBox.SetText(
        null, layout.TransliterationsPresent ? layout.Transliteration : null, layout.TargetPhrase,
        layout.GameContext.Source, layout.GameContext.Target);
}
