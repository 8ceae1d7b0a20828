/*
 * Builds the phrase book's dialog as a tree of scene objects and files the builder under a path,
 * by which the panel is then asked for. Register comes first; Dialog then puts the tree together
 * from Head, with title and close button, and Explanation, which fills the content panel. Sizes
 * that must agree are shared as constants.
 */
using System.Numerics;
using static Norvi.app.ui.TemplateParts;
using TextPreset = Norvi.app.ui.DynamicTextStyleData.TextStylePreset;

namespace Norvi.app.activities.browse;

/// <summary>The template of the phrase book's panel. Like the choice of games it dims the page, but not the navigation bar.</summary>
public static class PhrasebookTemplate
{
    /// <summary>
    /// The key of the template. Whoever creates the panel must use this same text, or it won't be
    /// found.
    /// </summary>
    public const string PanelPath = "DynamicUIPrefabs/ActivityLayout-Modal-Rounded-NoPadding";

    /// <summary>
    /// Shared by the head's padding, the close button's inset and the explanation's padding, so
    /// that their edges stay in line.
    /// </summary>
    private const float Side = 20;
    /// <summary>
    /// Used for the button's area and for its focus mark; a change here keeps the two equal.
    /// </summary>
    private const float CloseSize = 44;

    /// <summary>
    /// Hands over the method and not a finished tree, so the title is translated when Dialog runs.
    /// </summary>
    public static void Register() => Templates.Register(PanelPath, Dialog);

    /// <summary>
    /// The overlay stands before the column among the children, so that the dialog is drawn over
    /// the dimming. The centre panel has no flexible size and stays in the middle, while
    /// ContentPanel inside it takes the height that the head leaves.
    /// </summary>
    private static SceneObject Dialog()
    {
        return Filling("Phrasebook", [new ModalPanelNoPadding(), new CanvasGroup(), new FocusReturn(), FrameTemplates.BelowBar()],
            Filling("m_BackgroundOverlay", [new Panel { Fill = Look.Dim.WithAlpha(1) }]),
            Filling("column", [new VerticalGroup { Padding = new Padding(16), Alignment = Alignment.MiddleCenter }],
                Part("m_CenterPanel",
                    [
                        new Panel { Corners = Look.PanelCorners, Shadows = Look.PanelShadows },
                        new VerticalGroup { ExpandWidth = true },
                        new LayoutElement { MinWidth = 0, MinHeight = 0, FlexibleWidth = 0, FlexibleHeight = 0 },
                    ],
                    Head(),
                    Part("ContentPanel", [new LayoutElement { FlexibleHeight = 1 }], Explanation()))),
            PressGuard.Create());
    }

    /// <summary>
    /// The close button ignores the layout, otherwise the vertical group would stack it below the
    /// title. It is placed by hand at a corner instead, 20 in from the side and 18 from the top.
    /// Its symbol of 24 in an area of 44 leaves 10 on each side.
    /// </summary>
    private static SceneObject Head()
    {
        var title = Part("title", Text(TextPreset.Large, DynamicTextAlignment.Centered, text: GUIDictionaryKeys.PhraseKey_MyPhraseBook.Translate()));
        return Part("head",
            [
                new Panel { Corners = new Corners(Look.PanelCorners, Look.PanelCorners, 0, 0) },
                new ColourTintElement { m_AddWhite = .92f },
                new VerticalGroup { Padding = new Padding(Side, Side, 24, Side), Spacing = 18, ExpandWidth = true },
            ],
            title,
            Part("TopSection", [new VerticalGroup { Spacing = 14, ExpandWidth = true }]),
            Part("CloseButton",
                [
                    new Button(),
                    new AudioEventTrigger { mAudioResource = AudioPlaybackController.ButtonBack },
                    new Panel { Corners = Corners.Round },
                    new StateTint { PressedScale = .94f },
                    new LayoutElement { Ignore = true },
                ],
                FocusFrame("FocusMark", CloseSize),
                Symbol("symbol", "Parts/Close", 24, Look.Ink)).At(Vector2.One, new Vector2(CloseSize), new Vector2(-Side, -18)));
    }

    /// <summary>What stands in the place of an empty list.</summary>
    private static SceneObject Explanation() => Filling("explanation",
        [new VerticalGroup { Padding = new Padding(Side, Side, 0, 48), Spacing = 16, Alignment = Alignment.MiddleCenter }],
        Part("m_BackgroundImage", [Picture(null), new ColourTintElement { m_AddWhite = .25f }, SquareOf(112)]),
        Part("m_BackgroundText", [.. Text(TextPreset.StandardEnlarged, DynamicTextAlignment.Centered, weight: 600), new TextBox()]));
}
