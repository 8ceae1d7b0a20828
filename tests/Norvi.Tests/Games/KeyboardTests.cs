/*
 * Plays whole games, and records and marks phrases in practices, on a GameRun made with UsesKeys
 * set. Each test case gets its own run, which is disposed after it. The tests read the current
 * layout through static members, so the shared collection matters: xUnit does not run tests of one
 * collection in parallel.
 */
using Norvi.app.ui;
using Norvi.Engine;
using Norvi.Tests.Games.Practice;
using Norvi.Tests.Hosting;
using Norvi.util.diagnostics;
using static GameType;

namespace Norvi.Tests.Games;

/// <summary>A learner without a pointer: Tab leads to all that is needed, the focus shows, and Space presses.</summary>
[Collection(ApplicationTests.Name)]
public sealed class KeyboardTests : IDisposable
{
    private readonly GameRun run = new() { UsesKeys = true };

    public void Dispose() => run.Dispose();

    [Theory]
    [InlineData(EasyGame)]
    [InlineData(HardGame)]
    [InlineData(MemoryGame)]
    [InlineData(QuizGame)]
    [InlineData(SpeakingGame)]
    [InlineData(RecallGame)]
    [InlineData(EasyVideoGame)]
    [InlineData(HardVideoGame)]
    [InlineData(RecallVideoGame)]
    public void A_game_is_played_to_its_score_and_left(GameType game)
    {
        // Later rounds are like the first ones, and a video takes its time.
        if (GameTypeUtility.IsVideoGame(game)) new DebugSettingsManager(enableDebugPanel: true).SetGameRoundCount(game, 2);
        run.Enter(game);
        Assert.True(run.PlayToTheEnd().Score > 0);
        run.Until(() => ModalManager.IsDisplayingModal, "The invitation");
        run.Settle();
        run.Use("m_ButtonB");
        run.Settle();
        run.Use("gameMenuButton");
        run.ExpectHome();
    }

    [Theory]
    [InlineData(PhrasePractice)]
    [InlineData(PhrasePracticeVideo)]
    [InlineData(DialoguePracticeVideo)]
    public void Phrases_are_practised_and_the_practice_is_left(GameType game)
    {
        run.Open(game);
        run.Practise(PracticeRun.Cross);
        run.Practise(PracticeRun.Tick);
        run.App.Pass(1);
        run.App.Press(Key.Down);
        run.Practise(PracticeRun.Tick);
        // The cross leaves phrase 0 on show, the first tick marks it and moves on to 1, and
        // Key.Down moves to 2, which the last tick marks. Phrase 1 is passed over, hence 0 and 2.
        Assert.Equal([0, 2], PracticeRun.Ticked.Select(PracticeRun.State.GetPhraseIndex));
        run.GoBack();
        run.ExpectHome();
    }
}
