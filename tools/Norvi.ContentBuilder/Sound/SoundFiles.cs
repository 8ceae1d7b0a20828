namespace Norvi.ContentBuilder.Sound;

/// <summary>Has sounds converted, many in one run: the program needs longer to start than for a clip.</summary>
public static class SoundFiles
{
    /// <summary>Without stamps and tags, so that the same sound gives the same bytes.</summary>
    private static readonly string[] Mp3 =
    [
        "-c:a", "libmp3lame", "-b:a", "40k",
        "-map_metadata", "-1", "-fflags", "+bitexact", "-id3v2_version", "0", "-write_xing", "0", "-f", "mp3",
    ];

    public static async Task<byte[][]> ToMp3(IReadOnlyList<Recording> recordings)
    {
        var folder = Directory.CreateTempSubdirectory("norvi-sound-").FullName;
        try
        {
            var inputs = recordings.Select((_, i) => (string[])[.. Recording.Format, "-i", Path.Combine(folder, $"{i}")]).ToList();
            await Task.WhenAll(recordings.Select((recording, i) => File.WriteAllBytesAsync(inputs[i][^1], recording.Bytes)));
            return await Convert(inputs, Mp3);
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    /// <param name="inputs">For each sound what ffmpeg must know to read it.</param>
    /// <param name="format">What it must know to write each.</param>
    public static async Task<byte[][]> Convert(IReadOnlyList<string[]> inputs, string[] format)
    {
        if (inputs.Count == 0)
            return [];
        var folder = Directory.CreateTempSubdirectory("norvi-sound-").FullName;
        try
        {
            var outputs = inputs.Select((_, i) => Path.Combine(folder, $"{i}")).ToList();
            await Tool.Run("ffmpeg",
                ["-v", "error", .. inputs.SelectMany(input => input), .. outputs.SelectMany((file, i) => (string[])["-map", $"{i}", .. format, file])]);
            return await Task.WhenAll(outputs.Select(file => File.ReadAllBytesAsync(file)));
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }
}
