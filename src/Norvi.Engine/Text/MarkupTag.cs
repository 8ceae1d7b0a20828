/*
 * Pairs each closing tag with the nearest unmatched opening one of its kind, bold and italics
 * separately, so the two may overlap without nesting. SourceText walks the sorted result in step
 * with the text and leaves those tags out.
 */
namespace Norvi.Engine;

[Flags]
internal enum Emphasis : byte
{
    None = 0,
    Bold = 1,
    Italic = 2,
}

/// <summary>An opening or closing tag for bold or italics. Only tags that have their counterpart count; all else is text.</summary>
internal readonly record struct MarkupTag(int Index, int Length, Emphasis Emphasis, bool Opens)
{
    private static readonly (string Opening, string Closing, Emphasis Emphasis)[] Known =
    [
        ("<b>", "</b>", Emphasis.Bold),
        ("<i>", "</i>", Emphasis.Italic),
    ];

    /// <summary>The tags of the text, in their order.</summary>
    public static IReadOnlyList<MarkupTag> Find(string text)
    {
        if (!text.Contains("</", StringComparison.Ordinal)) return [];
        var found = new List<MarkupTag>();
        foreach (var (opening, closing, emphasis) in Known)
        {
            // Openings still on the stack after the scan are not reported and so stay text.
            var open = new Stack<int>();
            for (var index = text.IndexOf('<'); index >= 0; index = text.IndexOf('<', index + 1))
            {
                var rest = text.AsSpan(index);
                if (rest.StartsWith(opening, StringComparison.Ordinal))
                {
                    open.Push(index);
                }
                else if (rest.StartsWith(closing, StringComparison.Ordinal) && open.TryPop(out var start))
                {
                    // A bold pair around one letter at the start gives index 0, length 3 and index
                    // 4, length 4.
                    found.Add(new MarkupTag(start, opening.Length, emphasis, Opens: true));
                    found.Add(new MarkupTag(index, closing.Length, emphasis, Opens: false));
                }
            }
        }
        // Pairs are added as they close, one kind after the other; SourceText looks only at the
        // next tag and would miss one out of order.
        found.Sort((left, right) => left.Index.CompareTo(right.Index));
        return found;
    }
}
