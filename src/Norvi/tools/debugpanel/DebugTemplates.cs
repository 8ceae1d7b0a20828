/*
 * Registers, under fixed paths, the functions that build the debug screens' widgets, and holds the
 * helpers they are composed with. A view asks for a path and gets a tree of scene objects, which
 * its component then fills. The helpers return the object they change, so that calls can be
 * chained while a tree is put together. Many names given to parts here are also those of [Part]
 * fields in PhraseDebugPanel, PhraseFilters and TableRow, so the two have to be renamed together.
 */
using static Norvi.app.ui.TemplateParts;
using TextPreset = Norvi.app.ui.DynamicTextStyleData.TextStylePreset;

namespace Norvi.app.activities.debug;

/// <summary>The templates of the debug panel's screens, and what they are put together from.</summary>
public static class DebugTemplates
{
    public const string RoundCountPath = "DynamicUIPrefabs/MenuElement-RoundCount";
    public const string PhraseTablePath = "DynamicUIPrefabs/ActivityLayout-PhraseDebug";
    public const string TallPhraseTablePath = "DynamicUIPrefabs/ActivityLayout-PhraseDebug-Portrait";
    public const string TableRowPath = "DynamicUIPrefabs/MenuElement-PhraseDebugRow";

    internal const float Spacing = 12;

    internal static readonly Padding PagePadding = new(28, 28, 20, 20);

    /// <summary>
    /// Has to run before a view creates a widget from one of these paths. Only the functions are
    /// stored here; the trees are built when they are called.
    /// </summary>
    public static void Register()
    {
        Templates.Register(RoundCountPath, RoundCount);
        // One function builds both shapes, and PhraseDebugUI picks the path by the orientation of
        // the screen.
        Templates.Register(PhraseTablePath, () => PhraseTable(isWide: true));
        Templates.Register(TallPhraseTablePath, () => PhraseTable(isWide: false));
        // The three texts begin empty, and TableRow.SetValues fills them for each row.
        Templates.Register(TableRowPath, () => Cells([new TableRow(), new Panel { Corners = 8, TakesPointer = false }], weight: 400, "", "", ""));
        KeyframeTemplates.Register();
    }

    internal static Panel Card() => new() { Corners = Look.CardCorners, Shadows = Look.CardShadows };

    /// <summary>A text that is English, whatever the interface is.</summary>
    internal static SceneObject English(string name, string text, int weight = 600, TextPreset preset = TextPreset.Standard) =>
        Part(name, Text(preset, weight: weight, text: text)).InEnglish();

    /// <summary>
    /// The width is fixed without a share, so a button keeps its size while its neighbours take the
    /// room that is left. The caption isn't forced into English here; a text that has to be needs
    /// InEnglish as well.
    /// </summary>
    internal static SceneObject TextButton(string name, string text, float width, bool isMain = false) => Part(name,
        [.. ButtonTemplates.Face(isMain), new HorizontalGroup { Alignment = Alignment.MiddleCenter }],
        FocusFrame("FocusMark", Look.ControlCorners),
        ButtonTemplates.Caption("caption").With<Label>(label => label.Text = text)).Wide(width);

    /// <summary>As high as its parts need, whatever room there is.</summary>
    internal static SceneObject Row(string name, params SceneObject[] parts) => Part(name,
        [new HorizontalGroup { Spacing = Spacing, Alignment = Alignment.MiddleLeft }, new LayoutElement { FlexibleHeight = 0 }], parts);

    /// <summary>Gives a part of a row this width, and its share of the room that is left.</summary>
    internal static SceneObject Wide(this SceneObject item, float width, float share = 0)
    {
        // The object needs a LayoutElement of its own: With also looks below it, and would
        // otherwise resize that of a child.
        if (item.Get<LayoutElement>() is null) item.Components.Add(new LayoutElement());
        // The minimum equals the preferred width, so both ask for the same size, and only the
        // share lets the part grow beyond it.
        return item.With<LayoutElement>(size => (size.MinWidth, size.PreferredWidth, size.FlexibleWidth) = (width, width, share));
    }

    /// <summary>For a button that <see cref="SetUsable"/> is used on.</summary>
    internal static SceneObject FadingAsAWhole(this SceneObject button)
    {
        // SetUsable reads this group without a null check, so a button that skips this step fails
        // there. The group's alpha dims the face and the caption together.
        button.Components.Add(new CanvasGroup());
        // A white tint changes no colour, which leaves the fading of a disabled button to the
        // group alone.
        return button.With<StateTint>(states => states.Disabled = Color.White);
    }

    /// <summary>A white button that can't be used is hardly seen to be so, unless its text fades too.</summary>
    internal static void SetUsable(this Button button, bool isUsable) => (button.Interactable, button.Get<CanvasGroup>()!.Alpha) = (isUsable, isUsable ? 1 : .5f);

