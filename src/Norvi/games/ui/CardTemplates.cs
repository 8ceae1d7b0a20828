using System.Numerics;
using static Norvi.app.ui.TemplateParts;
using TextPreset = Norvi.app.ui.DynamicTextStyleData.TextStylePreset;

namespace Norvi.app.ui;

/// <summary>The templates of the picture card and of the table that the cards lie on.</summary>
public static class CardTemplates
{
    public const string GamePanelPath = "ActivityUIPrefabs/Game/GamePanel";
    public const string GridPath = "ActivityUIPrefabs/Game/ImageBoxPanel";
    public const string SpeakingTablePath = "ActivityUIPrefabs/Game/SpeakingTable";

    private const float BackAlpha = .26f;

    /// <summary>Room between the cards and what stands below them.</summary>
    private const float Spacing = 22;

    /// <summary>A mark's size, and how far its middle lies from the card's corner: shares of the card.</summary>
    private const float BadgeSize = .22f;
    private const float BadgeInset = .063f;

    public static void Register()
    {
        Templates.Register(ImageBoxPanel.CardPath, Card);
        Templates.Register(GamePanelPath, () => Filling("GamePanel", [new GamePanel()],
            Filling("ActivityArea",
                [new GameAreaPadding(), new VerticalGroup { Spacing = Spacing, Alignment = Alignment.MiddleCenter }])));
        Templates.Register(GridPath, () => Part("ImageBoxPanel",
            [new ImageBoxPanel(), new GridGroup { Alignment = Alignment.MiddleCenter, CentresLastLine = true }, new LayoutElement()],
            Pack()));
        Templates.Register(SpeakingTablePath, SpeakingTable);
    }

    /// <summary>Lies beneath a card, and keeps its place in sight while the card is away.</summary>
    internal static SceneObject EmptyPlace() => Inset("emptyPlace", 2,
        [new Panel { Corners = Look.CardCorners, TakesPointer = false }, new ColourTintElement { m_AddWhite = .78f }]);

    private static SceneObject SpeakingTable()
    {
        const float rowHeight = 170;
        return Filling("SpeakingTable",
            [
                new SpeakingTable(),
                new LayoutElement { Ignore = true },
                new VerticalGroup { Padding = new Padding(0, 0, 20, 4), ExpandWidth = true },
            ],
            Part("AnswerArea", [new CardArea { Magnification = 1.4f }, Centred(), new LayoutElement { MinHeight = 0, PreferredHeight = 0, FlexibleHeight = 1 }]),
            Part("CardRow", [Centred(), new LayoutElement { MinHeight = rowHeight, PreferredHeight = rowHeight, FlexibleHeight = 0 }]));

        static VerticalGroup Centred() => new() { Alignment = Alignment.MiddleCenter };
    }

    /// <summary>The phrase in the learner's language. It follows the colour, which changes after the screen is built, when the game begins.</summary>
    internal static Component[] Translation() =>
        [.. Text(TextPreset.StandardEnlarged, DynamicTextAlignment.Centered, DynamicTextColorStyle.Unchanged), new ColourTintElement()];

    private static SceneObject Card() => Part("ImageBox",
        [new ImageBox(), new ImageBoxAnimationHandler(), new Animator { Machine = CardMotions.Cards }, new LayoutElement()],
        Part("m_AnimationCurve", [new Animator { Machine = CardMotions.Flight }]),
        Filling("m_CardParent", [new CanvasGroup(), new ClipPlayer { Clip = CardMotions.Wrong }],
            Filling("m_Button",
                [
                    new Button(),
                    new Panel { Corners = Look.CardCorners, Shadows = Look.CardShadows },
                    // A card that can't be picked now looks like the others, or the pictures would fade in and out.
                    new StateTint { Disabled = Color.White, Raise = 3 },
                    new VerticalGroup { Padding = new Padding(ImageBox.FrameWidth), ExpandWidth = true },
                ],
                FocusFrame("FocusMark", Look.CardCorners),
                Speaking(),
                Face(),
                Texts("m_PhraseParent", "mTextPanel", "m_PhraseTextBox", 14, Text(TextPreset.Large, DynamicTextAlignment.Centered)),
                Texts("m_TransliterationParent", "m_TransliterationTextPanel", "m_TransliaterationTextBox", 0,
                    MenuTemplates.Paragraph(TextPreset.StandardEnlarged)),
                Texts("m_SourceParent", "m_SourceTextPanel", "m_SourceTextBox", 2, Translation()),
                Mark("m_CorretTick", NorviColorPallette.Green, "UIElements/Tick"),
                Mark("m_ErrorCross", NorviColorPallette.Red, "UIElements/Cross"),
                Recorded())));

