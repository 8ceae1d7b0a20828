namespace Norvi.app.activities.browse;

/// <summary>The icon of a topic.</summary>
public class BrowserIconTopic : BrowserIconWithPhoto
{
    private const float PassedFrom = 0.7f;

    [Part] private readonly Image m_IconGraphic = null!;

    /// <summary>Marks a topic that is passed but not complete.</summary>
    [Part(Optional = true)] protected SceneObject? m_OutlineTickGraphic { get; private set; }

    public override void SetProgress(float zProgress, bool zDisplayTick)
    {
        base.SetProgress(zProgress, zDisplayTick);
        Show(m_OutlineTickGraphic, zDisplayTick && zProgress is >= PassedFrom and < 1);
    }

    /// <summary>For topics that are a test of others.</summary>
    public void SetIcon(Sprite? zSprite) => ShowPicture(m_IconGraphic, zSprite);

    public void SetPhoto(Sprite? zSprite) => ShowPicture(m_PhotoGraphic, zSprite);

    public override void ClearPhoto() => m_PhotoGraphic.Sprite = m_IconGraphic.Sprite = null;

    private void ShowPicture(Image shown, Sprite? sprite)
    {
        shown.Sprite = sprite;
        m_PhotoGraphic.Object.ActiveSelf = shown == m_PhotoGraphic;
        m_IconGraphic.Object.ActiveSelf = shown == m_IconGraphic;
    }
}
