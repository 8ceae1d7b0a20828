/*
 * Builds the object trees of the buttons out of components and named child parts. Register files a
 * builder for each path with Templates, so it has to run before one of these templates is looked
 * up. The builders share pieces: Face and MenuRow give components, while Caption, Share and
 * BusySpinner give children. Widgets such as DoubleButtonLargeIcon declare [Part] fields with the
 * same names as the parts here, so a name changed on one side must be changed on the other. Round
 * buttons also share one state machine, which fades the part named playing.
 */
using System.Numerics;
using static Norvi.app.ui.TemplateParts;
using Preset = Norvi.app.ui.DynamicLayoutIntData.Preset;
using TextPreset = Norvi.app.ui.DynamicTextStyleData.TextStylePreset;

namespace Norvi.app.ui;

/// <summary>The templates of the buttons.</summary>
public static class ButtonTemplates
{
    public const string StandardPath = "DynamicUIPrefabs/MenuElement-StandardButton";
    public const string OutlinedPath = "DynamicUIPrefabs/MenuElement-StandardButton-Black";
    public const string LargerPath = "DynamicUIPrefabs/MenuElement-LargerStandardButton";
    public const string RowPath = "DynamicUIPrefabs/MenuElement-RowButton";
    public const string DoublePath = "DynamicUIPrefabs/MenuElement-DoubleButton";
    public const string DoubleLargeIconPath = "DynamicUIPrefabs/MenuElement-DoubleButtonLargeIcon";
    public const string DoubleTextPath = "DynamicUIPrefabs/MenuElement-DoubleSmallTextOnlyButton";
    public const string ImagePath = "DynamicUIPrefabs/MenuElement-SquareImageButton";
    public const string CirclePath = "DynamicUIPrefabs/Button-Icon-Circle";
    public const string LargeCirclePath = "DynamicUIPrefabs/Button-Icon-Circle-Large";
    public const string PlayPath = "DynamicUIPrefabs/Button-Icon-PlayButton";

    /// <summary>Height of a button with a text.</summary>
    public const float Height = 54;

    private const float LargerHeight = 64;
    private const float RowHeight = 50;
    private const float SymbolSize = 24;
    /// <summary>
    /// Seconds that a round button's fade takes. The clips made by Playing and the event
    /// StoppedPlaying both use it, so that the event falls on the end of the fade.
    /// </summary>
    private const float FadeTime = .2f;
    private const float Spacing = 12;

    private static readonly Vector2 Middle = new(.5f);

    /// <summary>
    /// Added only to the clip that fades out, at .2 seconds, where that clip's alpha has reached 0.
    /// Handlers thus hear that the playback animation is finished when the playing look is gone,
    /// not when the fade begins.
    /// </summary>
    private static readonly AnimationEvent StoppedPlaying =
        AnimationEvent.On<IPlayBackAnimHandler>(FadeTime, handler => handler.PlayBackAnimFinished());

    /// <summary>Round buttons wait, play a sound, or have just ended it.</summary>
    private static readonly StateMachine RoundButtonStates = new()
    {
        States =
        [
            new AnimationState(IconButton.BUTTON_ANIM_IDLE, Playing(0, 0)) { Hooks = [new ResetAnimation()] },
            new AnimationState(IconButton.BUTTON_ANIM_IN, Playing(0, 1)) { Hooks = [new ResetAnimation()] },
            new AnimationState(IconButton.BUTTON_ANIM_OUT, Playing(1, 0, StoppedPlaying)) { Hooks = [new ResetAnimation()] },
        ],
        Transitions =
        [
            new Transition(IconButton.BUTTON_ANIM_IDLE) { Trigger = IconButton.BUTTON_ANIM_IDLE },
            new Transition(IconButton.BUTTON_ANIM_IN) { Trigger = IconButton.BUTTON_ANIM_IN },
            new Transition(IconButton.BUTTON_ANIM_OUT) { Trigger = IconButton.BUTTON_ANIM_OUT, From = IconButton.BUTTON_ANIM_IN },
        ],
    };

