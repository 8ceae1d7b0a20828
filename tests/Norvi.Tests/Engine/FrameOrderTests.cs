/*
 * Checks in which order one frame reaches components, routines, posted work and tasks that wait
 * for a frame. Witness writes a word into a list from its callbacks, and Thrower fails in its
 * update; the tests move on with run.NextFrame and then compare what was written or logged. Scene,
 * clock and routines are reached through static members, so each test has its own TestRun and
 * disposes of it.
 */
using System.Collections;
using Norvi.Engine;
using Norvi.Tests.Hosting;

namespace Norvi.Tests.Engine;

[Collection(ApplicationTests.Name)]
public sealed class FrameOrderTests : IDisposable
{
    private readonly TestRun run = new();

    public void Dispose() => run.Dispose();

    [Fact]
    public void A_frame_calls_everybody_in_the_fixed_order()
    {
        var calls = new List<string>();
        var item = new SceneObject("item") { Components = { new Witness(calls) } };
        Assert.Empty(calls);

        item.SetParent(Scene.Root);
        MainThread.Post(() => calls.Add("posted"));
        run.NextFrame(FrameLoop.FixedStep);
        // Work runs to its first yield before the fixed step, goes on after the update and ends at
        // the end of the frame. The task begun in OnStart comes back last, but still within this
        // frame.
        Assert.Equal(["create", "enable", "routine 0", "fixed", "start", "update", "routine 1", "posted", "late", "frame end", "after frame"], calls);

        calls.Clear();
        item.Destroy();
        // The second call must add nothing: both stay silent until the next frame, which disables
        // and then destroys once.
        item.Destroy();
        Assert.Empty(calls);
        run.NextFrame();
        Assert.Equal(["disable", "destroy"], calls);
    }

    [Fact]
    public void A_fault_in_a_callback_is_one_log_entry_and_stops_nobody_else()
    {
        var calls = new List<string>();
        Scene.Root.Children.Add(new SceneObject("bad") { Components = { new Thrower() } });
        Scene.Root.Children.Add(new SceneObject("good") { Components = { new Witness(calls) } });
        run.NextFrame();
        Assert.Contains("update", calls);
        Assert.Contains("bad.Thrower.Update", Assert.Single(run.Faults));
    }

    [Fact]
    public void Who_waits_for_a_frame_after_its_layout_sees_the_next_one()
    {
        var seen = 0L;
        // The first frame takes the routine to its end, where Wait begins. Frame.Next must then
        // mean the coming frame: if the first has the count 7, seen becomes 8.
        Routines.Run(AtFrameEnd());
        run.NextFrame();
        var begun = Clock.FrameCount;
        run.NextFrame();
        Assert.Equal(begun + 1, seen);

        IEnumerator AtFrameEnd()
        {
            yield return EndOfFrame.Instance;
            _ = Wait();
        }

        async Task Wait()
        {
            await Frame.Next;
            seen = Clock.FrameCount;
        }
    }

    private sealed class Thrower : Component
    {
        protected override void OnUpdate() => throw new InvalidOperationException("no");
    }

    private sealed class Witness(List<string> calls) : Component
    {
        protected override void OnCreate() => calls.Add("create");

        protected override void OnEnable()
        {
            calls.Add("enable");
            Run(Work());
        }

        protected override void OnStart()
        {
            calls.Add("start");
            _ = AfterFrame();
        }

        protected override void OnFixedStep() => calls.Add("fixed");
        protected override void OnUpdate() => calls.Add("update");
        protected override void OnLateUpdate() => calls.Add("late");
        protected override void OnDisable() => calls.Add("disable");
        protected override void OnDestroy() => calls.Add("destroy");

        private async Task AfterFrame()
        {
            await Frame.Next;
            calls.Add("after frame");
        }

        private IEnumerator Work()
        {
            calls.Add("routine 0");
            yield return null;
            calls.Add("routine 1");
            yield return EndOfFrame.Instance;
            calls.Add("frame end");
        }
    }
}
