using System.Buffers.Binary;
using System.IO.Compression;
using SkiaSharp;

namespace Norvi.ContentBuilder.Pictures;

/// <summary>
/// Writes flat drawings as PNG with a palette of 256 colours, a third as large as with full colours.
/// Such drawings have few colours; only the many shades of their soft edges are brought together.
/// </summary>
public static class PalettePng
{
    /// <summary>The largest distance between a colour and its place in the palette that nobody sees.</summary>
    private const int MostDifference = 20;

    /// <returns>The file, or null when the picture has too many colours for a palette.</returns>
    public static byte[]? Encode(SKPixmap pixels)
    {
        var colours = pixels.GetPixelSpan<Shade>().ToArray();
        var byUse = colours.CountBy(colour => colour)
            .OrderByDescending(pair => pair.Value).ThenBy(pair => pair.Key.Value).Select(pair => pair.Key).ToList();
        for (var difference = 0; difference <= MostDifference; difference += 2)
        {
            if (Palette(byUse, difference) is { } palette)
                return Write(pixels.Width, pixels.Height, palette, colours, byUse);
        }

        return null;
    }

    /// <summary>The most used colours that differ from each other by more than the given distance, if they fit.</summary>
    private static List<Shade>? Palette(List<Shade> byUse, int difference)
    {
        var palette = new List<Shade>();
        foreach (var colour in byUse)
        {
            if (palette.Exists(chosen => chosen.Distance(colour) <= difference * difference))
                continue;
            if (palette.Count == 256)
                return null;
            palette.Add(colour);
        }

        // Colours that let something through come first, so that the list of their strengths stays short.
        return [.. palette.OrderBy(colour => colour.Alpha)];
    }

    private static byte[] Write(int width, int height, List<Shade> palette, Shade[] pixels, List<Shade> colours)
    {
        var places = colours.ToDictionary(colour => colour, colour => (byte)palette.IndexOf(palette.MinBy(colour.Distance)));
        using var rows = new MemoryStream();
        using (var packed = new ZLibStream(rows, CompressionLevel.SmallestSize, leaveOpen: true))
        {
            var row = new byte[width + 1];
            for (var y = 0; y < height; y++)
            {
                for (var x = 0; x < width; x++)
                    row[x + 1] = places[pixels[(y * width) + x]];
                packed.Write(row);
            }
        }

        var header = new byte[13];
        BinaryPrimitives.WriteInt32BigEndian(header, width);
        BinaryPrimitives.WriteInt32BigEndian(header.AsSpan(4), height);
        header[8] = 8;
        header[9] = 3;

        using var file = new MemoryStream();
        file.Write([0x89, (byte)'P', (byte)'N', (byte)'G', 0x0d, 0x0a, 0x1a, 0x0a]);
        Chunk(file, "IHDR"u8, header);
        Chunk(file, "PLTE"u8, [.. palette.SelectMany(colour => colour.Plain)]);
        if (palette[0].Alpha < 255)
            Chunk(file, "tRNS"u8, [.. palette.Select(colour => colour.Alpha).TakeWhile(alpha => alpha < 255)]);
        Chunk(file, "IDAT"u8, rows.ToArray());
        Chunk(file, "IEND"u8, []);
        return file.ToArray();
    }

    private static void Chunk(Stream file, ReadOnlySpan<byte> name, byte[] content)
    {
        Span<byte> number = stackalloc byte[4];
        BinaryPrimitives.WriteInt32BigEndian(number, content.Length);
        file.Write(number);
        file.Write(name);
        file.Write(content);
        BinaryPrimitives.WriteUInt32BigEndian(number, Checksum([.. name, .. content]));
        file.Write(number);
    }

    private static uint Checksum(byte[] bytes)
    {
        var sum = uint.MaxValue;
        foreach (var value in bytes)
        {
            sum ^= value;
            for (var bit = 0; bit < 8; bit++)
                sum = (sum >> 1) ^ (0xEDB88320 & (0 - (sum & 1)));
        }

        return ~sum;
    }

    /// <summary>A pixel as Skia keeps it: the colour already multiplied by its strength.</summary>
    private readonly record struct Shade(uint Value)
    {
        public byte Alpha => (byte)(Value >> 24);

        /// <summary>Red, green and blue as PNG wants them, not multiplied.</summary>
        public IEnumerable<byte> Plain
        {
            get
            {
                for (var shift = 0; shift < 24; shift += 8)
                {
                    var multiplied = (Value >> shift) & 255;
                    yield return Alpha == 0 ? (byte)0 : (byte)Math.Min(255, ((multiplied * 255) + (Alpha / 2u)) / Alpha);
                }
            }
        }

        public int Distance(Shade other)
        {
            var sum = 0;
            for (var shift = 0; shift < 32; shift += 8)
            {
                var difference = (int)((Value >> shift) & 255) - (int)((other.Value >> shift) & 255);
                sum += difference * difference;
            }

            return sum;
        }
    }
}
