/*
 * Turns a loaded phrase database into the list of playable phrases and starts the game, or tells
 * the learner why there is none. PhraseDatabaseCreated receives the database from the loader; if
 * damaged bundles had to be discarded, the topic is loaded again and a new database arrives there.
 * Otherwise the topic is prepared, decoder and microphone are checked, and EnterGame runs.
 * Preparation narrows the shared list `phrases` step by step and throws InvalidDataException when
 * too little is left. Failures become a LoadingFailure for Explain. The learner may leave during
 * an await, so goneBack and IsRemoved are checked again afterwards.
 */
using AggregateException = Norvi.util.webapi.core.AggregateException;

namespace Norvi.app.activities.game;

// From the topic's phrase database to a game that can begin, and what the learner is told when there is none.
public abstract partial class GameActivity<T, U>
{
    /// <summary>Before the phrases are handed over, one by one.</summary>
    protected virtual void ClearPhraseData() { }

    /// <param name="phraseKey">A phrase that can be played.</param>
    /// <param name="source">Its texts in the language of the interface; empty ones where the phrase is not to be translated.</param>
    /// <param name="target">Its texts in the language that is learned.</param>
    protected virtual void AddPhraseData(string phraseKey, PhraseData? source, PhraseData target) { }

    /// <summary>The phrase as the learner reads it: what tells it from others.</summary>
    protected internal string GetTargetText(string key) => phraseDatabase?.GetPhraseData(Context!.Language, key)?.ScriptSource ?? "";

    /// <summary>
    /// Texts are compared exactly, and phrases without data share the empty text: "a", "b", "a"
    /// count as 2.
    /// </summary>
    protected int CountDifferentTexts() => phrases.Select(GetTargetText).Distinct().Count();

    private async Task PhraseDatabaseCreated(AssetCreated<PhraseDatabase> created)
    {
        if (IsLoaderGone(nameof(PhraseDatabaseCreated), created)) return;
        phraseDatabase = created.Asset;
        if (goneBack) return;
        if (phraseDatabase is null)
        {
            // Without an exception OfDatabase gives Unknown; a FileNotFoundException gives
            // PhraseData, which also makes Explain discard the bundles.
            if (created.Exception is { } fault) LogWithInner(fault);
            else Log.Error($"PhraseDatabase failed to load, no exception was generated: {created.Key}");
            await Explain(LoadingFailure.OfDatabase(created.Exception));
            return;
        }

        try
        {
            // After a discard this database must not be used any further: the new loader sends its
            // own to this handler.
            if (await topicLoader!.DiscardDamagedBundles())
            {
                await LoadTopicAnew();
                return;
            }
            if (goneBack || IsRemoved) return;
            PrepareTopic(phraseDatabase, topicLoader);
            // At most one message is shown, and the microphone is asked for only when the decoder
            // check has passed. Both come after the preparation, so damaged content is reported
            // first.
            if (GameTypeUtility.IsVideoGame(GameActivityType) && !VideoPlayer.HasDecoder) await Explain(LoadingFailure.Decoder);
            else if (!await AuthoriseMicrophone()) await Explain(LoadingFailure.Microphone);
            else if (!goneBack && !IsRemoved) EnterGame();
        }
        catch (Exception fault)
        {
            // This also catches what StartGame throws. A NullReferenceException from there is
            // explained as Unknown, while the same one from PrepareTopic arrives wrapped in
            // InvalidDataException and is explained as PhraseData.
            Log.Exception(fault, $"preparing {created.Key}");
            await Explain(LoadingFailure.OfPreparation(fault));
        }
    }

    /// <summary>The learner only waits a little longer.</summary>
    private async Task LoadTopicAnew()
    {
        // Context is read through topicLoader, so the topic is captured before the loader is
        // released and replaced.
        if (goneBack || IsRemoved || Context is not { } topic) return;
        ReleaseTopic();
        // True means only that the loader has run; the database still comes through
        // PhraseDatabaseCreated.
        if (!await LoadTopic(topic)) LeaveAfterFailure();
    }

