using System.Runtime.InteropServices;

namespace Norvi.Engine;

/// <summary>
/// Finds the words of a text with the system's Unicode library, whose dictionaries know those of scripts without spaces.
/// The runtime needs the same library; its functions bear its version in their names.
/// </summary>
internal sealed unsafe class BreakIterator
{
    private const int WordBoundaries = 1;
    private const int LineBreaks = 2;
    private const int Done = -1;
    private static readonly Lazy<Functions?> Library = new(Functions.Load);

    private readonly Lock gate = new();
    private readonly Functions functions;
    private readonly nint iterator;

    private BreakIterator(int kind)
    {
        functions = Library.Value ?? throw new DllNotFoundException("libicuuc");
        var status = 0;
        iterator = functions.Open(kind, null, null, 0, &status);
        if (status > 0 || iterator == 0) throw new DllNotFoundException($"libicuuc has no data: {status}");
    }

    /// <summary>Ends of words and of what stands between them; null without the library.</summary>
    public static BreakIterator? Words { get; } = Create(WordBoundaries);

    /// <summary>Places where a line may end; null without the library.</summary>
    public static BreakIterator? Lines { get; } = Create(LineBreaks);

    /// <summary>The boundaries after the beginning, in their order; the end is the last one.</summary>
    public List<int> Find(ReadOnlySpan<char> text)
    {
        var found = new List<int>();
        lock (gate)
        {
            fixed (char* characters = text)
            {
                var status = 0;
                functions.SetText(iterator, characters, text.Length, &status);
                if (status > 0) return [text.Length];
                for (var boundary = functions.Next(iterator); boundary != Done; boundary = functions.Next(iterator)) found.Add(boundary);
            }
        }
        return found;
    }

    private static BreakIterator? Create(int kind)
    {
        try
        {
            return new BreakIterator(kind);
        }
        catch (DllNotFoundException)
        {
            return null;
        }
    }

    private sealed class Functions
    {
        private const int Newest = 120, Oldest = 50;

        public required delegate* unmanaged<int, byte*, char*, int, int*, nint> Open { get; init; }
        public required delegate* unmanaged<nint, char*, int, int*, void> SetText { get; init; }
        public required delegate* unmanaged<nint, int> Next { get; init; }

        public static Functions? Load()
        {
            if (OperatingSystem.IsWindows()) return From("icu.dll", "");
            if (OperatingSystem.IsMacOS()) return From("libicucore.dylib", "");
            for (var version = Newest; version >= Oldest; version--)
            {
                if (From($"libicuuc.so.{version}", $"_{version}") is { } found) return found;
            }
            return null;
        }

        private static Functions? From(string file, string suffix)
        {
            if (!NativeLibrary.TryLoad(file, out var library)
                || !NativeLibrary.TryGetExport(library, "ubrk_open" + suffix, out var open)
                || !NativeLibrary.TryGetExport(library, "ubrk_setText" + suffix, out var setText)
                || !NativeLibrary.TryGetExport(library, "ubrk_next" + suffix, out var next)) return null;
            return new Functions
            {
                Open = (delegate* unmanaged<int, byte*, char*, int, int*, nint>)open,
                SetText = (delegate* unmanaged<nint, char*, int, int*, void>)setText,
                Next = (delegate* unmanaged<nint, int>)next,
            };
        }
    }
}
