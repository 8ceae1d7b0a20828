using System.Collections;
using Norvi.app.activities;
using Norvi.app.activities.browse;
using Norvi.app.assetmanagement.caches;
using Norvi.app.database;
using Norvi.app.events.api;
using Norvi.app.ui;
using Norvi.app.ui.localization;
using Norvi.util.eventsystem;
using Norvi.util.json;
using Norvi.util.logging;
using Norvi.util.tasks;
using Norvi.util.webapi.platform;
using CancellationToken = Norvi.util.webapi.requests.CancellationToken;

namespace Norvi.app.assetmanagement;

// The way to the topic's two bundles: those shipped with the application, else those that the service names, else those that the
// topic was last played from. What is on the device is not fetched again.
public sealed partial class TopicLoader
{
    private readonly LoadingProgress progress = new();
    private readonly List<CancellationToken> waitingAssets = [];
    private BundleFileList bundleFileList = new();
    private Bundle? commonBundle;
    private Bundle? languageBundle;
    private bool hasFailed;

    /// <summary>A routine that asks for the topic's bundles.</summary>
    /// <exception cref="InvalidOperationException">Nobody would receive the content, or it is there already.</exception>
    public IEnumerator Initialize()
    {
        CheckHandlers();
        if (BundlesInitialized) throw new InvalidOperationException("Initialize has already been called.");
        (bundleFileList, hasFailed) = (new BundleFileList(), false);
        var token = new CancellationToken();
        waitingAssets.Add(token);

        var manifest = LoadEmbeddedManifest.GetEmbeddedContentManifest;
        yield return TaskUtility.RunTask(manifest, ExceptionHandling.THROW);
        if (token.Cancelled) yield break;
        if (CreateEmbeddedBundles(manifest.Result ?? new EmbeddedContentManifest())) yield break;

        var mediaLists = new LoadTopicMediaLists(Context);
        var mediaList = mediaLists.GetTopicMediaList();
        waitingAssets.Add(mediaLists.CancellationToken);
        yield return TaskUtility.RunTask(mediaList, ExceptionHandling.IGNORE);
        if (token.Cancelled) yield break;
        if (!mediaList.IsCompletedSuccessfully)
        {
            AttemptLoadOfflineContent(mediaList.Exception?.InnerException ?? new TaskCanceledException(mediaList));
            yield break;
        }

        var source = new MediaListAssetDataSource(mediaList.Result);
        if (!BundlesAvailable(Context, source)) LayoutManager.CoreLayout?.ShowLoadingProgress(true, mediaLists.TotalDownloadSize);
        CreateDownloadedBundles(source);
    }

    /// <summary>Whether both bundles of a media list are extracted.</summary>
    public static bool BundlesAvailable(IActivityContext context, MediaListAssetDataSource source) =>
        source.TopicMediaList.Count == 2
        && source.TopicMediaList.All(bundle => Directory.Exists(CacheManager.GetCachePath(GetBundleKey(context, bundle))));

    /// <summary>Whether some version of both bundles is extracted.</summary>
    public bool BundleFolderExists()
    {
        var root = new DirectoryInfo(CacheManager.CacheRoot);
        if (!root.Exists) return false;
        var names = root.EnumerateDirectories().Select(folder => folder.Name).ToList();
        return HasAny($"{Context.ActivityType}-{Context.TopicLongCode}-common") && HasAny(GetLanguageBundleName(Context));

        bool HasAny(string start) => names.Exists(name => name.StartsWith(start, StringComparison.Ordinal));
    }

    /// <summary>Whether the bundles that the topic was last played from are still complete.</summary>
    public bool VerifyBundleFiles() => StoredBundleInfo.Verify(Context);

    /// <summary>Drops everything that has not arrived yet; nothing more is heard of it.</summary>
    public void Cancel()
    {
        foreach (var token in waitingAssets) token.Cancel();
        waitingAssets.Clear();
    }

    internal void CreateDownloadedBundles(MediaListAssetDataSource source)
    {
        foreach (var bundle in source.TopicMediaList)
        {
            var isCommon = Languages.GetLanguage(bundle.language_enum_code) == Language.Unknown;
            RequestBundle(source, GetBundleKey(Context, bundle), isCommon, bundle.media_digest);
        }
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

    private void AttemptLoadOfflineContent(Exception reason)
    {
        if (VerifyBundleFiles() && LoadTopicMediaLists.LoadStoredTopicMediaList(Context, out var mediaList, ignoreExpiry: true))
            CreateDownloadedBundles(new MediaListAssetDataSource(mediaList));
        else
            ReportError(reason);
    }

    private void RequestBundle(IAssetDataSource source, string key, bool isCommon, string? digest)
    {
        var config = new BundleConfig { Serializer = new JsonSerializer(), MessageDigest = digest };
        waitingAssets.Add(AssetManager.Instance.Create<Bundle, BundleConfig>(
            key, config, source, OnCreated, ShowTransfer, isCommon ? null : ShowExtraction, Guid.NewGuid()));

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
        if (bundle.Manifest is not { } manifest)
        {
            Find<Bundle>()?.Invoke(result);
            OnBundleFailed(result.Key, new InvalidDataException($"The bundle '{result.Key}' has no manifest."));
            return;
        }

        if (!manifest.Validate()) PlatformDebug.VerboseError($"Bundle manifest for '{result.Key}' is invalid: {manifest}");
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
        hasFailed = true;
        if (Find<PhraseDatabase>() is { } handler) handler(new AssetCreated<PhraseDatabase>(key, fault));
        else ReportError(fault);
    }

    /// <summary>A loader that nobody listens to still says on the home screen why nothing comes.</summary>
    private void ReportError(Exception fault)
    {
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
        AssetManager.Instance.Create(
            Path.Combine(name, name, "phraseDB.sqlite"),
            new DatabaseConfig { dbVersion = commonBundle.Manifest!.dbVersion },
            null,
            handler,
            null,
            null,
            Guid.NewGuid());
    }
}
