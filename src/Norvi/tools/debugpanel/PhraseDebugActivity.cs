namespace Norvi.app.activities.debug;

/// <summary>A table of the interface's texts in any language, for finding those that are missing.</summary>
public sealed class PhraseDebugActivity : DebugActivity<PhraseDebugLayout, PhraseDebugUI>
{
    public override async Task Initialise(PhraseDebugLayout? layout)
    {
        await base.Initialise(layout);
        // As a refresh, which a switch waits for: the next screen must not be built in the table's language.
        ActivityUI.LayoutChanged += () => RefreshComponentsAsync(fullLoad: true).RunWithoutAwait();
    }
}
