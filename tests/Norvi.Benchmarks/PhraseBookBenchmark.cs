/*
 * Finds the longest frame while someone types into the search of a full phrase book. Measure
 * starts the application, adds 1,000 phrases, opens the French page and its phrase book, and lets
 * a second pass untimed. TypeAndDelete then sends one key at a time to the host and has
 * LongestFrame run the loop long enough for the search to follow. The median of three such rounds
 * is the figure.
 */
using System.Diagnostics;
using Norvi.app.activities;
using Norvi.app.activities.browse;
using Norvi.app.events.browse;
using Norvi.app.system;
using Norvi.app.ui;
using Norvi.app.user;
using Norvi.Engine;
using Norvi.shared.models;
using Norvi.Tests.Hosting;
using Norvi.util.eventsystem;

namespace Norvi.Benchmarks;

/// <summary>The longest frame while a query is typed into a book of 1,000 phrases and deleted again, with a search after each letter.</summary>
internal sealed class PhraseBookBenchmark() : Benchmark("phrase-book", 33, "ms")
{
    private const int Phrases = 1000;
    private const string Query = "where is 12";
    private const int Rounds = 3;

    public override double Measure()
    {
        using var folder = new TemporaryFolder();
        Folders.Use(folder.Path);
        var host = new OffscreenHost();
        using var loop = new FrameLoop(host);
        try
        {
            StartScenes.Open(null);
            UntilBuilt();
            for (var number = 0; number < Phrases; number++)
            {
                UserDataManager.PhraseBook.AddOrRemoveFromPhraseBook(
                    Language.British_English, Language.French, $"p{number}", "places", "va", $"Where is room {number}?", $"Où est la chambre {number} ?", "");
            }
            EventQueue.SendEvent(new BrowseActivityButtonEvent(Language.French));
            UntilBuilt();
            BrowsePanel.GoToPhraseBook();
            EventQueue.SendEvent(new PhraseBookButtonEvent(PhraseBookButtonEvent.eButtonId.ShowMyPhrases));
            LongestFrame(seconds: 1);
            return Enumerable.Range(0, Rounds).Select(_ => TypeAndDelete()).Order().ElementAt(Rounds / 2);
        }
        finally
        {
            // Runs after a failure too; the loop needs frames to end before it is disposed of.
            App.Quit();
            while (!loop.Ended) loop.RunFrame();
        }

        void UntilBuilt()
        {
            do loop.RunFrame();
            while (ActivityManager.CurrentActivity is not BrowseActivity { Refresh.IsCompleted: true } || LayoutManager.IsLoading);
        }

        double TypeAndDelete()
        {
            // The query has 11 characters, so a round sends 22 keys: 11 texts and then 11
            // backspaces, which leave the field as it was.
            HostEvent[] keys = [.. Query.Select(letter => new TextTyped($"{letter}")), .. Query.Select(_ => new KeyPressed(Key.Backspace, true, KeyModifiers.None))];
            return keys.Max(key =>
            {
                host.Send(key);
                // Waits a tenth of a second longer than the typing delay, so that the search after
                // this key falls into the timed frames.
                var longest = LongestFrame(PhrasebookModal.TYPING_DELAY + 0.1);
                // A search that shows nothing would be fast for the wrong reason. Even the whole
                // query must find a row, such as "Where is room 12?", though "room" is not in it.
                return Scene.Root.Find<ScrollListSelectButtonDraggable>() is null ? throw new InvalidOperationException("No phrase is shown.") : longest;
            });
        }

        double LongestFrame(double seconds)
        {
            var longest = 0.0;
            for (var end = Clock.Now + seconds; Clock.Now < end;)
            {
                var begun = Stopwatch.GetTimestamp();
                loop.RunFrame();
                longest = Math.Max(longest, Stopwatch.GetElapsedTime(begun).TotalMilliseconds);
            }
            return longest;
        }
    }
}
