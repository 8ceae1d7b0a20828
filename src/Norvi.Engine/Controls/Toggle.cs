namespace Norvi.Engine;

/// <summary>Is on or off and changes with every click. Below a <see cref="ToggleGroup"/>, one at most is on.</summary>
public class Toggle : Selectable, IPointerClick, ISubmit
{
    private bool isOn;

    public bool IsOn
    {
        get => isOn;
        set
        {
            if (!Set(value)) return;
            Guard.Tell(Changed, handler => handler(value), Origin(nameof(Changed)));
        }
    }

    /// <summary>Shown while the toggle is on.</summary>
    [Part(Optional = true)]
    public Graphic? Mark { get; set; }

    /// <summary>Told the new state, whoever changed it.</summary>
    public event Action<bool>? Changed;

    /// <summary>Changes the state without telling anybody.</summary>
    public void SetSilently(bool on) => Set(on);

    public void OnPointerClick(PointerEvent e)
    {
        if (e.Button == PointerButton.Primary) OnSubmit();
    }

    public void OnSubmit()
    {
        if (!Interactable || (isOn && FindGroup() is { AllowNone: false })) return;
        IsOn = !isOn;
    }

    protected override void OnEnable() => ShowMark();

    internal ToggleGroup? FindGroup() => Alive ? Object.FindUp<ToggleGroup>() : null;

    private bool Set(bool on)
    {
        if (isOn == on) return false;
        isOn = on;
        ShowMark();
        if (on) FindGroup()?.TurnOffOthers(this);
        return true;
    }

    private void ShowMark()
    {
        if (Mark is not null) Mark.Enabled = isOn;
    }
}

/// <summary>Turns the other toggles below its object off when one is turned on.</summary>
public sealed class ToggleGroup : Component
{
    /// <summary>Whether a click may turn the last one off.</summary>
    public bool AllowNone { get; set; }

    internal void TurnOffOthers(Toggle chosen)
    {
        foreach (var toggle in Object.FindAll<Toggle>(inactiveToo: true))
        {
            if (toggle != chosen && toggle.FindGroup() == this) toggle.IsOn = false;
        }
    }
}
