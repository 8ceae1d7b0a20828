namespace Norvi.app.audio;

/// <summary>The permission of a desktop. It is asked for only while it is not there.</summary>
public sealed class StandardMicrophoneAuthorization(ITaskScheduler scheduler) : IMicrophoneAuthorization
{
    public async Task<bool> Authorize()
    {
        if (!Microphone.IsPermitted) await scheduler.AwaitRequest(Microphone.RequestPermission());
        return Microphone.IsPermitted;
    }
}
