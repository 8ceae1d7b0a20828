/*
 * Serves two routes, one for a whole bundle under a signed address and one for a single picture or
 * recording inside a bundle. Both wait for the library that is still loading or already loaded,
 * then look the bundle up in it and answer 404 when there is none. The path of a single file is
 * first taken apart by a pattern, whose groups choose the bundle and the entry to read.
 */
using System.Globalization;
using System.Text.RegularExpressions;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;

namespace Norvi.Service.Content;

/// <summary>
/// Hands out bundles and single files of them. What an address names is looked up among the known ones, never on the disk.
/// </summary>
internal sealed partial class Downloads(Task<ContentLibrary> library, ContentAddresses addresses)
{
    public void Offer(IEndpointRouteBuilder routes)
    {
        routes.MapGet("downloads/{key}.zip", SendBundle);
        routes.MapGet("streaming/{**path}", SendFile);
    }

    private async Task SendBundle(HttpContext context)
    {
        var key = (string)context.GetRouteValue("key")!;
        // The signature is checked before the lookup, so a badly signed request gets 403 whether
        // or not the bundle exists.
        if (!addresses.IsGood(key, context.Request.Query["expires"], context.Request.Query["signature"]))
        {
            context.Response.StatusCode = StatusCodes.Status403Forbidden;
            return;
        }
        if ((await library).Get(key) is not { } bundle)
        {
            context.Response.StatusCode = StatusCodes.Status404NotFound;
            return;
        }
        context.Response.ContentType = "application/zip";
        context.Response.ContentLength = bundle.Size;
        await context.Response.SendFileAsync(bundle.Path, 0, bundle.Size);
    }

    private async Task SendFile(HttpContext context)
    {
        var path = PathRegex().Match(context.GetRouteValue("path") as string ?? "");
        if (!path.Success || Find(await library, path) is not { } bundle || !bundle.Has(path.Groups["file"].Value))
        {
            context.Response.StatusCode = StatusCodes.Status404NotFound;
            return;
        }
        var content = bundle.Read(path.Groups["file"].Value);
        // The pattern lets only img/ entries through for a common bundle, which has no language,
        // and only audio/ entries for the others, so the language settles the type.
        context.Response.ContentType = bundle.Language is null ? "image/jpeg" : "audio/mpeg";
        context.Response.ContentLength = content.Length;
        await context.Response.Body.WriteAsync(content);
    }

    private static Bundle? Find(ContentLibrary content, Match path)
    {
        var (activity, topic) = (path.Groups["activity"].Value, path.Groups["topic"].Value);
        return path.Groups["language"] is { Success: true } language
            ? content.Find(activity, topic, long.Parse(language.Value, CultureInfo.InvariantCulture), path.Groups["format"].Value)
            : content.FindCommon(activity, topic);
    }

    /// <summary>
    /// "food/vpa-food-common/img/a.jpg" gives topic food, activity vpa and file img/a.jpg. In
    /// "food/vpa-food-049-mp3/049/audio/a.mp3" both topics and both language numbers must agree,
    /// and the file keeps its "049/" in front.
    /// </summary>
    [GeneratedRegex(@"^(?<topic>[^/]+)/(?<activity>[a-z]+)-\k<topic>-"
        + @"(common/(?<file>img/.+)|(?<language>[0-9]{3})-(?<format>[a-z0-9]+)/(?<file>\k<language>/audio/.+))$")]
    private static partial Regex PathRegex();
}
