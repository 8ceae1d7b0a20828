/*
 * Checks how wrong answers are stored and how they change later draws. The first test makes one
 * mistake in each kind of game and reads the counts back from UserAnswersManager. The second
 * misses one phrase over ten games, then switches to a small game class that does nothing but draw
 * phrases, and counts how often each comes up. Both depend on the static state of the running
 * application, which the GameRun sets up and disposes.
 */
using Norvi.app.activities;
using Norvi.app.activities.game;
using Norvi.app.activities.score;
using Norvi.app.user;
using Norvi.Engine;
using Norvi.shared.models;
using Norvi.Tests.Hosting;

namespace Norvi.Tests.Games;

/// <summary>What is remembered of a phrase whose card the learner did not find.</summary>
[Collection(ApplicationTests.Name)]
public sealed class MissedPhraseTests : IDisposable
{
    private readonly GameRun run = new();

    public void Dispose() => run.Dispose();

    [Theory]
    [InlineData(GameType.EasyGame)]
    [InlineData(GameType.SpeakingGame)]
    [InlineData(GameType.HardGame)]
    [InlineData(GameType.MemoryGame)]
    [InlineData(GameType.QuizGame)]
    public void One_wrong_card_counts_against_two_phrases(GameType game)
    {
        run.Enter(game);
        if (game == GameType.SpeakingGame)
        {
            // The speaking game asks for cards only after its five recordings, so they have to be
            // made first.
            for (var recording = 0; recording < 5; recording++) run.Record();
            run.Use("continueButton");
        }
        run.UntilAsked();
        var asked = run.RightCard.AssociatedPhrase;
        run.PickWrong();
        run.PickRight();

        // Recordings are answers too, and the speaking game would otherwise add five of them to
        // the two expected here.
        var answers = run.Answers.Where(answer => !answer.Recording).ToList();
        Assert.Equal([false, true], answers.Select(answer => answer.Correct));
        var topic = GameRun.TopicOf(game);
        var wrong = UserAnswersManager.GetWrongAnswerPhraseCounts(topic.Language, topic.ActivityType, topic.TopicLongCode);
        var right = UserAnswersManager.GetRightAnswerPhraseCounts(topic.Language, topic.ActivityType, topic.TopicLongCode);
        // The mistake counts once against the phrase that was asked and once against the phrase of
        // the card picked instead. Entries with a count of zero are filtered out, as they say
        // nothing about a mistake.
        Assert.Equal(
            new Dictionary<string, int> { [asked] = 1, [answers[0].PhraseKey] = 1 },
            wrong.Where(phrase => phrase.Value > 0).ToDictionary());
        Assert.Equal([asked], right.Where(phrase => phrase.Value > 0).Select(phrase => phrase.Key));
    }

    [Fact]
    public void A_phrase_that_is_missed_in_every_game_is_drawn_more_often()
    {
        string? missed = null;
        for (var game = 0; game < 10; game++)
        {
            var isMissed = false;
            run.Enter(GameType.EasyGame);
            for (var round = 0; round < 10; round++)
            {
                run.UntilAsked();
                // The first phrase asked in the first game becomes the missed one, and it stays
                // the same for the remaining games.
                missed ??= run.RightCard.AssociatedPhrase;
                // Within one game the phrase is missed at most once, even if it is asked again.
                // The right card is picked in either case, because the round goes on only after
                // that.
                if (!isMissed && run.RightCard.AssociatedPhrase == missed)
                {
                    isMissed = true;
                    run.PickWrong();
                }
                run.PickRight();
            }
            run.App.UntilShown<ScoreActivity>();
        }

        // The drawing game must have the same languages and topic as the games played before, or
        // the stored mistakes would not apply to its phrases.
        var layout = new HardGameLayout(GameContext.GetContext(Language.British_English, Language.French, false), null);
        ActivityManager.SwitchToActivity<DrawingGame, HardGameLayout>(layout, GameRun.TopicOf(GameType.HardGame));
        run.Until(() => ActivityManager.CurrentActivity is DrawingGame { IsReady: true }, "The phrases");
        var drawn = ((DrawingGame)ActivityManager.CurrentActivity!).Draw(times: 1000).CountBy(key => key).ToDictionary();
        var others = drawn.Where(phrase => phrase.Key != missed).Select(phrase => phrase.Value).ToList();
        // The missed phrase must come up at least one and a half times as often as the average of
        // the others: if those average 40 draws, it needs 60. Phrases that were never drawn are
        // absent from the dictionary and so do not lower the average.
        Assert.InRange(drawn[missed!], 1.5 * others.Average(), 1000);
    }

    /// <summary>A game that only draws phrases, each time as if it had just begun.</summary>
    private sealed class DrawingGame : StandardCardGameSubRoundActivity<HardGameLayout, HardGameUI>
    {
        public override GameType GameActivityType => GameType.HardGame;

        public bool IsReady { get; private set; }

        protected override CardGameVoices Voices { get; } = new(default, default, default, default);

        public override int GetCardCountOnRound(int round) => 5;

        public IEnumerable<string> Draw(int times)
        {
            for (var draw = 0; draw < times; draw++)
            {
                // Without this, a phrase drawn once would count as used, and later draws would no
                // longer be independent of each other.
                usedPhrases.Clear();
                foreach (var key in WeightedSubset(1)) yield return key;
            }
        }

        protected override void StartGame() => IsReady = true;
    }
}
