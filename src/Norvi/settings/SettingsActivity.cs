/*
 * Runs the settings screen: which of its pages shows, what each button does and when a chosen
 * language takes effect. Open brings up the activity, Initialise restores the state from a layout,
 * and the handlers tied in RenewEventRegistry do the rest; a button event goes through one switch
 * to GoTo, a request or a setting. The Blackboard and language pages may need data first:
 * currentPage is then set at once, while ActivityLayout.CurrentPage still names the page that
 * shows, and GoTo builds the new one when the data has come. The layout outlives the screen and
 * can be handed to a later visit.
 */
using static Norvi.app.activities.ActivityPage;
using static Norvi.app.events.settings.SettingsActivityButtonEvent;
using static Norvi.shared.models.UserProfileData;

namespace Norvi.app.activities.settings;

/// <summary>The settings screen. Its widgets only send events; which page is shown, and what each control does, is decided here.</summary>
public sealed partial class SettingsActivity : MultiPageActivity<SettingsLayout, SettingsUI>
{
    /// <summary>Every page of the screen, and where back leads from it. From the main page it leaves the screen.</summary>
    private static readonly Dictionary<ePage, ePage?> PageBefore = new()
    {
        [ePage.SettingsMain] = null,
        [ePage.SettingsEditDetails] = ePage.SettingsMain,
        [ePage.SettingsEditPassword] = ePage.SettingsEditDetails,
        [ePage.SettingsSelectSourceLanguage] = ePage.SettingsMain,
        [ePage.SettingsAbout] = ePage.SettingsMain,
        [ePage.SettingsConvertShibbolethAccount] = ePage.SettingsMain,
        [ePage.SettingsConnectBbAccount] = ePage.SettingsMain,
        [ePage.SettingsConnectBbSuccess] = ePage.SettingsMain,
        [ePage.SettingsEditEmail] = ePage.SettingsEditDetails,
    };

    /// <summary>The page that has asked the service something, until the learner leaves it. Only that one is changed by the answer.</summary>
    private ePage? askingPage;

    /// <summary>The texts that are being loaded are those that the learner chose here, not those of a profile that has just arrived.</summary>
    private bool isLoadingChosenLanguage;

    /// <summary>Opens the main page from whatever screen there is.</summary>
    public static Task Open() => Open(new SettingsLayout(ePage.SettingsMain) { PreviousLayout = ActivityManager.CurrentLayout });

    /// <param name="layout">Null for that in which the screen was left.</param>
    public static Task Open(SettingsLayout? layout) => ActivityManager.SwitchToActivity<SettingsActivity, SettingsLayout>(layout, null);

    /// <summary>
    /// The sizes are measured before the page is built, so that it can show them; RefreshCacheSizes
    /// catches its own failures, so they can't keep the screen from opening.
    /// </summary>
    public override async Task Initialise(SettingsLayout? layout)
    {
        (ActivityUI, ActivityLayout) = (new SettingsUI(), layout ?? new SettingsLayout(ePage.SettingsMain));
        currentPage = ActivityLayout.CurrentPage;
        await RefreshCacheSizes(ActivityLayout);
        // Drops a language that was marked in an earlier visit but not loaded.
        ActivityLayout.SelectedLanguage = GUILang.CurrentLanguage;
        await base.Initialise(ActivityLayout);
    }

    public override void GoBack()
    {
        var layout = ActivityLayout;
        if (currentPage == ePage.SettingsEditPassword) layout.ClearPasswords();
        if (currentPage == ePage.SettingsSelectSourceLanguage)
        {
            layout.InputString = "";
            // A marked language is loaded only now. The page doesn't change yet:
            // LocalizationDBLoadedEventHandler goes to the main page when the load has ended.
            if (layout.SelectedLanguage != GUILang.CurrentLanguage)
            {
                LoadChosenLanguage();
                return;
            }
        }
        // Example: from SettingsEditPassword back leads to SettingsEditDetails, then to
        // SettingsMain, whose entry is null, and so to the browse screen. A PreviousLayout of
        // another type than BrowseLayout is passed on as null.
        if (PageBefore.GetValueOrDefault(currentPage) is { } page) GoTo(page);
        else ActivityManager.SwitchToActivity<BrowseActivity, BrowseLayout>(layout.PreviousLayout as BrowseLayout, null).RunWithoutAwait();
    }

