namespace Norvi.Engine;

/// <summary>What the program was started with: options of the form <c>--name=value</c> or <c>--name</c>, and a link to open.</summary>
public static class Launch
{
    private static readonly PerRun<LaunchArguments> State = new();

    /// <summary>The first argument that is no option, or null.</summary>
    public static string? Link => State.Value.Link;

    /// <summary>Value of an option: empty when it was given without one, null when it was not given.</summary>
    public static string? Option(string name) => State.Value.Options.GetValueOrDefault(name);

    /// <summary>The member that an option names, in any letter case.</summary>
    public static T Option<T>(string name, T otherwise) where T : struct, Enum =>
        Enum.TryParse<T>(Option(name), ignoreCase: true, out var value) ? value : otherwise;

    public static void Read(IEnumerable<string> arguments)
    {
        var read = State.Value;
        foreach (var argument in arguments)
        {
            if (!argument.StartsWith("--", StringComparison.Ordinal))
            {
                read.Link ??= argument;
                continue;
            }
            var parts = argument[2..].Split('=', 2);
            read.Options[parts[0]] = parts.Length == 2 ? parts[1] : "";
        }
    }

    private sealed class LaunchArguments
    {
        public Dictionary<string, string> Options { get; } = [];
        public string? Link { get; set; }
    }
}
