/*
 * Tests where key presses go: Tab and the arrow keys, Return on forms and buttons, and the focus
 * during dialogs, loading and repeated layout. The constructor clears the browse screen's panels
 * and puts three button fields on the activity panel, and its event handlers write next, previous
 * and submit into told. The tests then set Focus.Current or press keys, and compare the focused
 * name or the order of entries in told.
 */
using Norvi.app.activities.browse;
using Norvi.app.events.input;
using Norvi.app.events.ui;
using Norvi.app.system;
using Norvi.app.ui;
using Norvi.Engine;
using Norvi.Tests.Hosting;
using Norvi.util.eventsystem;
using static Norvi.app.ui.CorePanelLayout;

namespace Norvi.Tests.Ui;

[Collection(ApplicationTests.Name)]
public sealed class InputManagerTests : IDisposable
{
    private readonly TestApp app = new();
    private readonly List<string> told = [];

    public InputManagerTests()
    {
        app.UntilShown<BrowseActivity>();
        app.Pass(1);
        LayoutManager.CoreLayout!.RemoveAndDestroyInstalledPanels();
        // Browser mode shows the back button, which gives the first test a control that Tab has to
        // pass over.
        LayoutManager.CoreLayout.NavigationBar.SetToolbarMode(ToolBarPanel.ToolBarMode.Browser);
        AddFields(ePanel.ActivityPanel, "first", "second", "third");
        var events = EventQueue.CreateEventRegistry();
        events.RegisterEventHandler<NextItemEvent>(_ => told.Add("next"));
        events.RegisterEventHandler<PreviousItemEvent>(_ => told.Add("previous"));
        events.RegisterEventHandler<SubmitFormEvent>(_ => told.Add("submit"));
        app.NextFrame();
    }

    private static string? Focused => Focus.Current?.Name;

    public void Dispose() => app.Dispose();

    [Fact]
    public void Tab_goes_round_the_fields_of_the_screen_without_the_bar()
    {
        Assert.True(app.Shows("m_BackButton"));
        var visited = new List<string?>();
        // 0 is Tab without a modifier. Four of them go first, second, third and round to first;
        // Shift then steps back to third and second.
        foreach (var modifiers in (KeyModifiers[])[0, 0, 0, 0, KeyModifiers.Shift, KeyModifiers.Shift])
        {
            app.Press(Key.Tab, modifiers);
            visited.Add(Focused);
        }
        Assert.Equal(["first", "second", "third", "first", "third", "second"], visited);
        Focus.Current = null;
        app.Press(Key.Tab, KeyModifiers.Shift);
        Assert.Equal("third", Focused);
    }

    [Fact]
    public void Return_submits_the_form_unless_it_clicks_a_button()
    {
        // Nothing has the focus here, so Return submits the form.
        app.Press(Key.Return);
        Focus.Current = app["second"];
        app["second"].Get<Button>()!.Clicked += () => told.Add("clicked");
        app.Press(Key.Return);
        // With its button replaced by an InputField the third field has nothing to click, and
        // Return submits from it.
        app["third"].Components.Add(new InputField());
        app["third"].Get<Button>()!.Remove();
        Focus.Current = app["third"];
        app.Press(Key.Return);
        Focus.Current = null;
        app.Press(Key.Right);
        app.Press(Key.Up);
        Assert.Equal(["submit", "clicked", "submit", "next", "previous"], told);
    }

    [Fact]
    public void Keys_do_nothing_while_the_screen_loads()
    {
        Focus.Current = app["second"];
        app["second"].Get<Button>()!.Clicked += () => told.Add("clicked");
        // The focused button would answer to Return, so an empty list shows that loading blocks
        // the key; the same press works once loading is over.
        EventQueue.SendEvent(new DisplayLoadingEvent());
        app.NextFrame();
        app.Press(Key.Return);
        Assert.Empty(told);
        EventQueue.SendEvent(new DisplayLoadingEvent(false));
        app.NextFrame();
        app.Press(Key.Return);
        Assert.Equal(["clicked"], told);
    }

