/*
 * Builds the widget trees that menus, forms and messages are put together from, and registers each
 * under a string key. Register has to run before such a key is asked for, as MenuPage does through
 * CreatePrefab. Each builder puts components on named scene objects; names such as "m_MenuPanel"
 * are how a widget's own [Part] members find their pieces, so the two must change together. Field,
 * Highlight, Bar and Paragraph are shared by several builders. Parts that a widget may leave empty
 * start hidden, and the code that creates the widget fills and shows them.
 */
using System.Numerics;
using static Norvi.app.ui.TemplateParts;
using TextPreset = Norvi.app.ui.DynamicTextStyleData.TextStylePreset;

namespace Norvi.app.ui;

/// <summary>The templates that menus, forms and messages are made of, beside their buttons.</summary>
public static class MenuTemplates
{
    /// <summary>
    /// These strings are keys shared by Register and by whoever creates the widget, so a change
    /// belongs here and not in a copy of the text.
    /// </summary>
    public const string MenuPath = "DynamicUIPrefabs/ActivityLayout-Menu";
    public const string ColumnPath = "DynamicUIPrefabs/Module-MenuButtonLayout";
    public const string RowPath = "DynamicUIPrefabs/MenuElement-HorizontalLayoutBlock";
    public const string SpacerPath = "DynamicUIPrefabs/MenuElement-Spacer";
    public const string ExpandingSpacerPath = "DynamicUIPrefabs/MenuElement-Spacer-Expanding";
    public const string EmptyPath = "DynamicUIPrefabs/Layout-Element-Empty";
    public const string LogoPath = "DynamicUIPrefabs/MenuElement-NorviLogo";
    public const string PicturePath = "DynamicUIPrefabs/MenuElement-Slide-Flexible";
    public const string GlassPicturePath = "DynamicUIPrefabs/MenuElement-Slide-Flexible-Glass";
    public const string PictureWithTextPath = "DynamicUIPrefabs/MenuElement-IconWithText-Flexible";
    public const string TextPath = "DynamicUIPrefabs/MenuElement-Text-Block";
    public const string LabelPath = "DynamicUIPrefabs/MenuElement-Text-Label";
    public const string SmallTextPath = "DynamicUIPrefabs/MenuElement-TextScrollSmall";
    public const string EditableTextPath = "DynamicUIPrefabs/MenuElement-EditableText";
    public const string SearchBoxPath = "DynamicUIPrefabs/MenuElement-SearchBox";
    public const string SearchBarPath = "DynamicUIPrefabs/SearchBar";
    public const string TogglePath = "DynamicUIPrefabs/MenuElement-ToggleSwitch";
    public const string ValueSliderPath = "DynamicUIPrefabs/MenuElement-SliderSettings";
    public const string DropdownPath = "DynamicUIPrefabs/MenuElement-Dropdown";
    /// <summary>
    /// Another name for the standard button's key. Register below adds no builder for it.
    /// </summary>
    public const string ButtonPath = ButtonTemplates.StandardPath;

    /// <summary>
    /// With the padding of 40 on both sides, 496 leaves 416 for what lies on the card.
    /// </summary>
    private const float CardWidth = 496;
    private const float CardPadding = 40;
    private const float PictureSize = 104;
    private const float MedalSize = 200;
    private const float FieldHeight = 54;
    private const float FieldPadding = 16;
    private const float SymbolSize = 24;
    /// <summary>
    /// Where a page sets nothing else, this is both the gap in a column and the height of a spacer.
    /// MenuPage replaces both: 12 for its column, and its own height for the spacer.
    /// </summary>
    private const float Spacing = 24;

    private static readonly Vector2 Middle = new(.5f);

