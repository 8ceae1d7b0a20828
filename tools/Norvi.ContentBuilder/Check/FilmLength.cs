/*
 * Finds the movie header of an MP4 film by walking its boxes, first to "moov" and then to "mvhd"
 * within it, and works out the playing time from the time scale and duration there.
 */
using System.Buffers.Binary;

namespace Norvi.ContentBuilder.Check;

/// <summary>Reads how long an MP4 file plays, from its header.</summary>
public static class FilmLength
{
    /// <returns>Milliseconds.</returns>
    public static long Of(ReadOnlySpan<byte> film)
    {
        // A box that is not found comes back empty, and so does a search within it, so the length
        // test below covers both.
        var header = Box(Box(film, "moov"u8), "mvhd"u8);
        if (header.Length < 20 || header[0] != 0)
            throw new InvalidDataException("a video has no readable header");
        // Duration times 1000 by units per second: 1500 units at 600 per second give 2500 ms. The
        // long factor keeps the product from overflowing.
        return BinaryPrimitives.ReadUInt32BigEndian(header[16..]) * 1000L / BinaryPrimitives.ReadUInt32BigEndian(header[12..]);
    }

    private static ReadOnlySpan<byte> Box(ReadOnlySpan<byte> file, ReadOnlySpan<byte> name)
    {
        while (file.Length >= 8)
        {
            // The size counts the 8 bytes of size and name. The lower bound makes each round move
            // on, the upper one keeps the slices within the data.
            var size = (int)Math.Clamp(BinaryPrimitives.ReadUInt32BigEndian(file), 8, file.Length);
            if (file.Slice(4, 4).SequenceEqual(name))
                return file[8..size];
            file = file[size..];
        }

        return default;
    }
}
