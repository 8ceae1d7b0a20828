namespace Norvi.Engine;

internal static class Level
{
    /// <summary>The value within 0 to 1; 0 for one that is no number.</summary>
    public static float Clean(float volume) => volume > 0 ? Math.Min(volume, 1) : 0;
}
