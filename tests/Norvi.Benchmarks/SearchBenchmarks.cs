/*
 * Measures filters in two ways: the time of a search over the languages, and the memory that a
 * filter over generated institutions holds. Both build their filter inside a frame loop without a
 * window. The first times only the queries, while the second compares the managed heap before and
 * after the filter is made and used.
 */
using Norvi.app.ui.localization;
using Norvi.app.ui.search;
using Norvi.Engine;
using Norvi.shared.core;
using Norvi.shared.models;

namespace Norvi.Benchmarks;

/// <summary>Filtering all languages for one letter, as somebody types it.</summary>
internal sealed class SearchBenchmark() : Benchmark("search", 5, "ms")
{
    public override double Measure()
    {
        using var loop = new FrameLoop(new OffscreenHost());
        var filter = new Filter<Language>(
            Enum.GetValues<Language>().Where(language => language != Language.Unknown)
                .Select(language => new Filter<Language>.Item(language, ItemSort.ExcludeFromPopular, [language.ToString(), $"{language} in its own words"])),
            GUILang.LanguageOrder);
        // The letter goes round the alphabet, so run 27 asks for "b". Count makes a lazy result do
        // its work within the timing.
        return MedianMilliseconds(run => _ = filter.FilterResults(((char)('a' + run % 26)).ToString(), SortingType.None).Count());
    }
}

/// <summary>What the filter over many institutions keeps in memory once it is ready.</summary>
internal sealed class InstitutionsBenchmark() : Benchmark("institutions", 10, "MB")
{
    private const int Institutions = 5_000;

    public override double Measure()
    {
        using var loop = new FrameLoop(new OffscreenHost());
        // The providers exist before the first reading, so their own memory cancels out.
        var providers = Enumerable.Range(0, Institutions).Select(number => new IdentityProvider { Name = $"College of Many Words {number:00000000}" }).ToArray();
        var before = GC.GetTotalMemory(forceFullCollection: true);
        var filter = FilterManagerCache.CreateInstitutionFilter(providers);
        _ = filter.FilterResults("nobody", SortingType.None).Count();
        var after = GC.GetTotalMemory(forceFullCollection: true);
        // Without these calls the collector could free both objects before the second reading, and
        // the difference would be too small.
        GC.KeepAlive(filter);
        GC.KeepAlive(providers);
        return (after - before) / (1024.0 * 1024);
    }
}
