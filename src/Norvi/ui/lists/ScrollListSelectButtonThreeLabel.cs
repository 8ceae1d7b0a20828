/*
 * Fills one list row from the values its owner hands in: texts, picture, listeners and submenu
 * buttons. OnCreate ties the submenu's toggle to its container through a RowSubMenu, which starts
 * closed and then answers the toggle by itself. The two buttons on the left appear only as a pair,
 * while the one on the right follows its own action. RemoveAllListeners and
 * RemoveAllSubMenuButtons empty the row, so that it can be filled again.
 */
namespace Norvi.app.ui;

/// <summary>A row of three texts in one language, with a picture, two buttons before it, one after it, and a submenu.</summary>
public sealed class ScrollListSelectButtonThreeLabel : Component
{
    [Part(Optional = true)] private readonly TextBox? mTextBoxTop = null;
    [Part(Optional = true)] private readonly TextBox? mTextBoxMiddle = null;
    [Part(Optional = true)] private readonly TextBox? mTextBoxBottom = null;
    [Part(Optional = true)] private readonly Image? mPhoto = null;
    [Part(Optional = true)] private readonly SceneObject? mLeftButtons = null;
    [Part(Optional = true)] private readonly Button? mButtonA = null;
    [Part(Optional = true)] private readonly Button? mButtonB = null;
    [Part(Optional = true)] private readonly Button? mButtonC = null;
    [Part(Optional = true)] private readonly Button? mMainButton = null;
    [Part] private readonly Button mSubMenuToggle = null!;
    [Part] private readonly SceneObject mSubMenu = null!;

    /// <summary>An empty text hides its line.</summary>
    public void SetText(string? top, string? middle, string? bottom, Language language)
    {
        mTextBoxTop.ShowPhrase(top, language);
        mTextBoxMiddle.ShowPhrase(middle, language);
        mTextBoxBottom.ShowPhrase(bottom, language);
    }

    public void SetPhoto(Sprite? sprite) => mPhoto.ShowSprite(sprite);

    public void SetButtonCSprite(Sprite? sprite) => mButtonC.ShowSymbol(sprite);

    public void EnableLeftButtons(bool enable) => mLeftButtons.Show(enable);

    public void EnableButtonC(bool enable) => mButtonC?.Object.Show(enable);

    /// <summary>The two are shown together or not at all.</summary>
    public void SetLeftButtonsOnClickListener(Action? actionA, Action? actionB)
    {
        var hasBoth = actionA is not null && actionB is not null;
        EnableLeftButtons(hasBoth);
        if (!hasBoth) return;
        mButtonA.Listen(actionA);
        mButtonB.Listen(actionB);
    }

    public void SetMainButtonOnClickListener(Action? action) => mMainButton.Listen(action);

    /// <summary>Without an action the button is hidden.</summary>
    public void SetButtonCOnClickListener(Action? action) => mButtonC.Offer(action);

    /// <summary>
    /// The submenu's toggle is left out, because its listener is set once in OnCreate and would not
    /// come back with the next filling.
    /// </summary>
    public void RemoveAllListeners()
    {
        foreach (var button in (Button?[])[mButtonA, mButtonB, mButtonC, mMainButton]) button?.ClearClicked();
    }

    /// <summary>
    /// No list is kept; the children of the container are the only record. A button added while the
    /// submenu is closed stays out of sight until the toggle opens it.
    /// </summary>
    public void AddSubMenuButton(IconButton button) => button.Object.SetParent(mSubMenu);

    /// <summary>They live on unseen.</summary>
    public void RemoveAllSubMenuButtons() => GameObjectUtils.DetachChildren(mSubMenu);

    /// <summary>
    /// The field-less RowSubMenu lives on through the listener that it adds to the toggle.
    /// </summary>
    protected override void OnCreate() => _ = new RowSubMenu(mSubMenuToggle, mSubMenu);
}
