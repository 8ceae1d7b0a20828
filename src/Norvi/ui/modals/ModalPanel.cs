using System.Numerics;

namespace Norvi.app.ui;

/// <summary>
/// The panel of the standard dialog: a picture, title and text, up to four buttons, and what else a screen may want. The page
/// behind it dims, and the box appears when its layout has settled.
/// </summary>
public sealed class ModalPanel : Component, IKeyTaker
{
    private readonly ModalEntrance entrance = new();

    [Part] private readonly Button m_CloseButton = null!;
    [Part] private readonly SceneObject m_AB_ButtonPanel = null!;
    [Part] private readonly Button m_OutsideButton = null!;
    [Part] private readonly SceneObject m_CrossIcon = null!;
    [Part] private readonly SceneObject m_BackArrowIcon = null!;
    [Part] private readonly Button m_ButtonA = null!;
    [Part] private readonly Button m_ButtonB = null!;
    [Part] private readonly Button m_ButtonC = null!;
    [Part] private readonly Button m_ButtonD = null!;
    [Part] private readonly Label buttonAText = null!;
    [Part] private readonly Label buttonBText = null!;
    [Part] private readonly Label buttonCText = null!;
    [Part] private readonly Label buttonDText = null!;
    [Part] private readonly ScrollView texts = null!;
    [Part] private readonly Label modalTitle = null!;
    [Part] private readonly TextBox m_ModalText = null!;
    [Part] private readonly Image m_RingIconGraphic = null!;
    [Part] private readonly Image m_RingPhotoGraphic = null!;
    [Part] private readonly SceneObject m_RingGraphic = null!;
    [Part] private readonly Image m_IconNotInRing = null!;
    [Part] private readonly SceneObject iconPlate = null!;
    [Part] private readonly SceneObject photoPlate = null!;
    [Part] private readonly SceneObject fullPlate = null!;
    [Part] private readonly SceneObject m_Loading = null!;
    [Part] private readonly SceneObject m_ModalContainer = null!;
    [Part] private readonly Graphic m_BackgroundOverlay = null!;
    [Part] private readonly TextBlock m_ButtonsTextSmall = null!;
    [Part] private readonly TextBlock m_ButtonsTextSmallBottom = null!;
    [Part] private readonly Button m_SmallTextButton = null!;
    [Part] private readonly Label smallTextButtonText = null!;
    [Part] private readonly Toggle m_Checkbox = null!;
    [Part] private readonly Label checkboxText = null!;

    private Action<bool>? checkboxListener;

    /// <summary>Where the buttons stand when there are three.</summary>
    public enum eThreeButtonLayout
    {
        /// <summary>C above A and B.</summary>
        ButtonCAbove = 0,

        /// <summary>B below A and C.</summary>
        ButtonBBelow = 1,

        /// <summary>C above B and A.</summary>
        ButtonCAboveFlippedBA = 2,
    }

    /// <summary>For what a dialog shows besides its text.</summary>
    [Part] public SceneObject ContentPanel { get; private set; } = null!;

    public Button CloseButton => m_CloseButton;

    /// <summary>The page around the box.</summary>
    public Button OutsideButton => m_OutsideButton;

    public Button ButtonA => m_ButtonA;
    public Button ButtonB => m_ButtonB;
    public Button ButtonC => m_ButtonC;
    public Button ButtonD => m_ButtonD;
    public Button SmallTextButton => m_SmallTextButton;

    /// <summary>Whether the dialog waits for something.</summary>
    public bool IsLoading => m_Loading.ActiveInHierarchy;

    /// <summary>Lets one press on one of the buttons count.</summary>
    public ButtonThrottleToken ThrottleGroup { get; set; } = new();

    public void SetText(string? title, string? text) => SetText(title, text, GUILang.CurrentLanguage);

    /// <summary>An empty text leaves the old one.</summary>
    public void SetText(string? title, string? text, Language languageOverride)
    {
        Write(modalTitle, title);
        WriteBody(text, languageOverride);
    }

    public void SetIconInRing(Sprite? sprite) => ShowPicture(m_RingIconGraphic, sprite);

    public void SetPhotoInRing(Sprite? sprite) => ShowPicture(m_RingPhotoGraphic, sprite);

    /// <summary>The picture of most dialogs: a symbol on a disc of its own.</summary>
    public void SetIconFull(Sprite? sprite) => ShowPicture(m_IconNotInRing, sprite);

