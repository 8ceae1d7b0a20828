/*
 * Shows a language's picture; when none is given, that is logged with the button's text and the
 * picture already there stays.
 */
namespace Norvi.app.activities.browse;

/// <summary>The icon of a language to learn.</summary>
public sealed class BrowserIconLanguage : BrowserIconWithPhoto
{
    public Language AssignedLanguage { get; set; }

    public void SetImageAlpha(float zAlpha) => m_PhotoGraphic.Color = Color.White.WithAlpha(zAlpha);

    public void SetPhoto(Sprite? zSprite)
    {
        if (zSprite is null) Log.Warning($"Browser icon photo was null: {buttonText.Text}");
        else m_PhotoGraphic.Sprite = zSprite;
    }
}
