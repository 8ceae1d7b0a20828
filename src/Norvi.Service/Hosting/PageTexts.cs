using System.Globalization;
using System.Reflection;
using Microsoft.AspNetCore.Http;

namespace Norvi.Service.Hosting;

/// <summary>The interface's texts in one language, by their keys, for the pages that learners see in their browser.</summary>
internal sealed class PageTexts
{
    private const string English = "en";

    private readonly Dictionary<string, string> texts;

    private PageTexts(string language, Stream table)
    {
        Language = language;
        using var reader = new StreamReader(table);
        texts = reader.ReadToEnd().Split('\n', StringSplitOptions.RemoveEmptyEntries)
            .Select(line => line.Split('\t')).ToDictionary(row => row[0], row => row[1].Replace(@"\n", "\n"));
    }

    /// <summary>The language's two letters.</summary>
    public string Language { get; }

    public string this[string key] => texts[key];

    /// <summary>The address names the interface's language; without it those count that the browser asks for.</summary>
    public static PageTexts For(HttpRequest request)
    {
        var wanted = request.GetTypedHeaders().AcceptLanguage.OrderByDescending(language => language.Quality ?? 1).Select(language => language.Value.ToString());
        return wanted.Prepend(request.Query["lang"].ToString()).Select(Read).OfType<PageTexts>().FirstOrDefault() ?? Read(English)!;
    }

    public string Fill(string key, params object[] values) => string.Format(CultureInfo.InvariantCulture, texts[key], values);

    private static PageTexts? Read(string language)
    {
        var code = language.Split('-')[0].ToLowerInvariant();
        return Assembly.GetExecutingAssembly().GetManifestResourceStream($"{code}.tsv") is { } table ? new PageTexts(code, table) : null;
    }
}
