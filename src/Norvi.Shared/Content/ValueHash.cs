namespace Norvi.shared.models;

/// <summary>The hash of records that are equal when all their values are.</summary>
internal static class ValueHash
{
    private const int OfNull = 110;

    public static int Of(params ReadOnlySpan<object?> values)
    {
        var hash = values[0] is { } first ? unchecked(first.GetHashCode() * 73) : OfNull;
        foreach (var value in values[1..])
            hash = value is null ? OfNull : unchecked(hash * value.GetHashCode());

        return hash;
    }
}
