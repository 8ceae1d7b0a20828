using Norvi.app.activities;
using Norvi.app.activities.browse;
using Norvi.app.activities.settings;
using Norvi.app.events.settings;
using Norvi.app.ui;
using Norvi.Engine;
using Norvi.Tests.Hosting;
using Norvi.util.eventsystem;

namespace Norvi.Tests.Settings;

/// <summary>What a person does on the settings screen.</summary>
internal static class SettingsUse
{
    public static SettingsActivity Screen => (SettingsActivity)ActivityManager.CurrentActivity!;

    public static ActivityPage.ePage ShownPage => Screen.ActivityLayout.CurrentPage;

    /// <summary>The texts of the dialog in one line; empty without one.</summary>
    public static string Dialog => string.Join(" | ", LayoutManager.CoreLayout!.GetModal()?.Object.FindAll<Label>().Select(label => label.Text) ?? []);

    public static void OpenSettings(this TestApp app)
    {
        app.UntilShown<BrowseActivity>();
        app.Settle();
        // Messages and reminders of the home screen.
        ModalManager.ClearAll();
        app.Use("m_SettingsButton");
        app.UntilShown<SettingsActivity>();
    }

    /// <summary>Scrolls to each of the controls in turn, presses it, and waits for what follows.</summary>
    public static void Use(this TestApp app, params string[] names)
    {
        foreach (var name in names)
        {
            app[name].FindUp<ScrollView>()?.Reveal(app[name], atOnce: true);
            app.Click(name);
            app.Settle();
        }
    }

    /// <summary>For what no row of this learner leads to.</summary>
    public static void Use(this TestApp app, SettingsActivityButtonEvent.eButtonID button)
    {
        EventQueue.SendEvent(new SettingsActivityButtonEvent(button));
        app.Settle();
    }

    public static bool CanPress(this TestApp app, string name) => app[name].Get<Selectable>()!.Interactable;
}
