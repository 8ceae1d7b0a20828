/*
 * Builds the object trees for the page of medals and for a single medal, and registers both under
 * the paths by which AchievementsUI creates them. Page holds the scrolled content, two dimming
 * overlays, the dismiss view from Detail and the large medal as siblings, so each can be shown or
 * animated on its own. The names given to the parts match the [Part] fields of AchievementsPanel,
 * AchievementIcon, AchievementMedal and AchievementMedalViewer, so a part and its field have to be
 * renamed together.
 */
using System.Numerics;
using static Norvi.app.ui.TemplateParts;
using TextPreset = Norvi.app.ui.DynamicTextStyleData.TextStylePreset;

namespace Norvi.app.activities.browse;

/// <summary>The templates of the screen of medals.</summary>
public static class AchievementsTemplates
{
    public const string PanelPath = "DynamicUIPrefabs/ActivityLayout-Achievements";
    public const string MedalPath = "DynamicUIPrefabs/Achievement-Medal";

    private const float MedalSize = 150;
    private const float CardWidth = 480;

    /// <summary>At twice this size the large medal shows its picture as it was drawn.</summary>
    private const float LargeMedalSize = 128;

    /// <summary>How far below the middle the large medal ends and its card begins.</summary>
    private const float CardTop = -36;

    private static readonly Vector2 Middle = new(.5f);
    private static readonly Vector2 TopMiddle = new(.5f, 1);

    /// <summary>
    /// Has to run before AchievementsUI loads, since its CreatePrefab calls ask for these paths.
    /// </summary>
    public static void Register()
    {
        Templates.Register(PanelPath, Page);
        Templates.Register(MedalPath, Medal);
    }

    /// <summary>
    /// The large medal is placed for its grown state. At the panel's scale of 2 it is 256 high with
    /// its centre at -36 + 128 + 16 = 108, so its lower edge is at -20, which is 16 above the card.
    /// A change of DetailScale or LargeMedalSize moves that edge.
    /// </summary>
    private static SceneObject Page()
    {
        // Made ahead of the tree because it is needed twice: its component drives the scroll rect,
        // and the object itself is a child of the page.
        var bar = ListTemplates.ScrollBar();
        var side = BrowseTemplates.Side;
        return Filling("Achievements", [new AchievementsPanel(), new Panel(), new PaperTint()],
            Filling("page", [new CanvasGroup(), new UIScrollRect { VerticalBar = bar.Get<UIScrollBar>() }, new Clip(), new HitArea()],
                Part("Content", [new VerticalGroup { ExpandWidth = true }],
                    Part("head", [new VerticalGroup { Padding = new Padding(0, 0, 0, 22), ExpandWidth = true }],
                        BrowseTemplates.Field(.78f, Look.FieldCorners, new LayoutElement { Ignore = true }),
                        BrowseTemplates.NameAndPostcard("name", "languageText", "m_BackgroundImage")),
                    Part("m_AchievementsPanel", [new VerticalGroup { Padding = new Padding(side, side, 8, 8), ExpandWidth = true }])).Scrolled(),
                bar),
            Dimming("m_DetailFadeOverlay"),
            Dimming("m_ShadowOverlay"),
            Filling("detail", [], Detail(), PressGuard.Create()).Hidden(),
            Part("medalViewer", [new AchievementMedalViewer()],
                Filling("m_Container", [],
                    Filling("largeMedal", [new Image { PreserveAspect = true, TakesPointer = false }, new MedalRandomRotation()])))
                .At(Middle, new Vector2(LargeMedalSize), new Vector2(0, CardTop + LargeMedalSize + 16)));
    }

    /// <summary>
    /// The fill is opaque because the AlphaAnimation sets how much of it is seen. The overlay takes
    /// no pointer, so it does not catch presses while it lies over the page.
    /// </summary>
    private static SceneObject Dimming(string name) => Filling(name, [new Panel { Fill = Look.Dim.WithAlpha(1), TakesPointer = false }, new AlphaAnimation()]);