    /// <summary>
    /// Builders take no arguments, so whatever differs between two widgets of a kind is set after
    /// creation, as MenuPage does with texts and heights.
    /// </summary>
    public static void Register()
    {
        Templates.Register(MenuPath, Menu);
        Templates.Register(ColumnPath, () => Part("Column", [new VerticalGroup { Spacing = Spacing, ExpandWidth = true }]));
        Templates.Register(RowPath, () => Part("Row", [new HorizontalGroup { Spacing = 12, ExpandWidth = true, Alignment = Alignment.MiddleCenter }]));
        // The column's gap is added on both sides of a spacer: with a gap of 12 and a height of 0,
        // its neighbours are still 24 apart.
        Templates.Register(SpacerPath, () => Part("Spacer", [new LayoutElement { MinHeight = Spacing }]));
        // Has no height of its own to ask for, just a share of the room that is left over.
        Templates.Register(ExpandingSpacerPath, () => Part("Spacer", [new LayoutElement { FlexibleHeight = 1 }]));
        Templates.Register(EmptyPath, () => Part("Empty", [new LayoutElement()]));
        Templates.Register(LogoPath, Logo);
        // Has the same builder as PictureWithTextPath below, so a change to PictureWithTexts
        // reaches both keys.
        Templates.Register(PicturePath, PictureWithTexts);
        Templates.Register(GlassPicturePath, Slide);
        Templates.Register(PictureWithTextPath, PictureWithTexts);
        Templates.Register(TextPath, () => Part("Text", [new TextBlock(), .. Paragraph(TextPreset.StandardEnlarged), new TextBox()]));
        // Differs from TextPath in keeping the defaults of Text, without the centring and soft
        // colour of Paragraph. MenuPage.Error gives it a colour of its own.
        Templates.Register(LabelPath, () => Part("Text", [new TextBlock(), .. Text(TextPreset.StandardEnlarged), new TextBox()]));
        Templates.Register(SmallTextPath, () => Part("Text", [new UIText(), new VerticalGroup { ExpandWidth = true }], Part("text", Paragraph(TextPreset.Standard))));
        Templates.Register(EditableTextPath, TextField);
        Templates.Register(SearchBoxPath, SearchField);
        // The same tree as for SearchBoxPath; the two keys differ in name alone.
        Templates.Register(SearchBarPath, SearchField);
        Templates.Register(TogglePath, Switch);
        Templates.Register(ValueSliderPath, ValueSlider);
        Templates.Register(DropdownPath, Choice);
    }

    /// <summary>A centred text that says more than a title.</summary>
    internal static Component[] Paragraph(TextPreset preset)
    {
        // The style leaves the colour unchanged, so that the soft one set next stays. That line
        // counts on Text putting its Label first in the array; with another order the cast would
        // throw.
        var text = Text(preset, DynamicTextAlignment.Centered, DynamicTextColorStyle.Unchanged, weight: 400);
        ((Label)text[0]).Color = Look.Soft;
        return text;
    }

    /// <summary>A card in the middle. One that is higher than its room scrolls.</summary>
    private static SceneObject Menu()
    {
        // MenuPage hangs its column into this part and hides it while the column is empty, so the
        // page itself can stay on the screen without a card.
        var card = Part("m_MenuPanel",
            [new Panel { Corners = Look.CardCorners, Shadows = Look.CardShadows }, new VerticalGroup { Padding = new Padding(CardPadding), ExpandWidth = true }]);
        // The height of 0 is a mere start: the fitter takes it from the content, the card and 12
        // above and below it. That is what lets a tall card outgrow the view and scroll.
        var withMargin = Part("margin",
            [new VerticalGroup { Padding = new Padding(0, 0, 12, 12), ExpandWidth = true }, new ContentFitter { Height = ContentFit.Preferred }],
            card).At(Middle, new Vector2(CardWidth, 0));
        var bar = ListTemplates.ScrollBar();
        // The content and the bar are named here and also added as children below; the scroll view
        // needs both the reference and their place in the tree.
        var view = new UIScrollRect { Content = withMargin, VerticalBar = bar.Get<UIScrollBar>(), DisableScrollIfFits = true };
        return Filling("Menu", [new MenuPanel(), view, new Clip()], withMargin, bar);
    }

    private static SceneObject Logo() => Part("Logo", [new LayoutElement { MinHeight = 72, PreferredHeight = 72 }],
        Filling("picture", [Picture("UIAtlas/Norvi-Logo"), new ColourTintElement()]));

    private static SceneObject PictureWithTexts()
    {
        // One tree serves a picture, a widget, texts or a mixture, since all five panels start
        // hidden. The tick is 32 wide and sits 44 to the right of the middle and 36 below it, so
        // it covers the lower right of a picture 104 high: its lower edge, at 36 + 16 = 52, meets
        // the picture's.
        return Part("Picture", [new IconWithText(), new VerticalGroup { Spacing = 16, ExpandWidth = true }],
            Part("m_ObjectPanel", [new VerticalGroup { ExpandWidth = true }]).Hidden(),
            TextPanel("Top"),
            Part("m_SpacingPanel", [new LayoutElement { MinHeight = 8 }]).Hidden(),
            Part("m_ImagePanel", [new LayoutElement { MinHeight = PictureSize, PreferredHeight = PictureSize }],
                Filling("m_Image", [Picture(null), new ColourTintElement()]),
                Part("m_CheckMark", [Picture("Parts/TickFilled")]).At(Middle, new Vector2(32), new Vector2(44, -36)).Hidden()).Hidden(),
            TextPanel("Bottom"));

        // The names are put together from the place: "Top" gives m_TextPanelTop with textTop
        // inside. A search for the full names will not lead here.
        static SceneObject TextPanel(string place) => Part($"m_TextPanel{place}", [new VerticalGroup { ExpandWidth = true }],
            Part($"text{place}", Paragraph(TextPreset.StandardEnlarged))).Hidden();
    }

