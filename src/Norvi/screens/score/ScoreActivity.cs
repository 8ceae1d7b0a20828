namespace Norvi.app.activities.score;

/// <summary>
/// Shows how a game went: the score, praise for a good one, what the game has earned, and how far the learner has come. Its
/// buttons lead to the same game, the next one, or back.
/// </summary>
public sealed partial class ScoreActivity : Activity<ScoreLayout, ScoreUI>
{
    /// <summary>How long the sequence rests for each celebration, and without one, in milliseconds.</summary>
    public const int ConfettiDelay = 2800;
    public const int FireworksDelay = 3400;
    public const int SlideTransitionMs = 1000;

    private const float GoodScore = 0.7f;
    private const double LongestWaitForAchievements = 5;

    private static readonly Celebration Confetti = new(ConfettiDelay, effects => effects.TriggerConfetti());
    private static readonly Celebration Fireworks = new(FireworksDelay, effects => effects.TriggerShortFireworks());

    /// <summary>A practice is not celebrated.</summary>
    private static readonly Dictionary<GameType, Celebration> Celebrations = new()
    {
        [GameType.EasyGame] = Confetti,
        [GameType.SpeakingGame] = Confetti,
        [GameType.HardGame] = Confetti,
        [GameType.EasyVideoGame] = Confetti,
        [GameType.HardVideoGame] = Confetti,
        [GameType.RecallGame] = Fireworks,
        [GameType.MemoryGame] = Fireworks,
        [GameType.RecallVideoGame] = Fireworks,
        [GameType.QuizGame] = Fireworks,
    };

    private readonly List<AudioClip?> achievementClips = [];
    private IActivityContext context = null!;
    private ParticleSystemManager? particleManager;
    private Task firstBuild = Task.CompletedTask;

    public override async Task Initialise(ScoreLayout? layout, IActivityContext? context)
    {
        ArgumentNullException.ThrowIfNull(layout);
        ArgumentNullException.ThrowIfNull(context);
        (ActivityLayout, ActivityUI, this.context) = (layout, new ScoreUI(), context);
        LoadTopic();
        var earned = await GetAchievements(layout);
        if (IsRemoved) return;
        // From now on nobody has to wait, or to reckon with a failure.
        layout.Achievements = Task.FromResult(earned);
        var sounds = AchievementSounds.Load();
        achievementClips.AddRange(earned.Select(achievement => sounds[achievement.Type]));
        await base.Initialise(layout, context);
        RunTask(ShowScores).RunWithoutAwait();
    }

    /// <summary>Another window needs another arrangement; the slides go on.</summary>
    public override async Task ReInitOnLayoutChange(bool initial)
    {
        if (initial) await firstBuild;
        if (!IsRemoved) await SharedBehaviour.ReInitUIAfterRefresh(this);
    }

    protected override void RenewEventRegistry(IEventRegister eventRegister) =>
        eventRegister.RegisterEventHandler<ScoreButtonEvent>(ScoreButtonEventHandler);

    protected override void BeforeRemove() => AudioManager.Instance.PlaybackController.StopPhraseAndRecordingPlayback();

    protected override void AfterRemove()
    {
        particleManager?.CancelAll();
        ReleaseTopic();
    }

    /// <summary>What can't be told in time counts as nothing: the learner waits for the screen.</summary>
    private static async Task<List<Achievement>> GetAchievements(ScoreLayout layout)
    {
        using var limit = new CancellationTokenSource(TimeSpan.FromSeconds(LongestWaitForAchievements), Clock.Provider);
        try
        {
            return layout.Achievements is { } earned ? await earned.OrCancellation(limit.Token) ?? [] : [];
        }
        catch (Exception fault)
        {
            Log.Warning($"The achievements of a game are not known: {fault.Message}");
            return [];
        }
    }

    /// <summary>The whole sequence, from the dial to the recap. It ends with the screen.</summary>
    private async Task ShowScores(CancellationToken token)
    {
        var playback = AudioManager.Instance.PlaybackController;
        firstBuild = SetState(initial: true, fullLoad: true);
        await firstBuild.OrCancellation(token);
        // Whoever switched to this screen tells the learner.
        if (firstBuild.IsFaulted) return;
        particleManager = Scene.FindSingle<ParticleSystemManager>();
        try
        {
            Task fanfare = playback.PlayAudioFromResources(AudioPlaybackController.GameEnd);
            await ActivityUI.FillScoreGraphic(ActivityLayout).OrCancellation(token);
            await fanfare.OrCancellation(token);
            await CheckAndPlayWellDoneAudio().OrCancellation(token);
            await TaskUtility.Delay(TriggerWellDoneEffects()).OrCancellation(token);
            await ShowAchievements(token);
            var recap = SetState(initial: false, fullLoad: false);
            await recap.OrCancellation(token);
            if (recap.IsFaulted) Log.Exception(recap.Exception!, "the recap of a game");
            else ActivityUI.NextSlide();
        }
        finally
        {
            // The recap unfolds the buttons when it has shown everything. Without it they must come all the same.
            if (!IsRemoved && !ActivityUI.HasRecap) LayoutManager.CoreLayout?.ShowLargeFooter();
        }
        await ShowPrompt();
    }

    private Task SetState(bool initial, bool fullLoad)
    {
        ActivityLayout.Init = initial;
        return RefreshComponentsAsync(fullLoad);
    }

    /// <returns>How long to look at it, in milliseconds.</returns>
    private int TriggerWellDoneEffects()
    {
        if (ActivityLayout.Score < GoodScore || !Celebrations.TryGetValue(ActivityLayout.CurrentGameActivity, out var celebration)) return SlideTransitionMs;
        if (particleManager is not null) celebration.Trigger(particleManager);
        return celebration.Delay;
    }

    /// <summary>The slides between the first, which has the score, and the last, the recap.</summary>
    private async Task ShowAchievements(CancellationToken token)
    {
        for (var slide = ActivityUI.CurrentSlide; slide < ActivityUI.SlideLength - 2; slide++)
        {
            var next = ActivityUI.NextSlide();
            if (achievementClips.ElementAtOrDefault(next - 1) is { } sound)
                AudioManager.Instance.PlaybackController.PlayAudioClip(sound, AudioPlaybackController.PlaybackType.General).RunWithoutAwait();
            await TaskUtility.Delay(ActivityUI.GetSlideDuration(slide)).OrCancellation(token);
        }
    }

    /// <summary>Invites guests to make an account; others are asked for a review when they have done well.</summary>
    private async Task ShowPrompt()
    {
        if (UserDataManager.HasLocalProfile || UserDataManager.IsLanguageKioskMode)
        {
            if (ActivityLayout.Score == 1) UserDataManager.PromptReview();
        }
        else
        {
            await ModalManager.SendFreePlayRegisterPromptRequest(() => RegisterActivity.Open().RunWithoutAwait(), () => { });
        }
    }

    private sealed record Celebration(int Delay, Action<ParticleSystemManager> Trigger);
}
