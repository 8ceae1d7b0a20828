/*
 * Checks the helpers that make, reuse and end widgets: a context that owns what it created, lazy
 * widgets, a growing pool, a cache for filtered rows and a shared click throttle. They build on
 * one small template, registered under the same path before each test. Ownership is the common
 * thread: ending a context or deleting a lazy widget kills the objects, whereas filtering only
 * moves rows between list and cache.
 */
using Norvi.app.ui;
using Norvi.Engine;
using Norvi.Tests.Hosting;
using Norvi.util.tasks;

namespace Norvi.Tests.Ui;

[Collection(ApplicationTests.Name)]
public sealed class WidgetContextTests : IDisposable
{
    private const string Path = "row";

    private readonly TestRun run = new();
    private readonly IGameObjectContext context = GameObjectUtils.CreateContext();

    /// <summary>
    /// The object is named after its path, so a test can tell from the name which template was
    /// used.
    /// </summary>
    public WidgetContextTests() => Templates.Register(Path, () => new SceneObject(Path) { Components = { new Label() } });

    public void Dispose() => run.Dispose();

    [Fact]
    public void A_context_ends_all_it_made_wherever_it_is()
    {
        var (inner, outer) = (context.CreatePrefab<Label>(Path), context.CreatePrefab<SceneObject>(Path));
        inner.Object.SetParent(outer);
        outer.SetParent(Scene.Root);
        // The copy gets no parent, so only the context's own record of it lets Dispose reach it.
        var copy = context.InstantiateAs<RectTransform>(outer);
        context.DeleteAllChildren(outer);
        Assert.Equal((0, false, true), (outer.Children.Count, inner.Alive, outer.Alive));
        context.Dispose();
        Assert.Equal((false, false), (outer.Alive, copy.Object.Alive));
        // Using a destroyed object is reported as a fault and doesn't throw, unlike an unknown
        // path below.
        context.DeleteAllChildren(outer);
        Assert.Equal(["GameObject does not exist anymore!"], run.Faults);
        Assert.Contains("nowhere", Assert.Throws<KeyNotFoundException>(() => context.CreatePrefab<Label>("nowhere")).Message);
    }

    [Fact]
    public void A_template_for_both_orientations_gives_the_one_that_fits()
    {
        Templates.Register("tall", () => new SceneObject("tall") { Components = { new Label() } });
        // This template holds just the two paths. Which one is built depends on the screen at the
        // moment of the call, so the same path gives "row" first and "tall" after the resize to
        // 800 by 1200.
        Templates.Register("either", () => new SceneObject { Components = { new DeviceOrientationSpecificPrefab { LandscapePath = Path, PortraitPath = "tall" } } });
        RootLayoutTests.Install(run);
        Assert.Equal(Path, context.CreateDeviceClassSpecificPrefab<Label>("either").Object.Name);
        run.Host.Resize(800, 1200);
        run.NextFrame();
        Assert.Equal("tall", context.CreateDeviceClassSpecificPrefab<Label>("either").Object.Name);
    }

    [Fact]
    public void A_lazy_widget_is_made_once()
    {
        var lazy = new AutoGeneratePrefab<Label>(context, Path);
        Assert.False(lazy.HasLoadedPrefab);
        var first = lazy.Prefab;
        Assert.Same(first, lazy.Prefab);
        lazy.Delete();
        Assert.Equal((false, false), (first.Alive, lazy.HasLoadedPrefab));
        // Reading the property after Delete makes a new widget; the deleted one stays dead.
        Assert.True(lazy.Prefab.Alive);

        // With manualLoad, reading the property doesn't create anything: it stays null until Load
        // is called.
        var byHand = new AutoGeneratePrefab<Label>(context, Path, manualLoad: true);
        Assert.Null(byHand.Prefab);
        Assert.Same(byHand.Load(), byHand.Prefab);
    }

    [Fact]
    public void A_pool_grows_by_a_quarter_when_it_is_empty()
    {
        var pool = new ElementPool<Label>(context.CreatePrefab<Label>(Path), "rows", 1.25f);
        pool.Get();
        Assert.Equal(2, pool.Capacity);
        run.Await(pool.Reserve(ThrottleTaskPriority.Medium, 175));
        while (pool.GetActiveElements().Count < 175) pool.Get();
        // Drops the messages of the earlier growth, so that the list below holds those of the last
        // Get alone.
        run.Entries.Clear();
        pool.Get();
        // 175 × 1.25 = 218.75, rounded up to 219, and that many are added to the 175 already
        // there.
        Assert.Equal(175 + 219, pool.Capacity);
        Assert.Equal(
            ["no free elements in pool [rows] with capacity 175, expanding the pool", "expanded pool capacity for [rows]. New capacity: 219."], run.Faults);
    }

    [Fact]
    public void A_filtered_list_shows_what_is_wanted_in_that_order()
    {
        using var cache = new ElementCache<string, Label>("hidden rows", StringComparer.OrdinalIgnoreCase);
        var list = new SceneObject("list");
        list.SetParent(Scene.Root);
        var rows = new[] { "A", "B", "C" }.ToDictionary(key => key, key =>
        {
            var row = context.CreatePrefab<Label>(Path);
            (row.Text, row.Object.Name) = (key, key);
            row.Object.SetParent(list);
            return row;
        });
        // Rows follow the order of the keys, not of the list: "c" finds C regardless of case, and
        // "x" has no row and is skipped. B waits in the cache, from which the next call brings it
        // back while A and C go in.
        Assert.Equal("CA", Filter("c", "A", "x"));
        Assert.Equal("B", Filter("B"));
        // A is stored at this point, and "a" is the same key to this cache, so storing a second
        // element under it is refused.
        Assert.Throws<ArgumentException>(() => cache.StoreElement("a", rows["B"]));
        list.Destroy();
        // The cached row outlives the list it came from. Restoring it into the destroyed list
        // still returns it, but inactive, and takes it out of the cache, so the next request gives
        // null.
        Assert.Equal((true, false), (cache.RestoreElement("A", list) == rows["A"], rows["A"].IsActive));
        Assert.Null(cache.RestoreElement("A", Scene.Root));

        string Filter(params string[] keys)
        {
            cache.Filter(keys, rows, list);
            return string.Concat(list.Children.Select(row => row.Name));
        }
    }

    [Fact]
    public void Buttons_with_a_shared_token_take_one_press_in_half_a_second()
    {
        var token = new ButtonThrottleToken();
        var taken = new List<string>();
        var (one, other) = (new Button(), new Button());
        Scene.Root.Children.Add(new SceneObject { Components = { one } });
        Scene.Root.Children.Add(new SceneObject { Components = { other } });
        one.AddOnClickThrottled(() => taken.Add("one"), token);
        other.AddOnClickThrottled(() => taken.Add("other"), token);
        // The presses fall at 0, 0.3, 0.6 and 0.9 seconds. The second and the fourth come 0.3
        // after an accepted press and are dropped, so "other" never gets its turn.
        foreach (var button in (Button[])[one, other, one, other])
        {
            button.OnSubmit();
            Clock.Advance(0.3);
        }
        Assert.Equal(["one", "one"], taken);
    }
}
