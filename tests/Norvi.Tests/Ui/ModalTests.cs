/*
 * Exercises the dialogs of ModalManager in a running app: their queue, answers, guard against
 * hasty presses, links, scrolling, button layout and download progress. Ask queues an OK and
 * cancel dialog whose task ends when the dialog is shown, and a click on a button runs a callback
 * that writes to answers. AddToScreen puts a button on the activity panel beneath, which writes to
 * the same list, so a press that leaks through a dialog becomes visible there. The constructor
 * also redirects links into the list opened.
 */
using Norvi.app.activities;
using Norvi.app.activities.browse;
using Norvi.app.audio;
using Norvi.app.ui;
using Norvi.Engine;
using Norvi.shared.models;
using Norvi.Tests.Application;
using Norvi.Tests.Hosting;

namespace Norvi.Tests.Ui;

[Collection(ApplicationTests.Name)]
public sealed class ModalTests : IDisposable
{
    private readonly TestApp app = new();
    private readonly List<string> answers = [];
    private readonly List<Uri> opened = [];

    public ModalTests()
    {
        OpenUrl.Opener = address =>
        {
            opened.Add(address);
            return true;
        };
        app.UntilShown<BrowseActivity>();
        app.Pass(1);
    }

    public void Dispose() => app.Dispose();

    [Fact]
    public void Dialogs_show_one_after_another_and_keep_the_screen_beneath_from_use()
    {
        var beneath = AddToScreen("beneath");
        // All three are asked for before the first is answered; a task ends only when its dialog
        // has its turn, so the loop must answer one before it awaits the next.
        var shown = (Task<Modal>[])[Ask("first"), Ask("second"), Ask("third")];
        foreach (var (task, title) in shown.Zip((string[])["first", "second", "third"]))
        {
            app.Await(task);
            // The screen goes on to another page.
            LayoutManager.CoreLayout!.RemoveAndDestroyInstalledPanels();
            beneath = AddToScreen("beneath");
            Assert.Equal(title, Assert.Single(Titles));
            // This press is aimed beside the dialog's buttons. If it got through to the screen,
            // answers would hold beneath among the three titles.
            app.Host.Send(new PointerMoved(new(60, 60)));
            app.Host.Send(new PointerPressed(new(60, 60), PointerButton.Primary, true));
            app.Host.Send(new PointerPressed(new(60, 60), PointerButton.Primary, false));
            // Three Tabs are more than the two buttons, so the focus also has to go round without
            // leaving the dialog.
            for (var press = 0; press < 3; press++)
            {
                app.Press(Key.Tab);
                Assert.StartsWith("m_Button", Focus.Current!.Name);
            }
            // A new dialog ignores presses at first, so half a second passes before the answer.
            app.Pass(0.5);
            app.Click("m_ButtonA");
        }
        Assert.Equal(["first", "second", "third"], answers);
        Assert.False(ModalManager.IsDisplayingModal);
        app.Click(beneath);
        Assert.Equal("beneath", answers[^1]);
    }

    [Fact]
    public void Another_screen_ends_all_dialogs_and_can_be_used()
    {
        // The first dialog is shown at once, so its task has ended normally when the screen
        // changes; only the second and third are left to be cancelled.
        var asked = ((string[])["first", "second", "third"]).Select(title => Ask(title)).ToArray();
        app.Pass(0.5);
        app.Await(ActivityManager.SwitchToActivity<TrialScreen, TrialLayout>(new TrialLayout(), null));
        app.Pass(1);
        Assert.Empty(Titles);
        Assert.Empty(answers);
        // Whoever waited for one that never came does not wait for ever.
        Assert.Equal([false, true, true], asked.Select(task => task.IsCanceled));
        app.Click(AddToScreen("button"));
        Assert.Equal(["button"], answers);
    }

    [Fact]
    public void An_answer_can_neither_close_nor_stop_the_dialog_behind_it()
    {
        // The answer itself dismisses a dialog and then throws. The dismissal must hit first and
        // not second, which is next in the queue, and the exception has to end up in Faults while
        // the queue goes on.
        app.Await(Ask("first", () =>
        {
            ModalManager.CurrentModalDismiss();
            throw new InvalidDataException("The answer fails.");
        }));
        var second = Ask("second");
        app.Click("m_ButtonA");
        app.Await(second);
        Assert.Equal("second", Assert.Single(Titles));
        Assert.Contains(app.Faults, fault => fault.Contains("The answer fails."));
        ModalManager.CurrentModalDismiss();
        Assert.False(ModalManager.IsDisplayingModal);
    }

