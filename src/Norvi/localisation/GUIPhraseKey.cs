using System.Collections.Concurrent;
using System.Diagnostics.CodeAnalysis;

namespace Norvi.app.ui.localization;

/// <summary>The name of a text of the interface. Each name is one object for as long as the process lives.</summary>
public sealed class GUIPhraseKey : ITranslatable
{
    // Not per run: the constants of GUIDictionaryKeys outlive a run and must stay the objects that their names lead to.
    private static readonly ConcurrentDictionary<string, GUIPhraseKey> Stash = new(StringComparer.Ordinal);
    private static readonly ConcurrentQueue<GUIPhraseKey> InOrder = new();

    private GUIPhraseKey(string key) => this.key = key;

    /// <summary>Every key that was ever made, oldest first.</summary>
    public static IReadOnlyCollection<GUIPhraseKey> KeyStash => InOrder;

    public string key { get; }

    public static GUIPhraseKey FromString(string value)
    {
        ArgumentNullException.ThrowIfNull(value);
        if (Stash.TryGetValue(value, out var known)) return known;
        var made = new GUIPhraseKey(value);
        if (Stash.TryAdd(value, made)) InOrder.Enqueue(made);
        return Stash[value];
    }

    public string Translate() => GUILang.GetTranslation(this);

    public string Translate(params object?[] @params) => GUILang.GetTranslation(this, @params);

    public bool TryGetTranslation(out string phrase) => GUILang.TryGetTranslation(this, out phrase);

    public static bool Equals(GUIPhraseKey? phraseKey, object? obj) => obj switch
    {
        null => phraseKey is null,
        string text => text == phraseKey?.key,
        GUIPhraseKey other => other.key == phraseKey?.key,
        _ => false,
    };

    public static bool operator ==(GUIPhraseKey? left, GUIPhraseKey? right) => Equals(left, right);
    public static bool operator !=(GUIPhraseKey? left, GUIPhraseKey? right) => !Equals(left, right);
    public static bool operator ==(GUIPhraseKey? left, string? right) => Equals(left, right);
    public static bool operator !=(GUIPhraseKey? left, string? right) => !Equals(left, right);
    public static bool operator ==(string? left, GUIPhraseKey? right) => Equals(right, left);
    public static bool operator !=(string? left, GUIPhraseKey? right) => !Equals(right, left);

    public override bool Equals([NotNullWhen(true)] object? obj) => Equals(this, obj);

    public override int GetHashCode() => key.GetHashCode();

    public override string ToString() => key;
}
