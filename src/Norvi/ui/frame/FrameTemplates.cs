using Norvi.app.ui.animation;

namespace Norvi.app.ui;

/// <summary>The template of the root layout.</summary>
public static class FrameTemplates
{
    private const float BarHeight = 52;
    private const float FooterHeight = 84;

    public static void Register() => Templates.Register(LayoutManager.CoreLayoutPath, CoreLayout);

    /// <summary>From the ground up: later ones lie above.</summary>
    private static SceneObject CoreLayout() => Filling("CORE_LAYOUT", [new CorePanelLayout()],
        Filling("m_AcitivtyCanvas", [new CanvasGroup()],
            Filling("column", [new VerticalGroup { Padding = new Padding(0, 0, BarHeight, 0) }],
                Row("m_ActivityArea", new VerticalGroup()),
                Row("m_ActivityPanel", new LayoutElement { FlexibleWidth = 1, FlexibleHeight = 1 }),
                Footer("m_ActivityFooterBarSmall"),
                Footer("m_ActivityFooterBarLarge")),
            Filling("m_OverlayLayer", [])),
        Filling("m_GameLaunchModalLayer", []),
        ToolBar(),
        LoadingOverlay(),
        Filling("m_ModalLayer", []),
        Hidden(Filling("versionInfoLabel", [new Label { Align = Alignment.LowerRight, TakesPointer = false }])),
        Hidden(Filling("m_ScreenErrorLayer", [new Panel()])));

    private static SceneObject ToolBar()
    {
        var bar = Filling("ToolBarPanel", [new ToolBarPanel(), new Panel()],
            Filling("centerTitle", [new Label { Align = Alignment.MiddleCenter, Color = NorviColorPallette.DarkGrey, Weight = 700 }]));
        bar.Rect.AnchorMin = new(0, 1);
        bar.Rect.OffsetMin = new(0, -BarHeight);
        return bar;
    }

    private static SceneObject LoadingOverlay() => Filling("m_LoadingOverlay", [new LoadingPanel()],
        Filling("mPanelImage", [new Panel { Fill = Color.Clear }]),
        Filling("m_Overlay", [new Panel(), new AlphaAnimation()]),
        Hidden(Filling("mBackgroundImage", [new Image { TakesPointer = false }, new AlphaAnimation()])),
        new SceneObject("m_BackgroundPatternTiler") { Components = { new BackgroundPatternTiler() } },
        new SceneObject("m_Logo") { Components = { new Image { TakesPointer = false }, new AlphaAnimation() } },
        new SceneObject("m_Spinner") { Components = { new Ring { TakesPointer = false, Amount = 0.3f }, new AlphaAnimation() } });

    private static SceneObject Row(string name, Component layout) => new(name) { Components = { layout } };

    private static SceneObject Footer(string name) =>
        Hidden(Row(name, new LayoutElement { FlexibleWidth = 1, MinHeight = FooterHeight, PreferredHeight = FooterHeight }));

    private static SceneObject Hidden(SceneObject item)
    {
        item.ActiveSelf = false;
        return item;
    }

    private static SceneObject Filling(string name, Component[] components, params SceneObject[] children)
    {
        var made = new SceneObject(name);
        made.Rect.Stretch();
        foreach (var component in components) made.Components.Add(component);
        foreach (var child in children) made.Children.Add(child);
        return made;
    }
}
