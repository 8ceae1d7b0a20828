namespace Norvi.app.activities.game;

/// <summary>
/// The base of the activities on video topics. Such a topic has one video of all its single phrases and one of all its dialogues,
/// and what is played are sections of them.
/// </summary>
/// <remarks>An activity says which videos it needs by the context's <c>VideoClipType</c>, before it is initialised.</remarks>
public abstract class VideoGameActivity<TLayout, TUI> : GameActivity<TLayout, TUI>
    where TLayout : GameLayout
    where TUI : class, IActivityUI<TLayout>
{
    private const string DialogueEnding = "_dialogue";

    /// <summary>Seconds. Damaged timings can make a section last for days.</summary>
    private const float LongestSection = 60;

    /// <summary>Null when it was not asked for, or the topic has none.</summary>
    protected VideoAsset? phraseVideoAsset { get; private set; }

    protected VideoAsset? dialogueVideoAsset { get; private set; }

    /// <summary>The texts of the phrases in the language of the interface, by their keys.</summary>
    protected Dictionary<string, PhraseData> sourcePhrase { get; private set; } = [];

    protected Dictionary<string, PhraseData> targetPhrase { get; private set; } = [];

    /// <summary>For a video without which there is no game.</summary>
    /// <exception cref="InvalidDataException">It is missing, which the learner is told.</exception>
    protected string GetVideoPath(VideoAsset? video) => video?.Path ?? throw new InvalidDataException($"Topic '{Context}' lacks its video.");

    /// <summary>The decoders need more memory than all pictures together, so those of the screens before go.</summary>
    protected internal override void ShowGame(Action runGame)
    {
        base.ShowGame(runGame);
        Resources.MakeRoom();
    }

    protected override void AddTopicLoaderHandlers(TopicLoader loader)
    {
        base.AddTopicLoaderHandlers(loader);
        loader.AddHandler<VideoAsset>(VideoCreated);
    }

    protected override void ClearPhraseData() => (sourcePhrase, targetPhrase) = ([], []);

    protected override void AddPhraseData(string phraseKey, PhraseData? source, PhraseData target)
    {
        sourcePhrase.Add(phraseKey, source ?? target);
        targetPhrase.Add(phraseKey, target);
    }

    /// <summary>Keeps the phrases that have a section in the video of single phrases.</summary>
    /// <exception cref="InvalidDataException">There are none, which the learner is told.</exception>
    protected void UseVideoPhrasesOnly()
    {
        phrases.RemoveAll(key => phraseDatabase!.GetVideoDialogueData(Context!.Language, key) is not null);
        DropPhrases([.. phrases.Where(key => GetTimings(key) is null)], "have no timings");
    }

    /// <summary>Drops phrases that can't be played, with one line in the log.</summary>
    /// <exception cref="InvalidDataException">None is left, which the learner is told.</exception>
    protected void DropPhrases(IReadOnlyCollection<string> keys, string reason)
    {
        if (keys.Count > 0) Log.Error($"{keys.Count} phrases of topic '{Context}' {reason}: {string.Join(", ", keys)}");
        phrases.RemoveAll(keys.Contains);
        if (phrases.Count == 0) throw new InvalidDataException($"Topic '{Context}' has no phrase for {GameActivityType}.");
    }

    /// <summary>What asks for a phrase besides its scene: nothing where the translation would be the answer.</summary>
    protected string? GetQuestion(string key) => ActivityLayout.SameLanguage ? null : sourcePhrase[key].ScriptSource;

    /// <summary>Whether there is a text of the phrase to learn.</summary>
    protected bool HasLine(string key) => !string.IsNullOrEmpty(targetPhrase.GetValueOrDefault(key)?.ScriptSource);

    /// <summary>Where a single phrase stands in its video.</summary>
    protected VideoPhraseData? GetTimings(string key) => phraseDatabase?.GetVideoPhraseData(Context!.Language, key);

    /// <summary>
    /// Plays a section with its sound. Its end is reported like that of a phrase, as failed when the player fails, and not at all
    /// when another section cuts it off.
    /// </summary>
    /// <param name="actorDone">Called when the section has passed <paramref name="actorEnd"/>.</param>
    protected void PlayClip(VideoBox card, float start, float end, eAudioType type, ActorCompletedCallback? actorDone = null, float actorEnd = 0)
    {
        var ended = StartReportedPlayback(type);
        card.Video.QueuePlayClip(start, end, false, VideoCompletedCallback, actorDone, actorEnd);

        void VideoCompletedCallback(bool interrupted)
        {
            if (!interrupted) ended(AudioCompletionState.Completed);
            else if (card.Video.Failed) ended(AudioCompletionState.Failed);
        }
    }

    /// <summary>Lets a recording last as long as the learner may need for a section of this length.</summary>
    protected static void LimitRecording(float seconds) =>
        AudioManager.Instance.RecordingController.SetAdjustedRecordingLength(Math.Clamp(seconds, 0, LongestSection));

    private void VideoCreated(AssetCreated<VideoAsset> created)
    {
        if (created.Exception is { } fault) Log.Exception(fault, $"the video {created.Key}");
        if (created.Asset is not { } video) return;
        var usable = created.Exception is null ? video : null;
        if (Path.GetFileNameWithoutExtension(video.Path).EndsWith(DialogueEnding, StringComparison.Ordinal)) dialogueVideoAsset = usable;
        else phraseVideoAsset = usable;
        if (usable is not null) Log.Message($"got video: {video.Path}");
    }
}
