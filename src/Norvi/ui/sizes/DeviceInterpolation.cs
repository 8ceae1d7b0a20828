using System.Globalization;
using static Norvi.app.ui.ResolutionSettings;

namespace Norvi.app.ui;

/// <summary>
/// Where the screen lies between two device classes. A new instance means a new classification, so holders may compare by identity.
/// </summary>
/// <param name="Primary">The nearest class.</param>
/// <param name="Secondary">The second nearest.</param>
/// <param name="InterpolationValue">Weight of the second, from 0 to 1.</param>
public sealed record DeviceInterpolation(DeviceClass Primary, DeviceClass Secondary, float InterpolationValue)
{
    public override string ToString() => string.Create(
        CultureInfo.InvariantCulture, $"Primary - {Primary}, Secondary - {Secondary}, Interpolation - {InterpolationValue}");
}
