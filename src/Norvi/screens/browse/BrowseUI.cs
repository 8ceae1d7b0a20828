/*
 * Switches the browse screen between the list of languages and the store of one language, with its
 * lesson plan. LoadAllPrefabs tears down the old page, makes a new panel and lets the page object
 * for the current BrowseState load into it. LayoutPrefabs then fills that same page, so it has to
 * come second. Both read BrowseState from the shared layout, and loading may change it. After the
 * page is laid out, dialogs about guest progress or the account may follow. The one-line public
 * methods pass calls on to the two page objects.
 */
namespace Norvi.app.activities.browse;

/// <summary>Builds the home screen: the panel that both of its pages lie in, and by the state the one page or the other.</summary>
public sealed class BrowseUI : ActivityUI<BrowseLayout>
{
    private readonly BrowseLanguagesUI browseLanguagesUI = new();
    private readonly BrowseStoreUI browseStoreUI = new();
    private BrowsePanel? browsePanel;

    /// <summary>For the dialogs that belong to the page.</summary>
    private IAutoPrefab<ModalPanel>? modal;

    /// <summary>This visit has asked what becomes of a guest's progress. Without an answer that holds, the next one does.</summary>
    private bool hasAskedForProgress;

    public override async Task LoadAllPrefabs(IActivityUIContext<BrowseLayout> context)
    {
        modal?.Delete();
        modal = new AutoGeneratePrefab<ModalPanel>(context.GameObjectContext, DialogTemplates.StandardPath);
        ClearLayout();
        browsePanel = context.GameObjectContext.CreatePrefab<BrowsePanel>(BrowseTemplates.PanelPath);
        // Has to run before the switch below: it may turn LessonPlan into LanguageSelected, and
        // then this method and LayoutPrefabs both take the store page.
        LeaveEmptyPath(context.Layout);
        if (context.Layout.BrowseState == BrowseActivity.eBrowseState.BrowseLanguages)
        {
            context.Layout.ShowPhrasebookModal = false;
            ClosePhrasebookModal();
        }
        // A state without a case, such as Loading, gets the new panel but no page in it.
        switch (context.Layout.BrowseState)
        {
            case BrowseActivity.eBrowseState.BrowseLanguages:
                await browseLanguagesUI.LoadAllPrefabs(browsePanel, context);
                break;
            case BrowseActivity.eBrowseState.LanguageSelected:
                await browseStoreUI.LoadPrefabs(browsePanel, modal, context);
                break;
            case BrowseActivity.eBrowseState.LessonPlan:
                await browseStoreUI.LoadLessonPlanPrefabs(browsePanel, modal, context);
                break;
        }
    }

    public override async Task LayoutPrefabs(IActivityUIContext<BrowseLayout> context)
    {
        var layout = context.Layout;
        NorviLanguageImageColorPallette.SetColorForLanguage(layout.SelectedLanguage);
        EventQueue.SendEvent(new EnableBackgroundPatternEvent(false));
        // The image is off only for the list of languages; every other state, Loading included,
        // turns it on.
        EventQueue.SendEvent(new EnableBackgroundImageEvent(layout.BrowseState != BrowseActivity.eBrowseState.BrowseLanguages));
        // CoreLayout must exist by now, whereas ClearLayout also copes with its absence.
        LayoutManager.CoreLayout!.NavigationBar.SetToolbarMode(ModeFor(layout.BrowseState));
        switch (layout.BrowseState)
        {
            case BrowseActivity.eBrowseState.BrowseLanguages:
                await browseLanguagesUI.LayoutPrefabs(context);
                // Notifications wait while the question about guest progress is due, so that the
                // two don't open together. AskForProgress sets its flag, so a later layout gets
                // past this check.
                if (!context.CancellationToken.Cancelled && !AsksForProgress) await GetLanguageNotifications(layout);
                break;
            case BrowseActivity.eBrowseState.LanguageSelected:
                // Only a missing category is filled in, so a choice made earlier survives a new
                // layout.
                if (layout.SelectedCategory is null) layout.SelectDefaultCategory();
                await browseStoreUI.LayoutPrefabs(context);
                break;
            case BrowseActivity.eBrowseState.LessonPlan:
                await browseStoreUI.LayoutLessonPlanPrefabs(context);
                if (!context.CancellationToken.Cancelled) await DynamicUIManager.UpdateUIElements(full: true);
                break;
        }
        // The awaits above may end after the page was given up. Leaving here keeps
        // hasAskedForProgress false, so the next layout can still ask.
        if (context.CancellationToken.Cancelled) return;
        browsePanel?.ResetScroll();
        layout.ClearModals();
        // Loading has no page to ask on, so the question is kept for the next state that has one.
        if (AsksForProgress && layout.BrowseState != BrowseActivity.eBrowseState.Loading) AskForProgress();
    }

    public override void Remove()
    {
        ClearLayout();
        ClosePhrasebookModal();
    }

