/*
 * Runs the home screen as a small state machine. BrowseState in the layout says what is shown,
 * currentPage names the page, and Rebuild draws it. Initialise starts afresh or takes up a kept
 * layout, and loads the catalogue if there is none. From then on the handlers set up in
 * RenewEventRegistry change the layout and ask for a rebuild, with CatalogueReceived leading out
 * of the Loading state. Since the learner can act during any wait, code that waits takes a check
 * from Unchanged beforehand, or looks at IsRemoved afterwards.
 */
namespace Norvi.app.activities.browse;

/// <summary>
/// The home screen, to which the learner returns between games: the languages, or the page of one with its topics and lesson
/// paths. Its widgets only send events; what follows from them is here.
/// </summary>
public sealed partial class BrowseActivity : MultiPageActivity<BrowseLayout, BrowseUI>
{
    /// <summary>
    /// The notice last handed to a dialog. It is kept after the dialog closes, so the same notice
    /// is not shown twice in a row.
    /// </summary>
    private QueryNotificationsItem? shownNotice;

    /// <summary>
    /// The first three values go from the outside in: GoBack leads from LessonPlan to
    /// LanguageSelected, and from there to the languages.
    /// </summary>
    public enum eBrowseState
    {
        BrowseLanguages = 0,
        LanguageSelected = 1,
        LessonPlan = 2,

        /// <summary>There is no catalogue yet, and nothing to choose.</summary>
        Loading = 3,
    }

    /// <summary>
    /// A null layout means a fresh start on the languages. A given one is continued with its own
    /// language and state.
    /// </summary>
    public override async Task Initialise(BrowseLayout? layout)
    {
        ActivityUI = new BrowseUI();
        ActivityLayout = layout ?? new BrowseLayout();
        currentPage = ActivityPage.ePage.BrowseMain;
        await base.Initialise(layout);
        if (layout is null)
        {
            GoToLanguages();
        }
        else
        {
            // The choice is also held outside this screen, so it is written back from the kept
            // layout. Unknown is not written, and an earlier choice then stands.
            if (layout.SelectedLanguage != Language.Unknown) LanguageManager.SelectedLanguage = layout.SelectedLanguage;
            if (layout.BrowseState == eBrowseState.LanguageSelected) currentPage = ActivityPage.ePage.BrowseStore;
            ForgetSearch();
        }
        SystemManager.Instance.ReportTiming($"BrowseActivity.Initialise: TopicManager Status={TopicManager.Status}");
        CheckPopUps();
        // In any other status no load is started here, and the state chosen above stands.
        // Otherwise Loading replaces even a kept state, and CatalogueReceived later picks the page
        // by SelectedLanguage.
        if (TopicManager.Status is not (TopicManagerStatus.NotInitialized or TopicManagerStatus.Failed)) return;
        ActivityLayout.BrowseState = eBrowseState.Loading;
        await TopicManager.LoadCoreData(forceReload: false);
    }

    public override Task ReInitOnLayoutChange(bool initial)
    {
        // The icons outlive the grids that they lie in.
        if (!initial && !IsRemoved) ActivityUI.ClearLayout();
        return base.ReInitOnLayoutChange(initial);
    }

    /// <summary>
    /// Undoes one step for each call, the innermost first: the game dialog, then the phrasebook,
    /// then the page. With a game dialog open over a lesson plan, the first call closes the dialog
    /// and the second leaves the plan.
    /// </summary>
    public override void GoBack()
    {
        var layout = ActivityLayout;
        if (layout.ShowGameLaunchModal)
        {
            EventQueue.SendEvent(new BrowseActivityButtonEvent(BrowseActivityButtonEvent.eButtonID.CloseLessonPlanGameLaunchModal));
            return;
        }
        if (layout.ShowPhrasebookModal)
        {
            layout.ShowPhrasebookModal = false;
            ActivityUI.ClosePhrasebookModal();
            return;
        }
        // Has to come before the overlay is shown. The switch has no case for this state, so
        // nothing would rebuild the page beneath it.
        if (layout.BrowseState == eBrowseState.BrowseLanguages) return;
        EventQueue.SendEvent(new DisplayLoadingEvent(true));
        switch (layout.BrowseState)
        {
            case eBrowseState.LanguageSelected:
                // The state itself is not changed in this case. The recently played languages are
                // renewed first, and the navigation bar is then asked to lead there.
                layout.RefreshRecentlyPlayedLanguages();
                LayoutManager.CoreLayout!.NavigationBar.GoToLanguages();
                break;
            case eBrowseState.LessonPlan:
                layout.BrowseState = eBrowseState.LanguageSelected;
                layout.SelectDefaultCategory();
                layout.SelectedTopic = null;
                currentPage = ActivityPage.ePage.BrowseStore;
                RefreshLayout();
                break;
            case eBrowseState.Loading:
                LayoutManager.CoreLayout!.NavigationBar.Home();
                break;
        }
    }

