/*
 * Starts the application and lays a page of four widget columns over its home screen. Open
 * subscribes to completed activity changes; when a BrowseActivity is current, Show attaches the
 * page to the overlay layer and hands each column to one of the Add methods. The widgets on the
 * page are created from a single context that Show makes and passes down. The dialog buttons lead
 * on to ModalManager, to ListsPage or to the help overlay, which gets a context of its own.
 * Asynchronous work is started with RunWithoutAwait, so the event handler and the clicks return
 * without waiting for it.
 */
using System.Numerics;
using static Norvi.app.ui.TemplateParts;

namespace Norvi.app.system;

/// <summary>The application, and over its home screen a page with the interface's own parts and buttons that open its dialogs.</summary>
internal static class WidgetsScene
{
    /// <summary>
    /// The blank at the end keeps the copies apart when AddDialogs repeats the text 40 times;
    /// AddFields trims it off for a single use.
    /// </summary>
    private const string LongText = "A text may be longer than the window is high. Then it scrolls, and the buttons stay where they are. ";

    public static void Open()
    {
        ApplicationScene.Open();
        // The handler stays subscribed, so the page is built at every completed change that ends
        // on a BrowseActivity, not just at the first.
        ActivityManager.OnActivityChangeComplete += () =>
        {
            if (ActivityManager.CurrentActivity is BrowseActivity) Show().RunWithoutAwait();
        };
    }

    private static async Task Show()
    {
        var widgets = GameObjectUtils.CreateContext();
        // The column names are the keys for the FindChild calls below, whose results are taken as
        // non-null. Rename a column in both places.
        var page = Filling("page",
            [
                new Panel(),
                new PaperTint(),
                new HorizontalGroup { Padding = new Padding(40, 40, 80, 24), Spacing = 40, ExpandWidth = true },
            ],
            Column("buttons"), Column("fields"), Column("rounds"), Column("dialogs"));
        LayoutManager.CoreLayout!.AttachGameObjectToPanel(CorePanelLayout.ePanel.OverlayLayer, page);
        AddButtons(widgets, page.FindChild("buttons")!);
        AddFields(widgets, page.FindChild("fields")!);
        AddRounds(widgets, page.FindChild("rounds")!);
        AddDialogs(widgets, page.FindChild("dialogs")!);
        // This comes last so that the full update takes in the widgets that the four Add methods
        // have just attached.
        await DynamicUIManager.UpdateUIElements(full: true);
    }

    /// <summary>
    /// All columns state the same widths, 0 and 0 with a flexible weight of 1, so that the page's
    /// width is shared out by weight and not by how wide the content of a column is.
    /// </summary>
    private static SceneObject Column(string name) => Part(name,
        [new VerticalGroup { Spacing = 16, ExpandWidth = true }, new LayoutElement { MinWidth = 0, PreferredWidth = 0, FlexibleWidth = 1 }]);

    /// <summary>
    /// Gives null instead of throwing while UIAssets is null, so callers may hand a null sprite to
    /// a widget.
    /// </summary>
    private static Sprite? Picture(string name) => SpriteAssets.UIAssets?.Find("UIAtlas/" + name);

    /// <summary>
    /// Creates the prefab in the given context and only then hangs its object under the parent, so
    /// the order of calls is the order of the children. T has to be a component that the prefab at
    /// that path provides.
    /// </summary>
    private static T Add<T>(this SceneObject parent, IGameObjectContext widgets, string path) where T : Component
    {
        var widget = widgets.CreatePrefab<T>(path);
        widget.Object.SetParent(parent);
        return widget;
    }

    /// <summary>
    /// Returns the button so that a caller can go on to set its icon, spinner or interactable state
    /// in the same statement.
    /// </summary>
    private static StandardMenuButton AddButton(
        this SceneObject parent, IGameObjectContext widgets, string text, string path = ButtonTemplates.StandardPath)
    {
        var button = parent.Add<StandardMenuButton>(widgets, path);
        button.Text = text;
        return button;
    }

