using System.Diagnostics;
using System.Net;

namespace Norvi.util.webapi.core;

/// <summary>A failure of a call. It is mostly recorded, not thrown, and still tells where it was made.</summary>
public abstract class ApiException(string message, Exception? innerException = null) : Exception(message, innerException)
{
    private readonly string localStackTrace = CaptureOrigin();

    public override string? StackTrace => base.StackTrace ?? localStackTrace;

    private static string CaptureOrigin() => new StackTrace(
        new StackTrace(fNeedFileInfo: false).GetFrames().SkipWhile(IsConstruction)).ToString();

    private static bool IsConstruction(StackFrame frame) =>
        frame.GetMethod()?.DeclaringType?.IsAssignableTo(typeof(ApiException)) == true;
}

/// <summary>A failure on the client's side or on the way.</summary>
public class ClientException(string message, Exception? innerException = null) : ApiException(message, innerException);

/// <summary>A reply with an error status.</summary>
public class ServerException(string message, HttpStatusCode status, Exception? innerException = null)
    : ApiException(message, innerException)
{
    public HttpStatusCode StatusCode { get; } = status;
}
