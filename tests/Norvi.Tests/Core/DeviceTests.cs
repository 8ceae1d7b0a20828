/*
 * Checks what is derived from the device: padding and resolution from its model, fonts for the
 * faces, and an identifier kept in a file. Each test opens a TestRun of its own, whose screen size
 * and recorded faults it relies on. The temporary folder outlives the runs within a test, which
 * lets the identifier test start the application twice on the same data.
 */
using Norvi.Engine;
using Norvi.shared.models;
using Norvi.Tests.Hosting;
using Norvi.util.device;
using Norvi.util.diagnostics;
using Norvi.util.fonts;

namespace Norvi.Tests.Core;

[Collection(ApplicationTests.Name)]
public sealed class DeviceTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("norvi-test").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    /// <summary>
    /// The last number is the resolution the device reports, which need not be the one passed in:
    /// 460 becomes 458 for the first model, and 0 becomes 96 and is marked as falsified.
    /// </summary>
    [Theory]
    [InlineData("iPhone14,2", 460, true, true, 458)]
    [InlineData("iPhone12,1", 326, true, true, 326)]
    [InlineData("iPhone10,3", 326, true, true, 326)]
    [InlineData("iPhone10,1", 326, false, false, 326)]
    [InlineData("ipad8,1", 264, true, false, 264)]
    [InlineData("Desk", 0, false, false, 96)]
    public void Models_tell_their_padding_and_resolution(string model, float dpi, bool bottom, bool extra, float expected)
    {
        using var run = new TestRun(800, 600);
        var device = new DeviceSpecifier(model, screenDPI: dpi);
        Assert.Equal((bottom, extra, expected), (device.RequiresBottomPadding, device.RequiresExtraPadding, device.DPI));
        Assert.Equal(dpi == 0, device.DPIIsFalsified);
    }

    [Fact]
    public void A_hand_held_device_without_a_resolution_gets_an_estimate()
    {
        using var run = new TestRun(1080, 1920);
        Assert.Equal(375, new DeviceSpecifier("", DeviceType.Handheld, RuntimePlatform.Unknown, 0).DPI);
    }

    [Fact]
    public void Every_face_of_the_languages_has_a_font()
    {
        using var run = new TestRun();
        Scene.Root.Add<FontManager>();
        // Unused is left out because asking for its font throws, as the last assertion shows.
        foreach (var face in Enum.GetValues<Norvi.shared.models.FontFace>().Where(face => face != Norvi.shared.models.FontFace.Unused))
            Assert.Equal(face.ToString(), FontManager.Instance!.GetFont(face).mFont.ToString());
        Assert.Throws<KeyNotFoundException>(() => FontManager.Instance!.GetFont(Norvi.shared.models.FontFace.Unused));
    }

    /// <summary>
    /// No file gives a new identifier without a fault, 10 bytes are too few and are replaced with
    /// one fault logged, and 20 bytes are kept, their first 16 being the identifier.
    /// </summary>
    [Theory]
    [InlineData(0, 0, true)]
    [InlineData(10, 1, true)]
    [InlineData(20, 1, false)]
    public void The_installation_keeps_its_identifier(int length, int errors, bool renewed)
    {
        var path = Path.Combine(folder, "deviceUniqueId");
        var present = Enumerable.Range(1, length).Select(value => (byte)value).ToArray();
        if (length > 0) File.WriteAllBytes(path, present);
        Guid first;
        using (var run = new TestRun())
        {
            Folders.Use(folder);
            first = Diagnostics.GetDeviceUniqueId();
            Assert.Equal(errors, run.Faults.Count);
        }
        // A second run on the same folder stands for a restart, so the identifier has to come from
        // the file.
        using (new TestRun())
        {
            Folders.Use(folder);
            Assert.Equal(first, Diagnostics.GetDeviceUniqueId());
        }
        Assert.Equal(renewed, !File.ReadAllBytes(path).SequenceEqual(present));
        if (!renewed) Assert.Equal(new Guid(present.AsSpan(0, 16)), first);
    }
}
