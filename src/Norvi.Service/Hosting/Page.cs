using System.Globalization;
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Unicode;
using Microsoft.AspNetCore.Http;

namespace Norvi.Service.Hosting;

/// <summary>A small web page: a title, a text, and perhaps a form that comes back to the same address.</summary>
internal sealed class Page(string title, string text) : IResult
{
    private static readonly HtmlEncoder Encoder = HtmlEncoder.Create(UnicodeRanges.All);

    public int Status { get; init; } = StatusCodes.Status200OK;

    /// <summary>The two letters of the language that the page is written in.</summary>
    public string Language { get; init; } = "en";

    /// <summary>What was wrong with the form that came; the page asks once more.</summary>
    public string? Problem { get; init; }

    public PageField[] Fields { get; init; } = [];

    /// <summary>Caption of the form's button.</summary>
    public string Button { get; init; } = "Continue";

    /// <summary>Where the form goes; to the page's own address when it is null.</summary>
    public string? Target { get; init; }

    /// <summary>Pages that this one leads to, by their addresses.</summary>
    public (string Address, string Title)[] Links { get; init; } = [];

    public static Page Refusal(string text, int status = StatusCodes.Status400BadRequest) =>
        new("That did not work", text) { Status = status };

    public async Task ExecuteAsync(HttpContext context)
    {
        context.Response.StatusCode = Problem is null ? Status : StatusCodes.Status400BadRequest;
        context.Response.ContentType = "text/html; charset=utf-8";
        // The address may hold a token that no other site shall learn.
        context.Response.Headers["Referrer-Policy"] = "no-referrer";
        context.Response.Headers.CacheControl = "no-store";
        var direction = CultureInfo.GetCultureInfo(Language).TextInfo.IsRightToLeft ? "rtl" : "ltr";
        await context.Response.WriteAsync($$"""
            <!doctype html>
            <html lang="{{Language}}" dir="{{direction}}">
            <meta charset="utf-8">
            <meta name="viewport" content="width=device-width">
            <title>{{Encode(title)}} - Norvi</title>
            <style>
              html { background: #eaf2fe } body { font: 18px/1.5 sans-serif; max-width: 32em; margin: 2em auto; padding: 0 1em; color: #32323c }
              header { color: #0066f0; font-size: 1.4em; font-weight: bold } h1 { font-size: 1.3em; margin: 0 }
              main { margin: .7em 0 1em; padding: 1.5em; background: white; border-radius: 16px }
              p { overflow-wrap: anywhere } .problem { color: #b3261e; font-weight: bold }
              label, input, button { display: block; width: 100%; box-sizing: border-box; font: inherit }
              input { margin: .3em 0 1em; padding: .5em .7em; border: 1px solid #a9adc0; border-radius: 8px }
              button { padding: .6em; background: #0066f0; color: white; border: 0; border-radius: 8px; font-weight: bold; cursor: pointer }
              a { color: #0058d0; margin-inline-end: 1em }
            </style>
            <header>Norvi</header>
            <main>
            <h1>{{Encode(title)}}</h1>
            {{Paragraphs()}}
            {{Form()}}
            </main>
            <nav>{{string.Concat(Links.Select(link => $"<a href=\"{Encode(link.Address)}\">{Encode(link.Title)}</a> "))}}</nav>
            </html>
            """);
    }

    private static string Encode(string text) => Encoder.Encode(text);

    /// <summary>Each line has its own direction, for the path of a file is no Arabic text.</summary>
    private string Paragraphs() => string.Concat(text.Split("\n\n").Select(paragraph =>
        $"<p>{string.Join("<br>", paragraph.Split('\n').Select(line => $"<bdi>{Encode(line)}</bdi>"))}</p>"));

    private string Form()
    {
        if (Fields.Length == 0) return "";
        var form = new StringBuilder(Problem is null ? "" : $"<p class=\"problem\" role=\"alert\">{Encode(Problem)}</p>");
        form.Append($"<form method=\"post\"{(Target is null ? "" : $" action=\"{Encode(Target)}\"")}>");
        foreach (var field in Fields)
        {
            var input = $"<input name=\"{Encode(field.Name)}\" type=\"{field.Type}\" value=\"{Encode(field.Value)}\">";
            form.Append(field.Type == "hidden" ? input : $"<label>{Encode(field.Label)}{input}</label>");
        }
        return form.Append($"<button>{Encode(Button)}</button></form>").ToString();
    }
}

/// <summary>A field of a page's form.</summary>
internal sealed record PageField(string Name, string Label, string Type = "text", string Value = "");
