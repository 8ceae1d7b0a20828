namespace Norvi.app.ui;

/// <summary>For what opens above a page: when it goes, whoever works with the keys goes on from where they were before.</summary>
public sealed class FocusReturn : Component
{
    private SceneObject? opener;

    protected override void OnEnable() => opener = Focus.Current;

    protected override void OnDisable()
    {
        var isFree = Focus.Current is not { } current || current.IsBelow(Object);
        if (isFree && Focus.KeysInUse && opener is { ActiveInHierarchy: true }) Focus.Current = opener;
        opener = null;
    }
}
