namespace Norvi.app.events.browse;

/// <summary>A button of the phrase book was used.</summary>
public sealed class PhraseBookButtonEvent(PhraseBookButtonEvent.eButtonId buttonId, PhraseBookItem? phraseItem = null) : QueuedEvent
{
    public enum eButtonId
    {
        PhraseSelected = 0,
        ClosePhrasebook = 1,
        AddToPhaseBook = 2,
        ShowMyPhrases = 3,
        ShowAllPhrases = 4,
        PlayAudio = 5,
        PlayAudioHalfSpeed = 6,
        GoToTopic = 7,
    }

    public eButtonId ButtonId { get; } = buttonId;

    /// <summary>The phrase whose row has the button.</summary>
    public PhraseBookItem? PhraseItem { get; } = phraseItem;

    public override string ToString() => $"{GetType().FullName} {ButtonId}";
}

/// <summary>The text in a search field of the phrase book has changed.</summary>
public sealed class SearchPhrasesEvent(string queryPhrase, Language sourceLang, Language targetLang) : QueuedEvent
{
    public string QueryPhrase { get; } = queryPhrase;
    public Language SourceLang { get; } = sourceLang;
    public Language TargetLang { get; } = targetLang;

    public override string ToString() => $"{GetType().FullName} {QueryPhrase} {SourceLang} {TargetLang}";
}
