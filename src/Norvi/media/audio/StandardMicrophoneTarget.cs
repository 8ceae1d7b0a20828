/*
 * Records the learner one session at a time. GetRecordingSession replaces the previous session and
 * hands out an attempt; starting that attempt runs Capture, which opens the device and caches the
 * clip once sound has come. TryStopRecording, EndRecording and DiscardActiveRecording lead out
 * again, closing the session and then reporting the end. The shared session field decides whose
 * recording it is, so Capture compares it with its own after waiting. Beside this, a continuous
 * capture that keeps no samples is renewed by a timer until it is stopped.
 */
using CancellationToken = Norvi.util.webapi.requests.CancellationToken;

namespace Norvi.app.audio;

/// <summary>Records with the engine's <see cref="Microphone"/>.</summary>
public sealed class StandardMicrophoneTarget : MicrophoneTarget
{
    private const int UsualFrequency = 44_100;
    private const double ShortestSeconds = 0.5;
    private const double FirstSampleSeconds = 2;
    private const int ContinuousSeconds = 300;
    private const int TrialAttempts = 5;
    private const string TrialClipName = "init";

    /// <summary>The session that was granted last, until it ends.</summary>
    private Session? session;

    private MicrophoneCapture? continuousCapture;
    private CancellationToken? continuousMicToken;

    public override IReadOnlyList<string> AvailableMics => Microphone.Devices;

    public override bool MicAvailable => AvailableMics.Count > 0;

    public override string? DefaultMicName => MicAuthorised && AvailableMics is [var first, ..] ? first : null;

    public override bool MaxLengthExceeded => session?.Capture is { IsRunning: false };

    public override async Task<RecordingAttempt> GetRecordingSession(string? microphoneName, string clipName)
    {
        // The old clip goes even if the session is then refused. AddClip would throw later if the
        // name were still taken.
        RecordingCache.DestroyClipIfExists(clipName);
        var name = microphoneName ?? "";
        if (!MicAuthorised || name.Length == 0 || Microphone.IsRecording(name) || !AvailableMics.Contains(name))
            return new RecordingAttempt(this, name, clipName, () => Task.FromResult(false));

        // Closing reports no end, so when one session replaces another, CurrentlyRecording stays
        // true and Start is not raised again.
        CloseSession();
        var granted = session = new Session(name, clipName);
        await SetRecordingState(true);
        return new RecordingAttempt(this, name, clipName, () => Capture(granted));
    }

    public override Task<bool> TryStopRecording(string microphoneName, string clipName)
    {
        if (IsAnotherUnderWay(microphoneName, clipName)) return Task.FromResult(GetRecordedClip(clipName) is not null);
        // Zero covers no capture, one without samples yet and one that has ended by itself. In the
        // last case the session closes here and ShouldEndRecording trims and keeps the clip, while
        // a running capture that is too short answers false and goes on.
        var position = session?.Capture is { IsRunning: true } capture ? capture.Position : 0;
        if (position == 0) CloseSession();
        return ShouldEndRecording(microphoneName, clipName, position > 0, () => IsLongEnough(clipName));
    }

    public override Task EndRecording(string microphoneName, string clipName)
    {
        // Read before CloseSession clears the session; afterwards it would be 0, and trimming
        // would leave a single sample.
        var finalSample = session?.Capture?.Position ?? 0;
        CloseSession();
        RecordingCache.TrimClipByName(clipName, finalSample);
        return SetRecordingState(false);
    }

    public override Task DiscardActiveRecording(string microphoneName, string clipName)
    {
        if (IsAnotherUnderWay(microphoneName, clipName))
        {
            RemoveRecordedClip(clipName);
            return Task.CompletedTask;
        }
        CloseSession();
        return base.DiscardActiveRecording(microphoneName, clipName);
    }

    /// <summary>A start has waited for the first sample: a microphone that starts is ready.</summary>
    public override async Task TestMicrophoneIsReady()
    {
        // Stays false without a default microphone, since each trial is then refused.
        MicReady = false;
        for (var trial = 0; trial < TrialAttempts; trial++)
        {
            var attempt = await GetRecordingSession(DefaultMicName, TrialClipName);
            if (await attempt.TryStartRecording())
            {
                MicReady = true;
                await EndRecording(attempt.MicrophoneName, TrialClipName);
                RecordingCache.DestroyClipIfExists(TrialClipName);
                return;
            }
            await Task.Yield();
        }
    }

