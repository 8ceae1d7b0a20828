using System.IO.Compression;

namespace Norvi.app.assetmanagement;

/// <summary>One picture or recording of a topic, for whoever does not need the topic's bundles.</summary>
internal sealed class SingleAsset(IActivityContext context, string key, bool isAudio)
{
    /// <summary>The name of its bundle without the version.</summary>
    private string BundleName => isAudio ? BundleNames.OfLanguage(context) : BundleNames.OfCommon(context);

    private string PathInBundle => isAudio
        ? $"{Languages.GetEnumCode(context.Language)}/audio/{(IsFemale ? "f" : "m")}/{key}.{context.AudioFormat}"
        : $"img/{key}.jpg";

    private bool IsFemale => context.AudioGender == eAudioGender.female;

    /// <summary>Takes it from the shipped bundle, an extracted one, an earlier copy or the web, whose address the service may know.</summary>
    public async Task Create<T>(AssetCreatedHandler<T> handler, string? url) where T : class
    {
        if (await FindShipped() is { } shipped)
        {
            AssetManager.Instance.Create(shipped, handler, null);
            return;
        }

        var webPath = $"streaming/{context.TopicLongCode}/{BundleName}/{PathInBundle}";
        if (PathsInExtractedBundles().FirstOrDefault(CacheManager.DataSource.Exists) is { } path)
        {
            AssetManager.Instance.Create(path, handler, null);
            return;
        }
        if (CacheManager.DataSource.Exists(webPath))
        {
            CreateFromCopy(webPath, CacheManager.DataSource, handler);
            return;
        }

        try
        {
            if (string.IsNullOrEmpty(url)) url = await AskForAddress();
        }
        catch (Exception fault)
        {
            Log.Exception(fault, $"asking for the address of '{key}'");
            handler(new AssetCreated<T>(key, fault));
            return;
        }
        CreateFromCopy(webPath, new WebAssetDataSource(url), handler);
    }

    /// <summary>A copy that can't be decoded, such as the sign-in page of a public network, is deleted: the next try fetches anew.</summary>
    private static void CreateFromCopy<T>(string webPath, IAssetDataSource source, AssetCreatedHandler<T> handler) where T : class
    {
        AssetManager.Instance.Create<T>(webPath, source, OnCreated, null);

        void OnCreated(AssetCreated<T> result)
        {
            if (result.Asset is null && source.Exists(webPath))
                Guard.Run(() => File.Delete(source.GetPath(webPath)!), $"deleting the copy of '{webPath}'");
            handler(result);
        }
    }

    /// <summary>
    /// Of a shipped topic the present bundle counts: earlier versions that were extracted stay on the device, and so do copies from the
    /// web, which don't tell their version.
    /// </summary>
    private async Task<string?> FindShipped()
    {
        var manifest = await LoadEmbeddedManifest.GetEmbeddedContentManifest;
        var item = isAudio
            ? manifest?.GetLanguageBundle(context.TopicLongCode, context.ActivityType, context.Language)
            : manifest?.GetCommonBundle(context.TopicLongCode, context.ActivityType);
        if (item is null) return null;

        var bundle = item.GetBundleKey();
        var (entry, copy) = ($"{bundle}/{PathInBundle}", $"streaming/{context.TopicLongCode}/{bundle}/{PathInBundle}");
        if (new[] { $"{bundle}/{entry}", copy }.FirstOrDefault(CacheManager.DataSource.Exists) is { } path) return path;
        try
        {
            return await RootServices.BackgroundActions.Add(() => TakeOut(item.GetShippedContentURL(), entry, copy)) ? copy : null;
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException or InvalidDataException)
        {
            Log.Exception(fault, $"taking '{entry}' out of its bundle");
            return null;
        }
    }

    private static bool TakeOut(string bundle, string entry, string copy)
    {
        using var zip = ZipFile.OpenRead(bundle);
        if (zip.GetEntry(entry) is not { } item) return false;
        using var content = new MemoryStream();
        using (var packed = item.Open()) packed.CopyTo(content);
        var path = CacheManager.GetCachePath(copy);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        SafeFile.Write(path, content.ToArray());
        return true;
    }

    /// <summary>The newest version first.</summary>
    private IEnumerable<string> PathsInExtractedBundles()
    {
        var root = new DirectoryInfo(CacheManager.CacheRoot);
        if (!root.Exists) return [];
        return root.EnumerateDirectories()
            .Where(folder => folder.Name.StartsWith(BundleName, StringComparison.Ordinal))
            .OrderByDescending(folder => folder.Name.Length).ThenByDescending(folder => folder.Name, StringComparer.Ordinal)
            .Select(folder => $"{folder.Name}/{folder.Name}/{PathInBundle}");
    }

    private async Task<string> AskForAddress()
    {
        var format = isAudio ? context.AudioFormat : eAudioFormat.unknown;
        var reply = await TopicCalls.GetAssetUrl(
            key, context.TopicLongCode, context.ActivityType, context.Language, format, IsFemale);
        return reply.Url ?? throw new InvalidDataException($"The service has no address for '{key}'.");
    }
}
