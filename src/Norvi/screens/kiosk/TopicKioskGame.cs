using CancellationToken = Norvi.util.webapi.requests.CancellationToken;

namespace Norvi.app.ui.activities;

/// <summary>What the two views of the kiosk share: the language's colour and picture, and a bar that leads nowhere.</summary>
public abstract class TopicKioskGame : ActivityUI<TopicKioskLayout>
{
    protected const CorePanelLayout.ePanel MainPanel = CorePanelLayout.ePanel.ActivityPanel;

    protected static CorePanelLayout CoreLayout => LayoutManager.CoreLayout!;

    /// <summary>That of the present load, which builds nothing once it is cancelled.</summary>
    protected CancellationToken CancellationToken { get; private set; } = new();

    public void CancelLoad()
    {
        CancellationToken.Cancel();
        CancellationToken = new CancellationToken();
    }

    public override void Remove()
    {
        CancelLoad();
        base.Remove();
    }

    /// <summary>Makes way for the next load.</summary>
    protected void Remove<T>(ref T? page) where T : Component
    {
        CancelLoad();
        page?.Object.Destroy();
        page = null;
    }

    protected static void ShowFrame(Language language, string title)
    {
        NorviLanguageImageColorPallette.SetColorForLanguage(language);
        EventQueue.SendEvent(new EnableBackgroundImageEvent(true));
        EventQueue.SendEvent(new EnableBackgroundPatternEvent(false));
        CoreLayout.NavigationBar.CenterTitle = title;
        CoreLayout.NavigationBar.SetToolbarMode(ToolBarPanel.ToolBarMode.TitleOnly);
    }

    /// <summary>The card would cut the language's picture, so it lies on a field of the language's colour.</summary>
    protected static void AddGround(SceneObject page)
    {
        var field = DialogTemplates.Field([]);
        field.SetParent(page);
        field.SiblingIndex = 0;
    }
}
