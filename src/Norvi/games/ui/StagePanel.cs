namespace Norvi.app.ui;

/// <summary>
/// The panel that a screen shows now. One for another stage or shape of window takes its place without interrupting anything:
/// widgets move from one to the other and are never deactivated, which would end their sound and their animations.
/// </summary>
/// <param name="widgets">The screen's.</param>
public sealed class StagePanel(IGameObjectContext widgets)
{
    private readonly DeviceClassMonitor monitor = new();
    private string? shownPath;

    /// <summary>Null until the first one is shown.</summary>
    public PhrasePracticePanel? Panel { get; private set; }

    /// <summary>Shows a panel of this template in the form that fits the window, unless it is there.</summary>
    /// <param name="path">One of <see cref="PracticeTemplates"/>.</param>
    /// <param name="fill">Gets each new panel, and attaches the widgets to it. What it leaves on the old one is put aside, unseen.</param>
    public void Show(string path, Action<PhrasePracticePanel> fill)
    {
        var isOutdated = monitor.IsModified && !monitor.IsUnknown;
        if ((path == shownPath && Panel is { Alive: true } && !isOutdated) || LayoutManager.CoreLayout is not { } core) return;
        var old = Panel;
        (Panel, shownPath) = (widgets.CreateDeviceClassSpecificPrefab<PhrasePracticePanel>(path), path);
        monitor.UpdateClass();
        core.AttachGameObjectToPanel(CorePanelLayout.ePanel.ActivityPanel, Panel.Object);
        fill(Panel);
        if (old is not { Alive: true }) return;
        SceneObject?[] places = [old.ImageArea, old.ListArea, old.FooterControls, old.FooterTwo, old.FooterThree];
        foreach (var left in places.OfType<SceneObject>().SelectMany(place => place.Children).ToArray()) core.DetachGameObjectFromParent(left);
        core.DetachGameObjectFromParent(old.Object);
        widgets.Destroy(old.Object);
    }

    /// <summary>Puts the widgets into a place of the panel, in this order.</summary>
    public static void Attach(SceneObject? place, params Component[] controls)
    {
        foreach (var control in controls) LayoutManager.CoreLayout?.AttachGameObjectToParent(place, control.Object);
    }
}
