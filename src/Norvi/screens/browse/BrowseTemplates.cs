using System.Numerics;
using static Norvi.app.ui.TemplateParts;
using Preset = Norvi.app.ui.DynamicLayoutIntData.Preset;
using TextPreset = Norvi.app.ui.DynamicTextStyleData.TextStylePreset;

namespace Norvi.app.activities.browse;

/// <summary>The templates of the home screen's pages, and what they have in common with the other ones of the home screen.</summary>
public static class BrowseTemplates
{
    public const string PanelPath = "DynamicUIPrefabs/ActivityLayout-Browser";
    public const string GridPath = "DynamicUIPrefabs/Module-IconGrid";
    public const string ProgressBarPath = "DynamicUIPrefabs/Language-Progress-Bar";

    internal const float BannerRatio = 1920 / 540f;

    /// <summary>Room around an icon's card in its cell.</summary>
    private const float CardMargin = 8;
    private const float BannerWidth = 360;
    private const float BannerWidthWhenTall = 260;
    private const float BannerCorners = 20;
    private const float BannerFrame = 5;
    private const float SearchWidth = 640;
    private const float ProgressBarHeight = 48;
    private const float BottomBarHeight = 78;
    private const float BottomButtonsWidth = 616;

    /// <summary>Whether the window is higher than wide. The page is built anew when that changes.</summary>
    internal static bool IsTall => DeviceClassManager.CurrentOrientation == ResolutionSettings.SimpleOrientation.Portrait;

    internal static bool IsRightToLeft => Languages.IsRTL(GUILang.CurrentLanguage);

    /// <summary>Room at the sides of a page.</summary>
    internal static float Side => IsTall ? 28 : 40;

    public static void Register()
    {
        Templates.Register(PanelPath, BrowserPanel);
        Templates.Register(GridPath, () => Part("Grid",
            [
                new GridGroup { Alignment = IsRightToLeft ? Alignment.UpperRight : Alignment.UpperLeft },
                new DynamicGridLayout { m_Preset = Preset.Circular_Icon_Browser, fewestColumns = 3 },
            ]));
        Templates.Register(ProgressBarPath, ProgressBar);
        BrowseIconTemplates.Register();
        LessonPathTemplates.Register();
        GameLaunchTemplate.Register();
        PhrasebookTemplate.Register();
        AchievementsTemplates.Register();
    }

    /// <summary>The coloured ground of a page's head, or of a whole page.</summary>
    /// <param name="lowerShade">How dark it is at its lower end.</param>
    /// <param name="corners">Those at its lower end.</param>
    /// <param name="components">What else is on its object.</param>
    internal static SceneObject Field(float lowerShade, float corners, params Component[] components)
    {
        var shape = new Corners(0, 0, corners, corners);
        var (upper, lower) = (Color.White.Shade(.98f), Color.White.Shade(lowerShade));
        var ground = new Panel { Upper = upper, Lower = lower, Corners = shape, TakesPointer = false };
        return Filling("field", [ground, new ColourTintElement(), .. components],
            Filling("clip", [new Clip { Corners = shape }],
                Filling("wallpaper", [new FieldWallpaper()])));
    }

    /// <summary>The mark of the focus for what lies on a coloured field.</summary>
    internal static SceneObject WhiteFocusFrame(float corners)
    {
        var frame = FocusFrame("FocusMark", corners);
        foreach (var tint in frame.FindAll<ColourTintElement>(inactiveToo: true)) tint.Enabled = false;
        return frame;
    }

    /// <summary>A text on a coloured field.</summary>
    internal static Component[] WhiteText(
        TextPreset preset, int weight, float strength = 1, DynamicTextAlignment alignment = DynamicTextAlignment.Justified) =>
        ColouredText(preset, weight, Color.White.WithAlpha(strength), alignment);

    internal static Panel Disc(Color fill) => new() { Corners = Corners.Round, Fill = fill, TakesPointer = false };

    /// <summary>The picture of a language in a white frame, which covers its edges.</summary>
    internal static SceneObject Postcard(string pictureName, params Component[] components) => Part("postcard",
        [new Panel { Corners = BannerCorners, Shadows = Look.CardShadows, TakesPointer = false }, .. components],
        Filling(pictureName, [new Image { Corners = BannerCorners, TakesPointer = false }]),
        Filling("frame", [Outline(BannerFrame, BannerCorners)])).Hidden();

