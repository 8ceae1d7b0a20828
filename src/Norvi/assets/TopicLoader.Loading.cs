using System.Collections;
using Norvi.util.webapi.platform;
using CancellationToken = Norvi.util.webapi.requests.CancellationToken;

namespace Norvi.app.assetmanagement;

// The way to the topic's two bundles: those shipped with the application, else those that the service names, else those that the
// topic was last played from. What is on the device is not fetched again.
public sealed partial class TopicLoader
{
    /// <summary>Topics that were brought anew in this run. What is damaged all the same has come so.</summary>
    private static readonly PerRun<HashSet<string>> Renewed = new();

    private readonly LoadingProgress progress = new();
    private readonly List<CancellationToken> waitingAssets = [];
    private readonly List<CancellationToken> bundleRequests = [];
    private BundleFileList bundleFileList = new();
    private Bundle? commonBundle;
    private Bundle? languageBundle;
    private bool hasFailed;

    /// <summary>Null for a topic that is shipped.</summary>
    private LoadTopicMediaLists? mediaLists;

    /// <summary>A routine that asks for the topic's bundles. Whatever goes wrong from then on is told to one handler, once.</summary>
    /// <exception cref="InvalidOperationException">Nobody would receive the content, or it is there already.</exception>
    public IEnumerator Initialize()
    {
        CheckHandlers();
        if (BundlesInitialized) throw new InvalidOperationException("Initialize has already been called.");
        (bundleFileList, hasFailed, mediaLists) = (new BundleFileList(), false, null);
        var token = new CancellationToken();
        waitingAssets.Add(token);

        var outcome = new TaskCompletionSource<int>();
        yield return TaskUtility.RunCoroutine(FindBundles(token), outcome);
        if (outcome.Task.Exception?.InnerException is { } fault && !token.Cancelled) ReportError(fault);
    }

    /// <summary>Whether both bundles of a media list are extracted.</summary>
    public static bool BundlesAvailable(IActivityContext context, MediaListAssetDataSource source)
    {
        if (source.TopicMediaList.Count != 2) return false;
        Log.Message("BundlesAvailable");
        return source.TopicMediaList.All(bundle =>
        {
            var key = GetBundleKey(context, bundle);
            var folder = CacheManager.GetCachePath(key);
            Log.Message($"language:{Languages.GetLanguage(bundle.language_enum_code)}\n key:{key}\n testKey:{folder}");
            return Directory.Exists(folder);
        });
    }

    /// <summary>Whether some version of both bundles is extracted.</summary>
    public bool BundleFolderExists()
    {
        var root = new DirectoryInfo(CacheManager.CacheRoot);
        if (!root.Exists) return false;
        var names = root.EnumerateDirectories().Select(folder => folder.Name).ToList();
        return HasAny(BundleNames.OfCommon(Context)) && HasAny(BundleNames.OfLanguage(Context));

        bool HasAny(string start) => names.Exists(name => name.StartsWith(start, StringComparison.Ordinal));
    }

    /// <summary>Whether the bundles that the topic was last played from are still complete.</summary>
    public bool VerifyBundleFiles() => StoredBundleInfo.FindVerified(Context) is not null;

    /// <summary>Drops everything that has not arrived yet; nothing more is heard of it.</summary>
    public void Cancel()
    {
        foreach (var token in waitingAssets.Concat(bundleRequests)) token.Cancel();
        waitingAssets.Clear();
        bundleRequests.Clear();
    }

    /// <summary>
    /// Deletes the folders of a topic whose data has proved unusable, so that the next loader brings them anew. Downloaded ones stay
    /// while the service can't be reached: they may still serve other games and languages.
    /// </summary>
    /// <returns>Whether they are gone.</returns>
    public async Task<bool> DiscardBundles()
    {
        if (commonBundle?.BundleName is not { } common || languageBundle?.BundleName is not { } language) return false;
        var token = new CancellationToken();
        waitingAssets.Add(token);
        if (mediaLists is not null && await SystemCalls.GetConnectionStatus() != SystemCalls.ConnectionStatus.Success) return false;
        // Another game may be using them by now.
        if (token.Cancelled) return false;
        BundleFolder.Delete(common);
        BundleFolder.Delete(language);
        EventQueue.SendEvent(new TopicBundlesDiscardedEvent());
        return true;
    }