    [Fact]
    public void A_dialog_that_cannot_be_made_tells_its_caller_and_gives_way()
    {
        // The exception from CreateNewModal has to reach the awaiting caller, and the failed
        // request must leave the queue, or next would wait for ever.
        var broken = ModalManager.AddModalRequest(new BrokenRequest());
        var next = Ask("next");
        Assert.Equal("No dialog.", Assert.Throws<InvalidDataException>(() => app.Await(broken)).Message);
        app.Await(next);
        Assert.Equal("next", Assert.Single(Titles));
    }

    [Fact]
    public void Two_quick_presses_count_once_and_sound_once_each()
    {
        var sounds = 0;
        AudioManager.Instance.PlaybackController.Start += _ =>
        {
            sounds++;
            return Task.CompletedTask;
        };
        app.Await(Ask("first", () => answers.Add("yes"), () => answers.Add("no")));
        var second = Ask("second");
        app.Click("m_ButtonB");
        Assert.Equal((1, 1), (answers.Count, sounds));
        // The same click is made on second twice: right after it appears, without effect, and 0.5
        // s later, when it counts.
        app.Await(second);
        // What was meant for the first dialog does not answer the second one.
        app.Click("m_ButtonA");
        Assert.Equal(["no"], answers);
        Assert.Equal("second", Assert.Single(Titles));
        app.Pass(0.5);
        app.Click("m_ButtonA");
        Assert.Equal(["no", "second"], answers);
    }

    [Fact]
    public void A_double_press_of_a_key_opens_a_question_and_does_not_answer_it()
    {
        var opener = AddToScreen("opener");
        opener.Get<Button>()!.Clicked += () => Ask("question");
        Focus.Current = opener;
        app.Press(Key.Return);
        // Return comes about 0.2 s after the question was asked and Space at 0.4 s, and both are
        // ignored; the Return at 0.6 s answers. With the pauses of 0.5 s in other tests, this puts
        // the end of the guard roughly between 0.4 and 0.5 s.
        foreach (var key in (Key[])[Key.Return, Key.Space])
        {
            app.Pass(.2);
            app.Press(key);
        }
        Assert.Equal(["opener"], answers);
        app.Pass(.2);
        app.Press(Key.Return);
        Assert.Equal(["opener", "question"], answers);
    }

    [Theory]
    [InlineData("file:///etc/hosts", 0)]
    [InlineData("javascript:alert(1)", 0)]
    [InlineData("no address", 0)]
    [InlineData("https://example.com/a?b=c", 1)]
    public void A_notice_of_the_service_may_hold_anything_and_can_be_closed(string link, int addressesOpened)
    {
        // These 24 characters, repeated 500 times, make 12000, and the b tag is closed by the
        // wrong one, so neither length nor bad markup may break the dialog.
        var text = string.Concat(Enumerable.Repeat("<b>A very long text</i> ", 500));
        app.Await(ModalManager.SendNotificationModalRequest(text, text, true, text, link, () => answers.Add("closed"), (eModalIcon)7));
        Assert.Equal("UIAtlas/Exclamation", app["m_IconNotInRing"].Get<Image>()!.Sprite!.Name);
        app.Click("m_ButtonC");
        Assert.Equal(addressesOpened, opened.Count);
        Assert.True(ModalManager.IsDisplayingModal);
        app.Pass(0.6);
        app.Click("m_ButtonA");
        Assert.Equal(["closed"], answers);
    }

    [Fact]
    public void Only_a_text_that_is_too_long_has_a_scroll_bar_and_the_keys_turn_its_pages()
    {
        var hasBar = new List<bool>();
        for (var lines = 1; lines <= 30; lines++)
        {
            // Without clearing, the next dialog would queue behind the one still open and its task
            // would not end.
            ModalManager.ClearAll();
            app.Await(ModalManager.SendNotificationModalRequest("Title", string.Concat(Enumerable.Repeat("Text\n", lines)), false, null, null, null, default));
            app.Frames(6);
            hasBar.Add(app["texts"].Find<ScrollBar>() is not null);
        }
        Assert.Equal((false, true), (hasBar[0], hasBar[^1]));
        // Ordering puts false before true, so the equality holds only if the bar, once it appears
        // at some length, is there for every longer text.
        Assert.Equal(hasBar.Order(), hasBar);

        app.Press(Key.PageDown);
        app.Pass(1);
        Assert.Equal(0, app["texts"].Get<ScrollView>()!.Position.Y, .01);
    }

    [Theory]
    [InlineData("No", true)]
    [InlineData("Remind Me Later", false)]
    public void Two_buttons_share_a_row_only_where_both_captions_fit(string caption, bool sharesRow)
    {
        app.Await(ModalManager.AddModalRequest(
            new OKCancelModalRequest { Title = "Title", DismissButtonText = caption, OKCallback = () => { }, CancelCallback = () => { } }));
        app.Frames(6);
        // Equal Y means one row; the longer caption puts the buttons in two. The second check
        // makes sure that the caption fits its label in either case.
        Assert.Equal(sharesRow, app["m_ButtonA"].Rect.WorldRect.Y == app["m_ButtonB"].Rect.WorldRect.Y);
        Assert.True(app["buttonBText"].Get<Label>()!.Measure().X <= app["buttonBText"].Rect.Width);
    }

