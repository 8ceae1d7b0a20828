/*
 * Checks the simple download: how a status code is sorted into a class, and what text or error a
 * finished request gives. `Fetch` runs one request through the scheduler and waits for its
 * response, which the caller must dispose.
 */
using Norvi.app.system;
using Norvi.Tests.Hosting;
using Norvi.util.tasks;
using Norvi.util.web;

namespace Norvi.Tests.WebApi;

[Collection(ApplicationTests.Name)]
public sealed class SimpleDownloadTests : IDisposable
{
    private readonly ServiceRun run = new();

    public void Dispose() => run.Dispose();

    /// <summary>
    /// The cases sit on the edges of each class: 102 is still class 1 and 226 class 2, while 103
    /// and 227 fall to 6, as 0 does. No status at all gives 0.
    /// </summary>
    [Theory]
    [InlineData(null, 0)]
    [InlineData(0L, 6)]
    [InlineData(102L, 1)]
    [InlineData(103L, 6)]
    [InlineData(226L, 2)]
    [InlineData(227L, 6)]
    [InlineData(308L, 3)]
    [InlineData(404L, 4)]
    [InlineData(599L, 5)]
    public void Statuses_fall_into_classes(long? status, int expected) =>
        Assert.Equal(expected, (int)WebResponse<DownloadHandlerBuffer>.Classify(status));

    [Fact]
    public void A_download_brings_its_text_or_a_failure_that_says_why()
    {
        run.Answers["list"] = () => WebAnswer.Json("[1]");
        using var list = Fetch("http://service.test/list");
        Assert.Equal((WebResponse<DownloadHandlerBuffer>.ResponseStatus.Success, "[1]"), (list.Status, list.DownloadHandler!.Text));

        // No answer is set for this path, so the failure carries no status of its own.
        using var nobody = Fetch("http://service.test/other");
        Assert.Equal("DownloadHandlerBuffer. Status: UnknownError\n", new DownloadHandlerBufferException(nobody).Message);
        using var nowhere = Fetch("");
        Assert.Equal(WebResponse<DownloadHandlerBuffer>.ResponseStatus.URLEmpty, nowhere.Status);
        Assert.Equal("No Response", new DownloadHandlerBufferException(null).Message);
    }

    private WebResponse<DownloadHandlerBuffer> Fetch(string url) => run.Await(
        new WebRequest<DownloadHandlerBuffer>(url).Request<DownloadHandlerBuffer>(RootServices.Scheduler.AwaitRequest));
}
