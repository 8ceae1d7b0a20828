/*
 * Builds the panels, cards, lists and buttons of the speaking screens and registers a building
 * function for each under its path. Stage gives the three panels their common frame, a body above
 * a footer of fixed height with a button in the corner, and the panels differ in the body and the
 * controls they pass to it. Names of parts such as ImageArea, FooterTwo or marks are those of the
 * [Part] members in PhrasePracticePanel and MarkingButtons, so they have to be changed on both
 * sides. Register has to run before a screen asks for one of the paths.
 */
using System.Numerics;
using static Norvi.app.ui.TemplateParts;
using Preset = Norvi.app.ui.DynamicLayoutIntData.Preset;
using TextPreset = Norvi.app.ui.DynamicTextStyleData.TextStylePreset;

namespace Norvi.app.ui;

/// <summary>The templates of the screens on which the learner speaks.</summary>
public static class PracticeTemplates
{
    /// <summary>The three panels. Each has a wide and a tall form: see <see cref="StagePanel"/>.</summary>
    public const string SelectPanelPath = "DynamicUIPrefabs/ActivityLayout-PhrasePracticeSelect";
    public const string MarkingPanelPath = "DynamicUIPrefabs/ActivityLayout-PhrasePracticeMarking";
    public const string VideoPanelPath = "DynamicUIPrefabs/ActivityLayout-VideoRecall";

    public const string RecordButtonPath = "ActivityUIPrefabs/Game/AudioButton";
    public const string LargeRecordButtonPath = "ActivityUIPrefabs/Game/AudioButton-Large";
    public const string MarkingButtonsPath = "DynamicUIPrefabs/Marking-Buttons";
    public const string VideoBoxPath = "ActivityUIPrefabs/VideoBox";
    public const string ListPath = "ActivityUIPrefabs/PhraseScrollList";

    /// <summary>
    /// Takes effect when the large button is smaller than about 79, since 79 times FooterFactor is
    /// about 113.
    /// </summary>
    private const float LeastFooterHeight = 113;

    /// <summary>Height of the footer, in lengths of its large buttons.</summary>
    private const float FooterFactor = 1.43f;
    /// <summary>
    /// Higher than the least footer because it holds two rows. Padding takes 44 and the upper row
    /// 36, which leaves 125 for the row of buttons.
    /// </summary>
    private const float VideoFooterHeight = 205;
    private const float WideSides = 40;
    private const float TallSides = 28;
    private const float ListWidth = 520;
    private const float MarkSize = 76;

    /// <summary>A picture card grows so much where it has a tall window to itself.</summary>
    private const float TallMagnification = 1.4f;

    private static readonly Vector2 Middle = new(.5f);

    /// <summary>
    /// Worked out at each reading, so it follows the present size of the preset. A button of 100
    /// gives 143; one of 70 gives 100, and the least height of 113 wins.
    /// </summary>
    private static float FooterHeight =>
        Math.Max(LeastFooterHeight, MathF.Round(FooterFactor * DynamicLayoutIntData.GetValue(Preset.CircularIconButton_Large).GetValue()));

    public static void Register()
    {
        // FooterHeight stands inside the function, so it is read when a panel is built and not
        // when it is registered.
        RegisterPanel(SelectPanelPath, isTall => Stage(FooterHeight, isTall ? CardAboveList() : CardBesideList(), ControlsOfList()));
        RegisterPanel(MarkingPanelPath, isTall => Stage(FooterHeight, CardAlone(isTall), Controls()));
        RegisterPanel(VideoPanelPath, isTall => Stage(VideoFooterHeight, CardAlone(isTall), RoundsAboveControls()));
        Templates.Register(RecordButtonPath, () => RecordButton(1.135f));
        Templates.Register(LargeRecordButtonPath, () => RecordButton(1.2f));
        Templates.Register(MarkingButtonsPath, Marks);
        Templates.Register(VideoBoxPath, VideoCard);
        Templates.Register(ListPath, PhraseList);
    }

