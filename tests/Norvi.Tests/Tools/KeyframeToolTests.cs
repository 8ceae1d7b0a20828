/*
 * Runs the key-frame tool inside a TestApp: a marker file and its videos are chosen, sections are
 * edited, played and saved, and unusable files and late answers are tried. The constructor fills a
 * fresh folder, enters the tool and puts GivenPaths in place of the file dialog. Choose presses a
 * button and completes the request which that selector holds open; Edit goes on from there into
 * the editor of one video. Marker times are in milliseconds, video times in seconds.
 */
using System.Numerics;
using System.Xml.Linq;
using Norvi.app.activities;
using Norvi.app.activities.browse;
using Norvi.app.activities.debug;
using Norvi.app.ui;
using Norvi.app.video;
using Norvi.Engine;
using Norvi.Tests.Accounts;
using Norvi.Tests.Games;
using Norvi.Tests.Hosting;
using Norvi.Tests.Media;
using static Norvi.app.activities.debug.VideoKeyframeLayout;
using Slider = Norvi.Engine.Slider;

namespace Norvi.Tests.Tools;

/// <summary>The key-frame tool on a file with a video of six seconds beside it.</summary>
[Collection(ApplicationTests.Name)]
public sealed class KeyframeToolTests : IDisposable
{
    /// <summary>
    /// Phrase 2 stands first, but the tool lists phrase 1 before it, as marker-0. The times of
    /// phrase 2 lie outside the six seconds on both sides, to try the ends of the track. There is
    /// no question marker, and banned is an attribute that a save must keep.
    /// </summary>
    private const string Markers = """
        <movieData id="take">
          <phrase id="2" narratorStart="-900" actor1Start="99000" actor1Stop="3000" />
          <phrase id="1" narratorStart="1200" actor1Start="1800" actor1Stop="3000" banned="no" />
          <dialogue id="1" narratorStart="0" actor1Start="600" actor1Stop="1700" actor2Start="2100" actor2Stop="4000" />
        </movieData>
        """;

    private readonly TemporaryFolder folder = new();
    private readonly TestApp app = new();
    private readonly GivenPaths selector = new();
    private readonly VideoKeyframeActivity tool;

    public KeyframeToolTests()
    {
        File.WriteAllText(KeyFile, Markers);
        // The names repeat that of the marker file, with the kind of video after an underscore;
        // this is how the tool finds them beside it.
        foreach (var name in (string[])["take_phrase.mp4", "take_dialogue.mp4", "take_question.mov"]) File.Copy(NumberedVideo.File(), folder[name]);
        app.UntilShown<BrowseActivity>();
        app.Await(ActivityManager.SwitchToActivity<VideoKeyframeActivity, VideoKeyframeLayout>());
        tool = app.UntilShown<VideoKeyframeActivity>();
        tool.ActivityUI.Files!.FileSelector = selector;
        app.Pass(1);
    }

    private string KeyFile => folder["take.xml"];

    private VideoKeyframeLayout Layout => tool.ActivityLayout;

    private static VideoController Video => Scene.Root.Find<VideoController>()!;

    public void Dispose()
    {
        app.Dispose();
        folder.Dispose();
    }

    [Fact]
    public void Edits_outlast_another_window_and_a_failed_save_and_then_reach_the_file()
    {
        Edit("dialogue");
        Press("actor2Section/editButton", "startIncrementButton");
        // The tall window makes the page build itself anew. The edit must survive outside the
        // fields, so that the reopened section shows 2100 + 100 = 2200.
        app.Resize(800, 1200);
        app.Frames(5);
        app.Settle();
        Assert.True(app["markerList"].Rect.WorldRect.Top < app["videoTimeline"].Rect.WorldRect.Y);
        Press("actor2Section/editButton");
        Assert.Equal("2200", Field("start").Text);
        Type("stop", "4321");

        // A save goes through take.xml.tmp, so a folder of that name makes it fail, and the
        // key-frame file must then be untouched.
        Directory.CreateDirectory(KeyFile + ".tmp");
        Press("saveButton");
        Assert.Equal(("Video Keyframe Tool | The key-frame file could not be saved: take.xml", Markers), (AccountRun.Dialog, File.ReadAllText(KeyFile)));
        Dismiss();
        Directory.Delete(KeyFile + ".tmp");
        Press("saveButton");

        // The elements are compared as text but sorted, so their order in the file is free while
        // each attribute, banned included, must be there in its place.
        var expected = XElement.Parse(Markers.Replace("2100", "2200").Replace("4000", "4321")).Elements().Select(marker => marker.ToString());
        Assert.Equal(expected.Order(), XDocument.Load(KeyFile).Root!.Elements().Select(marker => marker.ToString()).Order());
        Assert.True(app.Sees("Select XML file") && app.Sees("Select dialogue video file"));
        Press("m_BackButton");
        Assert.IsType<DebugPanelActivity>(ActivityManager.CurrentActivity);
        Assert.Empty(app.Faults);
    }

