/*
 * Runs the video review tool as a user would: pick languages and a topic, play phrases, mark and
 * comment them, export, close and start again. Start replaces the running application but keeps
 * the data folder, so a test can check what survives from one start to the next. Most checks read
 * the list entries, which carry a name, a tab and a tally or mark, or the tables stored under
 * localData. Folders.Desktop is pointed at a temporary folder, so exports land there.
 */
using System.IO.Compression;
using Norvi.app.video;
using Norvi.Engine;
using Norvi.Tests.Hosting;
using Norvi.util;

namespace Norvi.Tests.Tools;

[Collection(ApplicationTests.Name)]
public sealed class ReviewToolTests : IDisposable
{
    private const string Catalogue = "topic/get_core_data_and_topics";
    private const string Sources = "mSourceDropdown", Targets = "mLanguageDropdown", Topics = "mTopicsDropdown", Phrases = "mPhraseDropdown";

    private static readonly string[] Tables = ["languagesMarked.txt", "topicsMarked.txt", "results.txt"];

    private readonly TemporaryFolder data = new();
    private readonly TemporaryFolder desktop = new();
    private TestApp app = null!;

    private InputField Comment => app["mCommentBox"].Find<InputField>()!;

    private VideoController Video => Scene.Root.Find<VideoController>()!;

    private string Message => app["loadingText"].Get<Label>()!.Text;

    /// <summary>
    /// The application goes first, because closing it still writes tables into the data folder.
    /// </summary>
    public void Dispose()
    {
        app.Dispose();
        data.Dispose();
        desktop.Dispose();
    }

    [Fact]
    public void A_review_is_counted_exported_and_there_at_the_next_start_without_a_service()
    {
        Start();
        OpenTopic("French");
        // As long as no phrase is chosen there is nothing to mark or to comment on.
        Assert.False(app["Correct"].Get<Button>()!.Interactable || Comment.Interactable);
        app.Click("Play");
        app.Click("mCommentBox");
        app.Type("<b>too</b> quick");
        // A comment alone does not count as a review, so the topic has no tally yet.
        Assert.Equal("shoppingvideo\t", Chosen(Topics));
        app.Click("Correct");
        app.Click("Incorrect");
        // Incorrect replaces the Correct before it, so two clicks count as one phrase of 20. The
        // language counts finished topics, hence 0 of 2.
        Assert.Equal(("French\t0/2", "shoppingvideo\t1/20", "shoppingvideo_01\tX"), (Chosen(Targets), Chosen(Topics), Chosen(Phrases)));
        var texts = $"{app["targetPhrase"].Get<Label>()!.Text}\t{app["sourcePhrase"].Get<Label>()!.Text}";

        // The last step has nowhere to go, and its mark is a second one.
        for (var step = 0; step < 20; step++)
        {
            app.Click("Next");
            app.Click("Correct");
        }
        app.Click("Export");
        var folder = Assert.Single(Directory.GetDirectories(desktop.Path));
        Assert.Equal($"Exported to {folder}", Message);
        var rows = File.ReadAllLines(Path.Combine(folder, "French", "shoppingvideo.tsv"));
        Assert.Equal(($"{texts}\tincorrect\t<b>too</b> quick", 20), (rows[0], rows.Length));
        Assert.All(rows[1..], row => Assert.EndsWith("\tcorrect\t", row));
        // Changes the last phrase after the export, so at the next start this mark can come from
        // the saved table but not from the exported file.
        app.Click("Incorrect");
        Assert.Empty(app.Faults);

        Start(hasService: false);
        OpenTopic("French");
        Choose(Phrases, "shoppingvideo_01");
        Assert.Equal(("French\t1/2", "shoppingvideo\t20/20", "shoppingvideo_01\tX"), (Chosen(Targets), Chosen(Topics), Chosen(Phrases)));
        // Of the 20 phrases the first was marked incorrect, and the last was changed to incorrect
        // after the export, which leaves 18.
        Assert.Equal(18, List(Phrases).Options.Count(entry => entry.EndsWith('O')));
        Assert.Equal(("<b>too</b> quick", "UIElements/Cross"), (Comment.Text, app["mTickOrCross"].Get<Image>()!.Sprite!.Name));

        // Another pair of languages is another review.
        OpenTopic("French", source: "German");
        app.Click("Play");
        Assert.Equal(("French\t", "shoppingvideo\t", ""), (Chosen(Targets), Chosen(Topics), Comment.Text));
        Assert.Empty(app.Faults);
    }

