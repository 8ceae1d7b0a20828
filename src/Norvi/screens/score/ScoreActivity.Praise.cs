namespace Norvi.app.activities.score;

// A spoken "well done" in the language that is learned. It comes with the topic.
public sealed partial class ScoreActivity
{
    private const string WellDonePhrase = "wdone";

    private TopicLoader? topicLoader;
    private PhraseDatabase? phraseDatabase;
    private AudioClip? wellDoneClip;

    private void LoadTopic()
    {
        topicLoader = new TopicLoader(context);
        topicLoader.AddHandler<AudioClip>(AudioClipCreated);
        topicLoader.AddHandler<PhraseDatabase>(PhraseDatabaseCreated);
        RunRoutine(topicLoader.Initialize());
    }

    /// <summary>Ends with the praise, or at once when there is none.</summary>
    private async Task CheckAndPlayWellDoneAudio()
    {
        if (ActivityLayout.Score < GoodScore || string.IsNullOrEmpty(ActivityLayout.WellDoneAudioKey)) return;
        try
        {
            var created = new TaskCompletionSource<AudioClip?>();
            using (new VoiceOfPhrase(topicLoader!, WellDonePhrase))
            {
                var clipKey = topicLoader!.GetAudioClipPartialKey(WellDonePhrase);
                topicLoader.CreateAudioClip(WellDonePhrase, new CreateAudioState(WellDonePhrase, clipKey, created.SetResult));
            }
            if (await created.Task is { } clip) await AudioManager.Instance.PlaybackController.PlayAudioClip(clip, AudioPlaybackController.PlaybackType.Phrase);
        }
        catch (Exception fault)
        {
            Log.Exception(fault, $"praise in {context}");
        }
    }

    private void AudioClipCreated(AssetCreated<AudioClip> created)
    {
        wellDoneClip = created.Asset;
        if (IsRemoved)
        {
            ReleaseTopic();
            return;
        }
        if (created.Asset is null) Log.Error($"AudioClipCreated: failed to create AudioClip '{created.Key}': {created.Exception}");
        ((CreateAudioState)created.State!).AudioCompletionCallback(created.Asset);
    }

    /// <summary>The loader makes it for the games. Here nobody reads it.</summary>
    private void PhraseDatabaseCreated(AssetCreated<PhraseDatabase> created)
    {
        phraseDatabase = created.Asset;
        if (created.Exception is { } fault) Log.Exception(fault, $"loading {context}");
        if (IsRemoved) ReleaseTopic();
    }

    /// <summary>To be called again for what arrives after the screen has gone.</summary>
    private void ReleaseTopic()
    {
        AssetManager.Instance.Destroy(wellDoneClip);
        AssetManager.Instance.Destroy(phraseDatabase);
        (wellDoneClip, phraseDatabase) = (null, null);
        topicLoader?.Cancel();
        topicLoader?.Destroy();
        topicLoader = null;
    }
}
