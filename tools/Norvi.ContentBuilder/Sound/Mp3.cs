namespace Norvi.ContentBuilder.Sound;

/// <summary>Makes MP3 files, many in one run: the program needs longer to start than for a clip.</summary>
public static class Mp3
{
    /// <summary>Without stamps and tags, so that the same sound gives the same bytes.</summary>
    private static readonly string[] Settings =
    [
        "-c:a", "libmp3lame", "-b:a", "24k",
        "-map_metadata", "-1", "-fflags", "+bitexact", "-id3v2_version", "0", "-write_xing", "0",
    ];

    public static async Task<byte[][]> Encode(IReadOnlyList<Recording> recordings)
    {
        var folder = Directory.CreateTempSubdirectory("norvi-mp3-").FullName;
        try
        {
            var arguments = new List<string> { "-v", "error" };
            for (var i = 0; i < recordings.Count; i++)
            {
                var raw = Path.Combine(folder, $"{i}.raw");
                await File.WriteAllBytesAsync(raw, recordings[i].Bytes);
                arguments.AddRange([.. Recording.Format, "-i", raw]);
            }

            for (var i = 0; i < recordings.Count; i++)
                arguments.AddRange(["-map", $"{i}", .. Settings, Path.Combine(folder, $"{i}.mp3")]);

            await Tool.Run("ffmpeg", arguments);
            return await Task.WhenAll(recordings.Select((_, i) => File.ReadAllBytesAsync(Path.Combine(folder, $"{i}.mp3"))));
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }
}