    protected override IEnumerable<ActivityPage.ePage> GetLegalPages() => [ActivityPage.ePage.BrowseMain];

    protected override void RenewEventRegistry(IEventRegister eventRegister)
    {
        // Handlers that wait go through RunTask. The others return at once and let go of whatever
        // they start.
        eventRegister.RegisterEventHandler<BrowseActivityButtonEvent>(pressed => RunTask(_ => ButtonPressed(pressed)));
        eventRegister.RegisterEventHandler<ToolBarButtonEvent>(ToolBarButtonEventHandler);
        eventRegister.RegisterEventHandler<DisplayLoadingEvent>(_ =>
        {
            EventQueue.SendEvent(new BackroundPatternUpdatedEvent(UserDataManager.UserProfileData.LastPlayedLanguage));
            EventQueue.SendEvent(new EnableBackgroundPatternEvent(true));
        });
        eventRegister.RegisterEventHandler<UIFinishedUpdatingEvent>(_ =>
        {
            // Filtering waits for the end of an update, when the icons of the new page exist. The
            // other states have no language icons to filter.
            if (ActivityLayout.BrowseState == eBrowseState.BrowseLanguages) ActivityUI.UpdateFilter(ActivityLayout).RunWithoutAwait();
        });
        eventRegister.RegisterEventHandler<WebApiExceptionEvent>(failure =>
        {
            if (failure.Error == WebApiExceptionEvent.eError.ResponseDataNull) ActivityUI.ShowNetworkErrorModal().RunWithoutAwait();
        });
        eventRegister.RegisterEventHandler<ShowNextNotificationEvent>(ShowNextNotificationEventHandler);
        eventRegister.RegisterEventHandler<FilterIconsEvent>(FilterIconsEventHandler);
        eventRegister.RegisterEventHandler<CoreTopicDataReceivedEvent>(_ => RunTask(_ => CatalogueReceived()));
        eventRegister.RegisterEventHandler<CoreTopicDataErrorEvent>(CoreTopicDataErrorEventHandler);
        eventRegister.RegisterEventHandler<MergeFreePlayProgressResponseEvent>(MergeFreePlayProgressResponseEventHandler);
    }

    protected override void AfterRemove() => ActivityLayout.CancelLoadingState();

    /// <summary>
    /// Changes the layout only. The caller has to set currentPage where it differs, and to rebuild.
    /// </summary>
    private void GoToLanguages()
    {
        ActivityLayout.BrowseState = eBrowseState.BrowseLanguages;
        ActivityLayout.SwitchToLanguage(Language.Unknown);
        (ActivityLayout.SelectedCategory, ActivityLayout.SelectedTopic) = (null, null);
    }

    /// <summary>
    /// The resting value is a translated phrase, not an empty text. FilterIconsEventHandler
    /// compares with it, so an event that carries just this phrase changes nothing.
    /// </summary>
    private void ForgetSearch() => ActivityLayout.SearchBoxInputString = GUIDictionaryKeys.PhraseKey_SelectActiveLanguage.Translate();

    private void CheckPopUps()
    {
        if (ActivityLayout.BrowseState != eBrowseState.BrowseLanguages) return;
        // A wish to show notices that is already set is never withdrawn here. Initialise calls
        // this before Loading can replace the state, or a first start without a catalogue would
        // miss its notices.
        ActivityLayout.DisplayNotifications |= NotificationManager.HasNotifications;
    }

