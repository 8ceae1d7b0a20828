/*
 * Assembles the widget trees for a phrase review tool and a clip test, and connects their buttons
 * to the tool's methods. Each public method first calls Prepare, then creates the tool, builds its
 * controls and passes them through Cards to Open, which adds the title bar and the VideoController
 * and puts the screen into the scene. The small builders at the end make the single widgets from
 * templates.
 */
using System.Globalization;
using System.Numerics;
using Norvi.util.webapi.platform;
using static Norvi.app.ui.TemplateParts;
using TextPreset = Norvi.app.ui.DynamicTextStyleData.TextStylePreset;

namespace Norvi.util.video;

/// <summary>The screens of the two video tools. Each fills the window by itself, without the application around it.</summary>
public static class ReviewScenes
{
    private const float Gap = 16;
    private const float CardPadding = 24;
    private const float SideWidth = 372;
    /// <summary>
    /// In a tall window, where the cards are stacked, this keeps room for the side card's controls,
    /// and the video card takes the height that is left.
    /// </summary>
    private const float LeastSideHeight = 560;

    public static void OpenPhraseTool()
    {
        Prepare();
        var tool = new VideoPhraseTool();
        var comment = Field("mCommentBox");
        comment.CharacterLimit = 0;
        // The first list fills the video card and the second the side card, from top to bottom.
        // Previous, Play and Next share PlayPhrase and differ only in the step they pass: -1, 0 or
        // 1. The block of texts has a clip and a least height of 0, so long phrases are cut off
        // instead of pushing the marking buttons and the export out of the card.
        Open(tool, "Video phrase review", Cards(
            [
                Row("languages", List("mSourceDropdown"), List("mLanguageDropdown")),
                Row("phrases", List("mTopicsDropdown"), List("mPhraseDropdown")),
                Screen(),
                Row("transport",
                    Press("Previous", () => tool.PlayPhrase(-1)),
                    Press("Play", () => tool.PlayPhrase(0), ButtonTemplates.StandardPath),
                    Press("Pause", tool.Pause),
                    Press("Stop", tool.Stop),
                    Press("Next", () => tool.PlayPhrase(1))),
            ],
            [
                Part("texts", [new Clip(), new VerticalGroup { Spacing = 8, ExpandWidth = true }, new LayoutElement { MinHeight = 0, FlexibleHeight = 1 }],
                    Plain("targetPhrase", TextPreset.Large, Look.Ink, 700),
                    Plain("transliteration", TextPreset.StandardEnlarged, Look.Soft, 400),
                    Plain("sourcePhrase", TextPreset.GamePhrase, Look.Ink, 400)),
                Part("mark", [new LayoutElement { MinHeight = 56 }],
                    Part("mTickOrCross", [Picture(null)]).At(new Vector2(.5f), new Vector2(56))),
                Row("marks", Press("Correct", () => tool.MarkCorrect(true)), Press("Incorrect", () => tool.MarkCorrect(false))),
                comment.Object,
                Press("Export", tool.WriteResultsToFile),
            ]));
        comment.TextLabel = "Comment";
        comment.NumberOfRows = 3;
        comment.TextField.Display!.Get<DynamicTextStyleTMP>()!.VerticalAlignment = DynamicTextVerticalAlignment.Top;
    }

    public static void OpenVideoTest()
    {
        Prepare();
        var test = new VideoTest();
        // Created before the buttons, since their actions read this field.
        var index = Field("index");
        Open(test, "Video clip test", Cards(
            [Screen()],
            [
                index.Object,
                Press("Play phrase", ForIndex(test.PlayFromTopicLoader), ButtonTemplates.StandardPath),
                Press("Play actor only", ForIndex(test.PlayActorOnlyFromTopicLoader)),
                Press("First frame", ForIndex(test.LoadAndShowFirstFrame)),
                Press("Last frame", ForIndex(test.LoadAndShowLastFrame)),
                Press("Last frame with lag", ForIndex(test.LoadAndShowLastFrameWithLag)),
                Press("Last frame, lag next frame", ForIndex(test.LoadAndShowLastFrameWithLagNextFrame)),
                Press("Reload", test.Reload),
            ]));
        index.TextLabel = "Phrase index";
        index.Text = "0";

        // Wraps an operation so that the field is read at each click, not when the button is
        // built. With "12" it calls operation(12); an empty field or "abc" only logs a warning. A
        // negative number parses too and is passed on, so the range is left to the operation.
        Action ForIndex(Action<int> operation) => () =>
        {
            if (int.TryParse(index.Text, CultureInfo.InvariantCulture, out var number)) operation(number);
            else Log.Warning($"VideoTest: \"{index.Text}\" is no index");
        };
    }

    /// <summary>
    /// Has to run before the first widget is built, because Field, List and Press take theirs from
    /// registered templates.
    /// </summary>
    private static void Prepare()
    {
        Scene.Root.Children.Add(Part("services", [new FontManager(), new FrameWebRequestDispatcher()]));
        DeviceClassManager.ClassifyOnce();
        WidgetTemplates.Register();
    }

