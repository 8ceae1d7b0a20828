/*
 * Builds the main list from a table in which each entry has a condition, a name and a function
 * that makes the row. Only rows whose condition holds are made, and the text sizes follow at the
 * end. Most presses just send an event, while the link rows open an address themselves. The Update
 * methods then write the present state into the rows, both at the end of the build and when called
 * later, and they skip rows that are missing or gone.
 */
using static Norvi.app.events.settings.SettingsActivityButtonEvent;
using static Norvi.app.ui.localization.GUIDictionaryKeys;
using static Norvi.shared.models.UserProfileData;

namespace Norvi.app.activities.settings;

// The main page: a list of what can be changed, and of the ways to the other pages.
public sealed partial class SettingsUI
{
    /// <summary>
    /// FontSizeRow makes the buttons in this order, and each sends the event beside its size.
    /// </summary>
    private static readonly (string Name, FontSizeSetting Size, string Icon, eButtonID Sends)[] FontSizes =
    [
        ("selectDefaultFontSizeButton", FontSizeSetting.Default, "UIAtlas/ButtonIcon-Transliteration-smaller", eButtonID.SetFontSizeDefault),
        ("selectLargeFontSizeButton", FontSizeSetting.Large, "UIAtlas/ButtonIcon-Transliteration-small", eButtonID.SetFontSizeLarge),
        ("selectLargerFontSizeButton", FontSizeSetting.xLarge, "UIAtlas/ButtonIcon-Transliteration", eButtonID.SetFontSizeLarger),
    ];

    /// <summary>
    /// Kept between builds. A new build replaces the button of each size, and until then
    /// UpdateFontSizeSwitch passes over the dead ones.
    /// </summary>
    private readonly Dictionary<FontSizeSetting, ImageButton> fontSizeButtons = [];
    private StandardMenuButton? clearInstalledContentButton;
    private StandardMenuButton? autoUpdateToggleButton;
    private StandardMenuButton? signOutButton;

    private static bool IsSignedIn => SessionStateManager.State == SessionStateManager.SessionState.LoggedIn;

    /// <summary>Without the sizes the row has a dash for a number, and can't be pressed.</summary>
    public void UpdateCacheSizeButtons(SettingsLayout layout)
    {
        if (clearInstalledContentButton is not { Alive: true } row) return;
        // "F0" rounds to a whole number in the format of the interface's language, so 12.6 is
        // shown as "(13 MB)".
        var size = layout.HasCacheSizes ? layout.InstalledContentSizeMB.ToString("F0", Languages.GetCultureInfo(GUILang.CurrentLanguage)) : "-";
        row.Text = $"{PhraseKey_ClearInstalledContent.Translate()} ({size} MB)";
        row.Button.Interactable = layout.HasCacheSizes;
    }

    public void UpdateAutoUpdateSwitch()
    {
        // The row is made only where updates are available, so elsewhere the field stays null and
        // nothing happens.
        if (autoUpdateToggleButton is { Alive: true } row) row.EnableCheckMark(AutoUpdateChecker.Enabled);
    }

    public void UpdateFontSizeSwitch()
    {
        // Compares each button with the stored size. A press only sends an event, so the highlight
        // moves when this is called after the size has changed.
        foreach (var (size, button) in fontSizeButtons.Where(entry => entry.Value.Alive)) button.EnableHighlight(size == UserDataManager.FontSizeSetting);
    }

    public void DisableLogout() => SetBusy(signOutButton, true);

    public void EnableLogout() => SetBusy(signOutButton, false);

    private void LoadSettingsMainPage(SettingsLayout layout)
    {
        SetTitle(PhraseKey_Profile);
        // An account tied to Facebook or to another outside service doesn't get the row for
        // connecting with Facebook.
        var isLinked = UserDataManager.GetExternalLoginIssuer() == FacebookUtilities.ENTITY_ID || UserDataManager.IsNonFacebookFederatedUser;
        (bool IsShown, string Name, Func<string, Component> Make)[] rows =
        [
            (true, "chooseSourceLanguageButton", name => Row(name, PhraseKey_ApplicationLanguage, "SmallIcon-Globe", eButtonID.GoToSelectSourceLanguage)),
            (IsSignedIn, "editAccountDetailsButton", name => Row(name, PhraseKey_EditAccountDetails, "SmallIcon-UserAccount", eButtonID.GoToEditDetails)),
            (IsSignedIn && !isLinked && ServiceSettings.Current.HasFacebook, "mFacebookLoginButton", LoadFacebookLoginButton),
            (UserDataManager.IsBlackboardUser, "connectBbButton", name => Row(name, PhraseKey_ConnectBbAccount, "SmallIcon-Blackboard", eButtonID.ConnectBbAccount)),
            (true, nameof(clearInstalledContentButton), name =>
                clearInstalledContentButton = Row(name, PhraseKey_ClearInstalledContent, "SmallIcon-Sweep", eButtonID.ClearInstalledContent)),
            (AutoUpdateChecker.IsAvailable, nameof(autoUpdateToggleButton), AutoUpdateRow),
            (true, "aboutButton", name => Row(name, PhraseKey_AboutNorvi, "SmallIcon-Zobo", eButtonID.About)),
            (true, "NorviSupportWebsiteButton", name => LinkRow(name, PhraseKey_Norvi_Support, "SmallIcon-Help", URLs.SUPPORT_URL)),
            (ServiceSettings.Current.HasStore, "rateAppButton", name => LinkRow(name, PhraseKey_RateNorvi, "SmallIcon-Norvi-card", ReminderService.GetReviewAppUrl())),
            (IsSignedIn, nameof(signOutButton), name => signOutButton = Row(name, PhraseKey_SignOut, "SmallIcon-Exit", eButtonID.SignOut)),
            (true, "UISoundsToggle", name => Switch(name, PhraseKey_ToggleUISounds, AudioPlaybackController.UISoundsEnabled, eButtonID.ToggleUISounds)),
            (true, "transliterationToggle", name =>
                Switch(name, PhraseKey_Show_Transliteration, UserDataManager.UserProfileData.TransliterationOn, eButtonID.ToggleGlobalTransliteration)),
        ];
        // Where runs before Make, so a hidden row creates no widget, and its address or state
        // isn't asked for. The rows are all made here, before ShowAsList puts them into the list.
        ShowAsList("mainMenuScrollList",
            [.. rows.Where(row => row.IsShown).Select(row => row.Make(row.Name).Object), Caption("fontSizeLabel", PhraseKey_TextSize), FontSizeRow()]);
        // These three write through fields that the functions in the table and FontSizeRow have
        // just set, so they can't come earlier.
        UpdateCacheSizeButtons(layout);
        UpdateAutoUpdateSwitch();
        UpdateFontSizeSwitch();
    }

