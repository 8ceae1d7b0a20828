using System.Text.RegularExpressions;
using Norvi.util.webapi.platform;

namespace Norvi.Tests.Shared.Records;

/// <summary>
/// The JSON of every call, as the service and the application have agreed on it. Each text is read into its record and
/// must come out unchanged: a member that is missing, misnamed, of another type or out of place shows at once.
/// The tables stand in the files beside this one, a row for each body and each reply.
/// </summary>
public partial class WireFormatTests
{
    private const string Id = "\"0a1b2c3d-4e5f-6071-8293-a4b5c6d7e8f9\"";
    private const string NoId = "\"00000000-0000-0000-0000-000000000000\"";
    private const string Date = "\"2019-05-02T10:11:12.5000000Z\"";
    private const string NoDate = "\"0001-01-01T00:00:00.0000000\"";

    /// <summary>A date that may be missing has the shorter form.</summary>
    private const string OptionalDate = "\"2019-05-02T10:11:12.5Z\"";

    private const string Build = """
        {"DebugBuild":true,"BuildPlatform":6,"HostEnvironment":4,"RuntimePlatform":2,"Version":"3.8.9",
        "BuildCommit":"c0ffee","BuildBranch":"Release","BuildMachineId":"desk"}
        """;

    private const string Features = """
        {"DisableBlackboard":true,"DisableInvites":false,"LanguageKioskMode":null,
        "DisableMailingConsentRequest":true,"DisablePhrasebook":null}
        """;

    [Theory]
    [MemberData(nameof(Accounts))]
    [MemberData(nameof(Progress))]
    [MemberData(nameof(ContentAndReports))]
    public void A_record_comes_out_as_it_went_in(string json, Func<string, string?> readAndWrite)
    {
        var text = LineBreaks().Replace(json, "");

        Assert.Equal(text, readAndWrite(text));
    }

    private static TheoryDataRow<string, Func<string, string?>> Call<T>(string path, string json) =>
        new(json, text => new JsonSerializer().Serialize(new JsonSerializer().Deserialize<T>(text)))
        {
            TestDisplayName = $"{path}: {typeof(T).Name}",
        };

    [GeneratedRegex(@"\n\s*")]
    private static partial Regex LineBreaks();
}
