/*
 * Checks how a screen is classed by its size in inches and how lengths, text sizes, window sizes
 * and grid columns are worked out. GetDeviceClass yields a primary and a secondary class with a
 * weight between them, and the presets use such a DeviceInterpolation to mix the values of both.
 * Screen serves as the device in the first theory, while the tests that need settings, a scene or
 * a window create a TestRun and dispose of it.
 */
using System.Numerics;
using Norvi.app.ui;
using Norvi.app.user;
using Norvi.Engine;
using Norvi.shared.models;
using Norvi.Tests.Hosting;
using Norvi.util.device;
using static Norvi.app.ui.ResolutionSettings;
using IntPreset = Norvi.app.ui.DynamicLayoutIntData.Preset;
using TextPreset = Norvi.app.ui.DynamicTextStyleData.TextStylePreset;

namespace Norvi.Tests.Ui;

[Collection(ApplicationTests.Name)]
public sealed class DeviceClassTests
{
    /// <summary>
    /// Pixels divided by dpi give the inches: 1080 by 2400 at 400 is 2.7 by 6, and 1920 by 1080 at
    /// 96 is 20 by 11.25. Turning the first screen changes nothing, whereas 1536 by 2048 goes from
    /// Small_Portrait to Small_Landscape when turned.
    /// </summary>
    [Theory]
    [InlineData(1080, 2400, 400, DeviceClass.Handheld_Medium, DeviceClass.Handheld_Small, 0.015)]
    [InlineData(2400, 1080, 400, DeviceClass.Handheld_Medium, DeviceClass.Handheld_Small, 0.015)]
    [InlineData(1536, 2048, 264, DeviceClass.Small_Portrait, DeviceClass.Handheld_Medium, 0.367)]
    [InlineData(2048, 1536, 264, DeviceClass.Small_Landscape, DeviceClass.Handheld_Medium, 0.367)]
    [InlineData(1920, 1080, 96, DeviceClass.Large_Landscape, DeviceClass.Medium_Landscape, 0.1)]
    [InlineData(2560, 1600, 96, DeviceClass.Large_Landscape, DeviceClass.Medium_Landscape, 0)]
    [InlineData(1280, 800, 160, DeviceClass.Small_Landscape, DeviceClass.Handheld_Medium, 0.4)]
    [InlineData(750, 1334, 326, DeviceClass.Handheld_Small, DeviceClass.Handheld_Medium, 0.475)]
    [InlineData(450, 450, 100, DeviceClass.Handheld_Medium, DeviceClass.Handheld_Medium, 0.5)]
    public void The_size_in_inches_makes_the_class(int width, int height, float dpi, DeviceClass primary, DeviceClass secondary, double weight)
    {
        var device = GetDeviceClass(new Screen(width, height, dpi));
        Assert.Equal((primary, secondary), (device.Primary, device.Secondary));
        Assert.Equal(weight, device.InterpolationValue, 0.001);
    }

    [Fact]
    public void Lengths_and_texts_lie_between_those_of_both_classes()
    {
        using var run = new TestRun();
        var towardsSmall = new DeviceInterpolation(DeviceClass.Handheld_Medium, DeviceClass.Handheld_Small, 0.4f);
        Assert.Equal(32, DynamicLayoutIntData.GetValue(IntPreset.Standard_Button_Height).GetValue(towardsSmall));
        var portrait = new DeviceInterpolation(DeviceClass.Small_Portrait, DeviceClass.Small_Landscape, 0);
        Assert.Equal(36, DynamicLayoutIntData.GetValue(IntPreset.Navigation_Bar_Height).GetValue(portrait));
        var halfway = new DeviceInterpolation(DeviceClass.Handheld_Medium, DeviceClass.Handheld_Small, 0.5f);
        Assert.Equal(13, DynamicTextStyleData.GetStylePreset(TextPreset.Standard).GetSize(halfway));
        Assert.Equal(new Vector2(270, 492), DynamicLayoutVectorData.GetValue(DynamicLayoutVectorData.Preset.Modal).GetValue(halfway));

        // The same preset at the same weight now gives 19 instead of 13, so a size must not be
        // kept from before the setting changed.
        UserDataManager.UserProfileData.SetFontSizeSetting(UserProfileData.FontSizeSetting.xLarge);
        Assert.Equal(19, DynamicTextStyleData.GetStylePreset(TextPreset.Standard).GetSize(halfway));
        Assert.Equal(18, DynamicLayoutIntData.GetValue(IntPreset.Standard_Text).GetValue(null));
        Assert.Empty(run.Faults);
    }

    /// <summary>
    /// The offset is added before the factor is applied: (7 + 2) * 1.5 = 13.5 goes up to 14, and (8
    /// - 3) * 0.5 = 2.5 goes down to 2, each to the even neighbour.
    /// </summary>
    [Theory]
    // Before the device is known, lengths are those of the smallest: Button_Layout_Spacing is 7, Phrase_Button_Text_Padding 8.
    [InlineData(IntPreset.Button_Layout_Spacing, 2, 1.5f, 14)]
    [InlineData(IntPreset.Phrase_Button_Text_Padding, 0, 1.5f, 12)]
    [InlineData(IntPreset.Phrase_Button_Text_Padding, -3, 0.5f, 2)]
    public void An_element_rounds_halves_to_even(IntPreset preset, int offset, float factor, int length)
    {
        using var run = new TestRun();
        var element = new DynamicRectSize { m_Preset = preset, m_Offset = offset, m_Factor = factor, m_AdjustHeight = true };
        Scene.Root.Children.Add(new SceneObject { Components = { element } });
        element.UpdateElement();
        Assert.Equal(length, element.Rect.Height);
    }

    /// <summary>
    /// A window that is too small grows, one that is too large shrinks, and a size in between is
    /// kept.
    /// </summary>
    [Theory]
    [InlineData(600, 400, 700, 500)]
    [InlineData(2000, 1300, 1920, 1200)]
    [InlineData(1024, 768, 1024, 768)]
    public void A_window_opens_in_a_sensible_size(int width, int height, int sensibleWidth, int sensibleHeight)
    {
        using var run = new TestRun(width, height);
        DeviceClassManager.SetupScreenResolution();
        Assert.Equal(new Vector2(sensibleWidth, sensibleHeight), run.Host.PixelSize);
    }

    [Fact]
    public void A_grid_has_as_many_columns_as_fit()
    {
        // 1000 / 170 is about 5.9 and gives 6 columns. Four children need no more than 4, a width
        // of 50 still gets 1, and no children give 0.
        Assert.Equal([6, 4, 1, 0], [ColumnsFor(10), ColumnsFor(4), DynamicGridLayout.ColumnsFor(50, 170, 10), ColumnsFor(0)]);

        static int ColumnsFor(int children) => DynamicGridLayout.ColumnsFor(1000, 170, children);
    }

    /// <summary>
    /// IsHandHeld is false throughout, so the Handheld classes in the first theory come from size
    /// and dpi alone.
    /// </summary>
    private sealed record Screen(int Width, int Height, float DPI) : IDeviceSpecifier
    {
        public (int Width, int Height) ScreenSize => (Width, Height);
        public bool IsHandHeld => false;
        public bool RequiresBottomPadding => false;
        public bool RequiresExtraPadding => false;
        public bool DPIIsFalsified => false;
        public float TargetDPI => 160;
        public float ReferencePixelsPerUnit => 100;
        public float DefaultSpriteDPI => 96;
    }
}
