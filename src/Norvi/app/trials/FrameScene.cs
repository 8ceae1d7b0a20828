/*
 * Shows the root layout in four language settings, one after the other. Open registers the
 * templates, adds the services and installs the layout before it attaches a transparent button
 * that catches the clicks. Show then sets language, colours, background and title for one turn,
 * and ends with a full update after a delay.
 */
using static Norvi.app.ui.ToolBarPanel;

namespace Norvi.app.system;

/// <summary>The root layout without any screen, to look at in a real window. Each click on its ground goes on to another language.</summary>
internal static class FrameScene
{
    private static readonly (Language Language, bool ShowsPicture)[] Turns =
    [
        (Language.Unknown, false),
        (Language.French, false),
        (Language.Spanish, true),
        (Language.Chinese_Mandarin, true),
    ];

    public static void Open()
    {
        FrameTemplates.Register();
        Scene.Root.Children.Add(new SceneObject("services") { Components = { new FontManager(), new NorviLanguageImageColorPallette() } });
        LayoutManager.InstallLayout();

        var turn = 0;
        var button = new Button();
        // Counts up before the remainder is taken, so the first click shows entry 1 and the fourth
        // returns to 0. Show isn't awaited: a click during the delay starts another turn beside
        // the running one.
        button.Clicked += () => Show(++turn % Turns.Length).RunWithoutAwait();
        LayoutManager.CoreLayout!.AttachGameObjectToPanel(
            CorePanelLayout.ePanel.ActivityPanel, TemplateParts.Filling("ground", [new Panel { Fill = Color.Clear }, button]));
        Show(turn).RunWithoutAwait();
    }

    /// <summary>Loads for a while, as a change of screen does.</summary>
    private static async Task Show(int turn)
    {
        await Frame.Next;
        var (language, showsPicture) = Turns[turn];
        LanguageManager.SelectedLanguage = language;
        NorviLanguageImageColorPallette.SetColorForLanguage(language);
        EventQueue.SendEvent(new BackroundPatternUpdatedEvent(language));
        EventQueue.SendEvent(new EnableBackgroundImageEvent(showsPicture));
        // Always the opposite of the picture, so each turn asks for exactly one of the two
        // backgrounds.
        EventQueue.SendEvent(new EnableBackgroundPatternEvent(!showsPicture));
        EventQueue.SendEvent(new DisplayLoadingEvent());
        var bar = LayoutManager.CoreLayout!.NavigationBar;
        bar.CenterTitle = language == Language.Unknown ? "Browse All Languages" : Languages.GetName(language);
        bar.SetToolbarMode(language == Language.Unknown ? ToolBarMode.Home : ToolBarMode.Browser);
        await TaskUtility.Delay(2000);
        await DynamicUIManager.UpdateUIElements(full: true);
    }
}
