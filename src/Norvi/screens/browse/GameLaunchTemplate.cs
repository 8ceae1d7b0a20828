/*
 * Builds the objects under a GameLaunchModalPanel: the backdrop, the container with title, grid of
 * places, finish button, close button and loading overlay, and a press guard. Register ties the
 * builder to PanelPath and has to run before a panel is created from it. The objects bear the
 * names of the panel's part fields, so a name changes in both classes or in neither.
 */
using System.Numerics;
using static Norvi.app.ui.TemplateParts;
using TextPreset = Norvi.app.ui.DynamicTextStyleData.TextStylePreset;

namespace Norvi.app.activities.browse;

/// <summary>The template of the choice of games. It dims the page, but not the navigation bar.</summary>
public static class GameLaunchTemplate
{
    public const string PanelPath = "DynamicUIPrefabs/ActivityLayout-GameLaunchModal";

    private const float Width = 716;
    private const float SymbolSize = 24;

    private static readonly Vector2 Middle = new(.5f);

    /// <summary>
    /// The same names, in the same order, as the places that GameLaunchModalPanel fills.
    /// </summary>
    private static readonly string[] Places = ["m_IconOne", "m_IconTwo", "m_IconThree", "m_IconFour", "m_IconFive", "m_IconSix"];

    /// <summary>The room of a game with its name, which grows with the learner's text size.</summary>
    private static Vector2 Cell => new(215, 199 + 4 * DynamicTextStyleData.GetModifier());

    public static void Register() => Templates.Register(PanelPath, GameLaunch);

    private static SceneObject GameLaunch()
    {
        // Six places make three rows of two in a tall window, else two rows of three. The cell
        // size is read here once, so a panel already built keeps it when the text size changes.
        var grid = new GridGroup { CellSize = Cell, FixedColumns = BrowseTemplates.IsTall ? 2 : 3, Alignment = Alignment.UpperCenter, CentresLastLine = true };
        // The container's height of 0 is a start value that the fitter replaces with the height of
        // its contents. In a tall window its width is one cell less, 716 - 215 = 501.
        return Filling("GameLaunch", [new GameLaunchModalPanel(), new FocusReturn(), FrameTemplates.BelowBar()],
            Filling("m_BackgroundOverlay", [new BackdropButton(), new Panel { Fill = Look.Dim.WithAlpha(1) }]),
            Part("m_ModalContainer",
                [
                    new Panel { Corners = Look.PanelCorners, Shadows = Look.PanelShadows },
                    new VerticalGroup { Padding = new Padding(36, 36, 30, 24), Spacing = 26, ExpandWidth = true },
                    new ContentFitter { Height = ContentFit.Preferred },
                ],
                Part("modalTitle", Text(TextPreset.Large, DynamicTextAlignment.Centered)),
                Part("games", [grid], [.. Places.Select(place => Part(place, []))]),
                Part("m_NavigationMenu", [new VerticalGroup { ExpandWidth = true }], FinishButton()).Hidden(),
                DismissButton(),
                Filling("m_LoadingOverlay", [new Panel { Corners = Look.PanelCorners }, new LayoutElement { Ignore = true }],
                    Spinner("spinner", 7).At(Middle, new Vector2(52))))
                .At(Middle, new Vector2(BrowseTemplates.IsTall ? Width - Cell.X : Width, 0)),
            PressGuard.Create());
    }

    /// <summary>
    /// Ignored by the container's vertical group, so it keeps its corner and takes no row.
    /// </summary>
    private static SceneObject DismissButton() => Part("m_DismissButton",
        [
            new Button(),
            new Panel { Corners = Corners.Round, Fill = Look.Input },
            new StateTint { PressedScale = .94f },
            new LayoutElement { Ignore = true },
        ],
        FocusFrame("FocusMark", 10_000),
        Symbol("symbol", "Parts/Close", SymbolSize, Look.Ink)).At(Vector2.One, new Vector2(44), new Vector2(-18, -20));

    private static SceneObject FinishButton()
    {
        // The template brings its own name, so the one that the panel looks for is set afterwards.
        var button = Templates.Create(ButtonTemplates.StandardPath);
        button.Name = "m_FinishButton";
        return button;
    }
}
