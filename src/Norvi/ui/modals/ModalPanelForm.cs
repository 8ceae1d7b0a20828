namespace Norvi.app.ui;

/// <summary>A dialog panel in the shape of a form: two buttons, two text buttons, and small print.</summary>
public sealed class ModalPanelForm : Component
{
    private const float m_TargetAspectRatio = 0.65f;
    private const int m_PreferredModalHeight = 580;

    private readonly ModalEntrance entrance = new();

    [Part] private readonly SceneObject m_ModalContainer = null!;
    [Part] private readonly Graphic m_BackgroundOverlay = null!;
    [Part] private readonly SceneObject m_CenterPanel = null!;
    [Part(Optional = true)] private readonly SceneObject? m_Loading = null;
    [Part] private readonly SceneObject m_RingGraphic = null!;
    [Part] private readonly Image m_RingIconGraphic = null!;
    [Part] private readonly Image m_RingPhotoGraphic = null!;
    [Part] private readonly Image m_IconNotInRing = null!;
    [Part] private readonly Label modalTitle = null!;
    [Part] private readonly TextBox m_ModalText = null!;
    [Part] private readonly Label buttonAText = null!;
    [Part] private readonly Label buttonBText = null!;
    [Part] private readonly Label textButtonAText = null!;
    [Part] private readonly Label textButtonBText = null!;
    [Part] private readonly Label smallTextButtonText = null!;
    [Part] private readonly TextBlock m_ButtonsTextSmall = null!;
    [Part] private readonly TextBlock m_ButtonsTextSmallLight = null!;

    [Part] public SceneObject ContentPanel { get; private set; } = null!;
    [Part] public Button CloseButton { get; private set; } = null!;
    [Part] public Button ButtonA { get; private set; } = null!;
    [Part] public Button ButtonB { get; private set; } = null!;
    [Part] public Button TextButtonA { get; private set; } = null!;
    [Part] public Button TextButtonB { get; private set; } = null!;
    [Part] public Button SmallTextButton { get; private set; } = null!;

    public bool IsLoading => m_Loading is { ActiveInHierarchy: true };

    public ButtonThrottleToken ThrottleGroup { get; } = new();

    /// <summary>Makes the form as high as it likes to be, or as the window allows, and gives it its proportions.</summary>
    public void AdjustSize()
    {
        if (m_CenterPanel.Get<LayoutElement>() is not { } size) return;
        size.PreferredHeight = Math.Min(DeviceClassManager.RectHeight, m_PreferredModalHeight);
        size.PreferredWidth = Math.Min(size.PreferredHeight * m_TargetAspectRatio, DeviceClassManager.RectWidth);
    }

    public void ShowLoadingOverlay(bool enabled)
    {
        if (m_Loading is not null) m_Loading.ActiveSelf = enabled;
    }

    public void SetText(string title, string? text)
    {
        modalTitle.Text = title;
        m_ModalText.Object.ActiveSelf = !string.IsNullOrEmpty(text);
        m_ModalText.SetPhraseAndResize(text, GUILang.CurrentLanguage);
    }

    public void SetSmallText(string? text) => Show(m_ButtonsTextSmall, text);

    public void SetSmallTextLight(string? text) => Show(m_ButtonsTextSmallLight, text);

    public void SetIconInRing(Sprite? sprite) => ShowPicture(m_RingIconGraphic, sprite);

    public void SetPhotoInRing(Sprite? sprite) => ShowPicture(m_RingPhotoGraphic, sprite);

    public void SetIconFull(Sprite? sprite) => ShowPicture(m_IconNotInRing, sprite);

    public void SetButtonAText(string text) => buttonAText.Text = text;

    public void SetButtonBText(string text) => buttonBText.Text = text;

    /// <summary>The third button is the first of those without a face.</summary>
    public void SetButtonCText(string text) => textButtonAText.Text = text;

    public void SetTextButtonBText(string text) => textButtonBText.Text = text;

    public void SetSmallTextButtonText(string? text)
    {
        SmallTextButton.Object.ActiveSelf = !string.IsNullOrEmpty(text);
        smallTextButtonText.Text = text ?? "";
    }

    public void EnableButtons(bool buttonA, bool buttonB, bool textButtonA, bool textButtonB)
    {
        ButtonA.Object.ActiveSelf = buttonA;
        ButtonB.Object.ActiveSelf = buttonB;
        TextButtonA.Object.ActiveSelf = textButtonA;
        TextButtonB.Object.ActiveSelf = textButtonB;
    }

    /// <summary>Gives the close button its sound. Whether it shows is the template's choice.</summary>
    public void EnableCloseButton(bool enable)
    {
        if (enable) ModalPanel.SetSound(CloseButton, AudioPlaybackController.ButtonBack);
    }

    public void ClearAllDelegates()
    {
        foreach (var button in (Button[])[CloseButton, ButtonA, ButtonB, TextButtonA, TextButtonB]) button.ClearClicked();
    }

    protected override void OnStart()
    {
        foreach (var button in (Button[])[ButtonA, ButtonB, TextButtonA, TextButtonB]) ModalPanel.SetSound(button, AudioPlaybackController.ButtonTap);
        AdjustSize();
    }

    protected override void OnEnable()
    {
        entrance.Begin(m_ModalContainer, m_BackgroundOverlay);
        Focus.Current = ButtonA.Object;
    }

    protected override void OnUpdate() => entrance.Step();

    protected override void OnDisable() => entrance.Hide();

    private static void Show(TextBlock block, string? text)
    {
        block.Object.ActiveSelf = !string.IsNullOrEmpty(text);
        block.SetText(text);
    }

    private void ShowPicture(Image picture, Sprite? sprite)
    {
        if (sprite is null) return;
        picture.Sprite = sprite;
        m_RingGraphic.ActiveSelf = picture != m_IconNotInRing;
        foreach (var other in (Image[])[m_RingIconGraphic, m_RingPhotoGraphic, m_IconNotInRing]) other.Object.ActiveSelf = other == picture;
    }
}
