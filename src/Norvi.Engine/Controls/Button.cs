namespace Norvi.Engine;

/// <summary>Can be clicked, by the pointer or with Return or Space while it has the focus.</summary>
public class Button : Selectable, IPointerClick, ISubmit
{
    public event Action? Clicked;

    /// <summary>Forgets everybody who listens to <see cref="Clicked"/>: for rows that serve another entry now.</summary>
    public void ClearClicked() => Clicked = null;

    public virtual void OnPointerClick(PointerEvent e)
    {
        if (e.Button == PointerButton.Primary) Click();
    }

    public void OnSubmit() => Click();

    private void Click()
    {
        if (Interactable) Guard.Tell(Clicked, handler => handler(), Origin(nameof(Clicked)));
    }
}
