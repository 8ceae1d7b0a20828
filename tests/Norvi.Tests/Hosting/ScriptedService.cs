using System.Text.Json;
using Norvi.Engine;
using Norvi.util;

namespace Norvi.Tests.Hosting;

/// <summary>Plays the web service: it answers by path, and can't be reached for any path that it does not know.</summary>
public sealed class ScriptedService
{
    /// <summary>Calls that reached the service, oldest first.</summary>
    public List<WebCall> Calls { get; } = [];

    public IEnumerable<string> Paths => Calls.Select(PathOf);

    public Dictionary<string, Func<WebAnswer>> Answers { get; } = new()
    {
        ["time/get_server_time"] = () => ServerTime(),
        ["analytics/get_analytics_message_class"] = () => WebAnswer.Json("{}"),
        ["errorLog/add_error"] = () => WebAnswer.Json("{}"),
    };

    /// <summary>What the application is set up with beside the address and the keys.</summary>
    public Dictionary<string, string> Settings { get; } = [];

    public ScriptedWeb Web => new() { Script = Answer };

    /// <summary>Has the application of this data folder call the service at this address.</summary>
    public static void Configure(string dataFolder, string address = "http://service.test", Dictionary<string, string>? further = null) =>
        File.WriteAllText(Path.Combine(dataFolder, ServiceSettings.FileName), JsonSerializer.Serialize(new Dictionary<string, string>(further ?? [])
        {
            ["LIVE_API"] = address,
            ["AccessKey"] = "ABCDEFGHIJ0123456789",
            ["SecretKey"] = "abcdefghijklmnopqrstuvwxyzABCDEFGHIJ0123",
        }));

    /// <summary>The reply of the service's clock, so many seconds ahead of the device's.</summary>
    public static WebAnswer ServerTime(double secondsAhead = 0)
    {
        var ticks = Clock.UtcNow.AddSeconds(secondsAhead).Ticks;
        return WebAnswer.Json($$"""{"ServerTicks":{{ticks}},"ServerT2":{{ticks}},"ServerT3":{{ticks}}}""");
    }

    /// <summary>The catalogue that the application is shipped with, as the service's. Nobody stays signed in without one.</summary>
    public static WebAnswer ShippedCatalogue() =>
        WebAnswer.Json(File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "content", "Resources", "Embedded Core Data.json")));

    private static string PathOf(WebCall call) => call.Address.AbsolutePath.TrimStart('/');

    private WebAnswer Answer(WebCall call)
    {
        Calls.Add(call);
        return Answers.TryGetValue(PathOf(call), out var answer) ? answer() : WebAnswer.NoConnection;
    }
}
