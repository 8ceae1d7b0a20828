namespace Norvi.app.ui;

/// <summary>A dialog panel whose contents reach its edges, with a picture and a text for when there are none.</summary>
public sealed class ModalPanelNoPadding : Component
{
    private const float m_TargetAspectRatio = 0.65f;
    private const int m_PaddingHeight = 100;
    private const int m_ModalMinHeight = 520;

    /// <summary>Had the focus when something came to lie above the panel.</summary>
    private SceneObject? focused;

    [Part] private readonly SceneObject m_CenterPanel = null!;
    [Part] private readonly Graphic m_BackgroundOverlay = null!;
    [Part] private readonly Image m_BackgroundImage = null!;
    [Part] private readonly TextBox m_BackgroundText = null!;
    [Part(Optional = true)] private readonly SceneObject? m_Loading = null;

    [Part] public SceneObject TopSection { get; private set; } = null!;
    [Part] public SceneObject ContentPanel { get; private set; } = null!;
    [Part] public Button CloseButton { get; private set; } = null!;

    /// <summary>How dark the page behind the panel is.</summary>
    public float m_BackgroundAlpha { get; set; } = 0.75f;

    /// <summary>Makes the panel nearly as high as the window, and gives it its proportions.</summary>
    public void FitHeight()
    {
        if (m_CenterPanel.Get<LayoutElement>() is not { } size) return;
        size.PreferredHeight = Math.Max(DeviceClassManager.RectHeight - m_PaddingHeight, m_ModalMinHeight);
        size.PreferredWidth = Math.Min(size.PreferredHeight * m_TargetAspectRatio, DeviceClassManager.RectWidth);
    }

    /// <summary>Without a picture and a text nothing shows behind the contents.</summary>
    public void SetBackground(Sprite? sprite, string? text, Language language)
    {
        SetBackgroundImage(sprite);
        SetBackgroundText(text, language);
        if (sprite is null && string.IsNullOrEmpty(text)) m_BackgroundImage.Object.Parent!.ActiveSelf = false;
    }

    public void SetBackgroundImage(Sprite? sprite)
    {
        if (sprite is null) return;
        Show(m_BackgroundImage);
        (m_BackgroundImage.Sprite, m_BackgroundImage.PreserveAspect) = (sprite, true);
    }

    public void SetBackgroundText(string? text, Language language)
    {
        if (string.IsNullOrEmpty(text)) return;
        Show(m_BackgroundText);
        m_BackgroundText.SetPhraseAndResize(text, language);
    }

    /// <summary>The spinner stands in the upper half of the contents.</summary>
    public void ShowLoadingOverlay(bool enabled)
    {
        if (m_Loading is null) return;
        if (enabled && m_Loading.Find<Ring>(inactiveToo: true) is { } spinner)
            spinner.Rect.Position = spinner.Rect.Position with { Y = ContentPanel.Rect.Height / 4 };
        m_Loading.ActiveSelf = enabled;
    }

    protected override void OnStart() => m_BackgroundOverlay.Tint = m_BackgroundOverlay.Tint.WithAlpha(m_BackgroundAlpha);

    /// <summary>What lies above it holds the pointer off by itself, but not the keys.</summary>
    protected override void OnUpdate()
    {
        if (Get<CanvasGroup>() is not { } group) return;
        var isOnTop = Object.Parent?.Children[^1] == Object && LayoutManager.CoreLayout?.GetModal() is null;
        if (isOnTop == group.TakesInput) return;
        var hasFocus = Focus.Current?.IsBelow(Object) == true;
        group.TakesInput = isOnTop;
        if (isOnTop) Focus.Current = focused;
        else if (hasFocus) (focused, Focus.Current) = (Focus.Current, null);
    }

    private static void Show(Component part) => part.Object.Parent!.ActiveSelf = part.Object.ActiveSelf = true;
}
