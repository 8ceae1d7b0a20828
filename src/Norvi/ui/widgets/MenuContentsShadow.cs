/*
 * Resizes its own rectangle on each update from the height that MenuContentsHeight measures,
 * searching below the target panel until one is found and keeping it from then on.
 */
using System.Numerics;

namespace Norvi.app.ui;

/// <summary>Frames a menu with its shadow, however many entries it has.</summary>
public sealed class MenuContentsShadow : Component
{
    private MenuContentsHeight? contents;

    public SceneObject? m_TargetMenuPanel { get; set; }

    protected override void OnUpdate()
    {
        contents ??= m_TargetMenuPanel?.Find<MenuContentsHeight>();
        if (contents is null) return;
        float spacing = DynamicLayoutIntData.GetValue(DynamicLayoutIntData.Preset.Button_Layout_Spacing).GetValue();
        Rect.Position = new Vector2(0, 2 * spacing);
        // With spacing 10 and contents 200 high, the size delta is 40 by 260.
        Rect.SizeDelta = new Vector2(4 * spacing, 6 * spacing + contents.m_ContentsHeight);
    }
}
