/*
 * Leads the reviewer from source language to target language, topic and phrase, and owns the
 * loading between those steps. OnStart fills the lists with placeholders, connects their handlers
 * and loads the catalogue and the saved review. Each choice closes the open topic and refills the
 * lists below it; the source language and the topic do their loading in coroutines. While one
 * runs, mIsLoading locks the lists and keeps IsReady false, which holds back playing, marking and
 * exporting.
 */
using System.Collections;
using System.Numerics;
using CancellationToken = Norvi.util.webapi.requests.CancellationToken;

namespace Norvi.util.video;

/// <summary>
/// Lets a reviewer watch the phrases of video topics, mark them right or wrong and comment on them. This file has the four lists that
/// lead to a phrase; entry 0 of each means that nothing is chosen.
/// </summary>
public sealed partial class VideoPhraseTool : ToolRoot
{
    private const int MIN_WINDOW_WIDTH = 1000;
    private const int MIN_WINDOW_HEIGHT = 600;
    private const int MAX_WINDOW_WIDTH = 1920;
    private const int MAX_WINDOW_HEIGHT = 1200;

    private const string SourcePlaceholder = "Select source language";
    private const string TargetPlaceholder = "Select target language";
    private const string TopicPlaceholder = "Select topic";
    private const string PhrasePlaceholder = "Select Phrase";

    [Part] private readonly Dropdown mSourceDropdown = null!;
    [Part] private readonly Dropdown mLanguageDropdown = null!;
    [Part] private readonly Dropdown mTopicsDropdown = null!;
    [Part] private readonly Dropdown mPhraseDropdown = null!;
    [Part] private readonly Label loadingText = null!;

    /// <summary>The video topics of each language, with the counts that they had when the source language was chosen.</summary>
    private readonly Dictionary<Language, List<(string Code, string Count)>> mLanguageTopicsMap = [];

    private MenuButton[] mButtons = [];
    private VideoTopic? topic;
    private Language mCurrentSource;
    private Language mCurrentLang;
    private string mCurrentTopic = "";
    private bool mIsLoading;

    private static VideoPhraseToolTopicManager Catalogue => VideoPhraseToolTopicManager.Instance;

    /// <summary>A topic is chosen and loaded.</summary>
    private bool IsReady => !mIsLoading && topic?.Database is not null && mSourceDropdown.Value > 0 && mLanguageDropdown.Value > 0 && mTopicsDropdown.Value > 0;

    protected override void OnStart()
    {
        App.Host.SetMinimumSize(new Vector2(MIN_WINDOW_WIDTH, MIN_WINDOW_HEIGHT));
        App.Host.SetMaximumSize(new Vector2(MAX_WINDOW_WIDTH, MAX_WINDOW_HEIGHT));
        // The constructor registers the new object as Instance, so this must come before the first
        // use of Catalogue. No reference needs to be kept here.
        _ = new VideoPhraseToolTopicManager();
        mLastSaveTime = Clock.Now;
        mButtons = [.. Object.FindAll<MenuButton>()];
        // The lists get their placeholders before the handlers are connected, and real entries
        // follow once the catalogue has loaded.
        Fill(mSourceDropdown, SourcePlaceholder, []);
        Fill(mLanguageDropdown, TargetPlaceholder, []);
        Fill(mTopicsDropdown, TopicPlaceholder, []);
        Fill(mPhraseDropdown, PhrasePlaceholder, []);
        mSourceDropdown.Changed += SelectSourceLanguage;
        mLanguageDropdown.Changed += SelectTargetLanguage;
        mTopicsDropdown.Changed += SelectTopic;
        mPhraseDropdown.Changed += SelectPhrase;
        mCommentBox.TextField.Changed += SaveComment;
        HidePhrase();
        StartCoroutine(LoadLanguageList());
    }

    protected override void OnUpdate()
    {
        foreach (var button in mButtons)
        {
            // Checked in each frame, so no other code has to update the buttons when the state
            // changes. The two marking buttons also need a phrase on screen.
            button.Button.Interactable = IsReady && (shown is not null || button.Object.Name is not ("Correct" or "Incorrect"));
            button.SetButtonFaded(!button.Button.Interactable);
        }
        if (Clock.Now - mLastSaveTime > SecondsBetweenSaves) SaveProgress();
    }

    /// <summary>
    /// Keeps what was marked since the last timed save. It does nothing if the tool closes before
    /// the tables were read.
    /// </summary>
    protected override void OnDestroy() => review?.Save();

    /// <summary>
    /// A tab parts the name from its mark or count, and it is there even when the remark is empty.
    /// </summary>
    private static string Entry(string name, string remark) => $"{name}\t{remark}";

    /// <summary>Replaces a list's entries and selects its placeholder. Its handler does not run.</summary>
    private static void Fill(Dropdown list, string placeholder, IEnumerable<string> entries)
    {
        list.Options = [placeholder, .. entries];
        list.SetSilently(0);
    }

    /// <summary>The message stands until the reviewer does something.</summary>
    private void Tell(string message) => loadingText.Text = message;

