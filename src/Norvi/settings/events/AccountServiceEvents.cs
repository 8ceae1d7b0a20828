namespace Norvi.app.events.settings;

/// <summary>The service has answered to giving an institution's account a password of its own.</summary>
public sealed class ConvertShibbolethAccountResponseEvent(TransitionSamlAccountResponse response) : QueuedEvent
{
    public TransitionSamlAccountStatus Status { get; } = response.Status;

    public override string ToString() => "[ConvertShibbolethAccountResponseEvent]";
}

public sealed class ConvertShibbolethAccountErrorEvent : QueuedEvent
{
    public override string ToString() => "[ConvertShibbolethAccountErrorEvent]";
}

/// <summary>The institutions to whose Blackboard the account is linked.</summary>
public sealed class BlackboardConnectionsResponseEvent(string[] institutions) : QueuedEvent
{
    public string[] Institutions { get; } = institutions;

    public override string ToString() => "[BlackboardConnectionsResponseEvent]";
}

public sealed class BlackboardConnectionsErrorEvent : QueuedEvent
{
    public override string ToString() => "[BlackboardConnectionsErrorEvent]";
}
