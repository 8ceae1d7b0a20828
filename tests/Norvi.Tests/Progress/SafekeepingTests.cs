using Norvi.app.activities.game;
using Norvi.app.activities.score;
using Norvi.app.system;
using Norvi.shared.models;
using Norvi.Tests.Games;
using Norvi.Tests.Games.Practice;
using Norvi.Tests.Hosting;

namespace Norvi.Tests.Progress;

/// <summary>What the learner sees as done is on the disk, or the learner hears that it can't be kept.</summary>
[Collection(ApplicationTests.Name)]
public sealed class SafekeepingTests
{
    private const string Warning = "Storage Error";

    [Fact]
    public void A_mark_is_on_the_disk_while_the_practice_goes_on()
    {
        using var folder = new TemporaryFolder();
        using var run = new GameRun(folder.Path);
        run.Open(GameType.PhrasePractice);
        run.Practise(PracticeRun.Tick);
        run.App.Until(() => RootServices.BackgroundActions.IsIdle);
        var phrase = Assert.Single(PracticeRun.Stored(GameType.PhrasePractice));
        Assert.Contains($"\"{phrase}\":{{\"ri\":0,\"wr\":0,\"pr\":true", File.ReadAllText(folder["localData/answers.txt"]));
    }

    /// <summary>The first file is written after each answer, the other one when the score screen is about to come.</summary>
    [Theory]
    [InlineData("achievements.txt")]
    [InlineData("answers.txt")]
    public void A_file_that_can_not_be_written_is_told_once_and_stops_no_game(string name)
    {
        using var folder = new TemporaryFolder();
        using var run = new GameRun(folder.Path);
        run.Start();
        run.PressStart();
        // Nothing can take the place of a folder.
        File.Delete(folder["localData/" + name]);
        Directory.CreateDirectory(folder["localData/" + name]);
        var warnings = 0;
        for (var round = 0; round < 10; round++)
        {
            run.PickRight();
            run.App.Pass(1);
            Read();
        }
        run.App.UntilShown<ScoreActivity>();
        run.App.Pass(3);
        Read();
        run.App.Pass(3);
        Read();
        Assert.Equal(1, warnings);

        void Read()
        {
            if (!run.App.Sees(Warning)) return;
            warnings++;
            run.App.Click("m_ButtonA");
            run.App.Pass(1);
        }
    }
}
