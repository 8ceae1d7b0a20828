namespace Norvi.app.audio;

/// <summary>A platform's way to ask whether the microphone may be used.</summary>
public interface IMicrophoneAuthorization
{
    Task<bool> Authorize();
}
