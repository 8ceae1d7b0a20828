namespace Norvi.app.ui;

/// <summary>A bar that fills while something is fetched. It goes its way steadily, and never back.</summary>
public sealed class GameDownloadProgress : Component
{
    private const float Step = 0.01f;
    private const float Complete = 0.99f;

    private HelpPanel? m_ParentPanel;
    private float m_DownloadProgressFillTarget;
    private float m_DownloadProgressFillAmount;

    [Part] private readonly SceneObject m_DownloadProgress = null!;
    [Part] private readonly SceneObject m_LoadingTextPanel = null!;
    [Part] private readonly AlphaAnimation m_DownloadIcon = null!;
    [Part] private readonly RectTransform m_ProgressFill = null!;
    [Part] private readonly Label loadingText = null!;

    /// <summary>Who is told when the bar is full.</summary>
    public void SetParent(HelpPanel? zHelpPanel) => m_ParentPanel = zHelpPanel;

    /// <summary>Shows the bar empty, or hides it.</summary>
    /// <param name="zEnabled">Whether it shows.</param>
    /// <param name="zText">Stands before the size.</param>
    /// <param name="zDownloadSize">In megabytes. 0 shows no text.</param>
    public void ShowDownloadProgress(bool zEnabled, string zText, float zDownloadSize)
    {
        m_DownloadProgress.ActiveSelf = zEnabled;
        ResetProgressBar();
        ShowText(zEnabled && zDownloadSize != 0 ? zText + SizeText(zDownloadSize) : "");
    }

    /// <summary>What is no number changes nothing.</summary>
    public void UpdateDownloadProgress(float zProgress, bool zIsDownloading, string zText)
    {
        ShowText(zText);
        m_DownloadIcon.AnimateAlpha(zIsDownloading ? 1 : 0, zIsDownloading ? 0.05f : 0.2f);
        if (!float.IsNaN(zProgress)) m_DownloadProgressFillTarget = Math.Max(m_DownloadProgressFillTarget, Math.Min(zProgress, 1));
    }

    public void ResetProgressBar()
    {
        m_DownloadIcon.SetAlpha(0);
        m_DownloadProgressFillTarget = 0;
        Fill(0);
    }

    public void CancelButtonPressed() => EventQueue.SendEvent(new GameCancelledEvent());

    /// <summary>A size as the learner is told it, in the question before a download and while it runs.</summary>
    internal static double RoundSize(float megabytes) => Math.Round((double)megabytes, 2, MidpointRounding.ToEven);

    /// <summary>The size with its unit, after a space; nothing for no size.</summary>
    internal static string SizeText(float megabytes) => megabytes > 0
        ? string.Create(Languages.GetCultureInfo(GUILang.CurrentLanguage), $" {RoundSize(megabytes):0.00} MB")
        : "";

    protected override void OnCreate() => Fill(m_DownloadProgressFillAmount);

    protected override void OnUpdate()
    {
        if (!m_DownloadProgress.ActiveInHierarchy) return;
        var left = m_DownloadProgressFillTarget - m_DownloadProgressFillAmount;
        if (left != 0) Fill(Math.Abs(left) > Step ? m_DownloadProgressFillAmount + MathF.CopySign(Step, left) : m_DownloadProgressFillTarget);
        if (m_DownloadProgressFillAmount >= Complete) m_ParentPanel?.ProgressBarComplete();
    }

    private void ShowText(string text)
    {
        loadingText.Text = text;
        m_LoadingTextPanel.ActiveSelf = text.Length > 0;
    }

    private void Fill(float amount)
    {
        m_DownloadProgressFillAmount = amount;
        m_ProgressFill.AnchorMax = m_ProgressFill.AnchorMax with { X = amount };
        m_ProgressFill.Object.ActiveSelf = amount > 0;
    }
}
