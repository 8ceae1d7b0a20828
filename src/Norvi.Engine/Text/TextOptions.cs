namespace Norvi.Engine;

/// <summary>What happens to text that is larger than its rectangle.</summary>
public enum TextOverflow
{
    /// <summary>It is drawn beyond the rectangle.</summary>
    Visible,

    /// <summary>Lines that do not fit are left out, and nothing is drawn outside the rectangle.</summary>
    Cut,

    /// <summary>The last line that fits ends with an ellipsis.</summary>
    Ellipsis,
}

/// <summary>The side that lines start from and mixed text is ordered by.</summary>
public enum ReadingDirection
{
    /// <summary>By the first letter of each paragraph.</summary>
    Auto,
    LeftToRight,
    RightToLeft,
}
