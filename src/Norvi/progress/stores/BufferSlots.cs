using Google.FlatBuffers;

namespace Norvi.app.user;

/// <summary>Helps to verify binary records before they are read, and to read what newer ones have besides.</summary>
internal static class BufferSlots
{
    /// <summary>Stands for the minimum date: a field of 0 is left out, as earlier versions do.</summary>
    private const long Never = 1;

    /// <summary>Where a table's list of fields has the field of this number.</summary>
    public static short Slot(int field) => (short)(4 + (2 * field));

    /// <summary>Writes a time into a field that follows those of earlier versions, who pass over it.</summary>
    public static void AddTime(FlatBufferBuilder builder, int field, DateTime time) => builder.AddLong(field, Math.Max(Never, time.Ticks), 0);

    /// <summary>The time in the root's field of this number, or null when an earlier version has written the record.</summary>
    public static DateTime? GetTime(ByteBuffer buffer, int field)
    {
        var root = GetRoot(buffer);
        var place = root.__offset(Slot(field));
        if (place == 0) return null;
        var ticks = buffer.GetLong(root.bb_pos + place);
        return new DateTime(ticks == Never ? 0 : ticks, DateTimeKind.Utc);
    }

    /// <summary>The bytes in the root's field of this number, or null.</summary>
    public static byte[]? GetBytes(ByteBuffer buffer, int field) => GetRoot(buffer).__vector_as_array<byte>(Slot(field));

    /// <summary>Writes the content of a field that is to hold bytes.</summary>
    public static VectorOffset AddBytes(FlatBufferBuilder builder, byte[] bytes)
    {
        builder.StartVector(sizeof(byte), bytes.Length, sizeof(byte));
        builder.Add(bytes);
        return builder.EndVector();
    }

    private static Table GetRoot(ByteBuffer buffer) => new(buffer.GetInt(buffer.Position) + buffer.Position, buffer);
}
