namespace Norvi.Service.Hosting;

/// <summary>The service's secrets, made at its first start.</summary>
internal sealed class ServiceKeys
{
    public const string FileName = "keys.json";
    private const int LinkKeyLength = 32;

    /// <summary>The pair with which applications sign.</summary>
    public string AccessKey { get; set; } = "";

    public string SecretKey { get; set; } = "";

    /// <summary>Signs addresses that the service gives out. It never leaves the service.</summary>
    public string LinkKey { get; set; } = "";

    /// <exception cref="InvalidDataException">The file of keys can't be used.</exception>
    public static ServiceKeys Open(string folder)
    {
        var path = Path.Combine(folder, FileName);
        var keys = JsonFile.ReadOrCreate(path, Create, secret: true);
        return keys is { AccessKey.Length: > 0, SecretKey.Length: > 0, LinkKey.Length: > 0 }
            ? keys
            : throw new InvalidDataException($"{path} lacks a key.");
    }

    private static ServiceKeys Create()
    {
        var pair = Credentials.NewCredentials();
        return new ServiceKeys
        {
            AccessKey = pair.AccessKey!,
            SecretKey = pair.SecretKey!,
            LinkKey = Utility.GetRandomHexString(LinkKeyLength),
        };
    }
}
