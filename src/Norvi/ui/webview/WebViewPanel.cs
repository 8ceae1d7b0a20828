namespace Norvi.app.ui;

/// <summary>
/// Stands for a page that is open in the browser, with one button to go on. It belongs to no screen and lies above the loading
/// overlay, where it takes clicks and keys; only dialogs come before it.
/// </summary>
public sealed class WebViewPanel : Component
{
    private Action? closed;
    private Button continueButton = null!;

    /// <summary>The one that is shown, or null.</summary>
    public static WebViewPanel? Current => LayoutManager.CoreLayout?.WebViewLayer.Find<WebViewPanel>();

    /// <param name="closed">Told by <see cref="Close"/>; not when the panel is only destroyed.</param>
    public static WebViewPanel Open(string title, Action closed)
    {
        var made = Templates.Create(DialogTemplates.StandardPath, LayoutManager.CoreLayout!.WebViewLayer);
        made.Name = nameof(WebViewPanel);
        // The logo of the loading overlay would stick out on both sides of the box.
        var ground = TemplateParts.Filling("ground", [new Panel { TakesPointer = false }, new PaperTint()]);
        ground.SetParent(made);
        ground.SiblingIndex = 0;
        var (panel, dialog) = (made.Add<WebViewPanel>(), made.Get<ModalPanel>()!);
        dialog.SetText(title, null);
        dialog.SetIconFull(ModalManager.GetSpriteFromAtlas(eModalIcon.LanguageGlobe));
        dialog.SetButtonAText(GUIDictionaryKeys.PhraseKey_Continue.Translate());
        dialog.EnableButtons(buttonA: true, buttonB: false, buttonC: false);
        dialog.ButtonA.Clicked += panel.Close;
        (panel.closed, panel.continueButton) = (closed, dialog.ButtonA);
        return panel;
    }

    public void Close()
    {
        if (!Alive) return;
        Object.Destroy();
        closed?.Invoke();
    }

    /// <summary>A screen that is laid out anew beneath the panel would take the keys back.</summary>
    protected override void OnLateUpdate()
    {
        if (LayoutManager.CoreLayout?.GetModal() is null) Focus.Current = continueButton.Object;
    }
}