    [Fact]
    public void A_phrase_and_both_lines_of_a_dialogue_play_from_their_own_videos_and_looking_saves_nothing()
    {
        Start();
        OpenTopic("Arabic");
        var (phrase, question, answer) = (Play("shoppingvideo_02"), Play("shoppingvideo_13_1"), Play("shoppingvideo_13_2"));
        Assert.Equal(["shoppingvideo_phrase", "shoppingvideo_dialogue", "shoppingvideo_dialogue"], [phrase.File, question.File, answer.File]);
        // Both lines lie in the same film, so the question has to stop before the answer's part
        // begins.
        Assert.True(question.End <= answer.Start);
        Assert.Equal(ReadingDirection.RightToLeft, app["targetPhrase"].Get<Label>()!.Direction);
        Assert.Equal(ReadingDirection.LeftToRight, app["sourcePhrase"].Get<Label>()!.Direction);

        // The clip has ended by itself here. The first click lets the film run on past the clip's
        // end, and the second has to halt it almost at once.
        app.Click("Pause");
        app.Until(() => Video.CurrentTime > answer.End + 0.2f);
        app.Click("Pause");
        app.Until(() => app.Sees("Unpause") && !Video.Playing, withinSeconds: 0.1);
        // Playing alone writes no table. Once the clock has moved on by 300 the next frame saves,
        // and the table is empty because nothing was marked.
        Assert.False(File.Exists(Stored("results.txt")));
        Clock.Advance(300);
        app.NextFrame();
        Assert.Equal("{}", File.ReadAllText(Stored("results.txt")));
        Assert.Empty(app.Faults);

        (string File, float Start, float End) Play(string key)
        {
            // Start and end are taken from the video's own clock at the moments it begins and
            // stops playing. The recorded sound must be louder than 0.1 somewhere, so a silent
            // clip fails.
            Choose(Phrases, key);
            app.Until(() => Video.Playing);
            var start = Video.CurrentTime;
            using var heard = Sound.Record();
            app.Until(() => !Video.Playing);
            Assert.True(heard.Samples.Max() > 0.1f);
            return (Path.GetFileNameWithoutExtension(Video.Filename!), start, Video.CurrentTime);
        }
    }

