namespace Norvi.Engine;

/// <summary>Tells a control that another object has a new size.</summary>
internal sealed class SizeWatch(Action changed) : Component
{
    public static SizeWatch On(SceneObject item, Action changed)
    {
        var watch = new SizeWatch(changed);
        item.Components.Add(watch);
        return watch;
    }

    protected override void OnRectChanged() => changed();
}