    /// <summary>
    /// Hands over functions, not finished trees, so a tree is built only when its function runs,
    /// and each run makes new objects.
    /// </summary>
    public static void Register()
    {
        Templates.Register(StandardPath, () => StandardButton(isMain: true, Height, TextPreset.StandardEnlarged));
        // Differs from the standard button only in isMain, which makes ButtonFace paint it white
        // with an outline.
        Templates.Register(OutlinedPath, () => StandardButton(isMain: false, Height, TextPreset.StandardEnlarged));
        Templates.Register(LargerPath, () => StandardButton(isMain: true, LargerHeight, TextPreset.GamePhrase));
        Templates.Register(RowPath, RowButton);
        Templates.Register(DoublePath, DoubleButton);
        Templates.Register(DoubleLargeIconPath, DoubleButtonWithPictures);
        Templates.Register(DoubleTextPath, DoubleTextButton);
        Templates.Register(ImagePath, SquareImageButton);
        // The small and the large circle differ only in preset and factor. Their m_Icon starts
        // without a picture, since no symbol is passed.
        Templates.Register(CirclePath, () => SymbolButton(Preset.CircularIconButton_Small, 1, "m_Icon"));
        Templates.Register(LargeCirclePath, () => SymbolButton(Preset.CircularIconButton_Large, 1.135f, "m_Icon"));
        Templates.Register(PlayPath, PlayButton);
    }

    /// <summary>What a button with a text consists of, without the text.</summary>
    internal static Component[] Face(bool isMain, float height = Height) =>
    [
        new Button(),
        new AudioEventTrigger { mAudioResource = AudioPlaybackController.ButtonTap },
        new Panel { Corners = Look.ControlCorners },
        new StateTint(),
        new ButtonFace { IsMain = isMain },
        new LayoutElement { MinHeight = height, PreferredHeight = height, MinWidth = 0, PreferredWidth = 0, FlexibleWidth = 1 },
    ];

    /// <summary>What a row of a menu consists of, whether it is pressed or switched.</summary>
    internal static Component[] MenuRow(Padding padding) =>
    [
        new AudioEventTrigger { mAudioResource = AudioPlaybackController.ButtonTap },
        new Panel { Corners = Look.ControlCorners, Shadows = Look.CardShadows },
        new StateTint { Over = Look.PointedAt, PressedScale = 1 },
        new HorizontalGroup { Padding = padding, Spacing = Spacing, Alignment = Alignment.MiddleLeft },
        new LayoutElement { MinHeight = RowHeight },
    ];

    /// <summary>
    /// The flexible width lets the text take the room that is left in the row, which pushes a tick
    /// after it to the far end.
    /// </summary>
    internal static SceneObject MenuRowText() =>
        Part("m_ButtonText", [.. Text(TextPreset.StandardEnlarged, weight: 600), new TextBox(), new LayoutElement { FlexibleWidth = 1 }]);

    /// <summary>A button's text. What is too long for two lines becomes smaller, and then ends early.</summary>
    internal static SceneObject Caption(string name, TextPreset preset = TextPreset.StandardEnlarged, params Component[] components)
    {
        // Text has to return its Label first, because the casts below fail at run time if another
        // component stands there. The caller's components are added after those of the text.
        var text = Text(preset, DynamicTextAlignment.Centered);
        (((Label)text[0]).AutoSize, ((Label)text[0]).Overflow) = (true, TextOverflow.Ellipsis);
        return Part(name, [.. text, .. components]);
    }

    internal static Component[] LinkText()
    {
        // Relies, like Caption, on the Label coming first. Only AutoSize is set here, so the
        // overflow stays as Text made it.
        var text = Text(TextPreset.Standard, DynamicTextAlignment.Centered, DynamicTextColorStyle.Tinted, weight: 600);
        ((Label)text[0]).AutoSize = true;
        return text;
    }

    /// <summary>A disc in the application's colour, with its symbol.</summary>
    internal static SceneObject Disc(string symbolName, float size, float symbolShare = .48f) => Part("disc",
        [StrongDisc([]), new ColourTintElement()],
        Part(symbolName, [Picture(null)]).At(Middle, new Vector2(size * symbolShare * Look.SymbolMargin)))
        .At(Middle, new Vector2(size));

    /// <summary>
    /// Greys close to white, .97 above and .83 below, give the disc its shading. The callers put a
    /// ColourTintElement beside it, which brings in the application's colour.
    /// </summary>
    private static Panel StrongDisc(IReadOnlyList<Shadow> shadows) =>
        new() { Corners = Corners.Round, Upper = Color.White.Shade(.97f), Lower = Color.White.Shade(.83f), Shadows = shadows };

