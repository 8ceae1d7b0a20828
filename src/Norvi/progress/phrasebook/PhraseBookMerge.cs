using static Norvi.app.user.UserPhraseBook;

namespace Norvi.app.user;

/// <summary>Makes one list of two that have both changed since they were the same.</summary>
internal static class PhraseBookMerge
{
    /// <summary>What either side has removed since then is gone, and what either has added is there.</summary>
    /// <param name="mine">The list of this device.</param>
    /// <param name="theirs">That of another one, whose order holds, unless only this one has moved its rows.</param>
    /// <param name="known">What both sides knew. Without it nothing counts as removed.</param>
    public static List<UserPhraseBookEntry> Merge(
        IReadOnlyList<UserPhraseBookEntry> mine, IReadOnlyList<UserPhraseBookEntry> theirs, IReadOnlyList<UserPhraseBookEntry> known)
    {
        var isMovedHere = !HasOrderOf(mine, known) && HasOrderOf(theirs, known);
        var (first, second) = isMovedHere ? (mine, theirs) : (theirs, mine);
        return [.. first.Where(entry => IsKept(entry, second)), .. second.Where(entry => !Has(first, entry) && IsKept(entry, first))];

        bool IsKept(UserPhraseBookEntry entry, IReadOnlyList<UserPhraseBookEntry> other) => Has(other, entry) || !Has(known, entry);
    }

    private static bool Has(IEnumerable<UserPhraseBookEntry> entries, UserPhraseBookEntry wanted) =>
        entries.Any(entry => entry.Is(wanted.TopicCode, wanted.PhraseCode));

    private static bool HasOrderOf(IReadOnlyList<UserPhraseBookEntry> entries, IReadOnlyList<UserPhraseBookEntry> known) =>
        entries.Where(entry => Has(known, entry)).SequenceEqual(known.Where(entry => Has(entries, entry)));
}
