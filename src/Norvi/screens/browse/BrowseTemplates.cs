using System.Numerics;
using Norvi.app.topics;
using Norvi.app.ui;
using Norvi.app.ui.activities;
using Norvi.app.ui.localization;
using static Norvi.app.ui.TemplateParts;
using Preset = Norvi.app.ui.DynamicLayoutIntData.Preset;
using TextPreset = Norvi.app.ui.DynamicTextStyleData.TextStylePreset;

namespace Norvi.app.activities.browse;

/// <summary>The templates of the home screen's pages.</summary>
public static class BrowseTemplates
{
    public const string PanelPath = "DynamicUIPrefabs/ActivityLayout-Browser";
    public const string GridPath = "DynamicUIPrefabs/Module-IconGrid";
    public const string ProgressBarPath = "DynamicUIPrefabs/Language-Progress-Bar";
    public const string GameLaunchPath = "DynamicUIPrefabs/ActivityLayout-GameLaunchModal";

    internal const float BannerRatio = 1920 / 540f;

    /// <summary>Room around an icon's card in its cell.</summary>
    private const float CardMargin = 8;
    private const float BannerWidth = 360;
    private const float LessonBannerWidth = 470;
    private const float BannerCorners = 20;
    private const float BannerFrame = 5;
    private const float SearchWidth = 640;
    private const float BottomBarHeight = 78;
    private const float LevelButtonSize = 52;

    private static readonly Vector2 Middle = new(.5f);

    /// <summary>Whether the window is higher than wide. The page is built anew when that changes.</summary>
    internal static bool IsTall => DeviceClassManager.CurrentOrientation == ResolutionSettings.SimpleOrientation.Portrait;

    /// <summary>Room at the sides of a page.</summary>
    internal static float Side => IsTall ? 28 : 40;

    public static void Register()
    {
        Templates.Register(PanelPath, BrowserPanel);
        Templates.Register(GridPath, () => Part("Grid", [new GridGroup(), new DynamicGridLayout { m_Preset = Preset.Circular_Icon_Browser, fewestColumns = 3 }]));
        Templates.Register(ProgressBarPath, ProgressBar);
        Templates.Register(GameLaunchPath, GameLaunch);
        BrowseIconTemplates.Register();
        LessonPathTemplates.Register();
    }

    /// <summary>The coloured ground of a page's head, or of a whole page.</summary>
    /// <param name="lowerShade">How dark it is at its lower end.</param>
    /// <param name="corners">Those at its lower end.</param>
    /// <param name="components">What else is on its object.</param>
    internal static SceneObject Field(float lowerShade, float corners, params Component[] components)
    {
        var shape = new Corners(0, 0, corners, corners);
        return Filling("field",
            [new Panel { Upper = Color.White.Shade(.98f), Lower = Color.White.Shade(lowerShade), Corners = shape, TakesPointer = false }, new ColourTintElement(), .. components],
            Filling("clip", [new Clip { Corners = shape }], Filling("wallpaper", [new FieldWallpaper()])));
    }

    /// <summary>The mark of the focus for what lies on a coloured field.</summary>
    internal static SceneObject WhiteFocusFrame(float corners)
    {
        var frame = FocusFrame("FocusMark", corners);
        foreach (var tint in frame.FindAll<ColourTintElement>(inactiveToo: true)) tint.Enabled = false;
        return frame;
    }

    /// <summary>The page scrolls, and what is at its lower edge stays.</summary>
    private static SceneObject BrowserPanel()
    {
        var bar = ScrollBar();
        var content = Part("Content", [new VerticalGroup { ExpandWidth = true }, new ContentFitter { Height = ContentFit.Preferred }],
            Head(),
            Section("m_MainSectionPanel", "mainSectionTitle", "m_MainSectionContent"),
            Section("m_Row2_Panel", "row2Title", "m_Row2_Content"),
            FixedRow());
        (content.Rect.AnchorMin, content.Rect.AnchorMax, content.Rect.Pivot) = (new Vector2(0, 1), Vector2.One, new Vector2(.5f, 1));
        (content.Rect.OffsetMin, content.Rect.OffsetMax) = (Vector2.Zero, Vector2.Zero);
        return Filling("BrowsePanel", [new BrowsePanel(), new Panel(), new PaperTint(), new VerticalGroup { ExpandWidth = true }],
            Part("m_ScrollRect",
                [new UIScrollRect { VerticalBar = bar.Get<UIScrollBar>() }, new Clip(), new HitArea(), new LayoutElement { FlexibleHeight = 1 }],
                content,
                LessonHeader(),
                bar),
            Part("m_BottomToolbar",
                [
                    new Panel { Shadows = Look.CardShadows },
                    new HorizontalGroup { Alignment = Alignment.MiddleCenter },
                    new LayoutElement { MinHeight = BottomBarHeight, PreferredHeight = BottomBarHeight },
                ],
                Part("m_BottomToolbarButtonPanel", [new VerticalGroup { ExpandWidth = true }, new LayoutElement { PreferredWidth = 616 }])).Hidden());
    }

