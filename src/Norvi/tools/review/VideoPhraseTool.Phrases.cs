/*
 * Puts one phrase on screen and plays its clip. A choice in the phrase list arrives at
 * SelectPhrase, which hides the old phrase and goes on to PlayPhrase(0); a step back or forth
 * enters PlayPhrase with -1 or 1. From there ShowPhrase fills in the texts, the mark and the
 * comment, and FindClip gives the file and times for the player. The keys and video assets are set
 * when a topic loads, so PlayPhrase does nothing until IsReady.
 */
namespace Norvi.util.video;

// Showing and playing one phrase.
public sealed partial class VideoPhraseTool
{
    private const string NoVideo = "No video for this phrase";

    [Part] private readonly Label targetPhrase = null!;
    [Part] private readonly Label sourcePhrase = null!;
    [Part] private readonly Label transliteration = null!;

    private List<string> mCurrentPhraseKeys = [];
    /// <summary>
    /// Counts from 0 in mCurrentPhraseKeys, one less than the phrase's entry in the list.
    /// </summary>
    private int mCurrentIndex;
    private VideoAsset? mVideoAsset;
    private VideoAsset? mDialogueVideoAsset;

    /// <summary>The phrase whose texts are on screen. Marks and comments are its own.</summary>
    private PhraseInfo? shown;

    /// <summary>Plays the previous phrase (-1), the present one (0) or the next (1).</summary>
    public void PlayPhrase(int increment)
    {
        if (!IsReady) return;
        Tell("");
        Video.QueueStop();
        // A step past either end finds no key, so it stops playback but leaves the index and the
        // texts as they were. With 3 keys and index 2, an increment of 1 asks for item 3 and
        // returns here.
        if (mCurrentPhraseKeys.ElementAtOrDefault(mCurrentIndex + increment) is not { } key) return;
        mCurrentIndex += increment;
        // Entry 0 is the placeholder, so phrase 0 is entry 1. The set must be silent, because the
        // list's handler, SelectPhrase, would call this method again.
        mPhraseDropdown.SetSilently(mCurrentIndex + 1);
        Log.Message($"Playing phrase with phrase key: {key}");
        ShowPhrase(key);

        var (video, start, end) = FindClip(key);
        Video.Filename = video?.Path;
        if (video is null)
        {
            Tell(NoVideo);
            return;
        }
        Video.QueuePlayClip(start, end, mute: false, _ =>
        {
            if (Video.Failed) Tell(NoVideo);
        });
    }

    /// <summary>Holds the video, or lets it go on: after the end of a clip, past that.</summary>
    public void Pause()
    {
        if (!IsReady) return;
        Tell("");
        mButtons.First(button => button.Object.Name == nameof(Pause)).Text = Video.Playing ? "Unpause" : "Pause";
        if (Video.Playing) Video.QueuePause();
        else Video.QueuePlay();
    }

    public void Stop()
    {
        Tell("");
        mCommentBox.EnableEditing(false);
        SetTickOrCross(null);
        Video.QueueStop();
    }

    private static void ShowText(Label label, string text, Language language)
    {
        label.Text = text;
        label.Direction = Languages.IsRTL(language) ? ReadingDirection.RightToLeft : ReadingDirection.LeftToRight;
        var style = label.Get<DynamicTextStyleTMP>()!;
        style.LanguageOverride = language;
        style.UpdateTextStyle();
    }

    private PhraseInfo InfoOf(string key) => new(mCurrentLang, mCurrentSource, mCurrentTopic, key);

    private void SelectPhrase(int index)
    {
        HidePhrase();
        if (index == 0) return;
        mCurrentIndex = index - 1;
        PlayPhrase(0);
    }

    private void HidePhrase()
    {
        Stop();
        shown = null;
        targetPhrase.Text = sourcePhrase.Text = transliteration.Text = "";
        mCommentBox.TextField.SetSilently("");
    }

    private void ShowPhrase(string key)
    {
        // The two "Null" messages are English, so they get English direction and style even where
        // the missing phrase's language runs from right to left.
        const Language ownTexts = Language.British_English;
        shown = InfoOf(key);
        var target = GetPhraseData(mCurrentLang, key);
        var source = GetPhraseData(mCurrentSource, key);
        ShowText(targetPhrase, target?.ScriptTarget ?? "Target Phrase Null", target is null ? ownTexts : mCurrentLang);
        ShowText(sourcePhrase, source?.ScriptSource ?? "Source Phrase Null", source is null ? ownTexts : mCurrentSource);
        transliteration.Text = target?.Transliteration is { Length: > 0 } read ? read : "No Transliteration";

        // A phrase without a result shows no mark and an empty comment. Looking it up here adds
        // nothing to the table; ResultOf does that.
        var result = review!.Results.GetValueOrDefault(shown);
        SetTickOrCross(result?.IsCorrect);
        mCommentBox.TextField.SetSilently(result?.Comment ?? "");
        mCommentBox.EnableEditing(true);
    }

    private PhraseData? GetPhraseData(Language lang, string phraseKey)
    {
        var phrase = topic!.Database!.GetPhraseData(lang, phraseKey);
        if (phrase is { ScriptTarget: null }) phrase.ReplaceTargetWithSource();
        return phrase;
    }

    /// <summary>No video for a phrase that has no times.</summary>
    private (VideoAsset? Video, float Start, float End) FindClip(string key)
    {
        var phraseDb = topic!.Database!;
        // Dialogue data wins: a key found there plays from the dialogue video, even if it has
        // phrase times too.
        if (phraseDb.GetVideoDialogueData(mCurrentLang, key) is { } dialogue)
        {
            return key == dialogue.QuestionKey
                ? (mDialogueVideoAsset, dialogue.Actor1Start, dialogue.Actor1End)
                : (mDialogueVideoAsset, dialogue.Actor2Start, dialogue.Actor2End);
        }
        // A key in neither table gives default, a null video with times 0 and 0, which PlayPhrase
        // answers with the NoVideo message.
        return phraseDb.GetVideoPhraseData(mCurrentLang, key) is { } phrase ? (mVideoAsset, phrase.Start, phrase.ActorEnd) : default;
    }
}