    private static void RegisterPanel(string path, Func<bool, SceneObject> make)
    {
        // VideoPanelPath, for example, gets two more entries, one ending in -Landscape and one in
        // -Portrait. The plain path that screens ask for holds only a part that names these two,
        // so the suffixes have to be the same in all three registrations.
        var (wide, tall) = ($"{path}-Landscape", $"{path}-Portrait");
        Templates.Register(wide, () => make(false));
        Templates.Register(tall, () => make(true));
        Templates.Register(path, () => Part("Forms", [new DeviceOrientationSpecificPrefab { LandscapePath = wide, PortraitPath = tall }]));
    }

    private static SceneObject Stage(float footerHeight, SceneObject body, SceneObject controls)
    {
        // The body leaves free just the height that the footer takes below. Both come from the
        // same argument, so they neither overlap nor leave a gap.
        body.Rect.Stretch(bottom: footerHeight);
        // Tied to the upper edge of the footer and one unit high, reaching up from that edge. It
        // takes no pointer, so it doesn't catch presses meant for the body.
        var line = Filling("line", [new Panel { Fill = Look.BarLine, TakesPointer = false }]);
        (line.Rect.AnchorMin, line.Rect.OffsetMax) = (new Vector2(0, 1), new Vector2(0, 1));
        // With its upper anchor moved down to the lower edge of the panel, the footer keeps its
        // full width, and its height comes from the offset alone.
        var footer = Filling("footer", [new Panel()], line, controls);
        (footer.Rect.AnchorMax, footer.Rect.OffsetMax) = (new Vector2(1, 0), new Vector2(0, footerHeight));
        // The tint starts at 0, so the wallpaper shows unchanged until SetBackgroundTransparency
        // raises it. That method looks for this very element and does nothing without it.
        return Filling("PracticePanel",
            [new PhrasePracticePanel(), new Panel { TakesPointer = false }, new ColourTintElement { m_Alpha = 0 }],
            body, footer, TopButton());
    }

    /// <summary>
    /// Preferred widths, sides and spacing add up to 1300: 40 + 660 + 40 + 520 + 40. In a wider
    /// window the card, which has the flexible width, takes the rest; in a narrower one both may
    /// shrink, as their least width is 0.
    /// </summary>
    private static SceneObject CardBesideList() => Part("body",
        [new HorizontalGroup { Padding = new Padding(WideSides, WideSides, 28, 28), Spacing = WideSides, ExpandHeight = true }],
        ImageArea(new LayoutElement { MinWidth = 0, PreferredWidth = 660, FlexibleWidth = 1 }),
        Part("ListArea", [new LayoutElement { MinWidth = 0, PreferredWidth = ListWidth }]));

    /// <summary>
    /// Here the list has the flexible height, so it and not the card gains what a window offers
    /// beyond 1000: 28 + 540 + 24 + 380 + 28.
    /// </summary>
    private static SceneObject CardAboveList() => Part("body",
        [new VerticalGroup { Padding = new Padding(TallSides), Spacing = 24, Alignment = Alignment.MiddleCenter }],
        ImageArea(new LayoutElement { MinHeight = 0, PreferredHeight = 540, FlexibleWidth = 1 }),
        Part("ListArea", [new LayoutElement { MinHeight = 0, PreferredHeight = 380, FlexibleHeight = 1, PreferredWidth = 720 }]));

    private static SceneObject CardAlone(bool isTall)
    {
        // The preferred height of 0 with a flexible one makes the card's area ask for nothing and
        // take what is left, whatever its content would like.
        var sides = isTall ? TallSides : WideSides;
        return Part("body", [new VerticalGroup { Padding = new Padding(sides, sides, 20, 20) }],
            ImageArea(
                new LayoutElement { MinHeight = 0, PreferredHeight = 0, FlexibleHeight = 1, FlexibleWidth = 1 },
                isTall ? TallMagnification : 1));
    }

