using System.Numerics;
using static Norvi.app.ui.TemplateParts;
using Preset = Norvi.app.ui.DynamicLayoutIntData.Preset;
using TextPreset = Norvi.app.ui.DynamicTextStyleData.TextStylePreset;

namespace Norvi.app.ui;

/// <summary>The template of the root layout.</summary>
public static class FrameTemplates
{
    private const string Logo = "UIAtlas/Norvi-Logo";
    private const float LogoRatio = 276 / 98f;
    private const float BannerRatio = 1920 / 540f;
    private const float PostcardCorners = 15;
    private const float PostcardFrame = 5;

    /// <summary>The least height of a footer, and that of one with small buttons in lengths of theirs.</summary>
    private const float FooterHeight = 84;
    private const float FooterFactor = 1.42f;

    /// <summary>The footer that unfolds has room for large buttons.</summary>
    public const float LargeFooterHeight = 130;

    /// <summary>Height of the navigation bar, in lengths of its preset.</summary>
    private const float BarFactor = 1.2f;

    /// <summary>Side of the square that takes a press on a button of the bar.</summary>
    private const float PressArea = 44;
    private const float BarPadding = 12;
    private const float BarSpacing = 4;

    private static readonly Vector2 Middle = new(.5f);

    public static void Register() => Templates.Register(LayoutManager.CoreLayoutPath, CoreLayout);

    /// <summary>From the ground up: later ones lie above.</summary>
    private static SceneObject CoreLayout() => Filling("CORE_LAYOUT", [new CorePanelLayout()],
        Background(),
        Filling("m_AcitivtyCanvas", [new CanvasGroup()],
            Filling("column", [new VerticalGroup(), BelowBar()],
                Part("m_ActivityArea", [new VerticalGroup { ExpandWidth = true }, new LayoutElement { FlexibleWidth = 1 }]),
                Part("m_ActivityPanel", [new LayoutElement { FlexibleWidth = 1, FlexibleHeight = 1 }]),
                Footer("m_ActivityFooterBarSmall",
                    new DynamicElementSize { m_Preset = Preset.CircularIconButton_Small, m_Factor = FooterFactor, m_AdjustHeight = true }),
                Footer("m_ActivityFooterBarLarge", new AnimateDynamicElementSize { m_HeightMax = LargeFooterHeight })),
            Filling("m_OverlayLayer", [])),
        Filling("m_GameLaunchModalLayer", []),
        Filling("m_HelpOverlay", [new HelpPanel()]),
        ToolBar(),
        LoadingOverlay(),
        Filling("WebViewLayer", []),
        Filling("m_ModalLayer", []),
        Part("versionInfoLabel", Text(TextPreset.Small, DynamicTextAlignment.Opposite)).At(new Vector2(1, 0), new Vector2(400, 24), new Vector2(-8, 0)).Hidden(),
        Filling("m_ScreenErrorLayer", [new Panel(), new PaperTint()],
            Part("logo", [Picture(Logo), new ColourTintElement()]).At(Middle, 96 * new Vector2(LogoRatio, 1))).Hidden());

    /// <summary>Paper, and on it, below the bar, the picture or the pattern of the language.</summary>
    private static SceneObject Background() => Filling("background", [new Panel { TakesPointer = false }, new PaperTint()],
        Filling("m_BackgroundImageController", [new BackgroundImageController(), new Clip(), BelowBar()],
            Pattern().Hidden(),
            Banner()));

    /// <summary>The same ground as the screens have, so that a change of screen does not flash.</summary>
    private static SceneObject LoadingOverlay() => Filling("m_LoadingOverlay", [new LoadingPanel()],
        Filling("mPanelImage", [new Panel { Fill = Color.Clear }]),
        Filling("m_Overlay", [new Panel { TakesPointer = false }, new PaperTint(), new AlphaAnimation()]),
        // Its tiles lie on those of the screens, or both would show while it fades.
        Filling("wallpaper", [BelowBar()], Pattern(rowsAround: 1)),
        Part("m_Logo", [new Glow { Solid = .55f, TakesPointer = false }, new PaperTint(), new AlphaAnimation()],
            Part("logo", [Picture(Logo), new ColourTintElement()]).At(Middle, 176 * new Vector2(LogoRatio, 1), new Vector2(0, 54))).At(Middle, new Vector2(845, 528)),
        Spinner("m_Spinner", 7, new AlphaAnimation()).At(Middle, new Vector2(52), new Vector2(0, -116)),
        Postcard().Hidden());

