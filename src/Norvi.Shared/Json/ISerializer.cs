namespace Norvi.util.webapi.platform;

/// <summary>Turns records into text and back.</summary>
public interface ISerializer
{
    string? Serialize<T>(T? obj);
    T? Deserialize<T>(string? input);
}