    /// <summary>The head of a language's page: its name, what stands beside that, and its picture at the other end.</summary>
    internal static SceneObject NameAndPostcard(string name, string titleName, string pictureName, params SceneObject[] beside)
    {
        // In a tall window it leaves room for what stands beside the name.
        var width = IsTall ? BannerWidthWhenTall : BannerWidth;
        var height = width / BannerRatio;
        var title = Text(TextPreset.ExtraLarge, color: DynamicTextColorStyle.White);
        (((Label)title[0]).AutoSize, ((Label)title[0]).Overflow) = (true, TextOverflow.Ellipsis);
        var start = IsRightToLeft ? Alignment.MiddleRight : Alignment.MiddleLeft;
        return Part(name, [new HorizontalGroup { Padding = new Padding(Side, Side, 14, 0), Spacing = 24, Alignment = start, Reverse = IsRightToLeft }],
            Part("start",
                [
                    new HorizontalGroup { Spacing = 28, Alignment = start, Reverse = IsRightToLeft },
                    new LayoutElement { MinWidth = 0, PreferredWidth = 0, FlexibleWidth = 1 },
                ],
                [Part(titleName, [.. title, new LayoutElement { MinWidth = 0, MinHeight = height, PreferredHeight = height }]), .. beside]),
            Postcard(pictureName, new LayoutElement { MinWidth = width, MinHeight = height }));
    }

    /// <summary>A bar of progress for a row, which takes the room that the row has left.</summary>
    internal static SceneObject Bar(string fillName) =>
        Part("bar", [Disc(Look.Track), new LayoutElement { MinHeight = 12, PreferredHeight = 12, FlexibleWidth = 1 }],
            Filling(fillName, [Disc(Color.White), new ColourTintElement()]));

    /// <summary>The page scrolls, and what is at its lower edge stays.</summary>
    private static SceneObject BrowserPanel()
    {
        var bar = ListTemplates.ScrollBar();
        var window = new UIScrollRect { VerticalBar = bar.Get<UIScrollBar>() };
        return Filling("BrowsePanel", [new BrowsePanel(), new Panel(), new PaperTint(), new VerticalGroup { ExpandWidth = true }],
            Part("m_ScrollRect", [window, new Clip(), new HitArea(), new LayoutElement { FlexibleHeight = 1 }],
                Content(),
                LessonHeaderTemplate.Create(),
                bar),
            BottomToolbar());
    }

    private static SceneObject Content() => Part("Content", [new VerticalGroup { ExpandWidth = true }],
        Head(),
        NothingFound(),
        Section("m_MainSectionPanel", "mainSectionTitle", "m_MainSectionContent"),
        Section("m_Row2_Panel", "row2Title", "m_Row2_Content"),
        Section("m_Row3_Panel", "row3Title", "m_Row3_Content").Hidden(),
        FixedRow()).Scrolled();

    /// <summary>In place of the languages, when none matches the search.</summary>
    private static SceneObject NothingFound()
    {
        var text = ColouredText(TextPreset.StandardEnlarged, 600, Look.Soft, DynamicTextAlignment.Centered);
        ((Label)text[0]).Text = GUIDictionaryKeys.PhraseKey_NoResultsFound.Translate();
        return Part("nothingFound", [new VerticalGroup { Padding = new Padding(Side, Side, 40, 40), ExpandWidth = true }], Part("text", text)).Hidden();
    }

    private static SceneObject BottomToolbar() => Part("m_BottomToolbar",
        [
            new Panel { Shadows = Look.CardShadows },
            new HorizontalGroup { Alignment = Alignment.MiddleCenter },
            new LayoutElement { MinHeight = BottomBarHeight, PreferredHeight = BottomBarHeight },
        ],
        Part("m_BottomToolbarButtonPanel",
            [new VerticalGroup { ExpandWidth = true }, new LayoutElement { PreferredWidth = BottomButtonsWidth, FlexibleWidth = 0 }])).Hidden();

    /// <summary>What lies on the coloured field: the search box or the language's name, and what was played last.</summary>
    private static SceneObject Head()
    {
        // Goes on above the page, beyond where the field's own colours begin; its lower end stays clear of the round corners.
        var above = Part("m_Row1_Background",
            [
                new Panel { Fill = Color.White.Shade(.98f), TakesPointer = false },
                new ColourTintElement(),
                new LayoutElement { Ignore = true },
            ]);
        above.Rect.Stretch(bottom: Look.FieldCorners + 2);
        return Part("head", [new VerticalGroup { ExpandWidth = true }],
            above,
            Field(.78f, Look.FieldCorners, new LayoutElement { Ignore = true }),
            Part("searchRow", [new HorizontalGroup { Padding = new Padding(Side, Side, 24, 3), Alignment = Alignment.MiddleCenter }],
                Part("m_SearchArea",
                    [
                        new VerticalGroup { ExpandWidth = true },
                        new LayoutElement { PreferredWidth = SearchWidth, FlexibleWidth = 0 },
                    ])),
            NameAndPostcard("m_HeaderTitlePanel", "headerTitle", "m_BannerImage", PhraseBookButton()),
            SectionTitle("m_HeaderSubtitlePanel", "headerSubtitle", DynamicTextColorStyle.White, above: 0).Hidden(),
            Section("m_Row1_Panel", "row1Title", "m_Row1_Content", DynamicTextColorStyle.White, above: 11));
    }

