namespace Norvi.Engine;

/// <summary>One capture. It ends when told so, when it is full, and when its device is unplugged; what it has by then stays.</summary>
public sealed class MicrophoneCapture
{
    private readonly int capacity;
    private readonly bool keepsSamples;
    private ICaptureStream? stream;

    internal MicrophoneCapture(string device, ICaptureStream stream, int seconds, int frequency, bool keepsSamples)
    {
        Device = device;
        Clip = new AudioClip("Microphone", [], 1, frequency);
        capacity = (int)Math.Min((long)seconds * frequency, int.MaxValue / 4);
        this.stream = stream;
        this.keepsSamples = keepsSamples;
    }

    public string Device { get; }

    /// <summary>What has been captured, in mono. It grows at the start of each frame.</summary>
    public AudioClip Clip { get; }

    /// <summary>How many samples have been captured.</summary>
    public int Position { get; private set; }

    public bool IsRunning => stream is not null;

    /// <summary>Closes the device.</summary>
    public void End()
    {
        stream?.Dispose();
        stream = null;
    }

    internal void TakeSamples()
    {
        if (stream is null) return;
        Span<float> part = stackalloc float[2_048];
        while (Position < capacity && stream.Read(part[..Math.Min(part.Length, capacity - Position)]) is > 0 and var count)
        {
            if (keepsSamples) Clip.Append(part[..count]);
            Position += count;
        }
        if (Position == capacity || stream.IsLost) End();
    }
}
