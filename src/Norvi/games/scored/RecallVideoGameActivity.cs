namespace Norvi.app.activities.game;

/// <summary>
/// The learner says each phrase and each dialogue of a video topic from memory, looking at a picture of its scene.
/// <see cref="RecallSession{T, U}"/> has the rules.
/// </summary>
public sealed class RecallVideoGameActivity : VideoGameActivity<RecallVideoGameLayout, RecallVideoGameUI>
{
    /// <summary>The picture of a scene is taken so many seconds before the next, and that of the last so many after its speech.</summary>
    private const float BeforeNextScene = .3f, AfterLastScene = .12f;

    private readonly RecallSession<RecallVideoGameLayout, RecallVideoGameUI> recall;
    private Item current = null!;

    public RecallVideoGameActivity() =>
        recall = new(this) { RunGame = RunGame, Marked = Marked, EndGame = () => After(GAME_PAUSE_DELAY, EndGame) };

    public override GameType GameActivityType => GameType.RecallVideoGame;

    public override Task Initialise(RecallVideoGameLayout? layout, IActivityContext? context)
    {
        ArgumentNullException.ThrowIfNull(layout);
        ArgumentNullException.ThrowIfNull(context);
        (ActivityLayout, ActivityUI) = (layout, new RecallVideoGameUI());
        context.VideoClipType = eVideoClipType.both;
        return base.Initialise(layout, context);
    }

    protected override void RenewEventRegistry(IEventRegister eventRegister)
    {
        SetStartEvent(new RecallVideoActivityButtonEvent(RecallVideoActivityButtonEvent.eButtonID.StartGame));
        eventRegister.RegisterEventHandler(WhilePlaying<RecallVideoActivityButtonEvent>(pressed => recall.ButtonPressed(pressed.ButtonID)));
        eventRegister.RegisterEventHandler(WhilePlaying<VideoBoxEvent>(_ => Comparison?.ReplayModel()));
        eventRegister.RegisterEventHandler(WhilePlaying<AudioButtonEvent>(recall.AudioButtonEventHandler));
    }

    protected override void StartGame()
    {
        phrases.RemoveAll(key => phraseDatabase!.GetVideoDialogueData(Context!.Language, key)?.ResponseKey == key);
        DropPhrases([.. phrases.Where(key => FindItem(key) is null)], "lack their timings, a line or their video");
        (ActivityLayout.PhraseVideoFilename, ActivityLayout.DialogueVideoFilename) = (phraseVideoAsset?.Path, dialogueVideoAsset?.Path);
        recall.Start(Context!, phrases, PlayUserRecording, type => PlayClip(ActivityUI.videoBox, current.Start, current.End, type));
        SyncLayout();
        LoadLayout(fullLoad: true);
        ShowButton();
    }

    protected override bool GameIsComplete() => gameCompleted || !recall.HasStarted;

    protected override IScoreSheet GetScore() => recall.Score;

    protected override int GetRoundNumber() => recall.RoundNumber;

    protected override bool RoundPriority() => recall.RoundPriority;

    /// <summary>Besides the two sides of a comparison only marks are heard.</summary>
    protected override void AudioPlaybackCompletionCallback(AudioCompletionState state)
    {
        if (audioType is eAudioType.CorrectAnswer or eAudioType.WrongAnswer) recall.AdvanceRound();
        else Log.Message($"Missing audio type{audioType}");
    }

    /// <returns>Null for what can't be played.</returns>
    private Item? FindItem(string key)
    {
        var (database, language) = (phraseDatabase!, Context!.Language);
        if (!HasLine(key)) return null;
        if (database.GetVideoDialogueData(language, key) is { } dialogue)
        {
            return dialogueVideoAsset is not null && HasLine(dialogue.ResponseKey)
                ? new(dialogue.Actor1Start, dialogue.Actor2End, database.GetNextVideoDialogueData(language, key)?.Start, dialogue.ResponseKey)
                : null;
        }
        return phraseVideoAsset is not null && GetTimings(key) is { } phrase
            ? new(phrase.ActorStart, phrase.ActorEnd, database.GetNextVideoPhraseData(language, key)?.Start, null)
            : null;
    }

    private void SyncLayout()
    {
        current = FindItem(recall.Current)!;
        var layout = ActivityLayout;
        layout.IsDialogue = current.AnswerKey is not null;
        layout.SetSourcePhrase(GetQuestion(recall.Current));
        layout.SetTargetPhrase(targetPhrase[recall.Current].ScriptSource);
        (layout.SourceAnswer, layout.TargetAnswer) =
            current.AnswerKey is { } answer ? (GetQuestion(answer), targetPhrase[answer].ScriptSource) : default;
    }

    private void RunGame()
    {
        SyncLayout();
        ActivityUI.UpdateLayout(ActivityLayout);
        ActivityUI.UpdateVideo(ActivityLayout);
        LimitRecording(current.End - current.Start);
        var still = current.NextScene - BeforeNextScene ?? current.End + AfterLastScene;
        ActivityUI.videoBox.PlaySilently(still, still);
        ActivityUI.EnableAudioButton(true);
    }

    private void PlayUserRecording(eAudioType type)
    {
        var length = PlayRecording(type);
        ActivityUI.videoBox.PlaySilently(current.Start, Math.Min(current.Start + length, current.End));
    }

    private void Marked(string phraseKey, bool isGood, float _)
    {
        ActivityUI.videoBox.PauseVideo();
        AnswerGiven(phraseKey, isGood, zIsRecording: true);
        PlaySelfMark(isGood);
    }

    /// <summary>A phrase or a dialogue in its video, in seconds from the first word to the last.</summary>
    /// <param name="NextScene">Where the next one begins, if there is one.</param>
    /// <param name="AnswerKey">The second line of a dialogue.</param>
    private sealed record Item(float Start, float End, float? NextScene, string? AnswerKey);
}
