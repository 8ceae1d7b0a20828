using System.Diagnostics;
using Norvi.util.webapi.controllers;
using Norvi.util.webapi.core;
using Norvi.util.webapi.requests;
using Norvi.util.webapi.responses;

namespace Norvi.util.logging;

/// <summary>
/// Reports errors, exceptions and assertions of the log to the service: each a few times, and only the first few kinds of a run.
/// A line is counted on the thread that writes it; its report leaves from the main thread.
/// </summary>
public sealed class AppErrorLogHandler : LogHandler
{
    /// <summary>Reports of one fingerprint.</summary>
    public const int MaxErrorInstancesLimit = 5;

    /// <summary>With more fingerprints than this, nothing is reported any longer.</summary>
    public const int MaxErrorTotalInstancesLimit = 10;

    private const string Endpoint = "errorLog/add_error";

    /// <summary>From the call of the log down to this class.</summary>
    private const int OwnFrames = 4;

    private readonly Dictionary<string, int> mErrorFingerprintInstances = [];

    /// <summary>The main thread is making a report or reading its answer.</summary>
    private bool isReporting;

    /// <summary>What tells one error from another.</summary>
    public static string GetFingerprint(string? errorType, string? message, string? stackTrace)
    {
        var build = Factory.GetProduct<BuildInfoFactory, BuildInfo>();
        return SHA1.GetSHA1Hash($"{build.Version}{build.BuildPlatform}{errorType}{message}{stackTrace}");
    }

    public void HandleExceptionMsg(string message, string stackTrace) => SendWriteRequestToDatabase(message, stackTrace, "exception");

    public void HandleErrorMsg(string message, string stackTrace) => SendWriteRequestToDatabase(message, stackTrace, "error");

    public void HandleAssertMsg(string message, string stackTrace) => SendWriteRequestToDatabase(message, stackTrace, "assert");

    /// <summary>This error is not reported from now on.</summary>
    public void IgnoreMessage(string errorType, string message, string stackTrace)
    {
        var fingerprint = GetFingerprint(errorType, Cut(message), stackTrace);
        lock (mErrorFingerprintInstances) mErrorFingerprintInstances[fingerprint] = MaxErrorInstancesLimit;
    }

    public void SendWriteRequestToDatabase(string message, string? stackTrace, string errorType)
    {
        if (IsAboutReport(message) || ServiceSettings.IsNowhere(ServerConfiguration.ApiEndpoint)) return;
        message = Cut(message);
        if (string.IsNullOrEmpty(stackTrace)) stackTrace = new StackTrace(OwnFrames, fNeedFileInfo: false).ToString();
        if (Count(GetFingerprint(errorType, message, stackTrace))) MainThread.Post(() => Unreported(() => Send(message, stackTrace, errorType)));
    }

    protected override void InitialiseCallbacks() =>
        (ExceptionMsgHandler, ErrorMsgHandler, AssertMsgHandler) = (HandleExceptionMsg, HandleErrorMsg, HandleAssertMsg);

    private static string Cut(string message) => message[..Math.Min(message.Length, ErrorLog.MaximumMessageLength)];

    /// <summary>A service that refuses reports would otherwise use up the fingerprints by itself.</summary>
    private bool IsAboutReport(string message) => (MainThread.IsCurrent && isReporting) || message.Contains(Endpoint, StringComparison.Ordinal);

    /// <returns>Whether this occurrence is to be reported.</returns>
    private bool Count(string fingerprint)
    {
        lock (mErrorFingerprintInstances)
        {
            if (mErrorFingerprintInstances.Count > MaxErrorTotalInstancesLimit) return false;
            return (mErrorFingerprintInstances[fingerprint] = mErrorFingerprintInstances.GetValueOrDefault(fingerprint) + 1) <= MaxErrorInstancesLimit;
        }
    }

    private void Send(string message, string stackTrace, string errorType)
    {
        var report = new ErrorLog
        {
            ErrorDateTime = WebRequestController.TimeProvider.UtcNow,
            DeviceUniqueId = Diagnostics.GetDeviceUniqueId(),
            UserIdentity = UserDataManager.GetIdentifier(),
            BuildInfo = Factory.GetProduct<BuildInfoFactory, BuildInfo>(),
            ErrorType = errorType,
            Message = message,
            StackTrace = stackTrace,
        };
        var controller = new ApiRequestController<ErrorLog, ErrorLogResponse> { RequestCompleted = AppErrorLogHandler_RequestCompletedHandler };
        controller.SendRequest(report, ServerConfiguration.GetApiEndpoint(Endpoint), CompressionMode.None, signed: true, state: null, RequestPriority.Normal);
    }

    private void AppErrorLogHandler_RequestCompletedHandler(WebRequestController sender, Result<ApiRequest<ErrorLog>, ApiResponse<ErrorLogResponse>> result) =>
        Unreported(() =>
        {
            if (Result.HasErrors(result)) Log.Message("AppErrorLogHandler failed.");
        });

    private void Unreported(Action work)
    {
        isReporting = true;
        try
        {
            work();
        }
        catch (Exception fault)
        {
            Log.Error($"AppErrorLogHandler: {fault.GetType().FullName} occurred: {fault.Message}");
        }
        finally
        {
            isReporting = false;
        }
    }
}
