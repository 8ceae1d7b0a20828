/*
 * Exports a hand-made set of review results twice into a temporary folder and compares the files
 * by name and by exact bytes. The results are chosen for what could break a table or a path: line
 * breaks, tabs, null values, and topic codes that look like paths.
 */
using Norvi.Tests.Hosting;
using Norvi.util.video;
using static Norvi.shared.models.Language;
using static Norvi.util.video.VideoPhraseTool;

namespace Norvi.Tests.Tools;

public sealed class ReviewExportTests
{
    [Fact]
    public void Each_result_is_one_row_of_four_columns_in_a_file_below_the_folder_however_often_it_is_exported()
    {
        using var desktop = new TemporaryFolder();
        var results = new Dictionary<PhraseInfo, PhraseResults>
        {
            [new(French, German, "shop", "b")] = new(null, "b", "German", null),
            [new(French, British_English, "shop", "b")] = new("two\r\nlines\tand a tab", "b\tb", "Eng\nlish", false),
            [new(French, German, "shop", "a")] = new("", "à", "first", true),
            [new(French, German, "../x", "a")] = new("", "up", "", true),
            [new(French, German, "..\\x", "a")] = new("", "up too", "", true),
            [new(Chinese_Mandarin, German, "/etc/x", "a")] = new("", "root", "", true),
        };

        // Write returns null when nothing went wrong. The second call must replace the files:
        // shop.tsv keeps three rows, not six.
        Assert.Null(ReviewExport.Write(results, desktop["export"]));
        Assert.Null(ReviewExport.Write(results, desktop["export"]));

        var files = Directory.GetFiles(desktop.Path, "*", SearchOption.AllDirectories).Select(file => Path.GetRelativePath(desktop.Path, file).Replace('\\', '/'));
        // Separators and a leading dot become underscores, so no topic code leads out of the
        // folder. "../x" and "..\x" both end up as "_._x.tsv", which therefore has to hold both
        // rows.
        Assert.Equal(["export/Chinese _Mandarin_/_etc_x.tsv", "export/French/_._x.tsv", "export/French/shop.tsv"], files.Order(StringComparer.Ordinal));
        Assert.Equal(2, File.ReadAllLines(desktop["export/French/_._x.tsv"]).Length);
        // Rows are sorted, with "a" first although it was added last. Each control character
        // becomes one blank, so "\r\n" leaves two, and a null mark leaves its column empty.
        // Comparing bytes also rules out a byte order mark.
        Assert.Equal(
            System.Text.Encoding.UTF8.GetBytes("à\tfirst\tcorrect\t\nb b\tEng lish\tincorrect\ttwo  lines and a tab\nb\tGerman\t\t\n".ReplaceLineEndings()),
            File.ReadAllBytes(desktop["export/French/shop.tsv"]));
    }
}
