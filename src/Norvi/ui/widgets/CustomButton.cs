namespace Norvi.app.ui;

/// <summary>A button that also tells when the pointer goes down and up.</summary>
public sealed class CustomButton : Button
{
    private Action? mOnPointerDown;
    private Action? mOnPointerUp;

    /// <summary>Whether it is only there to be held, so that the keys pass it by.</summary>
    public bool IsForPointerOnly { get; init; }

    public override bool TakesTab => !IsForPointerOnly;

    public void SetOnPointerDownListener(Action? callback) => mOnPointerDown = callback;

    public void SetOnPointerUpListener(Action? callback) => mOnPointerUp = callback;

    public override void OnPointerDown(PointerEvent e)
    {
        base.OnPointerDown(e);
        mOnPointerDown?.Invoke();
    }

    public override void OnPointerUp(PointerEvent e)
    {
        base.OnPointerUp(e);
        mOnPointerUp?.Invoke();
    }
}
