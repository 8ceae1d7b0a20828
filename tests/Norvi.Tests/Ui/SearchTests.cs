/*
 * Checks the search behind the language and institution lists, from the inside out. SearchFilter
 * rates how well a query fits a set of terms, Filter picks and orders items by such terms, and
 * FilterManagerCache builds and keeps the filters for the catalogue. The first tests need a
 * TestRun at most; the last starts the application, because the catalogue and the interface
 * language come from there.
 */
using System.Globalization;
using Norvi.app.activities.browse;
using Norvi.app.topics;
using Norvi.app.ui.localization;
using Norvi.app.ui.search;
using Norvi.shared.models;
using Norvi.Tests.Hosting;

namespace Norvi.Tests.Ui;

[Collection(ApplicationTests.Name)]
public sealed class SearchTests
{
    /// <summary>
    /// Complete means that the term begins with the query, Partial that it fits in some other way.
    /// Case, outer spaces, Arabic joining forms and stretching strokes make no difference: "FRAN"
    /// is Complete for "Français". A match that needs accents, vowel marks or letter variants to be
    /// ignored is Partial even from the first letter, as with "francais". An empty or blank query
    /// is Complete for any term.
    /// </summary>
    [Theory]
    [InlineData("English", "ngl", FilterMatchType.Partial)]
    [InlineData("English", "eng", FilterMatchType.Complete)]
    [InlineData("English", "xyz", FilterMatchType.None)]
    [InlineData("English", "", FilterMatchType.Complete)]
    [InlineData("Français", "francais", FilterMatchType.Partial)]
    [InlineData("Français", "FRAN", FilterMatchType.Complete)]
    [InlineData("Crème brûlée", "BRULEE", FilterMatchType.Partial)]
    [InlineData("русский", "СКИ", FilterMatchType.Partial)]
    [InlineData("中文", "文", FilterMatchType.Partial)]
    [InlineData("half \ud83d a character", "CHAR", FilterMatchType.Partial)]
    [InlineData("French", " french ", FilterMatchType.Complete)]
    [InlineData("New Zealand", "new z", FilterMatchType.Complete)]
    [InlineData("French", " ", FilterMatchType.Complete)]
    [InlineData("إسبانيا", "اسبانيا", FilterMatchType.Partial)]
    [InlineData("مصر", "مِصْر", FilterMatchType.Partial)]
    [InlineData("مصر", "ﻣﺼﺮ", FilterMatchType.Complete)]
    [InlineData("مصر", "مصـــر", FilterMatchType.Complete)]
    [InlineData("السعودية", "السعوديه", FilterMatchType.Partial)]
    public void A_query_fits_a_term_whatever_accents_and_case(string term, string query, FilterMatchType expected)
    {
        using var run = new TestRun();
        // The best of the terms decides: "other" fits few of these queries and must not lower the
        // result.
        Assert.Equal(expected, new SearchFilter(["other", term]).CompareStrings(query));
    }

    /// <summary>
    /// Turkish casing pairs i with İ and ı with I, so a comparison by the current culture would
    /// miss "ITALIAN" for "Italian". Dotted and dotless forms must match under either culture, and
    /// as Complete.
    /// </summary>
    [Theory]
    [InlineData("tr-TR", "Italian", "italian")]
    [InlineData("tr-TR", "Italian", "ITALIAN")]
    [InlineData("tr-TR", "İngilizce", "ıngılızce")]
    [InlineData("en-GB", "Fransızca", "FRANSIZCA")]
    public void Every_i_is_the_same_letter(string culture, string term, string query)
    {
        CultureInfo.CurrentCulture = new CultureInfo(culture);
        using var run = new TestRun();
        Assert.Equal(FilterMatchType.Complete, new SearchFilter([term]).CompareStrings(query));
    }

    [Fact]
    public void Results_come_in_the_order_that_was_asked_for()
    {
        using var run = new TestRun();
        var filter = new Filter<string>(
            [
                new("Romansh", ItemSort.Ordered, 1, ["Romansh"]),
                new("Aromanian", ItemSort.ExcludeFromPopular, ["Aromanian"]),
                new("Macedo-Romanian", ItemSort.Unordered, ["Macedo-Romanian"]),
                new("Latin", ItemSort.Ordered, 0, ["Latin"]),
            ],
            StringComparer.Create(CultureInfo.InvariantCulture, false));
        // Without sorting by popularity the comparer orders the results by name. Romansh begins
        // with the query and still comes last, so a better match does not move an item up.
        Assert.Equal(["Aromanian", "Macedo-Romanian", "Romansh"], filter.FilterResults("roman", SortingType.None));
        Assert.Equal(["Macedo-Romanian", "Romansh"], filter.FilterResults("roman", SortingType.Popularity));
        // Popularity drops the ExcludeFromPopular item and puts the unordered one before those
        // with a number, which follow by that number: Latin with 0, Romansh with 1. The empty
        // query lets Latin in.
        Assert.Equal(["Macedo-Romanian", "Latin", "Romansh"], filter.FilterResults("", SortingType.Popularity));
    }

    /// <summary>
    /// Each word gives its first letter in its own case, so "of" adds a small o. The double space
    /// must not count as an empty word.
    /// </summary>
    [Theory]
    [InlineData("Northfield College of Art", "NCoA")]
    [InlineData("Royal  College", "RC")]
    public void An_institution_is_known_by_its_initials(string name, string initials) => Assert.Equal(initials, FilterManagerCache.InitialsOf(name));

    [Fact]
    public void Every_language_of_the_catalogue_is_found_at_once_by_its_names()
    {
        using var app = new TestApp();
        app.UntilShown<BrowseActivity>();
        // Nothing but its name is known of the last one.
        Language[] all = [.. TopicManager.allLanguages, Language.Dutch];

        var empty = FilterManagerCache.CreateFilterManager([]);
        var manager = FilterManagerCache.CreateFilterManager(all);
        // A manager made from no languages is not kept for later calls. One made from real
        // languages is: the next call gets the same filter although it asks for French alone.
        Assert.NotSame(empty, manager);
        var filter = app.Await(manager.LanguageFilter);
        Assert.Same(filter, app.Await(FilterManagerCache.CreateFilterManager([Language.French]).LanguageFilter));
        Assert.Equal(all.Order(), filter.FilterResults("", SortingType.None).Order());
        // Languages are found by their own names, as with "deut", and by a country, as with
        // "mexico".
        Assert.Equal([Language.French], filter.FilterResults("fran", SortingType.None));
        Assert.Equal([Language.German], filter.FilterResults("deut", SortingType.None));
        Assert.Equal([Language.Spanish], filter.FilterResults("mexico", SortingType.None));
        Assert.Equal([Language.Dutch], filter.FilterResults("dutc", SortingType.None));
        Assert.Empty(app.Await(manager.InstitutionFilter));

        GUILang.LoadLanguage(Language.French);
        app.Until(() => GUILang.Ready);
        // The names depend on the interface language, so loading another one must lead to a new
        // manager.
        Assert.NotSame(manager, FilterManagerCache.CreateFilterManager(all));
    }
}