    /// <summary>
    /// A button moves a time by 100 ms. Start is held between the minimum and stop, stop between
    /// start and the maximum: 1000 + 100 with stop at 1050 gives 1050. If the minimum of 2500 lies
    /// above stop at 2000, the minimum wins. int.MaxValue + 100 has to end at 5000 rather than wrap
    /// round to a negative number. Typed text may have blanks and a plus sign; text that is no
    /// number leaves the time as it was.
    /// </summary>
    [Fact]
    public void Times_change_by_steps_and_by_typing_within_their_limits()
    {
        (int Start, int Stop, int Min, int Max, string Control, string? Typed, int NewStart, int NewStop)[] cases =
        [
            (1000, 2000, 0, 5000, "startIncrementButton", null, 1100, 2000),
            (1000, 1050, 0, 5000, "startIncrementButton", null, 1050, 1050),
            (50, 2000, 0, 5000, "startDecrementButton", null, 0, 2000),
            (1000, 1050, 0, 5000, "stopDecrementButton", null, 1000, 1000),
            (1000, 4970, 0, 5000, "stopIncrementButton", null, 1000, 5000),
            (1000, int.MaxValue, 0, 5000, "stopIncrementButton", null, 1000, 5000),
            (1000, 2000, 0, 5000, "start", "3000", 2000, 2000),
            (1000, 2000, 2500, 5000, "start", "10", 2500, 2000),
            (1000, 2000, 0, 5000, "stop", " +2345 ", 1000, 2345),
            (1000, 2000, 0, 5000, "stop", "9000", 1000, 5000),
            (1000, 2000, 0, 5000, "stop", "-1", 1000, 1000),
            (1000, 2000, 0, 5000, "stop", "abc", 1000, 2000),
        ];
        Edit("phrase");
        var (bar, marker) = (app["actor1Section"].Get<VideoSection>()!, Layout.ActiveMarker!);
        foreach (var row in cases)
        {
            (marker.Actor1Start, marker.Actor1Stop) = (row.Start, row.Stop);
            bar.SetMarker(hasStop: true, row.Start, row.Stop, 6, row.Min, row.Max);
            bar.EditSection();
            if (row.Typed is null) app.Click(row.Control);
            else Type(row.Control, row.Typed);
            app.Press(Key.Tab);
            Assert.Equal((row, row.NewStart, row.NewStop), (row, marker.Actor1Start, marker.Actor1Stop));
            Assert.Equal(($"{row.NewStart}", $"{row.NewStop}"), (Field("start").Text, Field("stop").Text));
        }
        Press("narratorSection/editButton");
        Assert.False(GameRun.CanUse("stopIncrementButton") || Field("stop").Interactable);
    }

    [Fact]
    public void Bars_lie_at_their_times_and_never_outside_the_track()
    {
        Edit("phrase");
        Assert.Equal((.3, .5), Place("actor1Section"));
        Assert.False(app.Shows("actor2Section"));
        // marker-1 is phrase 2: its -900 is drawn at 0 and its 99000 at 1. Choosing another marker
        // also closes the section editor.
        Press("actor1Section/editButton", "marker-1");
        Assert.Equal(((0, 1), (1, 1), false), (Place("narratorSection"), Place("actor1Section"), app.Shows("sectionEditor")));

        Press("m_BackButton");
        Edit("question");
        Press("playSectionButton");
        Assert.False(app.Shows("narratorSection") || app.Shows("marker-0") || Video.Playing);
        Assert.Empty(app.Faults);

        (double, double) Place(string section)
        {
            // Both edges become shares of the track: 1800 of 6000 ms is .3, and 3000 is .5.
            var (track, bar) = (Find($"{section}/track").Rect.WorldRect, Find($"{section}/bar").Rect.WorldRect);
            return (Math.Round((bar.X - track.X) / track.Width, 2), Math.Round((bar.Right - track.X) / track.Width, 2));
        }
    }

