using System.Text.Json;

namespace Norvi.Engine;

/// <summary>The mixer groups of an application. As a resource it is a JSON object of names and volumes.</summary>
public sealed class AudioMixer(IReadOnlyList<MixerGroup> groups)
{
    public IReadOnlyList<MixerGroup> Groups { get; } = groups;

    /// <exception cref="JsonException">The text is no object of names and numbers.</exception>
    internal static AudioMixer Parse(string text)
    {
        var volumes = JsonSerializer.Deserialize<Dictionary<string, float>>(text) ?? [];
        return new AudioMixer([.. volumes.Select(group => new MixerGroup(group.Key, group.Value))]);
    }
}
