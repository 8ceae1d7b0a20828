using System.Numerics;

namespace Norvi.app.ui;

/// <summary>Tells how many pixels an object covers: for work on layouts.</summary>
public sealed class RectSizeInfoLabel : Component
{
    public RectTransform? m_Rect { get; set; }

    protected override void OnUpdate()
    {
        if (Get<Label>() is { } label) label.Text = $"{Length(Vector2.UnitX)} x {Length(Vector2.UnitY)}";
    }

    /// <summary>Along the object's own axis, also when it is turned.</summary>
    private int Length(Vector2 axis) => m_Rect is null ? 0 : (int)MathF.Round(Vector2.TransformNormal(axis * m_Rect.Size, m_Rect.ToWorld).Length());
}
