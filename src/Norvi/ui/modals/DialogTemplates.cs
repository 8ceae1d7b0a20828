/*
 * Builds the object trees of dialogs, game help and progress displays in code, and files their
 * builders under path names. Register is the way in and has to run before a path is asked for.
 * Each builder nests smaller ones: StandardDialog stacks a dimmed ground, a backdrop button and a
 * press guard below a column that holds the box with its pictures, texts, buttons and loading
 * cover. Parts that not every dialog needs start hidden, and the code that fills the dialog
 * switches them on. Object names matter, since components find their parts by them.
 */
using System.Numerics;
using static Norvi.app.ui.ButtonTemplates;
using static Norvi.app.ui.TemplateParts;
using TextPreset = Norvi.app.ui.DynamicTextStyleData.TextStylePreset;

namespace Norvi.app.ui;

/// <summary>The templates of dialogs, of the help before a game, and of what shows progress.</summary>
public static class DialogTemplates
{
    /// <summary>
    /// These paths are keys for Register, not files that are read here. Whoever writes one out
    /// elsewhere has to follow a change.
    /// </summary>
    public const string StandardPath = "DynamicUIPrefabs/ActivityLayout-Modal-Rounded";
    public const string GameHelpPath = "DynamicUIPrefabs/ActivityLayout-Game-Help";
    public const string GameStartIconPath = "DynamicUIPrefabs/Icon-Browser-GameStart";
    public const string DownloadPath = "DynamicUIPrefabs/Download-Progress";
    public const string ConnectionPath = "DynamicUIPrefabs/Connection-Icons";
    public const string PipsPath = "DynamicUIPrefabs/Element-ProgressPips";

    /// <summary>
    /// Besides the padding of the box, this sets the shift of the scroll bar and the caption width
    /// that HasLongCaption reckons with, so the three change together.
    /// </summary>
    private const float DialogPadding = 28;
    private const float PictureSize = 104;
    /// <summary>
    /// Inside a picture of 104 with a ring of 6 there remain 104 - 2 * 6 = 92, so a disc of 80
    /// keeps a gap of 6 on each side.
    /// </summary>
    private const float DiscSize = 80;
    private const float SymbolShare = .58f;
    private const float RingThickness = 6;
    private const float ButtonSpacing = 12;
    private const float CaptionMargin = 10;
    private const float HelpWidth = 520;
    private const float HelpPadding = 48;
    private const float GameIconSize = 154;
    private const float GameRingThickness = 9;
    private const float BarHeight = 14;
    private const float BarMargin = 20;
    private const float SymbolSize = 24;

    private static readonly Vector2 Middle = new(.5f);

    /// <summary>It grows with the learner's text size, so that a line holds about as many words in each.</summary>
    private static float DialogWidth => 393 + 18 * DynamicTextStyleData.GetModifier();

    /// <summary>
    /// Hands over the builders themselves, not finished objects. The key for a single pip belongs
    /// to ProgressPips; the others are the constants above.
    /// </summary>
    public static void Register()
    {
        Templates.Register(StandardPath, StandardDialog);
        Templates.Register(GameHelpPath, GameHelpPage);
        Templates.Register(GameStartIconPath, GameStartIcon);
        Templates.Register(DownloadPath, DownloadBar);
        Templates.Register(ConnectionPath, Connection);
        Templates.Register(ProgressPips.PipPath, Pip);
        // The row starts without pips. They have a template of their own, registered just before.
        Templates.Register(PipsPath, () => Part("Pips", [new ProgressPips(), Row(8)]));
    }

    /// <summary>A ground for a card, in the application's colour and with the pattern of the language.</summary>
    internal static SceneObject Field(Component[] components, params SceneObject[] children) => Filling("field",
        [new Panel { Upper = Color.White.Shade(.98f), Lower = Color.White.Shade(.72f) }, new ColourTintElement(), .. components],
        [Filling("wallpaper", [new FieldWallpaper()]), .. children]);

