using static Norvi.app.events.game.AudioButtonEvent.eButtonID;

namespace Norvi.app.activities.game;

/// <summary>
/// The course of all three practices. The learner chooses a phrase, hears it and records it; hears both; and marks the attempt,
/// after which the next phrase that is not practised yet comes, or the same again. The activity says how a phrase is shown and played.
/// </summary>
internal sealed class Practice<T, U>(GameActivity<T, U> game)
    where T : PracticeLayout
    where U : PracticeUI<T>
{
    /// <summary>Milliseconds between the learner's recording and the model.</summary>
    private const int PauseBeforeModel = 500;

    /// <summary>Makes a phrase of the list the one on show.</summary>
    public required Action<string> SetPhrase { get; init; }

    /// <summary>Plays the phrase on show so that its end is reported.</summary>
    public required Action<eAudioType> PlayModel { get; init; }

    public required Action<eAudioType> PlayRecording { get; init; }

    /// <summary>What the learner sees while speaking.</summary>
    public Action? GuideRecording { get; init; }

    /// <summary>Takes the keys for the next and the previous phrase, where they shall do more than <see cref="NextCard"/>.</summary>
    public Action<int>? Step { get; init; }

    /// <summary>From the press of the record button until its recording is compared, or has come to nothing.</summary>
    public bool IsRecording { get; private set; }

    public bool IsMarking => Layout.IsMarking;

    private T Layout => game.ActivityLayout;

    private U Screen => game.ActivityUI;

    private Comparison Comparison => game.Comparison ??= new Comparison
    {
        Buttons = () => Screen.PhraseComparisonUI,
        PlayRecording = PlayRecording,
        PlayModel = PlayModel,
        PhaseChanged = phase => Screen.ShowComparison(phase),
        Pause = PauseBeforeModel,
    };

    public void RegisterEventHandlers(IEventRegister eventRegister)
    {
        // The keys mean nothing until the learner has started.
        Layout.PhraseButtonsEnabled = false;
        eventRegister.RegisterEventHandler(game.WhilePlaying<UISetPhraseEvent>(HandleSetPhraseEvent));
        eventRegister.RegisterEventHandler(game.WhilePlaying<AudioButtonEvent>(AudioButtonEventHandler));
        eventRegister.RegisterEventHandler(game.WhilePlaying<PreviousItemEvent>(_ => StepByKey(-1)));
        eventRegister.RegisterEventHandler(game.WhilePlaying<NextItemEvent>(_ => StepByKey(1)));
    }

    /// <summary>The layout has its phrases: the screen is built behind the help, with the first of them.</summary>
    public void Prepare()
    {
        var topic = game.Context!;
        Layout.SetFinishedPhraseKeys(UserAnswersManager.GetPracticedPhrases(topic.Language, topic.ActivityType, topic.TopicLongCode));
        Layout.GameFinished = Layout.FinishedPhraseCount >= Layout.PhraseCount;
        SetPhrase(Layout.GetPhraseKey(0));
        game.LoadLayout(fullLoad: true);
    }

    /// <summary>The learner has pressed the start button.</summary>
    public void Begin(Action playFirstPhrase) => game.ShowGame(() =>
    {
        EnableControls(true);
        playFirstPhrase();
    });

    /// <summary>Shows a phrase and plays it.</summary>
    public void Choose(string key) => EventQueue.SendEvent(new UISetPhraseEvent(Layout.GameContext.Target, key, playAudio: true, refreshUI: true));

    /// <summary>The learner asks for the phrase on show.</summary>
    public void PlayCurrentPhrase()
    {
        if (Layout.IsMarking) Comparison.ReplayModel();
        else if (Layout.PhraseKey is not null && !IsRecording) PlayModel(eAudioType.CurrentPhrase);
    }

    public void ReplayRecording() => Comparison.ReplayRecording();

    public void NextCard(int zIncrement, bool zAvoidPracticed)
    {
        if (!Layout.GameFinished && Layout.FinishedPhraseCount >= Layout.PhraseCount)
        {
            Layout.GameFinished = true;
            var topic = game.Context!;
            AnalyticsHandler.FinishedGame(topic.Language, topic.TopicLongCode, game.GameActivityType.ToString(), GameActivity<T, U>.MAX_SCORE_PERCENTAGE);
        }
        Choose(Layout.GetNextPhraseKey(zIncrement, zAvoidPracticed));
    }

    /// <summary>The tick or the cross. The practice goes on when their sound has ended.</summary>
    public void Mark(bool isGood)
    {
        if (!Comparison.CanMark || Layout.PhraseKey is not { } key) return;
        game.PlaySelfMark(isGood);
        if (isGood)
        {
            Layout.AddFinishedPhraseKey(key);
            game.ReportProgress();
        }
        else
        {
            Layout.RemoveFinishedPhraseKey(key);
        }
        game.AnswerGiven(key, isGood, zIsRecording: true);
    }

    public void PlaybackEnded(eAudioType ended)
    {
        if (ended is not (eAudioType.CorrectAnswer or eAudioType.WrongAnswer)) return;
        FinishedScoring();
        if (ended == eAudioType.CorrectAnswer) NextCard(1, zAvoidPracticed: true);
        else PlayCurrentPhrase();
    }

    /// <returns>Whether "back" has done its work with leaving the marking stage.</returns>
    public bool TryGoBackToRecording()
    {
        if (!Layout.IsMarking) return false;
        game.StopCurrentPlayback();
        FinishedScoring();
        return true;
    }

    private void HandleSetPhraseEvent(UISetPhraseEvent chosen)
    {
        var key = chosen.PhraseKey ?? Layout.PhraseKeys.ElementAtOrDefault(chosen.PhraseIndex);
        if (key is null || Layout.GetPhraseIndex(key) < 0 || Layout.IsMarking || IsRecording) return;
        SetPhrase(key);
        if (chosen.RefreshUI) game.LoadLayout(fullLoad: false);
        if (chosen.PlayAudio) PlayCurrentPhrase();
    }

    private void StepByKey(int increment)
    {
        if (!Layout.PhraseButtonsEnabled) return;
        if (Step is { } step) step(increment);
        else NextCard(increment, zAvoidPracticed: false);
    }

    private void AudioButtonEventHandler(AudioButtonEvent step)
    {
        switch (step.ButtonID)
        {
            case RecordingPressed:
                game.StopCurrentPlayback();
                SetRecording(true);
                break;
            case RecordingStarted:
                Screen.EnableAudioButton(true);
                GuideRecording?.Invoke();
                break;
            case RecordingFinished:
                SetRecording(game.KeepRecording(step));
                break;
            case RecordingCancelled:
                SetRecording(false);
                break;
            case RecordingAnimFinished:
                if (IsRecording) TriggerMarkingStage();
                break;
        }
    }

    private void SetRecording(bool isRecording)
    {
        IsRecording = isRecording;
        EnableControls(!isRecording);
    }

    private void EnableControls(bool enabled)
    {
        Layout.PhraseButtonsEnabled = enabled;
        Screen.EnablePhraseButtons(Layout);
        Screen.SetButtonsEnabled(enabled);
    }

    private void TriggerMarkingStage()
    {
        (IsRecording, Layout.IsMarking) = (false, true);
        game.LoadLayout(fullLoad: false);
        game.KeepMicrophoneOpen();
        Comparison.Begin();
    }

    private void FinishedScoring()
    {
        Layout.IsMarking = false;
        EnableControls(true);
        game.LoadLayout(fullLoad: false);
    }
}