    public void SetButtonAText(string? text) => Write(buttonAText, text);

    public void SetButtonBText(string? text) => Write(buttonBText, text);

    public void SetButtonCText(string? text) => Write(buttonCText, text);

    public void SetButtonDText(string? text) => Write(buttonDText, text);

    public void SetSmallTextButtonText(string? text) => Write(smallTextButtonText, text);

    /// <summary>Says which buttons there are.</summary>
    public void EnableButtons(bool buttonA, bool buttonB, bool buttonC)
    {
        m_AB_ButtonPanel.ActiveSelf = buttonA || buttonB;
        Show(m_ButtonA, buttonA);
        Show(m_ButtonB, buttonB);
        Show(m_ButtonC, buttonC);
        // The first answer stands out.
        if (m_ButtonC.Get<ButtonFace>() is { } face) face.IsMain = !buttonA;
    }

    public void EnableButtons(bool buttonA, bool buttonB, bool buttonC, bool buttonD, bool smallText = false)
    {
        EnableButtons(buttonA, buttonB, buttonC);
        Show(m_ButtonD, buttonD);
        Show(m_SmallTextButton, smallText);
    }

    /// <summary>Whether the dialog can be left by a button in its corner, or by a press beside it.</summary>
    public void EnableCloseButton(bool enable, bool cross, bool back)
    {
        m_BackArrowIcon.ActiveSelf = back;
        m_CrossIcon.ActiveSelf = cross;
        Show(m_CloseButton, enable);
        m_OutsideButton.Interactable = enable;
        if (!enable) return;
        foreach (var button in (Button[])[m_OutsideButton, m_CloseButton]) SetSound(button, AudioPlaybackController.ButtonBack);
    }

    public void EnableCloseButton(bool enable, ModalDescription.eCloseButtonStyle style)
    {
        if (!Enum.IsDefined(style)) return;
        var isBack = style == ModalDescription.eCloseButtonStyle.Back;
        EnableCloseButton(enable, !isBack, isBack);
    }

    public void SetThreeButtonLayout(eThreeButtonLayout layout)
    {
        var row = m_AB_ButtonPanel;
        var column = row.Parent!;
        if (layout == eThreeButtonLayout.ButtonBBelow)
        {
            PutLast(m_ButtonC.Object, row);
            PutLast(m_ButtonB.Object, column);
            return;
        }
        PutLast(m_ButtonC.Object, column);
        PutLast(m_ButtonB.Object, row);
        if (layout == eThreeButtonLayout.ButtonCAboveFlippedBA) PutLast(m_ButtonA.Object, row);
        PutLast(row, column);
    }

    public void ClearAllDelegates()
    {
        Button[] all = [m_CloseButton, m_OutsideButton, m_ButtonA, m_ButtonB, m_ButtonC, m_ButtonD, m_SmallTextButton];
        foreach (var button in all) button.ClearClicked();
    }

    public void ShowLoadingOverlay(bool enabled) => m_Loading.ActiveSelf = enabled;

    /// <summary>Fills the whole panel, and ends when it is laid out.</summary>
    public async Task UpdateWithData(ModalDescription? data)
    {
        if (data is null) return;
        EnableCloseButton(data.ShowCloseButton, data.CloseButtonStyle);
        if (data.CloseDelegate is { } close) m_CloseButton.AddOnClickThrottled(close, ThrottleGroup);
        if (data.OutsideDelegate is { } outside) m_OutsideButton.AddOnClickThrottled(outside, ThrottleGroup);

        EnableButtons(
            Fill(m_ButtonA, buttonAText, data.ButtonAText, data.ButtonADelegate),
            Fill(m_ButtonB, buttonBText, data.ButtonBText, data.ButtonBDelegate),
            Fill(m_ButtonC, buttonCText, data.ButtonCText, data.ButtonCDelegate),
            Fill(m_ButtonD, buttonDText, data.ButtonDText, data.ButtonDDelegate),
            Fill(m_SmallTextButton, smallTextButtonText, data.SmallTextButtonText, data.SmallTextButtonDelegate));
        FillCheckbox(data);

        if (modalTitle.Get<DynamicTextStyleTMP>() is { } style) style.LanguageOverride = data.TitleLanguage;
        Write(modalTitle, data.Title);
        WriteBody(data.Body, data.BodyLanguage);
        switch (data.GraphicStyle)
        {
            case ModalDescription.eGraphicStyle.IconInRing: SetIconInRing(data.Sprite); break;
            case ModalDescription.eGraphicStyle.PhotoInRing: SetPhotoInRing(data.Sprite); break;
            case ModalDescription.eGraphicStyle.IconFull: SetIconFull(data.Sprite); break;
        }
        Fill(m_ButtonsTextSmall, data.ButtonTextSmall, data.ButtonTextSmall != "");
        Fill(m_ButtonsTextSmallBottom, data.ButtonTextSmallBottom, !string.IsNullOrEmpty(data.ButtonTextSmallBottom));

        await Frame.Next;
        await Frame.Next;
        await DynamicUIManager.UpdateUIElements(full: true);
    }

