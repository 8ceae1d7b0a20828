namespace Norvi.app.ui;

/// <summary>What one standard dialog says and asks. Texts are ready to be shown.</summary>
public sealed class OKCancelModalRequest : IModalConstructor
{
    /// <summary>Counts when there is no <see cref="Icon"/>.</summary>
    public eModalIcon ModalIcon { get; set; }

    public ModalPanel.eThreeButtonLayout ThreeButtonLayout { get; set; }
    public Sprite? Icon { get; set; }
    public string? Title { get; set; }
    public string? Message { get; set; }

    /// <summary>Tags in the texts are shown, not obeyed: for names of files, and what the service says.</summary>
    public bool IsPlainText { get; set; }

    /// <summary>Also the text of the link.</summary>
    public string? ThirdButtonText { get; set; }

    public string? FourthButtonText { get; set; }

    /// <summary>"OK" without one.</summary>
    public string? OKButtonText { get; set; }

    /// <summary>"Cancel" without one.</summary>
    public string? DismissButtonText { get; set; }

    /// <summary>May come from the service, and then may be anything.</summary>
    public string? LinkButtonUrl { get; set; }

    // A button shows only when it has something to call.
    public ModalDismissCallback? OKCallback { get; set; }
    public ModalDismissCallback? CancelCallback { get; set; }
    public ModalDismissCallback? ThirdButtonCallback { get; set; }
    public ModalDismissCallback? FourthButtonCallback { get; set; }

    /// <summary>Whether the third button is a link. A press opens it and leaves the dialog where it is.</summary>
    public bool ShowLinkbutton { get; set; }

    public Modal CreateNewModal() => new OKCancelModal(this);
}