    /// <summary>The box takes what room it needs. When that is more than there is, its text scrolls and the buttons stay.</summary>
    private static SceneObject StandardDialog() => Filling("Dialog", [new ModalPanel(), new FocusReturn()],
        Filling("m_BackgroundOverlay", [new Panel { Fill = Look.Dim }]),
        Filling("m_OutsideButton", [new BackdropButton(), new HitArea()]),
        PressGuard.Create(),
        Filling("column", [new VerticalGroup { Padding = new Padding(24), Alignment = Alignment.MiddleCenter }],
            Part("m_ModalContainer",
                [
                    new Panel { Corners = Look.PanelCorners, Shadows = Look.PanelShadows },
                    new VerticalGroup { Padding = new Padding(DialogPadding, DialogPadding, 32, DialogPadding), Spacing = 16, ExpandWidth = true },
                    new LayoutElement { MinWidth = 0, PreferredWidth = DialogWidth, FlexibleWidth = 0 },
                ],
                Pictures(),
                Texts(),
                Part("ContentPanel", [new VerticalGroup { Spacing = 8, ExpandWidth = true }]),
                SmallText("m_ButtonsTextSmall"),
                Checkbox(),
                ButtonColumn(
                    ButtonColumn(
                        Part("m_AB_ButtonPanel", [new RowOrColumn(ButtonSpacing, HasLongCaption)], DialogButton("A", isMain: true), DialogButton("B")),
                        DialogButton("C")),
                    DialogButton("D").Hidden()),
                SmallTextButton(),
                SmallText("m_ButtonsTextSmallBottom"),
                CloseButton(),
                Loading())));

    /// <summary>
    /// The ring and the full plate share one place, and both start hidden, so a dialog shows one of
    /// them. Within the ring, iconPlate and photoPlate also overlap and are not hidden here, so one
    /// has to be switched off when the ring is shown. The layout element keeps the height at 104
    /// whichever is chosen.
    /// </summary>
    private static SceneObject Pictures()
    {
        return Part("pictures", [new LayoutElement { MinHeight = PictureSize, PreferredHeight = PictureSize }],
            Centred("m_RingGraphic", [new Ring { Thickness = RingThickness, TakesPointer = false }, new ColourTintElement { m_AddWhite = .65f }],
                Filling("iconPlate", [], Disc("m_RingIconGraphic", DiscSize, SymbolShare)),
                Filling("photoPlate", [],
                    Part("m_RingPhotoGraphic", [new Image { Corners = Corners.Round, TakesPointer = false }]).At(Middle, new Vector2(DiscSize)))),
            Centred("fullPlate", [new Ring { Thickness = RingThickness, TakesPointer = false }, new ColourTintElement { m_AddWhite = .65f }],
                Disc("m_IconNotInRing", DiscSize, SymbolShare)));

        static SceneObject Centred(string name, Component[] components, params SceneObject[] children) =>
            Part(name, components, children).At(Middle, new Vector2(PictureSize)).Hidden();
    }

    private static SceneObject Texts()
    {
        // The cast below relies on Paragraph putting its Label first; another order there would
        // throw when a dialog is built.
        var text = MenuTemplates.Paragraph(TextPreset.StandardEnlarged);
        // A few lines between a title and buttons want more air than a page of them.
        ((Label)text[0]).LineHeight = 1.45f;
        // The bar lies in the margin of the box, and the text stays in its middle.
        var bar = ListTemplates.ScrollBar().Hidden();
        // Without this the vertical group would line the bar up below the text as another row and
        // undo the shift that follows.
        bar.Components.Add(new LayoutElement { Ignore = true });
        // Moves the bar 28 - 6 = 22 sideways, which stays within the padding of 28.
        bar.Rect.Position += new Vector2(DialogPadding - 6, 0);
        return Part("texts",
            [new ScrollView { Movement = ScrollMovement.Clamped, VerticalBar = bar.Get<ScrollBar>() }, new VerticalGroup { ExpandWidth = true }],
            Part("window", [new Clip(), new VerticalGroup { ExpandWidth = true, ControlHeight = false }, new LayoutElement { MinHeight = 32 }],
                Part("Content", [new VerticalGroup { Spacing = 8, ExpandWidth = true }, new ContentFitter { Height = ContentFit.Preferred }],
                    Part("modalTitle", Text(TextPreset.Large, DynamicTextAlignment.Centered)),
                    Part("m_ModalText", [.. text, new TextBox()]).Hidden())),
            bar);
    }

    /// <summary>Whether one of the buttons would have to break or shrink its caption in half of the dialog's width.</summary>
    private static bool HasLongCaption(SceneObject buttons) =>
        buttons.FindAll<Label>().Any(caption => caption.Measure().X > (DialogWidth - ButtonSpacing) / 2 - DialogPadding - 2 * CaptionMargin);