    /// <summary>A picture or a widget between a large title and its name. It lies on a card, which is ground enough.</summary>
    private static SceneObject Slide()
    {
        // Shares IconWithText with PictureWithTexts, but has neither m_SpacingPanel nor
        // m_CheckMark, and the title stands above the widget. The picture has a least height and
        // no preferred one.
        return Part("Slide", [new IconWithText(), new VerticalGroup { Spacing = 30, ExpandWidth = true }],
            TextPanel("Top", TextPreset.ExtraLarge),
            Part("m_ObjectPanel", [new VerticalGroup { ExpandWidth = true }]).Hidden(),
            Part("m_ImagePanel", [new LayoutElement { MinHeight = MedalSize }],
                Filling("m_Image", [Picture(null)])).Hidden(),
            TextPanel("Bottom", TextPreset.Large));

        // Unlike its namesake in PictureWithTexts it takes the size from the caller and leaves the
        // text its usual colour.
        static SceneObject TextPanel(string place, TextPreset preset) => Part($"m_TextPanel{place}", [new VerticalGroup { ExpandWidth = true }],
            Part($"text{place}", Text(preset, DynamicTextAlignment.Centered))).Hidden();
    }

    /// <summary>A caption, and below it the field. It is white and has an outline in the application's colour while it is typed in.</summary>
    private static SceneObject TextField() => Part("TextField", [new MenuEditableTextBox(), new VerticalGroup { Spacing = 8, ExpandWidth = true }],
        Part("textLabel", Text(TextPreset.Standard, weight: 600)).Hidden(),
        Part("m_InputFieldLayout", [new LayoutElement { MinHeight = FieldHeight, PreferredHeight = FieldHeight }],
            Field(new Panel { Corners = Look.ControlCorners, Fill = Look.Input, BorderWidth = Look.OutlineWidth, BorderColor = Look.Line }, Highlight())));

    /// <summary>Lies on a coloured field, where white is enough to be found.</summary>
    private static SceneObject SearchField() => Part("SearchField",
        [new MenuEditableTextBox(), new VerticalGroup { ExpandWidth = true }, new LayoutElement { FlexibleWidth = 1 }],
        Part("m_InputFieldLayout", [new LayoutElement { MinHeight = FieldHeight, PreferredHeight = FieldHeight }],
            Field(
                new Panel { Corners = Look.ControlCorners, Shadows = Look.CardShadows },
                Highlight(),
                Part("symbol", [Picture("UIAtlas/SmallIcon-Search", Look.Soft), SquareOf(SymbolSize)]))));

    /// <summary>
    /// The box that is typed in, for forms and searches alike. The caller gives its face and
    /// whatever stands before the text; the text window takes the width that remains.
    /// </summary>
    private static SceneObject Field(Panel face, params SceneObject[] before)
    {
        // The hint stays on one line and ends in an ellipsis when it is too long, as the field is
        // one line high.
        var hint = Text(TextPreset.StandardEnlarged, color: DynamicTextColorStyle.Unchanged, weight: 400);
        ((Label)hint[0]).Color = Look.Soft;
        (((Label)hint[0]).Wrap, ((Label)hint[0]).Overflow) = (false, TextOverflow.Ellipsis);
        // Of the height of 54 the padding of 8 above and below leaves 38 for the text. Hint and
        // typed text fill the same clipped window, so they begin at the same place. The spinner is
        // hidden twice, by itself and by the panel around it: both must be shown for it to be
        // seen, and while the panel is hidden the text has its room.
        return Filling("inputField",
            [
                new FocusedInputFieldTMP { CaretColor = NorviColorPallette.Blue },
                face,
                new HorizontalGroup { Padding = new Padding(FieldPadding, FieldPadding, 8, 8), Spacing = 12, Alignment = Alignment.MiddleLeft },
            ],
            [
                .. before,
                Part("window", [new Clip(), new LayoutElement { FlexibleWidth = 1, FlexibleHeight = 1 }],
                    Filling("Placeholder", hint),
                    Filling("Display", Text(TextPreset.StandardEnlarged, weight: 400))),
                Part("m_RightSpacingPanel", [SquareOf(SymbolSize)], Spinner("m_LoadingSpinner", 3).At(Middle, new Vector2(SymbolSize)).Hidden()).Hidden(),
            ]);
    }

