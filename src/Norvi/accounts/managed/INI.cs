using System.Text;
using Pair = System.Collections.Generic.KeyValuePair<string, string>;

namespace Norvi.util.aicc;

/// <summary>The text of sections and keys that a learning-management system reads and writes. "core.score" is the key "score" of the section "core".</summary>
public static class INI
{
    /// <summary>Keys without a section come first. Values are escaped as in an address.</summary>
    public static Task<string> Serialize(IEnumerable<Pair> pairs)
    {
        var lineEnd = Device.Facts.Platform == DevicePlatform.Windows ? "\r\n" : "\n";
        var text = new StringBuilder();
        foreach (var section in pairs.GroupBy(pair => Split(pair.Key).Section).OrderBy(section => section.Key.Length > 0))
        {
            if (section.Key.Length > 0) text.Append($"[{section.Key}]{lineEnd}");
            foreach (var (key, value) in section)
                text.Append(Split(key).Name).Append(string.IsNullOrEmpty(value) ? "" : $"={UrlText.Encode(value)}").Append(lineEnd);
        }
        return Task.FromResult(text.ToString());
    }

    /// <summary>Every pair in the order of the lines, with its value as it stands.</summary>
    public static Task<IEnumerable<Pair>> Deserialize(string text)
    {
        var pairs = new List<Pair>();
        var prefix = "";
        foreach (var line in text.Split('\r', '\n').Select(line => line.Trim().Split(';')[0]).Where(line => line.Length > 0))
        {
            if (line is ['[', .. var section, ']']) prefix = section + ".";
            else pairs.Add(line.Split('=', 2) is [var key, var value] ? new Pair(prefix + key, value) : new Pair(prefix + line, ""));
        }
        return Task.FromResult<IEnumerable<Pair>>(pairs);
    }

    private static (string Section, string Name) Split(string key) => key.Split('.', 2) is [var section, var name] ? (section, name) : ("", key);
}