    [Fact]
    public void The_timeline_plays_a_section_and_goes_on_where_a_press_lets_go()
    {
        Edit("phrase");
        var slider = app["slider"].Get<Slider>()!;
        app.Click("playSectionButton");
        app.Until(() => Video.Playing);
        Assert.Equal(1.2, Video.CurrentTime, .2);

        // While the press lasts the video stands still; letting go plays from there, .75 of six
        // seconds being 4.5. The 1.5 seconds left then run out and the slider returns to 0.
        Point(.75f, down: true);
        app.Pass(.5);
        Assert.Equal((false, .75), (Video.Playing, Math.Round(slider.Value, 2)));
        Point(.75f, down: false);
        app.Until(() => Video.Playing);
        Assert.Equal(4.5, Video.CurrentTime, .2);
        app.Until(() => !Video.Playing && slider.Value == 0, withinSeconds: 3);

        Press("slider");
        Assert.Equal((false, .5), (Video.Playing, Math.Round(slider.Value, 2)));

        void Point(float share, bool down)
        {
            var line = slider.Rect.WorldRect;
            var point = new Vector2(line.X + share * line.Width, line.Center.Y);
            app.Host.Send(new PointerMoved(point));
            app.Host.Send(new PointerPressed(point, PointerButton.Primary, down));
            app.Frames(2);
        }
    }

    [Fact]
    public void Files_that_cannot_be_used_say_so_and_leave_the_other_choices()
    {
        File.WriteAllText(folder["take_phrase.m4v"], "");
        File.WriteAllText(folder["<b>bad.xml"], "<movieData>");
        Choose("selectXMLButton", KeyFile);
        Choose("selectXMLButton", folder["<b>bad.xml"]);
        Assert.EndsWith("The key-frame file could not be read: <b>bad.xml", AccountRun.Dialog);
        Assert.All(LayoutManager.CoreLayout!.GetModal()!.Object.FindAll<Label>(), label => Assert.False(label.Markup));
        Dismiss();

        // The failed choice left take.xml selected, so its videos are still offered. The empty
        // .m4v comes ahead of the .mp4 of the same name.
        Press("phraseVideoButtons/m_ButtonB");
        Assert.EndsWith("The video could not be opened: take_phrase.m4v", AccountRun.Dialog);
        Dismiss();
        // No clip.MP4 was made: a choice goes by the name alone, and the case of its ending does
        // not matter. The .avi is not accepted and leaves the question without a video, so two
        // names remain.
        Choose("phraseVideoButtons/m_ButtonA", folder["clip.MP4"]);
        Choose("questionVideoButtons/m_ButtonA", folder["clip.avi"]);
        Assert.Equal(["clip.MP4", "take_dialogue.mp4"], Layout.Videos.Values.Select(video => video.Name));
        Choose("selectXMLButton", null);
        Assert.Equal((null, 0), (Layout.VideoData, Layout.Videos.Count));
    }

    /// <summary>A player gives a decoder that hangs five seconds; the editor gives a player that says nothing ten.</summary>
    [Theory]
    [InlineData(true, 5)]
    [InlineData(false, 10)]
    public void A_video_that_never_opens_is_given_up(bool playerWorks, int seconds)
    {
        if (OperatingSystem.IsWindows()) return;
        // The script plays a decoder that never answers. exec replaces the shell by sleep, so
        // ending the process leaves no child running.
        File.WriteAllText(folder["ffmpeg"], "#!/bin/sh\nexec sleep 600\n");
        File.SetUnixFileMode(folder["ffmpeg"], UnixFileMode.UserRead | UnixFileMode.UserExecute);
        Decoders.OfThisRun.Folders = [folder.Path];
        Choose("selectXMLButton", KeyFile);
        app.Click(Find("phraseVideoButtons/m_ButtonB"));
        app.Frames(2);
        Scene.Root.Find<VideoPlayer>()!.Enabled = playerWorks;
        // Half a second before the limit the tool must still be waiting; one second later, half a
        // second past it, the attempt ends.
        Wait(seconds - .5);
        Assert.Equal((true, null), (LayoutManager.IsLoading, AccountRun.Dialog));

        Wait(1);
        app.Until(() => !LayoutManager.IsLoading, withinSeconds: 1);
        Assert.EndsWith("The video could not be opened: take_phrase.mp4", AccountRun.Dialog);
        app.Settle();
        Dismiss();
        Assert.True(app.Sees("Selected: take.xml"));
        // The decoder is a real process, so its end is awaited in real time and not by Clock.
        Assert.True(SpinWait.SpinUntil(() => Decoders.OfThisRun.Running == 0, TimeSpan.FromSeconds(30)));

        // In frames: one that itself lasts for seconds uses up nobody's patience.
        void Wait(double time)
        {
            for (var end = Clock.Now + time; Clock.Now < end; app.NextFrame()) Clock.Advance(.1);
        }
    }