    /// <summary>
    /// Without an event to send, the row has no click handler. LinkRow and LoadFacebookLoginButton
    /// use that to add their own way of reacting.
    /// </summary>
    private StandardMenuButton Row(string name, GUIPhraseKey text, string icon, eButtonID? sends = null)
    {
        var row = page.Create<StandardMenuButton>(ButtonTemplates.RowPath, name);
        row.Text = text.Translate();
        row.SetIcon(SpriteAssets.UIAssets?.Find($"UIAtlas/{icon}"));
        // The pattern unwraps the nullable value, so the handler holds a definite button.
        if (sends is { } button) row.Button.Clicked += () => Send(button);
        return row;
    }

    private StandardMenuButton LinkRow(string name, GUIPhraseKey text, string icon, string address)
    {
        var row = Row(name, text, icon);
        // The press is handled by WebPopupButton. When the address could not be opened, the
        // learner gets the failure notice.
        WebPopupButton.Create(row.Object, address).NotOpened += () => SettingsNotices.Failure.Show();
        return row;
    }

    private StandardMenuButton AutoUpdateRow(string name)
    {
        // Stored in the field so that UpdateAutoUpdateSwitch can set its check mark after the list
        // is built.
        autoUpdateToggleButton = Row(name, PhraseKey_AutoUpdateToggle, "arrow", eButtonID.ToggleAutoUpdate);
        autoUpdateToggleButton.FlipIcon();
        return autoUpdateToggleButton;
    }

    private StandardMenuButton LoadFacebookLoginButton(string name)
    {
        var row = Row(name, PhraseKey_Connect_With_Facebook, "SmallIcon-Facebook");
        // No event is given to Row above, because a click handler beside this trigger would send
        // the login twice for one press.
        row.Object.Components.Add(new PressTrigger(() => Send(eButtonID.LoginWithFacebook)));
        return row;
    }

    private ToggleSwitch Switch(string name, GUIPhraseKey text, bool isOn, eButtonID sends)
    {
        var row = page.Create<ToggleSwitch>(MenuTemplates.TogglePath, name);
        row.Text = text.Translate();
        // Set before the handler is attached, so showing the present state can't send an event as
        // if the learner had changed it.
        row.SetToggle(isOn);
        // The new value is dropped. The event only says that the switch was used, so its receiver
        // has to work out the new state.
        row.onValueChanged += _ => Send(sends);
        return row;
    }

    private SceneObject FontSizeRow()
    {
        var row = page.Create<SceneObject>(MenuTemplates.RowPath, "horizontalButtonBlock");
        // The loop's variables are new in each round, so each handler sends the event of its own
        // button.
        foreach (var (name, size, icon, sends) in FontSizes)
        {
            var button = fontSizeButtons[size] = page.Create<ImageButton>(ButtonTemplates.ImagePath, name);
            button.SetIcon(SpriteAssets.UIAssets?.Find(icon));
            button.Button.Clicked += () => Send(sends);
            // Attached in the order of the table, which puts the default size first and the
            // largest last.
            button.Object.SetParent(row);
        }
        return row;
    }

    /// <summary>Acts when the pointer goes down, without waiting for the click; and for the keys like any button.</summary>
    private sealed class PressTrigger(Action pressed) : Component, IPointerDown, ISubmit
    {
        public void OnPointerDown(PointerEvent e)
        {
            // Other pointer buttons are ignored, so only a press with the primary one starts the
            // login.
            if (e.Button == PointerButton.Primary) pressed();
        }

        /// <summary>
        /// The keys don't produce a pointer event, so without this the row could not be used from
        /// the keyboard.
        /// </summary>
        public void OnSubmit() => pressed();
    }
}
