namespace Norvi.app.ui;

/// <summary>Asks the owner of a download for its latest figures. The answer is a call of the dialog's setters.</summary>
public delegate void UpdateDownloadModalProgressCallback(DownloadModal modal);

/// <summary>What the download dialog begins with.</summary>
public sealed class DownloadModalRequest : IModalConstructor
{
    public string Title { get; set; } = "";
    public string Message { get; set; } = "";
    public ModalDismissCallback? CancelCallback { get; set; }
    public UpdateDownloadModalProgressCallback? DownloadProgressCallback { get; set; }
    public bool ShowLinkbutton { get; set; }
    public int DownloadItems { get; set; }

    public Modal CreateNewModal() => new DownloadModal(this);
}
