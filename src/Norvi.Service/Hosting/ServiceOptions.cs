namespace Norvi.Service.Hosting;

/// <summary>What the service is started with.</summary>
public sealed record ServiceOptions
{
    public const string Help = """
        Norvi's web service for one machine: accounts, progress and topics.

          --port NUMBER            where it listens, on this machine only; 5080 by default, 0 for any free port
          --data FOLDER            where accounts, settings and letters are kept
          --content FOLDER         where the catalogue and the bundles lie; those of the application by default
          --client-settings FILE   the application's settings, which get the service's keys and address;
                                   "service.json" in the application's data folder by default
          --built-in HANDLE        for the application, which starts it so: answer on this inherited socket, take the keys
                                   from standard input and end with it, have no samples, keep the log in the data folder
          --help                   this text
        """;

    private const int UsualPort = 5080;

    public int Port { get; init; } = UsualPort;
    public required string Data { get; init; }

    /// <summary>Null when there is none: the service then has no topics.</summary>
    public string? Content { get; init; }

    /// <summary>Null leaves the application's settings alone.</summary>
    public string? ClientSettings { get; init; }

    /// <summary>The socket on which the application has the service answer, when it runs beside it; else null.</summary>
    public int? InheritedSocket { get; init; }

    /// <summary>It runs beside the application, for a real learner: without samples, and without pages that play other parties.</summary>
    public bool IsBuiltIn { get; init; }

    /// <summary>The pair with which calls are signed, in place of the one in the data folder.</summary>
    public (string AccessKey, string SecretKey)? Keys { get; init; }

    /// <summary>Opens the page of a letter for the person at this computer. Null has letters written as files.</summary>
    public Action<Uri>? ShowLetter { get; init; }

    public TimeProvider Time { get; init; } = TimeProvider.System;

    /// <summary>Takes a line for each call and each fault.</summary>
    public Action<string> Log { get; init; } = static _ => { };

    /// <exception cref="ArgumentException">An option is unknown or has no usable value; the message says which.</exception>
    public static ServiceOptions Read(IEnumerable<string> arguments)
    {
        var options = new ServiceOptions
        {
            Data = OwnData("norvi-service"),
            Content = FindShippedContent(),
            ClientSettings = Path.Combine(ApplicationData, ClientSettingsFile.Name),
        };
        using var left = arguments.GetEnumerator();
        while (left.MoveNext())
        {
            var (name, value) = left.Current.Split('=', 2) is [var before, var after] ? (before, after) : (left.Current, null);
            if (value is null && left.MoveNext()) value = left.Current;
            if (string.IsNullOrEmpty(value)) throw new ArgumentException($"{name} needs a value. --help names the options.");
            options = name switch
            {
                "--port" when ushort.TryParse(value, out var port) => options with { Port = port },
                "--port" => throw new ArgumentException($"\"{value}\" is no port."),
                "--data" => options with { Data = Path.GetFullPath(value) },
                "--content" when Directory.Exists(value) => options with { Content = Path.GetFullPath(value) },
                "--content" => throw new ArgumentException($"There is no folder {value}."),
                "--client-settings" => options with { ClientSettings = Path.GetFullPath(value) },
                "--built-in" when int.TryParse(value, out var handle) =>
                    options with { IsBuiltIn = true, InheritedSocket = handle, ClientSettings = null },
                _ => throw new ArgumentException($"There is no option {name}. --help names them."),
            };
        }
        return options;
    }

    /// <summary>Where the application keeps its files, by the same rule.</summary>
    private static string ApplicationData =>
        Environment.GetEnvironmentVariable("NORVI_DATA") is { Length: > 0 } named ? Path.GetFullPath(named) : OwnData("norvi");

    private static string OwnData(string name)
    {
        var home = Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify);
        return Path.Combine(home.Length > 0 ? home : AppContext.BaseDirectory, name);
    }

    /// <summary>The content lies beside the program, or in a folder above it when it runs where it was built.</summary>
    private static string? FindShippedContent()
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder is not null; folder = folder.Parent)
        {
            var content = Path.Combine(folder.FullName, "content");
            if (File.Exists(Path.Combine(content, "Content", "manifest.json"))) return content;
        }
        return null;
    }
}
