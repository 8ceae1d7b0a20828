using System.Collections;
using System.Diagnostics;
using System.Diagnostics.CodeAnalysis;
using System.Net;
using Norvi.shared.core;

namespace Norvi.util.web;

/// <summary>The arguments in the query and the fragment of an address. The first of several with one name counts.</summary>
public class URLArguments : IEnumerable<KeyValuePair<string, string>>
{
    private readonly OrderedDictionary<string, string> args = [];

    public URLArguments() { }

    public URLArguments(IEnumerable<KeyValuePair<string, string>> args)
    {
        foreach (var (name, value) in args) this.args[name] = value;
    }

    /// <summary>Reads an absolute address. One that cannot be read has no arguments.</summary>
    public URLArguments(string url)
    {
        try
        {
            var address = new Uri(url);
            GetArgs(address.Query);
            GetArgs(address.Fragment.TrimStart('#'));
        }
        catch (Exception fault) when (fault is UriFormatException or ArgumentNullException)
        {
            // What follows may hold session identifiers and tokens.
            var shown = url?.Split('?', '#')[0];
            Trace.TraceError($"Invalid Uri: {shown}\n {fault.Message}");
        }
    }

    public static URLArguments ParseQuery(string query)
    {
        var arguments = new URLArguments();
        arguments.GetArgs(query);
        return arguments;
    }

    /// <summary>Looks for the name as it stands, then in lower case, then in upper case.</summary>
    public bool TryGetValue(string argument, [NotNullWhen(true)] out string? value) =>
        args.TryGetValue(argument, out value)
        || args.TryGetValue(argument.ToLowerInvariant(), out value)
        || args.TryGetValue(argument.ToUpperInvariant(), out value);

    /// <summary>Hands the value on when there is one that is not empty.</summary>
    public bool OnUnpack(string argument, Action<string>? unpack)
    {
        if (!TryGetValue(argument, out var value) || value.Length == 0) return false;
        unpack?.Invoke(value);
        return true;
    }

    public bool OnUnpack<T>(string argument, Func<string, T>? unpack, out T? result)
    {
        result = default;
        if (unpack is null || !TryGetValue(argument, out var value) || value.Length == 0) return false;
        result = unpack(value);
        return true;
    }

    public IEnumerator<KeyValuePair<string, string>> GetEnumerator() => args.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    /// <summary>The arguments as a query, with "&amp;" after each.</summary>
    public override string ToString() =>
        "?" + string.Concat(args.Select(argument => $"{UrlText.Encode(argument.Key)}={UrlText.Encode(argument.Value)}&"));

    private void GetArgs(string query)
    {
        foreach (var piece in query.Replace("?", "").Split('&'))
        {
            if (piece.Split('=') is [var name, var value]) args.TryAdd(WebUtility.UrlDecode(name), WebUtility.UrlDecode(value));
        }
    }
}
