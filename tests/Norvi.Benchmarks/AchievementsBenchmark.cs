/*
 * Times how long one AnswerGivenEvent takes once achievements have been updated for 20 languages.
 * The data goes to a temporary folder, which is set before the managers are used, and a register
 * event supplies the learner. Only the sending of the answer is timed.
 */
using Norvi.app.achievements;
using Norvi.app.events.game;
using Norvi.app.events.register;
using Norvi.app.user;
using Norvi.Engine;
using Norvi.shared.models;
using Norvi.Tests.Hosting;
using Norvi.util.eventsystem;

namespace Norvi.Benchmarks;

/// <summary>An answer of a learner of 20 languages: all achievements are checked, and the whole record is saved.</summary>
internal sealed class AchievementsBenchmark() : Benchmark("achievements", 16, "ms")
{
    private const int LanguagesLearned = 20;

    public override double Measure()
    {
        using var folder = new TemporaryFolder();
        using var loop = new FrameLoop(new OffscreenHost());
        Folders.Use(folder.Path);
        _ = UserDataManager.HasLocalProfile;
        EventQueue.SendEvent(new RegisterResponseEvent(
            new CreateUserResponse { Token = Guid.NewGuid(), Identifier = Guid.NewGuid(), ExpiryTime = Clock.UtcNow }, LoginType.Email));
        // Enum.GetValues sorts by value, so Skip(1) drops the member with the lowest one.
        foreach (var language in Enum.GetValues<Language>().Skip(1).Take(LanguagesLearned))
        {
            AchievementManager.Instance.SetLanguage(language);
            AchievementManager.Instance.UpdateAchievements();
        }
        // The run number is ignored: the same answer is sent 400 times, 200 to warm up and 200
        // timed.
        return MedianMilliseconds(_ => EventQueue.SendEvent(
            new AnswerGivenEvent(Language.French, eActivityType.va, "animals", GameType.EasyGame, "cat", true, false)));
    }
}
