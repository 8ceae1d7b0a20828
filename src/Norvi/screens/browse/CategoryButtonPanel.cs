namespace Norvi.app.activities.browse;

/// <summary>Holds the buttons that choose a category.</summary>
public sealed class CategoryButtonPanel : Component
{
    [Part] public SceneObject ButtonsParent { get; private set; } = null!;

    /// <summary>For its buttons to call.</summary>
    public static void OnPress() => AudioManager.PlayInterfaceSound(AudioPlaybackController.ButtonTap);
}
