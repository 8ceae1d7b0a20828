/*
 * Builds the object trees of scroll lists and their rows, and registers a builder for each under
 * its path. Register has to run before one of these paths is asked for. The lists all come from
 * List, which WhiteList wraps with a white ground and rounded clipping. Rows that are pressed as a
 * whole come from Line, which adds the button behaviour of Flat, the layout and the focus frame;
 * Plain and Texts make the lines of text inside them. The trees hold no data: parts that depend on
 * it start hidden or empty and are filled later.
 */
using System.Numerics;
using static Norvi.app.ui.TemplateParts;
using TextPreset = Norvi.app.ui.DynamicTextStyleData.TextStylePreset;

namespace Norvi.app.ui;

/// <summary>The templates of the lists and of their rows.</summary>
public static class ListTemplates
{
    /// <summary>Flat rows on white: a card on paper, and no more than its rows on a card.</summary>
    public const string ListPath = "DynamicUIPrefabs/MenuElement-ScrollList";

    /// <summary>Without a ground, for rows that are cards themselves. They stand in a column in its middle.</summary>
    public const string SpacedListPath = "DynamicUIPrefabs/MenuElement-ScrollListWithSpacing";
    /// <summary>
    /// The white list with a ReorderableList added to the parent of its rows.
    /// </summary>
    public const string DraggableListPath = "DynamicUIPrefabs/MenuElement-DraggableScrollList";
    public const string RowPath = "DynamicUIPrefabs/MenuElement-ScrollListButton";
    public const string TwoLabelRowPath = "DynamicUIPrefabs/MenuElement-ScrollListButton-TwoLabel";
    public const string DraggableRowPath = "DynamicUIPrefabs/MenuElement-ScrollListButton-Draggable";
    /// <summary>
    /// Draws its own card with shadows, so it suits a list without a ground.
    /// </summary>
    public const string HyperlinksRowPath = "DynamicUIPrefabs/MenuElement-ScrollListTwoLabelsTwoHyperlinks";
    public const string PhraseRowPath = "WebKitScrollListButton";

    /// <summary>
    /// The least height of a row, and also the measure for the height of a list: see List.
    /// </summary>
    private const float RowHeight = 52;
    private const float SymbolSize = 24;
    private const float PressArea = 44;
    private const float PhotoSize = 48;
    /// <summary>
    /// The strip that takes the pointer, not the line that is seen. WhiteList derives the right
    /// padding of its rows from it, so both change together.
    /// </summary>
    private const float ScrollBarWidth = 25;

    /// <summary>
    /// White with alpha 0, so that a fade between this and white changes the alpha alone.
    /// </summary>
    private static readonly Color Unseen = Color.White.WithAlpha(0);

    /// <summary>Where the language of the interface begins its lines.</summary>
    private static Alignment ReadingStart => Languages.IsRTL(GUILang.CurrentLanguage) ? Alignment.UpperRight : Alignment.UpperLeft;

    public static void Register()
    {
        Templates.Register(ListPath, () => WhiteList([]));
        // CentredColumn replaces the left and right padding, so the 24 lasts only above and below.
        // With its defaults a list 800 wide gets margins of (800 - 600) / 2 = 100, and one 640
        // wide gets the least margin of 28 instead of 20.
        Templates.Register(SpacedListPath, () => List([], new VerticalGroup { Padding = new Padding(24), Spacing = 9, ExpandWidth = true }, new CentredColumn()));
        Templates.Register(DraggableListPath, () => WhiteList([], new ReorderableList { Draggable = false }));
        Templates.Register(RowPath, Row);
        Templates.Register(TwoLabelRowPath, TwoLabelRow);
        Templates.Register(DraggableRowPath, DraggableRow);
        Templates.Register(HyperlinksRowPath, HyperlinksRow);
        Templates.Register(PhraseRowPath, PhraseRow);
    }