    [Fact]
    public void Closing_while_the_catalogue_loads_changes_no_table_and_a_damaged_one_is_set_aside()
    {
        Start();
        OpenTopic("French");
        app.Click("Play");
        app.Click("Correct");
        // Starting again closes the first application, which has its tables on disk before they
        // are read here. The 20 seconds of delay keep the new one loading while the test looks at
        // it.
        Start(waits: false, reply: () => ScriptedService.ShippedCatalogue() with { AfterSeconds = 20 });
        var before = Tables.Select(table => File.ReadAllText(Stored(table))).ToArray();
        Assert.StartsWith("""{"[3,2,\"shoppingvideo\",\"shoppingvideo_01\"]":{"IsCorrect":true,"Comment":"","TargetPhrase":""", before[2]);
        // The key holds the target and source language as numbers, French 3 and English 2. One
        // marked phrase does not finish a topic, so the numerator is still 0.
        Assert.Equal("""{"[3,2]":{"Numerator":0,"Denominator":2}}""", before[0]);
        app.Pass(1);
        Assert.Equal("Loading...", Message);

        // Closes the application in the middle of its load. Tables it has not read yet must not be
        // overwritten with empty ones.
        Start(waits: false);
        Assert.Equal(before, Tables.Select(table => File.ReadAllText(Stored(table))));
        // Cut after the start but before the catalogue has arrived, so the damage is there when
        // the tool reads its tables.
        File.WriteAllText(Stored("results.txt"), before[2][..50]);
        app.Until(() => List(Sources).Options.Count > 1);
        Assert.Equal("Damaged file set aside: results.txt", Message);

        Start(waits: false);
        Assert.Equal((before[2][..50], "{}"), (File.ReadAllText(Stored("results.txt.damaged")), File.ReadAllText(Stored("results.txt"))));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_topic_whose_dialogue_video_is_missing_or_damaged_plays_its_phrases_and_says_so_for_the_rest(bool isDamaged)
    {
        // A content folder of its own, with the resources linked and just the manifest and two
        // bundles copied. The shipped bundles stay untouched, and other topics have no bundles
        // here.
        var shipped = Directory.CreateDirectory(data["shipped/Content"]).Parent!.FullName;
        var content = Path.Combine(AppContext.BaseDirectory, "content");
        Directory.CreateSymbolicLink(Path.Combine(shipped, "Resources"), Path.Combine(content, "Resources"));
        foreach (var pattern in (string[])["manifest.json", "vpa-shoppingvideo-common-*", "vpa-shoppingvideo-003-*"])
        {
            var file = Directory.GetFiles(Path.Combine(content, "Content"), pattern).Single();
            var copy = Path.Combine(shipped, "Content", Path.GetFileName(file));
            File.Copy(file, copy);
            if (!pattern.Contains("003")) continue;
            // An archive opened for update is written when it is disposed, which happens at the
            // end of this pass and so before the application starts.
            using var zip = ZipFile.Open(copy, ZipArchiveMode.Update);
            var dialogues = zip.Entries.Single(entry => entry.Name.Contains("dialogue"));
            if (!isDamaged) dialogues.Delete();
            else using (var film = dialogues.Open()) film.SetLength(film.Length / 2);
        }
        Start(shipped: shipped);
        OpenTopic("French");

        Choose(Phrases, "shoppingvideo_13_2");
        app.Pass(0.2);
        Assert.Equal("No video for this phrase", Message);
        // A phrase without a video can still be marked, and the mark is there when the topic is
        // opened again further down.
        app.Click("Correct");
        Assert.Equal("shoppingvideo_13_2\tO", Chosen(Phrases));
        Choose(Phrases, "shoppingvideo_01");
        app.Until(() => Video.Playing);
        Assert.Equal("", Message);

        // Its bundles are not there at all.
        Choose(Topics, "travellingvideo");
        // A topic that fails to load puts the list back to its prompt and leaves neither a video
        // nor a phrase behind.
        Assert.Equal(("Topic could not be loaded", "Select topic", null), (Message, Chosen(Topics), Video.Filename));
        Assert.Equal("", app["targetPhrase"].Get<Label>()!.Text);
        Choose(Topics, "shoppingvideo");
        Assert.Contains("shoppingvideo_13_2\tO", List(Phrases).Options);
    }

    [Fact]
    public void What_can_not_be_fetched_or_written_is_told_and_no_mark_is_lost()
    {
        Start(hasService: false);
        // The data folder is still empty, so there is no stored catalogue to fall back on and the
        // list keeps its single entry.
        Assert.Equal(("Catalogue not available", 1), (Message, List(Sources).Options.Count));

        Start();
        OpenTopic("French");
        app.Click("Play");
        app.Click("Correct");
        File.Delete(Stored("results.txt"));
        // A folder with the table's name makes writing the file fail. Export saves the tables
        // first, so that failure is the one it reports.
        Directory.CreateDirectory(Stored("results.txt"));
        app.Click("Export");
        Assert.Equal("Saving failed", Message);

        Directory.Delete(Stored("results.txt"));
        // Points the desktop at a plain file, below which no folder can be created. It has to come
        // after Start, which sets the desktop itself.
        File.WriteAllText(Folders.Desktop = desktop["no folder"], "");
        app.Click("Export");
        Assert.StartsWith($"Export failed: {desktop["no folder"]}", Message);
        // The marks are saved although the export failed, including the one that could not be
        // written before.
        Assert.Contains("\"IsCorrect\":true", File.ReadAllText(Stored("results.txt")));
        Assert.True(List(Topics).Interactable);
    }

    [Fact]
    public void The_captions_of_the_buttons_fit_whatever_shape_the_window_takes()
    {
        Start();
        foreach (var (width, height) in ((int, int)[])[(800, 1200), (700, 500)])
        {
            app.Resize(width, height);
            // Lets the new size reach the layout before the captions are measured; the tenth
            // allows for rounding.
            app.Frames(2);
            Assert.All(app["transport"].FindAll<Label>(), caption => Assert.True(caption.Measure().X <= caption.Rect.Width + .1f, caption.Text));
        }
    }

    /// <summary>Closes the tool if it runs, and starts it.</summary>
    private void Start(bool hasService = true, bool waits = true, Func<WebAnswer>? reply = null, string? shipped = null)
    {
        // Null at the first start of a test, later the application that is to be closed.
        app?.Dispose();
        // The data folder outlives a restart, so the service settings are removed before each
        // start. File.Delete does nothing if the file is not there.
        File.Delete(data[ServiceSettings.FileName]);
        var service = hasService ? new ScriptedService { Answers = { [Catalogue] = reply ?? ScriptedService.ShippedCatalogue } } : null;
        app = new TestApp(data.Path, service, shipped: shipped, beforeStart: () => Launch.Read(["--scene=VideoPhraseTool"]));
        Folders.Desktop = desktop.Path;
        // Without this wait the test gets the application while its catalogue may still be
        // loading.
        if (waits) app.Until(() => List(Sources).Interactable);
    }

    private string Stored(string table) => data[$"localData/{table}"];

    private Dropdown List(string name) => app[name].Get<Dropdown>()!;

    private string Chosen(string list) => List(list).Options[List(list).Value];

    private void OpenTopic(string target, string source = "English")
    {
        Choose(Sources, source);
        Choose(Targets, target);
        Choose(Topics, "shoppingvideo");
    }

    private void Choose(string list, string start)
    {
        // Entries may have a tally or mark after the name, so the start of the text is compared
        // and the first match is taken. A name that begins like another must be given in full,
        // such as "shoppingvideo_13_2".
        var index = List(list).Options.ToList().FindIndex(entry => entry.StartsWith(start, StringComparison.Ordinal));
        app.Click(list);
        // Scrolls at once to the entry, which in a long list may be out of view, so that the click
        // can reach it.
        app["DropdownList"].Get<ScrollView>()!.Reveal(app[$"Entry{index}"], atOnce: true);
        app.Click($"Entry{index}");
        // Choosing a topic can start a load; the list takes input again when that is over, and one
        // more frame lets the screen follow.
        app.Until(() => List(list).Interactable);
        app.NextFrame();
    }
}