    /// <summary>
    /// A new page needs an entry in PageBefore: without one it isn't legal here, and GoBack would
    /// leave the screen from it.
    /// </summary>
    protected override IEnumerable<ePage> GetLegalPages() => PageBefore.Keys;

    /// <summary>
    /// Answer and error of a request both need their handler. Without that for
    /// ChangePasswordErrorEvent, for example, a password change that got no answer would leave its
    /// button disabled.
    /// </summary>
    protected override void RenewEventRegistry(IEventRegister eventRegister)
    {
        eventRegister.RegisterEventHandler<SettingsActivityButtonEvent>(SettingsActivityButtonEventHandler);
        eventRegister.RegisterEventHandler<SaveProfileResponseEvent>(SaveProfileResponseEventHandler);
        eventRegister.RegisterEventHandler<SaveProfileErrorEvent>(SaveProfileErrorEventHandler);
        eventRegister.RegisterEventHandler<LogoutResponseEvent>(ResetAfterLogout);
        eventRegister.RegisterEventHandler<LogoutErrorEvent>(LogoutErrorEventHandler);
        eventRegister.RegisterEventHandler<ChangePasswordRequestEvent>(ChangePasswordRequestEventHandler);
        eventRegister.RegisterEventHandler<ChangePasswordResponseEvent>(ChangePasswordResponseEventHandler);
        eventRegister.RegisterEventHandler<ChangePasswordErrorEvent>(ChangePasswordErrorEventHandler);
        eventRegister.RegisterEventHandler<LocalizationDBLoadedEvent>(LocalizationDBLoadedEventHandler);
        eventRegister.RegisterEventHandler<ConvertShibbolethAccountEvent>(ConvertShibbolethAccountEventHandler);
        eventRegister.RegisterEventHandler<ConvertShibbolethAccountResponseEvent>(answer => ConversionEnded(answer.Status));
        eventRegister.RegisterEventHandler<ConvertShibbolethAccountErrorEvent>(_ => ConversionEnded(null));
        eventRegister.RegisterEventHandler<ConnectBbAccountEvent>(ConnectBbAccountEventHandler);
        eventRegister.RegisterEventHandler<ConnectBbAccountResponseEvent>(ConnectBbAccountResponseEventHandler);
        eventRegister.RegisterEventHandler<FilterIconsEvent>(FilterLanguagesEventHandler);
        eventRegister.RegisterEventHandler<BlackboardConnectionsErrorEvent>(BlackboardConnectionsErrorEventHandler);
        eventRegister.RegisterEventHandler<BlackboardConnectionsResponseEvent>(BlackboardConnectionsResponseEventHandler);
        eventRegister.RegisterEventHandler<CoreTopicDataErrorEvent>(CoreTopicDataErrorEventHandler);
        eventRegister.RegisterEventHandler<CoreTopicDataReceivedEvent>(CoreTopicDataReceivedEventHandler);
        eventRegister.RegisterEventHandler<UIFinishedUpdatingEvent>(UIFinishedUpdatingEventHandler);
        eventRegister.RegisterEventHandler<ChangeEmailResponseEvent>(ChangeEmailResponseEventHandler);
        eventRegister.RegisterEventHandler<RegisterButtonEvent>(RegisterButtonEventHandler);
    }

    /// <summary>The layout is kept for the next visit, but no password, and nothing of a learner who has left.</summary>
    protected override void AfterRemove()
    {
        ActivityLayout?.ClearPasswords();
        if (isSigningOut) ActivityManager.ClearCachedLayout<SettingsLayout>();
    }

    private static void ShowLoading(bool display) => EventQueue.SendEvent(new DisplayLoadingEvent(display));

