using System.Buffers;
using System.Text;

namespace Norvi.shared.core;

/// <summary>The one way in which text is encoded for addresses and for signatures.</summary>
public static class UrlText
{
    private static readonly SearchValues<byte> Plain =
        SearchValues.Create("0123456789abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ()*-._~"u8);

    /// <summary>A space becomes "+"; every byte that is not plain becomes "%" and two lower-case hex digits.</summary>
    public static string Encode(string text)
    {
        var encoded = new StringBuilder(text.Length);
        foreach (var value in Encoding.UTF8.GetBytes(text))
        {
            if (value == ' ') encoded.Append('+');
            else if (Plain.Contains(value)) encoded.Append((char)value);
            else encoded.Append('%').Append(value.ToString("x2"));
        }
        return encoded.ToString();
    }
}
