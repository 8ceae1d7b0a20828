using Norvi.app.activities;
using Norvi.app.events.ui;
using Norvi.util.eventsystem;

namespace Norvi.app.ui.activities;

/// <summary>What the two views of the kiosk share: the language's colour and picture, and a bar that leads nowhere.</summary>
public abstract class TopicKioskGame : ActivityUI<TopicKioskLayout>
{
    protected const CorePanelLayout.ePanel MainPanel = CorePanelLayout.ePanel.ActivityPanel;

    protected static CorePanelLayout CoreLayout => LayoutManager.CoreLayout!;

    protected static void ShowFrame(Language language, string title)
    {
        NorviLanguageImageColorPallette.SetColorForLanguage(language);
        EventQueue.SendEvent(new EnableBackgroundImageEvent(true));
        EventQueue.SendEvent(new EnableBackgroundPatternEvent(false));
        CoreLayout.NavigationBar.CenterTitle = title;
        CoreLayout.NavigationBar.SetToolbarMode(ToolBarPanel.ToolBarMode.TitleOnly);
    }
}
