/*
 * Drives the phrasebook dialog of the French page: searching, keeping and ordering phrases,
 * playing their voices and opening a topic's games. The constructor signs Anna in, opens the page
 * and lets Answer script the search and the sound files; a test that needs a slow or missing
 * answer replaces it before it types. Rows reads the list on the screen and Saved the stored book,
 * both as codes joined by spaces, so the two can be compared directly. Part and PressIn reach a
 * control inside the row of one phrase.
 */
using System.IO.Compression;
using System.Numerics;
using Norvi.app.activities;
using Norvi.app.activities.browse;
using Norvi.app.ui;
using Norvi.app.user;
using Norvi.Engine;
using Norvi.shared.models;
using Norvi.Tests.Games;
using Norvi.Tests.Hosting;
using Norvi.Tests.Progress;

namespace Norvi.Tests.Screens.Home;

[Collection(ApplicationTests.Name)]
public sealed class PhrasebookDialogTests : IDisposable
{
    private const string SearchCall = "phrases/search_phrases";
    private const string Opener = "m_GoToPhraseBookButton";
    private const string Offline = "Not available offline";

    private static readonly string[] Voices = ["f", "f-slow", "m", "m-slow"];

    private readonly HomeRun run = new();

    public PhrasebookDialogTests()
    {
        run.SignIn(LearnerFiles.Anna);
        run.Open(Language.French);
        // Sets prompt answers for every test. A later call with another delay replaces them.
        Answer(afterSeconds: 0);
    }

    private TestApp App => run.App;

    /// <summary>The codes of the phrases in the list that is shown.</summary>
    private static string Rows => string.Join(' ', Scene.Root.FindAll<ScrollListSelectButtonDraggable>().Select(row => row.Object.Name.Split('-')[^1]));

    private static string Saved => string.Join(' ', UserDataManager.PhraseBook.GetPhraseBookForUser(Language.French).Select(phrase => phrase.PhraseCode));

    /// <summary>
    /// Null as long as nothing is playing, which the voice test uses to wait for both the start and
    /// the end of a clip.
    /// </summary>
    private static string? Speaking => GameRun.Speaking?.Clip?.Name;

    public void Dispose() => run.Dispose();

    [Fact]
    public void Phrases_are_found_kept_moved_filtered_and_removed()
    {
        run.Press(Opener);
        Search("a");
        foreach (var code in Rows.Split(' ')) PressIn(code, "m_ButtonA");
        // The same button adds and removes: "lost" was kept with the other three and is dropped
        // again by this second press.
        PressIn("lost", "m_ButtonA");
        run.Press("m_ButtonB");
        Assert.Equal("cat dog ant", Rows);

        var pad = Part("cat", "m_DragPad").Rect.WorldRect.Center;
        // Dropped 20 units off the centre of the last row's pad, on the side that puts "cat"
        // behind "ant". The new order must be on the screen and in the stored book.
        App.Drag(pad, pad with { Y = Part("ant", "m_DragPad").Rect.WorldRect.Center.Y - 20 });
        Assert.Equal(("dog ant cat", "dog ant cat"), (Rows, Saved));

        App.Click("inputField");
        Search("do");
        Assert.Equal("dog", Rows);
        // A filtered list shows only part of the book, and its rows can't be moved.
        Assert.False(App.Shows("m_DragPad"));
        run.Rebuild();
        PressIn("dog", "m_SubMenuToggle");
        PressIn("dog", "remove");
        // The filter "do" has outlived the rebuilt page: "ant" and "cat" are still in the book but
        // don't match.
        Assert.True(App.Sees("No Results Found"));

        App.Click("inputField");
        // Two presses delete "do", and the rest of the book returns in the order it was given.
        App.Press(Key.Backspace);
        App.Press(Key.Backspace);
        Assert.Equal(("ant cat", "ant cat"), (Rows, Saved));
    }

    [Fact]
    public void A_long_book_gets_its_rows_as_they_are_scrolled_to()
    {
        for (var number = 0; number < 40; number++)
            UserDataManager.PhraseBook.AddOrRemoveFromPhraseBook(Language.British_English, Language.French, $"p{number}", "animals", "va", "one", "un", "");
        run.Press(Opener);
        run.Press("m_ButtonB");
        // The last of the 40 phrases has no row yet, as rows are built only when they are scrolled
        // to.
        Assert.False(App.Shows("phrase-animals-p39"));
        var list = App["m_MyPhrasesList"].Find<ScrollView>()!;
        App.Until(() =>
        {
            // Set again in every round, since the list grows as rows are added and its end moves
            // with it.
            list.Position = Vector2.Zero;
            return Rows == Saved;
        });
    }

