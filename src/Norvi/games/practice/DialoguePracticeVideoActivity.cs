/*
 * Turns button events into steps of a shared Practice object, which calls back through the
 * delegates set in the constructor to choose a dialogue, play its clip or guide a recording.
 * StartGame narrows the topic's phrases to usable dialogues and hands the lists to the layout
 * before Practice is prepared. The callbacks find the times of the current dialogue through the
 * layout's question key, so a question has to be chosen before anything is played.
 */
namespace Norvi.app.activities.game;

/// <summary>
/// The practice of the dialogues of a video topic: one actor asks and the other answers, and the learner speaks both lines. The
/// video does not stop with the sound; each clip is cut off by the next.
/// </summary>
public sealed class DialoguePracticeVideoActivity : VideoGameActivity<DialoguePracticeVideoLayout, DialoguePracticeVideoUI>
{
    private readonly Practice<DialoguePracticeVideoLayout, DialoguePracticeVideoUI> practice;

    /// <summary>The timings of the dialogues, by the keys of their questions.</summary>
    private readonly Dictionary<string, VideoDialogueData> phraseDataDictionary = [];

    /// <summary>
    /// A recording is started before its silent video, because the video's end is worked out from
    /// what PlayRecording returns.
    /// </summary>
    public DialoguePracticeVideoActivity() => practice = new(this)
    {
        SetPhrase = SetPhrase,
        PlayModel = PlayVideoClip,
        PlayRecording = type => PlaySilentlyUntil(Timings.OffsetFromStart(PlayRecording(type))),
        GuideRecording = () => PlaySilentlyUntil(Timings.Actor2End),
    };

    public enum eGameState
    {
        Recording = 0,
        Marking = 1,
    }

    public override GameType GameActivityType => GameType.DialoguePracticeVideo;

    /// <summary>
    /// Throws when the question has no entry; UseDialoguesOnly removes such questions from the list
    /// beforehand.
    /// </summary>
    private VideoDialogueData Timings => phraseDataDictionary[ActivityLayout.QuestionKey];

    /// <summary>Where the card changes from the question to the response.</summary>
    private float BetweenLines => (Timings.Actor1End + Timings.Actor2Start) / 2;

    public override Task Initialise(DialoguePracticeVideoLayout? layout, IActivityContext? context)
    {
        ArgumentNullException.ThrowIfNull(layout);
        ArgumentNullException.ThrowIfNull(context);
        (ActivityLayout, ActivityUI) = (layout, new DialoguePracticeVideoUI());
        context.VideoClipType = eVideoClipType.dialogue;
        SetStartEvent(new DialoguePracticeVideoActivityButtonEvent(VideoActivityButtonEvent.eButtonID.StartGame, refreshUI: true));
        return base.Initialise(layout, context);
    }

    public override void GoBack()
    {
        if (!practice.TryGoBackToRecording()) LeaveWithoutQuitting();
    }

    protected override void RenewEventRegistry(IEventRegister eventRegister)
    {
        practice.RegisterEventHandlers(eventRegister);
        eventRegister.RegisterEventHandler(WhilePlaying<DialoguePracticeVideoActivityButtonEvent>(ButtonEventHandler));
        eventRegister.RegisterEventHandler(WhilePlaying<VideoBoxEvent>(_ => practice.PlayCurrentPhrase()));
    }

    protected override void StartGame()
    {
        ActivityLayout.VideoFilename = GetVideoPath(dialogueVideoAsset);
        (ActivityLayout.SourcePhraseData, ActivityLayout.TargetPhraseData) = (sourcePhrase, targetPhrase);
        // Has to come before the next line, whose lookup would throw for a phrase without a
        // dialogue.
        UseDialoguesOnly();
        ActivityLayout.SetPhraseKeys(phrases, phrases.Select(question => phraseDataDictionary[question].ResponseKey));
        practice.Prepare();
        ShowButton();
    }

    protected override int GetRoundNumber() => ActivityLayout.FinishedPhraseCount;

    protected override void AudioPlaybackCompletionCallback(AudioCompletionState state) => practice.PlaybackEnded(audioType);

    /// <summary>Keeps the questions whose responses are there.</summary>
    private void UseDialoguesOnly()
    {
        foreach (var key in phrases)
        {
            // For a topic with q and its response r, a lookup of r that gives the same dialogue is
            // passed over, since its question is q; r then leaves the list below.
            if (phraseDatabase!.GetVideoDialogueData(Context!.Language, key) is { } dialogue && dialogue.QuestionKey == key)
                phraseDataDictionary[key] = dialogue;
        }
        phrases.RemoveAll(key => !phraseDataDictionary.ContainsKey(key));
        DropPhrases([.. phrases.Where(key => !HasLine(key) || !HasLine(phraseDataDictionary[key].ResponseKey))], "lack a line of their dialogue");
    }

    private void ButtonEventHandler(DialoguePracticeVideoActivityButtonEvent pressed)
    {
        // A place outside the list gives null instead of an exception, as place 0 does when the
        // list is empty.
        practice.Press(pressed, ActivityLayout.QuestionPhraseKeys.ElementAtOrDefault(pressed.PhraseIndex));
        if (pressed.ID == VideoActivityButtonEvent.eButtonID.StartGame) ColourSwitcher.SwitchColor(NorviColorPallette.Crimson);
    }

    private void SetPhrase(string question)
    {
        // Comes before the limit below, because Timings follows the selected question.
        ActivityLayout.SelectedPhraseIndex = ActivityLayout.GetPhraseIndex(question);
        ActivityLayout.ShowQuestion = true;
        LimitRecording(Timings.TotalDuration);
    }

    private void PlayVideoClip(eAudioType type)
    {
        DisplayQuestion(true);
        // If actor 1 ends at 2.0 and actor 2 starts at 3.0, the card changes at 2.5.
        PlayClip(ActivityUI.videoBox, Timings.Start, Timings.Actor2End, type, QuestionEnded, BetweenLines);
    }

    private void PlaySilentlyUntil(float end)
    {
        DisplayQuestion(true);
        ActivityUI.videoBox.PlaySilently(Timings.Start, end, QuestionEnded, BetweenLines);
    }

    private void QuestionEnded(bool interrupted)
    {
        // The next clip has already put its question on the card when it cuts this one off, so an
        // interrupted clip must not turn the card.
        if (!interrupted && !IsRemoved) DisplayQuestion(false);
    }

    private void DisplayQuestion(bool isQuestion)
    {
        ActivityLayout.ShowQuestion = isQuestion;
        ActivityUI.UpdatePhraseText();
    }
}
