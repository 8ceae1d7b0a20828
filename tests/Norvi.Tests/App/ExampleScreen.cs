/*
 * A small but complete screen that counts the presses of its button. A press queues a CountEvent,
 * the activity's handler raises the count in the layout and asks for a refresh, and LayoutPrefabs
 * writes the new number. The count lives in the layout and not in the widgets, so it outlasts
 * their rebuilding.
 */
using Norvi.app.activities;
using Norvi.app.activities.browse;
using Norvi.app.events.ui;
using Norvi.app.ui;
using Norvi.app.ui.localization;
using Norvi.shared.models;
using Norvi.util.eventsystem;
using Norvi.util.tasks;

namespace Norvi.Tests.Application;

public sealed class CounterLayout : IActivityLayout
{
    public int Count { get; set; }

    public void Initialise(ActivityPage.ePage page) { }
}

public sealed class CountEvent : QueuedEvent;

public sealed class CounterActivity : Activity<CounterLayout, CounterUI>
{
    /// <summary>
    /// The UI and the layout are set before the base class is called. A layout that is handed in
    /// keeps its count; null starts a new one at 0.
    /// </summary>
    public override Task Initialise(CounterLayout? layout)
    {
        (ActivityUI, ActivityLayout) = (new CounterUI(), layout ?? new CounterLayout());
        return base.Initialise(ActivityLayout);
    }

    public override void GoBack() => ActivityManager.SwitchToActivity<BrowseActivity, BrowseLayout>(null, null).RunWithoutAwait();

    protected override void RenewEventRegistry(IEventRegister eventRegister) => eventRegister.RegisterEventHandler<CountEvent>(Count);

    private void Count(CountEvent pressed)
    {
        ActivityLayout.Count++;
        // The widgets can stay as they are, since only the number has changed.
        RefreshComponentsAsync(fullLoad: false).RunWithoutAwait();
    }
}

public sealed class CounterUI : ActivityUI<CounterLayout>
{
    /// <summary>
    /// These are null until LoadAllPrefabs has run, so it must come before LayoutPrefabs.
    /// </summary>
    private MenuPage page = null!;
    private TextBlock number = null!;
    private StandardMenuButton button = null!;

    public override Task LoadAllPrefabs(IActivityUIContext<CounterLayout> context)
    {
        // The widgets of an earlier full refresh still stand.
        Remove();
        page = new MenuPage(context.GameObjectContext);
        number = page.Text("number", "");
        button = page.Button("countButton", GUIDictionaryKeys.PhraseKey_Continue.Translate(), null, () => EventQueue.SendEvent(new CountEvent()));
        return Task.CompletedTask;
    }

    public override Task LayoutPrefabs(IActivityUIContext<CounterLayout> context)
    {
        // Title, colour and background do not belong to the page object, so the screen sets them
        // itself at each layout.
        MenuPage.SetTitle(GUIDictionaryKeys.PhraseKey_Progress.Translate());
        ColourSwitcher.SwitchColor(NorviColorPallette.Blue);
        EventQueue.SendEvent(new EnableBackgroundImageEvent(false));
        EventQueue.SendEvent(new BackroundPatternUpdatedEvent(Language.Unknown));
        EventQueue.SendEvent(new EnableBackgroundPatternEvent(true));
        number.SetText($"{context.Layout.Count}");
        // The order counts: the number stands above the button.
        page.Show([number.Object, button.Object]);
        return DynamicUIManager.UpdateUIElements(full: true);
    }
}