    [Fact]
    public void A_download_is_followed_until_its_owner_ends_the_dialog()
    {
        // The callback reads done each time it runs, so the test moves the download on by setting
        // it. The count shown is one higher, 1/3 for 0 done, and must stop short of 4/3 when 3 are
        // done.
        var done = 0;
        app.Await(ModalManager.SendDownloadModalRequest(
            modal =>
            {
                modal.SetProgress(done, 3, 12.345f, 0);
                modal.SetCurrentItem(null, "Animals", Language.British_English);
            },
            () => answers.Add("cancel"), 3));
        Assert.True(app.Sees("'Animals' (1/3)") && app.Sees("Downloading 12.35 MB") && app.Sees("Cancel"));
        // Cancel runs its callback but leaves the dialog up, and Escape does not close it either;
        // that is left to the dismissal at the end.
        app.Click("m_ButtonB");
        Assert.Equal(["cancel"], answers);
        Assert.True(ModalManager.IsDisplayingModal);
        app.Press(Key.Escape);
        Assert.True(ModalManager.IsDisplayingModal);

        done = 3;
        app.Pass(0.11);
        Assert.False(app.Sees("(4/3)"));
        app.Until(() => app.Sees("OK"), withinSeconds: 1);
        Assert.True(app.Sees("Download complete") && !app.Sees("Downloading 12.35 MB"));
        ModalManager.CurrentModalDismiss();
        app.NextFrame();
        Assert.Empty(Titles);
    }

    [Fact]
    public void A_panel_filled_by_a_screen_shows_what_it_is_given()
    {
        // The panel is put on the modal layer by hand, without ModalManager, so it stays up after
        // each answer and one panel serves to try all its controls.
        var panel = GameObjectUtils.CreateContext().CreatePrefab<ModalPanel>(DialogTemplates.StandardPath);
        LayoutManager.CoreLayout!.AttachGameObjectToPanel(CorePanelLayout.ePanel.ModalLayer, panel.Object);
        app.Await(panel.UpdateWithData(new ModalDescription
        {
            Title = "Title",
            Body = "Body",
            ButtonBText = "Only B",
            ButtonBDelegate = () => answers.Add("b"),
            CheckBoxText = "Never again",
            CheckBoxState = true,
            CheckboxToggle = on => answers.Add($"box {on}"),
            ShowCloseButton = true,
            CloseDelegate = () => answers.Add("close"),
            OutsideDelegate = () => answers.Add("outside"),
        }));
        Assert.True(app.Shows("m_ButtonB") && app.Shows("m_CloseButton"));
        Assert.False(app.Shows("m_ButtonA") || app.Shows("m_ButtonC"));
        // This one click accounts for box False; box True comes from filling the panel with
        // CheckBoxState true.
        app.Click("m_Checkbox");
        foreach (var name in (string[])["m_ButtonB", "m_CloseButton"])
        {
            app.Pass(0.6);
            app.Click(name);
        }
        app.Pass(0.6);
        app.Host.Send(new PointerPressed(new(100, 400), PointerButton.Primary, true));
        app.Host.Send(new PointerPressed(new(100, 400), PointerButton.Primary, false));
        app.NextFrame();
        Assert.Equal(["box True", "box False", "b", "close", "outside"], answers);
        // Filling the panel again must clear what the first description left.
        app.Await(panel.UpdateWithData(new ModalDescription { Title = "Empty" }));
        Assert.False(app.Shows("m_ButtonB"));
    }

    private static string[] Titles =>
        [.. Scene.Root.Descendants("modalTitle").Where(title => title.ActiveInHierarchy).Select(title => title.Get<Label>()!.Text)];

    private SceneObject AddToScreen(string name)
    {
        var button = TemplateParts.Filling(name, [new Panel(), new Button()]);
        button.Get<Button>()!.Clicked += () => answers.Add(name);
        LayoutManager.CoreLayout!.AttachGameObjectToPanel(CorePanelLayout.ePanel.ActivityPanel, button);
        return button;
    }

    /// <summary>
    /// Unless told otherwise, OK records the title and cancel does nothing.
    /// </summary>
    private Task<Modal> Ask(string title, ModalDismissCallback? yes = null, ModalDismissCallback? no = null) => ModalManager.AddModalRequest(
        new OKCancelModalRequest { Title = title, Message = "Text", OKCallback = yes ?? (() => answers.Add(title)), CancelCallback = no ?? (() => { }) });

    private sealed class BrokenRequest : IModalConstructor
    {
        public Modal CreateNewModal() => throw new InvalidDataException("No dialog.");
    }
}
