/*
 * Hands out the device's model name and an identifier that outlives the process. GetDeviceUniqueId
 * looks first at the remembered value, then at the file, and only when neither holds an identifier
 * does it keep and store a fresh one. The helpers that read and write the file turn exceptions
 * into a message or a log entry, so the caller gets an identifier even when the disk fails.
 */
namespace Norvi.util.diagnostics;

/// <summary>What the application tells about itself and the device.</summary>
public static partial class Diagnostics
{
    private const int LengthOfGuid = 16;

    private static readonly PerRun<Known> State = new();

    public static string DeviceModelName => Device.Facts.Model;

    /// <summary>The identifier of this installation, made at the first start and kept in a file of its own.</summary>
    public static Guid GetDeviceUniqueId()
    {
        var known = State.Value;
        lock (known)
        {
            // Remembered before anything is logged: an error line may ask for the identifier again.
            if (known.DeviceUniqueId is { } present) return present;
            known.DeviceUniqueId = CreateDeviceUniqueId();
            var (stored, problem) = ReadDeviceUniqueId();
            // The file wins over the provisional value. Guid.Empty stands for nothing usable, so a
            // missing, short or unreadable file leaves the new identifier in place and has it
            // written below.
            if (stored != Guid.Empty) known.DeviceUniqueId = stored;
            if (problem is not null) PlatformDebug.VerboseError(problem);
            if (stored == Guid.Empty) StoreDeviceUniqueId(known.DeviceUniqueId.Value);
            return known.DeviceUniqueId.Value;
        }
    }

    public static Guid CreateDeviceUniqueId() => Guid.NewGuid();

    private static string FilePath => Path.Combine(Folders.Persistent, "deviceUniqueId");

    private static (Guid Stored, string? Problem) ReadDeviceUniqueId()
    {
        try
        {
            if (!File.Exists(FilePath)) return default;
            var bytes = File.ReadAllBytes(FilePath);
            if (bytes.Length < LengthOfGuid)
                return (Guid.Empty, $"Failed to read deviceUniqueId file, contains {bytes.Length} bytes where {LengthOfGuid} were expected: {FilePath}");
            // A file that is too long still counts: of 20 bytes the first 16 become the
            // identifier, the problem is logged, and the file stays as it is.
            var problem = bytes.Length == LengthOfGuid
                ? null
                : $"Attempting to read deviceUniqueId file, contains {bytes.Length} bytes where {LengthOfGuid} were expected: {FilePath}";
            return (new Guid(bytes.AsSpan(0, LengthOfGuid)), problem);
        }
        catch (Exception fault)
        {
            return (Guid.Empty, $"{fault.GetType().Name} reading the deviceUniqueId file: {fault.Message}");
        }
    }

    private static void StoreDeviceUniqueId(Guid identifier)
    {
        try
        {
            SafeFile.Write(FilePath, identifier.ToByteArray());
        }
        catch (Exception fault)
        {
            PlatformDebug.LogException(fault);
        }
    }

    private sealed class Known
    {
        public Guid? DeviceUniqueId;
    }
}
