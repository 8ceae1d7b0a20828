/*
 * Drives the debug panel through links, button names and key presses, and checks the round counts
 * and the table of interface texts behind it. GameRun holds the running application; Follow sends
 * the link that switches the panel on or off, Press clicks and lets the page settle, and OpenTable
 * enters the table directly. Page and Column read back what the table shows. Each test has its own
 * GameRun, disposed at its end.
 */
using Norvi.app.activities;
using Norvi.app.activities.browse;
using Norvi.app.activities.debug;
using Norvi.app.system;
using Norvi.app.ui;
using Norvi.app.ui.localization;
using Norvi.app.user;
using Norvi.Engine;
using Norvi.shared.models;
using Norvi.Tests.Games;
using Norvi.Tests.Hosting;
using Norvi.util;
using Norvi.util.json;

namespace Norvi.Tests.Tools;

[Collection(ApplicationTests.Name)]
public sealed class DebugPanelTests : IDisposable
{
    private readonly GameRun run = new();

    private TestApp App => run.App;

    public void Dispose() => run.Dispose();

    /// <param name="phrases">How many a game of its fewest rounds asks for; recordings are answers only in the recall games.</param>
    [Theory]
    [InlineData(GameType.EasyGame, 1)]
    [InlineData(GameType.SpeakingGame, 2)]
    [InlineData(GameType.HardGame, 4)]
    [InlineData(GameType.MemoryGame, 1)]
    [InlineData(GameType.RecallGame, 1)]
    [InlineData(GameType.QuizGame, 1)]
    [InlineData(GameType.EasyVideoGame, 1)]
    [InlineData(GameType.HardVideoGame, 1)]
    [InlineData(GameType.RecallVideoGame, 1)]
    public void A_game_at_its_minimum_ends_after_that_many_rounds(GameType game, int phrases)
    {
        _ = run.Headset;
        OpenPanel();
        Press("questionSettingsBtn", "mReduceAllGameRounds");
        run.Enter(game);
        var score = run.PlayToTheEnd();
        // The count below goes by PhraseKey, so a phrase counts once however often it is answered.
        var marked = run.Answers.Where(answer => game is GameType.RecallGame or GameType.RecallVideoGame || !answer.Recording);
        Assert.Equal((phrases, 1f), (marked.DistinctBy(answer => answer.PhraseKey).Count(), score.Score));
        Assert.Empty(App.Faults);
    }

    [Fact]
    public void Round_counts_stay_until_a_link_switches_the_panel_off()
    {
        Assert.False(App.Shows("m_DebugPanelButton"));
        OpenPanel();
        Press("questionSettingsBtn");
        Assert.Equal((true, 0), (App.Sees("RecallGame question count: 40"), GameTypeUtility.RoundCount(GameType.RecallGame)));
        // One press on rounds-HardGame gives 3. Going back and opening the settings again shows
        // that the count outlives its page; the link that switches the panel off brings back 5.
        Press("rounds-HardGame", "m_BackButton", "questionSettingsBtn");
        Assert.Equal((true, 3), (App.Sees("HardGame question count: 3"), GameTypeUtility.RoundCount(GameType.HardGame)));

        Press("m_BackButton", "m_BackButton");
        Assert.IsType<BrowseActivity>(ActivityManager.CurrentActivity);
        Follow("debug_panel=false");
        Assert.Equal((false, 5), (App.Shows("m_DebugPanelButton"), GameTypeUtility.RoundCount(GameType.HardGame)));
    }

