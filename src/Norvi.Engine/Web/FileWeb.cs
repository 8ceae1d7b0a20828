using System.Net;

namespace Norvi.Engine;

/// <summary>Answers "file:" addresses as a web server would, so that shipped and downloaded content take one road.</summary>
internal sealed class FileWeb : IWeb
{
    private static readonly FileStreamOptions Reading = new() { Share = FileShare.ReadWrite | FileShare.Delete, BufferSize = 0 };

    public bool TakesRealTime => true;

    public Task<HttpResponseMessage> Send(HttpRequestMessage request, CancellationToken cancellation)
    {
        var response = new HttpResponseMessage { RequestMessage = request };
        try
        {
            // A host in the address would make other machines' files reachable.
            if (request.RequestUri!.IsUnc) throw new FileNotFoundException();
            response.Content = new StreamContent(new FileStream(request.RequestUri.LocalPath, Reading));
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException or ArgumentException)
        {
            response.StatusCode = HttpStatusCode.NotFound;
        }
        return Task.FromResult(response);
    }

    public void Dispose() { }
}
