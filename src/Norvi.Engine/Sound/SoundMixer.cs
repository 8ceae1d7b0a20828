namespace Norvi.Engine;

/// <summary>Adds up everything that plays, in stereo. Works on whatever thread asks for sound.</summary>
internal sealed class SoundMixer
{
    /// <summary>Moments per second. Most clips have the same, and are then played sample by sample.</summary>
    public const int Frequency = 44_100;

    private readonly Lock gate = new();
    private readonly List<Voice> voices = [];
    private readonly List<Voice> ended = [];

    /// <summary>Gets all that is mixed, or null.</summary>
    public SoundRecording? Recording { get; set; }

    public bool IsPlaying
    {
        get
        {
            lock (gate) return voices.Count > 0;
        }
    }

    public void Start(Voice voice)
    {
        lock (gate) voices.Add(voice);
    }

    /// <summary>Fills the target with a left and a right value for each moment, from -1 to 1. False when nothing plays.</summary>
    public bool Mix(Span<float> target)
    {
        lock (gate)
        {
            if (voices.Count == 0 && Recording is null) return false;
            target.Clear();
            for (var index = 0; index < voices.Count; index++)
            {
                if (voices[index].Mix(target)) continue;
                ended.Add(voices[index]);
                voices.RemoveAt(index--);
            }
            for (var index = 0; index < target.Length; index++) target[index] = Math.Clamp(target[index], -1, 1);
            Recording?.Add(target);
            return true;
        }
    }

    /// <summary>Hands over the voices that ended since the last call.</summary>
    public void TakeEnded(List<Voice> taken)
    {
        lock (gate)
        {
            taken.AddRange(ended);
            ended.Clear();
        }
    }
}