    private static void Open(ToolRoot tool, string title, SceneObject content)
    {
        // With no preferred width but a flexible one, the message takes whatever the title leaves
        // of the bar.
        var message = Plain("loadingText", TextPreset.StandardEnlarged, Look.Ink, 400, DynamicTextAlignment.Opposite);
        message.Components.Add(new LayoutElement { PreferredWidth = 0, FlexibleWidth = 1 });
        var screen = Filling(tool.GetType().Name, [new Panel(), new PaperTint(), new VerticalGroup { ExpandWidth = true }, new VideoController(), tool],
            Part("bar",
                [
                    new Panel { Shadows = [new Shadow(1, 0, Look.BarLine)] },
                    new HorizontalGroup { Padding = new Padding(CardPadding, CardPadding, 0, 0), Spacing = 40, ExpandHeight = true },
                    new LayoutElement { MinHeight = 52, FlexibleHeight = 0 },
                ],
                Part("title", Text(TextPreset.StandardEnlarged, text: title)), message),
            Part("page", [new VerticalGroup { Padding = new Padding(CardPadding), ExpandWidth = true }, new LayoutElement { FlexibleHeight = 1 }], content));
        // The controller draws into the image that Screen names "picture"; content without an
        // object of that name makes First throw. The target is set before the screen joins the
        // scene.
        screen.Get<VideoController>()!.RenderTarget = screen.Descendants("picture").First().Get<Image>();
        Scene.Root.Children.Add(screen);
    }

    /// <summary>The video's card, and a small one beside it; in a tall window, below it.</summary>
    private static SceneObject Cards(SceneObject[] main, SceneObject[] side)
    {
        // A window of 1080 by 1920 pixels stacks the cards, while a wide or square one sets them
        // side by side. Then the side card keeps its 372 and the main card takes the rest: a page
        // 1280 wide leaves 1280 - 2 * 24 - 16 - 372 = 844 for the video.
        return Part("cards",
            [new RowOrColumn(Gap, _ => App.Host.PixelSize.X < App.Host.PixelSize.Y), new LayoutElement { PreferredHeight = 0, FlexibleHeight = 1 }],
            Card("main", new LayoutElement { PreferredWidth = 0, FlexibleWidth = 1, FlexibleHeight = 1 }, main),
            Card("side",
                new LayoutElement { MinWidth = SideWidth, PreferredWidth = SideWidth, FlexibleWidth = 0, MinHeight = LeastSideHeight, FlexibleHeight = 0 }, side));

        static SceneObject Card(string name, LayoutElement size, SceneObject[] content) => Part(name,
            [
                new Panel { Corners = Look.CardCorners, Shadows = Look.CardShadows },
                new VerticalGroup { Padding = new Padding(CardPadding), Spacing = Gap, ExpandWidth = true },
                size,
            ],
            content);
    }

    /// <summary>
    /// The ground is the largest 16:9 box that fits: a space of 800 by 600 gives 800 by 450. The
    /// picture keeps its own proportions inside it, so a clip of another shape shows the ground at
    /// its edges. The f in 16 / 9f matters, as whole numbers would give 1.
    /// </summary>
    private static SceneObject Screen() => Part("screen", [new LayoutElement { FlexibleHeight = 1 }],
        Filling("ground", [new Panel { Fill = Look.Input, Corners = Look.PictureCorners }, new AspectFitter { Mode = AspectMode.FitInParent, Ratio = 16 / 9f }],
            Filling("picture", [new Image { PreserveAspect = true, Corners = Look.PictureCorners }, new AudioSource()])));

    private static SceneObject Row(string name, params SceneObject[] items) => Part(name, [new HorizontalGroup { Spacing = 12 }], items);

    /// <summary>A text that is shown as it is, whatever tags it holds.</summary>
    private static SceneObject Plain(string name, TextPreset preset, Color color, int weight, DynamicTextAlignment alignment = DynamicTextAlignment.Justified)
    {
        // The casts rely on Text putting the Label first among its components.
        var text = Text(preset, alignment, DynamicTextColorStyle.Unchanged, weight);
        (((Label)text[0]).Color, ((Label)text[0]).Markup) = (color, false);
        return Part(name, text);
    }

    private static SceneObject List(string name) => Named(MenuTemplates.DropdownPath, name);

    private static MenuEditableTextBox Field(string name) => Named(MenuTemplates.EditableTextPath, name).Get<MenuEditableTextBox>()!;

    /// <summary>
    /// The text serves as both the object's name and its caption. The outlined look is the default;
    /// the main action of a screen passes the standard path instead.
    /// </summary>
    private static SceneObject Press(string text, Action clicked, string path = ButtonTemplates.OutlinedPath)
    {
        var button = Named(path, text).Get<StandardMenuButton>()!;
        button.Text = text;
        button.Button.Clicked += clicked;
        // Five of them share a row in the smallest window: the caption gets all the room, and stays in one line.
        var parts = button.Get<HorizontalGroup>()!;
        (parts.Padding, parts.Spacing) = (new Padding(6, 6, 4, 4), 0);
        button.Object.Find<Label>(inactiveToo: true)!.Wrap = false;
        return button.Object;
    }
}
