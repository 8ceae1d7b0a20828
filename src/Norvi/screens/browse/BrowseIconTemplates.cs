/*
 * Builds the icons of the home screen as trees of scene objects, and registers each builder under
 * a path. Register has to run before an icon is asked for by its path, as BrowseIconUtility does
 * when it fills its pools. Languages, topics and the download button share the white frame from
 * Card, and a category builds a similar one itself. Games and the topics on the lesson path are
 * bare rings with a name below. Small helpers supply the marks that the larger templates have in
 * common.
 */
using System.Numerics;
using static Norvi.app.ui.TemplateParts;
using TextPreset = Norvi.app.ui.DynamicTextStyleData.TextStylePreset;

namespace Norvi.app.activities.browse;

/// <summary>The templates of the home screen's icons.</summary>
public static class BrowseIconTemplates
{
    /// <summary>
    /// These paths are keys: Register files a builder under each, and BrowseIconUtility asks for
    /// its language, topic and game icons by the same constants. Both sides have to go on using
    /// them.
    /// </summary>
    public const string LanguagePath = "DynamicUIPrefabs/Icon-Browser-Language";
    public const string TopicPath = "DynamicUIPrefabs/Icon-Browser-Topic";
    public const string VideoTopicPath = "DynamicUIPrefabs/Icon-Browser-VideoTopic";
    public const string PathTopicPath = "DynamicUIPrefabs/Topic-Icon-Path";
    public const string PathVideoTopicPath = "DynamicUIPrefabs/Topic-Icon-Path-Video";
    public const string GamePath = "DynamicUIPrefabs/Icon-Browser-Activity";
    public const string CategoryPath = "DynamicUIPrefabs/Icon-Browser-Category";
    public const string DownloadPath = "DynamicUIPrefabs/Icon-Browser-Download-Topics";

    /// <summary>Diameter of the ring on a category's card.</summary>
    internal const float CategoryRing = 108;

    /// <summary>
    /// Takes the place of CategoryRing when BrowseTemplates.IsTall. That is read each time Category
    /// builds an icon, not when it is registered.
    /// </summary>
    private const float CategoryRingWhenTall = 140;

    /// <summary>Diameter of a topic's ring on the path.</summary>
    internal const float PathRing = 154;

    /// <summary>
    /// Used twice on the path: as the height of a name, and as the distance by which it hangs below
    /// its ring.
    /// </summary>
    internal const float PathTextHeight = 46;

    /// <summary>
    /// This is the outer measure. The ring's thickness and a gap are taken off it to get the disc
    /// inside.
    /// </summary>
    private const float GameRing = 134;
    private const float GameRingThickness = 8;
    /// <summary>
    /// The green of the filled tick has this size, with the white rim added around it. The outline
    /// tick has its rim within it.
    /// </summary>
    private const float BadgeSize = 30;
    private const float BadgeRim = 3;
    private const float KeptMarkSize = 20;
    private const float KeptMarkInset = 16;

    /// <summary>The flags' sprites have a margin.</summary>
    private const float FlagMargin = 256 / 240f;

    private static readonly Vector2 Middle = new(.5f);

    /// <summary>The lower right of a ring.</summary>
    private static readonly Vector2 OnRing = new(.867f, .133f);

    public static void Register()
    {
        // The builders are passed as functions, so nothing is built before somebody asks for the
        // path. FlagMargin is 256 / 240, about 1.07, and only the language card sets it.
        Templates.Register(LanguagePath, () => Card([new BrowserIconLanguage(), new IconCard { PictureMargin = FlagMargin }],
            Photo("m_PhotoGraphic"), Tick()));
        Templates.Register(TopicPath, Topic);
        // Videos have the same template as other topics, but a path of their own, because
        // BrowseIconUtility keeps them in a separate pool.
        Templates.Register(VideoTopicPath, Topic);
        Templates.Register(PathTopicPath, TopicOnPath);
        Templates.Register(PathVideoTopicPath, TopicOnPath);
        Templates.Register(GamePath, Game);
        Templates.Register(DownloadPath, Download);
        Templates.Register(CategoryPath, Category);
        // This path belongs to the score templates. The icon has no IconCard to arrange it: it
        // fills its parent and takes its size from there, with the picture inset by 15 on each
        // side.
        Templates.Register(ScoreTemplates.CategoryIconPath, CategoryInRecap);
    }

    /// <summary>The name of an icon: up to two lines, smaller when that is not enough.</summary>
    internal static SceneObject Caption(string name, DynamicTextColorStyle color = DynamicTextColorStyle.Black)
    {
        // The next line needs a Label as the first component that Text returns, and the cast
        // throws if it is anything else. A name shrinks first, and ends in an ellipsis only if it
        // still does not fit.
        var text = Text(TextPreset.StandardEnlarged, DynamicTextAlignment.Centered, color, weight: 600);
        (((Label)text[0]).AutoSize, ((Label)text[0]).Overflow) = (true, TextOverflow.Ellipsis);
        return Part(name, text);
    }

