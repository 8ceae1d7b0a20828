namespace Norvi.Engine;

/// <summary>A microphone for runs under a virtual clock. Whenever it is open it hears the same sound, over and over.</summary>
public sealed class FedMicrophone : ICaptureDevice
{
    private readonly AudioClip sound;

    private FedMicrophone(string name, AudioClip sound)
    {
        Name = name;
        this.sound = sound;
    }

    public string Name { get; }

    public int Frequency => sound.Frequency;

    /// <summary>It opens, but gives no sample.</summary>
    public bool IsDead { get; set; }

    /// <summary>Another program has it: it is listed, but can't be opened.</summary>
    public bool IsInUseElsewhere { get; set; }

    public bool IsOpen { get; private set; }

    /// <summary>Adds a device to the end of <see cref="Microphone.Devices"/>.</summary>
    public static FedMicrophone Plug(string name, AudioClip sound)
    {
        if (sound.SampleCount == 0) throw new ArgumentException("The sound is empty, or not decoded yet.", nameof(sound));
        var microphone = new FedMicrophone(name, sound);
        Microphone.Fed.Add(microphone);
        return microphone;
    }

    public void Unplug() => Microphone.Fed.Remove(this);

    ICaptureStream ICaptureDevice.Open(int frequency)
    {
        IsOpen = true;
        return new Feed(this, frequency);
    }

    private sealed class Feed(FedMicrophone microphone, int frequency) : ICaptureStream
    {
        private readonly double openedAt = Clock.Now;
        private long given;

        public bool IsLost => microphone.IsInUseElsewhere || !Microphone.Fed.Contains(microphone);

        public int Read(Span<float> target)
        {
            if (IsLost || microphone.IsDead) return 0;
            var sound = microphone.sound;
            var count = (int)Math.Min(target.Length, (long)Math.Round((Clock.Now - openedAt) * frequency) - given);
            for (var index = 0; index < count; index++, given++)
                target[index] = sound.Samples[(int)(given * sound.Frequency / frequency % sound.SampleCount) * sound.Channels];
            return count;
        }

        public void Dispose() => microphone.IsOpen = false;
    }
}
