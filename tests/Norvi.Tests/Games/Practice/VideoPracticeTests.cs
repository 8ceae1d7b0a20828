/*
 * Checks what depends on the video files of the two video practices: which part of a video is
 * shown, how questions and responses are paired, and what happens when material, a decoder or a
 * playable file is missing. The constructor lays out a topic with videos in a temporary folder.
 * The tests change its files or its database first and only then start a GameRun on it. Faults
 * that the application reports are collected by the run and compared at the end.
 */
using Norvi.app.activities.browse;
using Norvi.app.activities.game;
using Norvi.app.audio;
using Norvi.app.events;
using Norvi.Engine;
using Norvi.shared.models;
using Norvi.Tests.Hosting;
using Norvi.Tests.Media;
using Norvi.util.eventsystem;
using static GameType;
using static Norvi.Tests.Games.Practice.PracticeRun;

namespace Norvi.Tests.Games.Practice;

[Collection(ApplicationTests.Name)]
public sealed class VideoPracticeTests : IDisposable
{
    private readonly TemporaryFolder parent = new();
    private readonly string folder;
    private readonly TopicOnDisk topic;

    public VideoPracticeTests()
    {
        // Only the name of a file says which video it is.
        folder = Path.Combine(parent.Path, "my_dialogue");
        topic = new TopicOnDisk(folder, hasVideos: true);
    }

    /// <summary>
    /// Reads the number of the picture on show from the rendered frame, so it needs a video card on
    /// the screen and the numbered video in place of the topic's own.
    /// </summary>
    private static int Picture => NumberedVideo.Shown(Card!.Video.RenderTarget!);

    public void Dispose() => parent.Dispose();

    [Fact]
    public void A_clip_runs_from_its_first_picture_to_its_last_and_beside_a_recording_as_it_did_while_that_was_made()
    {
        File.Copy(NumberedVideo.File(), topic.VideoOf("phrase"), overwrite: true);
        // The times are in milliseconds and the video has 30 pictures a second. The start at 1000
        // is picture 30 and the end at 4000 is picture 120, so with one left out at either end the
        // clip runs from 31 to 119.
        topic.Query("UPDATE phrase_videodata SET start = 1000, actor_start = 1500, actor_end = 4000");
        using var run = new GameRun(folder);
        run.Enter(PhrasePracticeVideo);
        run.Until(() => Picture > 0, "The clip");
        // A clip leaves out one picture at either end.
        Assert.Equal(31, Picture);
        run.App.Pass(5);
        Assert.Equal(119, Picture);

        run.Record();
        // This is how far the clip ran while the recording was made. The replay must take it
        // equally far: beside a recording of two seconds, about 60 pictures.
        var guided = Picture - 31;
        run.Until(() => HearsRecording, "The recording");
        var length = AudioManager.Instance.RecordingController.GetRecordedClip(run.Recordings.Keys.Single())!.RecordedClip.Length;
        run.Until(() => !HearsRecording, "Its end");
        // The picture is read during the pause, before the model starts the clip over.
        run.App.Pass(.4);
        Assert.InRange(Picture - 31, length * 30 - 1, length * 30 + 1);
        Assert.InRange(guided, length * 30 - 2, length * 30 + 2);

        Assert.Empty(run.App.Faults);
    }

    /// <summary>
    /// The rows are an end far beyond the video, a clip that lies wholly after it, and an end that
    /// comes before the start.
    /// </summary>
    [Theory]
    [InlineData("start = 1000, actor_start = 1500, actor_end = 2000000000")]
    [InlineData("start = 900000, actor_start = 901000, actor_end = 903000")]
    [InlineData("start = 4000, actor_start = 0, actor_end = 0")]
    public void Timings_that_do_not_fit_the_video_keep_nobody_from_practising(string timings)
    {
        File.Copy(NumberedVideo.File(), topic.VideoOf("phrase"), overwrite: true);
        topic.Query($"UPDATE phrase_videodata SET {timings}");
        using var run = new GameRun(folder);
        run.Enter(PhrasePracticeVideo);
        // A click begins a recording that only its limit ends.
        run.Use(GameRun.RecordButton);
        run.App.Until(() => GameRun.CanUse(Tick), withinSeconds: 270, what: "The end of the comparison");
        run.Use(Tick);
        run.UntilChoosing();
        Assert.Equal(1, Place);
        Assert.Empty(run.App.Faults);
    }