    [Fact]
    public void Quick_typing_is_one_search_which_ends_with_the_book_and_begins_again_with_it()
    {
        Answer(afterSeconds: 2);
        run.Press(Opener);
        foreach (var letter in "cat")
        {
            App.Type($"{letter}");
            // The letters come a quarter of a second apart, too fast for a search of their own.
            // Only the pause after the last one lets the search for the whole word go out.
            App.Pass(0.25);
        }
        App.Pass(0.5);
        Assert.Contains("\"cat\"", Assert.Single(run.Service.Calls, call => call.Address.AbsolutePath.EndsWith(SearchCall)).Text);
        // Closes the book while the answer, two seconds away, is still outstanding. The three
        // seconds after that let it arrive at a closed book.
        App.Press(Key.Escape);
        App.Pass(3);
        run.Press(Opener);
        // The late answer wasn't put into the new dialog. The search starts over and needs its two
        // seconds again.
        Assert.Equal("", Rows);
        App.Until(() => Rows == "cat dog ant lost", withinSeconds: 3);
        Assert.DoesNotContain(App.Entries, entry => entry.Kind == LogKind.Exception);
    }

    [Fact]
    public void A_failed_search_is_said_above_the_book_and_can_be_tried_again()
    {
        run.Service.Answers.Remove(SearchCall);
        run.Press(Opener);
        App.Type("cat");
        App.Until(() => App.Sees(Offline), withinSeconds: 1);
        run.Settle();
        // The first Return closes the message. The one after the service is back repeats the
        // search with the text that is still in the field.
        App.Press(Key.Return);
        run.Settle();
        Answer(afterSeconds: 0);
        App.Press(Key.Return);
        App.Until(() => Rows.Length > 0);
        Assert.Contains("\"cat\"", run.Service.Calls.Last(call => call.Address.AbsolutePath.EndsWith(SearchCall)).Text);
        AssertTabStaysIn("Phrasebook");
    }

    [Fact]
    public void The_voices_take_turns_and_a_clip_that_comes_too_late_is_not_played()
    {
        run.Press(Opener);
        Search("a");
        var (first, second) = (Hear("m_MainButton"), Hear("m_MainButton"));
        // Two plays of one phrase use both voices. Which comes first isn't fixed, so the pair is
        // sorted before it's compared.
        Assert.Equal(["/f/cat.mp3", "/m/cat.mp3"], new[] { first, second }.Order());
        PressIn("cat", "m_SubMenuToggle");
        // The third play is back at the first voice, now slowed: "/f/cat.mp3" becomes
        // "/f/cat-slow.mp3".
        Assert.Equal(first.Replace("cat", "cat-slow"), Hear("playSlowly"));

        // The clips of "dog" take two seconds to arrive. The book is closed before that, so
        // nothing may be heard.
        App.Click(Part("dog", "m_MainButton"));
        App.Click(Part("cat", "m_MainButton"));
        App.Click(Part("dog", "m_MainButton"));
        App.Press(Key.Escape);
        // Here the timeout is the success. Four seconds are longer than the delay of the slowest
        // clip.
        Assert.Throws<TimeoutException>(() => App.Until(() => Speaking is not null, withinSeconds: 4));

        string Hear(string button)
        {
            // Waits for silence first, or the clip before would be taken for the one just asked
            // for.
            App.Until(() => Speaking is null);
            App.Click(Part("cat", button));
            App.Until(() => Speaking is not null);
            // Cuts the name down to voice and file: a name that ends in "/audio/f/cat.mp3" gives
            // "/f/cat.mp3".
            return Speaking![Speaking!.LastIndexOf("/audio/", StringComparison.Ordinal)..]["/audio".Length..];
        }
    }

