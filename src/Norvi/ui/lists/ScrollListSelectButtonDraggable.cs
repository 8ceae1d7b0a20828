using CancellationToken = Norvi.util.webapi.requests.CancellationToken;

namespace Norvi.app.ui;

/// <summary>A phrase with its picture and a submenu. In a list that can be reordered, it moves when it is taken by its pad.</summary>
public sealed class ScrollListSelectButtonDraggable : Component
{
    private readonly List<Button> mSubMenuButtons = [];
    private RowSubMenu subMenu = null!;
    private ReorderableList? heldIn;

    [Part(Optional = true)] private readonly TextBox? m_TextBoxTop = null;
    [Part(Optional = true)] private readonly TextBox? m_TextBoxMiddle = null;
    [Part(Optional = true)] private readonly TextBox? m_TextBoxBottom = null;
    [Part(Optional = true)] private readonly Image? m_Photo = null;
    [Part] private readonly FillAnimation m_FillAnimation = null!;
    [Part] private readonly SceneObject m_DragArea = null!;
    [Part] private readonly CustomButton m_DragPad = null!;
    [Part] private readonly Button m_ButtonA = null!;
    [Part] private readonly Button m_MainButton = null!;
    [Part] private readonly Button m_SubMenuToggle = null!;
    [Part] private readonly SceneObject m_SubMenuButtonsContainer = null!;

    /// <summary>An empty text hides its line.</summary>
    public void SetText(string? top, string? middle, string? bottom, Language topLanguage, Language middleLanguage, Language bottomLanguage)
    {
        m_TextBoxTop.ShowPhrase(top, topLanguage);
        m_TextBoxMiddle.ShowPhrase(middle, middleLanguage);
        m_TextBoxBottom.ShowPhrase(bottom, bottomLanguage);
    }

    /// <summary>Without a picture its place is empty.</summary>
    public void SetPhoto(Sprite? sprite) => m_Photo.ShowSprite(sprite);

    public void SetButtonASprite(Sprite? sprite) => m_ButtonA.ShowSymbol(sprite);

    public void EnableButtonA(bool enable) => m_ButtonA.Object.ActiveSelf = enable;

    /// <summary>Without an action the button is hidden.</summary>
    public void SetButtonAOnClickListener(Action? action) => m_ButtonA.Offer(action);

    public void SetMainButtonOnClickListener(Action? action) => m_MainButton.Listen(action);

    public void EnableDragArea(bool enable)
    {
        m_DragArea.ActiveSelf = m_DragPad.Interactable = enable;
        if (!enable) LetGo();
    }

    public void EnableSubMenu(bool open) => subMenu.Open(open);

    public void AddSubMenuButton(Button button)
    {
        mSubMenuButtons.Add(button);
        button.Object.SetParent(m_SubMenuButtonsContainer);
    }

    /// <summary>Null for a place that has none.</summary>
    public Button? GetSubMenuButton(int index) => mSubMenuButtons.ElementAtOrDefault(index);

    /// <summary>Destroys them.</summary>
    public void RemoveAllSubMenuButtons()
    {
        foreach (var button in mSubMenuButtons) button.Object.Destroy();
        mSubMenuButtons.Clear();
    }

    public void RemoveAllListeners()
    {
        m_DragPad.ClearClicked();
        m_ButtonA.ClearClicked();
        m_MainButton.ClearClicked();
    }

    /// <summary>Fills the row while its phrase is heard. The token ends that early.</summary>
    public CancellationToken StartAnimation(float seconds) => m_FillAnimation.StartAnimation(seconds);

    protected override void OnCreate()
    {
        subMenu = new RowSubMenu(m_SubMenuToggle, m_SubMenuButtonsContainer);
        m_DragPad.SetOnPointerDownListener(TakeHold);
        m_DragPad.SetOnPointerUpListener(LetGo);
    }

    protected override void OnStart()
    {
        if (Object.FindUp<ReorderableList>() is { } list) list.Draggable = false;
    }

    /// <summary>A row that goes while it is held never hears that the pointer was released.</summary>
    protected override void OnDisable() => LetGo();

    private void TakeHold()
    {
        heldIn = Object.FindUp<ReorderableList>();
        Hold(true);
    }

    private void LetGo()
    {
        Hold(false);
        heldIn = null;
    }

    /// <summary>An outline sets the row off from those that it passes over.</summary>
    private void Hold(bool isHeld)
    {
        if (heldIn is null) return;
        heldIn.Draggable = isHeld;
        if (Get<Panel>() is { } ground) (ground.BorderWidth, ground.BorderColor) = (isHeld ? Look.OutlineWidth : 0, ColourSwitcher.CurrentColor.WithAlpha(1));
    }
}