    [Fact]
    public void Each_question_is_followed_by_its_own_response_when_one_is_missing()
    {
        // Questions end in "_1" and responses in "_2". Question 13 loses its response and drops
        // out, and the remaining three must keep their own responses instead of moving up by one.
        topic.Query("DELETE FROM categories_phrases WHERE phrase = 'shoppingvideo_13_2'");
        using var run = new GameRun(folder);
        run.Open(DialoguePracticeVideo);
        Assert.Equal(["shoppingvideo_14_1", "shoppingvideo_15_1", "shoppingvideo_16_1"], State.PhraseKeys);
        foreach (var (place, question) in State.PhraseKeys.Index())
        {
            run.Choose(place);
            Assert.Contains(French(question), run.App.Texts);
            run.App.Frames(3);
            var size = Card!.Rect.Size;
            run.App.Pass(8);
            Assert.Contains(French(question[..^1] + "2"), run.App.Texts);
            // The card keeps its size when the response replaces the question.
            Assert.Equal(size, Card.Rect.Size);
        }
        // A response is not among the phrase keys of the practice, so an event that names one must
        // leave the place at 2, where the loop ended.
        EventQueue.SendEvent(new UISetPhraseEvent(Language.French, "shoppingvideo_14_2", playAudio: true, refreshUI: true));
        Assert.Equal(2, Place);
        Assert.Contains("shoppingvideo_13_1", Assert.Single(run.App.Faults));

        string French(string key) =>
            topic.Query($"SELECT source FROM phrases WHERE language_id = 3 AND key_id = (SELECT id FROM phrase_keys WHERE phrase_key = '{key}')")[0];
    }

    [Theory]
    [InlineData("its video", DialoguePracticeVideo, PhrasePracticeVideo)]
    [InlineData("its video", PhrasePracticeVideo, DialoguePracticeVideo)]
    [InlineData("DELETE FROM phrase_videodata", PhrasePracticeVideo, DialoguePracticeVideo)]
    [InlineData("DELETE FROM categories_phrases WHERE phrase GLOB '*_2'", DialoguePracticeVideo, PhrasePracticeVideo)]
    public void A_practice_without_its_material_says_so_and_the_other_one_plays(string loss, GameType refused, GameType other)
    {
        // "its video" is a marker for deleting the file that the refused practice needs. Any other
        // value is run as a statement on the topic's database.
        if (loss == "its video") File.Delete(topic.VideoOf(refused == PhrasePracticeVideo ? "phrase" : "dialogue"));
        else topic.Query(loss);
        using var run = new GameRun(folder);
        GameRun.Begin(game: refused);
        run.App.Until(() => run.App.Sees("Phrase Data Error"), what: "The dialog");
        run.App.Pass(1);
        run.App.Click("m_ButtonA");
        run.App.UntilShown<BrowseActivity>();
        run.Open(other);
    }

    [Theory]
    [InlineData(PhrasePracticeVideo)]
    [InlineData(RecallVideoGame)]
    public void Without_a_decoder_a_video_topic_says_so_and_keeps_its_files(GameType game)
    {
        using var run = new GameRun(folder);
        var installed = Decoders.OfThisRun.Folders;
        // With no folders to search, the decoder cannot be found. The old list is put back below,
        // and the same topic then has to open in the same run, which shows that its files were
        // kept.
        Decoders.OfThisRun.Folders = [];
        run.Start(game);
        run.App.Until(() => run.App.Sees("\"ffmpeg\" is not installed"), what: "The dialog");
        run.App.Pass(1);
        run.App.Click("m_ButtonA");
        run.App.UntilShown<BrowseActivity>();
        Decoders.OfThisRun.Folders = installed;
        run.Enter(game);
        run.UntilUsable(GameRun.RecordButton);
        Assert.Empty(run.App.Faults);
    }

    [Theory]
    [InlineData(PhrasePracticeVideo, "phrase")]
    [InlineData(DialoguePracticeVideo, "dialogue")]
    public void A_video_that_cannot_be_played_leaves_the_texts_and_the_controls(GameType game, string video)
    {
        using var run = new GameRun(folder);
        run.EnterWithoutDecoder(game);
        // Recording and marking must work without a picture, and the tick still moves on to phrase
        // 1.
        run.Practise(Tick);
        Assert.Equal(1, Place);
        Assert.NotEmpty(Card!.Object.FindAll<Label>());
        run.GoBack();
        run.App.UntilShown<BrowseActivity>();
        // The video that fails is reported exactly once, although more than one phrase has been on
        // show.
        Assert.Contains($"shoppingvideo_{video}.mp4", Assert.Single(run.App.Faults));
    }
}
