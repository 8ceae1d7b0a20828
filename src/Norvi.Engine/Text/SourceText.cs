using System.Globalization;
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
    private const int ZeroWidthSpace = 0x200B;
    private const int Ellipsis = '…';
    private bool hasUnspacedWords;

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
        if (hasUnspacedWords) SeparateWords();
    }

    private SourceText(SourceText whole, int start, int end)
    {
        Original = whole.Original;
        while (end > start && whole.CodePoints[end - 1] is ' ' or ZeroWidthSpace) end--;
        CodePoints = [.. whole.CodePoints.AsSpan(start, end - start), Ellipsis];
        Places = [.. whole.Places.AsSpan(start, end - start + 1), whole.Places[end]];
        Emphases = [.. whole.Emphases.AsSpan(start, end - start), whole.Emphases[Math.Max(end - 1, 0)]];
        Length = CodePoints.Length;
    }

    public string Original { get; }
    public int Length { get; private set; }
    public int[] CodePoints { get; private set; }

    /// <summary>
    /// The index in the original of each code point, and at the end the original's length.
    /// What was added to separate words has the place of what follows it.
    /// </summary>
    public int[] Places { get; private set; }

    public Emphasis[] Emphases { get; private set; }

    /// <summary>The ranges between line ends. There is always one; each may be empty.</summary>
    public IEnumerable<Range> Paragraphs()
    {
        var start = 0;
        for (var index = 0; index < Length; index++)
        {
            if (CodePoints[index] != '\n') continue;
            yield return start..index;
            start = index + 1;
        }
        yield return start..Length;
    }

    /// <summary>The code points from start to end, with an ellipsis for what is left out after them.</summary>
    public SourceText WithEllipsis(int start, int end) => new(this, start, end);

    /// <summary>Whether a line end before this code point would tear a word.</summary>
    public bool IsWithinWord(int codePoint) =>
        codePoint > 0 && codePoint < Length && Characters.IsOfSpacedWord(CodePoints[codePoint - 1]) && Characters.IsOfSpacedWord(CodePoints[codePoint]);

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
        hasUnspacedWords |= Characters.IsOfUnspacedScript(codePoint);
    }

    /// <summary>The shaper breaks lines at spaces: words of scripts without them get spaces of no width between them.</summary>
    private void SeparateWords()
    {
        var breaks = new List<int>();
        for (var start = 0; start < Length; start++)
        {
            var end = start;
            while (end < Length && Characters.IsOfUnspacedScript(CodePoints[end])) end++;
            if (end == start) continue;
            foreach (var length in WordEnds(CodePoints.AsSpan(start, end - start)))
            {
                if (start + length < end) breaks.Add(start + length);
            }
            start = end;
        }
        CodePoints = Insert(CodePoints, breaks, _ => ZeroWidthSpace);
        Places = Insert(Places, breaks, index => Places[index]);
        Emphases = Insert(Emphases, breaks, index => Emphases[index - 1]);
        Length += breaks.Count;
    }

    private static List<int> WordEnds(ReadOnlySpan<int> codePoints)
    {
        var characters = new char[codePoints.Length];
        for (var index = 0; index < characters.Length; index++) characters[index] = (char)codePoints[index];
        if (BreakIterator.Lines is { } lines) return lines.Find(characters);
        return [.. StringInfo.ParseCombiningCharacters(new string(characters)).Skip(1)];
    }

    private static T[] Insert<T>(T[] into, List<int> places, Func<int, T> added)
    {
        var result = new T[into.Length + places.Count];
        var copied = 0;
        for (var index = 0; index < places.Count; index++)
        {
            into.AsSpan(copied, places[index] - copied).CopyTo(result.AsSpan(copied + index));
            copied = places[index];
            result[copied + index] = added(copied);
        }
        into.AsSpan(copied).CopyTo(result.AsSpan(copied + places.Count));
        return result;
    }
}
