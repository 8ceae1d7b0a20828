namespace Norvi.app.activities.browse;

/// <summary>What icons of languages and topics have in common: a picture, and marks for what is complete or on the device.</summary>
public abstract class BrowserIconWithPhoto : BrowserIcon
{
    private DownloadState m_DownloadState;

    [Part(Optional = true)] private readonly SceneObject? m_DownloadIcon = null;

    public enum DownloadState
    {
        NotApplicable = 0,
        Downloaded = 1,
        NotDownloaded = 2,
    }

    [Part] protected Image m_PhotoGraphic { get; private set; } = null!;

    /// <param name="zProgress">From 0 to 1.</param>
    /// <param name="zDisplayTick">Whether marks show what has been reached.</param>
    public virtual void SetProgress(float zProgress, bool zDisplayTick)
    {
        mProgress = m_ProgressFillRing.Amount = zProgress;
        Show(m_TickGraphic, zDisplayTick && zProgress >= 1);
    }

    public void SetDownloadState(DownloadState zNewState)
    {
        m_DownloadState = zNewState;
        Show(m_DownloadIcon, m_DownloadState == DownloadState.Downloaded);
    }

    public virtual void ClearPhoto() => m_PhotoGraphic.Sprite = null;

    /// <summary>Makes the icon look like a new one, for the next page that takes it from its pool.</summary>
    public virtual void Neutralise()
    {
        ClearPhoto();
        Button.ClearClicked();
        SetProgress(1, zDisplayTick: false);
        EnableHighlightAnimation(false);
        m_IconBox.Rect.Scale = System.Numerics.Vector2.One;
    }

    protected static void Show(SceneObject? part, bool visible)
    {
        if (part is not null) part.ActiveSelf = visible;
    }
}
