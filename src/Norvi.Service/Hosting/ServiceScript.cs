using System.Collections.Concurrent;

namespace Norvi.Service.Hosting;

/// <summary>What tests have the service do in place of its work, by path: <c>Script["user/logout"] = new() { Status = 503 }</c>.</summary>
public sealed class ServiceScript : ConcurrentDictionary<string, ScriptedReply>;

/// <summary>With only a delay the call is answered as ever, but late.</summary>
public sealed record ScriptedReply
{
    /// <summary>The result code of the reply's record.</summary>
    public int? Code { get; init; }

    public int? Status { get; init; }
    public TimeSpan After { get; init; }

    /// <summary>The connection ends without a reply.</summary>
    public bool Drops { get; init; }
}
