/*
 * Checks the static cache from three sides: how keys and addresses become paths below its root,
 * what deleting it removes from disk and memory, and how assets in memory are kept by type and
 * key. A private factory counts how often the cache gives an asset back for destruction. The cache
 * is shared by the whole process, so every test works within a run of its own.
 */
using Norvi.app.assetmanagement;
using Norvi.app.assetmanagement.caches;
using Norvi.Engine;
using Norvi.Tests.Hosting;
using Norvi.util.json;

namespace Norvi.Tests.Assets;

[Collection(ApplicationTests.Name)]
public sealed class CacheManagerTests : IDisposable
{
    private readonly ServiceRun run = new();
    private readonly Factory factory = new();

    public void Dispose() => run.Dispose();

    [Fact]
    public void Keys_become_paths_below_the_root_and_nowhere_else()
    {
        var root = CacheManager.CacheRoot;
        Assert.Equal(Path.Combine(root, "va-abc-common-3"), CacheManager.GetCachePath("va-abc-common-3"));
        Assert.Equal(Path.Combine(root, "va-abc-common-3"), CacheManager.GetCachePath("/va-abc-common-3"));
        // Only the path of an address counts, so a changing query still leads to the same file.
        Assert.Equal(Path.Combine(root, "a.jpg"), CacheManager.GetCachePath(new Uri("https://example.com/a.jpg?key=1")));
        Assert.Null(CacheManager.GetCachePath(new Uri(root)));
        // The last key begins with the root's own name, so comparing the two as plain text
        // prefixes would let it through.
        foreach (var outside in new[] { "../x", "a/../../x", "../cacheRootless" })
            Assert.Throws<ArgumentException>(() => CacheManager.GetCachePath(outside));
        // Uri leaves the escaped slashes alone and so sees no step upwards. That appears only once
        // the path is unescaped, and the check has to come after it.
        Assert.Throws<ArgumentException>(() => CacheManager.GetCachePath(new Uri("https://example.com/a/..%2F..%2Fx")));

        Assert.Equal("va-abc-common-3", CacheManager.GetRelativePath(Path.Combine(root, "va-abc-common-3")));
        Assert.Equal("", CacheManager.GetRelativePath(root));
        Assert.Equal("/elsewhere", CacheManager.GetRelativePath("/elsewhere"));
    }

    [Fact]
    public void Deleting_the_cache_keeps_its_folders_and_releases_what_is_in_memory()
    {
        Assert.Equal(0, CacheManager.CacheSize);
        var file = CacheManager.GetCachePath("bundle/file");
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, "12345");
        File.WriteAllText(LocalDataHelper.GetLocalPath("topicMediaLists/topic/list.txt"), "678");
        // 5 and 3 characters make 8 bytes: the stored media lists count towards the size although
        // they lie outside the cache folder.
        Assert.Equal(8, CacheManager.CacheSize);

        CacheManager.Add("key", "asset", factory);
        CacheManager.DeleteCache();
        Assert.True(Directory.Exists(Path.GetDirectoryName(file)));
        // The 3 bytes left are the media list, which survives the deletion.
        Assert.Equal((3, 1, false), (CacheManager.CacheSize, factory.Destroyed, CacheManager.Exists<string>("key")));
    }

    [Fact]
    public void Kept_assets_are_found_by_type_and_key_and_forgotten_under_all_keys()
    {
        var asset = new Version(1, 2);
        CacheManager.Add("one", asset, factory);
        CacheManager.Add("two", asset, factory);
        CacheManager.Add("two", "text", factory);
        // One key may hold assets of different types, but not a second asset of the same type.
        Assert.Throws<ArgumentException>(() => CacheManager.Add("one", new Version(3, 4), factory));
        Assert.False(CacheManager.Exists<string>("one"));
        Assert.Same(asset, CacheManager.Get<Version>("two"));

        CacheManager.Remove(new Version(1, 2));
        Assert.True(CacheManager.Exists<Version>("one"), "an equal asset is not the same");
        CacheManager.Destroy(asset);
        // The asset was kept under two keys and is destroyed once for each, which makes 2. The
        // text under "two" is still there and brings the count to 3 below.
        Assert.Equal((2, null), (factory.Destroyed, CacheManager.Get<Version>("one")));
        CacheManager.Destroy("two");
        Assert.Equal((3, null), (factory.Destroyed, CacheManager.Get<string>("two")));
    }

    private sealed class Factory : IAssetFactory
    {
        public int Destroyed { get; private set; }

        /// <summary>
        /// Counts calls without looking at the asset, so an asset destroyed twice counts twice.
        /// </summary>
        void IAssetFactory.Destroy(object? asset) => Destroyed++;
    }
}
