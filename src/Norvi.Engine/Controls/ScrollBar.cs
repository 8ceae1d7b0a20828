namespace Norvi.Engine;

/// <summary>Shows which part of something long is seen, and moves it. The handle is as long as that part.</summary>
public class ScrollBar : Track
{
    private float value = 1;
    private float size = 1;

    /// <summary>0 at the left or bottom, 1 at the right or top.</summary>
    public float Value
    {
        get => value;
        set
        {
            if (Set(value)) Guard.Tell(Changed, handler => handler(this.value), Origin(nameof(Changed)));
        }
    }

    /// <summary>The part that is seen: 1 when it is all.</summary>
    public float Size
    {
        get => size;
        set
        {
            value = Math.Clamp(value, 0, 1);
            if (size == value) return;
            size = value;
            ShowHandle();
        }
    }

    /// <summary>Told the new value, whoever changed it.</summary>
    public event Action<float>? Changed;

    public override bool TakesTab => false;

    /// <summary>Who scrolls goes on typing where he was.</summary>
    public override bool WantsFocus => false;

    /// <summary>Changes the value without telling anybody.</summary>
    public void SetSilently(float newValue) => Set(newValue);

    protected override float Place => value;

    /// <summary>Never too short to be taken hold of.</summary>
    protected override float HandleShare => Math.Max(size, 0.05f);

    protected override void MoveTo(float place) => Value = place;

    protected override void OnEnable() => ShowHandle();

    private bool Set(float wanted)
    {
        if (float.IsNaN(wanted)) return false;
        wanted = Math.Clamp(wanted, 0, 1);
        if (value == wanted) return false;
        value = wanted;
        ShowHandle();
        return true;
    }
}
