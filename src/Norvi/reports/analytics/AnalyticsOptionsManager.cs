namespace Norvi.app.analytics;

/// <summary>Knows which classes of messages the service wants. Until it has said so once, it wants none.</summary>
public sealed class AnalyticsOptionsManager
{
    public const string ANALYTICS_FILE = "analyticsoptions.txt";

    private static readonly PerRun<Known> State = new();

    /// <summary>Begins with what this device has kept, and asks the service for what has changed since.</summary>
    public AnalyticsOptionsManager()
    {
        (State.Value.Instance, Status) = (this, eStatus.Loading);
        LoadLocalData();
        CheckForUpdatedOptions();
    }

    public enum eStatus
    {
        NotInitialized = 0,
        Loading = 1,
        Initialized = 2,
    }

    public static AnalyticsOptionsManager? Instance => State.Value.Instance;

    public static eStatus Status { get => State.Value.Status; private set => State.Value.Status = value; }

    private static List<MessageClass> Classes => State.Value.Options.Classes;

    public static bool IsClassEnabled(eMessageClass zClass) => Find((int)zClass) is { Enabled: true };

    /// <summary>Takes over classes that the service has sent, and keeps all for the next start.</summary>
    public static void UpdateData(List<MessageClass> zNewData)
    {
        foreach (var sent in Mend(zNewData))
        {
            if (Find(sent.ClassEnumValue) is { } known) (known.ClassName, known.Enabled, known.Modified) = (sent.ClassName, sent.Enabled, sent.Modified);
            else Classes.Add(sent);
        }
        LocalDataHelper.StoreLocalData(ANALYTICS_FILE, State.Value.Options);
        Status = eStatus.Initialized;
    }

    private static void LoadLocalData()
    {
        if (!LocalDataHelper.LoadLocalData(ANALYTICS_FILE, out AnalyticsOptions? stored) || stored is null) return;
        State.Value.Options.Classes = Mend(stored.Classes);
        Status = eStatus.Initialized;
    }

    private static void CheckForUpdatedOptions() =>
        AnalyticsCalls.RequestAnalyticsOptions(Classes.Select(known => known.Modified).DefaultIfEmpty().Max());

    private static MessageClass? Find(int value) => Classes.Find(known => known.ClassEnumValue == value);

    /// <summary>One date without a zone would keep the whole file from being written.</summary>
    private static List<MessageClass> Mend(List<MessageClass> classes)
    {
        classes.RemoveAll(item => item is null);
        foreach (var item in classes) item.Modified = item.Modified.AsUtc();
        return classes;
    }

    private sealed class Known
    {
        public AnalyticsOptionsManager? Instance { get; set; }
        public eStatus Status { get; set; }
        public AnalyticsOptions Options { get; } = new();
    }
}
