/*
 * Builds the scene objects of the lesson path: the scrolling area with its outline, start button
 * and bar, and the small parts strung along it. Register hands Templates a factory for each prefab
 * path, and LessonPlanPath asks for the number, segment and spacer by the same constants. The part
 * names used in Path, Outline, StartButton and ScrollBar match the [Part] fields of
 * LessonPlanPath, so both sides must be changed together. Area, outline and start button all hang
 * on the height given by IconsFromTop, with their own measures for tall and for other windows.
 */
using System.Numerics;
using static Norvi.app.activities.browse.BrowseTemplates;
using static Norvi.app.ui.TemplateParts;
using Preset = Norvi.app.ui.DynamicLayoutIntData.Preset;
using TextPreset = Norvi.app.ui.DynamicTextStyleData.TextStylePreset;

namespace Norvi.app.activities.browse;

/// <summary>The templates of the lesson path.</summary>
public static class LessonPathTemplates
{
    public const string PathPath = "DynamicUIPrefabs/Element-Lesson-Path";
    public const string SegmentPath = "DynamicUIPrefabs/Element-PathSegment";
    public const string LevelNumberPath = "DynamicUIPrefabs/Element-Lesson-Level-Number";
    public const string SpacerPath = "DynamicUIPrefabs/Layout-Spacer";

    private const float SegmentWidth = 144;
    private const float NumberSize = 77;

    /// <summary>A little of the ring lies on the room of its neighbours, which is wider than it needs.</summary>
    private const float NumberWidth = 60;
    private const float RowHeight = 460;

    private static readonly Vector2 Middle = new(.5f);

    /// <summary>Where the level buttons stand, as a share of the field's height.</summary>
    internal static float LevelsFromTop => IsTall ? .51f : .32f;

    /// <summary>
    /// The line through the path's icons, as a share of the height from the top. Anchors count from
    /// the bottom, so callers take 1 minus it: .65 in a tall window becomes an anchor of .35.
    /// </summary>
    private static float IconsFromTop => IsTall ? .65f : .54f;

    public static void Register()
    {
        // The factories are handed over and not called here, so IsTall is read when a part is
        // built, not at registration.
        Templates.Register(PathPath, Path);
        Templates.Register(SegmentPath, Segment);
        Templates.Register(LevelNumberPath, LevelNumber);
        Templates.Register(SpacerPath, () => Part("Spacer",
            [new LayoutElement(), new DynamicElementSize { m_Preset = Preset.CircularIconButton_Large, m_Factor = 1.3f, m_AdjustWidth = true }]));
    }

    private static SceneObject Path()
    {
        var bar = ScrollBar();
        var content = Part("m_ContentPanel",
            [
                new HorizontalGroup { Alignment = Alignment.MiddleLeft },
                new ContentFitter { Width = ContentFit.Preferred, Height = ContentFit.Preferred },
            ]);
        // Pinned to the left end at half height. The fitter takes the size from the children, so
        // the 100 is only a start.
        content.At(new Vector2(0, .5f), new Vector2(100));
        var window = new UIScrollRect { Content = content, Horizontal = true, Vertical = false, HorizontalBar = bar.Get<UIScrollBar>() };
        var area = Part("m_ScrollArea", [window, new HitArea()], content);

        // In a tall window everything on the path is a little smaller.
        var scale = IsTall ? .906f : 1;
        area.Rect.Scale = new Vector2(scale);
        // The area is widened by what the scale takes away, so that it still spans its parent from
        // edge to edge. At .906 the anchors run from about -.052 to 1.052, which is 1.104 of the
        // width, and .906 of that is the full width again.
        area.Rect.AnchorMin = new Vector2(.5f - .5f / scale, 1 - IconsFromTop);
        area.Rect.AnchorMax = new Vector2(.5f + .5f / scale, 1 - IconsFromTop);
        (area.Rect.OffsetMin, area.Rect.OffsetMax) = (new Vector2(0, -RowHeight / 2), new Vector2(0, RowHeight / 2));

        return Filling("LessonPath", [new LessonPlanPath()], Field(.72f, 0), Outline(), area, StartButton(), bar);
    }

