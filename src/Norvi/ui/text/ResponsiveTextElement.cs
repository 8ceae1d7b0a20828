using Preset = Norvi.app.ui.DynamicLayoutIntData.Preset;

namespace Norvi.app.ui;

/// <summary>Makes room for a text that lies in the object: as much as the text takes, with a margin.</summary>
public sealed class ResponsiveTextElement : LayoutBehaviour, ILayoutElement, ILayoutController
{
    private const int LengthsOfMargin = 3;

    private Label? label;
    private string? sizeString;
    private float minLineHeight;
    private bool adaptHeight = true;
    private bool adaptWidth;

    /// <summary>The text; without one, the first label below the object.</summary>
    public Label? textElement { get => label ??= Object.Find<Label>(inactiveToo: true); set => Set(ref label, value); }

    /// <summary>The margin is three of these lengths, times the factor.</summary>
    public Preset mTextPaddingPreset { get; set; }

    public float mTextPaddingFactor { get; set; } = 1;

    public float m_MinLineHeight { get => minLineHeight; set => Set(ref minLineHeight, value); }
    public bool m_AdaptHeight { get => adaptHeight; set => Set(ref adaptHeight, value); }
    public bool m_AdaptWidth { get => adaptWidth; set => Set(ref adaptWidth, value); }

    /// <summary>Above what the object's layout element says.</summary>
    public int LayoutPriority => 2;

    private float Margin =>
        mTextPaddingPreset == Preset.None ? 0 : mTextPaddingFactor * DynamicLayoutIntData.GetValue(mTextPaddingPreset).GetValue() * LengthsOfMargin;

    public LayoutLengths Measure(int axis)
    {
        var adapts = axis == 0 ? adaptWidth : adaptHeight;
        if (!adapts || textElement is not { Alive: true, Enabled: true } text) return new LayoutLengths(-1, -1, -1);
        var length = axis == 0 ? text.Measure().X : Math.Max(minLineHeight, HeightOf(text));
        return new LayoutLengths(-1, Margin + length, -1);
    }

    /// <summary>The text places itself. Being asked here is what has the room measured again when the text changes.</summary>
    public void Arrange(int axis) { }

    /// <summary>Measures again, after something changed that the layout does not know of.</summary>
    public void Readjust() => Layout.MarkDirty(Object);

    /// <summary>Makes room for another text than the one that shows, until <see cref="GetHeightFromText"/>.</summary>
    public void GetHeightFromString(string? text)
    {
        if (text is null) Log.Warning("One of the strings was null");
        else Set(ref sizeString, text);
    }

    /// <summary>Makes room for the text that shows.</summary>
    public void GetHeightFromText() => Set(ref sizeString, null);

    /// <summary>Leaves the height to the object's layout element.</summary>
    public void UseMinimumHeight() => m_AdaptHeight = false;

    private float HeightOf(Label text)
    {
        if (sizeString is null) return text.Measure(text.Rect.Width).Y;
        var like = new Label { Text = sizeString, Wrap = text.Wrap };
        (like.Face, like.Size, like.Weight, like.LineHeight) = (text.Face, text.Size, text.Weight, text.LineHeight);
        return like.Measure(text.Rect.Width).Y;
    }
}
