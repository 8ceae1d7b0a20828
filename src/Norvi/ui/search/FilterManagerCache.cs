using System.Text.Json;

namespace Norvi.app.ui.search;

/// <summary>Makes the application's searches when they are first needed, and keeps them.</summary>
public static class FilterManagerCache
{
    private const string ListsPath = "LanguageSearch";

    private static readonly PerRun<Kept> State = new();

    /// <summary>Null until somebody asked for it.</summary>
    public static FilterManager? FilterManager => State.Value.Manager;

    /// <summary>The searches for these languages. They are made anew when the ones that are kept are of no use any longer.</summary>
    public static FilterManager CreateFilterManager(IEnumerable<Language> languages)
    {
        var kept = State.Value;
        var wanted = languages.Distinct().ToArray();
        var languageFilter = kept.InterfaceLanguage == GUILang.CurrentLanguage && wanted.All(kept.Languages.Contains) ? kept.Manager?.LanguageFilter : null;
        if (kept.Manager is not null && languageFilter is not null && !kept.LacksInstitutions) return kept.Manager;
        if (languageFilter is null) (kept.Languages, kept.InterfaceLanguage) = ([.. wanted], GUILang.CurrentLanguage);
        return kept.Manager = new FilterManager(languageFilter ?? Task.FromResult(CreateLanguageFilter(wanted)), CreateInstitutionFilter(kept));
    }

    /// <summary>The search among the languages that the interface has texts in, whichever a catalogue teaches.</summary>
    public static Filter<Language> CreateInterfaceLanguageFilter() => CreateLanguageFilter([.. ReadLists().popularityOrderList]);

    /// <summary>First letters of all words: many people know an institution by nothing else.</summary>
    internal static string InitialsOf(string name) =>
        string.Concat(name.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(word => word[0]).Where(letter => !char.IsWhiteSpace(letter)));

    internal static Filter<IdentityProvider> CreateInstitutionFilter(IEnumerable<IdentityProvider> providers) => new(
        from provider in providers
        let name = provider.Name
        where !string.IsNullOrWhiteSpace(name)
        select new Filter<IdentityProvider>.Item(provider, ItemSort.Unordered, [name, InitialsOf(name)]),
        new IdentityProviderComparer());

    private static Lists ReadLists() => Resources.Load<string>(ListsPath) is { } text ? JsonSerializer.Deserialize<Lists>(text)! : new Lists();

    private static Filter<Language> CreateLanguageFilter(Language[] languages)
    {
        var lists = ReadLists();
        var aliases = lists.aliasList.Concat(lists.searchTerms).ToLookup(entry => entry.Language, entry => entry.Aliases);
        var known = aliases.Select(group => group.Key).Where(languages.Contains);
        return new Filter<Language>(known.Union(languages).Select(ItemFor), GUILang.LanguageOrder);

        Filter<Language>.Item ItemFor(Language language)
        {
            var place = lists.popularityOrderList.IndexOf(language);
            return new Filter<Language>.Item(
                language,
                place < 0 ? ItemSort.ExcludeFromPopular : ItemSort.Ordered,
                place,
                aliases[language].SelectMany(words => words).Concat(NamesOf(language)).OfType<string>());
        }
    }

    private static IEnumerable<string?> NamesOf(Language language)
    {
        yield return GUILang.GetNativeLanguageString(language);
        if (Enum.IsDefined(language) && language.GetPhraseKey().TryGetTranslation(out var name)) yield return name;
    }

    /// <summary>Without a network there are no institutions, until the next one who asks.</summary>
    private static async Task<Filter<IdentityProvider>> CreateInstitutionFilter(Kept kept)
    {
        kept.LacksInstitutions = false;
        var providers = await SamlClient.LoadIdentityProviders();
        kept.LacksInstitutions = providers.Count == 0;
        return CreateInstitutionFilter(providers);
    }

    /// <summary>What the resource holds.</summary>
    private sealed class Lists
    {
        public List<Language> popularityOrderList { get; set; } = [];
        public List<LanguageAliases> aliasList { get; set; } = [];
        public List<LanguageAliases> searchTerms { get; set; } = [];
    }

    private sealed class Kept
    {
        public FilterManager? Manager { get; set; }
        public HashSet<Language> Languages { get; set; } = [];
        public bool LacksInstitutions { get; set; }
        public Language InterfaceLanguage { get; set; }
    }
}
