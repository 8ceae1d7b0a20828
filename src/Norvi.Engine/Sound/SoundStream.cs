namespace Norvi.Engine;

/// <summary>Sound that is played while another thread makes it, in the mixer's own format. Only a short stretch is in memory.</summary>
internal sealed class SoundStream
{
    public const int SecondsKept = 2;

    private const int ValuesPerSecond = 2 * SoundMixer.Frequency;

    private readonly object gate = new();
    private readonly float[] ring = new float[SecondsKept * ValuesPerSecond];
    private long written;
    private long played;
    private volatile bool isClosed;

    /// <summary>Seconds that have been handed to the output.</summary>
    public double Played => Volatile.Read(ref played) / (double)ValuesPerSecond;

    /// <summary>Seconds that wait to be played.</summary>
    public double Ahead => (Volatile.Read(ref written) - Volatile.Read(ref played)) / (double)ValuesPerSecond;

    /// <summary>Nothing more will be written.</summary>
    public bool IsClosed => isClosed;

    public bool HasRunOut => isClosed && Ahead == 0;

    /// <summary>Adds left and right values, and waits for room as long as it takes. False when the stream is closed.</summary>
    public bool Write(ReadOnlySpan<float> values)
    {
        lock (gate)
        {
            while (!isClosed && written - played + values.Length > ring.Length) Monitor.Wait(gate);
            if (isClosed) return false;
            for (var index = 0; index < values.Length; index++) ring[(written + index) % ring.Length] = values[index];
            written += values.Length;
            return true;
        }
    }

    /// <summary>Copies what comes next, and answers how many values that is.</summary>
    public int Peek(Span<float> target)
    {
        lock (gate)
        {
            var count = (int)Math.Min(target.Length, written - played);
            for (var index = 0; index < count; index++) target[index] = ring[(played + index) % ring.Length];
            return count;
        }
    }

    public void Skip(int count)
    {
        lock (gate)
        {
            played += count;
            Monitor.Pulse(gate);
        }
    }

    public void Close()
    {
        lock (gate)
        {
            isClosed = true;
            Monitor.Pulse(gate);
        }
    }
}
