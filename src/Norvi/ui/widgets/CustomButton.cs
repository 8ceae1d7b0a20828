namespace Norvi.app.ui;

/// <summary>A button that also tells when the pointer goes down and up.</summary>
public sealed class CustomButton : Button
{
    private Action? mOnPointerDown;
    private Action? mOnPointerUp;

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
