using System.Text;

namespace Norvi.Engine;

/// <summary>Tells where a line may end: after spaces, between ideographs, and in scripts without spaces between words.</summary>
internal static class LineBreaks
{
    /// <summary>The code points that may begin a line, counted from the offset; the end is the last one.</summary>
    public static int[] Find(ReadOnlySpan<int> codePoints, int offset)
    {
        var characters = new StringBuilder(codePoints.Length);
        foreach (var codePoint in codePoints)
        {
            if (codePoint <= char.MaxValue) characters.Append((char)codePoint);
            else characters.Append(char.ConvertFromUtf32(codePoint));
        }
        var text = characters.ToString();
        var found = BreakIterator.Instance?.Find(text) ?? FindSimply(text);
        // Korean has spaces between its words, though the library would part them anywhere.
        found.RemoveAll(end => end < text.Length && Characters.IsHangul(text[end - 1]) && Characters.IsHangul(text[end]));
        if (text.Length > codePoints.Length) ToCodePoints(text, found);
        for (var index = 0; index < found.Count; index++) found[index] += offset;
        return [.. found];
    }

    /// <summary>Without dictionaries a line may end after each character of a script that has no spaces, but for the vowels that are written first.</summary>
    internal static List<int> FindSimply(string text)
    {
        var found = new List<int>();
        for (var index = TextBoundaries.Next(text, 0); index < text.Length; index = TextBoundaries.Next(text, index))
        {
            var (before, after) = (text[index - 1], text[index]);
            var unspaced = Characters.IsOfUnspacedScript(before) && Characters.IsOfUnspacedScript(after) && before is not (>= 'เ' and <= 'ไ' or >= 'ເ' and <= 'ໄ');
            if (after != ' ' && (before is ' ' or '-' || unspaced)) found.Add(index);
        }
        found.Add(text.Length);
        return found;
    }

    private static void ToCodePoints(string text, List<int> places)
    {
        var (character, codePoint) = (0, 0);
        for (var index = 0; index < places.Count; index++)
        {
            for (; character < places[index]; character++)
            {
                if (!char.IsLowSurrogate(text[character])) codePoint++;
            }
            places[index] = codePoint;
        }
    }
}