    private static SceneObject StandardButton(bool isMain, float height, TextPreset preset)
    {
        // The two spacing panels have the same flexible width, so they split the free room evenly
        // and keep symbol, text and tick together in the middle. Symbol, tick and spinner start
        // hidden, so a new button shows its text alone.
        return Part("Button",
            [
                new StandardMenuButton(),
                .. Face(isMain, height),
                new HorizontalGroup { Padding = new Padding(16, 16, 4, 4), Spacing = Spacing, Alignment = Alignment.MiddleCenter },
            ],
            FocusFrame("m_Highlight", Look.ControlCorners),
            Part("m_LeftSpacingPanel", [new LayoutElement { FlexibleWidth = 1 }]),
            Part("m_ButtonIcon", [Picture(null), new SymbolTint(), new AlphaAnimation(), SquareOf(SymbolSize)]).Hidden(),
            Caption("m_ButtonText", preset, new TextBox()),
            Part("m_CheckBox", [Picture("Parts/Tick"), new SymbolTint(), SquareOf(SymbolSize)]).Hidden(),
            Part("m_RightSpacingPanel", [new LayoutElement { FlexibleWidth = 1 }]),
            BusySpinner());
    }

    /// <summary>A white row of a menu: its symbol, its text, and a tick at the end.</summary>
    private static SceneObject RowButton() => Part("Row",
        [new StandardMenuButton(), new Button(), .. MenuRow(new Padding(18, 18, 4, 4))],
        FocusFrame("m_Highlight", Look.ControlCorners),
        Part("m_ButtonIcon", [Picture(null), new SymbolTint(), new AlphaAnimation(), SquareOf(SymbolSize * Look.SymbolMargin)]),
        MenuRowText(),
        Part("m_CheckBox", [Picture("Parts/Tick"), new SymbolTint(), SquareOf(SymbolSize * Look.SymbolMargin)]).Hidden(),
        BusySpinner());

    /// <summary>
    /// A quarter of a ring turns over a faint full one. Ignore keeps the spinner out of the
    /// button's horizontal group, so that showing it does not push the text or symbol aside; At
    /// places it in the middle instead.
    /// </summary>
    private static SceneObject BusySpinner() => Part("m_LoadingSpinner",
        [new Ring { Thickness = 3, Amount = .25f, TakesPointer = false }, new SymbolTint(), new Turning(), new LayoutElement { Ignore = true }],
        Filling("track", [new Ring { Thickness = 3, Tint = Color.White.WithAlpha(.3f), TakesPointer = false }, new SymbolTint()]))
        .At(Middle, new Vector2(SymbolSize)).Hidden();

    /// <summary>
    /// The letter becomes part of the names, so "A" gives m_ButtonA, m_IconA and m_ButtonTextA.
    /// What is passed as ground comes after the focus frame and before the symbol and the text.
    /// </summary>
    private static SceneObject Half(string letter, bool isMain, params SceneObject[] ground) => Part($"m_Button{letter}",
        [.. Face(isMain), new HorizontalGroup { Padding = new Padding(12, 12, 4, 4), Spacing = Spacing, Alignment = Alignment.MiddleCenter }],
        [
            FocusFrame("FocusMark", Look.ControlCorners),
            .. ground,
            Part($"m_Icon{letter}", [Picture(null), new SymbolTint(), SquareOf(SymbolSize)]).Hidden(),
            Caption($"m_ButtonText{letter}", TextPreset.StandardEnlarged, new TextBox()),
        ]);

    /// <summary>
    /// Face asks for a preferred width of 0 and a flexible share of 1, so both halves get the same
    /// width however long their texts are. In a row 300 wide with a spacing of 12, each half is
    /// (300 - 12) / 2 = 144 wide.
    /// </summary>
    private static SceneObject DoubleButton() => Part("Buttons",
        [new DoubleMenuButton(), new HorizontalGroup { Spacing = Spacing, ExpandHeight = true }],
        Half("A", isMain: false), Half("B", isMain: false));

