/*
 * Checks the fixed facts about each type of game, the number of rounds that a tester may set, and
 * the media that a topic names. The games and topics are looked up directly and never played. The
 * expected values stand in the rows, so a changed fact needs its row changed too.
 */
using Norvi.app.activities.game;
using Norvi.app.assetmanagement;
using Norvi.shared.models;
using Norvi.Tests.Hosting;
using Norvi.util.diagnostics;

namespace Norvi.Tests.Games;

[Collection(ApplicationTests.Name)]
public sealed class GameFactsTests
{
    /// <summary>
    /// The last row uses a number that no game has. It is treated as a game without video that
    /// needs a microphone and has no rounds.
    /// </summary>
    [Theory]
    [InlineData(GameType.PhrasePractice, eActivityType.va, false, true, true, 0)]
    [InlineData(GameType.EasyGame, eActivityType.va, false, false, false, 10)]
    [InlineData(GameType.SpeakingGame, eActivityType.va, false, false, true, 5)]
    [InlineData(GameType.HardGame, eActivityType.va, false, false, false, 5)]
    [InlineData(GameType.RecallGame, eActivityType.va, false, false, true, 0)]
    [InlineData(GameType.MemoryGame, eActivityType.va, false, false, false, 10)]
    [InlineData(GameType.PhrasePracticeVideo, eActivityType.vpa, true, true, true, 0)]
    [InlineData(GameType.DialoguePracticeVideo, eActivityType.vpa, true, true, true, 0)]
    [InlineData(GameType.EasyVideoGame, eActivityType.vpa, true, false, true, 10)]
    [InlineData(GameType.HardVideoGame, eActivityType.vpa, true, false, true, 10)]
    [InlineData(GameType.RecallVideoGame, eActivityType.vpa, true, false, true, 0)]
    [InlineData(GameType.QuizGame, eActivityType.va, false, false, false, 10)]
    [InlineData((GameType)999, eActivityType.va, false, false, true, 0)]
    public void Each_game_has_its_facts(GameType game, eActivityType activity, bool video, bool practice, bool microphone, int rounds)
    {
        using var run = new TestRun();
        // The facts are compared as one tuple, so a failure shows all five values side by side.
        Assert.Equal(
            (activity, video, practice, microphone, rounds),
            (GameTypeUtility.GetActivityType(game), GameTypeUtility.IsVideoGame(game), GameTypeUtility.IsPractice(game),
                GameTypeUtility.RequiresMicrophone(game), GameTypeUtility.RoundCount(game)));
        Assert.Equal(game == GameType.QuizGame, GameTypeUtility.IsQuiz(game));
    }

    /// <summary>
    /// The wish counts only when debugging is on and the number is above zero. Otherwise, as with
    /// 0, -1 or debugging off, the easy game keeps its 10 rounds.
    /// </summary>
    [Theory]
    [InlineData(true, 3, 3)]
    [InlineData(true, 0, 10)]
    [InlineData(true, -1, 10)]
    [InlineData(false, 3, 10)]
    public void A_tester_can_set_another_number_of_rounds(bool isDebugging, int wanted, int rounds)
    {
        using var run = new TestRun();
        // The manager is not kept, yet the count below depends on it, so the setting is shared and
        // not tied to this object.
        new DebugSettingsManager(isDebugging).SetGameRoundCount(GameType.EasyGame, wanted);
        Assert.Equal(rounds, GameTypeUtility.RoundCount(GameType.EasyGame));
    }

    /// <summary>
    /// The types va and pa have mp3 sound and a female voice but no video. The type vpa has mp4
    /// video, and its sound format and voice are unknown.
    /// </summary>
    [Theory]
    [InlineData(eActivityType.va, Language.French, "va-food-common/003-mp3", eAudioFormat.mp3, eVideoFormat.unknown, eAudioGender.female)]
    [InlineData(eActivityType.pa, Language.French, "pa-food-common/003-mp3", eAudioFormat.mp3, eVideoFormat.unknown, eAudioGender.female)]
    [InlineData(eActivityType.vpa, Language.Arabic, "vpa-food-common/141-mp4", eAudioFormat.unknown, eVideoFormat.mp4, eAudioGender.unknown)]
    public void A_topic_names_the_media_that_its_type_has(
        eActivityType type, Language language, string text, eAudioFormat audio, eVideoFormat video, eAudioGender voice)
    {
        var topic = new TopicContext(type, "food", language);
        Assert.Equal((text, audio, video, voice), (topic.ToString(), topic.AudioFormat, topic.VideoFormat, topic.AudioGender));
        // The type of clip stays unknown in all three cases, even for the topic with video.
        Assert.Equal(eVideoClipType.unknown, topic.VideoClipType);
    }
}