    private static SceneObject ToolBar()
    {
        var icons = Part("icons", [new HorizontalGroup { Spacing = BarSpacing, Alignment = Alignment.MiddleRight }],
            BarButton("m_DebugPanelButton", "Parts/Bug"),
            BarButton("m_SettingsButton", "Parts/Settings", AudioPlaybackController.ButtonTap));
        // As wide as the buttons on the left may be, so that a centred title that fits clears both.
        icons.At(new Vector2(1, .5f), new Vector2(2 * PressArea + BarSpacing, PressArea), new Vector2(-BarPadding, 0));

        var bar = Filling("ToolBarPanel",
            [new ToolBarPanel(), new Panel(), new DynamicRectSize { m_Preset = Preset.Navigation_Bar_Height, m_Factor = BarFactor, m_AdjustHeight = true }],
            Filling("centerTitle", [new ToolBarTitleHider { icons = icons }],
                Filling("text", Text(TextPreset.StandardEnlarged, DynamicTextAlignment.Centered))),
            Part("m_NorviLogo", [Picture(Logo), new ColourTintElement()]).At(new Vector2(0, .5f), 38 * new Vector2(LogoRatio, 1), new Vector2(24, 0)),
            BarSlot(0, BarButton("m_BackButton", "Parts/Back", AudioPlaybackController.ButtonBack)),
            BarSlot(1, BarButton("m_HomeButton", "Parts/Home", AudioPlaybackController.ButtonTap)),
            icons,
            BarLine());
        (bar.Rect.AnchorMin, bar.Rect.Pivot) = (new Vector2(0, 1), new Vector2(.5f, 1));
        return bar;
    }

    /// <summary>The bar ends in a thin line that lies on what is beneath.</summary>
    private static SceneObject BarLine()
    {
        var line = Part("line", [new Panel { Fill = Look.BarLine, TakesPointer = false }]);
        (line.Rect.AnchorMin, line.Rect.AnchorMax) = (Vector2.Zero, new Vector2(1, 0));
        (line.Rect.OffsetMin, line.Rect.OffsetMax) = (new Vector2(0, -1), Vector2.Zero);
        return line;
    }

    private static SceneObject BarSlot(int place, SceneObject button)
    {
        button.Rect.Stretch();
        return Part("slot", [], button).At(new Vector2(0, .5f), new Vector2(PressArea), new Vector2(BarPadding + place * (PressArea + BarSpacing), 0));
    }

    private static SceneObject BarButton(string name, string picture, string? sound = null)
    {
        var symbol = Symbol("symbol", picture, 24, Look.Ink);
        return Part(name,
            [
                new Button(),
                new Panel { Fill = Color.Clear },
                new StateTint { Target = symbol.Get<Image>(), Over = Color.White.Shade(1.6f), PressedScale = .94f },
                new LayoutElement { PreferredWidth = PressArea, PreferredHeight = PressArea },
                .. sound is null ? (Component[])[] : [new ToolBarClickDownHandler { audioClipName = sound }],
            ],
            symbol);
    }

    private static SceneObject Footer(string name, params Component[] components) => Part(name,
        [
            new VerticalGroup { ExpandWidth = true, ExpandHeight = true },
            new LayoutElement { FlexibleWidth = 1, MinHeight = FooterHeight, PreferredHeight = FooterHeight },
            .. components,
        ]).Hidden();

    private static SceneObject Pattern(int rowsAround = 0) => Part("m_BackgroundPatternTiler",
        [new BackgroundPatternTiler { FirstPattern = LanguagePatternLoader.GetBackgroundPattern(Language.Unknown), RowsAround = rowsAround }]);

    /// <summary>The picture of the language, as wide as the screen, below the bar.</summary>
    private static SceneObject Banner()
    {
        var banner = Part("m_BackgroundImage",
            [new Image { TakesPointer = false }, new AlphaAnimation(), new AspectFitter { Mode = AspectMode.WidthControlsHeight, Ratio = BannerRatio }]);
        (banner.Rect.AnchorMin, banner.Rect.AnchorMax, banner.Rect.Pivot) = (new Vector2(0, 1), Vector2.One, new Vector2(.5f, 1));
        (banner.Rect.OffsetMin, banner.Rect.OffsetMax) = (Vector2.Zero, Vector2.Zero);
        return banner;
    }

    /// <summary>The picture of the language along the lower edge, small enough to leave the spinner free.</summary>
    private static SceneObject Postcard()
    {
        // Around the picture and not on it: while both fade, nothing shines through.
        var frame = Part("frame", [new Panel { Corners = PostcardCorners + PostcardFrame, Fill = Color.Clear, BorderWidth = PostcardFrame, TakesPointer = false }]);
        frame.Rect.Stretch(-PostcardFrame, -PostcardFrame, -PostcardFrame, -PostcardFrame);
        var card = Part("mBackgroundImage",
            [
                new Panel { Corners = PostcardCorners, Fill = Color.Clear, Shadows = Look.CardShadows, TakesPointer = false },
                new Image { Corners = PostcardCorners, TakesPointer = false },
                new AlphaAnimation(),
                new AspectFitter { Mode = AspectMode.HeightControlsWidth, Ratio = BannerRatio },
            ],
            frame);
        (card.Rect.AnchorMin, card.Rect.AnchorMax) = (new Vector2(.5f, .03f), new Vector2(.5f, .2f));
        (card.Rect.OffsetMin, card.Rect.OffsetMax) = (Vector2.Zero, Vector2.Zero);
        return card;
    }

    internal static DynamicAnchorOffset BelowBar() => new() { m_Preset = Preset.Navigation_Bar_Height, m_Factor = BarFactor, mTopFactor = 1 };
}
