namespace Norvi.app.ui;

/// <summary>Where a text stands across its room. The sides change places for languages that are read from the right.</summary>
public enum DynamicTextAlignment
{
    /// <summary>At the side where reading begins.</summary>
    Justified = 0,
    Centered = 1,

    /// <summary>At the side where a line ends.</summary>
    Opposite = 2,
}

public enum DynamicTextVerticalAlignment
{
    Top = 0,
    Middle = 1,
    Bottom = 2,
}

public enum DynamicTextColorStyle
{
    White = 0,

    /// <summary>In the application's present colour.</summary>
    Tinted = 1,
    Black = 2,
    Unchanged = 3,
}
