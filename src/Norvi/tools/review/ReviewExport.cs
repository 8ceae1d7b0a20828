using System.Globalization;
using System.Text;
using static Norvi.util.video.VideoPhraseTool;

namespace Norvi.util.video;

/// <summary>Hands a review out as tables: a folder for each target language, in it a file for each topic, in it a row for each result.</summary>
internal static class ReviewExport
{
    /// <summary>Where an export of this moment goes.</summary>
    public static string Folder =>
        Path.Combine(Folders.Desktop, "videoPhraseTool-" + Clock.UtcNow.ToLocalTime().ToString("dd-MM-yyyy-HH-mm-ss", CultureInfo.InvariantCulture));

    /// <summary>Answers the file that could not be written, or null when all are there.</summary>
    public static string? Write(IReadOnlyDictionary<PhraseInfo, PhraseResults> results, string folder)
    {
        var files = results
            .OrderBy(result => result.Key)
            .ThenBy(result => result.Key.SourceLangauge)
            .GroupBy(
                result => Path.Combine(folder, NameOf(Languages.GetName(result.Key.Language)), NameOf(result.Key.TopicCode) + ".tsv"),
                result => Row(result.Value),
                OperatingSystem.IsLinux() ? StringComparer.Ordinal : StringComparer.OrdinalIgnoreCase);
        foreach (var rows in files)
        {
            try
            {
                Directory.CreateDirectory(Path.GetDirectoryName(rows.Key)!);
                SafeFile.Write(rows.Key, Encoding.UTF8.GetBytes(string.Concat(rows)));
            }
            catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
            {
                Log.Exception(fault, "the export of the review");
                return rows.Key;
            }
        }
        return null;
    }

    /// <summary>Topic codes come from a server: they name a file, and choose no place for it.</summary>
    private static string NameOf(string text) => text.Length == 0
        ? "_"
        : string.Concat(text.Select((letter, place) => char.IsLetterOrDigit(letter) || letter is ' ' or '-' || (letter == '.' && place > 0) ? letter : '_'));

    private static string Row(PhraseResults result)
    {
        var mark = result.IsCorrect switch { true => "correct", false => "incorrect", null => "" };
        return $"{Cell(result.TargetPhrase)}\t{Cell(result.SourcePhrase)}\t{mark}\t{Cell(result.Comment)}{Environment.NewLine}";
    }

    private static string? Cell(string? text) => text?.Replace('\t', ' ').Replace('\r', ' ').Replace('\n', ' ');
}