    private static SceneObject ScrollBar()
    {
        var handle = Filling("Handle", [new HitArea()], Filling("line", [new Panel { Fill = Look.Off, Corners = Corners.Round, TakesPointer = false }]));
        handle.Children[0].Rect.Stretch(left: 16, right: 4, top: 4, bottom: 4);
        var bar = Part("m_ScrollBar", [new UIScrollBar { Upright = true }], handle);
        (bar.Rect.AnchorMin, bar.Rect.AnchorMax, bar.Rect.Pivot) = (new Vector2(1, 0), Vector2.One, new Vector2(1, .5f));
        (bar.Rect.OffsetMin, bar.Rect.OffsetMax) = (new Vector2(-25, 0), Vector2.Zero);
        return bar;
    }

    /// <summary>What lies on the coloured field: the search box or the language's name, and what was played last.</summary>
    private static SceneObject Head()
    {
        // Goes on above the page, beyond where the field's own colours begin; its lower end stays clear of the round corners.
        var above = Part("m_Row1_Background", [new Panel { Fill = Color.White.Shade(.98f), TakesPointer = false }, new ColourTintElement(), new LayoutElement { Ignore = true }]);
        above.Rect.Stretch(bottom: Look.FieldCorners + 2);
        return Part("head", [new VerticalGroup { ExpandWidth = true }],
            above,
            Field(.78f, Look.FieldCorners, new LayoutElement { Ignore = true }),
            Part("searchRow", [new HorizontalGroup { Padding = new Padding(Side, Side, 24, 3), Alignment = Alignment.MiddleCenter }],
                Part("m_SearchArea", [new VerticalGroup { ExpandWidth = true }, new LayoutElement { PreferredWidth = SearchWidth, FlexibleWidth = 0 }])),
            HeaderTitle(),
            Section("m_Row1_Panel", "row1Title", "m_Row1_Content", DynamicTextColorStyle.White, above: 11));
    }

    private static SceneObject HeaderTitle()
    {
        var title = Text(TextPreset.ExtraLarge, color: DynamicTextColorStyle.White);
        (((Label)title[0]).AutoSize, ((Label)title[0]).Overflow) = (true, TextOverflow.Ellipsis);
        return Part("m_HeaderTitlePanel",
            [new HorizontalGroup { Padding = new Padding(Side, Side, 14, 0), Spacing = 24, Alignment = Alignment.MiddleLeft, Reverse = IsRightToLeft }],
            Part("headerTitle", [.. title, new LayoutElement { MinWidth = 0, PreferredWidth = 0, FlexibleWidth = 1, MinHeight = BannerWidth / BannerRatio }]),
            Postcard("m_BannerImage", new LayoutElement { MinWidth = BannerWidth, MinHeight = BannerWidth / BannerRatio }));
    }

    private static bool IsRightToLeft => Languages.IsRTL(GUILang.CurrentLanguage);

    /// <summary>The picture of a language in a white frame, which covers its edges.</summary>
    private static SceneObject Postcard(string pictureName, params Component[] components) => Part("postcard",
        [new Panel { Corners = BannerCorners, Shadows = Look.CardShadows, TakesPointer = false }, .. components],
        Filling(pictureName, [new Image { Corners = BannerCorners, TakesPointer = false }]),
        Filling("frame", [Outline(BannerFrame, BannerCorners)])).Hidden();

    /// <summary>A title, and below it the room for a grid.</summary>
    private static SceneObject Section(string name, string titleName, string contentName, DynamicTextColorStyle color = DynamicTextColorStyle.Black, float above = 18) =>
        Part(name, [new VerticalGroup { ExpandWidth = true }],
            SectionTitle(titleName, color, above),
            Part(contentName, [new VerticalGroup { Padding = new Padding(Side - CardMargin, Side - CardMargin, 0, 0), ExpandWidth = true }]));

    private static SceneObject SectionTitle(string name, DynamicTextColorStyle color, float above) =>
        Part("title", [new VerticalGroup { Padding = new Padding(Side + 1, Side + 1, above, 6), ExpandWidth = true }], Part(name, Text(TextPreset.StandardEnlarged, color: color)));

