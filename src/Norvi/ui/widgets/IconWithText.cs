namespace Norvi.app.ui;

/// <summary>A picture, perhaps with texts above and below it: a slide, or a message that needs more than words.</summary>
public sealed class IconWithText : Component
{
    [Part(Optional = true)] private readonly SceneObject? m_ObjectPanel = null;
    [Part(Optional = true)] private readonly SceneObject? m_ImagePanel = null;
    [Part(Optional = true)] private readonly SceneObject? m_SpacingPanel = null;
    [Part(Optional = true)] private readonly SceneObject? m_TextPanelTop = null;
    [Part(Optional = true)] private readonly SceneObject? m_TextPanelBottom = null;
    [Part(Optional = true)] private readonly SceneObject? m_CheckMark = null;
    [Part(Optional = true)] private readonly Label? textTop = null;
    [Part(Optional = true)] private readonly Label? textBottom = null;
    [Part(Optional = true)] private readonly Image? m_Image = null;

    /// <summary>An empty text leaves its place as it was.</summary>
    public void SetText(string? top, string? bottom)
    {
        Show(m_TextPanelTop, textTop, top);
        Show(m_TextPanelBottom, textBottom, bottom);
    }

    /// <summary>Without a sprite the picture stays as it is.</summary>
    public void SetSprite(Sprite? sprite, bool animate = false)
    {
        if (m_Image is null || sprite is null || m_ImagePanel is null) return;
        if (m_SpacingPanel is not null) m_SpacingPanel.ActiveSelf = true;
        m_ImagePanel.ActiveSelf = m_Image.Object.ActiveSelf = true;
        m_Image.Sprite = sprite;
        if (m_Image.Get<ClipPlayer>() is not { } player) return;
        if (animate) player.Play();
        else player.Stop();
    }

    public void AddObjectToPanel(SceneObject? item)
    {
        if (m_ObjectPanel is null || item is null) return;
        m_ObjectPanel.ActiveSelf = true;
        item.SetParent(m_ObjectPanel);
    }

    /// <summary>A mark that shows stays.</summary>
    public void EnableCheckMark(bool enable)
    {
        if (!enable) return;
        if (m_SpacingPanel is not null) m_SpacingPanel.ActiveSelf = true;
        if (m_CheckMark is not null) m_CheckMark.ActiveSelf = true;
    }

    /// <summary>Counts from the next refresh of the texts.</summary>
    public void SetTextAlignment(DynamicTextAlignment alignment)
    {
        foreach (var label in (Label?[])[textTop, textBottom])
        {
            if (label?.Get<DynamicTextStyleTMP>() is { } style) style.Alignment = alignment;
        }
    }

    private static void Show(SceneObject? panel, Label? label, string? text)
    {
        if (string.IsNullOrEmpty(text) || panel is null || label is null) return;
        panel.ActiveSelf = label.Object.ActiveSelf = true;
        label.Text = text;
    }
}
