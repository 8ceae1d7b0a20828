using Norvi.ContentBuilder.Tables;

namespace Norvi.ContentBuilder.Sound;

/// <summary>Who speaks.</summary>
public enum Speaker
{
    Woman,
    Man,
}

/// <summary>A phrase as one voice says it in one language.</summary>
public sealed record Clip(Language Language, Phrase Phrase, Speaker Speaker, bool Slow = false)
{
    /// <summary>Its place below a folder of one language, without the ending.</summary>
    public string PathOf(string key) => $"{(Speaker == Speaker.Woman ? "f" : "m")}/{key}{(Slow ? "-slow" : "")}";
}
