using System.Text.Json.Nodes;

namespace Norvi.Service.Hosting;

/// <summary>Has the application on this machine talk to the service.</summary>
internal static class ClientSettingsFile
{
    public const string Name = "service.json";

    private static readonly string[] OutsideSites = ["FacebookSite", "FacebookMobileSite", "FacebookMainSite", "AppleIdSite", "AppleMainSite"];

    /// <summary>Writes address and keys into the application's settings, and leaves everything else in them alone.</summary>
    /// <exception cref="InvalidDataException">The present settings can't be read, so they are not touched.</exception>
    public static void Write(string path, Uri address, ServiceKeys keys)
    {
        var settings = File.Exists(path) ? JsonFile.ReadObject(path) : [];
        var before = settings.ToJsonString();
        var host = address.GetLeftPart(UriPartial.Authority);
        // A help desk of the learner's own stays; the service has pages for everybody else.
        if (settings["SupportHost"] is null || JsonNode.DeepEquals(settings["SupportHost"], settings["LIVE_API"])) settings["SupportHost"] = host;
        settings["LIVE_API"] = host;
        settings["LIVE_SERVICES"] = host;
        // The service plays the outside parties too.
        foreach (var site in OutsideSites) settings[site] = host;
        (settings["FacebookAppId"], settings["AppleServiceId"]) = ("norvi-local", "norvi-local");
        settings["AccessKey"] = keys.AccessKey;
        settings["SecretKey"] = keys.SecretKey;
        if (settings.ToJsonString() != before) JsonFile.Write(path, settings, secret: true);
    }
}
