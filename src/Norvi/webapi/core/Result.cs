/*
 * Pairs a request with its response and judges whether the two amount to a failure. Both HasErrors
 * overloads check from the outside in: the result, the request, then the response. Each reason
 * goes through Warn or Fail, which log it and return true, so that logging and verdict fit in one
 * expression. The overload for API calls stops at the first reason, while the one for downloads
 * may log several and lets its caller decide how much cancellations and failure statuses matter.
 */
using Norvi.util.webapi.requests;
using Norvi.util.webapi.responses;

namespace Norvi.util.webapi.core;

/// <summary>What a call ended with. Whoever gets it asks <see cref="Result.HasErrors{TRequestData,TResponseData}"/> first.</summary>
public sealed class Result<TRequest, TResponse>(TRequest? request, TResponse? response, object? state)
    where TRequest : class
    where TResponse : class
{
    public TRequest? Request { get; } = request;
    public TResponse? Response { get; } = response;
    public object? State { get; } = state;
}

/// <summary>Tells whether a call failed, and logs the reason.</summary>
public static class Result
{
    public static Result<TRequest, TResponse> Create<TRequest, TResponse>(TRequest? request, TResponse? response, object? state)
        where TRequest : class
        where TResponse : class => new(request, response, state);

    /// <summary>For API calls. It does not look at the code in the reply's record.</summary>
    public static bool HasErrors<TRequestData, TResponseData>(Result<ApiRequest<TRequestData>, ApiResponse<TResponseData>>? result)
        where TRequestData : class
        where TResponseData : class
    {
        if (result is null) return Warn(Missing("Result", typeof(Result<ApiRequest<TRequestData>, ApiResponse<TResponseData>>)));
        if (result.Request is not { } request) return Warn(Missing("Request", typeof(ApiRequest<TRequestData>)));
        if (request.Cancelled) return Warn("Request was cancelled");
        if (request.WhyUnanswered is { } reason)
        {
            var address = request.RequestUrl.ToString();
            // Keeps the address from appearing twice: for address X, "timeout: X" is logged as
            // "Request failed: timeout: X", but a bare "timeout" as "Request failed: X: timeout".
            return Warn(reason.EndsWith(address, StringComparison.Ordinal) ? $"Request failed: {reason}" : $"Request failed: {address}: {reason}");
        }
        if (request.Exceptions is { Count: > 0 } requestFaults) return Warn(requestFaults.Message);
        if (result.Response is not { } response) return Warn(Missing("Response", typeof(ApiResponse<TResponseData>)));
        if (response.Exceptions is { Count: > 0 } responseFaults) return Fail(responseFaults.Message);
        if (!response.IsSuccessStatusCode) return Warn($"Response.StatusCode is {response.StatusCode}: {(int)response.StatusCode}");
        // A success status is not enough, the data must be there too. When it is, the left side is
        // false and nothing is logged.
        return response.ResponseData is null && Warn($"ResponseData is null, expected instance of {typeof(TResponseData)}");
    }

    /// <summary>For plain downloads.</summary>
    /// <param name="warningsAsErrors">Whether a cancelled request and a failure status count.</param>
    public static bool HasErrors(Result<WebRequest, WebResponse>? result, bool warningsAsErrors)
    {
        if (result is null) return Fail(Missing("Result", typeof(Result<WebRequest, WebResponse>)));
        // Remembers a fault while the checks go on, so that later reasons are logged as well and a
        // success status can't hide an earlier one.
        var failed = false;
        if (result.Request is not { } request) failed = Fail(Missing("Request", typeof(WebRequest)));
        else
        {
            if (request.Exceptions is { Count: > 0 } requestFaults) failed = Fail(requestFaults.Message);
            // Leaves before the response is checked, because a cancelled request comes without one
            // and would otherwise always count as failed.
            if (request.Cancelled) return Warn("Request was cancelled") && (failed || warningsAsErrors);
        }
        if (result.Response is not { } response) return Fail(Missing("Response", typeof(WebResponse)));
        if (response.Exceptions is { Count: > 0 } responseFaults) failed = Fail(responseFaults.Message);
        if (response.IsSuccessStatusCode) return failed;
        // Warn stands first so that the status is logged whatever the verdict. A 404 with no
        // recorded exceptions gives false if warningsAsErrors is false, and true otherwise.
        return Warn($"Response.StatusCode is {(int)response.StatusCode}: {response.StatusCode}") && (failed || warningsAsErrors);
    }

    private static string Missing(string what, Type expected) => $"{what} is null, expected instance of {WebRequest.GetTypeName(expected)}";

    private static bool Warn(string reason)
    {
        PlatformDebug.VerboseWarning(reason);
        return true;
    }

    private static bool Fail(string reason)
    {
        PlatformDebug.VerboseError(reason);
        return true;
    }
}