    /// <summary>Two halves of one coloured bar; the chosen one is white.</summary>
    private static SceneObject DoubleButtonWithPictures()
    {
        // The inner corner radius is the outer one less the rim, which keeps the rim equally wide
        // around the bend. The heights depend on each other too: 54 less two rims of 4 leaves 46
        // for a side, and its padding of 2 above and below leaves 42, enough for the disc of 34.
        const float rim = 4, corners = Look.ControlCorners - rim, disc = 34;
        return Part("Buttons",
            [
                new DoubleButtonLargeIcon(),
                new Panel { Upper = Color.White.Shade(.87f), Lower = Color.White.Shade(.78f), Corners = Look.ControlCorners },
                new ColourTintElement(),
                new HorizontalGroup { Padding = new Padding(rim), Spacing = rim, ExpandHeight = true },
                new LayoutElement { MinHeight = Height, PreferredHeight = Height, FlexibleHeight = 0 },
            ],
            Side("A"), Side("B"));

        // The normal tint has an alpha of 0, so the coloured bar shows through a side that is not
        // chosen. The highlight starts with its Panel disabled instead of being hidden, because
        // DoubleButtonLargeIcon switches the Enabled of that graphic. The disc is a second button
        // for the same side but for the pointer only, so that the Tab key does not stop twice at
        // one side.
        static SceneObject Side(string letter) => Part($"m_Button{letter}",
            [
                new Button(),
                new AudioEventTrigger(),
                new Panel { Corners = corners },
                new StateTint
                {
                    Normal = Color.White.WithAlpha(0), Focused = Color.White.WithAlpha(0), Over = Color.White.WithAlpha(.14f), Pressed = Color.White.WithAlpha(.24f),
                },
                new HorizontalGroup { Padding = new Padding(8, 12, 2, 2), Spacing = 10, Alignment = Alignment.MiddleCenter },
                new LayoutElement { MinWidth = 0, PreferredWidth = 0, FlexibleWidth = 1 },
            ],
            Filling($"m_Button{letter}Highlight", [new Panel { Corners = corners, TakesPointer = false, Enabled = false }, new LayoutElement { Ignore = true }]),
            Part($"m_IconButton{letter}", [new CustomButton { IsForPointerOnly = true }, StrongDisc([]), new ColourTintElement(), SquareOf(disc)],
                Share($"m_Image{letter}", .56f, Picture(null))),
            Part($"m_Icon{letter}", [Picture(null), SquareOf(SymbolSize)]).Hidden(),
            Caption($"m_ButtonText{letter}", TextPreset.StandardEnlarged, new TextBox()),
            FocusFrame("FocusMark", corners));
    }

    private static SceneObject DoubleTextButton()
    {
        return Part("Links", [new DoubleSmallTextOnlyButton(), new HorizontalGroup { Spacing = Spacing }], Link("A"), Link("B"));

        // The text part carries no letter, unlike those in Half: each link has a MenuButton of its
        // own, and only the name of the link tells A from B. A preferred width of 0 with equal
        // flexible shares makes both links equally wide.
        static SceneObject Link(string letter) => Part($"m_Button{letter}",
            [
                new MenuButton(),
                new Button(),
                new AudioEventTrigger(),
                new HitArea(),
                new StateTint { PressedScale = 1 },
                new LayoutElement { MinHeight = 36, PreferredHeight = 36, PreferredWidth = 0, FlexibleWidth = 1 },
            ],
            FocusFrame("FocusMark", Look.ControlCorners),
            Filling("m_ButtonText", [.. LinkText(), new TextBox()]));
    }

    /// <summary>
    /// The highlight covers the whole button and starts hidden. Its outline is nested inside it, so
    /// that showing or hiding m_Highlight takes both along.
    /// </summary>
    private static SceneObject SquareImageButton() => Part("Picture",
        [
            new ImageButton(),
            new Button(),
            new AudioEventTrigger(),
            new Panel { Corners = Look.ControlCorners, Shadows = Look.CardShadows },
            new StateTint { Over = Look.PointedAt },
            new LayoutElement { MinHeight = 66, PreferredHeight = 66, MinWidth = 0, PreferredWidth = 0, FlexibleWidth = 1 },
        ],
        FocusFrame("FocusMark", Look.ControlCorners),
        Filling("m_Highlight", [new Panel { Corners = Look.ControlCorners, TakesPointer = false }, new ColourTintElement { m_AddWhite = .84f }],
            Filling("outline", [Outline(Look.FocusWidth, Look.ControlCorners), new ColourTintElement()])).Hidden(),
        Part("m_Icon", [Picture(null, Look.Ink)]).At(Middle, new Vector2(56)));

