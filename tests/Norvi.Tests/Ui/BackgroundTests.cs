/*
 * Covers the app's background: the switch between picture and pattern, the size and opacity of the
 * tiles, the pattern for each language and the picture in the loading overlay. The tests send
 * events or call the objects directly, let the TestRun's time pass and then read alpha and active
 * state. Colour and language are set through static members, so a check can depend on what was set
 * some lines before it.
 */
using System.Numerics;
using Norvi.app.events.ui;
using Norvi.app.topics;
using Norvi.app.ui;
using Norvi.app.ui.animation;
using Norvi.Engine;
using Norvi.shared.models;
using Norvi.Tests.Hosting;
using Norvi.util.eventsystem;

namespace Norvi.Tests.Ui;

[Collection(ApplicationTests.Name)]
public sealed class BackgroundTests : IDisposable
{
    private readonly TestRun run = new();

    public void Dispose() => run.Dispose();

    [Fact]
    public void The_pattern_wins_over_the_picture()
    {
        RootLayoutTests.Install(run);
        var background = Scene.Root.FindChild("m_BackgroundImageController")!;
        var picture = background.FindChild("m_BackgroundImage")!.Get<AlphaAnimation>()!;
        var pattern = background.FindChild("m_BackgroundPatternTiler")!;
        EventQueue.SendEvent(new EnableBackgroundPatternEvent(false));
        EventQueue.SendEvent(new EnableBackgroundImageEvent(true));
        // The image is enabled here but stays at 0 even after a second, as no language has been
        // selected yet.
        run.Pass(1);
        Assert.Equal((0, false), (picture.GetAlpha(), pattern.ActiveSelf));

        LanguageManager.SelectedLanguage = Language.French;
        run.Pass(0.1);
        Assert.InRange(picture.GetAlpha(), 0.01f, 0.99f);
        run.Pass(1);
        Assert.Equal((1, false), (picture.GetAlpha(), pattern.ActiveSelf));
        // No time passes between this event and the check: the pattern replaces the picture at
        // once, while the picture came in by a fade.
        EventQueue.SendEvent(new EnableBackgroundPatternEvent(true));
        Assert.Equal((0, true), (picture.GetAlpha(), pattern.ActiveSelf));
        EventQueue.SendEvent(new EnableBackgroundPatternEvent(false));
        EventQueue.SendEvent(new EnableBackgroundImageEvent(false));
        run.Pass(1);
        Assert.Equal((0, false), (picture.GetAlpha(), pattern.ActiveSelf));
        Assert.Empty(run.Faults);
    }

    [Fact]
    public void Tiles_are_whole_and_centred()
    {
        var ground = new SceneObject("ground");
        ground.Rect.Place(Vector2.Zero, new Vector2(1000, 700));
        var tiler = new BackgroundPatternTiler();
        ground.Children.Add(new SceneObject { Components = { tiler } });
        Scene.Root.Children.Add(ground);
        // The figures fit tiles of 280: a width of 1000 needs 4 (1120) and a height of 700 needs 3
        // (840). The surplus is split evenly, (1000 - 1120) / 2 = -60 and (700 - 840) / 2 = -70.
        // Below, a height of 281 already takes a second row, hence 560.
        Assert.Equal(new Rect(-60, -70, 1120, 840), tiler.Rect.InParent);
        ground.Rect.Place(Vector2.Zero, new Vector2(560, 281));
        run.NextFrame();
        Assert.Equal(new Vector2(560, 560), tiler.Rect.Size);

        tiler.Show(true);
        Assert.Equal(0.08f, tiler.GetAlpha());
        ColourSwitcher.SwitchColor(NorviColorPallette.Purple);
        Assert.Equal(0.06f, tiler.GetAlpha());
        ColourSwitcher.SwitchColor(Color.White);
        Assert.Equal(0.15f, tiler.GetAlpha(), 0.0001f);
        tiler.AnimateAlpha(false, 0.4f);
        run.Pass(0.2);
        // Half of the 0.4 s has gone, so half of 0.15 is left.
        Assert.Equal(0.075f, tiler.GetAlpha(), 0.01f);
        run.Pass(0.3);
        Assert.Equal(0, tiler.GetAlpha());
        tiler.AnimateAlpha(true, 0.4f);
        // Hiding has to end the fade that was just begun; otherwise alpha would climb again during
        // the pause.
        tiler.Show(false);
        run.Pass(0.5);
        Assert.Equal(0, tiler.GetAlpha());
    }

    [Fact]
    public void Every_language_has_a_pattern()
    {
        Assert.Equal("LanguagePatterns/egypt", LanguagePatternLoader.GetBackgroundPattern(Language.Arabic_Egypt)!.Name);
        Assert.Equal("LanguagePatterns/0", LanguagePatternLoader.GetBackgroundPattern(Language.Unknown)!.Name);
        Assert.All(Enum.GetValues<Language>(), language => Assert.NotNull(LanguagePatternLoader.GetBackgroundPattern(language)));
        Assert.Empty(run.Entries);
    }

    [Fact]
    public void The_overlay_keeps_a_picture_that_is_seen_already()
    {
        var layout = RootLayoutTests.Install(run);
        LanguageManager.SelectedLanguage = Language.French;
        EventQueue.SendEvent(new EnableBackgroundImageEvent(true));
        layout.EnableLoadingOverlay(false);
        run.Pass(1);
        var picture = Scene.Root.FindChild("mBackgroundImage")!;
        Assert.False(picture.ActiveSelf);
        layout.EnableLoadingOverlay(true);
        Assert.Equal(0.4f, picture.Get<AlphaAnimation>()!.GetAlpha());
        run.Pass(2);
        var seen = picture.Get<AlphaAnimation>()!.GetAlpha();
        Assert.InRange(seen, 0.41f, 0.79f);
        // A second call must not start the fade again at 0.4, which would be seen as a jump.
        layout.EnableLoadingOverlay(true);
        Assert.Equal(seen, picture.Get<AlphaAnimation>()!.GetAlpha());
        Assert.False(Scene.Root.FindChild("m_LoadingOverlay")!.FindChild("m_BackgroundPatternTiler")!.ActiveSelf);
    }
}
