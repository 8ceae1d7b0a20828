/*
 * Finds the worst frame while the asset manager turns a download into a bundle. Measure makes the
 * zip, names its address and digest, and asks for the bundle. It then runs frames until the
 * callback delivers a result. Meanwhile the server of the base class calls Answer, which sends the
 * same bytes from the zip field.
 */
using System.Diagnostics;
using System.IO.Compression;
using System.Text;
using Norvi.app.assetmanagement;
using Norvi.Engine;
using Norvi.shared.models;
using Norvi.Tests.Hosting;
using Norvi.util.webapi.platform;

namespace Norvi.Benchmarks;

/// <summary>The longest frame while a bundle of 30 MB is fetched, checked, stored and extracted.</summary>
internal sealed class TopicDownloadBenchmark() : WebBenchmark("topic-download", 100, "ms")
{
    private const string Key = "va-large-003-mp3-1";
    private const int Recordings = 600;
    private const int RecordingBytes = 52_500;

    private byte[] zip = [];

    protected override double Measure(FrameLoop loop, Uri server)
    {
        using var folder = new TemporaryFolder();
        Folders.Use(folder.Path);
        // The field has to be filled before the request, because Answer reads it for both the
        // length and the body.
        zip = MakeZip();
        var source = new MediaListAssetDataSource([new TopicMediaListResponse { name = Key, media_url = $"{server}{Key}.zip" }]);
        var digest = Convert.ToHexString(System.Security.Cryptography.SHA1.HashData(zip));
        var config = new BundleConfig { Serializer = new JsonSerializer(), MessageDigest = digest };
        loop.RunFrame();

        AssetCreated<Bundle>? result = null;
        AssetManager.Instance.Create<Bundle, BundleConfig>(Key, config, source, created => result = created, _ => { }, _ => { }, null);
        var longest = 0.0;
        while (result is null)
        {
            var begun = Stopwatch.GetTimestamp();
            loop.RunFrame();
            // Only the frame is timed; the pause after it is not.
            longest = Math.Max(longest, Stopwatch.GetElapsedTime(begun).TotalMilliseconds);
            Thread.Sleep(1);
        }
        // With info.json the zip has 601 entries, so one that is missing fails the check. A null
        // asset fails it too, as a comparison with null is false, and the exception of the result
        // is passed on.
        return result.Asset?.BundleItems.Count > Recordings
            ? longest
            : throw new InvalidOperationException("The bundle is not whole.", result.Exception);
    }

    protected override async Task Answer(Stream connection)
    {
        // The base class has sent the status line and left the headers open. The empty line here
        // closes them.
        await connection.WriteAsync(Encoding.ASCII.GetBytes($"Content-Length: {zip.Length}\r\n\r\n")).ConfigureAwait(false);
        await connection.WriteAsync(zip).ConfigureAwait(false);
    }

    private static byte[] MakeZip()
    {
        using var file = new MemoryStream();
        // The archive writes its directory when it is disposed of, so this block must end before
        // the bytes are taken.
        using (var archive = new ZipArchive(file, ZipArchiveMode.Create))
        {
            // Noise hardly compresses, so 600 recordings of 52,500 bytes stay at about 31.5
            // million bytes. The fixed seed gives the same noise each time.
            var (random, noise) = (new Random(1), new byte[RecordingBytes]);
            Add("info.json", "{}"u8.ToArray());
            for (var number = 0; number < Recordings; number++)
            {
                random.NextBytes(noise);
                Add($"003/audio/f/{number}.mp3", noise);
            }

            void Add(string name, byte[] content)
            {
                // An archive in Create mode allows one open entry at a time, so each is closed
                // before the next.
                using var entry = archive.CreateEntry($"{Key}/{name}").Open();
                entry.Write(content);
            }
        }
        return file.ToArray();
    }
}
