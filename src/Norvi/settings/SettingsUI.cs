using static Norvi.app.activities.ActivityPage;
using static Norvi.app.events.settings.SettingsActivityButtonEvent;
using TextPreset = Norvi.app.ui.DynamicTextStyleData.TextStylePreset;

namespace Norvi.app.activities.settings;

/// <summary>
/// Builds the pages of the settings, each from nothing, and tells what is pressed by events. What the screen asks of a control that
/// the present page does not have is not done.
/// </summary>
public sealed partial class SettingsUI : ActivityUI<SettingsLayout>
{
    private const string Tick = "UIAtlas/SmallIcon-Tick";

    private readonly List<MenuEditableTextBox> fields = [];

    /// <summary>Ends with the page, not only with the screen.</summary>
    private IGameObjectContext? widgets;
    private MenuPage page = null!;
    private ePage? builtPage;

    /// <summary>The widgets of a form, top to bottom. They stand on a card.</summary>
    private SceneObject[] formRows = [];

    /// <summary>What a page that is no form fills the screen with.</summary>
    private SceneObject? wholePage;

    /// <summary>Where the keys begin.</summary>
    private MenuEditableTextBox? firstField;

    public override async Task LoadAllPrefabs(IActivityUIContext<SettingsLayout> context)
    {
        var shown = context.Layout.CurrentPage;
        // The same page once more, as in a window of another shape, keeps what was typed.
        string[] typed = shown == builtPage ? [.. fields.Select(field => field.Text)] : [];
        Remove();
        await SpriteAssets.LoadUIAsync();
        if (context.CancellationToken.Cancelled) return;
        // A switch takes its colour when it is made.
        ColourSwitcher.SwitchColor(NorviColorPallette.Blue);
        page = new MenuPage(widgets = GameObjectUtils.CreateContext());
        builtPage = shown;
        await LoadPage(shown, context);
        foreach (var (field, text) in fields.Zip(typed)) field.Text = text;
    }

    public override async Task LayoutPrefabs(IActivityUIContext<SettingsLayout> context)
    {
        EventQueue.SendEvent(new EnableBackgroundImageEvent(false));
        EventQueue.SendEvent(new BackroundPatternUpdatedEvent(UserDataManager.UserProfileData.LastPlayedLanguage));
        EventQueue.SendEvent(new EnableBackgroundPatternEvent(true));
        if (builtPage == ePage.SettingsConnectBbAccount) ShowConnectBbError(context.Layout.ConnectBbErrorMessage);
        if (wholePage is null) page.Show(formRows);
        else LayoutManager.CoreLayout!.AttachGameObjectToPanel(CorePanelLayout.ePanel.ActivityPanel, wholePage);
        if (builtPage == ePage.SettingsSelectSourceLanguage) LayoutSettingsSelectSourceLanguagePage();
        EventQueue.SendEvent(new DisplayLoadingEvent(true));
        await DynamicUIManager.UpdateUIElements(full: true);
        if (firstField is { Alive: true } && !ModalManager.IsDisplayingModal && Focus.Current?.IsBelow(page.Column) != true)
            Focus.Current = firstField.TextField.Object;
    }

    public override void Remove()
    {
        languageButtonCache?.Dispose();
        base.Remove();
        widgets?.Dispose();
        if (builtPage == ePage.SettingsSelectSourceLanguage) SpriteAssets.ReleaseLanguages();
        fields.Clear();
        (languageButtonCache, widgets, builtPage, formRows, wholePage, firstField) = (null, null, null, [], null, null);
    }

    private static void Send(eButtonID button) => EventQueue.SendEvent(new SettingsActivityButtonEvent(button));

    private static void SetTitle(GUIPhraseKey title) => MenuPage.SetTitle(title.Translate());

    /// <summary>A button whose request is under way has a spinner in place of its text, and can't be pressed again.</summary>
    private static void SetBusy(StandardMenuButton? button, bool isBusy)
    {
        if (button is not { Alive: true }) return;
        button.EnableLoadingSpinner(isBusy);
        button.Button.Interactable = !isBusy;
    }

    private static void ResetFields(params MenuEditableTextBox?[] boxes)
    {
        foreach (var box in boxes)
        {
            if (box is { Alive: true }) box.Text = "";
        }
    }

    /// <summary>A field also ends when its page goes.</summary>
    private static void WhenEnded(MenuEditableTextBox box, Action act) => box.TextField.Ended += _ =>
    {
        if (box.Alive) act();
    };

    private async Task LoadPage(ePage shown, IActivityUIContext<SettingsLayout> context)
    {
        var layout = context.Layout;
        switch (shown)
        {
            case ePage.SettingsMain: LoadSettingsMainPage(layout); break;
            case ePage.SettingsSelectSourceLanguage: await LoadSettingsSelectSourceLanguagePage(context); break;
            case ePage.SettingsAbout: await LoadSettingsAboutPage(context); break;
            case ePage.SettingsEditDetails: LoadSettingsEditDetailsPage(layout); break;
            case ePage.SettingsEditEmail: LoadSettingsEditEmailPage(); break;
            case ePage.SettingsEditPassword: LoadSettingsEditPasswordPage(layout); break;
            case ePage.SettingsConnectBbAccount: LoadConnectBbAccountPage(layout); break;
            case ePage.SettingsConnectBbSuccess: LoadConnectBbSuccessPage(); break;
            case ePage.SettingsConvertShibbolethAccount: LoadConvertShibbolethPage(); break;
            default: Log.Message($"No LAYOUT for : {shown}"); break;
        }
    }

    private MenuEditableTextBox Field(string name, GUIPhraseKey caption, ContentKind kind, int characterLimit, string text = "")
    {
        var field = page.Field(name, caption.Translate(), kind, characterLimit);
        field.Text = text;
        fields.Add(field);
        return field;
    }

    /// <summary>The button that ends a form. Return in one of the fields above it presses it too.</summary>
    private StandardMenuButton SubmitButton(string name, GUIPhraseKey text, string? icon, Action submit)
    {
        var button = page.Button(name, text.Translate(), icon, submit);
        foreach (var field in fields) field.TextField.Submitted += _ => button.Button.OnSubmit();
        return button;
    }

    /// <summary>Names what stands below it.</summary>
    private SceneObject Caption(string name, GUIPhraseKey text)
    {
        var caption = page.Create<TextBlock>(MenuTemplates.LabelPath, name);
        caption.SetSize(TextPreset.Standard);
        caption.SetText(text.Translate());
        return caption.Object;
    }

    /// <summary>Parts what is said from what is asked, and the fields from their button.</summary>
    private SceneObject Gap() => page.Spacer("gap");

    /// <summary>Makes the page a column that scrolls.</summary>
    private void ShowAsList(string name, IEnumerable<SceneObject> rows)
    {
        var list = page.Create<UIScrollList>(ListTemplates.SpacedListPath, name);
        foreach (var row in rows) list.AddListElement(row);
        wholePage = list.Object;
    }
}
