/*
 * Keeps one template in the panel and replaces it when UpdateUI finds that the device class calls
 * for another path. The new object goes into m_TargetPanel, or into this object where no target is
 * set.
 */
using static Norvi.app.ui.ResolutionSettings;

namespace Norvi.app.ui;

/// <summary>Fills a panel with the template that was made for the present device class.</summary>
public sealed class AddPrefabToPanel : DynamicUIElement
{
    private SceneObject? shown;
    private string? shownPath;

    public SceneObject? m_TargetPanel { get; set; }

    /// <summary>Paths of the templates, from the smallest device to the largest.</summary>
    public string? Small { get; set; }
    public string? Medium { get; set; }
    public string? LargePortrait { get; set; }
    public string? LargeLandscape { get; set; }
    public string? ExtraLargePortrait { get; set; }
    public string? ExtraLargeLandscape { get; set; }

    protected override void UpdateUI()
    {
        // A class without a path leaves the present content standing. The same path is built again
        // only if its object has died.
        if (PathFor(DeviceClassManager.CurrentMode) is not { } path || (path == shownPath && shown is { Alive: true })) return;
        shownPath = path;
        foreach (var child in Object.Children.ToArray()) child.Destroy();
        // With a separate target, the old template is not among the children destroyed above.
        shown?.Destroy();
        shown = Templates.Create(path, m_TargetPanel ?? Object);
        shown.Rect.Stretch();
    }

    /// <summary>
    /// The names are one step off the classes: Medium_Portrait takes LargePortrait, and
    /// Large_Portrait takes ExtraLargePortrait.
    /// </summary>
    private string? PathFor(DeviceClass mode) => mode switch
    {
        DeviceClass.Unknown or DeviceClass.Handheld_Small => Small,
        DeviceClass.Handheld_Medium or DeviceClass.Small_Portrait or DeviceClass.Small_Landscape => Medium,
        DeviceClass.Medium_Portrait => LargePortrait,
        DeviceClass.Medium_Landscape => LargeLandscape,
        DeviceClass.Large_Portrait => ExtraLargePortrait,
        _ => ExtraLargeLandscape,
    };
}
