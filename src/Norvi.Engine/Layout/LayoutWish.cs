namespace Norvi.Engine;

/// <summary>What an object wants along one axis, gathered from its components.</summary>
internal static class LayoutWish
{
    public static LayoutLengths Of(SceneObject item, int axis)
    {
        Strongest min = new(), preferred = new(), flexible = new();
        for (var index = 0; index < item.Components.Count; index++)
        {
            var component = item.Components[index];
            if (component is not ILayoutElement element || !component.IsActive) continue;
            var lengths = element.Measure(axis);
            var priority = element.LayoutPriority;
            min.Consider(lengths.Min, priority);
            preferred.Consider(lengths.Preferred, priority);
            flexible.Consider(lengths.Flexible, priority);
        }
        return new LayoutLengths(min.Value, Math.Max(min.Value, preferred.Value), flexible.Value);
    }

    /// <summary>The length that the object has of its own accord, where no group sets it: its fitter's, or the one it has.</summary>
    public static float OwnLength(SceneObject item, int axis)
    {
        for (var index = 0; index < item.Components.Count; index++)
        {
            if (item.Components[index] is LayoutFitter { IsActive: true } fitter && fitter.LengthFor(axis) is { } length) return length;
        }
        return axis == 0 ? item.Rect.Width : item.Rect.Height;
    }

    /// <summary>Whether a layout group takes no notice of the object.</summary>
    public static bool IsIgnored(SceneObject item)
    {
        for (var index = 0; index < item.Components.Count; index++)
        {
            if (item.Components[index] is LayoutElement { Ignore: true, IsActive: true }) return true;
        }
        return false;
    }

    private struct Strongest()
    {
        private int priority = int.MinValue;

        public float Value { get; private set; }

        public void Consider(float value, int itsPriority)
        {
            // Negative lengths are not given, and impossible ones must not spread to the neighbours.
            if (!(value >= 0) || float.IsInfinity(value) || itsPriority < priority) return;
            Value = itsPriority > priority ? value : Math.Max(Value, value);
            priority = itsPriority;
        }
    }
}
