using System.Diagnostics;

namespace Norvi.Walks;

/// <summary>How a walk tells where it is, and that something is wrong.</summary>
internal static class Walk
{
    public static void Step(string what, Action step)
    {
        var taken = Stopwatch.StartNew();
        Console.Write($"{what} ... ");
        step();
        Console.WriteLine($"{taken.Elapsed.TotalSeconds:0.0} s");
    }

    public static void Expect(bool holds, string otherwise)
    {
        if (!holds) throw new InvalidOperationException(otherwise);
    }
}
