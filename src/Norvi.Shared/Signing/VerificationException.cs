/*
 * Records a refused signature as an exception whose Data describes the request, so that a report
 * which prints Data, as that of AggregateException does, shows it without needing the request.
 */
namespace Norvi.shared.core;

/// <summary>Tells why a signature was refused, with the request it came with.</summary>
public class VerificationException : Exception
{
    public VerificationException(string failureReason, string message, IHttpRequest? request) : base(message)
    {
        FailureReason = failureReason;
        Data["FailureReason"] = failureReason;
        // Without a request this marker is the only entry about it.
        if (request is null)
        {
            Data["request"] = "(null)";
            return;
        }

        Data["request.ClientIPAddress"] = request.ClientIPAddress;
        Data["request.HttpMethod"] = request.HttpMethod;
        Data["request.RequestUrl"] = request.RequestUrl;
        // Each header gets an entry of its own, such as request.Headers["host"]; a null collection
        // and an empty one stay distinguishable.
        if (request.Headers is null) Data["request.Headers"] = "(null)";
        else if (request.Headers.Count == 0) Data["request.Headers"] = "(empty)";
        else foreach (var (name, value) in request.Headers) Data[$"request.Headers[\"{name}\"]"] = value;
    }

    public string FailureReason { get; }
}
