/*
 * Supplies what VideoPracticeUI leaves to this practice: sending presses with their phrase key,
 * and putting the phrase's texts on the video box.
 */
namespace Norvi.app.activities.game;

/// <summary>The screen of the phrase practice on video.</summary>
public sealed class PhrasePracticeVideoUI : VideoPracticeUI<PhrasePracticeVideoLayout>
{
    protected override void Send(VideoActivityButtonEvent.eButtonID pressed, string? phraseKey) =>
        EventQueue.SendEvent(new PhrasePracticeVideoActivityButtonEvent(pressed, phraseKey, refreshUI: true));

    protected override void DisplayPhraseText()
    {
        // Without a phrase the text stays as it is. Any other key must be in TargetPhraseData, or
        // the lookup throws.
        if (currentLayout.PhraseKey is not { } key) return;
        var (target, languages) = (currentLayout.TargetPhraseData[key], currentLayout.GameContext);
        videoBox.SetText(GetSourceText(key), target.Transliteration, target.ScriptTarget, languages.Source, languages.Target);
    }
}
