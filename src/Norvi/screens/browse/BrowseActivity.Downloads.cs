/*
 * Carries downloads from the press to the result, by two paths. For a single game,
 * ShowDownloadSizePrompt finds out whether the topic is at hand, has MayDownloadTopic measure and
 * ask where needed, and only then calls GameSelected. For a language, DownloadLanguage lets
 * DownloadTopics gather what is missing, check the connection and the size, and start a
 * TopicBatch, which Watch then follows to its end. Both paths wait behind a loading dialog, and a
 * false answer from its StaysOpenUntil ends them without a message.
 */
using static Norvi.app.ui.localization.GUIDictionaryKeys;
using Topic = Norvi.app.topics.Topic;

namespace Norvi.app.activities.browse;

// Downloads, and the question before them. The page's dialog goes with the page: whoever finds it gone after a wait was declined.
public sealed partial class BrowseActivity
{
    /// <summary>From a press on the download button until all that follows from it on this screen has ended.</summary>
    private bool isDownloading;

    /// <summary>
    /// Worked out at each use, so a setting or network that changes during an earlier wait still
    /// counts.
    /// </summary>
    private static bool AsksBeforeDownloads => UserDataManager.UserProfileData.DownloadConsentModal && !Network.IsLocal;

    private static List<Topic> MissingTopics(BrowseLayout layout, Guid categoryGuid, Language language)
    {
        var topics = TopicManager.GetCategoryTopics(categoryGuid, language);
        // With lesson plans the whole language is wanted, not just the category. Union drops
        // duplicates, so a topic found in both is listed once.
        if (layout.UseLessonPlans) topics = TopicManager.GetTopicsInLanguage(language).Union(topics);
        return [.. topics.Where(topic => !TopicManager.IsTopicDownloaded(language, topic)).OrderBy(topic => topic.SortOrder)];
    }

    private static async Task CalculateDownloadSizeForTopic(BrowseLayout layout)
    {
        // The size is not returned but left in the layout. If the list fails, the old value stays
        // there, so read it only after this task has succeeded.
        var lists = new LoadTopicMediaLists(CreateGameContext(layout));
        await lists.GetTopicMediaList();
        layout.SelectedTopicDownloadSize = lists.TotalDownloadSize;
    }

    private static Task ShowDownloadFailure(Exception? fault)
    {
        // Both classifiers are asked, because storage trouble can surface as a topic fault or as a
        // database fault. Any other fault gets the general text.
        var failure = LoadingFailure.OfTopic(fault) == LoadingFailure.Storage || LoadingFailure.OfDatabase(fault) == LoadingFailure.Storage
            ? LoadingFailure.Storage
            : new LoadingFailure(PhraseKey_ErrorTitle, PhraseKey_DownloadProblems);
        return ModalManager.SendNotificationModalRequest(failure.Title, failure.Message, showSupportLinkButton: true, null, eModalIcon.Exclamation);
    }

    /// <summary>Starts the game, but asks first where its topic has to come over a connection that may cost money.</summary>
    private async Task ShowDownloadSizePrompt(BrowseLayout layout, GameType gameType)
    {
        // Taken before the first wait, so that a change of language or topic during any of the
        // waits below is noticed.
        var isUnchanged = Unchanged();
        var (language, topic) = (layout.SelectedLanguage, layout.SelectedTopic!);
        var isStarted = false;
        try
        {
            var isHere = TopicManager.IsTopicDownloaded(language, topic) || await TopicManager.IsTopicEmbedded(language, topic);
            await PlayTap();
            if (!isUnchanged()) return;
            // The check runs again after the question, because the learner may have moved on while
            // it was open.
            if (!isHere && AsksBeforeDownloads && !(await MayDownloadTopic(layout) && isUnchanged())) return;
            GameSelected(layout, gameType);
            isStarted = true;
        }
        finally
        {
            // Runs on each early return and on exceptions too. After GameSelected the flag is left
            // as it is.
            if (!isStarted) isStartingGame = false;
        }
    }

    private async Task<bool> MayDownloadTopic(BrowseLayout layout)
    {
        using var dialog = ActivityUI.ShowLoadingModal();
        var size = CalculateDownloadSizeForTopic(layout);
        if (!await dialog.StaysOpenUntil(size)) return false;
        // The wait also ends when the measuring has failed. Then there is no size to ask about,
        // and the learner is told that the topic is not available offline.
        if (size.IsCompletedSuccessfully) return await ActivityUI.ShowDownloadSizeModal(dialog, layout.SelectedTopicDownloadSize);
        CloseGameLaunchModal();
        await ActivityUI.ShowTopicNotAvailableOfflineModal(layout);
        return false;
    }

