namespace Norvi.util.aicc;

/// <summary>Speaks AICC HACP with a learning-management system, for one of its sessions.</summary>
public sealed class Client(string serverURL, string? proxyForwardingURL, string sessionID)
{
    private const string CompletedSession = "Session was previously completed!";

    public ClientStatus Status { get; private set; }

    /// <summary>Whether this is the session that a launch names.</summary>
    public bool Serves(string url, string id) => (url, id) == (serverURL, sessionID);

    /// <summary>Asks for the lesson's parameters.</summary>
    public async Task<Command> Initialize()
    {
        Status = ClientStatus.Initializing;
        Command? command = null;
        try
        {
            return command = await Send("GetParam", whenFailed: "initial GetParam failed");
        }
        finally
        {
            Status = command is { Error: null } ? ClientStatus.Initialized : ClientStatus.Failed;
        }
    }

    /// <summary>Finds out whether the system has closed the session meanwhile.</summary>
    public async Task<Command> CheckSessionStatus()
    {
        var command = await Send("GetParam");
        if (command.Error != CompletedSession) return command;
        Status = ClientStatus.Uninitialized;
        Log.Error("Session is no longer active.");
        return command;
    }

    /// <param name="data">Values by their fields' names, such as "core.score".</param>
    public async Task<Command> PutData(IEnumerable<KeyValuePair<string, string>> data) => await Send("PutParam", await INI.Serialize(data));

    /// <summary>Ends the attempt.</summary>
    public async Task<Command> Exit()
    {
        var command = await Send("ExitAU", whenFailed: "exit request failed");
        Status = ClientStatus.Uninitialized;
        return command;
    }

    private async Task<Command> Send(string name, string? data = null, string? whenFailed = null)
    {
        var command = await Command.Create(serverURL, proxyForwardingURL, sessionID, name, data);
        if (whenFailed is not null && command.Error is { } error) Command.LogError(whenFailed, error, sessionID);
        return command;
    }
}
