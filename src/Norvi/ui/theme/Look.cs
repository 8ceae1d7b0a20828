namespace Norvi.app.ui;

/// <summary>What all screens have in common to look at: colours of paper and ink, corners, shadows. Lengths are units.</summary>
public static class Look
{
    /// <summary>A symbol's picture has a margin: this many times its size is the length of its object.</summary>
    public const float SymbolMargin = 8 / 7f;

    /// <summary>Whatever is pressed or typed in.</summary>
    public const float ControlCorners = 14;
    public const float PictureCorners = 16;
    public const float CardCorners = 24;
    public const float PanelCorners = 28;

    /// <summary>The lower corners of a coloured field.</summary>
    public const float FieldCorners = 32;

    /// <summary>Width of a quiet outline; the focus and a selection have <see cref="FocusWidth"/>.</summary>
    public const float OutlineWidth = 2;
    public const float FocusWidth = 3;

    /// <summary>What speaks has a sharp corner.</summary>
    public static readonly Corners SpeechCorners = new(20, 20, 20, 5);

    public static readonly Color Ink = Color.FromHex("#404040");

    /// <summary>Second texts.</summary>
    public static readonly Color Soft = Color.FromHex("#656974");

    /// <summary>Outlines.</summary>
    public static readonly Color Line = Color.FromHex("#E2E5EC");

    /// <summary>Empty rings and bars.</summary>
    public static readonly Color Track = Color.FromHex("#E6E9F0");

    /// <summary>Markers to come.</summary>
    public static readonly Color Off = Color.FromHex("#CFD3DD");

    /// <summary>The fill of a text field.</summary>
    public static readonly Color Input = Color.FromHex("#F6F7FA");

    /// <summary>A white control on paper while the pointer is over it: still lighter than the paper.</summary>
    public static readonly Color PointedAt = ColorUtil.ShiftToWhite(NorviColorPallette.Blue, .96f);

    /// <summary>Behind dialogs.</summary>
    public static readonly Color Dim = Color.FromHex("#161A32").WithAlpha(.75f);

    public static readonly Color ErrorText = Color.FromHex("#C41200");
    public static readonly Color ErrorOutline = Color.FromHex("#D61400");

    /// <summary>The line where a white bar ends.</summary>
    public static readonly Color BarLine = Shade.WithAlpha(.10f);

    public static readonly IReadOnlyList<Shadow> CardShadows = [new(1, 2, Shade.WithAlpha(.06f)), new(6, 20, Shade.WithAlpha(.08f))];

    /// <summary>A panel that lies on a dimmed page.</summary>
    public static readonly IReadOnlyList<Shadow> PanelShadows = [new(24, 64, Color.Black.WithAlpha(.30f))];

    /// <summary>A round button, whose colour also tints its shadow.</summary>
    public static readonly IReadOnlyList<Shadow> ButtonShadows = [new(2, 6, Color.White.Shade(.6f).WithAlpha(.25f))];

    private static Color Shade => Color.FromHex("#263254");
}