    private static SceneObject ImageArea(LayoutElement size, float magnification = 1) => Part("ImageArea",
        [size, new CardArea { Magnification = magnification }, new VerticalGroup { Alignment = Alignment.MiddleCenter }]);

    /// <summary>
    /// The groups lie from left to right in the reverse of what their names suggest: FooterThree
    /// first, FooterControls last. They are empty here; screens reach them through the members of
    /// PhrasePracticePanel.
    /// </summary>
    private static SceneObject Controls() => Filling("controls", Row(Alignment.MiddleCenter, 32),
        Group("FooterThree"), Divider(64), Group("FooterTwo"), Divider(64), Group("FooterControls"));

    /// <summary>They come to lie where tick and cross have just been pressed.</summary>
    private static SceneObject ControlsOfList() => Filling("guarded", [], Controls(), PressGuard.Create());

    /// <summary>
    /// FooterControls is a low row of its own above the buttons here, not the last group beside
    /// them. It keeps its name, so PhrasePracticePanel finds it as on the other panels. Only two
    /// groups are left for the lower row, and so one divider.
    /// </summary>
    private static SceneObject RoundsAboveControls() => Filling("controls",
        [new VerticalGroup { Padding = new Padding(0, 0, 8, 36), ExpandWidth = true }],
        Part("FooterControls", [new HorizontalGroup { Alignment = Alignment.MiddleCenter }, new LayoutElement { MinHeight = 36, PreferredHeight = 36 }]),
        Part("row", [.. Row(Alignment.LowerCenter, 42), new LayoutElement { FlexibleHeight = 1 }],
            Group("FooterThree", 16), Divider(92), Group("FooterTwo")));

    private static Component[] Row(Alignment alignment, float spacing) =>
        [new HorizontalGroup { Spacing = spacing, Alignment = alignment }, new DividedRow()];

    /// <summary>
    /// Without flexible width a group is only as wide as its content, so the row can align the
    /// groups together instead of spreading them.
    /// </summary>
    private static SceneObject Group(string name, float spacing = 28) =>
        Part(name, [new HorizontalGroup { Spacing = spacing, Alignment = Alignment.MiddleCenter }, new LayoutElement { FlexibleWidth = 0 }]);

    /// <summary>
    /// The least width equals the preferred one, so a crowded row can't squeeze the line away. It
    /// starts hidden, as the groups beside it are still empty.
    /// </summary>
    private static SceneObject Divider(float height) => Part("divider",
        [new Panel { Fill = Look.Line, TakesPointer = false }, new LayoutElement { MinWidth = 2, PreferredWidth = 2, PreferredHeight = height }])
        .Hidden();

    /// <summary>A quiet button in the upper right corner, for what is seldom needed.</summary>
    private static SceneObject TopButton()
    {
        // Used for the frame, the size and the place. The offset from the corner is -28 - 27 = -55
        // both ways, which puts the middle of the button there and leaves 28 free to each edge. It
        // stays hidden until SetTopButtonSprite is given a symbol.
        const float size = 54;
        return Part("TopButton",
            [
                new Button(),
                new AudioEventTrigger { mAudioResource = AudioPlaybackController.ButtonTap },
                new Panel { Corners = Corners.Round, Shadows = Look.CardShadows },
                new StateTint { PressedScale = .94f },
            ],
            FocusFrame("FocusMark", size),
            Part("TopButtonIcon", [Picture(null), new ColourTintElement()]).At(Middle, new Vector2(26 * Look.SymbolMargin)))
            .At(Vector2.One, new Vector2(size), new Vector2(-TallSides - size / 2)).Hidden();
    }

    private static SceneObject RecordButton(float factor) => ButtonTemplates.RoundButton(
        "audioButton", [new AudioButton(), new AudioButtonClickHandler()],
        Preset.CircularIconButton_Large, factor, "recordingIndicator", "UIAtlas/ButtonIcon-Record");

