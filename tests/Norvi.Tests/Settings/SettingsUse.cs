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

    /// <summary>Lets calls end and pages be built, and waits as long as a person does between two presses.</summary>
    public static void Settle(this TestApp app)
    {
        app.Pass(0.6);
        app.Until(() => !LayoutManager.IsLoading, what: "The end of the loading overlay");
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

    public static InputField Field(this TestApp app, string name) => app[name].Find<InputField>()!;

    /// <summary>Types over what is in the field.</summary>
    public static void Fill(this TestApp app, string name, string text)
    {
        app.Click(app.Field(name).Object);
        app.Field(name).Selection = (0, app.Field(name).Text.Length);
        if (text.Length == 0) app.Press(Key.Backspace);
        else app.Type(text);
    }

    public static bool CanPress(this TestApp app, string name) => app[name].Get<Selectable>()!.Interactable;
}