    /// <summary>A white card with a ring, and in it a picture. <see cref="IconCard"/> arranges them.</summary>
    private static SceneObject Card(Component[] components, SceneObject photo, params SceneObject[] marks)
    {
        // The photo and the marks share the parent "picture", so the place of a tick is a fraction
        // of the picture and not of the whole card. The rings and the photo don't take the
        // pointer, so that a press on them reaches the button.
        return Part("Icon", components,
            Part("m_Button",
                [new Button(), new Panel { Corners = Look.CardCorners, Shadows = Look.CardShadows }, new StateTint()],
                [
                    FocusFrame("FocusMark", Look.CardCorners),
                    Part("m_IconBox", [new Ring { Color = Look.Track, TakesPointer = false }],
                    [
                        Filling("m_ProgressFillRing", [new Ring { TakesPointer = false }, new ColourTintElement()]),
                        Part("picture", [], photo),
                        .. marks,
                    ]),
                    Caption("buttonText"),
                    KeptMark(),
                ]));
    }

    private static SceneObject Topic()
    {
        // Both pictures lie in the same place, with only the photo showing at first.
        // AddTopicButton decides later, with SetIcon for a quiz and SetPhoto for any other topic.
        var pictures = Filling("pictures", [], Photo("m_PhotoGraphic"), Photo("m_IconGraphic").Hidden());
        return Card([new BrowserIconTopic(), new IconCard()], pictures, Tick(), OutlineTick());
    }

    /// <summary>
    /// The disc's tint is mixed with much white and the symbol's is not, so the symbol stands out
    /// from a pale ground of its own colour.
    /// </summary>
    private static SceneObject Download() => Card([new BrowserIcon(), new IconCard()],
        Filling("disc", [BrowseTemplates.Disc(Color.White), new ColourTintElement { m_AddWhite = .85f }],
            Part("symbol", [Picture("Parts/Download"), new ColourTintElement()]).At(Middle, new Vector2(40 * Look.SymbolMargin))));

    /// <summary>
    /// Round corners make a circle of the picture, to fit inside the ring.
    /// </summary>
    private static SceneObject Photo(string name) => Filling(name, [new Image { Corners = Corners.Round, TakesPointer = false }]);

    /// <summary>
    /// The mark measures 30 + 2 * 3 = 36, so the rim does not eat into the green. OnRing lies .367
    /// from the middle on both axes, about .52 of the diameter away. That puts the middle of the
    /// tick just outside the edge, whatever the size of the picture.
    /// </summary>
    private static SceneObject Tick() => Part("m_TickGraphic",
        [new Panel { Corners = Corners.Round, Fill = NorviColorPallette.Green, BorderWidth = BadgeRim, TakesPointer = false }],
        Symbol("tick", "UIElements/Tick", 18, Color.White)).At(OnRing, new Vector2(BadgeSize + 2 * BadgeRim)).Centred().Hidden();

    /// <summary>
    /// Lies on the same point as the filled tick, so the two would cover each other if both were
    /// shown. Both start hidden.
    /// </summary>
    private static SceneObject OutlineTick() => Part("m_OutlineTickGraphic",
        [new Panel { Corners = Corners.Round, BorderWidth = BadgeRim, BorderColor = NorviColorPallette.Green, TakesPointer = false }],
        Symbol("tick", "UIElements/Tick", 16, NorviColorPallette.Green.Shade(.7f))).At(OnRing, new Vector2(BadgeSize)).Centred().Hidden();

    /// <summary>Puts the object's middle, and not the corner that is nearest, on its anchor.</summary>
    private static SceneObject Centred(this SceneObject item)
    {
        // Without this a tick 36 wide would lie 18 off its point on both axes. The position is set
        // to zero as well, so an offset given to At before this call is lost.
        item.Rect.Pivot = Middle;
        item.Rect.Position = Vector2.Zero;
        return item;
    }

    /// <summary>
    /// Anchored to the upper right corner of the card. The negative offset moves it 16 inwards on
    /// both axes.
    /// </summary>
    private static SceneObject KeptMark() => Part("m_DownloadIcon", [Picture("Parts/Kept", Color.FromHex("#A8ADBA"))])
        .At(Vector2.One, new Vector2(KeptMarkSize * Look.SymbolMargin), new Vector2(-KeptMarkInset)).Hidden();

