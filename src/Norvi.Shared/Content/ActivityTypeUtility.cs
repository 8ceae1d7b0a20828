using System.Diagnostics;

namespace Norvi.shared.models;

/// <summary>Questions about activity types, and the only way from their text to their value.</summary>
public static class ActivityTypeUtility
{
    public static bool IsUnknown(eActivityType activityType) => activityType == eActivityType.unknown;

    public static bool HasVideoMedia(eActivityType activityType) => activityType == eActivityType.vpa;

    public static eActivityType Parse(string? name)
    {
        if (EnumText.TryParse<eActivityType>(name, out var activityType)) return activityType;
        Trace.TraceWarning("bad value for activity type enum: " + name);
        return eActivityType.unknown;
    }
}
