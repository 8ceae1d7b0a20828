namespace Norvi.app.activities.game;

/// <summary>While it lasts, a phrase that was not recorded in the present voice is asked for in the other.</summary>
internal readonly struct VoiceOfPhrase : IDisposable
{
    private readonly IActivityContext? switched;

    public VoiceOfPhrase(TopicLoader loader, string phraseKey)
    {
        if (loader.Exists<AudioClip>(phraseKey)) return;
        switched = loader.Context;
        switched.SwitchGender();
    }

    public void Dispose() => switched?.SwitchGender();
}