    private static SceneObject PhraseBookButton()
    {
        var text = WhiteText(TextPreset.Standard, 600);
        (((Label)text[0]).Text, ((Label)text[0]).Wrap) = (GUIDictionaryKeys.PhraseKey_MyPhraseBook.Translate(), false);
        return Part("m_GoToPhraseBookButton",
            [
                new Button(),
                new AudioEventTrigger { mAudioResource = AudioPlaybackController.ButtonTap },
                new Panel { Corners = Look.ControlCorners },
                new StateTint { Normal = Veil(.14f), Focused = Veil(.14f), Over = Veil(.24f), Pressed = Veil(.08f) },
                new HorizontalGroup { Padding = new Padding(18, 18, 0, 0), Spacing = 10, Alignment = Alignment.MiddleCenter },
                new LayoutElement { MinHeight = 44, PreferredHeight = 44 },
            ],
            Filling("outline", [Outline(Look.OutlineWidth, Look.ControlCorners), new CanvasGroup { Alpha = .45f }, new LayoutElement { Ignore = true }]),
            Part("symbol", [Picture("UIAtlas/Book"), SquareOf(22)]),
            Part("text", [.. text, new WholeWidth()]),
            WhiteFocusFrame(Look.ControlCorners)).Hidden();

        static Color Veil(float strength) => Color.White.WithAlpha(strength);
    }

    /// <summary>A title, and below it the room for a grid.</summary>
    private static SceneObject Section(
        string name, string titleName, string contentName, DynamicTextColorStyle color = DynamicTextColorStyle.Black, float above = 18)
    {
        var room = new VerticalGroup { Padding = new Padding(Side - CardMargin, Side - CardMargin, 0, 0), ExpandWidth = true };
        return Part(name, [new VerticalGroup { ExpandWidth = true }],
            SectionTitle("title", titleName, color, above),
            Part(contentName, [room]));
    }

    private static SceneObject SectionTitle(string name, string textName, DynamicTextColorStyle color, float above) => Part(name,
        [new VerticalGroup { Padding = new Padding(Side + 1, Side + 1, above, 6), ExpandWidth = true }],
        Part(textName, Text(TextPreset.StandardEnlarged, color: color)));

    /// <summary>The categories, or the lesson path of one of them.</summary>
    private static SceneObject FixedRow()
    {
        var grid = Part("m_FixedRowGrid", [new GridGroup(), new FixedGridLayout { mSpacingFactor = 0, mPaddingFactor = 0 }]);
        grid.Rect.Stretch(Side - CardMargin, Side - CardMargin);
        return Part("m_FixedRowPanel", [new VerticalGroup { ExpandWidth = true }],
            SectionTitle("m_FixedRowTitlePanel", "fixedRowTitle", DynamicTextColorStyle.Black, above: 18),
            Part("m_FixedRowFullSize", [new LayoutElement()], grid));
    }

    private static SceneObject ProgressBar() => Part("ProgressBar",
        [
            new LanguageProgressBar(),
            new PointerName(GUIDictionaryKeys.PhraseKey_Achievements, symbol: "m_AchievementsButton"),
            new Button { Interactable = false },
            new AudioEventTrigger { mAudioResource = AudioPlaybackController.ButtonTap },
            new Panel(),
            new StateTint { Over = Color.White.Shade(.96f), Pressed = Color.White.Shade(.92f), Disabled = Color.White, PressedScale = 1 },
            new HorizontalGroup { Padding = new Padding(Side, Side, 0, 0), Spacing = 18, Alignment = Alignment.MiddleLeft },
            new LayoutElement { MinHeight = ProgressBarHeight, PreferredHeight = ProgressBarHeight, FlexibleWidth = 1 },
        ],
        Part("progressLabel", Text(TextPreset.Standard, weight: 600)),
        Bar("m_FillGraphic"),
        Part("scoreLabel", ColouredText(TextPreset.Standard, 600, Look.Soft)),
        Part("m_AchievementsButton", [Picture("UIAtlas/SmallIcon-Norvi-card"), new ColourTintElement(), SquareOf(24)]).Hidden(),
        // The bar reaches the window's edges, so its mark lies within it.
        Inset("focus", 12, [new LayoutElement { Ignore = true }], FocusFrame("FocusMark", 8)));

    private static Component[] ColouredText(
        TextPreset preset, int weight, Color color, DynamicTextAlignment alignment = DynamicTextAlignment.Justified)
    {
        var text = Text(preset, alignment, DynamicTextColorStyle.Unchanged, weight);
        ((Label)text[0]).Color = color;
        return text;
    }

    /// <summary>The label on its object keeps its width in a row that is short of room: its neighbours give way.</summary>
    private sealed class WholeWidth : Component, ILayoutElement
    {
        public int LayoutPriority => 1;

        public LayoutLengths Measure(int axis) => new(axis == 0 ? MathF.Ceiling(Get<Label>()!.Measure().X) : -1, -1, -1);
    }
}
