namespace Norvi.app.ui;

/// <summary>
/// Refreshes the interface: first every element takes its size for the present device, a frame later every text its style.
/// Screens, games and dialogs ask for it once their widgets are in place, and wait for it.
/// </summary>
public static class DynamicUIManager
{
    private static readonly PerRun<Refreshes> State = new();

    /// <summary>Starts a refresh when the present one has ended, and waits for it. Only a full one ends the loading overlay.</summary>
    public static async Task UpdateUIElements(bool full)
    {
        await State.Value.Latest;
        await (State.Value.Latest = State.Value.Refresh(full));
    }

    /// <summary>The action runs in the first half of every refresh, until the register is disposed.</summary>
    public static IDisposable RegisterDynamicUIElement(Action update) => new Registration(State.Value.Elements, update);

    /// <summary>The action runs in the second half of every refresh.</summary>
    public static IDisposable RegisterDynamicTextStyle(Action update) => new Registration(State.Value.TextStyles, update);

    private sealed class Refreshes
    {
        public Task Latest { get; set; } = Task.CompletedTask;
        public LinkedList<Action> Elements { get; } = [];
        public LinkedList<Action> TextStyles { get; } = [];

        public async Task Refresh(bool full)
        {
            EventQueue.SendEvent(new UIRefreshedEvent(full));
            await Frame.Next;
            Call(Elements);
            await Frame.Next;
            Call(TextStyles);
            if (!full) return;
            EventQueue.SendEvent(new DynamicUIUpdatedEvent());
            EventQueue.SendEvent(new UIFinishedUpdatingEvent());
        }

        /// <summary>One that throws costs a line in the log, and the others get their turn; so do not those that end meanwhile.</summary>
        private static void Call(LinkedList<Action> updates)
        {
            foreach (var update in updates.ToArray())
            {
                if (update.Target is not Component { Alive: false }) Guard.Run(update, $"{update.Method.DeclaringType?.Name} in a refresh");
            }
        }
    }

    private sealed class Registration(LinkedList<Action> updates, Action update) : IDisposable
    {
        private readonly LinkedListNode<Action> node = updates.AddLast(update);

        public void Dispose()
        {
            if (node.List == updates) updates.Remove(node);
        }
    }
}