    private static SceneObject TopicOnPath()
    {
        const float thickness = 8, gap = 4.5f, frame = 6;
        // From outside to inside: the ring of 154 loses 8 of thickness and 4.5 of gap on each
        // side, which leaves a white disc of 129. The pictures measure 129 - 12 + 1 = 118, so a
        // white edge of 5.5 stays visible around them.
        const float inner = PathRing - 2 * (thickness + gap);
        // The smallest height counts the ring alone. The name hangs below the object's lower edge,
        // so whoever lays out the path must leave PathTextHeight free beneath each icon.
        return Part("Icon", [new BrowserIconTopicPath(), new LayoutElement { MinWidth = PathRing + 8, MinHeight = PathRing }],
            Part("m_Button", [new Button(), new HitArea(), new StateTint { PressedScale = .94f }],
                BrowseTemplates.WhiteFocusFrame(10_000),
                Filling("m_IconBox", [],
                    Filling("m_IconRing", [new Ring { Thickness = thickness, TakesPointer = false }]),
                    Filling("m_ProgressFillRing", [new Ring { Thickness = thickness, TakesPointer = false }]),
                    Part("m_ColourTintElements", [BrowseTemplates.Disc(Color.White)]).At(Middle, new Vector2(inner)),
                    Part("pictures", [], Photo("m_PhotoGraphic"), Photo("m_IconGraphic").Hidden())
                        .At(Middle, new Vector2(inner - 2 * frame + 1)),
                    Tick(),
                    OutlineTick())).At(Middle, new Vector2(PathRing)),
            Caption("buttonText", DynamicTextColorStyle.White)
                .At(new Vector2(.5f, 0), new Vector2(PathRing + 20, PathTextHeight), new Vector2(0, -PathTextHeight)));
    }

    private static SceneObject Game()
    {
        // 134 - 2 * (8 + 5) = 108: the disc keeps a gap of 5 to the inner edge of the ring.
        var disc = ButtonTemplates.Disc("m_IconGraphic", GameRing - 2 * (GameRingThickness + 5), .46f);
        // A game keeps its own colour.
        disc.Get<ColourTintElement>()!.Enabled = false;
        // Room for two lines in the learner's text size; the first lines of neighbours stand level.
        var room = new Vector2(GameRing + 64, 54 + 3 * DynamicTextStyleData.GetModifier());
        // Hung from the upper edge, 134 + 11 = 145 down, so a larger text size makes the name grow
        // downwards and not into the ring. Its width of 198 reaches 32 beyond the ring on each
        // side.
        var name = Caption("buttonText").At(new Vector2(.5f, 1), room, new Vector2(0, -GameRing - 11));
        name.Get<DynamicTextStyleTMP>()!.VerticalAlignment = DynamicTextVerticalAlignment.Top;
        return Filling("Icon", [new BrowserIconActivity()],
            Part("m_Button", [new Button(), new HitArea(), new StateTint { PressedScale = .94f }],
                FocusFrame("FocusMark", 10_000),
                Filling("m_IconBox", [new Ring { Thickness = GameRingThickness, Color = Look.Track, TakesPointer = false }],
                    Filling("m_ProgressFillRing",
                        [new Ring { Thickness = GameRingThickness, TakesPointer = false }, new ColourTintElement()]),
                    disc)).At(new Vector2(.5f, 1), new Vector2(GameRing)),
            name);
    }

    /// <summary>
    /// Card does not fit here: the parts have other names, there is no kept mark, and the picture
    /// lies in a tinted disc. CategoryPicture sets no sprite, so one has to be supplied after the
    /// icon is built.
    /// </summary>
    private static SceneObject Category() => Part("Icon",
        [new CategoryIcon(), new IconCard { RingSize = BrowseTemplates.IsTall ? CategoryRingWhenTall : CategoryRing }],
        Part("m_Button",
            [new Button(), new Panel { Corners = Look.CardCorners, Shadows = Look.CardShadows }, new StateTint()],
            FocusFrame("FocusMark", Look.CardCorners),
            Part("m_IconBox", [new Ring { Color = Look.Track, TakesPointer = false }],
                Filling("m_ProgressFill", [new Ring { TakesPointer = false }, new ColourTintElement()]),
                Part("picture", [],
                    Filling("m_IconContainer", [BrowseTemplates.Disc(Color.White), new ColourTintElement { m_AddWhite = .85f }],
                        Part("m_LineIcons", [CategoryPicture(), new ColourTintElement()])
                            .At(Middle, new Vector2(40 * Look.SymbolMargin))))),
            Caption("textLabel")));

    /// <summary>The ring and its picture alone, for the end of a game.</summary>
    private static SceneObject CategoryInRecap() => Filling("Icon", [new CategoryIcon(), new Ring { Thickness = 9, Color = Look.Track, TakesPointer = false }],
        Filling("m_ProgressFill", [new Ring { Thickness = 9, TakesPointer = false }, new ColourTintElement()]),
        Inset("m_IconContainer", 15, [BrowseTemplates.Disc(Color.White), new ColourTintElement { m_AddWhite = .85f }],
            Part("m_LineIcons", [CategoryPicture(), new ColourTintElement()]).At(Middle, new Vector2(44 * Look.SymbolMargin))));

    /// <summary>It is drawn from below while the icon appears.</summary>
    internal static Image CategoryPicture() => new()
    {
        Kind = ImageKind.Filled,
        FillMethod = FillMethod.Vertical,
        FillOrigin = FillOrigin.Bottom,
        PreserveAspect = true,
        TakesPointer = false,
    };
}