    /// <summary>
    /// Discards the bundles if pictures or videos in them have been damaged since they were extracted. When that can't be, the loader
    /// goes on, and has no pictures but whole ones.
    /// </summary>
    /// <returns>Whether they are gone, and another loader is needed.</returns>
    public async Task<bool> DiscardDamagedBundles()
    {
        if (commonBundle is not { } common || languageBundle is not { } language) return false;
        // What was extracted a moment ago is as it came.
        var extractedEarlier = new[] { common, language }.Where(bundle => bundle.Metrics is null).SelectMany(bundle => bundle.BundleItems).ToList();
        if (extractedEarlier.Count == 0) return false;
        var damaged = await RootServices.BackgroundActions.Add(() => BundleDamage.Find(extractedEarlier));
        if (damaged.Count == 0) return false;
        PlatformDebug.VerboseWarning($"{damaged.Count} files of {Context.AsString()} are damaged, such as '{damaged[0].AssetName}'.");
        if (Renewed.Value.Add(language.BundleName) && await DiscardBundles()) return true;
        common.BundleItems.RemoveAll(damaged.Contains);
        return false;
    }

    /// <summary>Without a media list and without an earlier copy it fails with the reason why there is no list.</summary>
    private IEnumerator FindBundles(CancellationToken token)
    {
        var manifest = LoadEmbeddedManifest.GetEmbeddedContentManifest;
        yield return TaskUtility.RunTask(manifest, ExceptionHandling.THROW);
        if (token.Cancelled || CreateEmbeddedBundles(manifest.Result ?? new EmbeddedContentManifest())) yield break;

        var lists = mediaLists = new LoadTopicMediaLists(Context);
        var mediaList = lists.GetTopicMediaList();
        waitingAssets.Add(lists.CancellationToken);
        if (!mediaList.IsCompleted) ShowProgress();
        while (!mediaList.IsCompleted) yield return null;
        if (token.Cancelled || (mediaList.Exception is not null && AttemptLoadOfflineContent())) yield break;

        var source = new MediaListAssetDataSource(mediaList.GetAwaiter().GetResult());
        if (!BundlesAvailable(Context, source)) LayoutManager.CoreLayout?.ShowLoadingProgress(true, lists.TotalDownloadSize);
        // A request can end inside its call, and the whole loading with it.
        foreach (var bundle in source.TopicMediaList.TakeWhile(_ => !hasFailed && !BundlesInitialized))
            RequestBundle(source, GetBundleKey(Context, bundle), TopicMediaListDownloadFilter.HasNoLanguage(bundle), bundle.media_digest);
    }

    private static string GetBundleKey(IActivityContext context, TopicMediaListResponse bundle) =>
        GetBundleKey(context, bundle.version_number, Languages.GetLanguage(bundle.language_enum_code));

    private void CheckHandlers()
    {
        if (handlers.Count == 0) throw new InvalidOperationException("No handlers defined");
        if (extractBundles && Find<PhraseDatabase>() is null)
            throw new InvalidOperationException("No callback handler defined for type of PhraseDatabase.");
        if (!extractBundles && Find<Bundle>() is null)
            throw new InvalidOperationException("No callback handler defined for type of Bundle");
    }

    /// <returns>Whether the topic is shipped with the application.</returns>
    private bool CreateEmbeddedBundles(EmbeddedContentManifest manifest)
    {
        var language = manifest.GetLanguageBundle(Context.TopicLongCode, Context.ActivityType, Context.Language);
        var common = manifest.GetCommonBundle(Context.TopicLongCode, Context.ActivityType);
        if (language is null || common is null) return false;

        progress.Sizes = (Math.Max(1, common.FileSize), Math.Max(1, language.FileSize));
        var source = new EmbeddedContentAssetDataSource(manifest);
        RequestBundle(source, common.GetBundleKey(), isCommon: true, digest: null);
        RequestBundle(source, language.GetBundleKey(), isCommon: false, digest: null);
        return true;
    }

    /// <summary>Opens the bundles that the topic was last played from, in place of whatever is on its way.</summary>
    /// <returns>Whether they are on the device, as they were then.</returns>
    private bool AttemptLoadOfflineContent()
    {
        if (StoredBundleInfo.FindVerified(Context) is not var (commonKey, languageKey)
            || BundleFolder.Open(commonKey, CreateConfig(null)) is not { } common
            || BundleFolder.Open(languageKey, CreateConfig(null)) is not { } language) return false;

        Log.Message($"{Context.AsString()} can't be had from the service: the bundles on the device are used.");
        foreach (var request in bundleRequests) request.Cancel();
        (commonBundle, languageBundle) = (null, null);
        OnBundleCreated(new AssetCreated<Bundle>(commonKey, common, exception: null), isCommon: true);
        OnBundleCreated(new AssetCreated<Bundle>(languageKey, language, exception: null), isCommon: false);
        return true;
    }