    private void Loading(bool isLoading)
    {
        mIsLoading = isLoading;
        // This also wipes the message when loading ends, so a coroutine must call Tell after
        // Loading(false) for its text to stay.
        Tell(isLoading ? "Loading..." : "");
        foreach (var list in (Dropdown[])[mSourceDropdown, mLanguageDropdown, mTopicsDropdown, mPhraseDropdown])
        {
            list.Close();
            list.Interactable = !isLoading;
        }
    }

    private IEnumerator LoadLanguageList()
    {
        Loading(true);
        yield return Catalogue.LoadCoreDataRoutine(new CancellationToken(), Guid.Empty, Guid.Empty);
        // The tables have to exist before the lists are unlocked, because choosing a source
        // language reads counts from them at once.
        LoadProgress();
        Fill(mSourceDropdown, SourcePlaceholder, Catalogue.allLanguages.Select(Languages.GetName));
        Loading(false);
        var problems = review!.Damaged.Select(file => $"Damaged file set aside: {file}");
        // With no languages the catalogue message goes first, followed by any damaged files. With
        // no problems at all the joined text is empty.
        Tell(string.Join(" · ", Catalogue.allLanguages.Count == 0 ? problems.Prepend("Catalogue not available") : problems));
    }

    private void SelectSourceLanguage(int index)
    {
        CloseTopic();
        Fill(mLanguageDropdown, TargetPlaceholder, []);
        Fill(mTopicsDropdown, TopicPlaceholder, []);
        if (index == 0) return;
        // Entry 1 is language 0, since the placeholder takes entry 0. The target list relies on
        // the same order.
        mCurrentSource = Catalogue.allLanguages[index - 1];
        StartCoroutine(LoadTargetLanguagesAndTopics());
    }

    private IEnumerator LoadTargetLanguagesAndTopics()
    {
        Loading(true);
        foreach (var language in Catalogue.allLanguages)
        {
            var codes = Catalogue.GetVideoTopicsForLanguage(language).Select(video => video.TopicCode ?? "");
            // The counts belong to a pair of languages, so the lists are built again for each
            // source language. MarkCorrect later takes the number of topics from here.
            mLanguageTopicsMap[language] = [.. codes.Select(code => (code, GetTopicProgress(language, mCurrentSource, code)))];
            // Handles one language per frame, so that a long catalogue does not hold up the
            // screen.
            yield return null;
        }
        Fill(mLanguageDropdown, TargetPlaceholder, Catalogue.allLanguages.Select(LanguageEntry));
        Loading(false);
    }

    private string LanguageEntry(Language target) => Entry(Languages.GetName(target), GetLangaugeProgress(target, mCurrentSource));

    private void SelectTargetLanguage(int index)
    {
        CloseTopic();
        mCurrentLang = index == 0 ? Language.Unknown : Catalogue.allLanguages[index - 1];
        // A language without a list, such as Unknown before anything is stored for it, leaves just
        // the placeholder.
        Fill(mTopicsDropdown, TopicPlaceholder, (mLanguageTopicsMap.GetValueOrDefault(mCurrentLang) ?? []).Select(video => Entry(video.Code, video.Count)));
    }

    private void SelectTopic(int index)
    {
        CloseTopic();
        if (index == 0) return;
        // The topic list was filled from this same list in the same order, so entry 1 is item 0.
        mCurrentTopic = mLanguageTopicsMap[mCurrentLang][index - 1].Code;
        StartCoroutine(LoadVideo());
    }

    private IEnumerator LoadVideo()
    {
        Loading(true);
        topic = new VideoTopic(mCurrentTopic, mCurrentLang);
        yield return topic.Load(mCurrentSource);
        Loading(false);
        if (topic.Database is not { } phraseDb)
        {
            // Setting Value, unlike SetSilently, can run SelectTopic(0), which closes the failed
            // topic. That path also clears the message, so Tell has to follow.
            mTopicsDropdown.Value = 0;
            Tell("Topic could not be loaded");
            yield break;
        }
        mCurrentPhraseKeys = phraseDb.GetAllPhraseKeys();
        mCurrentIndex = 0;
        // InfoOf reads the current languages and topic, which were set before this coroutine
        // began. Its keys match stored ones by their items, so earlier marks show up in the list.
        Fill(mPhraseDropdown, PhrasePlaceholder, mCurrentPhraseKeys.Select(key => PhraseEntry(InfoOf(key))));
        mVideoAsset = topic.GetVideo(eVideoClipType.phrase);
        mDialogueVideoAsset = topic.GetVideo(eVideoClipType.dialogue);
        Video.Filename = mVideoAsset?.Path;
    }

    private void CloseTopic()
    {
        // Playback stops and the player's file name is cleared before the topic that supplied the
        // videos is disposed.
        HidePhrase();
        Video.Filename = null;
        (mVideoAsset, mDialogueVideoAsset) = (null, null);
        topic?.Dispose();
        // With no topic IsReady is false, so the phrase keys left over from the old one cannot be
        // played.
        topic = null;
        Fill(mPhraseDropdown, PhrasePlaceholder, []);
    }
}