    [Fact]
    public void One_dialog_is_open_at_a_time_and_its_answer_counts_only_on_its_screen()
    {
        // Neither the second press nor the one after the resize may open another dialog, or Single
        // would fail. The answer still counts on the page built anew.
        Press("selectXMLButton", "selectXMLButton");
        app.Resize(800, 1200);
        app.Settle();
        Press("selectXMLButton");
        selector.Open.Single().SetResult(ChosenFile.At(KeyFile));
        app.Until(() => app.Sees("Selected: take_phrase.mp4"));

        Press("selectXMLButton", "m_BackButton");
        // This answer comes after the page was left, so not even its missing file may raise a
        // message.
        selector.Open[1].SetResult(ChosenFile.At(folder["missing.xml"]));
        app.Settle();
        Assert.Null(AccountRun.Dialog);
        Press("videoKeyframeToolBtn");
        Assert.True(app.Sees("Select XML file"));
    }

    [Fact]
    public void Without_a_dialog_of_the_system_the_path_is_typed()
    {
        tool.ActivityUI.Files!.FileSelector = new VideoFileSelector_Default();
        Press("selectXMLButton");
        app.Type(KeyFile);
        app.Press(Key.Return);
        app.Until(() => app.Sees("Selected: take.xml"));
        // Escape cancels the typed path: no message appears, and the phrase loses the video found
        // beside the marker file.
        Press("phraseVideoButtons/m_ButtonA");
        app.Press(Key.Escape);
        app.Settle();
        Assert.Equal((null, false), (AccountRun.Dialog, Layout.Videos.ContainsKey(VideoType.Phrase)));
    }

    [Fact]
    public void A_choice_may_end_in_the_frame_in_which_the_page_is_built_anew()
    {
        tool.ActivityUI.Files!.FileSelector = new VideoFileSelector_Default();
        Press("selectXMLButton");
        // No frame runs between the dismissal and the resize, so the end of the choice and the
        // rebuilding fall together.
        ModalManager.CurrentModalDismiss();
        app.Resize(800, 1200);
        app.Settle();
        Assert.Empty(app.Faults);
    }

    /// <summary>"parent/child", or a name alone.</summary>
    private SceneObject Find(string path) => path.Split('/') is [var parent, var child] ? app[parent].Descendants(child).First() : app[path];

    private InputField Field(string name) => app.Field($"{name}InputField");

    private void Press(params string[] paths)
    {
        foreach (var path in paths)
        {
            app.Click(Find(path));
            app.Settle();
        }
    }

    private void Dismiss()
    {
        app.Click(LayoutManager.CoreLayout!.GetModal()!.ButtonA.Object);
        app.Settle();
    }

    private void Type(string field, string text) => app.Fill($"{field}InputField", text);

    /// <summary>
    /// Answers the newest request, null meaning a cancelled dialog. It works only while GivenPaths
    /// is the selector, as the answer goes through its Open list.
    /// </summary>
    private void Choose(string button, string? path)
    {
        Press(button);
        selector.Open[^1].SetResult(path is null ? null : ChosenFile.At(path));
        app.Until(() => !tool.ActivityUI.Files!.IsChoosing);
        app.Settle();
    }

    private void Edit(string video)
    {
        Choose("selectXMLButton", KeyFile);
        Press($"{video}VideoButtons/m_ButtonB");
    }

    /// <summary>Its dialogs stay open until the test answers them.</summary>
    private sealed class GivenPaths : VideoFileSelector_Default
    {
        /// <summary>
        /// Answered requests stay in the list, so an index names the same dialog throughout a test.
        /// </summary>
        public List<TaskCompletionSource<ChosenFile?>> Open { get; } = [];

        public override Task<ChosenFile?> SelectFile(string title)
        {
            Open.Add(new TaskCompletionSource<ChosenFile?>());
            return Open[^1].Task;
        }
    }
}
