/*
 * Sends a typed phrase to the search endpoint and writes the reply into five labels. OnStart wires
 * the widgets: the dropdowns only store a language, and the end of editing in the search box
 * starts a request with the languages stored at that moment. The answer comes back later through
 * RequestCompletedHandler, which fills the labels.
 */
using Norvi.util.webapi.controllers;
using Norvi.util.webapi.core;
using Norvi.util.webapi.requests;
using Norvi.util.webapi.responses;

namespace Norvi.app.tools;

/// <summary>Tries the service's phrase search, outside the application: a query, two languages, and the first five results.</summary>
public sealed class PhraseSearchDemo : Component
{
    /// <summary>
    /// Both dropdowns list their options in this order, so an option's index is a position in this
    /// array and not the numeric value of the language.
    /// </summary>
    private static readonly Language[] mLanguages = Enum.GetValues<Language>();

    [Part] private readonly MenuEditableTextBox mSearchBox = null!;
    [Part] private readonly Label mResult1 = null!;
    [Part] private readonly Label mResult2 = null!;
    [Part] private readonly Label mResult3 = null!;
    [Part] private readonly Label mResult4 = null!;
    [Part] private readonly Label mResult5 = null!;
    [Part] private readonly Dropdown mSourceLangDropdown = null!;
    [Part] private readonly Dropdown mTargetLangDropdown = null!;

    private Language mSourceLang = Language.American_English;
    private Language mTargetLang = Language.American_English;
    private Label[] mTextBoxes = [];

    /// <summary>
    /// The index must be a position in mLanguages; one outside it throws.
    /// </summary>
    public void SetSourceLang(int index) => mSourceLang = mLanguages[index];

    public void SetTargetLang(int index) => mTargetLang = mLanguages[index];

    public void SearchPhrase(string query)
    {
        // The service gets the numeric values of the languages, not their dropdown positions.
        var request = new SearchPhrasesRequest { QueryPhrase = query, SourceLang = (long)mSourceLang, TargetLang = (long)mTargetLang };
        var controller = new ApiRequestController<SearchPhrasesRequest, SearchPhrasesResponse> { RequestCompleted = RequestCompletedHandler };
        controller.SendRequest(
            request, ServerConfiguration.GetApiEndpoint("phrases/search_phrases"), CompressionMode.None, signed: false, state: null, RequestPriority.Normal);
    }

    protected override void OnStart()
    {
        // The order decides which label takes which result: the first result goes to mResult1.
        // Until this runs the array is empty.
        mTextBoxes = [mResult1, mResult2, mResult3, mResult4, mResult5];
        mSearchBox.TextField.Ended += SearchPhrase;
        PopulateLanguageDropdown(mSourceLangDropdown, mSourceLang, SetSourceLang);
        PopulateLanguageDropdown(mTargetLangDropdown, mTargetLang, SetTargetLang);
    }

    private static void PopulateLanguageDropdown(Dropdown list, Language chosen, Action<int> changed)
    {
        list.Options = [.. mLanguages.Select(language => Languages.GetName(language))];
        // The choice is set silently and before the handler is attached, because the field already
        // holds this language.
        list.SetSilently(Array.IndexOf(mLanguages, chosen));
        list.Changed += changed;
    }

    private void RequestCompletedHandler(WebRequestController sender, Result<ApiRequest<SearchPhrasesRequest>, ApiResponse<SearchPhrasesResponse>> result)
    {
        // A failed request gives null here, which also differs from Success below and so ends as
        // "Error".
        var reply = Result.HasErrors(result) ? null : result.Response!.ResponseData;
        if (reply?.ErrorCode != SearchPhrasesErrorCode.Success)
        {
            mResult1.Text = reply?.ErrorCode == SearchPhrasesErrorCode.NoResults ? "No results found" : "Error";
            return;
        }
        // Runs over the labels rather than the results, so leftovers of an earlier search are
        // cleared: with three results, the fourth and fifth labels become empty. A missing result
        // list empties all five.
        foreach (var (index, line) in mTextBoxes.Index())
        {
            line.Text = reply.SearchResults?.ElementAtOrDefault(index) is { } found
                ? $"{found.SourcePhrase}, [{found.TargetPhrase}], [{found.PhraseCode}], [{found.TopicCode}]"
                : "";
        }
    }
}