    private void GoTo(ePage page)
    {
        if (isSigningOut) return;
        // Compared while currentPage still holds the old page, hence before ChangePage. Building
        // the same page anew, as after new topic data, keeps askingPage, so the answer still finds
        // its page.
        if (page != currentPage) askingPage = null;
        ChangePage(page);
    }

    private void SettingsActivityButtonEventHandler(SettingsActivityButtonEvent pressed)
    {
        // The switch only picks the action; nothing runs until act is called. Language and Email
        // are read from the event just for the buttons that need them, and a missing address is
        // sent as an empty one. An unknown ID changes nothing and is logged.
        Action act = pressed.ButtonID switch
        {
            eButtonID.Back => GoBack,
            eButtonID.GoToEditDetails => () => GoTo(ePage.SettingsEditDetails),
            eButtonID.GoToEditPassword => () => GoTo(ePage.SettingsEditPassword),
            eButtonID.GoToEditEmail => () => GoTo(ePage.SettingsEditEmail),
            eButtonID.GoToConvertShibbolethAccount => () => GoTo(ePage.SettingsConvertShibbolethAccount),
            eButtonID.About => () => GoTo(ePage.SettingsAbout),
            eButtonID.GoToSelectSourceLanguage => GoToLanguages,
            eButtonID.SelectSourceLanguge => () => SelectLanguage(pressed.Language),
            eButtonID.SubmitDetails => SaveName,
            eButtonID.SubmitEmail => () => ChangeEmail(pressed.Email ?? ""),
            // The form sends an event of its own, with the passwords.
            eButtonID.SubmitPassword => DoNothing,
            eButtonID.ResendVerificationEmail => () => RunTask(ResendVerificationEmail),
            eButtonID.SignOut => SignOut,
            eButtonID.ConnectBbAccount => GoToBlackboard,
            eButtonID.LoginWithFacebook => ConnectWithFacebook,
            eButtonID.ClearInstalledContent => ShowClearInstalledContentModal,
            eButtonID.ToggleGlobalTransliteration => () => EventQueue.SendEvent(new TransliterationSwitchEvent()),
            eButtonID.ToggleUISounds => UserDataManager.ToggleUISounds,
            eButtonID.ToggleAutoUpdate => ToggleAutoUpdate,
            eButtonID.SetFontSizeDefault => () => SetFontSize(FontSizeSetting.Default),
            eButtonID.SetFontSizeLarge => () => SetFontSize(FontSizeSetting.Large),
            eButtonID.SetFontSizeLarger => () => SetFontSize(FontSizeSetting.xLarge),
            _ => () => Log.Error($"Invalid Settings activity button handling in switch {pressed.ButtonID}"),
        };
        act();

        static void DoNothing() { }
    }

    private void ToggleAutoUpdate()
    {
        EventQueue.SendEvent(new AutoUpdateChangedEvent(!AutoUpdateChecker.Enabled));
        ActivityUI.UpdateAutoUpdateSwitch();
    }

    private void SetFontSize(FontSizeSetting size)
    {
        UserDataManager.SetUIFontSize(size);
        ActivityUI.UpdateFontSizeSwitch();
    }

    /// <summary>
    /// The login screen does this work, so the settings are left; their layout goes along as
    /// PreviousLayout.
    /// </summary>
    private void ConnectWithFacebook() =>
        LoginActivity.Open(new LoginLayout(ePage.LoginChoices) { AuthWithFacebook = true, PreviousLayout = ActivityLayout }).RunWithoutAwait();

    private void GoToLanguages()
    {
        ActivityLayout.InputString = "";
        ShowLoading(true);
        // With the catalogue there, the page is built at once. Otherwise
        // CoreTopicDataReceivedEventHandler builds it, by GoTo(currentPage), or
        // CoreTopicDataErrorEventHandler goes to the main page instead.
        if (TopicManager.Status == TopicManagerStatus.Initialized)
        {
            GoTo(ePage.SettingsSelectSourceLanguage);
            return;
        }
        // The page is built when the catalogue has arrived.
        currentPage = ePage.SettingsSelectSourceLanguage;
        TopicManager.LoadCoreData(forceReload: false).RunWithoutAwait();
    }

