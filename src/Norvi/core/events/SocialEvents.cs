/*
 * Two events without data; handlers tell a cancelled invitation from a received one by type alone.
 */
namespace Norvi.app.events.social;

public sealed class CancelledInviteFriendsEvent : QueuedEvent
{
    public override string ToString() => "[CancelledInviteFriendsEvent]";
}

public sealed class ReceivedInviteFriendsEvent : QueuedEvent
{
    public override string ToString() => "[ReceivedInviteFriendsEvent]";
}
