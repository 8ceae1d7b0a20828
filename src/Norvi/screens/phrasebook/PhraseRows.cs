using Row = Norvi.app.ui.ScrollListSelectButtonDraggable;

namespace Norvi.app.activities.browse;

/// <summary>
/// Shows phrases in the list on its object. A book may hold thousands, so only the first get a row at once, and the others as the
/// learner scrolls towards them. Rows that are no longer needed wait for the next search.
/// </summary>
internal sealed class PhraseRows(UIScrollList list, Func<Row> create, Action<Row, PhraseBookItem> fill) : Component
{
    private const int FirstRows = 10;
    private const int RowsInAFrame = 2;

    private readonly List<Row> rows = [];
    private readonly Stack<Row> spare = [];
    private List<PhraseBookItem> phrases = [];

    public int Count => phrases.Count;

    public IEnumerable<(Row Row, PhraseBookItem Phrase)> Shown => rows.Zip(phrases);

    public void Show(IEnumerable<PhraseBookItem> shown)
    {
        phrases = [.. shown];
        while (rows.Count > Math.Min(FirstRows, Count)) Park(rows.Count - 1);
        foreach (var (row, phrase) in Shown) fill(row, phrase);
        AddRows(FirstRows - rows.Count);
        list.ResetScroll();
    }

    public Row? Find(PhraseBookItem phrase) => rows.ElementAtOrDefault(IndexOf(phrase));

    /// <summary>The others stay where they are.</summary>
    public void Remove(PhraseBookItem phrase)
    {
        var index = IndexOf(phrase);
        if (index < 0) return;
        phrases.RemoveAt(index);
        if (index < rows.Count) Park(index);
    }

    /// <summary>Follows a row that was dragged.</summary>
    public void Move(int from, int to)
    {
        MoveIn(phrases);
        MoveIn(rows);

        void MoveIn<T>(List<T> items)
        {
            var moved = items[from];
            items.RemoveAt(from);
            items.Insert(to, moved);
        }
    }

    protected override void OnUpdate()
    {
        if (rows.Count == Count) return;
        var window = Rect.WorldRect;
        var beyondLowerEdge = window.Y - list.Content.Rect.WorldRect.Y;
        if (beyondLowerEdge < window.Height / 2) AddRows(RowsInAFrame);
    }

    private int IndexOf(PhraseBookItem phrase) => phrases.FindIndex(other => other.Entry.Is(phrase.TopicCode, phrase.PhraseCode));

    private void AddRows(int most)
    {
        foreach (var phrase in phrases.Skip(rows.Count).Take(most))
        {
            var row = spare.TryPop(out var kept) ? kept : create();
            fill(row, phrase);
            list.AddListElement(row.Object);
            // A row that is being dragged floats above all others, as the last one.
            if (list.Content.Get<ReorderableList>() is { IsDragging: true }) row.Object.SiblingIndex--;
            row.Object.ActiveSelf = true;
            rows.Add(row);
        }
    }

    private void Park(int index)
    {
        var row = rows[index];
        rows.RemoveAt(index);
        row.Object.ActiveSelf = false;
        row.Object.SetParent(Object);
        spare.Push(row);
    }
}
