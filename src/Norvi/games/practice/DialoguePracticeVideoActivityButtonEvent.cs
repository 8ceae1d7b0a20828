namespace Norvi.app.activities.game;

/// <summary>A button or a row of the dialogue practice was pressed.</summary>
public sealed class DialoguePracticeVideoActivityButtonEvent(VideoActivityButtonEvent.eButtonID id, int phraseIndex, bool refreshUI)
    : VideoActivityButtonEvent(id, refreshUI)
{
    public DialoguePracticeVideoActivityButtonEvent(eButtonID id, bool refreshUI) : this(id, 0, refreshUI) { }

    /// <summary>The place of the dialogue in the list.</summary>
    public int PhraseIndex { get; } = phraseIndex;

    public override string ToString() => $"{base.ToString()}\nPhraseIndex : {PhraseIndex}";
}
