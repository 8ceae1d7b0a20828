using System.Collections;

namespace Norvi.app.ui;

/// <summary>Shows how far a download has come. It asks its owner, who also takes it down.</summary>
public sealed class DownloadModal : Modal
{
    private static readonly TimeSpan Pause = TimeSpan.FromSeconds(0.1);

    private readonly UpdateDownloadModalProgressCallback? m_UpdateProgressCallback;
    private readonly DownloadModalUI m_UI;
    private int m_DownloadItems;
    private int m_Progress;

    public DownloadModal(DownloadModalRequest request)
    {
        (m_UpdateProgressCallback, m_DownloadItems) = (request.DownloadProgressCallback, request.DownloadItems);
        ModalUI = m_UI = new DownloadModalUI(request, CheckProgress);
        try
        {
            m_UI.LoadAllPrefabs();
            m_UI.LayoutPrefabs();
        }
        catch
        {
            m_UI.Remove();
            throw;
        }
    }

    /// <param name="progress">Items that are done.</param>
    /// <param name="totalItems">Items in all.</param>
    /// <param name="downloadSize">Megabytes in all.</param>
    /// <param name="currentTopicProgress">How far the present item is, from 0 to 1.</param>
    public void SetProgress(int progress, int totalItems, float downloadSize, float currentTopicProgress)
    {
        (m_Progress, m_DownloadItems) = (progress, totalItems);
        m_UI.UpdateProgress(progress, totalItems, downloadSize, currentTopicProgress);
    }

    /// <summary>What is being fetched now.</summary>
    public void SetCurrentItem(Sprite? icon, string name, Language languageOverride) => m_UI.UpdateItem(icon, name, languageOverride);

    public override void Remove() => m_UI.Remove();

    private IEnumerator CheckProgress()
    {
        do
        {
            Guard.Run(() => m_UpdateProgressCallback?.Invoke(this), "the progress of a download");
            yield return Task.Delay(Pause, Clock.Provider);
        }
        while (m_Progress < m_DownloadItems);
        m_UI.Finished();
    }
}