    /// <summary>Stays in the middle while the path moves beneath it.</summary>
    private static SceneObject Outline()
    {
        // Measured from the icon line. The numbers belong with those in StartButton: in both cases
        // the outline leaves a rim of 11 at the button's sides and below it, as (184 - 162) / 2
        // and 203 - 192 show.
        var (width, above, below) = IsTall ? (184f, 92f, 203f) : (198f, 100f, 211f);
        var outline = Part("m_ActiveTopicOutline",
            [new Panel { Corners = 26, Fill = Color.White.WithAlpha(.14f), BorderWidth = 3, TakesPointer = false }, new AlphaAnimation()]);
        outline.Rect.Anchor = new Vector2(.5f, 1 - IconsFromTop);
        (outline.Rect.OffsetMin, outline.Rect.OffsetMax) = (new Vector2(-width / 2, -below), new Vector2(width / 2, above));
        return outline;
    }

    private static SceneObject StartButton()
    {
        var (width, below) = IsTall ? (162f, 192f) : (176f, 200f);
        var text = ButtonTemplates.Caption("activeTopicText", TextPreset.GamePhrase);
        text.Get<DynamicTextStyleTMP>()!.ColorStyle = DynamicTextColorStyle.Tinted;
        text.Rect.Stretch(8, 8, 4, 4);
        var button = Part("activeTopicButton",
            [
                new Button(),
                new AudioEventTrigger { mAudioResource = AudioPlaybackController.ButtonTap },
                new Panel { Corners = Look.ControlCorners, Shadows = Look.CardShadows },
                new StateTint(),
            ],
            WhiteFocusFrame(Look.ControlCorners),
            text);
        button.Rect.Anchor = new Vector2(.5f, 1 - IconsFromTop);
        button.Rect.OffsetMin = new Vector2(-width / 2, -below);
        button.Rect.OffsetMax = new Vector2(width / 2, -below + ButtonTemplates.Height);
        return button;
    }

    private static SceneObject ScrollBar()
    {
        var bar = Part("m_ScrollBar", [new UIScrollBar(), new HitArea()],
            Line("track", .25f),
            Filling("Handle", [new HitArea()], Line("line", .85f)));
        return bar.At(new Vector2(.5f, 0), new Vector2(IsTall ? 300 : 360, 25), new Vector2(0, 14));

        static SceneObject Line(string name, float strength)
        {
            // Eight units high around the middle of a bar of 25, so the hit areas reach beyond the
            // visible line.
            var line = Part(name, [Disc(Color.White.WithAlpha(strength))]);
            (line.Rect.AnchorMin, line.Rect.AnchorMax) = (new Vector2(0, .5f), new Vector2(1, .5f));
            (line.Rect.OffsetMin, line.Rect.OffsetMax) = (new Vector2(0, -4), new Vector2(0, 4));
            return line;
        }
    }

    private static SceneObject Segment()
    {
        const float size = 11, step = 16;
        // Places -2 to 2 put five dots at -32, -16, 0, 16 and 32. The row is 75 wide and leaves
        // 34.5 free at each end of the segment's 144.
        var dots = Enumerable.Range(-2, 5).Select(place =>
            Part("dot", [Disc(Color.White)]).At(Middle, new Vector2(size), new Vector2(place * step, 0)));
        return Part("Segment", [new PathSegment(), new LayoutElement { MinWidth = SegmentWidth, MinHeight = size }], [.. dots]);
    }

    /// <summary>
    /// The ring of 77 is centred in a layout width of 60, so it reaches 8.5 over each side. Pie and
    /// fill start at an amount of 0 and wait for LessonLevelNumber to show progress.
    /// </summary>
    private static SceneObject LevelNumber() => Part("LevelNumber",
        [new LessonLevelNumber(), new LayoutElement { MinWidth = NumberWidth, MinHeight = NumberSize }],
        Part("mRing", [new Ring { Thickness = 4, TakesPointer = false }],
            Filling("mProgressPie", [Pie()]),
            Filling("mProgressFill", [new Ring { Thickness = 4, Amount = 0, TakesPointer = false }]),
            Filling("numberLabel", WhiteText(TextPreset.Large, 700, alignment: DynamicTextAlignment.Centered)))
            .At(Middle, new Vector2(NumberSize)));

    /// <summary>A ring that leaves nothing free in its middle.</summary>
    private static Ring Pie() => new()
    {
        Thickness = NumberSize / 2,
        Amount = 0,
        RoundEnds = false,
        Color = Color.White.WithAlpha(.16f),
        TakesPointer = false,
    };
}
