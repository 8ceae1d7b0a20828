using System.Diagnostics.CodeAnalysis;

namespace Norvi.Engine;

/// <summary>Links that nobody has taken yet, oldest first. Any web page can send them, so only the latest few are kept.</summary>
public sealed class WaitingLinks
{
    private const int MostLinks = 16;

    private readonly Queue<string> links = new();

    public int Count => links.Count;

    public void Add(string link)
    {
        links.Enqueue(link);
        if (links.Count <= MostLinks) return;
        links.Dequeue();
        Log.Warning($"More than {MostLinks} links were waiting: the oldest is dropped.");
    }

    public bool TryDequeue([NotNullWhen(true)] out string? link) => links.TryDequeue(out link);
}
