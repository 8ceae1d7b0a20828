using Norvi.app.activities;
using Norvi.app.activities.game;
using Norvi.app.audio;
using Norvi.app.ui;
using Norvi.app.user;
using Norvi.Engine;

namespace Norvi.Tests.Games.Practice;

/// <summary>What a learner does and finds in a practice.</summary>
internal static class PracticeRun
{
    public const string Tick = "yesButton";
    public const string Cross = "noButton";

    public static PracticeLayout State => (PracticeLayout)ActivityManager.CurrentLayout!;

    public static int Place => State.GetPhraseIndex(State.PhraseKey);

    public static VideoBox? Card => Scene.Root.Find<VideoBox>();

    /// <summary>The model is heard, from a recording or from the video.</summary>
    public static bool HearsModel => GameRun.Speaking is not null || (Card is { Video.Playing: true } card && !card.Object.Find<AudioSource>()!.Mute);

    public static bool HearsRecording =>
        AudioManager.Instance.Object.FindAll<AudioSource>().Any(source => source is { IsPlaying: true, Clip.Name: "Microphone" });

    /// <summary>The phrases of the rows that have a tick.</summary>
    public static List<string> Ticked => Rows(row => row.m_Tick);

    public static List<string> Highlighted => Rows(row => row.m_Fill);

    public static List<string> Stored(GameType game)
    {
        var topic = GameRun.TopicOf(game);
        return [.. UserAnswersManager.GetPracticedPhrases(topic.Language, topic.ActivityType, topic.TopicLongCode).Order()];
    }

    /// <summary>Goes into a practice, up to its first phrase being heard.</summary>
    public static void Open(this GameRun run, GameType game)
    {
        run.Enter(game);
        run.Until(() => HearsModel, "The first phrase");
    }

    /// <summary>Records the phrase on show, hears both, and marks it.</summary>
    public static void Practise(this GameRun run, string mark)
    {
        run.Record();
        run.Use(mark);
        run.UntilChoosing();
    }

    public static void UntilChoosing(this GameRun run)
    {
        run.Until(() => !State.IsMarking, "The list");
        run.App.Frames(2);
    }

    public static void Choose(this GameRun run, int place)
    {
        run.App.Pass(.6);
        run.App.Click($"phrase-{State.GetPhraseKey(place)}");
    }

    private static List<string> Rows(Func<WebKitScrollListButton, ImageFadeOnOff> part) =>
        [.. Scene.Root.FindAll<WebKitScrollListButton>().Where(row => part(row).m_PipStateOn).Select(row => row.Object.Name["phrase-".Length..])];
}
