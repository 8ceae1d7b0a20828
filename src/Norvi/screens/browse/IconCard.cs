using System.Numerics;

namespace Norvi.app.activities.browse;

/// <summary>Arranges an icon as a card in its cell: the picture in its ring, and the name below or, in a wide cell, beside it.</summary>
public sealed class IconCard : Component
{
    private const float Margin = 8;

    /// <summary>Width for each unit of height from which on the name stands beside the picture.</summary>
    private const float WideCell = 1.6f;

    /// <summary>With less room than this beside the picture, a name would stand there in a line for each word.</summary>
    private const float LeastNameWidth = 110;

    /// <summary>The share of the spare height that lies above the ring when the name stands below it.</summary>
    private const float AboveRing = 0.205f;

    private const float BesideRing = 22;
    private const float TextMargin = 12;

    /// <summary>Units that the card rises under the pointer.</summary>
    private const float Rise = 3;
    private const float RiseSeconds = 0.12f;

    private Label name = null!;
    private Ring[] rings = [];
    private Button button = null!;
    private float height;

    [Part] private readonly RectTransform m_Button = null!;
    [Part] private readonly RectTransform m_IconBox = null!;
    [Part] private readonly RectTransform picture = null!;

    /// <summary>Diameter of the ring in grids that have no preset for it. There the name always stands below.</summary>
    public float RingSize { get; set; }

    /// <summary>How much larger the sprite is than what it shows.</summary>
    public float PictureMargin { get; set; } = 1;

    protected override void OnCreate()
    {
        name = m_Button.Object.Find<Label>()!;
        rings = [.. m_IconBox.Object.FindAll<Ring>()];
        button = m_Button.Object.Get<Button>()!;
    }

    protected override void OnEnable() => Arrange();

    protected override void OnRectChanged() => Arrange();

    protected override void OnUpdate()
    {
        var wanted = button.State == ControlState.Over ? Rise : 0;
        if (height == wanted) return;
        var step = Rise * Clock.Delta / RiseSeconds;
        height = height < wanted ? Math.Min(height + step, wanted) : Math.Max(height - step, wanted);
        m_Button.Position = new Vector2(0, height);
    }

    private void Arrange()
    {
        var cell = Rect.Size;
        var card = cell - new Vector2(2 * Margin);
        var ring = RingSize > 0 ? RingSize : Object.Parent?.Get<DynamicGridLayout>()?.GetDynamicValue() ?? 0;
        if (ring <= 0 || card.X <= 0 || card.Y <= ring) return;
        m_Button.Place(new Vector2(.5f), card, new Vector2(0, height));
        ArrangeRing(ring);
        var isBeside = RingSize == 0 && cell.X > WideCell * cell.Y && card.X - ring - 3 * BesideRing >= LeastNameWidth;
        if (isBeside)
        {
            m_IconBox.Place(new Vector2(0, .5f), new Vector2(ring), new Vector2(BesideRing, 0));
            name.Rect.Stretch(left: 2 * BesideRing + ring, right: BesideRing, top: TextMargin, bottom: TextMargin);
        }
        else
        {
            var above = AboveRing * (card.Y - ring);
            m_IconBox.Place(new Vector2(.5f, 1), new Vector2(ring), new Vector2(0, -above));
            name.Rect.Stretch(left: TextMargin, right: TextMargin, top: above + ring + 4, bottom: 4);
        }
        m_IconBox.Pivot = new Vector2(.5f);
        if (name.Get<DynamicTextStyleTMP>() is not { } style) return;
        style.Alignment = isBeside ? DynamicTextAlignment.Justified : DynamicTextAlignment.Centered;
        style.UpdateTextStyle();
    }

    /// <summary>Larger rings are a little thicker.</summary>
    private void ArrangeRing(float size)
    {
        var thickness = Math.Clamp(7 + (size - 104) / 50, 7, 9);
        foreach (var ring in rings) ring.Thickness = thickness;
        var gap = Math.Min(thickness - 3, 5);
        picture.Place(new Vector2(.5f), new Vector2((size - 2 * (thickness + gap)) * PictureMargin));
    }
}