    [Fact]
    public void A_row_leads_to_its_topic_s_games_and_back_unless_the_topic_is_unknown()
    {
        run.Press(Opener);
        Search("a");
        // "lost" belongs to a topic and an activity type that don't exist, so there are no games
        // to lead to.
        PressIn("lost", "m_SubMenuToggle");
        PressIn("lost", "learn");
        Assert.True(App.Sees(Offline));
        App.Press(Key.Return);
        run.Settle();

        PressIn("cat", "m_SubMenuToggle");
        PressIn("cat", "learn");
        AssertTabStaysIn("GameLaunch");
        run.Rebuild();
        Assert.True(App.Sees("Animals"));
        run.Press("m_DismissButton");
        AssertTabStaysIn("Phrasebook");
        // The search results are still there after the way to the games and back, even though the
        // page was rebuilt in between.
        Assert.Equal("cat dog ant lost", Rows);
    }

    [Fact]
    public void A_book_belongs_to_its_language_and_its_learner()
    {
        run.Press(Opener);
        Search("a");
        run.Press("m_BackButton");
        run.Press(Opener);
        // Within one language the search outlasts closing the book. For German, further down, the
        // book opens empty.
        Assert.NotEmpty(Rows);
        run.Press("m_BackButton");
        run.Press("m_BackButton");
        run.Press("language-4");
        run.Press(Opener);
        Assert.Equal("", Rows);

        UserDataManager.ClearLastLoggedIn(storeEmail: true);
        // Forgetting the learner closes the open book at once and clears the layout's flag too, so
        // the dialog can't return with the next page.
        Assert.False(App.Shows("Phrasebook") || ((BrowseLayout)ActivityManager.CurrentLayout!).ShowPhrasebookModal);
        run.Open(Language.French);
        Assert.False(App.Shows(Opener));
    }

    /// <summary>
    /// Row names end in a hyphen and the phrase's code. Single fails if a phrase is missing or
    /// listed twice.
    /// </summary>
    private static SceneObject Part(string code, string name) =>
        Scene.Root.FindAll<ScrollListSelectButtonDraggable>().Single(row => row.Object.Name.EndsWith("-" + code)).Object.Descendants(name).First();

    internal static PhraseSearchResult Result(string code, string topic = "animals", string type = "va")
    {
        // The addresses follow the order of Voices, and the fields below pick them by index, so
        // the two must change together.
        var addresses = Array.ConvertAll(Voices, voice => $"http://service.test/{code}-{voice}");
        return new PhraseSearchResult
        {
            PhraseCode = code,
            TopicCode = topic,
            ActivityType = type,
            SourcePhrase = code,
            TargetPhrase = "le " + code,
            AssetUrl = new PhraseAssetUrl
            {
                AudioUrlFemale = addresses[0],
                AudioHalfSpeedUrlFemale = addresses[1],
                AudioUrlMale = addresses[2],
                AudioHalfSpeedUrlMale = addresses[3],
            },
        };
    }

    private void Answer(double afterSeconds)
    {
        // Every search gets these four results, whatever was typed. "lost" has an unknown topic
        // and type.
        run.Service.Answers[SearchCall] = () => HomeRun.Reply(
            new SearchPhrasesResponse { SearchResults = [Result("cat"), Result("dog"), Result("ant"), Result("lost", "nowhere", "xyz")] }, afterSeconds);
        using var bundle = ZipFile.OpenRead(ShippedZip.Path("va-animals-003-mp3"));
        using var sound = new MemoryStream();
        // Copied into memory because the answers run long after this method has closed the bundle.
        // ToArray still works on a closed MemoryStream.
        bundle.Entries.First(entry => entry.Name.EndsWith(".mp3")).Open().CopyTo(sound);
        foreach (var voice in Voices)
        {
            run.Service.Answers["cat-" + voice] = () => new WebAnswer(200, sound.ToArray());
            // The delay belongs to "dog" alone, so that its clip can come too late while that of
            // "cat" is there at once.
            run.Service.Answers["dog-" + voice] = () => new WebAnswer(200, sound.ToArray()) { AfterSeconds = 2 };
        }
    }

    private void Search(string text)
    {
        App.Type(text);
        run.Settle();
    }

    private void PressIn(string code, string name)
    {
        App.Click(Part(code, name));
        run.Settle();
    }

    private void AssertTabStaysIn(string panel)
    {
        // Twenty presses are meant to carry the focus past the last control, where it would leave
        // a panel that doesn't hold it.
        for (var press = 0; press < 20; press++)
        {
            App.Press(Key.Tab);
            Assert.True(Focus.Current!.IsBelow(App[panel]), Focus.Current.Name);
        }
    }
}
