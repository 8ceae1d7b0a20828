using System.Runtime.InteropServices;

namespace Norvi.Engine;

/// <summary>
/// The system's Unicode library, asked where lines may end: its dictionaries know the words of scripts without spaces.
/// The runtime needs the same library; its functions bear its version in their names.
/// </summary>
internal sealed unsafe class BreakIterator
{
    private const int LineBreaks = 2;
    private const int Done = -1;
    private const int NewestVersion = 120, OldestVersion = 50;

    private readonly Lock gate = new();
    private readonly nint iterator;
    private readonly delegate* unmanaged<nint, char*, int, int*, void> setText;
    private readonly delegate* unmanaged<nint, int> next;

    private BreakIterator(nint iterator, nint setText, nint next)
    {
        this.iterator = iterator;
        this.setText = (delegate* unmanaged<nint, char*, int, int*, void>)setText;
        this.next = (delegate* unmanaged<nint, int>)next;
    }

    /// <summary>The one of this process, or null where there is no such library.</summary>
    public static BreakIterator? Instance { get; } = Load();

    /// <summary>The places where a line may end, in their order; the end of the text is the last one.</summary>
    public List<int> Find(string text)
    {
        var found = new List<int>();
        lock (gate)
        {
            fixed (char* characters = text)
            {
                var status = 0;
                setText(iterator, characters, text.Length, &status);
                if (status > 0) return [text.Length];
                for (var place = next(iterator); place != Done; place = next(iterator)) found.Add(place);
            }
        }
        return found;
    }

    private static BreakIterator? Load()
    {
        if (OperatingSystem.IsWindows()) return Open("icu.dll", "");
        if (OperatingSystem.IsMacOS()) return Open("libicucore.dylib", "");
        for (var version = NewestVersion; version >= OldestVersion; version--)
        {
            if (Open($"libicuuc.so.{version}", $"_{version}") is { } found) return found;
        }
        return null;
    }

    private static BreakIterator? Open(string file, string suffix)
    {
        if (!NativeLibrary.TryLoad(file, out var library)
            || !NativeLibrary.TryGetExport(library, "ubrk_open" + suffix, out var open)
            || !NativeLibrary.TryGetExport(library, "ubrk_setText" + suffix, out var setText)
            || !NativeLibrary.TryGetExport(library, "ubrk_next" + suffix, out var next)) return null;
        var status = 0;
        var iterator = ((delegate* unmanaged<int, byte*, char*, int, int*, nint>)open)(LineBreaks, null, null, 0, &status);
        return status > 0 || iterator == 0 ? null : new BreakIterator(iterator, setText, next);
    }
}