    /// <summary>Fetches what is missing of the language, or shows the batch that is under way.</summary>
    private async Task DownloadLanguage(BrowseLayout layout)
    {
        // A second press while the first is still being dealt with does nothing.
        if (isDownloading) return;
        var category = layout.SelectedCategory ?? throw new InvalidOperationException("No category is selected to download.");
        isDownloading = true;
        try
        {
            // A batch that is already running is only watched, and no second one is started. Null
            // from DownloadTopics means that there is nothing to watch.
            if ((TopicBatch.Running ?? await DownloadTopics(layout, category.Guid, layout.SelectedLanguage)) is { } batch) await Watch(batch);
        }
        finally
        {
            isDownloading = false;
        }
    }

    /// <returns>The batch that was started, if one was.</returns>
    private async Task<TopicBatch?> DownloadTopics(BrowseLayout layout, Guid categoryGuid, Language language)
    {
        var topics = MissingTopics(layout, categoryGuid, language);
        if (topics.Count == 0)
        {
            RefreshLayout();
            return null;
        }
        // Held until this method returns, so it covers the preparation and not the batch itself.
        using var awake = ScreenSleep.KeepAwake();
        using var dialog = ActivityUI.ShowLoadingModal();
        var connection = SystemCalls.GetConnectionStatus();
        if (!await dialog.StaysOpenUntil(connection)) return null;
        // Awaiting the ended task again costs no time, but brings out its exception if it failed.
        if ((await connection).HasFlag(SystemCalls.ConnectionStatus.Fail))
        {
            dialog.Dispose();
            // Not awaited, so DownloadLanguage ends and clears isDownloading while the message is
            // still open.
            ModalManager.SendNotificationModalRequest(
                PhraseKey_NotAvailableOffline.Translate(), BrowseStoreUI.NotAvailableOfflineText, false, null, null, null, eModalIcon.Exclamation)
                .RunWithoutAwait();
            return null;
        }

        var loader = new TopicListLoader(language);
        var lists = loader.GetTopicsDownloadMediaList(topics);
        // Zero stands for a size not yet known, and only then must the lists arrive before the
        // question. With a cached size the question can come at once, while the lists still load.
        if (layout.GetCachedDownloadSize(language, topics) == 0)
        {
            if (!await HaveArrived()) return null;
            layout.CacheDownloadSize(language, topics, loader.TotalFileSize);
        }
        var megabytes = layout.GetCachedDownloadSize(language, topics) / TopicBatch.BytesPerMegabyte;
        if (megabytes > 0 && AsksBeforeDownloads && !await ActivityUI.ShowDownloadSizeModal(dialog, megabytes)) return null;
        // The lists are needed here in any case, as their total goes to the batch. If they were
        // awaited above, this returns without delay.
        return await HaveArrived() ? TopicBatch.Start(language, topics, loader.TotalFileSize) : null;

        async Task<bool> HaveArrived()
        {
            if (!await dialog.StaysOpenUntil(lists)) return false;
            if (lists.IsCompletedSuccessfully) return true;
            dialog.Dispose();
            ShowDownloadFailure(null).RunWithoutAwait();
            return false;
        }
    }

    /// <summary>Shows the batch's progress and what came of it, unless the learner leaves first.</summary>
    private async Task Watch(TopicBatch batch)
    {
        var dialog = await ModalManager.SendDownloadModalRequest(batch.ShowIn, batch.Cancel, batch.Count);
        // Cancelling ends this wait before the batch itself has ended. The second wait below,
        // under the loading overlay, lasts until it really has.
        await TaskUtility.WaitUntil(() => IsRemoved || batch.HasEnded || batch.IsCancelled);
        // The learner has left: the batch is not cancelled, and a later DownloadLanguage can find
        // it in TopicBatch.Running.
        if (IsRemoved) return;
        ModalManager.DismissIfCurrent(dialog);
        EventQueue.SendEvent(new DisplayLoadingEvent(true));
        await TaskUtility.WaitUntil(() => IsRemoved || batch.HasEnded);
        await Rebuild();
        if (!IsRemoved && batch.Failure is { } fault) await ShowDownloadFailure(fault);
    }
}
