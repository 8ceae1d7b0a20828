using System.Numerics;

namespace Norvi.app.ui;

/// <summary>The list of a practice. Each row knows its phrase; the one on show is filled and kept in view, those that are done are ticked.</summary>
public sealed class ScrollingPhraseList : Component
{
    private readonly Dictionary<string, WebKitScrollListButton> rows = [];
    private WebKitScrollListButton? selected;

    public SceneObject Content => Get<UIScrollList>()!.Content;

    /// <summary>
    /// How far the list is scrolled so that a row is seen: by one row where that is enough, else until the row is at the top. All
    /// lengths count downwards from the first row.
    /// </summary>
    /// <param name="scrolled">How far it is scrolled now.</param>
    /// <param name="most">How far it can be scrolled.</param>
    public static float ScrollFor(float rowTop, float rowHeight, float viewHeight, float scrolled, float most)
    {
        var wanted = rowTop > scrolled + viewHeight || rowTop < scrolled - rowHeight ? rowTop
            : rowTop > scrolled + viewHeight - rowHeight ? scrolled + rowHeight
            : rowTop < scrolled ? scrolled - rowHeight
            : scrolled;
        return Math.Clamp(wanted, 0, Math.Max(0, most));
    }

    public WebKitScrollListButton AddRow(IGameObjectContext widgets, string phraseKey, string text, Language language)
    {
        var template = widgets.LoadPrefab(ListTemplates.PhraseRowPath)!;
        var row = rows[phraseKey] = widgets.AddPrefabButtonToScrollListWithWebViewText(Content, template, text, language, false, null);
        row.Object.Name = $"phrase-{phraseKey}";
        return row;
    }

    public void Show(string? selectedKey, Func<string, bool> isTicked)
    {
        selected = selectedKey is null ? null : rows.GetValueOrDefault(selectedKey);
        foreach (var (key, row) in rows)
        {
            row.m_Fill.SetState(row == selected);
            row.m_Tick.SetState(isTicked(key));
        }
        UpdateScrollList().RunWithoutAwait();
    }

    public void EnableRows(bool enabled)
    {
        foreach (var row in rows.Values) row.Button.Interactable = enabled;
    }

    private async Task UpdateScrollList()
    {
        // The list may just have moved to another panel.
        await Frame.Next;
        if (!IsActive || selected is null) return;
        var (view, group) = (Get<UIScrollList>()!.m_ScrollRect, Content.Get<VerticalGroup>()!);
        var most = Content.Rect.Height - view.Rect.Height;
        if (most <= 0) return;
        var top = Content.Rect.Height - group.Padding.Top - selected.Rect.InParent.Top;
        var scrolled = (1 - view.Position.Y) * most;
        var wanted = ScrollFor(top, selected.Rect.Height + group.Spacing, view.Rect.Height - group.Padding.Vertical, scrolled, most);
        view.GlideTo(new Vector2(0, 1 - wanted / most));
    }
}
