using Norvi.util.webapi.controllers;
using Norvi.util.webapi.core;
using Norvi.util.webapi.requests;
using Norvi.util.webapi.responses;
using AggregateException = Norvi.util.webapi.core.AggregateException;
using CancellationToken = Norvi.util.webapi.requests.CancellationToken;

namespace Norvi.api;

/// <summary>The two ways to call the web API: awaited, or with a handler that tells the rest of the application.</summary>
public static class GenericAPI
{
    /// <summary>Sends a signed call. Its task gives the reply's record, or fails with all that went wrong.</summary>
    public static async Task<TResponseData> ApiRequest<TRequestData, TResponseData>(
        TRequestData? request,
        string endpoint,
        CompressionMode compressionMode = CompressionMode.None,
        RequestPriority priority = RequestPriority.Normal,
        CancellationToken? cancellationToken = null)
        where TRequestData : class
        where TResponseData : class
    {
        var promise = new TaskCompletionSource<TResponseData>();
        var controller = new ApiRequestController<TRequestData, TResponseData>
        {
            RequestCompleted = (_, result) => GenericResponseHandler(result, promise),
        };
        if (cancellationToken is not null) controller.CancellationToken = cancellationToken;
        controller.SendRequest(request, ServerConfiguration.GetApiEndpoint(endpoint), compressionMode, signed: true, state: null, priority);
        return await promise.Task;
    }

    /// <summary>Whether the call has failed or brought no record; the log says why.</summary>
    public static bool RequestHasErrors<TRequestData, TResponseData>(Result<ApiRequest<TRequestData>, ApiResponse<TResponseData>>? result)
        where TRequestData : class
        where TResponseData : class => Result.HasErrors(result);

    /// <summary>Sends a signed call without waiting. The handler gets the reply's record, or null when the call failed.</summary>
    internal static void Send<TRequestData, TResponseData>(
        TRequestData request,
        string endpoint,
        Action<TResponseData?> completed,
        CompressionMode compressionMode = CompressionMode.None,
        CancellationToken? cancellationToken = null)
        where TRequestData : class
        where TResponseData : class
    {
        var controller = new ApiRequestController<TRequestData, TResponseData>
        {
            RequestCompleted = (_, result) => completed(Result.HasErrors(result) ? null : result.Response!.ResponseData),
        };
        if (cancellationToken is not null) controller.CancellationToken = cancellationToken;
        controller.SendRequest(
            request, ServerConfiguration.GetApiEndpoint(endpoint), compressionMode, signed: true, state: null, RequestPriority.Normal);
    }

    private static void GenericResponseHandler<TRequestData, TResponseData>(
        Result<ApiRequest<TRequestData>, ApiResponse<TResponseData>> result, TaskCompletionSource<TResponseData> promise)
        where TRequestData : class
        where TResponseData : class
    {
        if (!RequestHasErrors(result))
        {
            promise.SetResult(result.Response!.ResponseData!);
            return;
        }
        var faults = (result.Request?.Exceptions?.InnerExceptions ?? []).Concat(result.Response?.Exceptions?.InnerExceptions ?? []);
        promise.SetException(new AggregateException("The call failed", [.. faults]) { Summary = result.Request?.WhyUnanswered });
    }
}
