/*
 * Carries out what a press on the browse screen asks for, with ButtonPressed choosing the step by
 * the button's ID. A topic goes through ShowGameLaunchModalHandler, which checks that it can be
 * had and then shows its games or, for a quiz, goes straight on. GameSelected builds the game's
 * context, asks first where recall has nothing left, and changes over through SwitchToGame. These
 * steps share ActivityLayout.SelectedTopic and the flag isStartingGame, which holds off a second
 * choice meanwhile.
 */
using static Norvi.app.events.browse.BrowseActivityButtonEvent;
using Topic = Norvi.app.topics.Topic;

namespace Norvi.app.activities.browse;

// What the learner's choices lead to.
public sealed partial class BrowseActivity
{
    /// <summary>From an accepted choice until the game is there, or was declined.</summary>
    private bool isStartingGame;

    private async Task ButtonPressed(BrowseActivityButtonEvent pressed)
    {
        switch (pressed.ButtonID)
        {
            case eButtonID.LanguageSelection:
                SelectLanguage(pressed.Language);
                await PlayTap();
                break;
            case eButtonID.GameSelection:
                // The flag is set before the wait for the prompt, so a second press during it
                // returns here. A press that arrives after the modal was closed finds no topic and
                // is dropped too.
                if (isStartingGame || ActivityLayout.SelectedTopic is null) return;
                isStartingGame = true;
                await ShowDownloadSizePrompt(ActivityLayout, pressed.GameType);
                break;
            case eButtonID.ShowGameLaunchModal:
                await ShowGameLaunchModalHandler(pressed);
                break;
            case eButtonID.GoToLogin:
                ActivityUI.HideModal();
                await LoginActivity.Open(new LoginLayout(ActivityPage.ePage.LoginChoices) { PreviousLayout = ActivityLayout });
                break;
            case eButtonID.GoToSignUp:
                ActivityUI.HideModal();
                await RegisterActivity.Open(RegisterLayout.ForSignupRedirect(ActivityLayout));
                break;
            case eButtonID.SwitchToLessonPlanView:
                ActivityLayout.BrowseState = eBrowseState.LessonPlan;
                RefreshLayout();
                break;
            case eButtonID.CloseLessonPlanGameLaunchModal:
                CloseGameLaunchModal();
                break;
            case eButtonID.DownloadLanguage:
                AudioManager.PlayInterfaceSound(AudioPlaybackController.ButtonTap);
                await DownloadLanguage(ActivityLayout);
                break;
            case eButtonID.ShowAchievements:
                ActivityManager.SwitchToActivity<AchievementsActivity, AchievementsLayout>(new AchievementsLayout(ActivityLayout.SelectedLanguage), null)
                    .RunWithoutAwait();
                break;
            case eButtonID.GoToPhraseBook:
                ActivityLayout.ShowPhrasebookModal = true;
                await ActivityUI.ShowPhrasebookModal(ActivityLayout);
                break;
        }
    }

    private static Task PlayTap() =>
        AudioManager.Instance.PlaybackController.PlayAudioFromResources(AudioPlaybackController.ButtonTap);

    /// <summary>
    /// Clearing the topic also disarms the game buttons, since a game selection without a topic is
    /// ignored.
    /// </summary>
    private void CloseGameLaunchModal()
    {
        (ActivityLayout.SelectedTopic, ActivityLayout.ShowGameLaunchModal) = (null, false);
        ActivityUI.HideGameLaunchModal();
    }

    /// <summary>
    /// The layout and LanguageManager both have the new language before ShowSelectedLanguage runs,
    /// so whatever it reads from either agrees.
    /// </summary>
    private void SelectLanguage(Language language)
    {
        ActivityLayout.SwitchToLanguage(language);
        ActivityLayout.BrowseState = eBrowseState.LanguageSelected;
        ForgetSearch();
        LanguageManager.SelectedLanguage = language;
        ShowSelectedLanguage();
    }

    /// <summary>Shows the topic's games, if it can be played.</summary>
    private async Task ShowGameLaunchModalHandler(BrowseActivityButtonEvent pressed)
    {
        if (pressed.Topic is not { } topic)
        {
            // A saved phrase may name a topic that the catalogue does not have.
            await ActivityUI.ShowTopicNotAvailableOfflineModal(ActivityLayout);
            return;
        }
        ActivityLayout.SelectedTopic = topic;
        // Taken after the topic is set, so that this change does not count, and before the wait,
        // so that later ones do.
        var isUnchanged = Unchanged();
        var isAvailable = await IsAvailable(ActivityLayout.SelectedLanguage, topic);
        // The check may take long. If the learner has moved on by then, its answer is dropped and
        // no modal or game appears over the new choice.
        if (!isUnchanged()) return;
        if (!isAvailable)
        {
            await ActivityUI.ShowTopicNotAvailableOfflineModal(ActivityLayout);
            return;
        }
        // A quiz has one game, so there is nothing to choose; the event carries its type as if it
        // had been picked.
        if (topic.IsQuiz) EventQueue.SendEvent(new BrowseActivityButtonEvent(GameType.QuizGame));
        else await ActivityUI.ShowLaunchGameModal(ActivityUIContext);
    }

