using Norvi.app.events.game;
using Norvi.app.user;
using Norvi.Engine;
using Norvi.shared.models;
using Norvi.Tests.Hosting;
using Norvi.util.eventsystem;

namespace Norvi.Benchmarks;

/// <summary>What a learner who knows 20,000 phrases waits for when answers are stored.</summary>
internal sealed class AnswersBenchmark : Benchmark
{
    /// <summary>As every game does at its end.</summary>
    public static readonly AnswersBenchmark OfGame = new("answers", 50, _ => UserAnswersManager.SyncUserAnswers());

    /// <summary>In the middle of a practice: the disk is written in the background.</summary>
    public static readonly AnswersBenchmark OfMark = new("mark", 16, run => Answer(GameType.PhrasePractice, 0, run));

    private const int Topics = 200;
    private const int PhrasesOfTopic = 100;

    private readonly Action<int> store;

    private AnswersBenchmark(string name, double limit, Action<int> store) : base(name, limit, "ms") => this.store = store;

    public override double Measure()
    {
        using var folder = new TemporaryFolder();
        using var loop = new FrameLoop(new OffscreenHost());
        Folders.Use(folder.Path);
        _ = UserAnswersManager.LastSyncTime;
        for (var topic = 0; topic < Topics; topic++)
            for (var phrase = 0; phrase < PhrasesOfTopic; phrase++) Answer(GameType.EasyGame, topic, phrase);
        return MedianMilliseconds(store, runs: 15);
    }

    private static void Answer(GameType game, int topic, int phrase) => EventQueue.SendEvent(
        new AnswerGivenEvent(Language.French, eActivityType.va, $"topic{topic}", game, $"pk_phrase_{topic}_{phrase}", true, false));
}
