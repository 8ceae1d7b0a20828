namespace Norvi.app.ui;

/// <summary>
/// Keeps the pointer from what lies beneath it for a moment after it has appeared, and Return and space from its parent, so that
/// the second half of a double press does not answer what the first half has opened.
/// </summary>
public sealed class PressGuard : Component, IPointerDown, IPointerClick
{
    private const double Seconds = 0.5;

    private double end;

    /// <summary>As large as its parent, and above the children that come before it.</summary>
    public static SceneObject Create() => TemplateParts.Filling("pressGuard", [new HitArea(), new PressGuard()]);

    // Taken here, a press does not reach a button that the guard is part of.
    public void OnPointerDown(PointerEvent e) { }

    public void OnPointerClick(PointerEvent e) { }

    protected override void OnCreate() => Object.Parent!.Components.Add(new KeyGuard(this));

    protected override void OnEnable() => (end, Get<HitArea>()!.TakesPointer) = (Clock.Now + Seconds, true);

    protected override void OnUpdate() => Get<HitArea>()!.TakesPointer = Clock.Now < end;

    /// <summary>Keys go to the focus and to what lies around it, which the guard itself does not.</summary>
    private sealed class KeyGuard(PressGuard guard) : Component, IKeyTaker
    {
        public bool TakeKey(KeyPressed key) => key.Key is Key.Return or Key.Space && Clock.Now < guard.end;
    }
}
