namespace Norvi.app.ui;

/// <summary>The room around a dialog or a panel, where a press closes it. There is nothing to see, so the keys never stop there.</summary>
public sealed class BackdropButton : Button
{
    public override bool TakesTab => false;

    public override bool WantsFocus => false;

    public override CursorShape Cursor => CursorShape.Arrow;
}
