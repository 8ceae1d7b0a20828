/*
 * Checks the order in which DynamicUIManager runs a refresh and how it copes with callbacks that
 * throw. The constructor ties one list, told, to the three refresh events and to a registered text
 * style and element, so the order of its entries is the order in which things happened. The tests
 * start refreshes, let frames pass through run and compare the whole list.
 */
using Norvi.app.events.ui;
using Norvi.app.ui;
using Norvi.Engine;
using Norvi.Tests.Hosting;
using Norvi.util.eventsystem;

namespace Norvi.Tests.Ui;

[Collection(ApplicationTests.Name)]
public sealed class RefreshTests : IDisposable
{
    private readonly TestRun run = new();
    private readonly List<string> told = [];

    public RefreshTests()
    {
        var events = EventQueue.CreateEventRegistry();
        events.RegisterEventHandler<UIRefreshedEvent>(refresh => told.Add(refresh.DoFullRefresh ? "begins, full" : "begins"));
        events.RegisterEventHandler<DynamicUIUpdatedEvent>(_ => told.Add("updated"));
        events.RegisterEventHandler<UIFinishedUpdatingEvent>(_ => told.Add("finished"));
        DynamicUIManager.RegisterDynamicTextStyle(() => told.Add("text"));
        DynamicUIManager.RegisterDynamicUIElement(() => told.Add("element"));
    }

    public void Dispose() => run.Dispose();

    [Fact]
    public void Elements_come_before_texts_and_refreshes_one_after_another()
    {
        // The second call comes while the first refresh is under way, so its own "begins" must
        // wait until the first has told "finished". The element runs a frame after the start, not
        // within the call.
        var first = DynamicUIManager.UpdateUIElements(true);
        var second = DynamicUIManager.UpdateUIElements(false);
        Assert.Equal(["begins, full"], told);
        run.NextFrame();
        Assert.Equal(["begins, full", "element"], told);
        run.Await(Task.WhenAll(first, second));
        Assert.Equal(["begins, full", "element", "text", "updated", "finished", "begins", "element", "text"], told);
    }

    [Fact]
    public void An_element_that_always_fails_costs_a_line_in_the_log()
    {
        var layout = RootLayoutTests.Install(run);
        var ended = new SceneObject { Components = { new Failing() } };
        Scene.Root.Children.Add(ended);
        // Destroys the other failing object in the middle of a refresh and then throws as well, so
        // an element vanishes while elements are being updated.
        Scene.Root.Children.Add(new SceneObject { Components = { new Failing { BeforeFailing = ended.Destroy } } });
        ended.SiblingIndex = int.MaxValue;
        DynamicUIManager.RegisterDynamicTextStyle(() => throw new InvalidOperationException("no style"));
        for (var refresh = 1; refresh <= 2; refresh++)
        {
            told.Clear();
            // Raised anew in each round, so the check below shows that even a refresh with
            // failures ends the loading state.
            layout.EnableLoadingOverlay(true);
            run.Await(DynamicUIManager.UpdateUIElements(true));
            Assert.Equal(["begins, full", "element", "text", "updated", "finished"], told);
            Assert.False(LayoutManager.IsLoading);
        }
        // Both elements and the style in the first refresh; then one of the elements is gone.
        Assert.Equal(5, run.Faults.Count);
    }

    private sealed class Failing : DynamicUIElement
    {
        public Action? BeforeFailing { get; init; }

        protected override void UpdateUI()
        {
            BeforeFailing?.Invoke();
            throw new InvalidOperationException("no size");
        }
    }
}
