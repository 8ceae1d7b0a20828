/*
 * Runs the VideoTest scene in a TestApp and compares the picture on the render target with the one
 * expected for a phrase. A numbered video replaces the scene's own file and is reloaded, then
 * Press enters an index and clicks a button, and Shown reads the number back from the picture. The
 * expected times come from the phrase database that ReadTimes finds in the app's data folder.
 */
using Norvi.app.database;
using Norvi.app.video;
using Norvi.Engine;
using Norvi.shared.models;
using Norvi.Tests.Hosting;
using Norvi.Tests.Media;

namespace Norvi.Tests.Tools;

[Collection(ApplicationTests.Name)]
public sealed class VideoTestTests : IDisposable
{
    private const int Seconds = 60;

    private readonly TestApp app = new(beforeStart: () => Launch.Read(["--scene=VideoTest"]));

    private static VideoController Video => Scene.Root.Find<VideoController>()!;

    private int Shown => NumberedVideo.Shown(Video.RenderTarget!);

    public void Dispose() => app.Dispose();

    [Fact]
    public void The_first_and_last_pictures_of_a_phrase_are_the_right_ones_also_when_the_main_thread_stalls()
    {
        app.Until(() => Video.Ready);
        File.Copy(NumberedVideo.File(Seconds), Video.Filename!, overwrite: true);
        app.Click("Reload");
        app.Until(() => Video.Duration == Seconds);
        var times = ReadTimes();
        var last = times.Count - 1;

        // A phrase ends 0.15 s before the next one starts, and the last one ends with the video;
        // the two play buttons stop at ActorEnd instead.
        foreach (var (button, index, time) in new[]
        {
            ("First frame", 1, times[1].Start),
            ("Last frame", 1, times[2].Start - 0.15f),
            ("First frame", last, times[last].Start),
            ("Last frame", last, Seconds),
            ("Last frame with lag", 3, times[4].Start - 0.15f),
            ("Last frame, lag next frame", last, Seconds),
            ("Last frame, lag next frame", 0, times[1].Start - 0.15f),
            ("Play phrase", 0, times[0].ActorEnd),
            ("Play actor only", last, times[last].ActorEnd),
        })
        {
            Press(button, $"{index}");
            app.Frames(4);
            app.Pass(0.2);
            app.Until(() => !Video.Playing);
            app.Pass(0.1);
            // At 30 pictures a second, 2.01 s gives 60.3 and so picture 61. Rounding to two places
            // first keeps float noise such as 60.000002 from becoming 61, and the cap is 1799, the
            // last of 1800 pictures. The button is in both tuples only to name the failing case.
            Assert.Equal((button, Math.Min(Math.Ceiling(Math.Round(time * 30.0, 2)), Seconds * 30 - 1)), (button, Shown));
        }
        Assert.Empty(app.Faults);
    }

    [Fact]
    public void Nothing_plays_before_the_topic_is_there_or_for_an_index_without_a_phrase()
    {
        // This call comes before the wait for Ready, so it must not start a picture then or later.
        Scene.Root.Find<Norvi.util.video.VideoTest>()!.PlayFromTopicLoader(0);
        app.Until(() => Video.Ready);
        foreach (var index in (string[])["one", "-1", "20", "19"]) Press("Play phrase", index);
        app.Pass(0.2);

        Assert.Equal(-1, Shown);
        Assert.Equal(4, app.Entries.Count(entry => entry.Message.StartsWith("VideoTest:", StringComparison.Ordinal)));
        Assert.Empty(app.Faults);
    }

    private void Press(string button, string index)
    {
        app["index"].Find<InputField>()!.Text = index;
        app.Click(button);
    }

    private List<VideoPhraseData> ReadTimes()
    {
        var database = new PhraseDatabase(Directory.GetFiles(app.DataFolder, "phraseDB.sqlite", SearchOption.AllDirectories).Single());
        database.OpenDatabase();
        database.LoadData(true, Language.French);
        database.CloseDatabase();
        return [.. database.GetAllVideoData(Language.French)!.Values];
    }
}