    /// <summary>
    /// StandardDialog nests this: A and B share a panel that can be a row or a column, C comes
    /// below, and D below those. The spacing is the same at both levels, so hidden D aside they
    /// read as one column.
    /// </summary>
    private static SceneObject ButtonColumn(params SceneObject[] buttons) =>
        Part("buttons", [new VerticalGroup { Spacing = ButtonSpacing, ExpandWidth = true }], buttons);

    /// <summary>
    /// The letter makes both names: "A" gives m_ButtonA with the caption buttonAText.
    /// </summary>
    private static SceneObject DialogButton(string letter, bool isMain = false)
    {
        var caption = Caption($"button{letter}Text");
        // HasLongCaption subtracts the same margin twice. For a dialog width of 393, a caption in
        // a half-width button has (393 - 12) / 2 - 28 - 2 * 10 = 142.5 to itself; a wider one
        // counts as long.
        caption.Rect.Stretch(CaptionMargin, CaptionMargin, 4, 4);
        return Part($"m_Button{letter}", Face(isMain), FocusFrame("FocusMark", Look.ControlCorners), caption);
    }

    /// <summary>
    /// Used once above and once below the buttons, with a name for each; both stay hidden until
    /// they are needed.
    /// </summary>
    private static SceneObject SmallText(string name) =>
        Part(name, [new TextBlock(), .. MenuTemplates.Paragraph(TextPreset.Standard), new TextBox()]).Hidden();

    private static SceneObject SmallTextButton() => Part("m_SmallTextButton",
        [new Button(), new HitArea(), new LayoutElement { MinHeight = 32, PreferredHeight = 32 }],
        Filling("smallTextButtonText", LinkText())).Hidden();

    /// <summary>
    /// The toggle and its hit area cover the whole row, so a press on the caption counts like one
    /// on the box, whose panel lets the pointer through.
    /// </summary>
    private static SceneObject Checkbox() => Part("m_Checkbox",
        [new Toggle(), new HitArea(), Row(12), new LayoutElement { MinHeight = 32 }],
        Part("box",
            [
                new Panel { Corners = 7, BorderWidth = Look.OutlineWidth, BorderColor = Look.Off, TakesPointer = false },
                SquareOf(SymbolSize),
            ],
            Filling("Mark", [Picture("Parts/Tick"), new ColourTintElement()])),
        Part("checkboxText", Text(TextPreset.Standard, weight: 600))).Hidden();

    /// <summary>
    /// Ignored by the layout, the button sits in the corner of the box, 8 inwards on both axes,
    /// instead of taking a row. The cross and the back arrow are alternatives, and the cross is the
    /// one shown at first.
    /// </summary>
    private static SceneObject CloseButton() => Part("m_CloseButton",
        [new Button(), new HitArea(), new LayoutElement { Ignore = true }],
        FocusFrame("FocusMark", 10_000),
        Symbol("m_CrossIcon", "Parts/Close", SymbolSize, Look.Soft),
        Symbol("m_BackArrowIcon", "Parts/Back", SymbolSize, Look.Soft).Hidden())
        .At(Vector2.One, new Vector2(44), new Vector2(-8, -8)).Hidden();

    /// <summary>
    /// As the last child it lies over the rest of the box, and ignoring the layout lets it cover
    /// the box instead of adding a row. The ground is not quite opaque, so the contents shimmer
    /// through.
    /// </summary>
    private static SceneObject Loading() => Filling("m_Loading",
        [new Panel { Corners = Look.PanelCorners, Fill = Color.White.WithAlpha(.85f) }, new LayoutElement { Ignore = true }],
        Spinner("spinner", 7).At(Middle, new Vector2(52))).Hidden();

    /// <summary>A coloured page below the navigation bar, with a card in its middle.</summary>
    private static SceneObject GameHelpPage() => Filling("GameHelp", [new MenuPanel()],
        Field(
            [FrameTemplates.BelowBar()],
            Part("m_MenuPanel",
                [
                    new Panel { Corners = Look.CardCorners, Shadows = Look.PanelShadows },
                    new VerticalGroup { Padding = new Padding(HelpPadding, HelpPadding, 40, 36), Spacing = 10, Alignment = Alignment.UpperCenter },
                    new ContentFitter { Height = ContentFit.Preferred },
                    new ShrinkToFit(),
                ])
                .At(Middle, new Vector2(HelpWidth, 0))));

