/*
 * Starts the app for a stored learner whose session renewal asks for device diagnostics, and
 * examines the single upload that follows. Names and order of the facts are compared by hash, some
 * values as text, and the launch token must not appear.
 */
using System.Globalization;
using System.Text.Json.Nodes;
using Norvi.app.activities.browse;
using Norvi.Engine;
using Norvi.shared.core;
using Norvi.Tests.Hosting;

namespace Norvi.Tests.Reports;

[Collection(ApplicationTests.Name)]
public sealed class DiagnosticsTests
{
    /// <summary>Of the keys that the service knows, in its order, joined by spaces.</summary>
    private const string KnownKeys = "cc45efca7fd4d4d816aa36a275523bbbc00821c7";

    [Fact]
    public void A_service_that_asks_gets_every_fact_in_order_and_in_no_locale()
    {
        using var folder = StoredLearner.Leave();
        var renewal = JsonNode.Parse(StoredLearner.Renewal().Body)!;
        // This flag in the renewal's answer is what makes the app send the facts.
        renewal["SendDeviceDiagnostics"] = true;
        var service = new ScriptedService { Answers = { [StoredLearner.TokenCall] = () => WebAnswer.Json(renewal.ToJsonString()) } };
        // German writes a decimal comma, so a value formatted by locale would show as "120,5".
        CultureInfo.CurrentCulture = new CultureInfo("de-DE");
        using var app = new TestApp(folder.Path, service, beforeStart: () =>
        {
            ((OffscreenHost)App.Host).Dpi = 120.5f;
            Launch.Read(["?token=s3cret"]);
        });
        app.UntilShown<BrowseActivity>();

        var sent = Assert.Single(service.Calls, call => call.Address.AbsolutePath == "/user/device_diagnostics").Text;
        var facts = JsonNode.Parse(sent)!["DeviceDiagnostics"]!.AsObject();
        // Adding, renaming or moving a key changes the hash, so KnownKeys must change with the
        // list.
        Assert.Equal(KnownKeys, SHA1.GetSHA1Hash(string.Join(' ', facts.Select(fact => fact.Key))));
        string[] samples = ["Screen.dpi", "Screen.width", "DateTime.UtcNow", "Path.GetInvalidFileNameChars", "Environment.NewLine", "Application.sandboxType"];
        Assert.Equal(
            ["120.5", "1280", "2026-01-02 03:04:05Z", "2 elements: { 0x00, '/' }", "1 elements: { 0x0a }", "[null]"],
            samples.Select(key => (string?)facts[key]));
        Assert.DoesNotContain("s3cret", sent);
    }
}