    private void TopicLoaderFailed(AssetCreated<TopicLoaderError> error)
    {
        if (error.Exception is { } fault) LogWithInner(fault);
        // An error without an exception counts as PhraseData here, unlike in OfDatabase, so the
        // bundles are discarded as well.
        Explain(LoadingFailure.OfTopic(error.Exception)).RunWithoutAwait();
    }

    private static void LogWithInner(Exception fault) => AggregateException.ForInnerExceptions(fault, inner => Log.Exception(inner));

    /// <summary>Tells why there is no game. When the learner has read it, the game is left.</summary>
    private async Task Explain(LoadingFailure failure)
    {
        if (goneBack || IsRemoved) return;
        // Only a content failure costs the bundles; after a network, storage, decoder or
        // microphone failure they are kept. The message does not wait for the discarding.
        if (failure == LoadingFailure.PhraseData) topicLoader?.DiscardBundles().RunWithoutAwait();
        await ModalManager.SendNotificationModalRequest(
            failure.Title, failure.Message, failure.ShowsSupportLink, DismissContentErrorModal, eModalIcon.Exclamation);
    }

    /// <exception cref="InvalidDataException">Whatever is wrong with the topic: a damaged file can fail in any way.</exception>
    private void PrepareTopic(PhraseDatabase database, TopicLoader loader)
    {
        try
        {
            // Videos are requested only once the phrases have passed, since PreparePhrases throws
            // otherwise.
            PreparePhrases(database, loader.Context);
            RequestVideos(loader);
        }
        catch (Exception fault) when (fault is not InvalidDataException)
        {
            throw new InvalidDataException($"The data of topic '{loader.Context}' is damaged.", fault);
        }
    }

    private void PreparePhrases(PhraseDatabase database, IActivityContext topic)
    {
        Read(database, topic);
        // Only the first category supplies keys; with no categories, or null, the whole language
        // does. Distinct is needed because KeepPlayablePhrases builds a dictionary from the keys,
        // which throws on a duplicate.
        phrases = [.. (database.GetCategories() is [var category, ..]
            ? database.GetPhraseKeys(category.Code)
            : database.GetAllPhraseKeys(topic.Language)).Distinct()];
        var language = $"'{topic.Language}' (\"{Languages.GetName(topic.Language)}\") in topic '{topic}'";
        if (database.GetAllPhraseData(topic.Language) is null or { Count: 0 })
            throw new InvalidDataException($"Phrase data was null or empty for language={language}");
        KeepPlayablePhrases(database, topic);
        // The minimum applies before pictures and recordings are checked: 11 usable phrases pass,
        // 10 do not.
        if (phrases.Count < MINIMUM_PHRASE_COUNT) throw new InvalidDataException($"Phrase data was incorrectly populated for language ={language}");

        // Answers stay known while a picture is missing: it may come back.
        var known = phrases.ToList();
        VerifyPhraseAssets(topic);
        UserAnswersManager.CleanUserAnswerData(topic.Language, topic.ActivityType, topic.TopicLongCode, known);
        // After the asset check two different texts are enough. If 12 phrases were usable and 11
        // lack a picture, one text remains and the topic is refused.
        if (CountDifferentTexts() < 2) throw new InvalidDataException($"Pictures or recordings are missing for language={language}");
    }

    private static void Read(PhraseDatabase database, IActivityContext topic)
    {
        try
        {
            database.OpenDatabase();
            if (!database.IsOpen) throw new InvalidDataException($"The phrase database of topic '{topic}' can't be opened.");
            database.LoadData(true, Language.Unknown);
        }
        finally
        {
            // The database is closed even when opening or loading fails. PreparePhrases does its
            // lookups after this, so they depend on what LoadData has read.
            database.CloseDatabase();
        }
    }

