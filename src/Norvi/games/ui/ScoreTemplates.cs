/*
 * Builds the object trees of the score screen in code and registers a factory for each under its
 * prefab path. Register has to run before a widget is created from one of these paths. The card
 * holds a slider whose slides go into m_SlideParent, and the dial and the recap are separate
 * templates. Small helpers make the arcs, rings, ticks and lines, which start empty or hidden
 * where a component is to fill or show them later.
 */
using System.Numerics;
using static Norvi.app.ui.TemplateParts;
using TextPreset = Norvi.app.ui.DynamicTextStyleData.TextStylePreset;

namespace Norvi.app.ui;

/// <summary>The templates that the score screen is made of: its card, the dial and the recap.</summary>
public static class ScoreTemplates
{
    public const string PanelPath = "DynamicUIPrefabs/ActivityLayout-Score";
    public const string DialPath = "DynamicUIPrefabs/Element-GameEndScore-White";
    public const string RecapPath = "DynamicUIPrefabs/MenuElement-Slide-GameEnd-Progress";

    /// <summary>The home screen, which has the categories, makes it.</summary>
    public const string CategoryIconPath = "DynamicUIPrefabs/Icon-Recap-Category";

    /// <summary>
    /// Width less the padding on both sides, 560 - 2 * 40 = 480, is what the slides have, and the
    /// rule in the recap is drawn that long.
    /// </summary>
    private const float CardWidth = 560;
    private const float CardPadding = 40;

    private const float DialSize = 340;
    /// <summary>
    /// Lower than the dial is wide, since the circle is open at the bottom: 340 * .86 = 292.4, so
    /// the last 47.6 of the square takes no room in the layout.
    /// </summary>
    private const float DialHeight = DialSize * .86f;
    /// <summary>
    /// The outer ring is 30 thick, which leaves 340 - 60 = 280 inside it, so this ring keeps a gap
    /// of 12 all round.
    /// </summary>
    private const float BestDialSize = 256;

    /// <summary>Where the dial begins: half of what is missing of the circle, to the left of its lowest point.</summary>
    private const float DialStart = -180 * PercentageFillIcon.m_DialAngle;

    private const float TopicRing = 210;
    private const float LanguageRing = 118;

    private static readonly Vector2 Middle = new(.5f);

    /// <summary>
    /// Hands over the methods themselves, not finished objects. CategoryIconPath is not registered
    /// here although the recap uses it, so its template has to come from elsewhere.
    /// </summary>
    public static void Register()
    {
        Templates.Register(PanelPath, ScorePanel);
        Templates.Register(DialPath, Dial);
        Templates.Register(RecapPath, Recap);
    }

    /// <summary>
    /// The effects come before the slider among the children, which puts them behind the card, and
    /// both lie in "shaken" so that they move together. The name "ScoreSlider" is that of the
    /// [Part] property in the ScorePanel component, so the two must change together. The slider's
    /// height is given as 0 because the ContentFitter sets it from the slides.
    /// </summary>
    private static SceneObject ScorePanel() => Filling("ScorePanel", [new ScorePanel()],
        Filling("shaken", [new CameraShakeEffects()],
            Effects(),
            Part("ScoreSlider",
                [
                    new Slider(),
                    new Panel { Corners = Look.PanelCorners, Shadows = Look.CardShadows },
                    new VerticalGroup { Padding = new Padding(CardPadding, CardPadding, 36, 36), ExpandWidth = true },
                    new ContentFitter { Height = ContentFit.Preferred },
                    new ShrinkToFit(),
                ],
                Part("m_SlideParent", [new VerticalGroup { ExpandWidth = true }]))
                .At(Middle, new Vector2(CardWidth, 0))));