    /// <summary>
    /// Only marks the language in the list; GoBack loads it. Marking the one in use again before
    /// leaving thus loads nothing.
    /// </summary>
    private void SelectLanguage(Language language)
    {
        if (language == ActivityLayout.SelectedLanguage) return;
        ActivityLayout.SelectedLanguage = language;
        ActivityUI.UpdateSelectedLanguage(ActivityLayout);
    }

    /// <summary>There are no texts until the new ones have come, so nothing can be used meanwhile.</summary>
    private void LoadChosenLanguage()
    {
        // Set before the load begins, because the handler of its end reads it to tell this load
        // from others.
        isLoadingChosenLanguage = true;
        ShowLoading(true);
        GUILang.LoadLanguage(ActivityLayout.SelectedLanguage);
    }

    private void LocalizationDBLoadedEventHandler(LocalizationDBLoadedEvent loaded)
    {
        // Failure is read from CurrentLanguage. Example: A is in use and B was chosen; if
        // CurrentLanguage is still A, the load has failed, the mark goes back to A and a notice
        // follows. This must be worked out before the flag and SelectedLanguage are overwritten
        // below.
        var hasFailed = isLoadingChosenLanguage && GUILang.CurrentLanguage != ActivityLayout.SelectedLanguage;
        if (isLoadingChosenLanguage && !hasFailed) EventQueue.SendEvent(new SourceLanguageChangedEvent(ActivityLayout.SelectedLanguage));
        isLoadingChosenLanguage = false;
        ActivityLayout.SelectedLanguage = GUILang.CurrentLanguage;
        GoTo(ePage.SettingsMain);
        if (hasFailed) Tell(SettingsNotices.Failure);
    }

    /// <summary>
    /// Rebuilds the page that shows, or builds the language page that GoToLanguages has set ahead.
    /// </summary>
    private void CoreTopicDataReceivedEventHandler(CoreTopicDataReceivedEvent received)
    {
        // These two wait for something else, and are built when that has come.
        if (!isLoadingChosenLanguage && !AwaitsConnections) GoTo(currentPage);
    }

    /// <summary>
    /// Leads to the main page from whatever page shows, which also ends the wait that GoToLanguages
    /// began.
    /// </summary>
    private void CoreTopicDataErrorEventHandler(CoreTopicDataErrorEvent failed)
    {
        GoTo(ePage.SettingsMain);
        Tell(failed.NetworkError ? SettingsNotices.NoNetwork : SettingsNotices.Failure);
    }

    private void FilterLanguagesEventHandler(FilterIconsEvent typed)
    {
        // The event can be meant for another list, which its FilterType tells. A text equal to the
        // stored one is passed over, so the list isn't filtered twice for it.
        if (typed.FilterType != FilterIconsEvent.eFilterType.ApplicationLanguage || typed.InputString == ActivityLayout.InputString) return;
        ActivityLayout.InputString = typed.InputString;
        ActivityUI.UpdateFilter();
    }

    /// <summary>A page that was built anew shows the same search.</summary>
    private void UIFinishedUpdatingEventHandler(UIFinishedUpdatingEvent finished)
    {
        if (ActivityLayout is not { CurrentPage: ePage.SettingsSelectSourceLanguage, InputString: { Length: > 0 } search }) return;
        ActivityUI.UpdateFilterText(search);
        ActivityUI.UpdateFilter();
    }

    /// <summary>
    /// The links on the about page send these events. When OpenURL returns false, the learner is
    /// told by a notice; an ID other than these two is only logged.
    /// </summary>
    private void RegisterButtonEventHandler(RegisterButtonEvent pressed)
    {
        var address = pressed.ButtonID switch
        {
            RegisterButtonEvent.eRegisterButtonID.ViewPrivacyPolicy => URLs.PRIVACY_URL,
            RegisterButtonEvent.eRegisterButtonID.ViewTermsAndConditions => URLs.TERMS_URL,
            _ => null,
        };
        if (address is null) Log.Warning("Unhandled register event ID");
        else if (!URLs.OpenURL(address)) Tell(SettingsNotices.Failure);
    }
}
