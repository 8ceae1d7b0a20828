namespace Norvi.Engine;

/// <summary>Chooses a number by moving a handle, with the pointer or the arrow keys.</summary>
public class Slider : Track, IKeyTaker
{
    private float minValue;
    private float maxValue = 1;
    private float value;
    private bool wholeNumbers;

    public float MinValue { get => minValue; set => Adjust(ref minValue, value); }
    public float MaxValue { get => maxValue; set => Adjust(ref maxValue, value); }
    public bool WholeNumbers { get => wholeNumbers; set => Adjust(ref wholeNumbers, value); }

    public float Value
    {
        get => value;
        set
        {
            if (Set(value)) Guard.Tell(Changed, handler => handler(this.value), Origin(nameof(Changed)));
        }
    }

    /// <summary>Drawn from the line's beginning to the handle.</summary>
    [Part(Optional = true)]
    public SceneObject? Fill { get; set; }

    /// <summary>Told the new value, whoever changed it.</summary>
    public event Action<float>? Changed;

    /// <summary>Changes the value without telling anybody.</summary>
    public void SetSilently(float newValue) => Set(newValue);

    public virtual bool TakeKey(KeyPressed key)
    {
        var direction = key.Key switch
        {
            Key.Right or Key.Up => 1,
            Key.Left or Key.Down => -1,
            _ => 0,
        };
        if (direction == 0 || !Interactable) return false;
        Value += direction * (wholeNumbers ? 1 : (maxValue - minValue) / 20);
        return true;
    }

    protected override float Place => maxValue > minValue ? (value - minValue) / (maxValue - minValue) : 0;

    protected override void MoveTo(float place) => Value = float.Lerp(minValue, maxValue, place);

    protected override void OnEnable() => Show();

    private bool Set(float wanted)
    {
        if (float.IsNaN(wanted)) return false;
        if (wholeNumbers) wanted = MathF.Round(wanted);
        wanted = Math.Max(minValue, Math.Min(maxValue, wanted));
        if (value == wanted) return false;
        value = wanted;
        Show();
        return true;
    }

    /// <summary>Another range may not hold the value any longer.</summary>
    private void Adjust<T>(ref T field, T newValue)
    {
        field = newValue;
        if (!Alive) return;
        Value = value;
        Show();
    }

    private void Show()
    {
        ShowHandle();
        if (Fill is { Alive: true }) SetAnchors(Fill.Rect, 0, Place);
    }
}