    private static SceneObject FixedRow()
    {
        var title = SectionTitle("fixedRowTitle", DynamicTextColorStyle.Black, above: 18);
        title.Name = "m_FixedRowTitlePanel";
        var grid = Part("m_FixedRowGrid", [new GridGroup(), new FixedGridLayout { mSpacingFactor = 0, mPaddingFactor = 0 }]);
        grid.Rect.Stretch(Side - CardMargin, Side - CardMargin);
        return Part("m_FixedRowPanel", [new VerticalGroup { ExpandWidth = true }],
            title,
            Part("m_FixedRowFullSize", [new LayoutElement()], grid));
    }

    /// <summary>Lies above the lesson path: the category, the language's picture, and the levels.</summary>
    private static SceneObject LessonHeader()
    {
        var names = Part("names", [new VerticalGroup { Alignment = Alignment.MiddleLeft, ExpandWidth = true }],
            Part("categoryLabel", WhiteText(TextPreset.Standard, 400, .8f)),
            Part("m_LessonCategoryTitle", [new TextBox(), .. WhiteText(TextPreset.ExtraLarge, 700)]),
            Part("m_LessonCategoryLanguage", [new TextBox(), .. WhiteText(TextPreset.StandardEnlarged, 600, .85f)]));
        var icon = LessonCategoryIcon();
        var postcard = Postcard("lessonBannerImage");
        var (iconTop, ring) = (IsTall ? 34f : 38f, BrowseIconTemplates.CategoryRing);
        var start = IsRightToLeft ? 1 : 0;
        var away = IsRightToLeft ? -1 : 1;
        icon.At(new Vector2(start, 1), new Vector2(ring), new Vector2(away * Side, -iconTop));
        names.Rect.Stretch();
        (names.Rect.AnchorMin, names.Rect.AnchorMax) = (new Vector2(0, 1), Vector2.One);
        var (near, far) = (Side + ring + 24, IsTall ? Side : Side + LessonBannerWidth + 24);
        (names.Rect.OffsetMin, names.Rect.OffsetMax) = IsRightToLeft
            ? (new Vector2(far, -iconTop - ring), new Vector2(-near, -iconTop))
            : (new Vector2(near, -iconTop - ring), new Vector2(-far, -iconTop));
        PlaceLessonPostcard(postcard.Rect, 1 - start, -away * Side);

        var levels = Part("m_LevelButtonPanel", [new LevelButtonPanel(), new HorizontalGroup { Spacing = 12, Alignment = Alignment.MiddleCenter }],
            LevelButton(1), LevelButton(2), LevelButton(3));
        levels.At(new Vector2(.5f, 1 - LessonPathTemplates.LevelsFromTop), new Vector2(300, LevelButtonSize));
        levels.Rect.Pivot = Middle;
        levels.Rect.Position = Vector2.Zero;
        return Filling("m_LessonCategoryHeaderPanel", [], icon, names, postcard, levels).Hidden();
    }

    /// <summary>Beside the name, or in a tall window in a row of its own.</summary>
    private static void PlaceLessonPostcard(RectTransform postcard, float end, float fromEnd)
    {
        if (!IsTall)
        {
            postcard.Place(new Vector2(end, 1), new Vector2(LessonBannerWidth, LessonBannerWidth / BannerRatio), new Vector2(fromEnd, -26));
            return;
        }
        (postcard.AnchorMin, postcard.AnchorMax, postcard.Pivot) = (new Vector2(0, 1), Vector2.One, new Vector2(.5f, 1));
        (postcard.OffsetMin, postcard.OffsetMax) = (new Vector2(Side, -186), new Vector2(-Side, -186));
        postcard.Object.Components.Add(new AspectFitter { Mode = AspectMode.WidthControlsHeight, Ratio = BannerRatio });
    }

    private static SceneObject LessonCategoryIcon() => Part("m_LessonCategoryIcon", [new CategoryIcon(), new Ring { Thickness = 7, Color = Color.White.WithAlpha(.25f), TakesPointer = false }],
        Filling("m_ProgressFill", [new Ring { Thickness = 7, TakesPointer = false }]),
        Part("m_IconContainer", [new Panel { Corners = Corners.Round, Fill = Color.White.WithAlpha(.16f), TakesPointer = false }],
            Part("m_LineIcons", [new Image { PreserveAspect = true, TakesPointer = false, Kind = ImageKind.Filled, FillMethod = FillMethod.Vertical, FillOrigin = FillOrigin.Bottom }])
                .At(Middle, new Vector2(44 * Look.SymbolMargin))).At(Middle, new Vector2(80)));

    /// <summary>A text on a coloured field.</summary>
    internal static Component[] WhiteText(TextPreset preset, int weight, float strength = 1, DynamicTextAlignment alignment = DynamicTextAlignment.Justified)
    {
        var text = Text(preset, alignment, DynamicTextColorStyle.Unchanged, weight);
        ((Label)text[0]).Color = Color.White.WithAlpha(strength);
        return text;
    }

