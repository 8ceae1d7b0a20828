namespace Norvi.Engine;

/// <summary>
/// The capture devices, by name. Each has one capture at most. Under a virtual clock they are the <see cref="FedMicrophone"/>s that
/// a test has plugged in, and no real one is opened.
/// </summary>
public static class Microphone
{
    private static readonly PerRun<Microphones> State = new();

    /// <summary>Those that are plugged in right now, the system's default one first. Equal names get a number.</summary>
    public static IReadOnlyList<string> Devices => [.. State.Value.List().Select(entry => entry.Name)];

    /// <summary>A desktop asks for no permission; a test may withdraw it.</summary>
    public static bool IsPermitted { get => State.Value.IsPermitted; set => State.Value.IsPermitted = value; }

    /// <summary>Asks the user for the permission. Afterwards <see cref="IsPermitted"/> has the answer.</summary>
    public static IWaitable RequestPermission() => new AnsweredRequest();

    /// <summary>The rates at which the device captures, in samples a second; 0 when they are not known.</summary>
    public static (int Minimum, int Maximum) GetFrequencyRange(string device)
    {
        var own = State.Value.Find(device)?.Frequency ?? 0;
        return (own, own);
    }

    /// <summary>Begins a capture that ends by itself after this time. Null when there is no such device, or it has a capture.</summary>
    /// <param name="keepsSamples">False only holds the device open.</param>
    public static MicrophoneCapture? Start(string device, int seconds, int frequency, bool keepsSamples = true)
    {
        var state = State.Value;
        if (seconds < 1 || frequency < 1 || IsRecording(device) || state.Find(device) is not { } found) return null;
        var capture = new MicrophoneCapture(device, found.Open(frequency), seconds, frequency, keepsSamples);
        state.Captures.Add(capture);
        return capture;
    }

    public static bool IsRecording(string device) => CaptureOn(device) is not null;

    /// <summary>How many samples the running capture of the device has; 0 without one.</summary>
    public static int GetPosition(string device) => CaptureOn(device)?.Position ?? 0;

    internal static List<ICaptureDevice> Fed => State.Value.Fed;

    internal static void BeginFrame()
    {
        if (!State.Exists) return;
        foreach (var capture in State.Value.Captures) capture.TakeSamples();
        State.Value.Captures.RemoveAll(capture => !capture.IsRunning);
    }

    private static MicrophoneCapture? CaptureOn(string device) =>
        State.Value.Captures.Find(capture => capture.IsRunning && capture.Device == device);

    private sealed class AnsweredRequest : IWaitable
    {
        public bool IsDone => true;
    }

    private sealed class Microphones : IDisposable
    {
        private readonly SystemMicrophones? real = Clock.IsVirtual ? null : new SystemMicrophones();

        public bool IsPermitted { get; set; } = true;
        public List<ICaptureDevice> Fed { get; } = [];
        public List<MicrophoneCapture> Captures { get; } = [];

        public IEnumerable<(string Name, ICaptureDevice Device)> List()
        {
            var taken = new HashSet<string>();
            foreach (var device in real?.List() ?? Fed)
            {
                var name = device.Name;
                for (var number = 2; !taken.Add(name); number++) name = $"{device.Name} {number}";
                yield return (name, device);
            }
        }

        public ICaptureDevice? Find(string name) => List().FirstOrDefault(entry => entry.Name == name).Device;

        public void Dispose() => Captures.ForEach(capture => capture.End());
    }
}
