/*
 * Checks how BuildInfo travels as JSON, how it prints itself, and how its version text is formed.
 */
using System.Text.Json;
using Norvi.shared.models;
using JsonSerializer = Norvi.util.webapi.platform.JsonSerializer;

namespace Norvi.Tests.Shared;

public class BuildInfoTests
{
    [Fact]
    public void The_service_reads_which_build_has_called()
    {
        const string text =
            """{"DebugBuild":false,"BuildPlatform":6,"HostEnvironment":4,"RuntimePlatform":2,"Version":"3.8","BuildCommit":"c",""" +
            "\"BuildBranch\":\"b\",\"BuildMachineId\":\"m\"}";
        var serializer = new JsonSerializer();

        var build = serializer.Deserialize<BuildInfo>(text)!;

        // Comparing the text itself fixes the order of the members and keeps enums as numbers,
        // while ToString gives their names: HostEnvironment 4 prints as Live.
        Assert.Equal(text, serializer.Serialize(build));
        Assert.Equal(
            "Version: 3.8|BuildBranch: b|BuildCommit: c|HostEnvironment: Live|DebugBuild: False|BuildMachineId: m|" +
            "BuildPlatform: StandaloneWindows64|RuntimePlatform: Windows",
            build.ToString().ReplaceLineEndings("|"));
    }

    [Fact]
    public void This_build_knows_its_version()
    {
        Assert.Matches(@"^\d+\.\d+\.\d+$", new BuildInfo(eServiceHost.Live).Version);
        // A missing third part is left out together with its dot, so 3, 8 and null give "3.8".
        Assert.Equal("3.8", BuildInfo.VersionText(3, 8, null));
        Assert.True(Guid.TryParse(BuildInfo.ConstantMachineId, out _));
    }
}