    private static SceneObject LevelButton(int level)
    {
        var number = level.ToString(System.Globalization.CultureInfo.InvariantCulture);
        return Part($"m_Level{level}Button",
            [new Button(), new HitArea(), new StateTint { PressedScale = .94f }, new LayoutElement { MinWidth = LevelButtonSize, MinHeight = LevelButtonSize }],
            WhiteFocusFrame(10_000),
            Filling("m_Inactive", [new Panel { Corners = Corners.Round, Fill = Color.White.WithAlpha(.16f), BorderWidth = 1.5f, BorderColor = Color.White.WithAlpha(.5f), TakesPointer = false }],
                Filling("number", [.. WhiteText(TextPreset.GamePhrase, 700, alignment: DynamicTextAlignment.Centered)])),
            Filling("m_Active", [new Panel { Corners = Corners.Round, TakesPointer = false }],
                Filling("number", Text(TextPreset.GamePhrase, DynamicTextAlignment.Centered, DynamicTextColorStyle.Tinted))).Hidden()).WithTexts(number);
    }

    private static SceneObject WithTexts(this SceneObject item, string text)
    {
        foreach (var label in item.FindAll<Label>(inactiveToo: true)) label.Text = text;
        return item;
    }

    private static SceneObject ProgressBar() => Part("ProgressBar",
        [
            new LanguageProgressBar(),
            new Panel(),
            new HorizontalGroup { Padding = new Padding(Side, Side, 0, 0), Spacing = 18, Alignment = Alignment.MiddleLeft },
            new LayoutElement { MinHeight = 48, PreferredHeight = 48, FlexibleWidth = 1 },
        ],
        Part("progressLabel", Text(TextPreset.Standard, weight: 600)),
        Part("bar", [new Panel { Corners = Corners.Round, Fill = Look.Track }, new LayoutElement { MinHeight = 12, PreferredHeight = 12, FlexibleWidth = 1 }],
            Filling("m_FillGraphic", [new Panel { Corners = Corners.Round, TakesPointer = false }, new ColourTintElement()])),
        Part("scoreLabel", SoftText()));

    private static Component[] SoftText()
    {
        var text = Text(TextPreset.Standard, color: DynamicTextColorStyle.Unchanged, weight: 600);
        ((Label)text[0]).Color = Look.Soft;
        return text;
    }

    /// <summary>Dims the page, but not the navigation bar, and holds up to six games.</summary>
    private static SceneObject GameLaunch()
    {
        const float width = 716, cellWidth = 215, cellHeight = 199;
        string[] places = ["m_IconOne", "m_IconTwo", "m_IconThree", "m_IconFour", "m_IconFive", "m_IconSix"];
        var columns = IsTall ? 2 : 3;
        return Filling("GameLaunch", [new GameLaunchModalPanel(), new DynamicAnchorOffset { m_Preset = Preset.Navigation_Bar_Height, m_Factor = FrameTemplates.BarFactor, mTopFactor = 1 }],
            Filling("m_BackgroundOverlay", [new Button(), new Panel { Fill = Look.Dim.WithAlpha(1) }]),
            Part("m_ModalContainer",
                [
                    new Panel { Corners = Look.PanelCorners, Shadows = Look.PanelShadows },
                    new VerticalGroup { Padding = new Padding(36, 36, 30, 24), Spacing = 26, ExpandWidth = true },
                    new ContentFitter { Height = ContentFit.Preferred },
                ],
                Part("modalTitle", Text(TextPreset.Large, DynamicTextAlignment.Centered)),
                Part("games", [new GridGroup { CellSize = new Vector2(cellWidth, cellHeight), FixedColumns = columns, Alignment = Alignment.UpperCenter }],
                    [.. places.Select(place => Part(place, []))]),
                Part("m_NavigationMenu", [new VerticalGroup { ExpandWidth = true }], FinishButton()).Hidden(),
                Part("m_DismissButton", [new Button(), new Panel { Corners = Corners.Round, Fill = Look.Input }, new StateTint { PressedScale = .94f }, new LayoutElement { Ignore = true }],
                    FocusFrame("FocusMark", 10_000),
                    Symbol("symbol", "Parts/Close", 24, Look.Ink)).At(Vector2.One, new Vector2(44), new Vector2(-18, -20)),
                Filling("m_LoadingOverlay", [new Panel { Corners = Look.PanelCorners }, new LayoutElement { Ignore = true }],
                    Spinner("spinner", 7).At(Middle, new Vector2(52))))
                .At(Middle, new Vector2(IsTall ? width - cellWidth : width, 0)));

        static SceneObject FinishButton()
        {
            var button = Templates.Create(ButtonTemplates.StandardPath);
            button.Name = "m_FinishButton";
            return button;
        }
    }
}
