/*
 * Turns a named preset into text sizes for the classes of device, enlarged by the learner's
 * setting. GetStylePreset looks the preset up and adds the step from GetModifier;
 * DynamicTextStyleTMP then picks one size from the result by font face. The setting is read at
 * each call, so a label shows a new one only when its style is applied again.
 */
namespace Norvi.app.ui;

/// <summary>Named text sizes of the interface, and the learner's wish for larger ones.</summary>
public static class DynamicTextStyleData
{
    /// <summary>
    /// What GetStylePreset falls back to for a preset without an entry in Sizes, which is how
    /// Standard gets its size.
    /// </summary>
    private static readonly DeviceClassSpecificTextSize StandardSize = new(12, 14, 13, 15, 16);

    private static readonly Dictionary<TextStylePreset, DeviceClassSpecificTextSize> Sizes = new()
    {
        [TextStylePreset.Navigation] = new(14, 14, 13, 15, 15),
        [TextStylePreset.Small] = new(10, 11, 12, 13, 14),
        [TextStylePreset.Large] = new(18, 20, 22, 26, 34),
        [TextStylePreset.ExtraLarge] = new(30, 32, 36, 41, 48),
        [TextStylePreset.ScoreText] = new(26, 38, 26, 45, 60),
        [TextStylePreset.StandardEnlarged] = new(12, 16, 15, 17, 18),
        [TextStylePreset.GamePhrase] = new(14, 17, 19, 20, 21),
        [TextStylePreset.ModalTitle] = new(18, 18, 18, 19, 19),
        [TextStylePreset.ModalText] = new(13, 13, 13, 13, 13),
        [TextStylePreset.Smaller] = new(9, 10, 9, 10, 11),
        [TextStylePreset.ModalTextSmall] = new(10, 11, 10, 11, 11),
    };

    /// <summary>
    /// The numbers skip 3; a value of 3 cast to this type would find no entry and get StandardSize.
    /// </summary>
    public enum TextStylePreset
    {
        Standard = 0,
        Navigation = 1,
        Small = 2,
        Large = 4,
        ExtraLarge = 5,
        ScoreText = 6,
        StandardEnlarged = 7,
        GamePhrase = 8,
        ModalTitle = 9,
        ModalText = 10,
        Smaller = 11,
        ModalTextSmall = 12,
    }

    /// <summary>The sizes of the preset with the learner's step.</summary>
    public static DeviceClassSpecificTextSize GetStylePreset(TextStylePreset preset) =>
        Sizes.GetValueOrDefault(preset, StandardSize) + GetModifier();

    /// <summary>What the learner's text size adds to every text.</summary>
    public static int GetModifier() => UserDataManager.UserProfileData.CurrentFontSizeSetting switch
    {
        UserProfileData.FontSizeSetting.Large => 2,
        UserProfileData.FontSizeSetting.xLarge => 6,
        _ => 0,
    };
}
