/*
 * Builds the root layout on its own and steps it through a few languages. Open registers the
 * templates and adds the services, then starts the asynchronous Show, which installs the layout,
 * lays a clickable ground in it and draws the first language. Each click calls the other Show with
 * a higher turn, which sets the language, colours, background and bar together.
 */
using Norvi.app.events.ui;
using Norvi.app.topics;
using Norvi.util.eventsystem;
using Norvi.util.fonts;

namespace Norvi.app.ui;

/// <summary>The root layout without any screen, to look at in a real window. Each click on its ground shows it with another language.</summary>
internal static class FrameScene
{
    /// <summary>
    /// Unknown comes first, so the scene opens in the Home mode of the bar; the others use Browser.
    /// </summary>
    private static readonly Language[] Shown = [Language.Unknown, Language.French, Language.Spanish, Language.Chinese_Mandarin];

    public static void Open()
    {
        // Puts the layout's template under its path before Show calls InstallLayout.
        FrameTemplates.Register();
        Scene.Root.Children.Add(new SceneObject("services") { Components = { new FontManager(), new NorviLanguageImageColorPallette() } });
        // Not awaited: Open returns once Show reaches its first await, with the layout installed
        // and the ground attached.
        _ = Show();
    }

    private static async Task Show()
    {
        LayoutManager.InstallLayout();
        ToolBarDestinations.OpenSettings = static () => { };
        var layout = LayoutManager.CoreLayout!;
        var ground = new SceneObject("ground") { Components = { new Panel { Fill = Color.Clear }, new Button() } };
        ground.Rect.Stretch();
        layout.AttachGameObjectToPanel(CorePanelLayout.ePanel.ActivityPanel, ground);
        var turn = 0;
        ground.Get<Button>()!.Clicked += () => Show(layout, ++turn);
        // The layout registers its background handlers in OnStart, and the events sent below only
        // count once that has run.
        await Frame.Next;
        Show(layout, turn);
        // OnStart also turns the loading overlay on, so this wait leaves time to look at it.
        await Task.Delay(TimeSpan.FromSeconds(3), Clock.Provider);
        await DynamicUIManager.UpdateUIElements(true);
    }

    private static void Show(CorePanelLayout layout, int turn)
    {
        // Wraps round: turn 1 is French, 3 is Chinese_Mandarin, and 4 % 4 = 0 is Unknown again.
        var language = Shown[turn % Shown.Length];
        LanguageManager.SelectedLanguage = language;
        NorviLanguageImageColorPallette.SetColorForLanguage(language);
        EventQueue.SendEvent(new BackroundPatternUpdatedEvent(language));
        EventQueue.SendEvent(new EnableBackgroundPatternEvent(true));
        layout.NavigationBar.CenterTitle = language == Language.Unknown ? "Browse All Languages" : language.ToString();
        layout.NavigationBar.SetToolbarMode(language == Language.Unknown ? ToolBarPanel.ToolBarMode.Home : ToolBarPanel.ToolBarMode.Browser);
    }
}
