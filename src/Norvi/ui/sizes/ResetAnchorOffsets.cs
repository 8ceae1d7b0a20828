namespace Norvi.app.ui;

/// <summary>Makes its object as large as its parent, wherever it came from.</summary>
public sealed class ResetAnchorOffsets : Component
{
    protected override void OnStart() => Rect.Stretch();
}