    /// <summary>Whether the topic is on the device, or the service that has it can be reached.</summary>
    private static async Task<bool> IsAvailable(Language language, Topic topic)
    {
        // A topic on the device is answered here, without the loading overlay or a connection
        // check.
        if (await TopicManager.IsTopicEmbedded(language, topic) || TopicManager.IsTopicDownloaded(language, topic)) return true;
        // A service may take half a minute not to answer. What follows takes the overlay down.
        EventQueue.SendEvent(new DisplayLoadingEvent(true));
        // The status is a set of flags, and Fail alone decides: whatever else is set, a status
        // without it counts as reachable.
        return !(await SystemCalls.GetConnectionStatus()).HasFlag(SystemCalls.ConnectionStatus.Fail);
    }

    /// <summary>Starts the game. Where there is nothing left to recall, the learner is asked whether to begin anew.</summary>
    private void GameSelected(BrowseLayout layout, GameType gameType)
    {
        // Needs a selected topic; ButtonPressed turns away a game selection that has none.
        var topic = layout.SelectedTopic!;
        // It may have been chosen elsewhere than in the selected category: among those played last, or in the phrase book.
        var category = TopicManager.FindCategoryOf(topic, layout.SelectedLanguage, preferred: layout.SelectedCategory?.Guid ?? Guid.Empty);
        // Put together now but sent by Start, so it keeps the topic and category as chosen even if
        // the layout changes while the question is open. It is not sent when the learner declines.
        // Without a category it carries an empty code and Guid.Empty.
        var played = new LastPlayedTopicUpdatedEvent(
            layout.SelectedLanguage,
            topic.TopicCode ?? "",
            topic.PhraseCode ?? "",
            topic.ActivityType,
            category?.PhraseCode ?? "",
            layout.UseLessonPlans,
            category?.Guid ?? Guid.Empty);
        var context = CreateGameContext(layout);
        // The game starts at once unless all three tests fail. Recall with a score of 0 starts,
        // and so does recall with a score of 1 and a phrase still open; a score of 1 with every
        // phrase recalled leads to the question.
        if (gameType != GameType.RecallGame
            || UserScoresManager.GetGameScore(layout, GameType.RecallGame) < 1
            || !UserAnswersManager.AllPhrasesRecalled(context.Language, context.ActivityType, context.TopicLongCode))
        {
            Start();
            return;
        }
        // Declining must clear isStartingGame, because SwitchToGame, which clears it otherwise, is
        // not reached; later choices would be ignored.
        ModalManager.SendOKCancelModalRequest(
            GUIDictionaryKeys.PhraseKey_Recall,
            GUIDictionaryKeys.PhraseKey_RecallResetDescription,
            GUIDictionaryKeys.PhraseKey_Yes,
            GUIDictionaryKeys.PhraseKey_No,
            () =>
            {
                // Cleared before the start, so the game finds phrases to ask for again.
                UserAnswersManager.ClearRecalledPhrases(context.Language, context.ActivityType, context.TopicLongCode);
                Start();
            },
            () => isStartingGame = false,
            SpriteAssets.UIAssets?.Find("UIAtlas/ActivityIcon-Recall")).RunWithoutAwait();

        // The event goes out without waiting for the game to be there.
        void Start()
        {
            SwitchToGame(gameType, context).RunWithoutAwait();
            EventQueue.SendEvent(played);
        }
    }

    private async Task SwitchToGame(GameType gameType, TopicContext context)
    {
        try
        {
            await GameUtility.SwitchToGame(gameType, context);
        }
        finally
        {
            // Also reached when the change fails, so that the learner can choose again.
            isStartingGame = false;
        }
    }

    /// <summary>
    /// The topic must be set. A missing topic code becomes an empty string, as it does in the event
    /// for the topics played last.
    /// </summary>
    private static TopicContext CreateGameContext(BrowseLayout layout) =>
        new(layout.SelectedTopic!.ActivityType, layout.SelectedTopic.TopicCode ?? "", layout.SelectedLanguage);
}
