using Norvi.app.events.game;
using Norvi.app.user;
using Norvi.Engine;
using Norvi.shared.models;
using Norvi.Tests.Hosting;
using Norvi.util.eventsystem;

namespace Norvi.Benchmarks;

/// <summary>Stores the answers of a learner who knows 20,000 phrases, as every game does at its end.</summary>
internal sealed class AnswersBenchmark() : Benchmark("answers", 50, "ms")
{
    private const int Topics = 200;
    private const int PhrasesOfTopic = 100;

    public override double Measure()
    {
        using var folder = new TemporaryFolder();
        using var loop = new FrameLoop(new OffscreenHost());
        Folders.Use(folder.Path);
        _ = UserAnswersManager.LastSyncTime;
        for (var topic = 0; topic < Topics; topic++)
            for (var phrase = 0; phrase < PhrasesOfTopic; phrase++)
            {
                EventQueue.SendEvent(new AnswerGivenEvent(
                    Language.French, eActivityType.va, $"topic{topic}", GameType.RecallGame, $"pk_phrase_{topic}_{phrase}", true, false));
            }
        return MedianMilliseconds(_ => UserAnswersManager.SyncUserAnswers(), runs: 15);
    }
}
