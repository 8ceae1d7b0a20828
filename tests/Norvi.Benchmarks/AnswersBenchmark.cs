using Norvi.app.events.game;
using Norvi.app.user;
using Norvi.Engine;
using Norvi.shared.models;
using Norvi.util.eventsystem;

namespace Norvi.Benchmarks;

/// <summary>Stores the answers of a learner who knows 20,000 phrases, as every game does at its end.</summary>
internal sealed class AnswersBenchmark() : Benchmark("answers", 50, "ms")
{
    private const int Topics = 200;
    private const int PhrasesOfTopic = 100;

    public override double Measure()
    {
        var folder = Directory.CreateTempSubdirectory("norvi-benchmark-");
        try
        {
            using var loop = new FrameLoop(new OffscreenHost());
            Folders.Use(folder.FullName);
            _ = UserAnswersManager.LastSyncTime;
            for (var topic = 0; topic < Topics; topic++)
                for (var phrase = 0; phrase < PhrasesOfTopic; phrase++)
                {
                    EventQueue.SendEvent(new AnswerGivenEvent(
                        Language.French, eActivityType.va, $"topic{topic}", GameType.RecallGame, $"pk_phrase_{topic}_{phrase}", true, false));
                }
            return MedianMilliseconds(_ => UserAnswersManager.SyncUserAnswers(), runs: 15);
        }
        finally
        {
            folder.Delete(recursive: true);
        }
    }
}
