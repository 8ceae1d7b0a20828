/*
 * Checks how EventQueue delivers events to handlers and to the waiters built on it. Handlers write
 * names into a shared list, whose order is then compared, while faults are read from the TestRun.
 * Sending is synchronous here: the list is complete as soon as SendEvent returns. The TestRun is
 * created for each test and has to be disposed after it.
 */
using Norvi.app.events;
using Norvi.Tests.Hosting;
using Norvi.util.eventsystem;

namespace Norvi.Tests.Core;

[Collection(ApplicationTests.Name)]
public sealed class EventQueueTests : IDisposable
{
    private readonly TestRun run = new();
    private readonly List<string> calls = [];

    public void Dispose() => run.Dispose();

    private class First : QueuedEvent;

    private sealed class Derived : First;

    private sealed class Second : QueuedEvent;

    [Fact]
    public void Handlers_run_in_the_order_of_their_registries_and_as_they_were_when_the_event_was_sent()
    {
        // The registry created first is served first: b registers its handler before a does, yet
        // "b" comes last.
        var a = EventQueue.CreateEventRegistry();
        var b = EventQueue.CreateEventRegistry();
        b.RegisterEventHandler<First>(_ => calls.Add("b"));
        a.RegisterEventHandler<First>(_ =>
        {
            calls.Add("a1");
            // Disposing a registry during an event does not stop its remaining handlers for that
            // event, so "a2" is still called; likewise "new", added below, waits for the next
            // event.
            a.Dispose();
            b.RegisterEventHandler<First>(_ => calls.Add("new"));
        });
        // The exception is logged as a fault and does not keep "a2" and "b" from being called.
        a.RegisterEventHandler<First>(_ => throw new InvalidOperationException("no"));
        a.RegisterEventHandler<First>(_ => calls.Add("a2"));
#pragma warning disable CS0618
        // Registered last but called first: handlers registered on the queue itself go before
        // those of the registries.
        EventQueue.RegisterEventHandler<First>(_ => calls.Add("old"));
#pragma warning restore CS0618

        EventQueue.SendEvent(new First());
        Assert.Equal(["old", "a1", "a2", "b"], calls);
        Assert.Single(run.Faults);

        calls.Clear();
        EventQueue.SendEvent(new First());
        Assert.Equal(["old", "b", "new"], calls);
    }

    [Fact]
    public void Events_reach_handlers_of_the_very_type_they_are_sent_as()
    {
        using var registry = EventQueue.CreateEventRegistry();
        registry.RegisterEventHandler<First>(_ => calls.Add("first"));
        registry.RegisterEventHandler<Derived>(_ => calls.Add("derived"));
        EventQueue.SendEvent(new Derived());
        // The type argument decides, not the type of the object, so only the handler of First gets
        // this Derived.
        EventQueue.SendEvent<First>(new Derived());
        Assert.Equal(["derived", "first"], calls);
    }

    [Fact]
    public void A_handler_registered_twice_is_called_twice_until_one_is_taken_back()
    {
        using var registry = EventQueue.CreateEventRegistry();
        void Handler(First _) => calls.Add("x");
        // Taking back an unknown handler is logged and does not throw.
        registry.DeregisterEventHandler<First>(Handler);
        Assert.Equal(["Trying to deregister event: Norvi.Tests.Core.EventQueueTests+First before it has been registered."], run.Faults);
        registry.RegisterEventHandler<First>(Handler);
        registry.RegisterEventHandler<First>(Handler);
        EventQueue.SendEvent(new First());
        registry.DeregisterEventHandler<First>(Handler);
        EventQueue.SendEvent(new First());
        // Two calls for the first event and one for the second, since a deregistration removes one
        // registration only.
        Assert.Equal(3, calls.Count);
    }

    [Fact]
    public async Task Waiters_take_one_event_and_let_go()
    {
        var registries = EventQueue.RegistryCount;
        // Sent before the waiters exist, so it must not complete them.
        EventQueue.SendEvent(new First());
        var next = new WaitUntilNext<First>();
        var orError = new WaitUntilNextOrError<First, Second>();
        var one = new WaitForOne([new WaitUntilNext<First>(), new WaitUntilNext<Second>()]);
        Assert.False(next.Task.IsCompleted);

        var second = new Second();
        EventQueue.SendEvent(second);
        var first = new First();
        EventQueue.SendEvent(first);
        // Must change nothing, as the waiters for First have already taken the one before.
        EventQueue.SendEvent(new First());

        Assert.Same(first, await next.Task);
        // The error event came first, so the task yields null and the event is found in Error.
        Assert.Null(await orError.Task);
        Assert.Same(second, orError.Error);
        Assert.Same(second, await one.Task);
        // A waiter that had kept its registration after completing would leave the count higher
        // than before.
        Assert.Equal(registries, EventQueue.RegistryCount);
    }

    [Fact]
    public async Task Of_two_events_one_within_the_other_a_waiter_takes_the_inner_one()
    {
        using var registry = EventQueue.CreateEventRegistry();
        var (inner, outer) = (new Second(), new First());
        // This registry is older than the waiter, so its handler runs first and sends the inner
        // event before the waiter has seen the outer one.
        registry.RegisterEventHandler<First>(_ => EventQueue.SendEvent(inner));
        var waiter = new WaitUntilNextOrError<First, Second>();
        EventQueue.SendEvent(outer);
        Assert.Null(await waiter.Task);
        Assert.Same(inner, waiter.Error);
    }
}