    [Fact]
    public void A_dialog_keeps_the_keys_to_itself()
    {
        app.Await(ModalManager.SendTwoButtonVerticalStackedModalRequest("Title", "Text", "Yes", "No", () => { }, () => { }, eModalIcon.Book));
        foreach (var expected in (string[])["m_ButtonC", "m_ButtonB", "m_ButtonC"])
        {
            Assert.Equal(expected, Focused);
            app.Press(Key.Tab);
        }
        // With no next and no submit reported, the keys do not get through to the fields behind,
        // even after the dialog has lost the focus.
        app.Press(Key.Right);
        Focus.Current = null;
        app.Press(Key.Return);
        Assert.Empty(told);
    }

    [Fact]
    public void Return_answers_a_dialog_also_after_a_click_on_its_text()
    {
        app.Await(ModalManager.SendFreePlayRegisterPromptRequest(() => told.Add("yes"), () => told.Add("no")));
        app.Click("modalTitle");
        app.Pass(.5);
        app.Press(Key.Return);
        Assert.Equal(["yes"], told);
    }

    [Fact]
    public void The_choice_of_games_has_the_keys_again_after_a_dialog_above_it()
    {
        // This field is on the layer of the game launcher. Once the dialog is gone, Tab must find
        // it twice in a row, going round to itself, and not the three on the activity panel.
        AddFields(ePanel.GameLaunchModalLayer, "game");
        app.Await(ModalManager.SendNotificationModalRequest("Title", "Text", false, null, null, null, eModalIcon.Book));
        ModalManager.CurrentModalDismiss();
        foreach (var _ in (int[])[1, 2])
        {
            app.Press(Key.Tab);
            Assert.Equal("game", Focused);
        }
    }

    [Fact]
    public void The_focus_comes_back_when_the_screen_is_laid_out_again()
    {
        var selection = SystemManager.Instance.SelectionManager;
        selection.SelectableFields.Clear();
        foreach (var name in (string[])["first", "second", "third"]) selection.Register(app[name]);
        // Registering a field again gives back its place, 1, and not a new one.
        Assert.Equal(1, selection.Register(app["second"]));
        Focus.Current = app["second"];
        app.NextFrame();

        // The flag is up while loading starts and the focus drops to null; the update after it
        // must still know that second was focused.
        selection.RefreshingLayout = true;
        EventQueue.SendEvent(new DisplayLoadingEvent());
        Focus.Current = null;
        app.NextFrame();
        selection.RefreshingLayout = false;
        app.Await(DynamicUIManager.UpdateUIElements(true));
        Assert.Equal("second", Focused);
    }

    [Fact]
    public void A_control_that_is_no_field_keeps_the_focus_when_the_screen_is_laid_out_again()
    {
        // Only first is registered, so second can be kept only because it has the focus, not
        // because it is a selectable field.
        SystemManager.Instance.SelectionManager.Register(app["first"]);
        app.Press(Key.Tab);
        app.Press(Key.Tab);
        app.Await(DynamicUIManager.UpdateUIElements(true));
        Assert.Equal("second", Focused);
    }

    [Fact]
    public void A_text_box_keeps_the_focus_when_the_screen_is_laid_out_again()
    {
        SystemManager.Instance.SelectionManager.Register(app["first"]);
        var box = GameObjectUtils.CreateContext().CreatePrefab<MenuEditableTextBox>(MenuTemplates.EditableTextPath);
        LayoutManager.CoreLayout!.AttachGameObjectToPanel(ePanel.ActivityPanel, box.Object);
        app.NextFrame();
        // The focus visits the registered field before the box, so falling back to that field
        // would show up as a wrong name.
        foreach (var field in (SceneObject[])[app["first"], box.TextField.Object])
        {
            Focus.Current = field;
            app.NextFrame();
        }
        app.Await(DynamicUIManager.UpdateUIElements(true));
        Assert.Equal("inputField", Focused);
    }

    private static void AddFields(ePanel layer, params string[] names) =>
        AddFields(LayoutManager.CoreLayout!.GetParentForPanel(layer)!, names);

    /// <summary>
    /// Each field is 40 high and sits 50 below the one before, at -10, -60 and -110, so they do not
    /// overlap.
    /// </summary>
    private static void AddFields(SceneObject parent, params string[] names)
    {
        for (var place = 0; place < names.Length; place++)
        {
            var field = new SceneObject(names[place]) { Components = { new Panel(), new Button() } };
            field.Rect.Place(new(.5f, 1), new(200, 40), new(0, -50 * place - 10));
            LayoutManager.CoreLayout!.AttachGameObjectToParent(parent, field);
        }
    }
}