    private void KeepPlayablePhrases(PhraseDatabase database, IActivityContext topic)
    {
        // A topic that is not found counts as not language dependent.
        var isLanguageDependent = TopicManager.GetTopic(topic.TopicLongCode, topic.ActivityType)?.IsLanguageDependent == true;
        var check = new PhraseCheck(GameTypeUtility.IsVideoGame(GameActivityType), isLanguageDependent);
        ClearPhraseData();
        // ToDictionary judges each key once and at once, and AddIfPlayable hands usable phrases to
        // the game as it goes. The stored results let the steps below ask again without handing
        // anything over twice.
        var uses = phrases.ToDictionary(key => key, key => AddIfPlayable(key, check, database, topic));
        var invalid = phrases.Where(key => uses[key] == PhraseUse.Invalid).ToList();
        if (invalid.Count > 0)
            Log.Error($"Unable to obtain phrase data in topic '{topic}' for {invalid.Count} keys: {string.Join(", ", invalid)}");
        // Whatever is not Usable goes, but only Invalid keys were logged above.
        phrases.RemoveAll(key => uses[key] != PhraseUse.Usable);
    }

    private PhraseUse AddIfPlayable(string key, PhraseCheck check, PhraseDatabase database, IActivityContext topic)
    {
        if (key.Length == 0)
        {
            Log.Error($"Found an empty phrase key in phrase database for topic '{topic}'");
            return PhraseUse.Invalid;
        }
        var target = database.GetPhraseData(topic.Language, key);
        var source = database.GetPhraseData(GUILang.CurrentLanguage, key);
        // Judge gets the source by reference and may replace it; the line below hands over what it
        // leaves there.
        var use = check.Judge(target, ref source);
        // The `target!` relies on Judge returning Usable only when there is a target. The asset
        // check comes later, so a game may hold data for keys that are no longer in `phrases`.
        if (use == PhraseUse.Usable) AddPhraseData(key, database.GetPhraseExclusion(topic.Language, key) ? PhraseData.Empty : source, target!);
        return use;
    }

    /// <summary>Drops phrases without a picture or a recording. Other topics than those with pictures have neither.</summary>
    private void VerifyPhraseAssets(IActivityContext topic)
    {
        if (topic.ActivityType != eActivityType.va) return;
        phrases.RemoveAll(key => !HasPictureAndRecording(key, topic));

        // Missing praise or correction recordings are only logged; the game still begins.
        var (yes, no, isWellDone) = (YES_PHRASES.Count(HasRecording), NO_PHRASES.Count(HasRecording), HasRecording(WELLDONE_PHRASE));
        if (yes == 0 || no == 0 || !isWellDone)
            Log.Error($"Not enough phrases to play game.{yes} correct phrases, {no} wrong phrases and Well done phrase is {isWellDone}");
    }

    private bool HasPictureAndRecording(string key, IActivityContext topic)
    {
        // Both are looked up before deciding, so that the log can name both when both are missing.
        var (hasPicture, hasRecording) = (topicLoader!.Exists<Sprite>(key), HasRecording(key));
        if (hasPicture && hasRecording) return true;
        // The last case can only be a picture without a recording, as having both has returned
        // above.
        var missing = (hasPicture, hasRecording) switch
        {
            (false, false) => "Texture and Audio",
            (false, true) => "Texture",
            _ => "Audio",
        };
        Log.Error($"{missing} for phrase key '{key}' missing in topic '{topic}'");
        return false;
    }

    private static void RequestVideos(TopicLoader loader)
    {
        var topic = loader.Context;
        if (topic.ActivityType != eActivityType.vpa) return;
        // The clip type's name becomes part of the key: topic code "food" with `both` gives
        // "food_phrase" and "food_dialogue". Renaming an enum member would therefore change which
        // videos are looked for.
        eVideoClipType[] clips = topic.VideoClipType == eVideoClipType.both ? [eVideoClipType.phrase, eVideoClipType.dialogue] : [topic.VideoClipType];
        foreach (var key in clips.Select(clip => $"{topic.TopicLongCode}_{clip}"))
        {
            // A missing video is logged and does not stop the preparation.
            if (loader.Exists<VideoAsset>(key)) loader.CreateVideo(key);
            else Log.Error($"Video '{key}' missing in topic '{topic}'");
        }
    }

    private async Task<bool> AuthoriseMicrophone()
    {
        // Practice passes without being asked for a microphone, even where its type requires one.
        if (!GameTypeUtility.RequiresMicrophone(GameActivityType) || GameTypeUtility.IsPractice(GameActivityType)) return true;
        if (await AudioManager.Instance.RecordingController.AuthorizeMicrophone(true)) return true;
        Log.Warning("Microphone not found");
        return false;
    }
}