    /// <summary>The picture, cut to the room there is; where it is missing, an empty face.</summary>
    private static SceneObject Face() => Part("m_ImagePanel",
        [
            new Panel { Fill = Look.Input, Corners = Look.PictureCorners },
            new Clip { Corners = Look.PictureCorners },
            new LayoutElement { FlexibleHeight = 1 },
        ],
        Filling("m_RawPhraseImage", [new Image { TakesPointer = false }, new AspectFitter { Mode = AspectMode.EnvelopeParent }]),
        Back("m_ImageBack").Hidden());

    /// <summary>A card face down: the language's pattern on the application's colour.</summary>
    private static SceneObject Back(string name)
    {
        var (upper, lower) = (Color.White.Shade(.97f), Color.White.Shade(.83f));
        var pattern = Color.White.WithAlpha(BackAlpha);
        return Filling(name,
            [new Panel { Upper = upper, Lower = lower, Corners = Look.PictureCorners, TakesPointer = false }, new ColourTintElement()],
            Filling("tile", [new Image { Color = pattern, Corners = Look.PictureCorners, TakesPointer = false }]));
    }

    private static SceneObject Speaking()
    {
        const float halo = 8, rim = 5;
        return Over("speaking", [new CanvasGroup { Alpha = 0 }],
            Inset("halo", -halo, [Outline(halo, Look.CardCorners + halo), new ColourTintElement { m_Alpha = .22f }]),
            Filling("rim", [Outline(rim, Look.CardCorners), new ColourTintElement()]));
    }

    private static SceneObject Texts(string holder, string panel, string box, float above, Component[] text) =>
        Part(holder, [new VerticalGroup { ExpandWidth = true }],
            Part(panel, [new VerticalGroup { Padding = new Padding(8, 8, above, 6), ExpandWidth = true }],
                Part(box, [.. text, new TextBox()]))).Hidden();

    /// <summary>The frame takes the colour, and a badge says the same to those who don't see it.</summary>
    private static SceneObject Mark(string name, Color color, string symbol)
    {
        var frame = Outline(ImageBox.FrameWidth, Look.CardCorners);
        frame.Color = color;
        return Over(name, [new ClipPlayer { Clip = CardMotions.Badge, PlaysAtOnce = true }],
            Filling("frame", [frame]),
            Badge(symbol, new Panel { Fill = color, Corners = Corners.Round, BorderWidth = 4, TakesPointer = false })).Hidden();
    }

    private static SceneObject Recorded()
    {
        var badge = Badge("UIAtlas/ButtonIcon-Record", new Panel { Corners = Corners.Round, TakesPointer = false }, new ColourTintElement());
        return Over("m_ImageRecorded", [new ClipPlayer { Clip = CardMotions.Badge, PlaysAtOnce = true }], badge).Hidden();
    }

    private static SceneObject Badge(string symbol, params Component[] face)
    {
        var picture = Filling("symbol", [Picture(symbol)]);
        (picture.Rect.AnchorMin, picture.Rect.AnchorMax) = (new Vector2(.2f), new Vector2(.8f));
        var badge = Filling("badge", [], Filling("disc", [.. face, new AspectFitter { Mode = AspectMode.FitInParent }], picture));
        const float middle = 1 - BadgeInset;
        (badge.Rect.AnchorMin, badge.Rect.AnchorMax) = (new Vector2(middle - BadgeSize / 2), new Vector2(middle + BadgeSize / 2));
        return badge;
    }

    /// <summary>Lies over the card, without a place in its column.</summary>
    private static SceneObject Over(string name, Component[] components, params SceneObject[] children) =>
        Filling(name, [new LayoutElement { Ignore = true }, .. components], children);

    /// <summary>What is shuffled while the cards are hidden. Cards that turn have no shadows: each frame would need new ones.</summary>
    private static SceneObject Pack()
    {
        return Part("animator",
            [
                new ShuffleAnimator(),
                new CanvasGroup { Alpha = 0, TakesInput = false },
                new Animator { Machine = CardMotions.Shuffle },
                new LayoutElement { Ignore = true },
            ],
            FaceDown("left", []), FaceDown("right", []), FaceDown("middle", Look.CardShadows));

        static SceneObject FaceDown(string name, IReadOnlyList<Shadow> shadows) =>
            Filling(name, [new Panel { Corners = Look.CardCorners, Shadows = shadows, TakesPointer = false }],
                Inset("frame", ImageBox.FrameWidth, [], Back("back")));
    }
}
