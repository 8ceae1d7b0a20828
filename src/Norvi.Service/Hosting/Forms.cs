using Microsoft.AspNetCore.Http;

namespace Norvi.Service.Hosting;

/// <summary>Reads what a page or a partner posts as a form.</summary>
internal static class Forms
{
    /// <exception cref="BadHttpRequestException">The body is no form.</exception>
    public static async Task<IFormCollection> ReadForm(this HttpRequest request)
    {
        try
        {
            if (request.HasFormContentType) return await request.ReadFormAsync();
        }
        catch (Exception fault) when (fault is InvalidDataException or NotSupportedException)
        {
            // It has too many fields, is in an encoding that is refused, or is none at all.
        }
        throw new BadHttpRequestException("The body is no form.");
    }
}
