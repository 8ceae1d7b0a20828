namespace Norvi.Engine;

/// <summary>Keeps what is played from its making to its disposal.</summary>
public sealed class SoundRecording : IDisposable
{
    private readonly Lock gate = new();
    private readonly List<float> samples = [];
    private readonly Action<SoundRecording> stop;

    internal SoundRecording(Action<SoundRecording> stop) => this.stop = stop;

    /// <summary>Left and right values of each moment, 44,100 moments a second.</summary>
    public float[] Samples
    {
        get
        {
            lock (gate) return [.. samples];
        }
    }

    public void Dispose() => stop(this);

    internal void Add(ReadOnlySpan<float> mixed)
    {
        lock (gate) samples.AddRange(mixed);
    }
}
