namespace Norvi.app.activities.game;

// The ways out of a game. It is left once: whoever comes second finds nothing to do. So no fault on the way may keep the learner here.
public abstract partial class GameActivity<T, U>
{
    private ScoreLayout scoreLayout = null!;

    /// <summary>The result was handed on, or there is none to hand on any more.</summary>
    private bool isFinished;

    /// <summary>The learner goes back, from whatever phase of the game.</summary>
    public override void GoBack()
    {
        if (!TryLeave()) return;
        EventQueue.SendEvent(new BackgroundImageUpdatedEvent());
        EventQueue.SendEvent(new EnableBackgroundPatternEvent(false));
        EventQueue.SendEvent(new EnableBackgroundImageEvent(true));
        if (Context is not null) Guard.Run(FinishIfIncomplete, $"leaving {GetType().Name}");
        GoBackToActivity();
    }

    protected virtual bool GameIsComplete() => gameCompleted;

    /// <summary>The result so far.</summary>
    protected virtual IScoreSheet GetScore() => ScoreSheet.GetSheet(0);

    /// <summary>The present round for the statistics; -1 in games without rounds.</summary>
    protected virtual int GetRoundNumber() => -1;

    /// <summary>Whether the statistics want to know about the present round at once.</summary>
    protected virtual bool RoundPriority() => GetRoundNumber() is 1 or 5;

    /// <summary>A game that is left early counts like any other, without a score screen.</summary>
    protected virtual void FinishIncompleteGame()
    {
        AnalyticsHandler.QuitMidGame(Context!.Language, Context.TopicLongCode, GameActivityType.ToString(), GetRoundNumber());
        GameFinished(false, GetScore());
    }

    /// <summary>Hands the result on, once. It is recorded before this returns; nobody waits for the service.</summary>
    protected void GameFinished(bool completed, IScoreSheet scoreSheet)
    {
        if (isFinished || Context is not { } topic) return;
        isFinished = true;
        Guard.Run(
            () => HandOver(new GameFinishedEvent(topic, GameActivityType, completed, scoreSheet)), $"the result of {GetType().Name}");
    }

    /// <summary>Ends the game for the record. What follows is for the learner.</summary>
    protected internal void CompleteGame(IScoreSheet scoreSheet)
    {
        gameCompleted = true;
        GameFinished(true, scoreSheet);
    }

    /// <summary>Gives way to a new game of the same kind and topic. Of this one no result is reported.</summary>
    protected internal void Restart()
    {
        if (Context is not { } topic || !TryLeave()) return;
        isFinished = true;
        GameUtility.SwitchToGame(GameActivityType, new TopicContext(topic.ActivityType, topic.TopicLongCode, topic.Language), ActivityLayout)
            .RunWithoutAwait();
    }

    /// <summary>Leads to the score screen.</summary>
    protected void EndGame()
    {
        if (Context is not { } topic || !TryLeave()) return;
        Guard.Run(() => DescribeGame(topic), $"the end of {GetType().Name}");
        ActivityManager.SwitchToActivity<ScoreActivity, ScoreLayout>(scoreLayout, topic).RunWithoutAwait();
    }

    /// <summary>Leaves an activity that is never given up, because it has no end: the statistics hear of no quitting.</summary>
    protected void LeaveWithoutQuitting()
    {
        if (!TryLeave()) return;
        GameFinished(false, ScoreSheet.Empty);
        GoBackToActivity();
    }

    /// <summary>Sound, microphone and topic end with every game, whatever it does itself before its removal.</summary>
    protected sealed override void AfterRemove()
    {
        Comparison?.Dispose();
        Guard.Run(StopCurrentPlayback, $"silencing {GetType().Name}");
        Guard.Run(ReleaseRecordings, $"the recordings of {GetType().Name}");
        AchievementManager.Instance.LeaveGame();
        ReleaseTopic();
    }

    private static async Task<int> GetPreviousPointBalance(Task<WriteUserScoreResponse[]> written) =>
        (int)((await written).LastOrDefault()?.PreviousUnRedeemedPoints ?? 0);

