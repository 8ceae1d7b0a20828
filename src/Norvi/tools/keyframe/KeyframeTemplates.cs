/*
 * Builds the object tree of the key-frame tool: a card of file buttons, and an editor with the
 * picture, a timeline, three bars, the fields for their times and the list of markers. Register
 * hands over a factory that calls FileSelect and Editor, and these put the parts together with
 * small helpers for rows, bars and round buttons. Editor makes the VideoController and the
 * VideoSectionEditor first, because the timeline and the bars take them in their constructors.
 * Many names of parts, such as "markerList" or "selectXMLButton", are also those of [Part] fields
 * in VideoEditor and VideoFileSelect, so change both together.
 */
using System.Numerics;
using static Norvi.app.activities.debug.DebugTemplates;
using static Norvi.app.ui.TemplateParts;
using TextPreset = Norvi.app.ui.DynamicTextStyleData.TextStylePreset;

namespace Norvi.app.activities.debug;

/// <summary>The template of the key-frame tool.</summary>
public static class KeyframeTemplates
{
    public const string ToolPath = "DynamicUIPrefabs/ActivityLayout-VideoKeyframeTool";

    private const float ButtonSize = 44;
    /// <summary>
    /// The height of one bar's row. Editor reserves three of them and the two gaps of 4 between: 3
    /// * 32 + 8 = 104.
    /// </summary>
    private const float LaneHeight = 32;

    /// <summary>What stands before the slider and before each bar's track, so that they lie above each other.</summary>
    private const float HeadWidth = 3 * ButtonSize + 4 * Spacing;

    /// <summary>
    /// The lambda makes new components whenever it runs, so two trees share neither a
    /// VideoController nor a VideoSectionEditor.
    /// </summary>
    public static void Register() => Templates.Register(ToolPath, () => Filling("KeyframeTool", [new VideoKeyframeToolPanel()], FileSelect(), Editor()));

    private static SceneObject FileSelect()
    {
        // Only the width of 600 is fixed. The height is given as 0 because the ContentFitter takes
        // it from the buttons inside, so another row of buttons needs no new number here.
        return Part("VideoFileSelect",
            [
                new VideoFileSelect(),
                Card(),
                new VerticalGroup { Padding = new Padding(40), Spacing = Spacing, ExpandWidth = true },
                new ContentFitter { Height = ContentFit.Preferred },
            ],
            Named(ButtonTemplates.StandardPath, "selectXMLButton"),
            Part("spacer", [new LayoutElement { MinHeight = 0 }]),
            VideoButtons("phraseVideoButtons"),
            VideoButtons("dialogueVideoButtons"),
            VideoButtons("questionVideoButtons")).At(new Vector2(.5f), new Vector2(600, 0));

        // Button A names the file and takes the width that is left. Button B is held to 64, as
        // VideoFileSelect gives it an arrow and an empty text.
        static SceneObject VideoButtons(string name)
        {
            var row = Named(ButtonTemplates.DoublePath, name);
            row.Descendants("m_ButtonA").First().FadingAsAWhole();
            row.Descendants("m_ButtonB").First().FadingAsAWhole().Wide(64).With<HorizontalGroup>(parts => parts.Spacing = 0);
            return row;
        }
    }

    /// <summary>The markers stand beside the video in a wide window, and below it in a tall one.</summary>
    private static SceneObject Editor()
    {
        // Read while the tree is being built, so a tree that exists keeps its arrangement. After a
        // turn of the window a new one has to be built.
        var isWide = DeviceClassManager.CurrentOrientation == ResolutionSettings.SimpleOrientation.Landscape;
        LineGroup columns = isWide ? new HorizontalGroup { ExpandHeight = true } : new VerticalGroup { ExpandWidth = true };
        (columns.Padding, columns.Spacing) = (PagePadding, 16);
        // One instance of each goes to several places: the controller to its own part and to the
        // timeline, the section editor to its row and to all three bars. With separate instances
        // the bars would open an editor that is not on the screen.
        var (video, editor) = (new VideoController(), new VideoSectionEditor());
        return Filling("VideoEditor", [new VideoEditor(), columns],
            Part("videoColumn",
                [
                    Card(),
                    new VerticalGroup { Padding = new Padding(20), Spacing = Spacing, ExpandWidth = true },
                    new LayoutElement { PreferredWidth = 0, FlexibleWidth = 1, FlexibleHeight = 1 },
                ],
                Part("videoController", [video, new LayoutElement { MinHeight = 90, FlexibleHeight = 1 }],
                    Filling("picture", [new Image { PreserveAspect = true, Corners = Look.PictureCorners, TakesPointer = false }])),
                Timeline(video),
                Part("sections", [new VerticalGroup { Spacing = 4, ExpandWidth = true }, new LayoutElement { MinHeight = 3 * LaneHeight + 8, FlexibleHeight = 0 }],
                    Section("narratorSection", new VideoSection("Narrator", editor), Look.Soft),
                    Section("actor1Section", new VideoSection("Actor 1", editor), NorviColorPallette.Blue),
                    Section("actor2Section", new VideoSection("Actor 2", editor), NorviColorPallette.Blue.Shade(.7f))),
                SectionEditor(editor)),
            Part("markerColumn",
                [
                    Card(),
                    new VerticalGroup { Padding = new Padding(0, 0, 0, 16), ExpandWidth = true },
                    isWide ? new LayoutElement { PreferredWidth = 260, FlexibleWidth = 0 } : new LayoutElement { PreferredHeight = 400, FlexibleHeight = 0 },
                ],
                Named(ListTemplates.ListPath, "markerList"),
                Row("save", English("caption", "Save", 700, TextPreset.StandardEnlarged), Round("saveButton", "UIAtlas/SmallIcon-Tick", 56))
                    .With<HorizontalGroup>(row => (row.Alignment, row.Padding) = (Alignment.MiddleRight, new Padding(20, 20, 4, 4)))));
    }

