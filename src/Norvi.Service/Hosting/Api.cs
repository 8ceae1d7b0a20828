using System.Text.Json;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Http.Features;
using Microsoft.AspNetCore.Routing;
using JsonSerializer = Norvi.util.webapi.platform.JsonSerializer;

namespace Norvi.Service.Hosting;

/// <summary>Offers methods as calls of the web API: checks the signature, reads the record, answers with another.</summary>
internal sealed class Api(IEndpointRouteBuilder routes, RequestVerifier verifier)
{
    private const int LongestUnsignedBody = 1 << 16;
    private const int LongBody = 1 << 20;

    public void Get<TResponse>(string path, Func<TResponse> answer, Signing signing = Signing.Required) where TResponse : class =>
        Map(routes.MapGet(path, Handle(signing, _ => Task.FromResult<object>(answer()))), typeof(TResponse));

    public void Post<TRequest, TResponse>(string path, Func<TRequest, TResponse> answer, Signing signing = Signing.Required)
        where TRequest : class
        where TResponse : class =>
        Post<TRequest, TResponse>(path, request => Task.FromResult(answer(request)), signing);

    public void Post<TRequest, TResponse>(string path, Func<TRequest, Task<TResponse>> answer, Signing signing = Signing.Required)
        where TRequest : class
        where TResponse : class =>
        Map(routes.MapPost(path, Handle(signing, async body => await answer(Read<TRequest>(body)))), typeof(TResponse));

    private static void Map(IEndpointConventionBuilder endpoint, Type reply) =>
        endpoint.WithMetadata(new ReplyShape(reply.IsArray));

    private RequestDelegate Handle(Signing signing, Func<byte[], Task<object>> answer) => async context =>
    {
        var isSigned = RequestVerifier.IsSigned(context.Request, signing);
        if (isSigned && verifier.FindFault(context.Request, signing) is { } fault)
        {
            await Refuse(context, fault);
            return;
        }
        if (!isSigned) context.Features.GetRequiredFeature<IHttpMaxRequestBodySizeFeature>().MaxRequestBodySize = LongestUnsignedBody;
        var body = await ReadBody(context.Request);
        if (isSigned && !RequestVerifier.IsSigned(context.Request, body)) await Refuse(context, "The body is not the one that was signed.");
        else await new JsonReply(await answer(body)).ExecuteAsync(context);
        if (body.Length > LongBody) _ = ReturnMemory();
    };

    /// <summary>The service may rest for hours now, and nothing would collect what a long call has left behind.</summary>
    private static async Task ReturnMemory()
    {
        // The methods that hold the body are still at work.
        await Task.Delay(TimeSpan.FromSeconds(1));
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
    }

    private static Task Refuse(HttpContext context, string reason)
    {
        context.Response.StatusCode = StatusCodes.Status401Unauthorized;
        return context.Response.WriteAsync(reason);
    }

    private static async Task<byte[]> ReadBody(HttpRequest request)
    {
        using var content = new MemoryStream();
        await request.Body.CopyToAsync(content);
        return content.ToArray();
    }

    /// <exception cref="BadHttpRequestException">The body is none of this record.</exception>
    private static T Read<T>(byte[] body) where T : class
    {
        try
        {
            var record = new JsonSerializer().DeserializeUtf8<T>(body);
            if (record is not null && !(record is object?[] items && items.Contains(null))) return record;
        }
        catch (Exception fault) when (fault is JsonException or FormatException or ArgumentException)
        {
            // What the parser says may quote the body, so it is told to nobody.
        }
        throw new BadHttpRequestException("The body does not fit this call.");
    }
}

/// <summary>Whether a call answers with an array of records or with one.</summary>
internal sealed record ReplyShape(bool IsArray);