    /// <summary>Behind the card.</summary>
    private static SceneObject Effects() => Filling("effects", [new ParticleSystemManager()],
        Filling("m_FireworksShort", [new Particles()]),
        Filling("m_FireworksLong", [new Particles()]),
        Filling("m_Confetti", [new Particles()]),
        Part("m_Rocketsound", [WidgetSounds.Source("Effect-Rocket")]),
        Part("m_Confettisound", [WidgetSounds.Source("Effect-ConfettiPop")]),
        Part("m_FireworkExplosion", [WidgetSounds.Source("Effect-Explosion")]),
        Part("m_FireworkCrackle", [WidgetSounds.Source("Effect-Crackle")]));

    /// <summary>
    /// The square of the dial hangs from the top of its lower layout element, so its middle is 170
    /// below the top. The points label, 108 further down and 26 high, spans 265 to 291 and just
    /// fits into the 292.4. Each background arc comes before its fill, so the fill is drawn over
    /// it.
    /// </summary>
    private static SceneObject Dial()
    {
        return Part("ScoreDial",
            [
                new PercentageFillIcon(),
                WidgetSounds.Source("Score-DialTick"),
                new LayoutElement { MinHeight = DialHeight, PreferredHeight = DialHeight },
            ],
            Part("dial", [],
                Arc("m_OuterRingBackgroundSprite", DialSize, 30, PercentageFillIcon.m_DialAngle, Look.Track),
                Arc("m_PrimaryRingFillSprite", DialSize, 30, 0, Color.White, new ColourTintElement()),
                Arc("m_FillBackgroundSprite", BestDialSize, 10, PercentageFillIcon.m_DialAngle, Look.Track),
                Arc("m_SecondaryRingFillSprite", BestDialSize, 10, 0, Color.White, new ColourTintElement { m_AddWhite = .45f }),
                Number("scoreValueLabel", 92, Look.Ink).At(Middle, new Vector2(220, 100), new Vector2(0, 22)),
                Line(Middle, new Vector2(64, 3), new Vector2(0, -30)),
                Number("scoreTotalLabel", 25, Look.Soft).At(Middle, new Vector2(160, 34), new Vector2(0, -53)),
                Part("pointsLabel", SoftText(TextPreset.StandardEnlarged, 600)).At(Middle, new Vector2(160, 26), new Vector2(0, -108)))
                .At(new Vector2(.5f, 1), new Vector2(DialSize)));

        // Background and fill share DialStart, so they begin at the same point. Backgrounds get
        // the full m_DialAngle as their amount, while fills start at 0 and carry a tint element
        // for their colour.
        static SceneObject Arc(string name, float size, float thickness, float amount, Color color, params Component[] tint)
        {
            var ring = new Ring { Start = DialStart, Thickness = thickness, Amount = amount, Color = color, TakesPointer = false };
            return Part(name, [ring, .. tint]).At(Middle, new Vector2(size));
        }

        // Digits are digits in every language, and as large on every device.
        static SceneObject Number(string name, float size, Color color)
        {
            var digits = new Label { Size = size, Weight = 700, Color = color, Align = Alignment.MiddleCenter, TakesPointer = false };
            return Part(name, [digits]);
        }
    }

