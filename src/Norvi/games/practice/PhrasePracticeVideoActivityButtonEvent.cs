namespace Norvi.app.events.game;

/// <summary>A button or a row of the phrase practice on video was pressed.</summary>
public sealed class PhrasePracticeVideoActivityButtonEvent(VideoActivityButtonEvent.eButtonID id, string? phraseKey, bool refreshUI)
    : VideoActivityButtonEvent(id, refreshUI)
{
    public string? PhraseKey { get; } = phraseKey;

    public override string ToString() => $"{base.ToString()}\nPhraseKey : {PhraseKey}";
}
