using System.Text;
using System.Text.Encodings.Web;
using Microsoft.AspNetCore.Http;

namespace Norvi.Service.Hosting;

/// <summary>A small web page: a title, a text, and perhaps a form that comes back to the same address.</summary>
internal sealed class Page(string title, string text) : IResult
{
    public int Status { get; init; } = StatusCodes.Status200OK;

    public PageField[] Fields { get; init; } = [];

    /// <summary>Where the form goes; to the page's own address when it is null.</summary>
    public string? Target { get; init; }

    public static Page Refusal(string text, int status = StatusCodes.Status400BadRequest) =>
        new("That did not work", text) { Status = status };

    public async Task ExecuteAsync(HttpContext context)
    {
        context.Response.StatusCode = Status;
        context.Response.ContentType = "text/html; charset=utf-8";
        // The address may hold a token that no other site shall learn.
        context.Response.Headers["Referrer-Policy"] = "no-referrer";
        context.Response.Headers.CacheControl = "no-store";
        await context.Response.WriteAsync($$"""
            <!doctype html>
            <html lang="en">
            <meta charset="utf-8">
            <meta name="viewport" content="width=device-width">
            <title>{{Encode(title)}}</title>
            <style>
              body { font: 18px sans-serif; max-width: 26em; margin: 3em auto; padding: 0 1em; color: #243447 }
              label, input, button { display: block; width: 100%; box-sizing: border-box; font: inherit }
              input { margin: .3em 0 1em; padding: .5em } button { padding: .6em; background: #1f8fd6; color: white; border: 0 }
            </style>
            <h1>{{Encode(title)}}</h1>
            <p>{{Encode(text)}}</p>
            {{Form()}}
            </html>
            """);
    }

    private string Form()
    {
        if (Fields.Length == 0) return "";
        var form = new StringBuilder($"<form method=\"post\"{(Target is null ? "" : $" action=\"{Encode(Target)}\"")}>");
        foreach (var field in Fields)
        {
            var input = $"<input name=\"{Encode(field.Name)}\" type=\"{field.Type}\" value=\"{Encode(field.Value)}\">";
            form.Append(field.Type == "hidden" ? input : $"<label>{Encode(field.Label)}{input}</label>");
        }
        return form.Append("<button>Continue</button></form>").ToString();
    }

    private static string Encode(string text) => HtmlEncoder.Default.Encode(text);
}

/// <summary>A field of a page's form.</summary>
internal sealed record PageField(string Name, string Label, string Type = "text", string Value = "");
