using System.Text;

namespace Norvi.util.webapi.platform;

/// <summary>Turns records into Base64 text and back.</summary>
public interface ISerializerBase64
{
    Encoding? Encoding { get; set; }
    string? SerializeToBase64<T>(T? obj);
    T? DeserializeFromBase64<T>(string? input);
}