    /// <summary>
    /// The small topic icon is 210 - 2 * (14 + 8) = 166 wide, exactly the room that ProgressRing
    /// leaves for the main icon, so it can cover it. The two topic ticks share one corner and both
    /// start hidden, so only one of them should be shown at a time.
    /// </summary>
    private static SceneObject Recap() => Part("GameEndRecap",
        [
            new GameEndRecapPanel(),
            WidgetSounds.Source("Score-RecapFill"),
            new VerticalGroup { Spacing = 16, Alignment = Alignment.UpperCenter },
        ],
        ProgressRing("Topic", TopicRing, 14, 8,
            Part("mSmallIconPanel", [new Panel { Fill = Look.Input, Corners = Corners.Round, TakesPointer = false }],
                Filling("mSmallIcon", [new Image { PreserveAspect = true, Corners = Corners.Round, TakesPointer = false }]))
                .At(Middle, new Vector2(TopicRing - 2 * (14 + 8))).Hidden(),
            Tick("m_Topic_Tick_Pass", 50, isComplete: false),
            Tick("m_Topic_Tick_Complete", 50, isComplete: true)),
        Part("topicLabel", Text(TextPreset.Large, DynamicTextAlignment.Centered)),
        Part("rule", [new LayoutElement { MinHeight = 14, FlexibleWidth = 1 }],
            Line(new Vector2(.5f, 0), new Vector2(CardWidth - 2 * CardPadding, 2))),
        Part("whole", [new HorizontalGroup { Padding = new Padding(0, 0, 8, 0), Spacing = 24, Alignment = Alignment.MiddleCenter }],
            Part("m_LanguageIconPanel", [new VerticalGroup()],
                ProgressRing("Language", LanguageRing, 9, 6, Tick("m_Language_Tick_Complete", 32, isComplete: true))),
            // Not hidden, so that the icon wakes with the rest. The recap shows one of the two.
            Part("m_CategoryIconPanel", [SquareOf(LanguageRing)],
                Named(CategoryIconPath, "m_LessonCategoryIcon"), Tick("m_Category_Tick_Complete", 32, isComplete: true)),
            Part("m_LanguageTextPanel", [new VerticalGroup()], Part("languageLabel", Text(TextPreset.GamePhrase))),
            Part("m_CategoryTextPanel", [new VerticalGroup()], Part("categoryLabel", Text(TextPreset.GamePhrase))).Hidden()));

    private static SceneObject Line(Vector2 anchor, Vector2 size, Vector2 moved = default) =>
        Part("line", [new Panel { Fill = Look.Line, Corners = Corners.Round, TakesPointer = false }]).At(anchor, size, moved);

    /// <summary>A picture in its ring of progress. A second ring can grow out of the first.</summary>
    private static SceneObject ProgressRing(string name, float size, float thickness, float room, params SceneObject[] marks)
    {
        // The name goes into those of the parts: "Topic" gives m_TopicRing, m_TopicProgressFill
        // and m_TopicIcon, so changing it renames them all. The icon is inset by thickness and
        // room, which leaves the language icon 118 - 2 * (9 + 6) = 88. Marks come last, so that
        // they lie over the icon.
        return Part($"{name}Progress", [SquareOf(size)],
            [
                Filling($"m_{name}Ring", [Ring(Color.White, tint: Color.Clear), new ColourTintElement()]),
                Filling("track", [Ring(Look.Track)]),
                Filling($"m_{name}ProgressFill", [Ring(Color.White), new ColourTintElement()]),
                Inset($"m_{name}Icon", thickness + room, [new Image { Corners = Corners.Round, TakesPointer = false }]),
                .. marks,
            ]);

        // Without a tint the ring keeps its own colour, as white changes nothing; the ring beneath
        // the track is given a clear tint to begin with.
        Ring Ring(Color color, Color? tint = null) =>
            new() { Thickness = thickness, Color = color, Tint = tint ?? Color.White, TakesPointer = false };
    }

    /// <summary>Passed is green on white, complete is white on green.</summary>
    private static SceneObject Tick(string name, float size, bool isComplete)
    {
        var (face, line) = isComplete ? (NorviColorPallette.Green, Color.White) : (Color.White, NorviColorPallette.Green);
        // Sits at the lower right corner, moved 4 inwards both ways, with a symbol half as large
        // as its face: 25 on a tick of 50.
        return Part(name,
            [
                new ClipPlayer { Clip = CardMotions.Pop("") },
                new Panel { Corners = Corners.Round, Fill = face, BorderWidth = 5, BorderColor = line, TakesPointer = false },
            ],
            Symbol("tick", "UIElements/Tick", size * .5f, line)).At(new Vector2(1, 0), new Vector2(size), new Vector2(-4, 4)).Hidden();
    }

    private static Component[] SoftText(TextPreset preset, int weight)
    {
        // The label has to be the first component that Text returns, or the cast on the next line
        // throws. The style is asked to leave the colour unchanged because it is set here.
        var text = Text(preset, DynamicTextAlignment.Centered, DynamicTextColorStyle.Unchanged, weight);
        ((Label)text[0]).Color = Look.Soft;
        return text;
    }
}