    /// <summary>A list of flat rows on white.</summary>
    /// <param name="shadows">Those of a card, where it lies on paper.</param>
    /// <param name="ofRows">Further components for the parent of the rows.</param>
    public static SceneObject WhiteList(IReadOnlyList<Shadow> shadows, params Component[] ofRows)
    {
        // The right padding is 25 - 3 = 22. The line of the scroll bar ends 11 from the same edge,
        // which leaves a gap of 11 between it and the rows.
        var rows = new VerticalGroup { Padding = new Padding(12, ScrollBarWidth - 3, 12, 12), Spacing = 2, ExpandWidth = true };
        var list = List([new Panel { Corners = Look.CardCorners, Shadows = shadows }], [rows, .. ofRows]);
        // The clip must have the same corners as the panel, or rows scrolled to the top or bottom
        // would stick out of the rounding. List always makes a Clip, so the search finds one.
        list.Find<Clip>()!.Corners = Look.CardCorners;
        return list;
    }

    /// <summary>For the right edge of a scroll view: a thin line, with more room to take hold of it.</summary>
    /// <param name="margin">Kept free above and below it.</param>
    public static SceneObject ScrollBar(float margin = 0)
    {
        var line = Part("line", [new Panel { Corners = Corners.Round, Fill = Look.Off, TakesPointer = false }]);
        // Of the 25 across, 14 stay free on the left and 5 on the right, so the line is 6 wide.
        line.Rect.Stretch(left: ScrollBarWidth - 11, right: 5, top: 4, bottom: 4);
        // Bar and handle each have a HitArea, since the line itself ignores the pointer. The
        // anchors below hold the bar to the right edge over the full height, less the margin at
        // both ends: with a margin of 18, a view 300 high gets a bar of 264.
        var bar = Part("m_ScrollBar", [new UIScrollBar { Upright = true }, new HitArea()], Filling("Handle", [new HitArea()], line));
        (bar.Rect.AnchorMin, bar.Rect.AnchorMax, bar.Rect.Pivot) = (new Vector2(1, 0), Vector2.One, new Vector2(1, .5f));
        (bar.Rect.OffsetMin, bar.Rect.OffsetMax) = (new Vector2(-ScrollBarWidth, margin), new Vector2(0, -margin));
        return bar;
    }

    /// <summary>Makes a group what a scroll view moves: as wide as the view, as high as its children, hanging from the top.</summary>
    public static SceneObject Scrolled(this SceneObject content)
    {
        // The anchors below settle only the width and the top edge; the height comes from this
        // fitter. It is added to the given object itself, so call this once for each object.
        content.Components.Add(new ContentFitter { Height = ContentFit.Preferred });
        (content.Rect.AnchorMin, content.Rect.AnchorMax, content.Rect.Pivot) = (new Vector2(0, 1), Vector2.One, new Vector2(.5f, 1));
        (content.Rect.OffsetMin, content.Rect.OffsetMax) = (Vector2.Zero, Vector2.Zero);
        return content;
    }

    /// <summary>
    /// The ground goes on the outermost object and the other components on the parent of the rows,
    /// which is the part that scrolls.
    /// </summary>
    private static SceneObject List(Component[] ground, params Component[] ofRows)
    {
        // Both are made first because the UIScrollRect needs references to them as well as having
        // them as children. The layout heights below come to 2 * 52 = 104 at least and 6 * 52 =
        // 312 preferred.
        var (rows, bar) = (Part("m_ListContainer", ofRows).Scrolled(), ScrollBar(margin: 18));
        return Filling("List",
            [
                new UIScrollList { m_DisableScrollIfFits = true },
                .. ground,
                new LayoutElement { MinHeight = 2 * RowHeight, PreferredHeight = 6 * RowHeight, FlexibleWidth = 1, FlexibleHeight = 1 },
            ],
            Filling("m_ScrollRect", [new UIScrollRect { Content = rows, VerticalBar = bar.Get<UIScrollBar>() }, new Clip()], rows, bar));
    }

    /// <summary>Has no ground until the pointer is over it.</summary>
    private static Component[] Flat(Button button, Corners corners) =>
    [
        button,
        new AudioEventTrigger { mAudioResource = AudioPlaybackController.ButtonTap },
        new Panel { Corners = corners },
        new ColourTintElement { m_AddWhite = .92f },
        new StateTint { Normal = Unseen, Focused = Unseen, Disabled = Unseen, Over = Color.White, Pressed = Color.White.Shade(.95f), PressedScale = 1 },
    ];