    /// <summary>Where the room is short the picture gives way: the texts are as high as they need to be.</summary>
    private static SceneObject VideoCard()
    {
        // The screen may shrink to nothing, while the texts fit their own height and the group
        // around them leaves that height alone. The button fills the same area as the picture,
        // which takes no pointer, so a press anywhere on it reaches the button. Its pressed scale
        // of 1 keeps it from shrinking.
        return Part("VideoBox",
            [
                new VideoBox(),
                new VideoController(),
                new Panel { Corners = Look.CardCorners, Shadows = Look.CardShadows },
                new VerticalGroup { Padding = new Padding(ImageBox.FrameWidth), ExpandWidth = true },
                new LayoutElement { MinWidth = 0 },
            ],
            Part("screen", [new Panel { Fill = Look.Input, Corners = Look.PictureCorners }, new LayoutElement { MinHeight = 0 }],
                Filling("picture", [new Image { PreserveAspect = true, Corners = Look.PictureCorners, TakesPointer = false }, new AudioSource()]),
                Filling("m_Button", [new Button(), new HitArea(), new StateTint { PressedScale = 1 }], FocusFrame("FocusMark", Look.PictureCorners))),
            Part("below", [new VerticalGroup { ControlHeight = false, ExpandWidth = true }],
                Part("texts",
                    [
                        new VerticalGroup { Padding = new Padding(16, 16, 17, 10), Spacing = 4, ExpandWidth = true },
                        new ContentFitter { Height = ContentFit.Preferred },
                    ],
                    Line("phraseTextBox", Text(TextPreset.Large, DynamicTextAlignment.Centered)),
                    Line("transliterationTextBox", MenuTemplates.Paragraph(TextPreset.StandardEnlarged)),
                    Line("sourceTextBox", CardTemplates.Translation()))));

        // Each line starts hidden, and its text fills the box that carries the TextBox.
        static SceneObject Line(string name, Component[] text) =>
            Part(name, [new TextBox(), new ResponsiveTextElement()], Filling("text", text)).Hidden();
    }

    private static SceneObject PhraseList()
    {
        // The look comes from the common white list; the added component makes it the list of
        // phrases.
        var list = ListTemplates.WhiteList(Look.CardShadows);
        list.Components.Add(new ScrollingPhraseList());
        return list;
    }

    /// <summary>
    /// The label stands outside the part with the CanvasGroup, so MarkingButtons fades the five
    /// marks but not the question above them. The label's text is set by MarkingButtons when it is
    /// created.
    /// </summary>
    private static SceneObject Marks() => Part("markingButtons",
        [new MarkingButtons(), new VerticalGroup { Spacing = 12, Alignment = Alignment.LowerCenter }],
        Part("label", Text(TextPreset.StandardEnlarged, DynamicTextAlignment.Centered, weight: 600)),
        Part("marks", [new CanvasGroup(), new HorizontalGroup { Spacing = 10 }], [.. Enumerable.Range(1, 5).Select(Mark)]));

    /// <summary>
    /// The number, from 1 to 5, names the part, picks the face and is the digit shown. The face
    /// sits 10 above the middle and the digit 21 below it. With a height of 24 the digit's box ends
    /// at -33, which keeps 5 free to the lower edge at -38.
    /// </summary>
    private static SceneObject Mark(int number) => Part($"mark{number}",
        [
            new Button(),
            new Panel { Corners = Look.ControlCorners, Upper = Color.White.Shade(.97f), Lower = Color.White.Shade(.83f) },
            new ColourTintElement(),
            // The whole row fades when it can't be used.
            new StateTint { Disabled = Color.White },
            SquareOf(MarkSize),
        ],
        FocusFrame("FocusMark", Look.ControlCorners),
        Part("face", [Picture($"Parts/Mood-{number}")]).At(Middle, new Vector2(36 * Look.SymbolMargin), new Vector2(0, 10)),
        Part("number", Text(TextPreset.Standard, DynamicTextAlignment.Centered, DynamicTextColorStyle.White, text: $"{number}"))
            .At(Middle, new Vector2(MarkSize, 24), new Vector2(0, -21)));
}