    /// <summary>Icons go back to their pools before everything else is destroyed.</summary>
    public void ClearLayout()
    {
        // The panel may have been destroyed while the field still points to it, so being non-null
        // is not enough. The pattern covers null as well.
        if (browsePanel is { Alive: true }) browsePanel.HideBanner();
        browseLanguagesUI.ClearButtonCache();
        browseLanguagesUI.ClearButtons();
        browseStoreUI.ClearButtons();
        browseStoreUI.HidePhrasebookModal();
        LayoutManager.CoreLayout?.RemoveAndDestroyInstalledPanels();
        modal?.Delete();
        // With null here, a second ClearLayout skips the banner and a LayoutPrefabs still under
        // way skips ResetScroll.
        browsePanel = null;
        // Without the page's own dialogs, what comes next must be usable again.
        LayoutManager.CoreLayout?.EnableActivityCanvasLayout(!ModalManager.IsDisplayingModal);
    }

    /// <summary>Shows the languages that match the search box.</summary>
    public Task UpdateFilter(BrowseLayout layout) => browseLanguagesUI.FilterButtons(layout, null);

    public Task UpdateFilter(BrowseLayout layout, string filter) => browseLanguagesUI.FilterButtons(layout, filter);

    public void ClearButtonCache() => browseLanguagesUI.ClearButtonCache();

    public void HideModal() => browseStoreUI.HideModal();

    public void HideGameLaunchModal() => browseStoreUI.HideGameLaunchModal();

    public Task ShowLaunchGameModal(IActivityUIContext<BrowseLayout> context) => browseStoreUI.ShowLaunchGameModal(context);

    public Task ShowTopicNotAvailableOfflineModal(BrowseLayout layout) => browseStoreUI.ShowTopicNotAvailableOfflineModal(layout);

    public Task ShowNetworkErrorModal() => browseStoreUI.ShowNetworkErrorModal();

    public PageDialog ShowLoadingModal() => browseStoreUI.ShowLoadingModal();

    /// <summary>Asks in the dialog whether so much may be downloaded. Only with a yes does "Don't ask me again" count.</summary>
    public async Task<bool> ShowDownloadSizeModal(PageDialog dialog, float megabytes)
    {
        // The setting means "ask again" and the box means the reverse, so it is negated both ways.
        // With true stored, the box starts unticked; ticking it makes asksAgain false, and a yes
        // then stores false.
        var asksAgain = UserDataManager.UserProfileData.DownloadConsentModal;
        var answer = browseStoreUI.ShowDownloadSizeModal(megabytes, !asksAgain, isTicked => asksAgain = !isTicked);
        // If the dialog doesn't stay open, the method returns without awaiting the answer. On this
        // path and on a no, asksAgain is dropped with the local variable.
        if (!await dialog.StaysOpenUntil(answer) || !await answer) return false;
        // The profile is changed first, so that the local copy written next contains the new
        // setting.
        UserDataManager.UserProfileData.SetDownloadConsentModalVisability(asksAgain);
        UserDataManager.StoreProfileLocally();
        return true;
    }

    public Task ShowPhrasebookModal(BrowseLayout layout) => browseStoreUI.ShowPhrasebookModal(layout);

    public void ClosePhrasebookModal() => browseStoreUI.ClosePhrasebookModal();

    /// <summary>A path needs a category with levels; the catalogue may have changed since one was chosen.</summary>
    private static void LeaveEmptyPath(BrowseLayout layout)
    {
        if (layout.BrowseState != BrowseActivity.eBrowseState.LessonPlan) return;
        if (layout.SelectedCategory is null) layout.SelectDefaultCategory();
        // The default may leave no category either, so null is tested again here. A category with
        // zero levels for the language is treated the same way: the store page is shown instead.
        if (layout.SelectedCategory is not { } category || BrowseStoreUI.LevelsOf(category, layout.SelectedLanguage).Count == 0)
            layout.BrowseState = BrowseActivity.eBrowseState.LanguageSelected;
    }

    /// <summary>
    /// Kiosk mode matters only for LanguageSelected, which then gets Home. LessonPlan and Loading
    /// get Browser even in kiosk mode.
    /// </summary>
    private static ToolBarPanel.ToolBarMode ModeFor(BrowseActivity.eBrowseState state) => state switch
    {
        BrowseActivity.eBrowseState.BrowseLanguages => ToolBarPanel.ToolBarMode.Home,
        BrowseActivity.eBrowseState.LanguageSelected when UserDataManager.IsLanguageKioskMode => ToolBarPanel.ToolBarMode.Home,
        _ => ToolBarPanel.ToolBarMode.Browser,
    };

    /// <summary>
    /// Worked out afresh at each use. LayoutPrefabs reads it before and after awaits, so a login in
    /// between can change the result.
    /// </summary>
    private bool AsksForProgress =>
        !hasAskedForProgress && SessionStateManager.State == SessionStateManager.SessionState.LoggedIn && GuestProgress.Exists;