    /// <summary>
    /// Hands one symbol to both looks of the round button: the part called symbolName while it
    /// waits, and playingIcon while it plays. If symbol is null, both pictures start empty.
    /// </summary>
    private static SceneObject SymbolButton(Preset preset, float factor, string symbolName, string? symbol = null) =>
        RoundButton("RoundButton", [new IconButton(), new PlayButtonAnimationHandler()], preset, factor, symbolName, symbol);

    /// <summary>A badge says that the button plays what its symbol shows: a microphone alone would seem to record.</summary>
    private static SceneObject PlayButton()
    {
        // The anchors set below run from .65 to 1.07 of the button's width and from -.07 to .35 of
        // its height. The badge thus measures .42 of the button both ways and hangs over its
        // corner by .07: on a button 100 wide it is 42 wide and stands out by 7.
        var badge = Filling("badge", [new Panel { Corners = Corners.Round, TakesPointer = false }],
            Inset("ground", 3, [new Panel { Fill = Color.White.Shade(.7f), Corners = Corners.Round, TakesPointer = false }, new ColourTintElement()]),
            Share("mark", .42f, Picture("UIAtlas/SmallIcon-Play")));
        (badge.Rect.AnchorMin, badge.Rect.AnchorMax) = (new Vector2(.65f, -.07f), new Vector2(1.07f, .35f));
        var button = SymbolButton(Preset.CircularIconButton_Large, .98f, "playIcon", "UIAtlas/Speaker");
        button.Children.Add(badge);
        return button;
    }

    /// <summary>While its sound plays, the button is white with a rim, a halo and its symbol in the application's colour.</summary>
    internal static SceneObject RoundButton(string name, Component[] behaviour, Preset preset, float factor, string symbolName, string? symbol)
    {
        // Passed to Inset as a negative margin, so the halo reaches 8 beyond the button on each
        // side.
        const float halo = 8;
        // The part named playing holds the second look of the button, laid over the first, and
        // starts at alpha 0. Its CanvasGroup lets one track fade halo, face, rim and symbol
        // together.
        return Part(name,
            [
                .. behaviour,
                new Button(),
                StrongDisc(Look.ButtonShadows),
                new ColourTintElement(),
                new StateTint { PressedScale = .94f },
                new Animator { Machine = RoundButtonStates },
                new LayoutElement { MinWidth = 60, MinHeight = 60 },
                new DynamicElementSize { m_Preset = preset, m_Factor = factor, m_AdjustWidth = true, m_AdjustHeight = true, m_UpdateMinSize = true },
            ],
            FocusFrame("FocusMark", 10_000),
            Share(symbolName, .48f, Picture(symbol)),
            Filling("playing", [new CanvasGroup { Alpha = 0 }],
                Inset("halo", -halo, [new Panel { Corners = Corners.Round, TakesPointer = false }, new ColourTintElement { m_Alpha = .2f }]),
                Filling("face", [new Panel { Corners = Corners.Round, TakesPointer = false }]),
                Filling("rim", [new Ring { Thickness = 4, TakesPointer = false }, new ColourTintElement()]),
                Share("playingIcon", .44f, Picture(symbol), new ColourTintElement())));
    }

    /// <summary>A part in the middle whose size is a share of its parent's.</summary>
    private static SceneObject Share(string name, float share, params Component[] components)
    {
        var made = Filling(name, components);
        // The part gets share times Look.SymbolMargin of its parent, and the rest is split evenly
        // between the two sides. If that product is .48, the margin is (1 - .48) / 2 = .26, and
        // the anchors run from .26 to .74. As anchors are relative, the part keeps its share when
        // DynamicElementSize changes the button's size.
        var margin = new Vector2((1 - share * Look.SymbolMargin) / 2);
        (made.Rect.AnchorMin, made.Rect.AnchorMax) = (margin, Vector2.One - margin);
        return made;
    }

    /// <summary>
    /// Changes the alpha of the part named playing, so RoundButton must keep that name. The idle
    /// state uses 0 to 0 and stays invisible; the others go from 0 to 1 and from 1 to 0 in .2
    /// seconds. Fading out may begin at 1 because its transition leaves only from the state that
    /// faded in.
    /// </summary>
    private static AnimationClip Playing(float from, float to, params AnimationEvent[] events) => new()
    {
        Tracks = [AnimationTrack.Alpha("playing", new Curve(new CurveKey(0, from), new CurveKey(FadeTime, to)))],
        Events = [.. events],
    };
}