    public override void StartContinuousMicrophone()
    {
        StopContinuousMicrophone();
        // The end of the recording will ask again.
        if (CurrentlyRecording || AvailableMics is not [var device, ..]) return;
        // Each start has its own token, so the stop above silences only the earlier timer and one
        // renewal remains pending.
        continuousMicToken = new CancellationToken();
        RenewContinuousMicrophone(continuousMicToken).RunWithoutAwait();
        var frequency = OrUsual(Microphone.GetFrequencyRange(device).Minimum);
        continuousCapture = Microphone.Start(device, ContinuousSeconds, frequency, keepsSamples: false);
    }

    public override void StopContinuousMicrophone()
    {
        continuousMicToken?.Cancel();
        continuousMicToken = null;
        continuousCapture?.End();
        continuousCapture = null;
    }

    private static int OrUsual(int frequency) => frequency == 0 ? UsualFrequency : frequency;

    private async Task RenewContinuousMicrophone(CancellationToken token)
    {
        await TaskUtility.Delay(ContinuousSeconds * 1000);
        if (!token.Cancelled) StartContinuousMicrophone();
    }

    private async Task<bool> Capture(Session granted)
    {
        // An attempt starts once, and only while its session is still the current one.
        if (session != granted || granted.Capture is not null) return false;
        try
        {
            var frequency = OrUsual(Microphone.GetFrequencyRange(granted.MicrophoneName).Maximum);
            Log.Message($"Recording at: {frequency}Hz");
            var capture = granted.Capture = Microphone.Start(granted.MicrophoneName, MaxLength, frequency)
                ?? throw new InvalidOperationException(granted.MicrophoneName);

            var limit = Clock.Now + FirstSampleSeconds;
            await TaskUtility.WaitUntil(() => capture.Position > 0 || !capture.IsRunning || Clock.FrameTime >= limit);
            // Whoever replaced or closed the session has already ended this capture, so nothing is
            // cached or reported here.
            if (session != granted) return false;
            if (capture.Position == 0) throw new IOException($"{granted.MicrophoneName} gives no sound");

            // The clip is cached while the capture still runs, so that IsLongEnough can measure it
            // as it grows.
            RecordingCache.AddClip(granted.ClipName, new RecordingClipData(granted.MicrophoneName, granted.ClipName, capture.Clip));
            return true;
        }
        catch (Exception fault)
        {
            CloseSession();
            await SetRecordingState(false);
            AnalyticsHandler.TrackMicrophoneErrors(granted.MicrophoneName, fault.StackTrace ?? "");
            Log.Warning($"{fault.GetType().Name} occurred during recording: {fault.Message}");
            return false;
        }
    }

    /// <summary>Whether the running capture has enough to keep, without the sound that announced it.</summary>
    private bool IsLongEnough(string clipName)
    {
        if (!MicAuthorised) DebugConsole.Log("AudioManager :: Mic not authorised");
        // Length leaves out what precedes StartSample: at 44,100 Hz, 30,870 samples with a
        // StartSample of 8,820 make 22,050 / 44,100 = 0.5 seconds, just enough.
        return MicAuthorised && GetRecordedClip(clipName) is { Length: >= ShortestSeconds };
    }

    /// <summary>An attempt that was refused, or has ended, must not end the recording of another.</summary>
    private bool IsAnotherUnderWay(string microphoneName, string clipName) =>
        session is not null && (session.MicrophoneName, session.ClipName) != (microphoneName, clipName);

    private void CloseSession()
    {
        session?.Capture?.End();
        session = null;
    }

    /// <summary>
    /// A class, not a record: two sessions with the same names must still differ when Capture
    /// compares them.
    /// </summary>
    private sealed class Session(string microphoneName, string clipName)
    {
        public string MicrophoneName => microphoneName;
        public string ClipName => clipName;
        public MicrophoneCapture? Capture { get; set; }
    }
}