    private void AskForProgress()
    {
        // Set before the request, which is not awaited: a layout that runs while the dialog is
        // open would otherwise ask a second time. Nothing in this class sets it back, so one
        // instance asks once.
        hasAskedForProgress = true;
        // The layout doesn't wait for the choice. It comes back later as an event, Merge from the
        // first callback and Discard from the second.
        ModalManager.SendMergeFreePlayProgressRequest(
            () => EventQueue.SendEvent(new MergeFreePlayProgressResponseEvent(MergeFreePlayProgressResponse.Merge)),
            () => EventQueue.SendEvent(new MergeFreePlayProgressResponseEvent(MergeFreePlayProgressResponse.Discard))).RunWithoutAwait();
    }

    /// <summary>Welcomes a learner who has just signed in, or asks for what is still open. One dialog at most.</summary>
    private static async Task GetLanguageNotifications(BrowseLayout layout)
    {
        var name = UserDataManager.UserProfileData.FirstName;
        // The order of the branches is the priority. If both the welcome and the verification flag
        // are set, only the welcome is shown in this call.
        if (layout.DisplayWelcomeBackModal)
        {
            var welcome = GUIDictionaryKeys.PhraseKey_Welcome.Translate();
            // The name needs the layout's consent and must not be empty; otherwise the title
            // serves as the message too. The registration text below checks only that there is a
            // name.
            var usesName = layout.DisplayUserName && !string.IsNullOrEmpty(name);
            await Notify(welcome, usesName ? GUIDictionaryKeys.PhraseKey_WelcomeBackName.Translate(name) : welcome, eModalIcon.ZoboHappy);
        }
        else if (layout.DisplayNewRegistrationModal)
        {
            var thanks = string.IsNullOrEmpty(name)
                ? GUIDictionaryKeys.PhraseKey_Thanks_For_Signing_Up.Translate()
                : GUIDictionaryKeys.PhraseKey_Thanks_For_Signing_Up_X.Translate(name);
            var invitation = GUIDictionaryKeys.PhraseKey_Welcome_Start_Learning.Translate();
            await Notify(GUIDictionaryKeys.PhraseKey_Welcome.Translate(), $"{thanks}\n\n{invitation}", eModalIcon.ZoboHappy);
        }
        else if (layout.DisplayConnectedAccountModal && !UserDataManager.IsNonFacebookFederatedUser)
        {
            // The description speaks of Facebook, so users federated in another way don't get here
            // and go on to the branches below.
            await Notify(
                GUIDictionaryKeys.PhraseKey_Account_Connected.Translate(),
                GUIDictionaryKeys.PhraseKey_Facebook_Connected_Description.Translate(),
                eModalIcon.NorviAccount);
        }
        else if (layout.DisplayNotifications)
        {
            // Cleared at once, so that a later layout doesn't fetch again and can reach the
            // verification branch.
            layout.DisplayNotifications = false;
            NotificationManager.GetNotifications();
        }
        else if (layout.DisplayVerifyModalNag)
        {
            await AskForVerification();
        }
    }

    private static async Task AskForVerification()
    {
        var explanation = GUIDictionaryKeys.PhraseKey_PleaseVerifyExplanation;
        if (UserDataManager.IsNonFacebookFederatedUser)
        {
            // This request is given the keys themselves, while the two-button one below is given
            // translated text. Keep the two apart when changing either.
            await ModalManager.SendThreeButtonModalRequest(
                GUIDictionaryKeys.PhraseKey_UserProfile,
                explanation,
                GUIDictionaryKeys.PhraseKey_ResendVerification,
                dismissCallback: null,
                UserAccount.ReSendVerificationEmail,
                ModalManager.GetSpriteFromAtlas(eModalIcon.NorviAccount));
            EventQueue.SendEvent(new DisplayLoadingEvent(false));
            return;
        }
        // The paragraph about Facebook is added only where the service is configured. Users of
        // other federated logins have already returned above.
        var facebook = ServiceSettings.Current.HasFacebook ? $"\n\n{GUIDictionaryKeys.PhraseKey_VerifyWithFacebookExplanation.Translate()}" : "";
        await ModalManager.SendTwoButtonVerticalStackedModalRequest(
            GUIDictionaryKeys.PhraseKey_UserProfile.Translate(),
            explanation.Translate() + facebook,
            GUIDictionaryKeys.PhraseKey_ResendValidationEmail.Translate(),
            GUIDictionaryKeys.PhraseKey_Cancel.Translate(),
            () =>
            {
                UserAccount.ReSendVerificationEmail();
                // The callback returns nothing, so the task of this second dialog is discarded on
                // purpose and not awaited.
                _ = Notify(
                    GUIDictionaryKeys.PhraseKey_ResendVerification.Translate(),
                    GUIDictionaryKeys.PhraseKey_VerificationEmailSent.Translate(UserDataManager.UserProfileData.Email),
                    eModalIcon.NorviAccount);
            },
            () => { },
            eModalIcon.NorviAccount);
    }

    /// <summary>Tags in the learner's name or address are shown, not obeyed.</summary>
    private static Task Notify(string title, string message, eModalIcon icon) => ModalManager.SendNotificationModalRequest(
        title, message, showSupportLinkButton: false, linkButtonText: null, linkButtonUrl: null, dismissCallback: null, icon, isPlainText: true);
}
