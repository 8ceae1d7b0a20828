namespace Norvi.app.ui.search;

/// <summary>The searches of the application: for languages, and for institutions to sign in with.</summary>
public sealed class FilterManager(Task<Filter<Language>> languageFilter, Task<Filter<IdentityProvider>> institutionFilter)
{
    public Task<Filter<Language>> LanguageFilter { get; } = Prepare(languageFilter);

    public Task<Filter<IdentityProvider>> InstitutionFilter { get; } = Prepare(institutionFilter);

    /// <summary>Ends with the filter. It is made quicker in the background, which nobody has to wait for.</summary>
    private static async Task<Filter<T>> Prepare<T>(Task<Filter<T>> making)
    {
        var filter = await making;
        filter.GenerateAliases(RootServices.BackgroundActions).RunWithoutAwait();
        return filter;
    }
}
