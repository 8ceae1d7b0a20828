/*
 * Checks where the application finds its servers: built-in settings, a file that overrides them,
 * and an override for editor tools. Each test has its own folder, which the constructor makes the
 * application's, and writes the settings file there before it first asks for a setting.
 * ServerConfiguration turns the settings into addresses, while ServiceSettings reports a bad file
 * by an exception. The last test leaves files aside and follows the contexts by which tools take
 * turns.
 */
using Norvi.Engine;
using Norvi.shared.models;
using Norvi.Tests.Hosting;
using Norvi.util;

namespace Norvi.Tests.Core;

[Collection(ApplicationTests.Name)]
public sealed class ServiceSettingsTests : IDisposable
{
    private readonly TestRun run = new();
    private readonly TemporaryFolder folder = new();

    public ServiceSettingsTests() => Folders.Use(folder.Path);

    public void Dispose()
    {
        run.Dispose();
        folder.Dispose();
    }

    [Fact]
    public void Without_a_file_the_hosts_lead_nowhere()
    {
        Assert.Equal("https://api.norvi.invalid/errorLog/add_error", ServerConfiguration.GetApiEndpoint("errorLog/add_error").AbsoluteUri);
        Assert.True(ServiceSettings.IsNowhere(ServerConfiguration.ApiEndpoint));
        Assert.True(ServiceSettings.IsNowhere(ServerConfiguration.ServicesEndpoint));
        Assert.Equal("https://norvi.example/support", ServerConfiguration.SupportUrl);
        Assert.Throws<ArgumentException>(() => ServerConfiguration.GetApiEndpoint(""));
    }

    [Fact]
    public void A_file_replaces_what_it_names()
    {
        var builtIn = new ServiceSettings();
        // Covers the ways an entry is treated: an address with scheme and port stays as it is, a
        // bare host gets https, null keeps the built-in value, and an unknown name is ignored.
        Write("""{ "LIVE_API": "http://localhost:5080", "LIVE_SERVICES": "pages.example", "AccessKey": "A", "IV": null, "Other": [1] }""");
        Assert.Equal("http://localhost:5080/user/logout", ServerConfiguration.GetApiEndpoint("user/logout").AbsoluteUri);
        Assert.Equal("https://pages.example/", ServerConfiguration.ServicesEndpoint.AbsoluteUri);
        // Records are compared by their values, so this also shows that no other setting has
        // changed.
        Assert.Equal(builtIn with { LIVE_API = "http://localhost:5080", LIVE_SERVICES = "pages.example", AccessKey = "A" }, ServiceSettings.Current);
    }

    /// <summary>
    /// The second IV has 16 characters, but the "ŝ" is not ASCII and takes two bytes in UTF-8, so
    /// counting characters would not be enough. Where no single setting is to blame, the message
    /// names the line, the repetition or the file.
    /// </summary>
    [Theory]
    [InlineData("""{ "FILE_KEY": "short" }""", "FILE_KEY")]
    [InlineData("""{ "IV": "fifteen letters" }""", "IV")]
    [InlineData("""{ "IV": "sixteen letterŝ!" }""", "IV")]
    [InlineData("""{ "LIVE_API": "no host" }""", "LIVE_API")]
    [InlineData("""{ "AccessKey": 5 }""", "AccessKey")]
    [InlineData("""{ "AccessKey": """, "line 1")]
    [InlineData("""{ "IV": null, "IV": null }""", "twice")]
    [InlineData("[]", "service.json")]
    public void Settings_that_cannot_be_used_name_the_culprit(string text, string named)
    {
        Write(text);
        var message = Assert.Throws<InvalidDataException>(() => ServiceSettings.Current).Message;
        Assert.Contains(named, message);
        // The message is broken into lines of at most 60 characters, which may split the path, so
        // the breaks are taken out before comparing.
        Assert.EndsWith(folder.Path, message.Replace("\n", ""));
        Assert.All(message.Split('\n'), line => Assert.InRange(line.Length, 0, 60));
    }

    [Theory]
    [InlineData(eServiceHost.Unknown)]
    [InlineData(eServiceHost.LocalHost)]
    public void An_environment_without_a_host_is_refused(eServiceHost environment) =>
        Assert.Equal(
            $"The specified eServiceHost value is not supported: {environment}",
            Assert.Throws<NotSupportedException>(() => ServerConfiguration.ChooseHost(environment, "a", "b", "c")).Message);

    [Fact]
    public void One_tool_at_a_time_switches_the_environments()
    {
        var host = (IReadonlyServiceHost)EditorServiceHost.GetServiceHostContextRetriever();
        var first = run.Await(EditorServiceHost.GetServiceHostContextRetriever().GetContext());
        // Asked for while the first context is held, so it stays pending until that one is
        // disposed.
        var second = EditorServiceHost.GetServiceHostContextRetriever().GetContext();
        first.OverrideHost(eServiceHost.Dev, eServiceHost.Staging);
        // A second override by the same context replaces the first.
        first.OverrideHost(eServiceHost.Dev, eServiceHost.Dev);
        run.NextFrame();
        Assert.False(second.IsCompleted);
        Assert.Equal((eServiceHost.Dev, eServiceHost.Dev), (host.API, host.Services));

        first.Dispose();
        // Disposing again must not pass the turn on once more: the third request below would then
        // complete while the second context is still held.
        first.Dispose();
        run.Await(second);
        // The end of the first context has also undone its override.
        Assert.Equal((eServiceHost.Live, eServiceHost.Live), (host.API, host.Services));
        var third = EditorServiceHost.GetServiceHostContextRetriever().GetContext();
        run.NextFrame();
        Assert.False(third.IsCompleted);
    }

    private void Write(string text) => File.WriteAllText(folder[ServiceSettings.FileName], text);
}
