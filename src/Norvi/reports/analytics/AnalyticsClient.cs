using System.Text.Json;

namespace Norvi.util.analytics;

/// <summary>
/// Keeps messages in memory and posts them as one JSON array to the installation's analytics address. What does not get through
/// waits for the next flush. Without an address nothing is kept.
/// </summary>
internal sealed class AnalyticsClient
{
    private const int MostMessages = 1000;

    private readonly Uri? address = WebPage.TryParse(ServiceSettings.Current.AnalyticsUrl, out var configured) ? configured : null;
    private readonly List<Message> waiting = [];
    private readonly Dictionary<string, object?> registered = [];
    private string identity = Anonymous();
    private Task posting = Task.CompletedTask;
    private bool isFlushWanted;

    /// <summary>Adds a property to every later event.</summary>
    public void Register(string name, object value) => registered[name] = value;

    /// <summary>Says whose the later messages are. An account without a name stays anonymous.</summary>
    public void Identify(string name)
    {
        if (name.Length > 0) identity = name;
    }

    /// <summary>Says that the messages so far were those of this learner.</summary>
    public void Alias(string name) => Add("alias", name, []);

    public void SetProfile(IEnumerable<KeyValuePair<string, string?>> properties) => Add("profile", null, [], properties);

    public void Track(string name, IEnumerable<KeyValuePair<string, string?>> properties) => Add("event", name, new(registered), properties);

    /// <summary>The next messages are of somebody new.</summary>
    public void Reset()
    {
        identity = Anonymous();
        registered.Clear();
    }

    /// <summary>One post at a time; a flush that is asked for meanwhile follows it.</summary>
    public void Flush()
    {
        isFlushWanted = true;
        if (posting.IsCompleted) (posting = Post()).RunWithoutAwait();
    }

    private static string Anonymous() => Guid.NewGuid().ToString();

    private void Add(string type, string? name, Dictionary<string, object?> properties, IEnumerable<KeyValuePair<string, string?>>? own = null)
    {
        if (address is null) return;
        foreach (var (key, value) in own ?? []) properties[key] = value;
        waiting.Add(new Message(type, name, identity, Clock.UtcNow, properties));
        if (waiting.Count > MostMessages) waiting.RemoveAt(0);
    }

    private async Task Post()
    {
        while (isFlushWanted && waiting.Count > 0)
        {
            isFlushWanted = false;
            var sent = new HashSet<Message>(waiting, ReferenceEqualityComparer.Instance);
            using var transfer = new HttpTransfer("POST", address!)
            {
                Body = JsonSerializer.SerializeToUtf8Bytes(waiting),
                Headers = { ["Content-Type"] = "application/json; charset=utf-8" },
                LengthLimit = HttpTransfer.JsonLimit,
            };
            await transfer.Send();
            if (transfer.Error.Length == 0) waiting.RemoveAll(sent.Contains);
            else Log.Warning($"AnalyticsClient: {waiting.Count} messages wait: {transfer.Error}");
        }
    }

    private sealed record Message(string Type, string? Name, string Identity, DateTime Time, Dictionary<string, object?> Properties);
}
