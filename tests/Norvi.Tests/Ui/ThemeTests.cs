/*
 * Checks the colour arithmetic and the way a change of the current colour reaches pictures.
 * SetColorForLanguage picks a colour through the palette component in the scene and makes it
 * current, and tinted elements then recolour their panel. The current colour is shared state, so
 * the steps of the last test build on each other.
 */
using Norvi.app.ui;
using Norvi.Engine;
using Norvi.shared.models;
using Norvi.Tests.Hosting;

namespace Norvi.Tests.Ui;

[Collection(ApplicationTests.Name)]
public sealed class ThemeTests
{
    /// <summary>
    /// The results match moving each channel the given share of the way to 255: for 0x72, 114 + 141
    /// × 0.5 = 184.5, shown as B8. A share of 2 counts as 1.
    /// </summary>
    [Theory]
    [InlineData("#0072FF", 0.5f, "#80B8FF")]
    [InlineData("#0072FF", 0f, "#0072FF")]
    [InlineData("#0072FF", 2f, "#FFFFFF")]
    [InlineData("#0072FF", .95f, "#F2F8FF")]
    [InlineData("#000000", 0.5f, "#808080")]
    public void Colours_are_lightened_in_their_hue(string color, float white, string lighter) =>
        AssertSame(Color.FromHex(lighter), ColorUtil.ShiftToWhite(Color.FromHex(color), white));

    [Fact]
    public void The_wheel_of_hues_turns()
    {
        // The alpha of 0.3 is not carried over to the opposite colour.
        AssertSame(Color.FromHex("#00FFFF"), ColorUtil.GetComplimentaryColor(new Color(1, 0, 0, 0.3f)));
        // From red at 0 degrees the results stand at 90, 180 and 270.
        Assert.Collection(
            ColorUtil.GetSquareColors(Color.FromHex("#FF0000")),
            first => AssertSame(Color.FromHex("#80FF00"), first),
            second => AssertSame(Color.FromHex("#00FFFF"), second),
            third => AssertSame(Color.FromHex("#8000FF"), third));
    }

    [Fact]
    public void Pictures_follow_the_colour_also_when_they_slept()
    {
        using var run = new TestRun();
        var picture = new Panel { Color = Color.White.Shade(0.5f) };
        var item = new SceneObject { Components = { picture, new ColourTintElement { preserveImageColour = true, m_Alpha = 0.5f } } };
        Scene.Root.Children.Add(item);
        item.ActiveSelf = false;
        // With no palette in the scene the answer is Turqoise, and the current colour stays Blue.
        Assert.Equal(NorviColorPallette.Turqoise, NorviLanguageImageColorPallette.SetColorForLanguage(Language.German));
        Assert.Equal(NorviColorPallette.Blue, ColourSwitcher.CurrentColor);

        Scene.Root.Children.Add(new SceneObject { Components = { new NorviLanguageImageColorPallette() } });
        Assert.Equal(NorviColorPallette.Crimson, NorviLanguageImageColorPallette.SetColorForLanguage(Language.German));
        // The item slept through the change to Crimson and has to catch up on waking, keeping its
        // own half shade and taking its alpha from m_Alpha.
        item.ActiveSelf = true;
        AssertSame(NorviColorPallette.Crimson.Shade(0.5f).WithAlpha(0.5f), picture.Color);
        NorviLanguageImageColorPallette.SetColorForLanguage(Language.Welsh);
        AssertSame(NorviColorPallette.Blue.Shade(0.5f).WithAlpha(0.5f), picture.Color);
        Assert.Equal(NorviColorPallette.Crimson, ColourSwitcher.PreviousColor);
    }

    /// <summary>
    /// The tolerance is a little over 1/255, so rounding to a hex digit pair doesn't count as a
    /// difference.
    /// </summary>
    private static void AssertSame(Color expected, Color actual)
    {
        Assert.Equal(expected.R, actual.R, 0.005f);
        Assert.Equal(expected.G, actual.G, 0.005f);
        Assert.Equal(expected.B, actual.B, 0.005f);
        Assert.Equal(expected.A, actual.A, 0.005f);
    }
}