    /// <summary>A row that takes the press as a whole, with its parts side by side.</summary>
    private static SceneObject Line(string name, Component[] components, params SceneObject[] parts) => Part(name,
        [
            .. components,
            .. Flat(new Button(), Look.ControlCorners),
            new HorizontalGroup { Padding = new Padding(16, 16, 8, 8), Spacing = 16, Alignment = Alignment.MiddleLeft },
            new LayoutElement { MinHeight = RowHeight, FlexibleWidth = 1 },
        ],
        [.. parts, FocusFrame("FocusMark", Look.ControlCorners)]);

    /// <summary>What rows show comes from topics and from the service: tags in it are text.</summary>
    private static Component[] Plain(TextPreset preset, int weight, bool isSoft = false)
    {
        // Relies on Text putting the Label first in its array; another order would make the casts
        // fail. Soft lines pass Unchanged so that the style leaves the colour set on the label
        // here.
        var text = Text(preset, color: isSoft ? DynamicTextColorStyle.Unchanged : DynamicTextColorStyle.Black, weight: weight);
        (((Label)text[0]).Markup, ((Label)text[0]).Color) = (false, Look.Soft);
        return [.. text, new TextBox(), new LayoutElement { FlexibleWidth = 1 }];
    }

    /// <summary>Lines in several languages begin at one side, however each of them is read.</summary>
    private static SceneObject Texts(params SceneObject[] lines)
    {
        // Each line must carry a DynamicTextStyleTMP, as those from Plain do; one without it fails
        // here with a null reference.
        foreach (var line in lines) line.Get<DynamicTextStyleTMP>()!.TakesSideOfInterface = true;
        return Part("texts", [new VerticalGroup(), new LayoutElement { FlexibleWidth = 1 }], lines);
    }

    /// <summary>
    /// Starts hidden, and is shown by whoever marks the row as selected.
    /// </summary>
    private static SceneObject CheckBox() => Part("m_CheckBox", [Picture("Parts/Tick"), new SymbolTint(), SquareOf(SymbolSize)]).Hidden();

    /// <summary>
    /// A photo of 48 with the row's padding of 8 above and below needs 64, so rows with one are
    /// higher than RowHeight.
    /// </summary>
    private static SceneObject Photo(Corners corners) =>
        Part("m_Photo", [new Image { PreserveAspect = true, Corners = corners, TakesPointer = false }, SquareOf(PhotoSize)]);

    /// <summary>
    /// The tick stands directly in the row's group, so the text can use its room while it is
    /// hidden.
    /// </summary>
    private static SceneObject Row() => Line("Row", [new ScrollListSelectButton()],
        Part("m_ButtonText", Plain(TextPreset.StandardEnlarged, 400)),
        CheckBox());

    /// <summary>The tick has its room also while it is hidden, so that texts that start at the right stand below each other.</summary>
    private static SceneObject TwoLabelRow() => Line("Row", [new ScrollListSelectButtonTwoLabel()],
        Photo(Corners.Round),
        Texts(Part("m_ButtonText", Plain(TextPreset.StandardEnlarged, 600)), Part("m_SecondTextBox", Plain(TextPreset.Standard, 400, isSoft: true)).Hidden()),
        Part("mark", [new HorizontalGroup(), SquareOf(SymbolSize)], CheckBox()));

    /// <summary>
    /// Fill and tick are faded and not switched off: both start at Unseen and turn visible through
    /// ImageFadeOnOff.SetState. The tick therefore keeps its 30 by 30 room, and the text does not
    /// wrap anew when it appears. The fade of m_Fill includes the outline below it, and Ignore
    /// keeps it out of the row's layout. Text and phrase picture share one place, with the picture
    /// hidden at first.
    /// </summary>
    private static SceneObject PhraseRow() => Line("Phrase", [new WebKitScrollListButton()],
        Filling("m_Fill",
            [
                new Panel { Corners = Look.ControlCorners, TakesPointer = false },
                new ColourTintElement { m_AddWhite = .84f },
                new ImageFadeOnOff { m_OffColour = Unseen },
                new LayoutElement { Ignore = true },
            ],
            Filling("outline", [Outline(Look.OutlineWidth, Look.ControlCorners), new ColourTintElement()])),
        Part("room", [new ResponsiveTextElement(), new LayoutElement { FlexibleWidth = 1 }],
            Filling("text", Plain(TextPreset.StandardEnlarged, 400)),
            Filling("m_RawPhraseTextImage", [Picture(null)]).Hidden()),
        Part("m_Tick", [Picture("Parts/TickFilled", NorviColorPallette.Green), new ImageFadeOnOff { m_OffColour = Unseen }, SquareOf(30)]));

