namespace Norvi.app.activities.game;

/// <summary>
/// The learner hears their recording and then the model, and marks the attempt; before that either side can be heard again. Each
/// step follows when the button of the side before has come to rest. Whatever else the game plays or stops ends the comparison.
/// </summary>
/// <remarks>It works the two buttons itself. The ends of what it has played go to it, and not to the game.</remarks>
public sealed class Comparison : IDisposable
{
    private readonly IDisposableEventRegister events = EventQueue.CreateEventRegistry();

    /// <summary>What is heard, or was heard last.</summary>
    private eAudioType side;

    /// <summary>Counts the steps: a pause that began under an older number leads nowhere.</summary>
    private int stepNumber;
    private bool isStarting;
    private bool awaitsButton;

    public Comparison() => events.RegisterEventHandler<PlayButtonAnimEvent>(_ => ButtonCameToRest());

    /// <summary>The pair of buttons on the screen.</summary>
    public required Func<IPhraseComparisonUI> Buttons { get; init; }

    /// <summary>Plays the recording so that its end is reported: as <c>RecordedPhrase</c> at first, then as <c>RepeatRecording</c>.</summary>
    public required Action<eAudioType> PlayRecording { get; init; }

    /// <summary>Plays the model so that its end is reported: as <c>CurrentPhrase</c> at first, then as <c>RepeatPhrase</c>.</summary>
    public required Action<eAudioType> PlayModel { get; init; }

    /// <summary>The game makes its card and its marks usable, or not.</summary>
    public required Action<ComparisonPhase> PhaseChanged { get; init; }

    /// <summary>Milliseconds of silence between the recording and the model.</summary>
    public int Pause { get; init; }

    public ComparisonPhase Phase { get; private set; }

    /// <summary>Both sides were heard, and no mark was given yet.</summary>
    public bool CanMark => Phase is ComparisonPhase.Marking or ComparisonPhase.Replaying;

    private bool IsRecordingSide => side is eAudioType.RecordedPhrase or eAudioType.RepeatRecording;

    public void Begin() => Play(eAudioType.RecordedPhrase, ComparisonPhase.Listening);

    public void ReplayRecording() => Replay(eAudioType.RepeatRecording);

    public void ReplayModel() => Replay(eAudioType.RepeatPhrase);

    /// <summary>The screen has gone, and its buttons with it.</summary>
    public void Dispose()
    {
        events.Dispose();
        Phase = ComparisonPhase.None;
        stepNumber++;
    }

    /// <returns>Whether the playback that has ended was one of the two sides.</returns>
    internal bool TakeEnd()
    {
        if (Phase == ComparisonPhase.None) return false;
        awaitsButton = true;
        Animate(IconButton.BUTTON_ANIM_OUT);
        return true;
    }

    internal void PlaybackStopped()
    {
        if (isStarting || Phase == ComparisonPhase.None) return;
        BeginStep();
        Enter(ComparisonPhase.None);
    }

    private void Replay(eAudioType wanted)
    {
        if (Phase == ComparisonPhase.Marking) Play(wanted, ComparisonPhase.Replaying);
    }

    private void Play(eAudioType wanted, ComparisonPhase phase)
    {
        BeginStep();
        side = wanted;
        Enter(phase);
        Animate(IconButton.BUTTON_ANIM_IN);
        isStarting = true;
        try
        {
            (IsRecordingSide ? PlayRecording : PlayModel)(side);
        }
        finally
        {
            isStarting = false;
        }
    }

    private void BeginStep()
    {
        stepNumber++;
        awaitsButton = false;
        Animate(IconButton.BUTTON_ANIM_IDLE);
    }

    private void ButtonCameToRest()
    {
        if (!awaitsButton) return;
        awaitsButton = false;
        var number = stepNumber;
        if (side != eAudioType.RecordedPhrase) Enter(ComparisonPhase.Marking);
        else if (Pause == 0) GoOnToModel();
        else FunctionTimerManager.Instance?.AddTimer(new FunctionTimer(Pause, GoOnToModel));

        void GoOnToModel()
        {
            if (number == stepNumber) Play(eAudioType.CurrentPhrase, ComparisonPhase.Listening);
        }
    }

    private void Enter(ComparisonPhase phase)
    {
        if (phase == Phase) return;
        Phase = phase;
        Buttons().SetButtonInteractable(phase == ComparisonPhase.Marking);
        PhaseChanged(phase);
    }

    private void Animate(string animationName)
    {
        if (IsRecordingSide) Buttons().RecordedButtonAnimation(animationName);
        else Buttons().PhraseButtonAnimation(animationName);
    }
}
