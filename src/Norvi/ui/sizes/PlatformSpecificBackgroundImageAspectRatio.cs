namespace Norvi.app.ui;

/// <summary>Gives a background picture the proportions that it is drawn in.</summary>
public sealed class PlatformSpecificBackgroundImageAspectRatio : Component
{
    protected override void OnStart()
    {
        if (Get<AspectFitter>() is { } fitter) fitter.Ratio = 4 / 3f;
    }
}