    /// <summary>A press anywhere closes it; the cross says so, and shows the focus.</summary>
    private static SceneObject Detail()
    {
        // Kept in a variable because the button around the card tints it: the whole area reacts to
        // the press, but the cross shows it.
        var cross = new Panel { Corners = Corners.Round, Fill = Look.Input, TakesPointer = false };
        var description = Text(TextPreset.StandardEnlarged, DynamicTextAlignment.Centered, weight: 400);
        // The card has a height of 0 here and gets its real one from the ContentFitter. With its
        // pivot at the top middle it grows downwards from CardTop, whatever the length of the
        // description. The cross is left out of the vertical group and reaches 18 + 44 = 62 in
        // from the right edge; the title begins at 32 + 46 = 78, so the two do not meet.
        var card = Part("achievementIcon",
            [
                new AchievementIcon(),
                new Panel { Corners = Look.PanelCorners, Shadows = Look.PanelShadows, TakesPointer = false },
                new VerticalGroup { Padding = new Padding(32, 32, 26, 28), Spacing = 12, ExpandWidth = true },
                new ContentFitter { Height = ContentFit.Preferred },
            ],
            Part("title", [new VerticalGroup { Padding = new Padding(46, 46, 0, 6), ExpandWidth = true }],
                Part("achievementTitle", [.. Text(TextPreset.Large, DynamicTextAlignment.Centered), new TextBox()])),
            Part("achievementDescription", [.. description, new TextBox()]),
            Part("progress", [new HorizontalGroup { Padding = new Padding(0, 0, 8, 0), Spacing = 16, Alignment = Alignment.MiddleLeft }],
                BrowseTemplates.Bar("m_ProgressFill"),
                Part("progressText", Text(TextPreset.Standard, weight: 600))),
            Part("cross", [cross, new LayoutElement { Ignore = true }], FocusFrame("FocusMark", 22), Symbol("symbol", "Parts/Close", 24, Look.Ink))
                .At(Vector2.One, new Vector2(44), new Vector2(-18, -20)))
            .At(Middle, new Vector2(CardWidth, 0));
        (card.Rect.Pivot, card.Rect.Position) = (TopMiddle, new Vector2(0, CardTop));
        return Filling("m_DismissAchievementButton",
            [
                new Button(),
                new HitArea(),
                new AudioEventTrigger { mAudioResource = AudioPlaybackController.ButtonBack },
                new StateTint { Target = cross, Over = Color.White, PressedScale = 1 },
            ],
            card,
            PressGuard.Create());
    }

    private static SceneObject Medal()
    {
        var picture = Filling("picture", [new Image { PreserveAspect = true, TakesPointer = false }]);
        // The next line casts the first two components that Text returns, the label and then its
        // style, so it depends on their order. The colour style is Unchanged because
        // AchievementMedal.Show sets the caption's colour.
        var caption = Text(TextPreset.Standard, DynamicTextAlignment.Centered, DynamicTextColorStyle.Unchanged, weight: 600);
        (((Label)caption[0]).AutoSize, ((DynamicTextStyleTMP)caption[1]).VerticalAlignment) = (true, DynamicTextVerticalAlignment.Top);
        var name = Part("caption", [.. caption, new TextBox()]);
        // The picture starts 14 below the top and is 150 high, so it ends at 164. The caption
        // starts at 172, which leaves 8 between them.
        name.Rect.Stretch(left: 8, right: 8, top: MedalSize + 22);
        return Part("Medal", [new AchievementMedal()],
            Part("m_Button",
                [
                    new Button(),
                    new HitArea(),
                    new AudioEventTrigger { mAudioResource = AudioPlaybackController.ButtonTap },
                    new StateTint { Target = picture.Get<Image>(), PressedScale = .94f, Raise = 3 },
                ],
                FocusFrame("FocusMark", MedalSize),
                picture).At(TopMiddle, new Vector2(MedalSize), new Vector2(0, -14)),
            name);
    }
}