    /// <summary>
    /// Trades the background pattern for the language's image and sets the page before the rebuild,
    /// which draws by it.
    /// </summary>
    private void ShowSelectedLanguage()
    {
        EventQueue.SendEvent(new EnableBackgroundPatternEvent(false));
        EventQueue.SendEvent(new EnableBackgroundImageEvent(true));
        currentPage = ActivityPage.ePage.BrowseStore;
        RefreshLayout();
    }

    /// <summary>Builds the page anew, under the loading overlay.</summary>
    private void RefreshLayout()
    {
        // Without a catalogue nothing happens, and the overlay is not shown either, since no
        // rebuild would follow it. Callers can't count on a new page.
        if (TopicManager.Status != TopicManagerStatus.Initialized) return;
        ActivityUI.HideModal();
        EventQueue.SendEvent(new DisplayLoadingEvent(true));
        Rebuild().RunWithoutAwait();
    }

    /// <summary>Builds the page that the state calls for. One that can't be built gives way to a message, and not to endless loading.</summary>
    private async Task Rebuild()
    {
        // The filter on the catch lets a failure pass once the screen is removed. Otherwise a late
        // fault would switch to the splash screen from whatever the learner has opened since.
        try
        {
            await RefreshComponentsAsync(fullLoad: true);
        }
        catch (Exception fault) when (!IsRemoved)
        {
            Log.Exception(fault, $"the home screen in state {ActivityLayout.BrowseState}");
            await ActivityManager.SwitchToActivity<SplashActivity, SplashLayout>(SplashLayout.Fail(), null);
        }
    }

    private void ToolBarButtonEventHandler(ToolBarButtonEvent pressed)
    {
        if (pressed.ButtonID != ToolBarButtonEvent.eButtonID.GoToLanguages) return;
        // SelectedLanguage is kept here, whereas GoToLanguages sets it to Unknown.
        ActivityLayout.BrowseState = eBrowseState.BrowseLanguages;
        currentPage = ActivityPage.ePage.BrowseMain;
        (ActivityLayout.SelectedCategory, ActivityLayout.SelectedTopic) = (null, null);
        Rebuild().RunWithoutAwait();
    }

    private void FilterIconsEventHandler(FilterIconsEvent change)
    {
        if (change.FilterType != FilterIconsEvent.eFilterType.LanguageFilter) return;
        // An event that brings the same text again would only repeat the filtering.
        if (change.InputString == ActivityLayout.SearchBoxInputString) return;
        ActivityLayout.SearchBoxInputString = change.InputString;
        ActivityUI.UpdateFilter(ActivityLayout).RunWithoutAwait();
    }

    private async Task CatalogueReceived()
    {
        var layout = ActivityLayout;
        // Must come first: the checks below read the language that is left after the refresh,
        // which is Unknown if the catalogue has dropped it.
        layout.Refresh();
        if (layout is { SelectedLanguage: Language.Unknown, BrowseState: eBrowseState.LanguageSelected or eBrowseState.LessonPlan })
        {
            // The learner was on the page of a language that is no longer there.
            GoToLanguages();
            // The dialog's topic went with the language, and a set flag would also make GoBack try
            // to close it.
            layout.ShowGameLaunchModal = false;
            currentPage = ActivityPage.ePage.BrowseMain;
        }
        // LessonPlan has no case, so an open lesson path stays as it was drawn.
        switch (layout.BrowseState)
        {
            case eBrowseState.BrowseLanguages:
                await Rebuild();
                break;
            case eBrowseState.LanguageSelected:
                // Taken before the wait that follows. If the learner picks another language or
                // topic meanwhile, the page is left alone. It is also left alone under an open
                // game dialog or phrasebook, which a rebuild would disturb.
                var isUnchanged = Unchanged();
                if (TopicManager.IsLanguageDownloaded(layout.SelectedLanguage, wholeLanguage: true))
                    await TopicManager.RefreshDownloadedTopicsForLanguage(layout.SelectedLanguage);
                if (isUnchanged() && !layout.ShowGameLaunchModal && !layout.ShowPhrasebookModal) ShowSelectedLanguage();
                break;
            case eBrowseState.Loading:
                // For example, a layout kept on French returns to the page of French if the
                // refreshed catalogue still has it, and to the languages if not.
                if (layout.SelectedLanguage != Language.Unknown) layout.BrowseState = eBrowseState.LanguageSelected;
                else GoToLanguages();
                ActivityUI.ClearButtonCache();
                await Rebuild();
                break;
        }
    }