    /// <summary>
    /// The inner Line takes the main press, while the symbol buttons beside it take their own. It
    /// gets no components because the row's own one sits on the outer object, which also holds the
    /// hidden sub-menu below. FillAnimation takes over the Image beside it when created; without
    /// that Image it would add one lacking the rounded corners.
    /// </summary>
    private static SceneObject DraggableRow()
    {
        // It has a ground of its own because it passes over the others when it is dragged.
        return Part("Phrase", [new ScrollListSelectButtonDraggable(), new Panel { Corners = Look.ControlCorners }, new VerticalGroup { ExpandWidth = true }],
            Part("line", [new HorizontalGroup { Padding = new Padding(0, 4, 0, 0), Spacing = 4, Alignment = Alignment.MiddleLeft }],
                Line("m_MainButton", [],
                    Filling("m_FillAnimation",
                        [
                            new Image { Corners = Look.ControlCorners, TakesPointer = false },
                            new ColourTintElement(),
                            new FillAnimation { m_FillSprite = Sprite.White, m_FillAlpha = .18f },
                            new LayoutElement { Ignore = true },
                        ]),
                    Photo(Look.ControlCorners),
                    Texts(
                        Part("m_TextBoxTop", Plain(TextPreset.StandardEnlarged, 600)),
                        Part("m_TextBoxMiddle", Plain(TextPreset.Standard, 400)),
                        Part("m_TextBoxBottom", Plain(TextPreset.Standard, 400, isSoft: true)))),
                SymbolButton("m_ButtonA", new Button(), Picture(null), new SymbolTint()).Hidden(),
                SymbolButton("m_SubMenuToggle", new Button(), Picture(null), new SymbolTint()),
                Part("m_DragArea", [new HorizontalGroup()],
                    SymbolButton("m_DragPad", new CustomButton { IsForPointerOnly = true }, Picture("Parts/DragPad", Look.Soft)))),
            Part("m_SubMenuButtonsContainer",
                [new HorizontalGroup { Padding = new Padding(16, 16, 4, 12), Spacing = 16, Alignment = Alignment.MiddleCenter }]).Hidden());

        // The frame's rounding is half the press area, 44 / 2 = 22, which makes it a circle. The
        // button is passed in so that the drag pad can use a CustomButton for the pointer only.
        static SceneObject SymbolButton(string name, Button button, params Component[] symbol) => Part(name,
            [.. Flat(button, Corners.Round), SquareOf(PressArea)],
            Part("symbol", symbol).At(new Vector2(.5f), new Vector2(SymbolSize * Look.SymbolMargin)),
            FocusFrame("FocusMark", PressArea / 2));
    }

    /// <summary>
    /// No Line here, since only the links take presses. ReadingStart is read while the row is
    /// built, so a later change of language does not turn a row that exists already.
    /// </summary>
    private static SceneObject HyperlinksRow()
    {
        return Part("Texts",
            [
                new ScrollListTwoLabelsTwoHyperlinks(),
                new Panel { Corners = Look.CardCorners, Shadows = Look.CardShadows },
                new VerticalGroup { Padding = new Padding(28), Spacing = 12, Alignment = ReadingStart },
            ],
            Part("textTop", Plain(TextPreset.StandardEnlarged, 400)),
            Part("textBottom", Plain(TextPreset.Standard, 400, isSoft: true)),
            Link("Top"),
            Link("Bottom"));

        static SceneObject Link(string place)
        {
            // Kept in a variable because StateTint must shade the very label that is placed in the
            // child below; a second call would give it a label that is not shown. The HitArea
            // takes the pointer, as the link has no ground.
            var text = Text(TextPreset.StandardEnlarged, color: DynamicTextColorStyle.Tinted, weight: 600);
            return Part($"mHyperLink{place}",
                [
                    new Button(),
                    new HitArea(),
                    new StateTint { Target = (Label)text[0], Over = Color.White.Shade(.8f), Pressed = Color.White.Shade(.7f), Disabled = Color.White, PressedScale = 1 },
                    new HorizontalGroup { Padding = new Padding(0, 0, 4, 4) },
                ],
                Part($"hyperLink{place}Text", [.. text, new TextBox()]),
                FocusFrame("FocusMark", 4)).Hidden();
        }
    }
}