    private static void AddButtons(IGameObjectContext widgets, SceneObject column)
    {
        column.AddButton(widgets, "Start");
        column.AddButton(widgets, "Login").SetIcon(Picture("SmallIcon-Login"));
        column.AddButton(widgets, "Disabled").Button.Interactable = false;
        column.AddButton(widgets, "Busy").EnableLoadingSpinner(true);
        column.AddButton(widgets, "Larger", ButtonTemplates.LargerPath);
        column.AddButton(widgets, "Forgotten Password", ButtonTemplates.OutlinedPath).SetIcon(Picture("SmallIcon-Question"));
        var pair = column.Add<DoubleMenuButton>(widgets, ButtonTemplates.DoublePath);
        pair.SetButtonText("Yes", "Not now", Language.Unknown, Language.Unknown);
        pair.SetSpriteA(Picture("SmallIcon-Tick"));
        var choice = column.Add<DoubleButtonLargeIcon>(widgets, ButtonTemplates.DoubleLargeIconPath);
        choice.SetButtonText("Listen", "Speak", Language.Unknown, Language.Unknown);
        choice.SetImageA(Picture("Speaker"));
        choice.SetImageB(Picture("Snail"));
        choice.EnableHighlight(true, DoubleButtonLargeIcon.DefaultHighightButton.BUTTON_A);
        column.Add<DoubleSmallTextOnlyButton>(widgets, ButtonTemplates.DoubleTextPath).SetButtonText("Terms and conditions", "Privacy policy");
    }

    private static void AddFields(IGameObjectContext widgets, SceneObject column)
    {
        var email = column.Add<MenuEditableTextBox>(widgets, MenuTemplates.EditableTextPath);
        email.TextLabel = "Email";
        // The sample address goes to the text field through the validator; Text itself is not set
        // here, unlike in the password and message boxes.
        NorviStringValidator.SetTemporaryText(email.TextField, "name@example.com");
        var password = column.Add<MenuEditableTextBox>(widgets, MenuTemplates.EditableTextPath);
        (password.TextLabel, password.TextField.Kind, password.Text) = ("Password", ContentKind.Password, "password");
        password.UseLoadingSpinner(true);
        password.EnableLoadingSpinner(true);
        var message = column.Add<MenuEditableTextBox>(widgets, MenuTemplates.EditableTextPath);
        (message.TextLabel, message.NumberOfRows, message.Text) = ("Message", 3, LongText.Trim());
        var search = column.Add<MenuEditableTextBox>(widgets, MenuTemplates.SearchBoxPath);
        NorviStringValidator.SetTemporaryText(search.TextField, "Enter a language or country");
        var sound = column.Add<ToggleSwitch>(widgets, MenuTemplates.TogglePath);
        sound.Text = "Sound effects";
        sound.SetToggle(true);
        column.Add<ToggleSwitch>(widgets, MenuTemplates.TogglePath).Text = "Display transliteration";
        column.Add<Norvi.Engine.Slider>(widgets, MenuTemplates.ValueSliderPath).Value = .4f;
    }

    private static void AddRounds(IGameObjectContext widgets, SceneObject column)
    {
        var row = Part("row", [new HorizontalGroup { Spacing = 10, Alignment = Alignment.MiddleCenter }]);
        row.SetParent(column);
        foreach (var path in (string[])[ButtonTemplates.CirclePath, ButtonTemplates.PlayPath, ButtonTemplates.LargeCirclePath])
        {
            var button = row.Add<IconButton>(widgets, path);
            button.SetSprite(Picture(path == ButtonTemplates.LargeCirclePath ? "ButtonIcon-Record" : "Speaker"));
            // Declared inside the loop, so each button's handler captures a flag of its own. The
            // first click turns it to true and plays BUTTON_ANIM_IN, the second turns it back and
            // plays BUTTON_ANIM_OUT.
            var plays = false;
            button.Button.Clicked += () =>
            {
                plays = !plays;
                button.PlayAnimation(plays ? IconButton.BUTTON_ANIM_IN : IconButton.BUTTON_ANIM_OUT, false, true);
            };
        }
        var off = row.Add<IconButton>(widgets, ButtonTemplates.CirclePath);
        off.SetSprite(Picture("Snail"));
        off.SetInteractable(false);

        var pips = column.Add<ProgressPips>(widgets, DialogTemplates.PipsPath);
        // The pips have to be created before they can be updated: six are made, then the state is
        // set to 4.
        pips.CreateProgressPips(widgets, 6);
        pips.UpdatePips(4);
        var bar = column.Add<GameDownloadProgress>(widgets, DialogTemplates.DownloadPath);
        bar.ShowDownloadProgress(true, "", 0);
        bar.UpdateDownloadProgress(.6f, true, "Downloading 12.30 MB");
        column.Add<TextBlock>(widgets, MenuTemplates.LabelPath).SetText("A label");
        column.Add<TextBlock>(widgets, MenuTemplates.TextPath).SetText("A paragraph, which may well be longer than one line.");
        var slide = column.Add<IconWithText>(widgets, MenuTemplates.PicturePath);
        slide.SetSprite(Picture("Norvi-Account"));
        slide.SetText("Above", "Below");
        column.Add<ImageButton>(widgets, ButtonTemplates.ImagePath).SetIcon(Picture("Settings"));
    }

