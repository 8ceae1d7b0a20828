/*
 * Records marks and comments for the phrase on screen, and saves or exports them. MarkCorrect and
 * SaveComment both go through ResultOf, which adds an entry at the first mark or comment. The
 * tables in review must be loaded before any list entry is built, because the entries read their
 * marks and counts from them. Saving happens on a timer, after an export and when the tool is
 * destroyed.
 */
namespace Norvi.util.video;

// Marks and comments, and their way to the disk.
public sealed partial class VideoPhraseTool
{
    private const double SecondsBetweenSaves = 5 * 60;

    [Part] private readonly Image mTickOrCross = null!;
    [Part] private readonly MenuEditableTextBox mCommentBox = null!;

    /// <summary>Null until the stored tables have been read.</summary>
    private ReviewTables? review;

    private double mLastSaveTime;

    public void MarkCorrect(bool isCorrect)
    {
        if (!IsReady || shown is null) return;
        Tell("");
        SetTickOrCross(isCorrect);
        var result = ResultOf(shown);
        // Only a phrase's first mark is counted, so this test must come before the mark is set.
        // Changing right to wrong later leaves the counts alone.
        if (result.IsCorrect is null) review!.CountMark(shown, mCurrentPhraseKeys.Count, mLanguageTopicsMap[mCurrentLang].Count);
        result.MarkCorrect(isCorrect);
        (result.TargetPhrase, result.SourcePhrase) = (targetPhrase.Text, sourcePhrase.Text);

        // The entries read the tables, so they are rebuilt after the mark and the counts are in
        // place.
        mPhraseDropdown.SetOption(mPhraseDropdown.Value, PhraseEntry(shown));
        mTopicsDropdown.SetOption(mTopicsDropdown.Value, Entry(mCurrentTopic, GetTopicProgress(mCurrentLang, mCurrentSource, mCurrentTopic)));
        mLanguageDropdown.SetOption(mLanguageDropdown.Value, LanguageEntry(mCurrentLang));
    }

    /// <summary>Exports the results of all languages and topics to the desktop.</summary>
    public void WriteResultsToFile()
    {
        if (!IsReady) return;
        var folder = ReviewExport.Folder;
        var failed = ReviewExport.Write(review!.Results, folder);
        if (failed is null) Log.Message($"exported {review.Results.Count} results to {folder}");
        Tell(review.Results.Count > 0 ? $"Exported to {folder}" : "There is nothing to export yet");
        SaveProgress();
        // Comes last because SaveProgress can replace the message too; a failed export is the one
        // left standing.
        if (failed is not null) Tell($"Export failed: {failed}");
    }

    private void LoadProgress() => review = new ReviewTables();

    private void SaveProgress()
    {
        // Set before the attempt, so a failed save is tried again after the next 300 seconds and
        // not in every frame. Without tables, Save is not called and nothing is reported.
        mLastSaveTime = Clock.Now;
        if (review?.Save() == false) Tell("Saving failed");
    }

    private void SaveComment(string text)
    {
        if (IsReady && shown is not null) ResultOf(shown).SetComment(text);
    }

    /// <summary>
    /// Adds the entry if it is missing, with the texts now in the labels. The phrase passed in must
    /// therefore be the one on screen.
    /// </summary>
    private PhraseResults ResultOf(PhraseInfo phrase) => review!.Results.TryGetValue(phrase, out var result)
        ? result
        : review.Results[phrase] = new PhraseResults("", targetPhrase.Text, sourcePhrase.Text, null);

    /// <summary>Null shows neither.</summary>
    private void SetTickOrCross(bool? isCorrect)
    {
        mTickOrCross.Object.ActiveSelf = isCorrect is not null;
        if (isCorrect is not { } right) return;
        mTickOrCross.Sprite = Resources.Load<Sprite>(right ? "UIElements/Tick" : "UIElements/Cross");
        mTickOrCross.Color = right ? NorviColorPallette.Green : NorviColorPallette.Red;
    }

    private string PhraseEntry(PhraseInfo phrase) =>
        Entry(phrase.PhraseKey, review!.Results.GetValueOrDefault(phrase)?.IsCorrect switch { true => "O", false => "X", null => "" });

    private string GetLangaugeProgress(Language target, Language source) =>
        review!.TopicsMarkedInLang.GetValueOrDefault(new(target, source))?.ToString() ?? "";

    private string GetTopicProgress(Language target, Language source, string topicCode) =>
        review!.PhrasesMarkedInTopic.GetValueOrDefault(new(target, source, topicCode))?.ToString() ?? "";
}
