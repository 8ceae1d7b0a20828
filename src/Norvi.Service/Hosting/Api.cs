using System.Text;
using System.Text.Json;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;
using JsonSerializer = Norvi.util.webapi.platform.JsonSerializer;

namespace Norvi.Service.Hosting;

/// <summary>Offers methods as calls of the web API: checks the signature, reads the record, answers with another.</summary>
internal sealed class Api(IEndpointRouteBuilder routes, RequestVerifier verifier)
{
    private static readonly UTF8Encoding StrictEncoding = new(encoderShouldEmitUTF8Identifier: false, throwOnInvalidBytes: true);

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
        using var content = new MemoryStream();
        await context.Request.Body.CopyToAsync(content);
        var body = content.ToArray();
        if (verifier.FindFault(context.Request, body, signing) is { } fault)
        {
            context.Response.StatusCode = StatusCodes.Status401Unauthorized;
            await context.Response.WriteAsync(fault);
            return;
        }
        await new JsonReply(await answer(body)).ExecuteAsync(context);
    };

    /// <exception cref="BadHttpRequestException">The body is none of this record.</exception>
    private static T Read<T>(byte[] body) where T : class
    {
        try
        {
            var record = new JsonSerializer().Deserialize<T>(StrictEncoding.GetString(body));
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
