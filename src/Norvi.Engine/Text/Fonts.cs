using System.Collections.Concurrent;
using SkiaSharp;

namespace Norvi.Engine;

/// <summary>
/// The shipped faces, opened when first used. They are facts of the installation, not state of a run,
/// and the shaper keeps every typeface that it has seen: so they stay open for the life of the process.
/// </summary>
internal static class Fonts
{
    private const string CollectionFile = "NotoSansCJK";

    /// <summary>Faces whose files bear another name than they do.</summary>
    private static readonly Dictionary<FontFace, (string File, int Member)> Files = new()
    {
        [FontFace.NotoSansJP] = (CollectionFile, 0),
        [FontFace.NotoSansKR] = (CollectionFile, 1),
        [FontFace.NotoSansSC] = (CollectionFile, 2),
        // Its letters suit those of the other scripts better, and are easier to read at small sizes.
        [FontFace.NotoNaskhArabic] = ("NotoSansArabic", 0),
        [FontFace.NotoSansTibetan] = ("NotoSerifTibetan", 0),
    };

    private static readonly FontFace[] SearchOrder = [FontFace.NotoSans, .. Enum.GetValues<FontFace>().Where(face => face != FontFace.NotoSans)];
    private static readonly ConcurrentDictionary<(FontFace, int Weight, bool Italic), FontCut> Cuts = new();
    private static readonly ConcurrentDictionary<int, FontFace?> Covering = new();
    private static readonly PerRun<HashSet<FontFace>> Reported = new();

    public static string Folder { get; } = Path.Combine(AppContext.BaseDirectory, "Fonts");

    public static FontCut Get(FontFace face, int weight, bool italic) =>
        Cuts.GetOrAdd((face, weight switch { < 550 => 400, < 650 => 600, _ => 700 }, italic), static wanted => Open(wanted.Item1, wanted.Weight, wanted.Italic));

    /// <summary>Loads what the first text would wait for. A second thread does it while the first one opens the window.</summary>
    public static void WarmUp() => new Shaper(new SourceText("<b>A</b>a", markup: true), new TextStyle(FontFace.NotoSans, 17)).ShapeAll();

    /// <summary>The first shipped face that can draw the character, or null.</summary>
    public static FontFace? FaceFor(int codePoint) => Covering.GetOrAdd(codePoint, static wanted =>
    {
        foreach (var face in SearchOrder)
        {
            if (Get(face, 400, false).Has(wanted)) return face;
        }
        return null;
    });

    private static FontCut Open(FontFace face, int weight, bool italic)
    {
        var (file, member) = Files.GetValueOrDefault(face, (face.ToString(), 0));
        foreach (var (name, bold, slanted) in Candidates(weight, italic))
        {
            foreach (var path in new[] { Path.Combine(Folder, $"{file}-{name}.ttf"), Path.Combine(Folder, $"{file}-{name}.ttc") })
            {
                if (!File.Exists(path) || SKTypeface.FromFile(path, member) is not { } typeface) continue;
                return new FontCut(typeface, weight > 400 && !bold, italic && !slanted);
            }
        }
        return Missing(face, weight, italic);
    }

    /// <summary>File names to try, best first, with what each brings.</summary>
    private static IEnumerable<(string Name, bool Bold, bool Slanted)> Candidates(int weight, bool italic)
    {
        string[] weights = weight switch { 400 => [""], 600 => ["SemiBold", "Bold", ""], _ => ["Bold", "SemiBold", ""] };
        foreach (var name in weights)
        {
            if (italic) yield return (name + "Italic", name != "", true);
            yield return (name == "" ? "Regular" : name, name != "", false);
        }
    }

    private static FontCut Missing(FontFace face, int weight, bool italic)
    {
        lock (Reported.Value)
        {
            if (Reported.Value.Add(face)) Log.Warning($"The font face {face} is missing.");
        }
        return face == FontFace.NotoSans ? new FontCut(SKTypeface.Default, weight > 400, italic) : Get(FontFace.NotoSans, weight, italic);
    }
}
