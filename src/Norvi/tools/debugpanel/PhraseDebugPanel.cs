namespace Norvi.app.activities.debug;

/// <summary>The table of texts, between its filters and the buttons that turn its pages.</summary>
public sealed class PhraseDebugPanel : Component
{
    [Part] private readonly PhraseFilters filters = null!;
    [Part] private readonly UIScrollList scrollList = null!;
    [Part] private readonly Label pageLbl = null!;
    [Part] private readonly Button firstBtn = null!;
    [Part] private readonly Button previousBtn = null!;
    [Part] private readonly Button nextBtn = null!;
    [Part] private readonly Button lastBtn = null!;

    public PhraseFilters Filters => filters;
    public Label PageLabel => pageLbl;
    public Button FirstButton => firstBtn;
    public Button PreviousButton => previousBtn;
    public Button NextButton => nextBtn;
    public Button LastButton => lastBtn;

    /// <summary>A new row below the others.</summary>
    public TableRow GetRow() => Templates.Create(DebugTemplates.TableRowPath, scrollList.Content).Get<TableRow>()!;
}
