namespace Norvi.app.ui;

/// <summary>Everything that a <see cref="ModalPanel"/> can show. Buttons without a text are left out.</summary>
public sealed record ModalDescription
{
    public enum eGraphicStyle
    {
        IconInRing = 0,
        PhotoInRing = 1,
        IconFull = 2,
    }

    public enum eCloseButtonStyle
    {
        Cross = 0,
        Back = 1,
    }

    public Sprite? Sprite { get; set; }
    public eGraphicStyle GraphicStyle { get; set; }

    public string Title { get; set; } = "";

    /// <summary>Unknown for the language of the interface.</summary>
    public Language TitleLanguage { get; set; }

    public string Body { get; set; } = "";
    public Language BodyLanguage { get; set; }

    public string ButtonAText { get; set; } = "";
    public string ButtonBText { get; set; } = "";
    public string ButtonCText { get; set; } = "";
    public string ButtonDText { get; set; } = "";
    public Action? ButtonADelegate { get; set; }
    public Action? ButtonBDelegate { get; set; }
    public Action? ButtonCDelegate { get; set; }
    public Action? ButtonDDelegate { get; set; }

    public string? SmallTextButtonText { get; set; }
    public Action? SmallTextButtonDelegate { get; set; }

    public string CheckBoxText { get; set; } = "";
    public bool CheckBoxState { get; set; }

    /// <summary>Told the new state.</summary>
    public Action<bool>? CheckboxToggle { get; set; }

    /// <summary>Whether the dialog can be left by the button in its corner, or by a press beside it.</summary>
    public bool ShowCloseButton { get; set; }

    public eCloseButtonStyle CloseButtonStyle { get; set; }
    public Action? CloseDelegate { get; set; }
    public Action? OutsideDelegate { get; set; }

    /// <summary>A line above the buttons. Null keeps the one that is there.</summary>
    public string? ButtonTextSmall { get; set; } = "";

    /// <summary>A line below the buttons.</summary>
    public string? ButtonTextSmallBottom { get; set; }
}