    /// <summary>
    /// The element is 12 taller than the icon, and the box hangs from its top, which leaves that
    /// room below. Both rings have the same thickness, so the progress ring lies exactly on its
    /// track. The button starts out of use.
    /// </summary>
    private static SceneObject GameStartIcon() => Part("GameIcon",
        [new BrowserIconActivity(), new LayoutElement { MinWidth = GameIconSize, MinHeight = GameIconSize + 12 }],
        Part("m_IconBox", [new Ring { Thickness = GameRingThickness, Color = Look.Track, TakesPointer = false }],
            Filling("m_ProgressFillRing", [new Ring { Thickness = GameRingThickness, TakesPointer = false }, new ColourTintElement()]),
            GameDisc(GameIconSize - 2 * (GameRingThickness + 5)),
            Filling("m_Button", [new Button { Interactable = false }]),
            Part("buttonText", Text(TextPreset.StandardEnlarged)).Hidden())
            .At(new Vector2(.5f, 1), new Vector2(GameIconSize)));

    /// <summary>
    /// The disc's size is 154 - 2 * (9 + 5) = 126, which leaves 5 between it and the ring. Disc has
    /// to supply a ColourTintElement, or switching it off fails.
    /// </summary>
    private static SceneObject GameDisc(float size)
    {
        var disc = Disc("m_IconGraphic", size, .56f);
        // A game keeps its own colour.
        disc.Get<ColourTintElement>()!.Enabled = false;
        return disc;
    }

    private static SceneObject DownloadBar()
    {
        var fill = Filling("m_ProgressFill", [new Panel { Corners = Corners.Round, TakesPointer = false }, new ColourTintElement()]);
        // The symbol shows only during a download. As much room at the other end keeps the bar in the middle without it.
        const float gap = 12;
        // The padding on the right is 24 + 12 = 36, just what the symbol and the gap take on the
        // left.
        var row = new HorizontalGroup { Padding = new Padding(0, SymbolSize + gap, 0, 0), Spacing = gap, Alignment = Alignment.MiddleLeft };
        // The least height is 24 + 2 * 20 = 64, enough for the symbol and both margins even while
        // there is no loading text.
        return Part("Download",
            [
                new GameDownloadProgress(),
                new VerticalGroup { Padding = new Padding(0, 0, BarMargin, BarMargin), Spacing = 8, ExpandWidth = true },
                new LayoutElement { FlexibleWidth = 1, MinHeight = SymbolSize + 2 * BarMargin },
            ],
            Part("m_DownloadProgress", [row],
                Part("m_DownloadIcon", [Picture("Parts/Download"), new ColourTintElement(), new AlphaAnimation(), SquareOf(SymbolSize)]),
                Part("bar",
                    [new Panel { Corners = Corners.Round, Fill = Look.Track }, new LayoutElement { MinHeight = BarHeight, FlexibleWidth = 1 }],
                    fill)),
            Part("m_LoadingTextPanel", [new VerticalGroup { ExpandWidth = true }],
                Part("loadingText", MenuTemplates.Paragraph(TextPreset.Standard))));
    }

    /// <summary>
    /// The names are those of the fields in ConnectionIcons, so rename both together. The cellular
    /// sign stays hidden until ShowConnectionIcons has looked at the device.
    /// </summary>
    private static SceneObject Connection()
    {
        return Part("Connection", [new ConnectionIcons(), Row(12)],
            Sign("m_Wifi", "Parts/Wifi"),
            Sign("m_Cellular", "Parts/Cellular").Hidden());

        // The AlphaAnimation is required: ConnectionIcons holds each sign by that component and
        // fades it.
        static SceneObject Sign(string name, string picture) => Part(name,
            [Picture(picture), new ColourTintElement(), new AlphaAnimation(), SquareOf(SymbolSize)]);
    }

    private static HorizontalGroup Row(float spacing) => new() { Spacing = spacing, Alignment = Alignment.MiddleCenter };

    /// <summary>
    /// A fully rounded panel over a square of 12 makes the pip a disc.
    /// </summary>
    private static SceneObject Pip() => Part("Pip", [new ProgressPip { m_OffColour = Look.Off }, SquareOf(12)],
        Filling("m_FillSprite", [new Panel { Corners = Corners.Round, TakesPointer = false }]));
}