    private static BundleConfig CreateConfig(string? digest) => new() { Serializer = new JsonSerializer(), MessageDigest = digest };

    private void RequestBundle(IAssetDataSource source, string key, bool isCommon, string? digest)
    {
        bundleRequests.Add(AssetManager.Instance.Create<Bundle, BundleConfig>(
            key, CreateConfig(digest), source, OnCreated, ShowTransfer, isCommon ? null : ShowExtraction, Guid.NewGuid()));

        void OnCreated(AssetCreated<Bundle> result) => OnBundleCreated(result, isCommon);

        void ShowTransfer(float reached)
        {
            if (isCommon) progress.Common = reached;
            else progress.Language = reached;
            ShowProgress();
        }

        void ShowExtraction(float reached)
        {
            progress.Extraction = reached;
            ShowProgress();
        }
    }

    private void ShowProgress() => LayoutManager.CoreLayout?.UpdateDownloadProgress(progress.Total, isDownloading: true);

    private void OnBundleCreated(AssetCreated<Bundle> result, bool isCommon)
    {
        if (result.Asset is not { } bundle)
        {
            OnBundleFailed(result.Key, result.Exception!);
            return;
        }

        if (!bundle.Manifest!.Validate()) PlatformDebug.VerboseError($"Bundle manifest for '{result.Key}' is invalid: {bundle.Manifest}");
        Record(bundle, isCommon);
        Find<Bundle>()?.Invoke(result);
        if (!BundlesInitialized) return;
        StoredBundleInfo.Store(Context, bundleFileList);
        EventQueue.SendEvent(new TopicBundleLoadedEvent(this));
        CreateDatabase();
    }

    private void Record(Bundle bundle, bool isCommon)
    {
        var name = bundle.BundleName;
        var size = LocalDataHelper.CalculateDirectorySize(CacheManager.GetCachePath(name));
        if (isCommon) (commonBundle, bundleFileList.CommonBundlePath, bundleFileList.CommonBundleSize) = (bundle, name, size);
        else (languageBundle, bundleFileList.LanguageBundlePath, bundleFileList.LanguageBundleSize) = (bundle, name, size);
    }

    /// <summary>Tells one handler, once: the other bundle may fail for the same reason.</summary>
    private void OnBundleFailed(string key, Exception fault)
    {
        PlatformDebug.VerboseWarning($"Unable to retrieve bundle: {key}");
        if (hasFailed) return;
        // An address that was refused would be tried until it expires.
        if (mediaLists is not null) LoadTopicMediaLists.DeleteStoredTopicMediaList(Context);
        // A list from an earlier day, whose download never ended, shall not keep the learner from what is on the device.
        if (mediaLists is { WasStored: true } && AttemptLoadOfflineContent()) return;
        if (Find<PhraseDatabase>() is not { } handler)
        {
            ReportError(fault);
            return;
        }
        hasFailed = true;
        handler(new AssetCreated<PhraseDatabase>(key, fault));
    }

    /// <summary>A loader that nobody listens to still says on the home screen why nothing comes.</summary>
    private void ReportError(Exception fault)
    {
        if (hasFailed) return;
        hasFailed = true;
        if (Find<TopicLoaderError>() is { } handler)
        {
            handler(new AssetCreated<TopicLoaderError>("", fault));
            return;
        }

        Log.Exception(fault, $"loading {Context.AsString()}");
        if (ActivityManager.CurrentLayout is not BrowseLayout) return;
        ModalManager.CurrentModalDismiss();
        ModalManager.SendNotificationModalRequest(
            GUIDictionaryKeys.PhraseKey_ErrorTitle,
            GUIDictionaryKeys.PhraseKey_GenericErrorDescription,
            showSupportLinkButton: true,
            ModalManager.CurrentModalDismiss,
            eModalIcon.Exclamation).RunWithoutAwait();
    }

    private void CreateDatabase()
    {
        if (Find<PhraseDatabase>() is not { } handler) return;
        var name = commonBundle!.BundleName;
        var key = Path.Combine(name, name, "phraseDB.sqlite");
        // The asset manager would try to download it, and blame the network.
        if (!AssetManager.Instance.Exists<PhraseDatabase>(key, null))
        {
            handler(new AssetCreated<PhraseDatabase>(key, new FileNotFoundException($"The bundle '{name}' has no phrases.", key)));
            return;
        }
        AssetManager.Instance.Create(
            key,
            new DatabaseConfig { dbVersion = commonBundle.Manifest!.dbVersion },
            null,
            handler,
            null,
            null,
            Guid.NewGuid());
    }
}