    [Fact]
    public void The_table_of_texts_turns_its_pages()
    {
        var keys = GUIDictionaryKeys.BritishEnglishKeyPhrases.Where(text => text.Value.Trim().Length > 0).Select(text => text.Key).Take(251).ToList();
        // 251 keys make pages of 100, 100 and 51. The offset of 900 lies past the end and is drawn
        // back to the last page, 201 to 251.
        OpenTable(new PhraseDebugLayout { Keys = keys, PageOffset = 900 });
        Assert.Equal("201 - 251 of 251", Page);
        // Next keeps the window full: from 101 to 200 it moves to 152 to 251, and previous steps
        // back 100 from there to 52. One more step would start before the list and is held at 1.
        // Only lastBtn goes to the short page of 51.
        foreach (var (button, first, last) in ((string, int, int)[])
            [("firstBtn", 1, 100), ("nextBtn", 101, 200), ("nextBtn", 152, 251), ("previousBtn", 52, 151), ("previousBtn", 1, 100), ("lastBtn", 201, 251)])
        {
            Press(button);
            Assert.Equal($"{first} - {last} of 251", Page);
            // first counts from one and last is included, so the slice starts at first - 1 and
            // ends before index last.
            Assert.Equal(keys[(first - 1)..last].Select(key => key.key), Column("keyColumn"));
            Assert.Equal((first > 1, last < 251), (GameRun.CanUse("previousBtn"), GameRun.CanUse("nextBtn")));
        }
        Press("applyBtn");
        Assert.Equal("201 - 251 of 251", Page);
        Press("defaultsToggle", "applyBtn");
        Assert.Equal("1 - 0 of 0", Page);
    }

    [Theory]
    [InlineData(Language.German, "Passwort")]
    [InlineData(Language.Italian, "<i>[MISSING]</i>")]
    public void The_table_shows_another_language_whose_texts_take_their_time(Language language, string password)
    {
        OpenTable(new PhraseDebugLayout { Keys = [GUIDictionaryKeys.PhraseKey_Password] });
        App.Await(SystemManager.Instance.Run(LocalDataHelper.ClearInstalledContent()));
        Press("languageDropdown");
        // Typing the name picks the language in the open dropdown, so each of its letters must
        // have a Key of the same name.
        foreach (var letter in language.ToString().ToUpperInvariant()) App.Press(Enum.Parse<Key>($"{letter}"));
        App.Press(Key.Return);
        Press("applyBtn");
        Assert.Equal([password], Column("translationColumn"));
        Assert.Equal((Language.British_English, true), (GUILang.CurrentLanguage, GUILang.Ready));
    }

    [Fact]
    public void A_table_that_is_left_while_it_reads_leaves_the_interface_in_its_language()
    {
        App.Await(SystemManager.Instance.Run(LocalDataHelper.ClearInstalledContent()));
        // The switch is not awaited, so the German texts are still being read when the page is
        // left. The assertion must come before any frame runs, while GUILang is not yet ready.
        _ = ActivityManager.SwitchToActivity<PhraseDebugActivity, PhraseDebugLayout>(new PhraseDebugLayout { LanguageOverride = Language.German }, null);
        Assert.Equal((Language.German, false), (GUILang.CurrentLanguage, GUILang.Ready));
        ToolBarDestinations.OpenHome!();
        App.UntilShown<BrowseActivity>();
        Assert.True(App.Sees("Sign Up"));
    }

    [Fact]
    public void Keys_are_listed_in_the_order_of_their_making()
    {
        string[] names = [.. Enumerable.Range(0, 20).Select(number => $"made_in_order_{number}")];
        // The second pass asks for the same names in reverse; a key made before must keep its
        // place and not appear twice.
        foreach (var name in names.Concat(Enumerable.Reverse(names))) GUIPhraseKey.FromString(name);
        Assert.Equal(names, GUIPhraseKey.KeyStash.Select(key => key.key).Where(names.Contains));
    }

    private string Page => App["pageLbl"].Get<Label>()!.Text.Replace("<b>", "").Replace("</b>", "");

    private IEnumerable<string> Column(string name) => App["scrollList"].Descendants(name).Select(cell => cell.Get<Label>()!.Text);

    private void OpenPanel()
    {
        Follow("debug_panel=true");
        Press("m_DebugPanelButton");
    }

    /// <summary>The bar looks at its buttons again with the next page.</summary>
    private void Follow(string query)
    {
        App.Host.Send(new LinkForwarded($"norvione://?{query}"));
        run.Settle();
        ToolBarDestinations.OpenHome!();
        run.Settle();
    }

    private void OpenTable(PhraseDebugLayout layout)
    {
        App.Await(ActivityManager.SwitchToActivity<PhraseDebugActivity, PhraseDebugLayout>(layout, null));
        run.Settle();
    }

    private void Press(params string[] names)
    {
        // Each click settles before the next name is looked up, as that may be on a page which the
        // click opens.
        foreach (var name in names)
        {
            App.Click(name);
            run.Settle();
        }
    }
}