    /// <summary>Says why there is nothing to choose. Each answer tries once more.</summary>
    private void CoreTopicDataErrorEventHandler(CoreTopicDataErrorEvent failure)
    {
        var (title, message) = failure.NetworkError
            ? (GUIDictionaryKeys.PhraseKey_NetworkErrorTitle, GUIDictionaryKeys.PhraseKey_NetworkErrorDescription)
            : (GUIDictionaryKeys.PhraseKey_ErrorTitle, GUIDictionaryKeys.PhraseKey_GenericErrorDescription);
        // TryAgain runs from the dialog's callback, and a new failure event brings the learner
        // back here.
        ModalManager.SendNotificationModalRequest(title, message, showSupportLinkButton: true, () => TryAgain().RunWithoutAwait(), eModalIcon.Exclamation)
            .RunWithoutAwait();
    }

    private async Task TryAgain()
    {
        // These stay as they are when a catalogue arrives. But now the overlay hides them.
        var staysHidden = ActivityLayout is { BrowseState: eBrowseState.LessonPlan }
            or { BrowseState: eBrowseState.LanguageSelected, ShowGameLaunchModal: true }
            or { BrowseState: eBrowseState.LanguageSelected, ShowPhrasebookModal: true };
        // What stays hidden is worked out before this, because the layout can change while the
        // catalogue loads.
        EventQueue.SendEvent(new EnableBackgroundImageEvent(false));
        EventQueue.SendEvent(new DisplayLoadingEvent(true));
        await TopicManager.LoadCoreData(forceReload: false);
        // In the remaining states CatalogueReceived rebuilds the page itself. If the load has
        // failed again, RefreshLayout returns at once.
        if (staysHidden && !IsRemoved) RefreshLayout();
    }

    private void ShowNextNotificationEventHandler(ShowNextNotificationEvent next)
    {
        // The answer to a second copy would mark the next notice as read.
        if (next.Notification is not { } notice || notice == shownNotice) return;
        // Set before the dialog is requested, so a repeated event is already turned away while
        // this one is open.
        shownNotice = notice;
        ModalManager.SendNotificationModalRequest(
            notice.MessageTitleText ?? "",
            notice.MessageText ?? "",
            notice.IsActionURL,
            notice.URLLinkText,
            notice.ActionURL,
            () => EventQueue.SendEvent(new ViewedNotificationEvent()),
            (eModalIcon)notice.IconEnum,
            isPlainText: true).RunWithoutAwait();
    }

    private void MergeFreePlayProgressResponseEventHandler(MergeFreePlayProgressResponseEvent answer)
    {
        // Every answer but Merge deletes the guest's progress.
        if (answer.Response == MergeFreePlayProgressResponse.Merge) RunTask(MergeFreePlayProgress);
        else GuestProgress.Delete();
    }

    private async Task MergeFreePlayProgress(CancellationToken token)
    {
        EventQueue.SendEvent(new DisplayLoadingEvent(true));
        await GuestProgress.Merge().OrCancellation(token);
        // Comes after the merge, so that the new icons read the joined progress.
        RefreshLayout();
    }

    /// <summary>
    /// Asks, after a wait, whether the learner still looks at the language and topic of now. If not, whoever waited has nothing
    /// left to do.
    /// </summary>
    private Func<bool> Unchanged()
    {
        // Copies the values of this moment, while the returned check reads the layout anew at each
        // call. So call this before the first wait. If Spanish was selected without a topic and
        // the learner then opens one, the check gives false. Two null topics count as equal.
        var (language, topic) = (ActivityLayout.SelectedLanguage, ActivityLayout.SelectedTopic);
        return () => !IsRemoved && ActivityLayout.SelectedLanguage == language && Equals(ActivityLayout.SelectedTopic, topic);
    }
}
