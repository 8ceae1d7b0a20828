/*
 * Holds nine fixed regions and a list of the objects put into them. AttachGameObjectToPanel turns
 * an ePanel value into a region by position, makes the child a child of that region and notes it
 * in the list. RemoveAndDestroyInstalledPanels later walks that list, so it reaches only what came
 * in through the attach method, and the regions themselves stay for the next use.
 */
namespace Norvi.app.ui;

/// <summary>A layout of nine regions. It remembers what was attached to them, and destroys all of that at once.</summary>
public sealed class BasePanelLayout : Component
{
    private readonly List<SceneObject> mInstalledPanels = [];

    [Part] private readonly SceneObject m_TopBar = null!;
    [Part] private readonly SceneObject m_BottomBar = null!;
    [Part] private readonly SceneObject m_LeftBar = null!;
    [Part] private readonly SceneObject m_RightBar = null!;
    [Part] private readonly SceneObject m_MainPanel = null!;
    [Part] private readonly SceneObject m_CenterPanel = null!;
    [Part] private readonly SceneObject m_SplitPanel1 = null!;
    [Part] private readonly SceneObject m_SplitPanel2 = null!;
    [Part] private readonly SceneObject m_Overlay = null!;

    public enum ePanel
    {
        TopBar = 0,
        BottomBar = 1,
        LeftBar = 2,
        RightBar = 3,
        MainPanel = 4,
        CenterPanel = 5,
        SplitPanel1 = 6,
        SplitPanel2 = 7,
        Overlay = 8,
    }

    public void AttachGameObjectToPanel(ePanel panel, SceneObject child)
    {
        // The order here is the numbering of ePanel: SplitPanel2 is 7 and picks the eighth entry.
        // A new or moved enum value needs the same change here, or children land in another
        // region.
        SceneObject[] regions = [m_TopBar, m_BottomBar, m_LeftBar, m_RightBar, m_MainPanel, m_CenterPanel, m_SplitPanel1, m_SplitPanel2, m_Overlay];
        // A number outside 0 to 8, such as (ePanel)9 or a negative one, gives null instead of an
        // exception. The child then keeps its parent and is not noted for destruction.
        if (regions.ElementAtOrDefault((int)panel) is not { } region)
        {
            Log.Error("Requesting attachment to non-existant panel in BasePanelLayout");
            return;
        }
        child.SetParent(region);
        mInstalledPanels.Add(child);
    }

    public void RemoveAndDestroyInstalledPanels()
    {
        foreach (var panel in mInstalledPanels) panel.Destroy();
        // Emptied so that a second call does not destroy the same objects again.
        mInstalledPanels.Clear();
    }
}
