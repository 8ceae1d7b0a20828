namespace Norvi.app.ui;

/// <summary>A picture card. So far it only names its animations.</summary>
public sealed class ImageBox : Component
{
    public const string ANIM_INTRO = "Card_RandomIntro";
}
