/*
 * Walks through the application by clicks and keys alone, with one game played in the middle.
 * GameRun owns the running application and plays the rounds, while TestApp finds objects by name
 * and waits for screens. Each step needs the screen that the one before it opened, so the order of
 * the calls is the test itself. Faults are checked last and so cover the whole walk.
 */
using Norvi.app.activities.browse;
using Norvi.app.activities.score;
using Norvi.Engine;
using Norvi.Tests.Games;
using Norvi.Tests.Hosting;

namespace Norvi.Tests.Screens;

/// <summary>What a learner does on the first day, without an account or a network.</summary>
[Collection(ApplicationTests.Name)]
public sealed class MainRoadTests : IDisposable
{
    private readonly GameRun run = new();

    private TestApp App => run.App;

    public void Dispose() => run.Dispose();

    [Fact]
    public void From_the_languages_through_a_game_and_back()
    {
        App.Click("language-3");
        App.UntilShown<BrowseActivity>();
        App.Click("topic-animals-va");
        App.Until(() => App.Shows("game-EasyGame"), what: "The choice of games");
        App.Pass(1);
        App.Click("game-EasyGame");
        run.PressStart();
        // One wrong pick comes before the ten right ones, and it costs three points: 27 of 30 are
        // expected below.
        run.PickWrong();
        for (var round = 0; round < 10; round++) run.PickRight();

        App.UntilShown<ScoreActivity>();
        Assert.Equal(("27", "30"), (TextOf("scoreValueLabel"), TextOf("scoreTotalLabel")));
        App.DeclineInvitation();
        App.Click("gameMenuButton");
        App.UntilShown<BrowseActivity>();
        App.Until(() => App.Shows("game-EasyGame"), what: "The choice of games");

        App.Press(Key.Escape);
        App.Until(() => !App.Shows("game-EasyGame"), what: "The page of the language");
        Assert.True(App.Shows("topic-animals-va"));
        App.Press(Key.Escape);
        App.Until(() => App.Shows("language-3"), what: "The languages");
        Assert.Empty(App.Faults);
    }

    private string TextOf(string label) => App[label].Get<Label>()!.Text;
}
