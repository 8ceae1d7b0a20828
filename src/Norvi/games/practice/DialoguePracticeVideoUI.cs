namespace Norvi.app.activities.game;

/// <summary>The screen of the dialogue practice. Its list has the questions, its card the line that is being spoken.</summary>
public sealed class DialoguePracticeVideoUI : VideoPracticeUI<DialoguePracticeVideoLayout>
{
    public void UpdatePhraseText() => DisplayPhraseText();

    protected override void Send(VideoActivityButtonEvent.eButtonID pressed, string? phraseKey) =>
        EventQueue.SendEvent(new DialoguePracticeVideoActivityButtonEvent(pressed, currentLayout.GetPhraseIndex(phraseKey), refreshUI: true));

    /// <summary>The card has room for the longer of the two lines, so that it keeps its size when the other actor speaks.</summary>
    protected override void DisplayPhraseText()
    {
        var layout = currentLayout;
        var (shown, targets) = (layout.ShowQuestion ? layout.QuestionKey : layout.ResponseKey, layout.TargetPhraseData);
        videoBox.SetText(
            GetSourceText(shown), targets[shown], layout.GameContext.Source, layout.GameContext.Target,
            Longer(GetSourceText), Longer(key => targets[key].Transliteration), Longer(key => targets[key].ScriptSource));

        string? Longer(Func<string, string?> textOf) => new[] { layout.ResponseKey, layout.QuestionKey }.Select(textOf).MaxBy(text => text?.Length ?? 0);
    }
}
