using System.Globalization;
using System.Runtime.InteropServices;
using Microsoft.Win32;

namespace Norvi.Engine;

public enum DevicePlatform
{
    Other,
    Linux,
    Windows,
    MacOS,
}

/// <summary>What is known about the machine.</summary>
/// <param name="Model">The maker's name for it, or the kind of processor when it has none.</param>
/// <param name="Language">Code of the system's language, such as "en"; empty when the system tells none.</param>
/// <param name="Region">Code of the user's region, such as "GB"; empty when the system tells none.</param>
/// <param name="Locale">Language, script and region as the system names them, such as "zh-Hant-TW".</param>
public sealed record DeviceFacts(
    string Model, DevicePlatform Platform, string System, string Language, string Region, string Locale, long MemoryMegabytes, int Processors);

/// <summary>Facts about the machine that the program runs on. A test puts others in their place.</summary>
public static class Device
{
    private static readonly PerRun<Known> State = new();

    public static DeviceFacts Facts
    {
        get => State.Value.Facts;
        set => State.Value.Facts = value;
    }

    private sealed class Known
    {
        public DeviceFacts Facts { get; set; } = Ask();
    }

    private static DeviceFacts Ask()
    {
        var culture = CultureInfo.CurrentUICulture;
        var parts = culture.Name.Split('-');
        return new DeviceFacts(
            AskModel() is { Length: > 0 } model ? model : RuntimeInformation.ProcessArchitecture.ToString(),
            OperatingSystem.IsLinux() ? DevicePlatform.Linux
                : OperatingSystem.IsWindows() ? DevicePlatform.Windows
                : OperatingSystem.IsMacOS() ? DevicePlatform.MacOS
                : DevicePlatform.Other,
            RuntimeInformation.OSDescription,
            parts[0],
            parts.Skip(1).FirstOrDefault(part => part.Length == 2 || char.IsAsciiDigit(part[0])) ?? "",
            culture.Name,
            GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20,
            Environment.ProcessorCount);
    }

    private static string? AskModel()
    {
        try
        {
            if (OperatingSystem.IsLinux()) return File.ReadAllText("/sys/devices/virtual/dmi/id/product_name").Trim();
            if (OperatingSystem.IsWindows())
                return Registry.GetValue(@"HKEY_LOCAL_MACHINE\HARDWARE\DESCRIPTION\System\BIOS", "SystemProductName", null) as string;
            return null;
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException or System.Security.SecurityException)
        {
            return null;
        }
    }
}
