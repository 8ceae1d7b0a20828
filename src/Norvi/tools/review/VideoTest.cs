/*
 * Plays phrase clips and shows single frames from one fixed topic, to try out video playback.
 * OnStart loads the topic in a coroutine, which sets Video.Filename once the phrases are read. The
 * playing and showing methods then look up a phrase's times by its index in the key list and queue
 * a clip on Video. Two of them also hold up the calling thread after the still is queued.
 */
using System.Collections;
using static System.FormattableString;

namespace Norvi.util.video;

/// <summary>Tries the playback of sections and stills on one shipped topic, also with a main thread that stalls.</summary>
public sealed class VideoTest : ToolRoot
{
    private const Language language = Language.French;
    private const string topicCode = "atthehotel";

    /// <summary>A phrase's last picture is taken this many seconds before the next phrase.</summary>
    private const float BeforeNextPhrase = 0.15f;

    private VideoTopic? topic;

    /// <summary>Loads the topic anew. Until it is there, the other operations do nothing.</summary>
    public void Reload() => StartCoroutine(Load());

    public void PlayFromTopicLoader(int phraseKeyIndex)
    {
        if (Find(phraseKeyIndex) is not var (key, times)) return;
        Video.QueuePlayClip(times.Start, times.ActorEnd, mute: false, _ => Log.Message($"finished playing full clip for phrase {key}"));
        Log.Message(Invariant($"playing phrase {key} ({times.ActorStart:0.000}s - {times.ActorEnd:0.000}s)"));
    }

    public void PlayActorOnlyFromTopicLoader(int phraseKeyIndex)
    {
        if (Find(phraseKeyIndex) is not var (key, times)) return;
        Video.QueuePlayClip(times.ActorStart, times.ActorEnd, mute: false, _ => Log.Message($"finished playing actor clip for phrase {key}"));
        Log.Message(Invariant($"playing actor line 1 for phrase {key} ({times.ActorStart:0.000}s - {times.ActorEnd:0.000}s)"));
    }

    public void LoadAndShowFirstFrame(int phraseKeyIndex)
    {
        if (Find(phraseKeyIndex) is var (_, times)) ShowStill(times.Start);
    }

    public void LoadAndShowLastFrame(int phraseKeyIndex)
    {
        if (Find(phraseKeyIndex) is not var (key, _)) return;
        // The last frame lies just before the next phrase: a next start of 12.00 gives 11.85. With
        // no next phrase the subtraction yields null, and the time becomes positive infinity.
        ShowStill(topic!.Database!.GetNextVideoPhraseData(language, key)?.Start - BeforeNextPhrase ?? float.PositiveInfinity);
    }

    public void LoadAndShowLastFrameWithLag(int phraseKeyIndex)
    {
        if (topic?.Database is null) return;
        LoadAndShowLastFrame(phraseKeyIndex);
        // An index without a phrase only logs a warning above, and the stall still follows.
        Stall(1);
    }

    public void LoadAndShowLastFrameWithLagNextFrame(int phraseKeyIndex)
    {
        if (topic?.Database is not null) StartCoroutine(ShowAndStall());

        IEnumerator ShowAndStall()
        {
            LoadAndShowLastFrame(phraseKeyIndex);
            // The still is queued before the first yield, so the stalls fall into the three frames
            // after it, 1.2 seconds in all.
            for (var frame = 0; frame < 3; frame++)
            {
                yield return null;
                Stall(0.4);
            }
        }
    }

    protected override void OnStart() => Reload();

    private static void Stall(double seconds)
    {
        if (Clock.IsVirtual) Clock.Advance(seconds);
        else Thread.Sleep(TimeSpan.FromSeconds(seconds));
    }

    private IEnumerator Load()
    {
        Video.Filename = null;
        SystemCalls.GetServerTime();
        topic?.Dispose();
        // The local ties this run to its own topic: a second Reload disposes that topic, which
        // ends the wait with Database null, so the older run leaves Video.Filename alone.
        var loading = topic = new VideoTopic(topicCode, language);
        yield return loading.Load();
        if (loading.Database is not null) Video.Filename = loading.GetVideo(eVideoClipType.phrase)?.Path;
    }

    private void ShowStill(float time) => Video.QueuePlayClip(time, time, mute: true);

    private (string Key, VideoPhraseData Times)? Find(int phraseKeyIndex)
    {
        if (topic?.Database is not { } phraseDb) return null;
        var keys = phraseDb.GetAllPhraseKeys();
        // A negative index or one past the end gives null here: with 5 keys, index 5 is refused.
        if (keys.ElementAtOrDefault(phraseKeyIndex) is not { } key) Log.Warning($"VideoTest: there is no phrase {phraseKeyIndex} among {keys.Count}");
        else if (phraseDb.GetVideoPhraseData(language, key) is not { } times) Log.Warning($"VideoTest: the phrase video has no times for {key}");
        else return (key, times);
        return null;
    }
}
