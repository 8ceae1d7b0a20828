using System.Globalization;
using System.Text;

namespace Norvi.Engine;

/// <summary>
/// A text being edited, with caret, selection and undo. Knows neither keys nor pixels. The caret never stands inside what a
/// reader takes for one letter.
/// </summary>
internal sealed class TextEditor
{
    private const int MostUndos = 100;
    private const int MostValidated = 10_000;

    private readonly List<Snapshot> undos = [];
    private readonly List<Snapshot> redos = [];

    /// <summary>Where typing that belongs to the last undo step would go on.</summary>
    private int typingEnd = -1;

    public string Text { get; private set; } = "";
    public int Caret { get; private set; }

    /// <summary>The other end of the selection; the caret itself when nothing is selected.</summary>
    public int Anchor { get; private set; }

    public int Start => Math.Min(Caret, Anchor);
    public int End => Math.Max(Caret, Anchor);
    public bool HasSelection => Caret != Anchor;
    public string Selected => Text[Start..End];

    public bool MultiLine { get; set; }

    /// <summary>Most characters; 0 for any number.</summary>
    public int Limit { get; set; }

    /// <summary>Asked for every character that is typed or pasted, each with the answer of the one before.</summary>
    public IReadOnlyList<CharacterValidator> Validators { get; set; } = [];

    /// <summary>Takes a text from code: no validator is asked, and nothing can be undone. The caret stays, or stays at the end.</summary>
    public void Set(string text)
    {
        var caret = Caret == Text.Length ? int.MaxValue : Caret;
        text = Clean(text);
        if (Limit > 0 && text.Length > Limit) text = text[..TextBoundaries.Previous(text, Limit + 1)];
        Change(text, 0);
        MoveTo(caret, select: false);
        undos.Clear();
        redos.Clear();
    }

    /// <summary>Puts text in place of the selection, as far as limit and validators let it. Where they let nothing in, all stays.</summary>
    public void Insert(string added)
    {
        var start = Start;
        var kept = Text.Remove(start, End - start);
        added = Clean(added);
        var (text, end) = Validators.Count > 0 ? InsertValidated(kept, start, added) : InsertWhole(kept, start, added);
        if (end == start) return;
        Remember(joins: !HasSelection && start == typingEnd && end - start == 1 && !char.IsWhiteSpace(text[start]));
        Change(text, end);
        typingEnd = end;
    }

    public void Delete(int from, int to)
    {
        if (from > to) (from, to) = (to, from);
        (from, to) = (Math.Max(from, 0), Math.Min(to, Text.Length));
        if (from == to) return;
        Remember(joins: false);
        Change(Text.Remove(from, to - from), from);
    }

    /// <summary>Moves the caret; the selection grows or shrinks with it, or ends.</summary>
    public void MoveTo(int index, bool select)
    {
        index = Math.Clamp(index, 0, Text.Length);
        Caret = Next(Previous(index)) == index ? index : Previous(index);
        if (!select) Anchor = Caret;
        typingEnd = -1;
    }

    public void Select(int from, int to)
    {
        MoveTo(from, select: false);
        MoveTo(to, select: true);
    }

    public bool Undo() => Swap(undos, redos);

    public bool Redo() => Swap(redos, undos);

    /// <summary>The end of the word that the index is in or before.</summary>
    public int WordEnd(int index)
    {
        while (index < Text.Length && KindAt(index) == LetterKind.Space) index = Next(index);
        return RunEnd(index);
    }

    /// <summary>The beginning of the word that the index is in or after.</summary>
    public int WordStart(int index)
    {
        while (index > 0 && KindAt(Previous(index)) == LetterKind.Space) index = Previous(index);
        return RunStart(index);
    }

    /// <summary>The word, the space or the signs around an index.</summary>
    public (int Start, int End) WordAt(int index)
    {
        if (index >= Text.Length) index = Previous(Text.Length);
        return (RunStart(Next(index)), RunEnd(index));
    }

    private int Next(int index) => TextBoundaries.Next(Text, index);

    private int Previous(int index) => TextBoundaries.Previous(Text, index);

    private int RunEnd(int index)
    {
        for (var kind = index < Text.Length ? KindAt(index) : default; index < Text.Length && KindAt(index) == kind;) index = Next(index);
        return index;
    }

    private int RunStart(int index)
    {
        for (var kind = index > 0 ? KindAt(Previous(index)) : default; index > 0 && KindAt(Previous(index)) == kind;) index = Previous(index);
        return index;
    }

    private LetterKind KindAt(int index)
    {
        if (!Rune.TryGetRuneAt(Text, index, out var letter)) return LetterKind.Sign;
        return Rune.IsWhiteSpace(letter) ? LetterKind.Space : Rune.IsLetterOrDigit(letter) || letter.Value == '_' ? LetterKind.Word : LetterKind.Sign;
    }

    private (string Text, int End) InsertWhole(string text, int start, string added)
    {
        var room = Limit > 0 ? Math.Max(0, Limit - text.Length) : added.Length;
        if (added.Length > room) added = added[..TextBoundaries.Previous(added, room + 1)];
        return (text.Insert(start, added), start + added.Length);
    }

    private (string Text, int End) InsertValidated(string text, int start, string added)
    {
        var at = start;
        // Every character is asked about with the whole text so far, which a book would make slow.
        if (added.Length > MostValidated) added = added[..MostValidated];
        var letters = StringInfo.GetTextElementEnumerator(added);
        while (letters.MoveNext())
        {
            // A letter of several characters comes in whole or not at all.
            var (tried, end) = (text, at);
            foreach (var character in letters.GetTextElement())
            {
                var valid = Validate(tried, end, character);
                if (valid == '\0')
                {
                    end = at;
                    break;
                }
                tried = tried.Insert(end++, valid.ToString());
            }
            if (end == at) continue;
            if (Limit > 0 && tried.Length > Limit) break;
            (text, at) = (tried, end);
        }
        return (text, at);
    }

    private char Validate(string text, int index, char added)
    {
        foreach (var validator in Validators)
        {
            added = validator(text, index, added);
            if (added == '\0') break;
        }
        return added;
    }

    private string Clean(string text)
    {
        var clean = new StringBuilder(text.Length);
        foreach (var letter in text.ReplaceLineEndings("\n").EnumerateRunes())
        {
            if (letter.Value == '\n' ? MultiLine : letter.Value == '\t') clean.Append(letter.Value == '\t' ? ' ' : '\n');
            else if (!Rune.IsControl(letter) && letter != Rune.ReplacementChar) clean.Append(letter);
        }
        return clean.ToString();
    }

    private void Change(string text, int caret)
    {
        Text = text;
        Caret = Anchor = caret;
        typingEnd = -1;
    }

    private void Remember(bool joins)
    {
        redos.Clear();
        if (joins) return;
        undos.Add(new Snapshot(Text, Caret, Anchor));
        if (undos.Count > MostUndos) undos.RemoveAt(0);
    }

    private bool Swap(List<Snapshot> from, List<Snapshot> to)
    {
        if (from.Count == 0) return false;
        to.Add(new Snapshot(Text, Caret, Anchor));
        var snapshot = from[^1];
        from.RemoveAt(from.Count - 1);
        Change(snapshot.Text, snapshot.Caret);
        Anchor = snapshot.Anchor;
        return true;
    }

    private enum LetterKind
    {
        Space,
        Word,
        Sign,
    }

    private readonly record struct Snapshot(string Text, int Caret, int Anchor);
}
