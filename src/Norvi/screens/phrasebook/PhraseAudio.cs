namespace Norvi.app.activities.browse;

/// <summary>Speaks the phrases of the phrase book, the two voices in turn. It needs none of their topics on the device.</summary>
internal sealed class PhraseAudio(Language language)
{
    private bool femaleAudio = Dice.Next(2) == 0;

    /// <summary>Counts the stops: a clip that was asked for before the last one is not wanted any more.</summary>
    private int turn;

    private static AudioPlaybackController Playback => AudioManager.Instance.PlaybackController;

    /// <param name="phrase">What is to be heard.</param>
    /// <param name="halfSpeed">Whether it is spoken slowly.</param>
    /// <param name="begun">Told the seconds that it will take.</param>
    public async Task Play(PhraseBookItem phrase, bool halfSpeed, Action<float> begun)
    {
        Stop();
        var (ownTurn, female) = (turn, femaleAudio);
        femaleAudio = !femaleAudio;
        var clip = await Fetch(phrase, female, halfSpeed);
        if (ownTurn != turn)
        {
            Release(clip);
            return;
        }
        if (clip is null)
        {
            Log.Warning($"Unable to get asset from web or locally for phrase key {KeyOf(phrase, halfSpeed)}");
            EventQueue.SendEvent(new WebApiExceptionEvent(WebApiExceptionEvent.eError.ResponseDataNull));
            return;
        }
        var heard = Playback.PlayAudioClip(clip, AudioPlaybackController.PlaybackType.Phrase);
        begun(clip.Length);
        DownloadAll(phrase).RunWithoutAwait();
        await heard;
        Release(clip);
    }

    public void Stop()
    {
        turn++;
        Playback.StopPhraseAndRecordingPlayback();
    }

    /// <summary>Brings all four recordings to the device, so that they can be heard without a connection.</summary>
    public async Task DownloadAll(PhraseBookItem phrase)
    {
        foreach (var (female, halfSpeed) in ((bool, bool)[])[(true, false), (true, true), (false, false), (false, true)])
            Release(await Fetch(phrase, female, halfSpeed));
    }

    private static string KeyOf(PhraseBookItem phrase, bool halfSpeed) => halfSpeed ? phrase.PhraseCode + "-slow" : phrase.PhraseCode;

    private static string? AddressOf(PhraseAssetUrl? addresses, bool female, bool halfSpeed) => (female, halfSpeed) switch
    {
        (true, false) => addresses?.AudioUrlFemale,
        (true, true) => addresses?.AudioHalfSpeedUrlFemale,
        (false, false) => addresses?.AudioUrlMale,
        _ => addresses?.AudioHalfSpeedUrlMale,
    };

    private static void Release(AudioClip? clip) => AssetManager.Instance.Destroy(clip);

    /// <summary>A clip of the caller's own, to be released; null when it can't be had.</summary>
    private async Task<AudioClip?> Fetch(PhraseBookItem phrase, bool female, bool halfSpeed)
    {
        TopicLoader? loader = null;
        try
        {
            loader = new TopicLoader(new TopicContext(ActivityTypeUtility.Parse(phrase.ActivityType), phrase.TopicCode, language)
            {
                AudioGender = female ? eAudioGender.female : eAudioGender.male,
            });
            var arrival = new TaskCompletionSource<AudioClip?>();
            await loader.CreateAssetFromWeb<AudioClip>(
                KeyOf(phrase, halfSpeed), created => arrival.TrySetResult(created.Asset), AddressOf(phrase.AssetUrl, female, halfSpeed));
            return await arrival.Task;
        }
        catch (Exception fault)
        {
            Log.Warning($"The phrase '{phrase.PhraseCode}' names no recording: {fault.Message}");
            return null;
        }
        finally
        {
            loader?.Destroy();
        }
    }
}