    /// <summary>
    /// It is a child of the field's horizontal group, so it ignores the layout; otherwise it would
    /// take a place in the row and push the text aside. It takes no pointer, so presses reach the
    /// field beneath.
    /// </summary>
    private static SceneObject Highlight()
    {
        // One number for three things that must agree: how far the halo reaches beyond the field,
        // how thick it is, and how much rounder its corners are. So its inner edge follows the
        // field's edge.
        const float halo = 5;
        return Filling("m_TextboxHighlight", [new Panel { Corners = Look.ControlCorners, TakesPointer = false }, new LayoutElement { Ignore = true }],
            Inset("halo", -halo, [Outline(halo, Look.ControlCorners + halo), new ColourTintElement { m_Alpha = .2f }]),
            Filling("line", [Outline(Look.FocusWidth, Look.ControlCorners), new ColourTintElement()])).Hidden();
    }

    /// <summary>A row with a text, and the switch at its end. All of it takes the press.</summary>
    private static SceneObject Switch() => Part("Switch",
        [new ToggleSwitch(), new Toggle(), .. ButtonTemplates.MenuRow(new Padding(18, 12, 4, 4))],
        FocusFrame("FocusMark", Look.ControlCorners),
        ButtonTemplates.MenuRowText(),
        Part("m_Background", [new Panel { Corners = Corners.Round, TakesPointer = false }, new LayoutElement { MinWidth = 60, MinHeight = 30 }],
            Filling("m_Checkmark", [new Image { TakesPointer = false }])));

    /// <summary>A closed list. Its entries come from files and servers: they are plain text.</summary>
    private static SceneObject Choice()
    {
        // The arrow is turned inside a square place of its own, so the row measures the place and
        // not the turned picture.
        var arrow = Filling("arrow", [Picture("Parts/Back"), new SymbolTint()]);
        arrow.Rect.Rotation = 90;
        // Both the list and its caption prefer a width of 0 and stretch instead. A long entry is
        // therefore cut with an ellipsis and does not widen the form, while the remark beside it
        // keeps its own width.
        return Part("Dropdown",
            [
                new Dropdown { EntryHeight = 44 },
                new AudioEventTrigger { mAudioResource = AudioPlaybackController.ButtonTap },
                new Panel { Corners = Look.ControlCorners, BorderWidth = Look.OutlineWidth, BorderColor = Look.Line },
                new StateTint { PressedScale = 1, Over = Color.White.Shade(.97f) },
                new HorizontalGroup { Padding = new Padding(FieldPadding, 12, 4, 4), Spacing = 8, Alignment = Alignment.MiddleLeft },
                new LayoutElement { MinHeight = FieldHeight, PreferredHeight = FieldHeight, MinWidth = 0, PreferredWidth = 0, FlexibleWidth = 1, FlexibleHeight = 0 },
            ],
            FocusFrame("FocusMark", Look.ControlCorners),
            Part("Caption", [.. Line(Look.Ink, 600), new LayoutElement { PreferredWidth = 0, FlexibleWidth = 1 }]),
            Part("Remark", Line(Look.Soft, 400)),
            Part("arrowPlace", [SquareOf(SymbolSize)], arrow));

        static Component[] Line(Color color, int weight)
        {
            // As in Paragraph, the style must leave the colour alone for the caller's to last.
            var text = Text(TextPreset.StandardEnlarged, color: DynamicTextColorStyle.Unchanged, weight: weight);
            // Markup is turned off below because entries are foreign text: a name with "<b>" in it
            // shows those characters and does not turn bold.
            var label = (Label)text[0];
            (label.Color, label.Markup, label.Wrap, label.Overflow) = (color, false, false, TextOverflow.Ellipsis);
            label.AutoSize = true;
            return text;
        }
    }

    /// <summary>
    /// The engine's slider needs its full name, because plain Slider in this namespace is the show
    /// of slides. The handle, 26 across, fits into the least height of 30.
    /// </summary>
    private static SceneObject ValueSlider() => Part("Slider",
        [new Norvi.Engine.Slider(), new HitArea(), new LayoutElement { MinHeight = 30, FlexibleWidth = 1 }],
        Bar("track", new Panel { Fill = Look.Track, Corners = Corners.Round, TakesPointer = false }),
        Bar("Fill", new Panel { Corners = Corners.Round, TakesPointer = false }, new ColourTintElement()),
        Part("Handle", [new Panel { Corners = Corners.Round, TakesPointer = false }, new ColourTintElement()])
            .At(Middle, new Vector2(26)));

    /// <summary>
    /// A strip over the parent's whole width at half its height. The offsets of -4 and 4 make it 8
    /// high: in a slider 30 high it lies from 11 to 19.
    /// </summary>
    private static SceneObject Bar(string name, params Component[] components)
    {
        var bar = Part(name, components);
        (bar.Rect.AnchorMin, bar.Rect.AnchorMax) = (new Vector2(0, .5f), new Vector2(1, .5f));
        (bar.Rect.OffsetMin, bar.Rect.OffsetMax) = (new Vector2(0, -4), new Vector2(0, 4));
        return bar;
    }
}
