/*
 * Loads the British English texts, running frames until they are ready or have failed, and then
 * takes the median of 20 switches of language.
 */
using Norvi.app.ui.localization;
using Norvi.Engine;
using Norvi.shared.models;
using Norvi.Tests.Hosting;

namespace Norvi.Benchmarks;

/// <summary>Switching the interface between two languages, up to the order of all languages by their new names.</summary>
internal sealed class InterfaceLanguageBenchmark() : WebBenchmark("language", 50, "ms")
{
    protected override double Measure(FrameLoop loop, Uri server)
    {
        using var folder = new TemporaryFolder();
        Folders.Use(folder.Path);
        GUILang.LoadLanguage(Language.British_English);
        while (!GUILang.Ready && !GUILang.Failed) loop.RunFrame();
        // Even runs load French and odd ones German, so no run asks for the language that the run
        // before has just loaded.
        var median = MedianMilliseconds(run => GUILang.LoadLanguage(run % 2 == 0 ? Language.French : Language.German), runs: 20);
        return GUILang.Ready ? median : throw new InvalidOperationException("There are no texts to switch to.");
    }

    protected override Task Answer(Stream connection) => Task.CompletedTask;
}
