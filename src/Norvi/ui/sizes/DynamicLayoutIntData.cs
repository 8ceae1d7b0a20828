/*
 * Maps a preset to eight numbers, from which callers then pick the one for the present device.
 * GetValue looks first in the table of fixed lengths, then in the table of text presets, whose
 * sizes it fetches from DynamicTextStyleData at each call and spreads over the eight places. A
 * preset belongs in just one of the two tables: in both, the fixed length would win, and in
 * neither, the lookup throws.
 */
using TextPreset = Norvi.app.ui.DynamicTextStyleData.TextStylePreset;

namespace Norvi.app.ui;

/// <summary>Named lengths of the interface, in units, for each device class.</summary>
public static class DynamicLayoutIntData
{
    /// <summary>
    /// The numbers go by position, in the order that FromPreset fills: handheld small, handheld
    /// medium, then two places each for small, medium and large. The two of a pair may differ, as
    /// 28 and 34 do for small in Standard_Button_Height.
    /// </summary>
    private static readonly Dictionary<Preset, DeviceClassSpecificInt> Lengths = new()
    {
        [Preset.Circular_Icon_Browser] = new(68, 80, 90, 90, 110, 110, 130, 130),
        [Preset.Standard_Button_Height] = new(28, 34, 28, 34, 38, 38, 42, 42),
        [Preset.Button_Layout_Spacing] = new(7, 8, 7, 8, 9, 9, 10, 10),
        [Preset.CircularIconButton_Small] = new(40, 55, 50, 55, 60, 60, 70, 70),
        [Preset.CircularIconButton_Large] = new(56, 70, 50, 70, 70, 80, 100, 100),
        [Preset.PhraseCard] = new(120, 170, 180, 220, 240, 260, 340, 360),
        [Preset.Circular_Icon_Large] = new(90, 115, 100, 130, 135, 135, 160, 160),
        [Preset.Button_Text_Padding] = new(4, 4, 4, 4, 5, 5, 7, 7),
        [Preset.ProgressPips] = new(10, 11, 12, 12, 12, 12, 13, 13),
        [Preset.ProgressPipSpacing] = new(4, 6, 8, 8, 8, 8, 10, 10),
        [Preset.Navigation_Bar_Height] = new(36, 44, 36, 40, 44, 44, 46, 46),
        [Preset.Navigation_Bar_Button_Spacing] = new(30, 35, 30, 35, 38, 50, 50, 50),
        [Preset.Modal_Button_Height] = new(45, 50, 45, 50, 50, 55, 60, 60),
        [Preset.Video_Card] = new(150, 200, 160, 220, 260, 280, 360, 380),
        [Preset.Phrase_Button_Text_Padding] = new(8, 10, 10, 13, 14, 14, 18, 18),
        [Preset.Layout_List_Padding] = new(96, 96, 80, 60, 70, 50, 60, 40),
    };

    /// <summary>Lengths that are the size of a text, and grow with the learner's text size.</summary>
    private static readonly Dictionary<Preset, TextPreset> TextSizes = new()
    {
        [Preset.Text_Small] = TextPreset.Small,
        [Preset.Standard_Text] = TextPreset.Standard,
        [Preset.Text_Large] = TextPreset.Large,
        [Preset.Text_ExtraLarge] = TextPreset.ExtraLarge,
        [Preset.ScoreText] = TextPreset.ScoreText,
        [Preset.Standard_Text_Enlarged] = TextPreset.StandardEnlarged,
    };

    /// <summary>
    /// The numbers are explicit and have gaps, so a member can be added or moved without changing
    /// the value of another.
    /// </summary>
    public enum Preset
    {
        None = 0,
        Circular_Icon_Browser = 1,
        Text_Small = 5,
        Standard_Button_Height = 7,
        Standard_Text = 8,
        Button_Layout_Spacing = 9,
        CircularIconButton_Small = 12,
        CircularIconButton_Large = 13,
        Text_ExtraLarge = 14,
        PhraseCard = 15,
        ScoreText = 16,
        Text_Large = 17,
        Circular_Icon_Large = 20,
        Button_Text_Padding = 21,
        ProgressPips = 22,
        ProgressPipSpacing = 23,
        Navigation_Bar_Height = 25,
        Navigation_Bar_Button_Spacing = 26,
        Modal_Button_Height = 28,
        Standard_Text_Enlarged = 29,
        Video_Card = 30,
        Phrase_Button_Text_Padding = 31,
        Layout_List_Padding = 32,
    }

    /// <exception cref="NotImplementedException">There is no such preset.</exception>
    public static DeviceClassSpecificInt GetValue(Preset preset)
    {
        if (Lengths.TryGetValue(preset, out var lengths)) return lengths;
        if (TextSizes.TryGetValue(preset, out var text)) return FromPreset(DynamicTextStyleData.GetStylePreset(text));
        // None is what a preset holds until it is set, so it costs only a line in the log and
        // yields the default, while another preset without a mapping throws.
        if (preset != Preset.None) throw new NotImplementedException($"No mapping found for Preset: {preset}");
        Log.Error("Attempting to find value of None");
        return default;
    }

    /// <summary>
    /// A text has a single size for each of small, medium and large, so both places of a pair get
    /// the same: 10, 12, 14, 16, 20 become 10, 12, 14, 14, 16, 16, 20, 20.
    /// </summary>
    public static DeviceClassSpecificInt FromPreset(DeviceClassSpecificTextSize size) =>
        new(size.Handheld_Small, size.Handheld_Medium, size.Small, size.Small, size.Medium, size.Medium, size.Large, size.Large);
}
