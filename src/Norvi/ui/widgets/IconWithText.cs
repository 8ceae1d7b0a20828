namespace Norvi.app.ui;

/// <summary>A picture above a text.</summary>
public sealed class IconWithText : Component
{
    [Part] private readonly Image m_Image = null!;

    /// <summary>Without a sprite the picture stays as it is.</summary>
    public void SetSprite(Sprite? sprite)
    {
        if (sprite is not null) m_Image.Sprite = sprite;
    }
}
