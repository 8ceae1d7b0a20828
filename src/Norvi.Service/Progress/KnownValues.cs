/*
 * Checks languages, achievements and activities for the calls that store or look up progress.
 */
namespace Norvi.Service.Progress;

/// <summary>Tells which numbers and names of a call mean something.</summary>
internal static class KnownValues
{
    /// <summary>
    /// Both ends belong to a range: 117 is known, 118 is not.
    /// </summary>
    private static readonly (long First, long Last)[] Achievements = [(1, 14), (101, 117), (201, 227), (301, 306)];

    public static bool IsLanguage(long number) => Languages.GetLanguage(number) != Language.Unknown;

    public static bool IsAchievement(long number) => Achievements.Any(range => number >= range.First && number <= range.Last);

    /// <summary>
    /// Case matters, and null is not an activity.
    /// </summary>
    public static bool IsActivity(string? name) => name is "va" or "pa" or "vpa" or "oo";
}
