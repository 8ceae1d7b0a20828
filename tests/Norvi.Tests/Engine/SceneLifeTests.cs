/*
 * Changes the scene from inside its own callbacks and routines, then checks what is awake,
 * attached or released afterwards. Place puts an object under Scene.Root, OnSleep runs a given
 * action when it is disabled, and the routines write to the shared list of calls, so a test can
 * compare what ran and in which order. TestRun advances the frames and is disposed after each
 * test.
 */
using System.Collections;
using Norvi.Engine;
using Norvi.Tests.Hosting;

namespace Norvi.Tests.Engine;

/// <summary>Callbacks and routines that change the scene, or themselves, while it calls them.</summary>
[Collection(ApplicationTests.Name)]
public sealed class SceneLifeTests : IDisposable
{
    private readonly TestRun run = new();
    private readonly List<string> calls = [];

    public void Dispose() => run.Dispose();

    [Fact]
    public void A_routine_ends_with_its_objects_sleep_however_short()
    {
        var item = Place("item");
        var routine = Routines.Run(Forever(), item);
        item.ActiveSelf = false;
        // The object is awake again before a frame passes, yet the routine must not survive the
        // moment in between.
        item.ActiveSelf = true;
        run.NextFrame();
        Assert.True(routine.IsDone);
        Assert.Equal(["released"], calls);
    }

    [Fact]
    public void A_routine_that_stops_itself_is_released_once()
    {
        Routine? routine = null;
        var ends = 0;
        routine = Routines.Run(StopsItself());
        routine.Ended += _ => ends++;
        run.Frames(3);
        // Stop returns to the routine, which runs on to its next yield. There it is dropped: its
        // finally block runs once and "went on" is not reached.
        Assert.Equal(["stopped", "released"], calls);
        Assert.Equal(1, ends);
        Assert.Equal(0, Routines.Count);

        IEnumerator StopsItself()
        {
            // Gives control back first, so that the variable is assigned by the time the routine
            // calls Stop through it.
            yield return null;
            try
            {
                routine!.Stop();
                calls.Add("stopped");
                yield return null;
                calls.Add("went on");
            }
            finally
            {
                calls.Add("released");
            }
        }
    }

    [Fact]
    public void What_a_last_callback_wakes_or_moves_stays_awake()
    {
        var refuge = Place("refuge");
        var moved = new SceneObject("moved");
        var leaving = Place("leaving");
        // The mover stands before the moved object, so its callback takes a sibling away while the
        // parent is still putting its children to sleep.
        leaving.Children.Add(new SceneObject("mover") { Components = { new OnSleep(_ => moved.SetParent(refuge)) } });
        leaving.Children.Add(moved);
        leaving.ActiveSelf = false;
        Assert.True(moved.ActiveInHierarchy);

        var stubborn = Place("stubborn");
        var child = new SceneObject("child");
        stubborn.Children.Add(child);
        // Wakes its own object during the sleep; the child must end up awake too, not left behind
        // half way.
        stubborn.Components.Add(new OnSleep(self => self.Object.ActiveSelf = true));
        stubborn.ActiveSelf = false;
        Assert.True(stubborn.ActiveInHierarchy && child.ActiveInHierarchy);
    }

    [Fact]
    public void A_component_may_remove_itself_in_its_last_callback()
    {
        var item = Place("item");
        // The callback calls Remove a second time while the outer Remove is still at work.
        var component = new OnSleep(self => self.Remove());
        item.Components.Add(component);
        component.Remove();
        Assert.Empty(item.Components);
    }

    [Fact]
    public void A_destroyed_object_comes_back_under_no_parent()
    {
        var item = Place("item");
        item.Destroy();
        // Destroying is final: SetParent must not attach the object again.
        item.SetParent(Scene.Root);
        Assert.DoesNotContain(item, Scene.Root.Children);
    }

    private static SceneObject Place(string name)
    {
        var item = new SceneObject(name);
        item.SetParent(Scene.Root);
        return item;
    }

    private IEnumerator Forever()
    {
        try
        {
            while (true) yield return null;
        }
        finally
        {
            // The loop has no end, so this is reached only when the routine's enumerator is
            // disposed.
            calls.Add("released");
        }
    }

    private sealed class OnSleep(Action<Component> act) : Component
    {
        protected override void OnDisable() => act(this);
    }
}
