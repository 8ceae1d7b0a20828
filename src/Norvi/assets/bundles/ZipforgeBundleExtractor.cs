using System.Collections;
using System.IO.Compression;
using ICSharpCode.SharpZipLib.Checksum;
using CancellationToken = Norvi.util.webapi.requests.CancellationToken;

namespace Norvi.app.assetmanagement;

/// <summary>
/// Extracts the zip of a bundle. The bundle's folder appears when everything in it is written and checked; until then the files
/// lie in another one, which a failure, a cancellation or the next extraction deletes. Runs on the background queue, so there is
/// one at a time.
/// </summary>
public sealed class ZipforgeBundleExtractor(Stream inputStream, string key, BundleConfig config, ProgressHandler? progressHandler)
{
    public const string OSXResourceForkName = "__MACOSX";

    private const string UnfinishedFolder = ".extract";

    // A zip may always hold this much, and more as far as its own size makes that believable.
    private const long HarmlessSize = 64 << 20;
    private const long GreatestRatio = 50;

    private readonly string baseDir = CacheManager.GetCachePath(key);
    private readonly string unfinishedDir = CacheManager.GetCachePath(Path.Combine(UnfinishedFolder, key));
    private readonly byte[] buffer = new byte[1 << 16];
    private readonly BundleMetrics metrics = new();

    /// <exception cref="OperationCanceledException">The token was cancelled.</exception>
    /// <exception cref="InvalidDataException">The stream is no zip, is damaged, holds too much or has no manifest.</exception>
    public Bundle ExtractBundle(CancellationToken token)
    {
        DeleteUnfinished();
        try
        {
            var started = Clock.Now;
            config.VerifyBundleStream(key, inputStream);
            var opened = Clock.Now;
            var bundle = ExtractEntries(token);
            Directory.Move(unfinishedDir, baseDir);
            metrics.ReadMilliseconds = (opened - started) * 1000;
            metrics.WriteMilliseconds = (Clock.Now - opened) * 1000;
            return bundle;
        }
        catch (Exception fault) when (fault is not OperationCanceledException)
        {
            fault.Data["BundleKey"] = key;
            fault.Data["BaseDir"] = baseDir;
            if (fault is FileNotFoundException missing) fault.Data["FileName"] = missing.FileName;
            PlatformDebug.VerboseWarning($"ZipforgeBundleExtractor.Error: Setting Error to instance of {fault.GetType().FullName}");
            LogExceptionWithData(fault);
            throw;
        }
        finally
        {
            Guard.Run(DeleteUnfinished, $"cleaning up after the bundle '{key}'");
        }
    }

    private static void DeleteUnfinished()
    {
        var folder = CacheManager.GetCachePath(UnfinishedFolder);
        if (Directory.Exists(folder)) Directory.Delete(folder, recursive: true);
    }

    private static void LogExceptionWithData(Exception fault)
    {
        var data = fault.Data.Cast<DictionaryEntry>().Select(entry => $"\t{entry.Key}: {entry.Value}");
        PlatformDebug.VerboseError($"{fault.GetType().FullName}: {fault.Message}\n{string.Join('\n', data)}\n{fault.StackTrace}");
    }

    private Bundle ExtractEntries(CancellationToken token)
    {
        var bundle = new Bundle(key) { Metrics = metrics };
        using var archive = new ZipArchive(inputStream, ZipArchiveMode.Read, leaveOpen: true);
        RefuseIfTooLarge(archive);
        Directory.CreateDirectory(unfinishedDir);
        var totalSize = archive.Entries.Sum(entry => entry.CompressedLength);
        foreach (var entry in archive.Entries)
        {
            if (token.Cancelled) throw new OperationCanceledException();
            metrics.TotalFileCount++;
            var name = entry.FullName;
            if (name.Length == 0 || name.Contains(OSXResourceForkName, StringComparison.OrdinalIgnoreCase)) continue;

            var path = CacheManager.GetFullPath(unfinishedDir, name);
            Extract(entry, path);
            if (bundle.Manifest is null && IsManifest(entry) && config.Serializer is { } serializer)
            {
                Log.Message($"ExtractBundle: found '{BundleAssetFactory.BundleManifestFileName}' in bundle '{key}' at '{name}'");
                bundle.Manifest = serializer.Deserialize<BundleManifest>(File.ReadAllText(path));
            }
            bundle.BundleItems.Add(new BundleItem(name, CacheManager.GetFullPath(baseDir, name)));

            metrics.ExtractedFileCount++;
            metrics.CompressedSize += entry.CompressedLength;
            metrics.UncompressedSize += entry.Length;
            progressHandler?.Invoke(totalSize == 0 ? 0 : (float)metrics.CompressedSize / totalSize);
        }
        // Its folder would make the topic count as downloaded.
        if (bundle.Manifest is null && config.Serializer is not null) throw new InvalidDataException($"The bundle '{key}' has no manifest.");
        return bundle;
    }

    private void RefuseIfTooLarge(ZipArchive archive)
    {
        // Sizes are unsigned in the file, and their sum can pass every whole number.
        var declared = archive.Entries.Sum(entry => (double)(ulong)entry.Length);
        if (declared > HarmlessSize && declared > GreatestRatio * inputStream.Length)
            throw new InvalidDataException($"The bundle '{key}' of {inputStream.Length} bytes claims to hold {declared:0}.");
    }

    private static bool IsManifest(ZipArchiveEntry entry) =>
        entry.Name.Equals(BundleAssetFactory.BundleManifestFileName, StringComparison.OrdinalIgnoreCase);

    private void Extract(ZipArchiveEntry entry, string path)
    {
        if (entry.Name.Length == 0)
        {
            Directory.CreateDirectory(path);
            return;
        }

        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        using var content = entry.Open();
        using var file = new FileStream(path, FileMode.Create, FileAccess.Write, FileShare.None, bufferSize: 0);
        var checksum = new Crc32();
        var length = 0L;
        // A damaged entry may go on for ever: it is read no further than it says it reaches.
        while (length <= entry.Length && content.Read(buffer) is > 0 and var count)
        {
            checksum.Update(new ArraySegment<byte>(buffer, 0, count));
            file.Write(buffer, 0, count);
            length += count;
        }
        if (length != entry.Length || checksum.Value != entry.Crc32)
            throw new InvalidDataException($"The entry '{entry.FullName}' is damaged.");
    }
}