    private static void AddDialogs(IGameObjectContext widgets, SceneObject column)
    {
        Opens("One", () => Ask(1));
        Opens("Two", () => Ask(2));
        Opens("Three", () => Ask(3));
        Opens("Four", () => Ask(4));
        // Ask returns without waiting for an answer, so one click hands over three requests in a
        // row, with one, two and three buttons.
        Opens("Queue", () =>
        {
            for (var buttons = 1; buttons <= 3; buttons++) Ask(buttons);
        });
        // The text has 100 characters, so 40 copies make a message of 4,000.
        Opens("Long", () => Notify(string.Concat(Enumerable.Repeat(LongText, 40))));
        Opens("Download", Download);
        Opens("Lists", () => ListsPage.Show(widgets).RunWithoutAwait());
        // Help disposes its context when the start handler runs, so it gets a new one for each
        // click. With the page's context it would dispose what the columns were created from.
        Opens("Help", () => Help(GameObjectUtils.CreateContext()).RunWithoutAwait());

        // Also names the object after its text, which AddButton doesn't do. The click goes through
        // the throttled subscription, unlike the round buttons, which use Clicked directly.
        void Opens(string name, Action open)
        {
            var button = column.AddButton(widgets, name, ButtonTemplates.OutlinedPath);
            button.Object.Name = name;
            button.Button.AddOnClickThrottled(open);
        }
    }

    /// <summary>
    /// The number of buttons is expressed by the callbacks alone; the four texts are passed in any
    /// case. Ask(2) sets the OK and cancel callbacks and leaves the third and fourth null.
    /// </summary>
    private static void Ask(int buttons) => ModalManager.AddModalRequest(new OKCancelModalRequest
    {
        Title = "Recall Game",
        Message = "You have successfully recalled all phrases in this topic. Would you like to reset and play again?",
        Icon = Picture("ActivityIcon-Recall"),
        OKButtonText = "Yes",
        DismissButtonText = "No",
        ThirdButtonText = "Another game",
        FourthButtonText = "Remind me later",
        OKCallback = Nothing,
        CancelCallback = buttons > 1 ? Nothing : null,
        ThirdButtonCallback = buttons > 2 ? Nothing : null,
        FourthButtonCallback = buttons > 3 ? Nothing : null,
    }).RunWithoutAwait();

    private static void Notify(string text) => ModalManager
        .SendNotificationModalRequest("A notice", text, true, "A link that leads nowhere", "file:///", null, (eModalIcon)7)
        .RunWithoutAwait();

    private static void Download()
    {
        // Read once per click and captured by the callback below, so a dialog opened later counts
        // from its own start.
        var begun = Clock.Now;
        ModalManager.SendDownloadModalRequest(
            modal =>
            {
                // The step follows from the time elapsed, not from the number of calls, so it
                // doesn't matter how often the dialog calls back. The cast drops the fraction: 7
                // seconds after the click, 7 / 3 gives 2.
                modal.SetProgress((int)((Clock.Now - begun) / 3), 5, 12.3f, 0);
                modal.SetCurrentItem(Resources.Load<Sprite>("TopicIcons/animals"), "Animals", Language.British_English);
            },
            ModalManager.CurrentModalDismiss, 5).RunWithoutAwait();
    }

    private static async Task Help(IGameObjectContext widgets)
    {
        var layout = LayoutManager.CoreLayout!;
        NorviLanguageImageColorPallette.SetColorForLanguage(Language.French);
        // Registered before the overlay is shown, so that the handler is in place by the time the
        // user can start. It hides the overlay first and then disposes the context that the
        // overlay was given.
        GameHelp.SetStart(GameType.EasyGame, () =>
        {
            layout.HideGameHelpOverlay();
            widgets.Dispose();
        });
        layout.ShowGameHelpOverlay(widgets, GameType.EasyGame, Language.French, "animals", eActivityType.va);
        // Runs ten times, from 0 to about .9, with a delay after each step. A progress of 1 isn't
        // reported; the loop ends there and the help button is displayed instead.
        for (var progress = 0f; progress < 1; progress += .1f)
        {
            layout.UpdateDownloadProgress(progress, true);
            await TaskUtility.Delay(500);
        }
        layout.DisplayHelpButton();
    }

    /// <summary>
    /// Has no effect when called, but as a real delegate it sets a button in Ask apart from those
    /// whose callback is null.
    /// </summary>
    private static void Nothing() { }
}
