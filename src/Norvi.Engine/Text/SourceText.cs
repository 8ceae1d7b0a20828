using System.Text;

namespace Norvi.Engine;

/// <summary>
/// A text on its way to the shaper: code points without markup, each with its place in the original and its emphasis.
/// Whatever the original holds, what comes out can be shaped.
/// </summary>
internal sealed class SourceText
{
    private const int ReplacementCharacter = 0xFFFD;
    private const int WordJoiner = 0x2060;

    public SourceText(string text, bool markup)
    {
        Original = text;
        CodePoints = new int[text.Length];
        Places = new int[text.Length + 1];
        Emphases = new Emphasis[text.Length];
        var tags = markup ? MarkupTag.Find(text) : [];
        var nextTag = 0;
        var (bold, italic) = (0, 0);
        var emphasis = Emphasis.None;
        for (var index = 0; index < text.Length;)
        {
            if (nextTag < tags.Count && tags[nextTag].Index == index)
            {
                var tag = tags[nextTag++];
                if (tag.Emphasis == Emphasis.Bold) bold += tag.Opens ? 1 : -1;
                else italic += tag.Opens ? 1 : -1;
                emphasis = (bold > 0 ? Emphasis.Bold : 0) | (italic > 0 ? Emphasis.Italic : 0);
                index += tag.Length;
                continue;
            }
            var whole = Rune.TryGetRuneAt(text, index, out var rune);
            Add(index, whole ? rune.Value : ReplacementCharacter, emphasis);
            index += whole ? rune.Utf16SequenceLength : 1;
        }
        Places[Length] = text.Length;
    }

    private SourceText(SourceText whole, int start, int end)
    {
        Original = whole.Original;
        CodePoints = [.. whole.CodePoints.AsSpan(start, end - start), '…'];
        Places = [.. whole.Places.AsSpan(start, end - start + 1), whole.Places[end]];
        Emphases = [.. whole.Emphases.AsSpan(start, end - start), whole.Emphases[Math.Max(end - 1, 0)]];
        Length = CodePoints.Length;
    }

    public string Original { get; }
    public int Length { get; private set; }
    public int[] CodePoints { get; }

    /// <summary>The index in the original of each code point, and at the end the original's length.</summary>
    public int[] Places { get; }

    public Emphasis[] Emphases { get; }

    /// <summary>The ranges between line ends. There is always one; each may be empty.</summary>
    public IEnumerable<(int Start, int End)> Paragraphs()
    {
        var start = 0;
        for (var index = 0; index < Length; index++)
        {
            if (CodePoints[index] != '\n') continue;
            yield return (start, index);
            start = index + 1;
        }
        yield return (start, Length);
    }

    /// <summary>The code points from start to end, with an ellipsis for what is left out after them.</summary>
    public SourceText WithEllipsis(int start, int end) => new(this, start, end);

    private void Add(int place, int codePoint, Emphasis emphasis)
    {
        // The two characters of a Windows line end are one.
        if (codePoint == '\n' && place > 0 && Original[place - 1] == '\r') return;
        CodePoints[Length] = codePoint switch
        {
            '\n' or '\r' or '\v' or '\f' or 0x85 or 0x2028 or 0x2029 => '\n',
            '\t' => ' ',
            < ' ' or >= 0x7F and < 0xA0 => WordJoiner,
            _ => codePoint,
        };
        Places[Length] = place;
        Emphases[Length++] = emphasis;
    }
}
