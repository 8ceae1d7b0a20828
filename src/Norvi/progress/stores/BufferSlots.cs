namespace Norvi.app.user;

/// <summary>Helps to verify binary records before they are read.</summary>
internal static class BufferSlots
{
    /// <summary>Where a table's list of fields has the field of this number.</summary>
    public static short Slot(int field) => (short)(4 + (2 * field));
}