    /// <summary>Changes the first component of a kind in the object or below it.</summary>
    internal static SceneObject With<T>(this SceneObject item, Action<T> change) where T : Component
    {
        // The object must hold such a component, if only an inactive one: a missing one isn't
        // caught here, and the change would be called with null.
        change(item.Find<T>(inactiveToo: true)!);
        return item;
    }

    /// <summary>Its texts run from the left, whatever the interface's language is.</summary>
    internal static SceneObject InEnglish(this SceneObject item)
    {
        // Reaches only the texts that are already in the tree, hidden ones included, so it has to
        // come after the parts are added.
        foreach (var style in item.FindAll<DynamicTextStyleTMP>(inactiveToo: true)) style.LanguageOverride = Language.British_English;
        return item;
    }

    /// <summary>
    /// QuestionSettingsUI finds the label and the slider in this card by their types, TextBox and
    /// Slider, so a second one of either could be taken in their place.
    /// </summary>
    private static SceneObject RoundCount() => Part("RoundCount",
        [
            new Panel { Corners = Look.ControlCorners, Shadows = Look.CardShadows },
            new VerticalGroup { Padding = new Padding(28, 28, 8, 2), ExpandWidth = true },
        ],
        Named(MenuTemplates.LabelPath, "label").With<Label>(label => label.Weight = 600),
        Named(MenuTemplates.ValueSliderPath, "slider"));

    /// <summary>
    /// Both shapes hold the same named parts, so PhraseDebugPanel and PhraseFilters need no cases
    /// for the orientation.
    /// </summary>
    private static SceneObject PhraseTable(bool isWide)
    {
        SceneObject[] switches = [Switch("defaultsToggle", "Only empty defaults"), Switch("translationsToggle", "Only empty translations")];
        SceneObject[] choice = [Named(MenuTemplates.DropdownPath, "languageDropdown"), TextButton("applyBtn", "Apply", 132, isMain: true)];
        // On a wide screen the toggles, the dropdown and the button share one row; on a tall one
        // the toggles stand in a row above the other two.
        SceneObject[] filters = isWide ? [Row("row", [.. switches, .. choice])] : [Row("switches", switches), Row("choice", choice)];
        // Starts empty, as PhraseDebugUI writes the range of rows into it. Its zero width and
        // share of 1 make it fill the middle between the four buttons of fixed width.
        var pageLabel = English("pageLbl", "", 400, TextPreset.StandardEnlarged).With<DynamicTextStyleTMP>(style => style.Alignment = DynamicTextAlignment.Centered);
        return Filling("PhraseDebug", [new PhraseDebugPanel(), new VerticalGroup { Padding = PagePadding, Spacing = Spacing, ExpandWidth = true }],
            Part("filters", [new PhraseFilters(), new VerticalGroup { Spacing = Spacing, ExpandWidth = true }], filters),
            Part("table", [Card(), new VerticalGroup { Padding = new Padding(0, 0, 12, 0), ExpandWidth = true }],
                Cells([], weight: 700, "Key", "Default text", "Translation").With<HorizontalGroup>(row => row.Padding = new Padding(24, 34, 6, 0)),
                Named(ListTemplates.ListPath, "scrollList")),
            Row("pages",
                Turner("firstBtn", "First"), Turner("previousBtn", "Previous"), pageLabel.Wide(0, share: 1), Turner("nextBtn", "Next"), Turner("lastBtn", "Last")));

        // The minimum height is that of a button, so that the toggles line up with the Apply
        // button. Equal shares split the free room evenly between them.
        static SceneObject Switch(string name, string text) => Named(MenuTemplates.TogglePath, name)
            .With<ToggleSwitch>(toggle => toggle.Text = text)
            .InEnglish()
            .With<LayoutElement>(size => size.MinHeight = ButtonTemplates.Height)
            .Wide(0, share: 1);

        static SceneObject Turner(string name, string text) => TextButton(name, text, 120).FadingAsAWhole();
    }

    /// <summary>
    /// Used for the heading as well as for the rows, so that their columns divide the room alike.
    /// The widths start from 0 and only the shares count: of 340 free units the key gets 140 and
    /// each text 100, as 1.4 + 1 + 1 = 3.4.
    /// </summary>
    private static SceneObject Cells(Component[] components, int weight, string key, string fallback, string translation) => Part("Row",
        [.. components, new HorizontalGroup { Padding = new Padding(12, 12, 6, 6), Spacing = 16 }],
        English("keyColumn", key, weight).Wide(0, share: 1.4f),
        English("defaultColumn", fallback, weight).Wide(0, share: 1),
        English("translationColumn", translation, weight).Wide(0, share: 1));
}