    /// <summary>
    /// The controller must be the one that Editor puts on "videoController", or the slider and the
    /// picture would belong to different videos. The head is as wide as those of the bars, which
    /// lets a place on the slider be compared with one on a bar.
    /// </summary>
    private static SceneObject Timeline(VideoController video)
    {
        var row = Row("videoTimeline",
            Row("head",
                Round("playButton", "UIAtlas/SmallIcon-Play", ButtonSize),
                Round("pauseButton", "UIAtlas/SmallIcon-Pause", ButtonSize),
                Round("playSectionButton", "UIAtlas/SmallIcon-Play-Section", ButtonSize)).Wide(HeadWidth),
            Named(MenuTemplates.ValueSliderPath, "slider"));
        row.Components.Add(new VideoTimeline(video));
        return row;
    }

    /// <summary>
    /// The title comes from the component, so the caption has no second source. The bar itself
    /// starts hidden, and only its empty track is seen at first.
    /// </summary>
    private static SceneObject Section(string name, VideoSection section, Color color)
    {
        var row = Row(name,
            Row("head", Round("editButton", "UIAtlas/SmallIcon-Question", LaneHeight), English("title", section.Title)).Wide(HeadWidth),
            Part("track", [new Panel { Corners = 4, Fill = Look.Track, TakesPointer = false }, new LayoutElement { MinHeight = 16, FlexibleWidth = 1 }],
                Filling("bar", [new Panel { Corners = 4, Fill = color, TakesPointer = false }]).Hidden()));
        row.Components.Add(section);
        return row;
    }

    private static SceneObject SectionEditor(VideoSectionEditor editor)
    {
        // In the smallest window the head gives way to the two times.
        const float caption = 48, step = 36, field = 88, gap = 4;
        // The row starts transparent but not inactive: its CanvasGroup has an alpha of 0. The
        // head's minimum width of 0 lets it shrink below HeadWidth.
        var row = Row("sectionEditor",
            Row("head", Round("playButton", "UIAtlas/SmallIcon-Play", ButtonSize), English("label", "", 700, TextPreset.StandardEnlarged))
                .Wide(HeadWidth).With<LayoutElement>(size => size.MinWidth = 0),
            Time("start", "Start"),
            Time("stop", "Stop"));
        row.Components.Add(new CanvasGroup { Alpha = 0 });
        row.Components.Add(editor);
        return row;

        // The least width is the sum of the four parts and the three gaps between them: 48 + 2 *
        // 36 + 88 + 3 * 4 = 220. A new part has to be added to that sum. Further width goes to the
        // input field, the one inner part with a share. The names are put together from the
        // prefix, as in "startDecrementButton" and "startInputField".
        static SceneObject Time(string name, string title) => Row(name,
            English("caption", title).With<DynamicTextStyleTMP>(style => style.Alignment = DynamicTextAlignment.Centered).Wide(caption),
            TextButton($"{name}DecrementButton", "−", step),
            Named(MenuTemplates.EditableTextPath, $"{name}InputField").InEnglish().Wide(field, share: 1),
            TextButton($"{name}IncrementButton", "+", step))
            .With<HorizontalGroup>(parts => parts.Spacing = gap).Wide(caption + 2 * step + field + 3 * gap, share: 1);
    }

    /// <summary>A round button of this size on every device.</summary>
    private static SceneObject Round(string name, string symbol, float size)
    {
        // Both adjustments are switched off first, since they would otherwise change the size that
        // is set next.
        var button = Named(ButtonTemplates.CirclePath, name)
            .With<DynamicElementSize>(sizing => sizing.m_AdjustWidth = sizing.m_AdjustHeight = false)
            .With<LayoutElement>(element => element.MinHeight = element.PreferredHeight = size)
            .Wide(size);
        // Without loaded UIAssets the sprite is null and the button has no symbol. The template
        // itself must have an "m_Icon" with an Image, or building the tool fails here.
        button.Descendants("m_Icon").First().Get<Image>()!.Sprite = SpriteAssets.UIAssets?.Find(symbol);
        return button;
    }
}
