namespace Norvi.Engine;

/// <summary>The one source of chance. A test that seeds it sees the same game every time.</summary>
public static class Dice
{
    private static readonly PerRun<DiceState> State = new();

    public static void Seed(int seed) => State.Value.Seed(seed);

    /// <summary>A whole number from 0 up to, but not including, <paramref name="limit"/>.</summary>
    public static int Next(int limit) => State.Value.Use(random => random.Next(limit));

    /// <summary>A whole number from <paramref name="from"/> up to, but not including, <paramref name="limit"/>.</summary>
    public static int Next(int from, int limit) => State.Value.Use(random => random.Next(from, limit));

    /// <summary>A fraction from 0 up to, but not including, 1.</summary>
    public static double Fraction() => State.Value.Use(random => random.NextDouble());

    /// <summary>A number between the two.</summary>
    public static float Between(float from, float to) => from + (to - from) * (float)Fraction();

    /// <summary>Puts the items into a random order, each order equally likely.</summary>
    public static void Shuffle<T>(IList<T> items)
    {
        for (var last = items.Count - 1; last > 0; last--)
        {
            var other = Next(last + 1);
            (items[last], items[other]) = (items[other], items[last]);
        }
    }

    private sealed class DiceState
    {
        private readonly Lock gate = new();
        private Random random = new();

        public void Seed(int seed)
        {
            lock (gate) random = new Random(seed);
        }

        public T Use<T>(Func<Random, T> draw)
        {
            lock (gate) return draw(random);
        }
    }
}
