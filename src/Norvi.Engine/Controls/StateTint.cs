using System.Collections;
using System.Numerics;

namespace Norvi.Engine;

/// <summary>Shows a control's state on its object: by the tint of a graphic, by size while it is pressed, and by a mark for the focus.</summary>
public sealed class StateTint : Component
{
    private Selectable? control;
    private Routine? fading;
    private float raised;

    /// <summary>What is tinted; without it, the first graphic on the object.</summary>
    public Graphic? Target { get; set; }

    /// <summary>Shown while the keys work on the control.</summary>
    [Part(Optional = true)]
    public SceneObject? FocusMark { get; set; }

    public Color Normal { get; set; } = Color.White;
    public Color Focused { get; set; } = Color.White;
    public Color Over { get; set; } = Color.White.Shade(1.1f);
    public Color Pressed { get; set; } = Color.White.Shade(0.85f);
    public Color Disabled { get; set; } = Color.White.WithAlpha(0.4f);

    /// <summary>The object's scale while it is pressed.</summary>
    public float PressedScale { get; set; } = 0.97f;

    /// <summary>Units that the object rises while the pointer is over it. For objects that no group places.</summary>
    public float Raise { get; set; }

    /// <summary>Seconds from one look to another; a press takes two thirds of them.</summary>
    public float FadeTime { get; set; } = 0.12f;

    protected override void OnEnable()
    {
        control = Get<Selectable>();
        if (control is null) return;
        control.StateChanged += Follow;
        ShowFocus();
        Show(ColorOf(control.State), ScaleOf(control.State), RaiseOf(control.State));
    }

    protected override void OnDisable()
    {
        if (control is not null) control.StateChanged -= Follow;
        fading?.Stop();
    }

    private void Follow()
    {
        fading?.Stop();
        ShowFocus();
        if (IsActive) fading = Run(Fade(control!.State));
    }

    private void ShowFocus()
    {
        if (FocusMark is { Alive: true }) FocusMark.ActiveSelf = control!.ShowsFocus;
    }

    private IEnumerator Fade(ControlState state)
    {
        var (fromColor, toColor) = ((Target ?? Get<Graphic>())?.Tint ?? Color.White, ColorOf(state));
        var (fromScale, toScale) = (Rect.Scale.X, ScaleOf(state));
        var (fromRaised, toRaised) = (raised, RaiseOf(state));
        var seconds = state == ControlState.Pressed ? FadeTime * 2 / 3 : FadeTime;
        for (var passed = 0f; passed < seconds; passed += Clock.Delta)
        {
            var share = passed / seconds;
            Show(Color.Lerp(fromColor, toColor, share), float.Lerp(fromScale, toScale, share), float.Lerp(fromRaised, toRaised, share));
            yield return null;
        }
        Show(toColor, toScale, toRaised);
    }

    private void Show(Color color, float scale, float raise)
    {
        if ((Target ?? Get<Graphic>()) is { } graphic) graphic.Tint = color;
        if (PressedScale != 1) Rect.Scale = new Vector2(scale);
        if (raise == raised) return;
        Rect.Position += new Vector2(0, raise - raised);
        raised = raise;
    }

    private Color ColorOf(ControlState state) => state switch
    {
        ControlState.Disabled => Disabled,
        ControlState.Pressed => Pressed,
        ControlState.Over => Over,
        ControlState.Focused => Focused,
        _ => Normal,
    };

    private float RaiseOf(ControlState state) => state == ControlState.Over ? Raise : 0;

    private float ScaleOf(ControlState state) => state == ControlState.Pressed ? PressedScale : 1;
}