    /// <summary>A long text turns its pages while a button has the focus.</summary>
    public bool TakeKey(KeyPressed key) => texts.TakeKey(key);

    protected override void OnCreate()
    {
        // Not later: who fills the panel may switch it on.
        m_OutsideButton.Interactable = false;
        foreach (var button in (Button[])[m_ButtonA, m_ButtonB, m_ButtonC, m_ButtonD]) SetSound(button, AudioPlaybackController.ButtonTap);
    }

    protected override void OnEnable() => entrance.Begin(m_ModalContainer, m_BackgroundOverlay);

    protected override void OnUpdate()
    {
        // The keys work on the dialog from the moment it is seen, and also after a click that hit none of its controls.
        var hasAppeared = entrance.Step();
        var takesFocus = Focus.Current is { } current
            ? hasAppeared && !current.IsBelow(Object)
            : entrance.ShowsBox && (LayoutManager.CoreLayout?.GetModal() ?? this) == this;
        if (!takesFocus) return;
        var first = ((Button[])[m_ButtonA, m_ButtonC, m_ButtonB, m_ButtonD, m_CloseButton]).FirstOrDefault(button => button.IsActive);
        Focus.Current = first?.Object;
    }

    protected override void OnDisable() => entrance.Hide();

    internal static void SetSound(Button button, string sound) =>
        (button.Get<AudioEventTrigger>() ?? button.Object.Add<AudioEventTrigger>()).SetAudioResource(sound);

    private static void Show(Component part, bool visible) => part.Object.ActiveSelf = visible;

    private static void PutLast(SceneObject item, SceneObject parent)
    {
        item.SetParent(parent);
        item.SiblingIndex = int.MaxValue;
    }

    private static void Write(Label label, string? text)
    {
        label.Text = text ?? "";
        label.Get<DynamicTextStyleTMP>()?.UpdateTextStyle();
    }

    private static void Fill(TextBlock block, string? text, bool visible)
    {
        Show(block, visible);
        if (visible) block.SetText(text);
    }

    /// <summary>A text that only repeats the title is left out.</summary>
    private void WriteBody(string? text, Language language)
    {
        m_ModalText.SetPhraseAndResize(text, language);
        Show(m_ModalText, m_ModalText.AssociatedPhrase is { Length: > 0 } body && body != modalTitle.Text);
    }

    private bool Fill(Button button, Label label, string? text, Action? pressed)
    {
        if (string.IsNullOrEmpty(text)) return false;
        button.ClearClicked();
        button.AddOnClickThrottled(pressed, ThrottleGroup);
        Write(label, text);
        return true;
    }

    private void FillCheckbox(ModalDescription data)
    {
        var visible = !string.IsNullOrEmpty(data.CheckBoxText);
        Show(m_Checkbox, visible);
        if (!visible) return;
        m_Checkbox.Changed -= checkboxListener;
        m_Checkbox.Changed += checkboxListener = data.CheckboxToggle;
        Write(checkboxText, data.CheckBoxText);
        m_Checkbox.IsOn = data.CheckBoxState;
    }

    /// <summary>One of the three pictures shows, with the disc or ring that it lies on.</summary>
    private void ShowPicture(Image picture, Sprite? sprite)
    {
        if (sprite is null) return;
        picture.Sprite = sprite;
        fullPlate.ActiveSelf = picture == m_IconNotInRing;
        iconPlate.ActiveSelf = picture == m_RingIconGraphic;
        photoPlate.ActiveSelf = picture == m_RingPhotoGraphic;
        m_RingGraphic.ActiveSelf = !fullPlate.ActiveSelf;
    }
}
