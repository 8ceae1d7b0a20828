namespace Norvi.app.events.game;

/// <summary>A picture card was pressed.</summary>
public sealed class ImageBoxEvent(int buttonIndex = 0, string? phrase = null) : QueuedEvent
{
    /// <summary>The card's place in its grid.</summary>
    public int ButtonIndex { get; } = buttonIndex;

    public string? Phrase { get; } = phrase;

    public override string ToString() => $"{GetType()} {ButtonIndex}";
}

/// <summary>A picture card's animation has reached a point at which games go on.</summary>
public sealed class ImageBoxAnimEvent(ImageBoxAnimEvent.eAnimEventID buttonID = default, int buttonIndex = 0) : QueuedEvent
{
    public eAnimEventID ButtonID { get; } = buttonID;
    public int ButtonIndex { get; } = buttonIndex;

    public override string ToString() => $"{GetType()} {ButtonID}";

    public enum eAnimEventID
    {
        Undefined = 0,
        IntroAnimationCompleted = 1,
        ExitAnimationCompleted = 2,
        AudioPlaybackAnimCompleted = 3,
        FlipCardUp = 4,
        FlipCardDown = 5,
        CardFlippedUp = 6,
        CardFlippedDown = 7,
    }
}

/// <summary>All cards of a grid have been introduced, or were put into another order.</summary>
public sealed class ImageBoxPanelEvent : QueuedEvent
{
    public ImageBoxPanelEvent() { }

    public ImageBoxPanelEvent(ePanelEventID buttonID) => ButtonID = buttonID;

    public ImageBoxPanelEvent(List<int> buttonOrder) => ButtonOrder = buttonOrder;

    public ePanelEventID ButtonID { get; }
    public List<int>? ButtonOrder { get; }

    public override string ToString() => $"{GetType()} {ButtonID}";

    public enum ePanelEventID
    {
        Undefined = 0,
        PlayRecording = 1,
    }
}