    /// <summary>What the service has given for this game. Quizzes earn their points in another way.</summary>
    private static async Task<int> GetRedeemedPoints(Task<WriteUserScoreResponse[]> written, GameFinishedEvent finished)
    {
        var topic = finished.ActivityKey;
        var reply = (await written).FirstOrDefault(reply =>
            reply.LanguageEnumCode == (long)topic.Language
            && reply.ActivityType == topic.ActivityType.ToString()
            && reply.TopicCode == topic.TopicLongCode
            && reply.GameEnumCode == (long)finished.GameTypeID);
        return finished.GameTypeID == GameType.QuizGame ? 0 : (int)(reply?.PointsAwarded ?? 0);
    }

    private void FinishIfIncomplete()
    {
        if (!GameIsComplete()) FinishIncompleteGame();
    }

    private void HandOver(GameFinishedEvent finished)
    {
        // The result counts also when something about it can't be told.
        Guard.Run(() => DescribeResult(finished), $"the score of {GetType().Name}");
        UserAnswersManager.SyncUserAnswers().RunWithoutAwait();
        var written = UserScoresManager.WriteUserScores(finished);
        scoreLayout.RedeemedPoints = GetRedeemedPoints(written, finished);
        scoreLayout.PreviousPointBalance = GetPreviousPointBalance(written);
        EventQueue.SendEvent(finished);
    }

    /// <summary>To be called before the result is recorded: the score screen starts from what was there before.</summary>
    private void DescribeResult(GameFinishedEvent finished)
    {
        var (topic, score) = (finished.ActivityKey, finished.ScoreSheet.Score);
        var mostPoints = UserScoresManager.GetMaxPointScore(topic.Language);
        scoreLayout.Score = score;
        scoreLayout.HighScore = UserScoresManager.GetGameScore(topic, GameActivityType);
        scoreLayout.PointScore = GameActivityType.GameScoreToPointScore(score);
        scoreLayout.TopicProgress = UserScoresManager.GetTopicScore(topic);
        scoreLayout.LanguageProgress = mostPoints == 0 ? 0 : (float)UserScoresManager.GetLanguagePointScore(topic.Language) / mostPoints;
        scoreLayout.Achievements = AchievementManager.Instance.SyncAchievements(finished);
    }

    private void DescribeGame(IActivityContext topic)
    {
        (scoreLayout.Language, scoreLayout.ActivityType, scoreLayout.TopicLongCode) = (topic.Language, topic.ActivityType, topic.TopicLongCode);
        scoreLayout.CurrentGameActivity = GameActivityType;
        using (new VoiceOfPhrase(topicLoader!, WELLDONE_PHRASE))
            scoreLayout.WellDoneAudioKey = topicLoader!.GetAudioClipRootedKey(WELLDONE_PHRASE);
        if (scoreLayout.WellDoneAudioKey is null) Log.Warning($"AudioClip for phrase key '{WELLDONE_PHRASE}' missing in topic {topic}");
        var percentage = (int)MathF.Round(scoreLayout.Score * MAX_SCORE_PERCENTAGE, MidpointRounding.ToEven);
        AnalyticsHandler.FinishedGame(topic.Language, topic.TopicLongCode, GameActivityType.ToString(), percentage);
    }

    /// <returns>Whether this is the first way out that was taken.</returns>
    private bool TryLeave()
    {
        if (goneBack || IsRemoved) return false;
        goneBack = true;
        Guard.Run(() => LayoutManager.CoreLayout?.HideGameHelpOverlay(), "hiding the help of a game");
        Guard.Run(StopCurrentPlayback, $"silencing {GetType().Name}");
        Guard.Run(DiscardRecordingInHand, $"the recording of {GetType().Name}");
        return true;
    }

    private void LeaveAfterFailure()
    {
        if (TryLeave()) GoBackToActivity();
    }

    /// <summary>The learner has read why there is no game.</summary>
    private void DismissContentErrorModal()
    {
        if (!TryLeave()) return;
        EventQueue.SendEvent(new DisplayLoadingEvent(true));
        GoBackToActivity();
    }

    private void GoBackToActivity()
    {
        isFinished = true;
        var isLeft = false;
        Guard.Run(() => isLeft = ActivityLayout.GoBack.Override(), $"the way back from {GetType().Name}");
        if (!isLeft) ActivityManager.SwitchToActivity<BrowseActivity, BrowseLayout>().RunWithoutAwait();
    }
}
