/*
 * Both events are fixed once built: constructors fill get-only properties, and ToString appends
 * them to the base text.
 */
namespace Norvi.app.events;

/// <summary>A practice screen shall show a phrase, found by its key or by its place.</summary>
public sealed class UISetPhraseEvent : QueuedEvent
{
    public UISetPhraseEvent(Language language, string phraseKey, bool playAudio, bool refreshUI)
    {
        Language = language;
        PhraseKey = phraseKey;
        PlayAudio = playAudio;
        RefreshUI = refreshUI;
    }

    public UISetPhraseEvent(Language language, int phraseIndex, bool playAudio, bool refreshUI)
    {
        Language = language;
        PhraseIndex = phraseIndex;
        PlayAudio = playAudio;
        RefreshUI = refreshUI;
    }

    public Language Language { get; }
    /// <summary>
    /// Null when the phrase is given by its place. Test it before PhraseIndex, which stays 0 when a
    /// key is given and so looks like an explicit index 0.
    /// </summary>
    public string? PhraseKey { get; }
    public int PhraseIndex { get; }
    public bool PlayAudio { get; }
    public bool RefreshUI { get; }

    public override string ToString() => $"{base.ToString()}{Language} {PhraseKey}/{PhraseIndex}";
}

/// <summary>The screen was turned.</summary>
public sealed class SystemOrientationChangedEvent(ScreenOrientation newOrientation) : QueuedEvent
{
    /// <summary>
    /// Passes on Unknown, so handlers must expect an event that names no definite orientation.
    /// </summary>
    public SystemOrientationChangedEvent() : this(ScreenOrientation.Unknown) { }

    public ScreenOrientation NewOrientation { get; } = newOrientation;

    public override string ToString() => $"{base.ToString()}{NewOrientation}";
}
