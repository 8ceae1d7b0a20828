using System.Globalization;

namespace Norvi.Engine;

/// <summary>Where a caret may stand: between the characters that a reader sees, however many code units each has.</summary>
public static class TextBoundaries
{
    /// <summary>The end of the character that begins at the index; the text's end at the end.</summary>
    public static int Next(string text, int index) =>
        index >= text.Length ? text.Length : index + StringInfo.GetNextTextElementLength(text, Math.Max(index, 0));

    /// <summary>The beginning of the character that ends at the index; 0 at the beginning.</summary>
    public static int Previous(string text, int index)
    {
        if (index <= 1) return 0;
        index = Math.Min(index, text.Length);
        // A character never spans a line end, so the search begins after the last one.
        var start = text.LastIndexOf('\n', index - 2) + 1;
        while (Next(text, start) < index) start = Next(text, start);
        return start;
    }
}
