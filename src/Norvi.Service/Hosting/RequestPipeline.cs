using System.Diagnostics;
using Microsoft.AspNetCore.Http;

namespace Norvi.Service.Hosting;

/// <summary>What surrounds every call: the log, the script of a test, and what becomes of faults.</summary>
internal sealed class RequestPipeline(ServiceScript script, Action<string> log)
{
    public async Task Run(HttpContext context, RequestDelegate next)
    {
        var begun = Stopwatch.GetTimestamp();
        try
        {
            if (!await FollowScript(context)) await next(context);
        }
        catch (BadHttpRequestException fault)
        {
            await Refuse(context, fault.StatusCode, fault.Message);
        }
        catch (OperationCanceledException) when (context.RequestAborted.IsCancellationRequested)
        {
            // The caller has gone.
        }
        catch (Exception fault)
        {
            log($"{Describe(context)} failed: {fault}");
            await Refuse(context, StatusCodes.Status500InternalServerError, "The service has met a fault.");
        }
        log($"{Describe(context)} {context.Response.StatusCode} {Stopwatch.GetElapsedTime(begun).TotalMilliseconds:0} ms");
    }

    /// <returns>Whether the call is answered.</returns>
    private async Task<bool> FollowScript(HttpContext context)
    {
        if (!script.TryGetValue(context.Request.Path.ToString().TrimStart('/'), out var reply)) return false;
        if (reply.After > TimeSpan.Zero) await Task.Delay(reply.After, context.RequestAborted);
        if (reply.Drops)
        {
            context.Abort();
            return true;
        }
        if (reply is { Code: null, Status: null }) return false;

        context.Response.StatusCode = reply.Status ?? StatusCodes.Status200OK;
        if (reply.Code is not { } code) return true;
        // Records name their code in three ways; readers ignore the names that they do not know.
        var record = new { ErrorCode = code, Status = code, StatusCode = code };
        var isArray = context.GetEndpoint()?.Metadata.GetMetadata<ReplyShape>() is { IsArray: true };
        await new JsonReply(isArray ? new[] { record } : record).ExecuteAsync(context);
        return true;
    }

    private static async Task Refuse(HttpContext context, int status, string reason)
    {
        if (context.Response.HasStarted)
        {
            context.Abort();
            return;
        }
        context.Response.Clear();
        context.Response.StatusCode = status;
        await context.Response.WriteAsync(reason);
    }

    /// <summary>Without the query, which may hold a secret.</summary>
    private static string Describe(HttpContext context) => $"{context.Request.Method} {context.Request.Path.ToUriComponent()}";
}
