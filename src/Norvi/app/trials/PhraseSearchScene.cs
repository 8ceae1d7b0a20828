/*
 * Hosts the PhraseSearchDemo on a centred card and acts as the coroutine scheduler itself. Open
 * sets the scheduler, then adds the services and installs the layout, and starts Show, which waits
 * a frame before it attaches the card and updates the interface.
 */
using System.Collections;
using System.Numerics;
using Norvi.util.webapi.platform;
using static Norvi.app.ui.TemplateParts;
using TextPreset = Norvi.app.ui.DynamicTextStyleData.TextStylePreset;

namespace Norvi.app.system;

/// <summary>The <see cref="PhraseSearchDemo"/> on a card, with as much of the application as its calls need.</summary>
internal sealed class PhraseSearchScene : ICoroutineScheduler
{
    public static void Open()
    {
        WidgetTemplates.Register();
        RootServices.Scheduler = new PhraseSearchScene();
        Scene.Root.Children.Add(Part("services", [new FontManager(), new FrameWebRequestDispatcher()]));
        LayoutManager.InstallLayout();
        Show().RunWithoutAwait();
    }

    public Routine StartCoroutine(IEnumerator routine) => Routines.Run(routine);

    /// <summary>
    /// Passes itself as the scheduler and returns a task, for callers that await a routine instead
    /// of keeping its handle.
    /// </summary>
    public Task Run(IEnumerator routine) => TaskUtility.StartCoroutine(this, routine);

    private static async Task Show()
    {
        await Frame.Next;
        ColourSwitcher.SwitchColor(NorviColorPallette.Blue);
        var layout = LayoutManager.CoreLayout!;
        layout.NavigationBar.SetToolbarMode(ToolBarPanel.ToolBarMode.TitleOnly);
        layout.NavigationBar.CenterTitle = "Phrase search";
        layout.AttachGameObjectToPanel(CorePanelLayout.ePanel.ActivityPanel, Card());
        await DynamicUIManager.UpdateUIElements(full: true);
    }

    /// <summary>
    /// The demo component gets no references here, only parts with fixed names below it, so check
    /// it before renaming mSearchBox or mResult1 to mResult5. The height of 0 is only a start, as
    /// the fitter takes the preferred height of the content. Each result line keeps at least 28, so
    /// an empty one still holds its place.
    /// </summary>
    private static SceneObject Card() => Part("card",
        [
            new PhraseSearchDemo(),
            new Panel { Corners = Look.CardCorners, Shadows = Look.CardShadows },
            new VerticalGroup { Padding = new Padding(32), Spacing = 16, ExpandWidth = true },
            new ContentFitter { Height = ContentFit.Preferred },
        ],
        [
            Part("languages", [new HorizontalGroup { Spacing = 16, ExpandWidth = true }],
                Named(MenuTemplates.DropdownPath, "mSourceLangDropdown"),
                Named(MenuTemplates.DropdownPath, "mTargetLangDropdown")),
            Named(MenuTemplates.EditableTextPath, "mSearchBox"),
            .. Enumerable.Range(1, 5).Select(line =>
                Part($"mResult{line}", [.. Text(TextPreset.StandardEnlarged, weight: 400), new LayoutElement { MinHeight = 28 }])),
        ])
        .At(new Vector2(.5f), new Vector2(640, 0));
}
