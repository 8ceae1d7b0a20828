namespace Norvi.app.ui;

/// <summary>Gives what its length leaves of a hundred to the flexible room on both sides of a column.</summary>
public sealed class DynamicLayoutPadding : DynamicUIElement
{
    [Part] public LayoutElement? leftPadding { get; set; }
    [Part] public LayoutElement? rightPadding { get; set; }

    protected override void UpdateUI()
    {
        var share = 1 - GetDynamicValue() / 100f;
        if (leftPadding is not null) leftPadding.FlexibleWidth = share;
        if (rightPadding is not null) rightPadding.FlexibleWidth = share;
    }
}
