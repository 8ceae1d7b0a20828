using Norvi.app.ui.localization;
using Norvi.Engine;
using Norvi.shared.models;

namespace Norvi.Benchmarks;

/// <summary>Switching the interface between two languages, up to the order of all languages by their new names.</summary>
internal sealed class InterfaceLanguageBenchmark() : WebBenchmark("language", 50, "ms")
{
    protected override double Measure(FrameLoop loop, Uri server)
    {
        var folder = Directory.CreateTempSubdirectory("norvi-benchmark-").FullName;
        Folders.Use(folder);
        GUILang.LoadLanguage(Language.British_English);
        while (!GUILang.Ready && !GUILang.Failed) loop.RunFrame();
        var median = MedianMilliseconds(run => GUILang.LoadLanguage(run % 2 == 0 ? Language.French : Language.German), runs: 20);
        Directory.Delete(folder, recursive: true);
        return GUILang.Ready ? median : throw new InvalidOperationException("There are no texts to switch to.");
    }

    protected override Task Answer(Stream connection) => Task.CompletedTask;
}
