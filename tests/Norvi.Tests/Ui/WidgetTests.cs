/*
 * Checks the widgets of the menu kit: that templates yield the right component, that text rules
 * and card grids give the expected results, and that slides, scroll bars and fades keep time.
 * Tests with widgets start an app, wait for the browse screen and then attach the widget to the
 * overlay layer, because the core layout must exist by then. Time moves only through Pass, Frames
 * and NextFrame, so each check on a moving value follows an exact step.
 */
using System.Numerics;
using Norvi.app.activities.browse;
using Norvi.app.events.ui;
using Norvi.app.ui;
using Norvi.app.ui.animation;
using Norvi.Engine;
using Norvi.Tests.Hosting;
using Norvi.util.eventsystem;
using static Norvi.app.ui.ResolutionSettings;
using Slides = Norvi.app.ui.Slider;

namespace Norvi.Tests.Ui;

[Collection(ApplicationTests.Name)]
public sealed class WidgetTests
{
    /// <summary>
    /// Maps a template's path to the component type that callers ask it for. Slider is written in
    /// full because another type of that name exists in the app's own namespace.
    /// </summary>
    private static readonly Dictionary<string, Type> Kit = new()
    {
        ["DynamicUIPrefabs/MenuElement-StandardButton"] = typeof(StandardMenuButton),
        ["DynamicUIPrefabs/MenuElement-StandardButton-Black"] = typeof(StandardMenuButton),
        ["DynamicUIPrefabs/MenuElement-LargerStandardButton"] = typeof(StandardMenuButton),
        ["DynamicUIPrefabs/MenuElement-DoubleButton"] = typeof(DoubleMenuButton),
        ["DynamicUIPrefabs/MenuElement-DoubleButtonLargeIcon"] = typeof(DoubleButtonLargeIcon),
        ["DynamicUIPrefabs/MenuElement-DoubleSmallTextOnlyButton"] = typeof(DoubleSmallTextOnlyButton),
        ["DynamicUIPrefabs/MenuElement-SquareImageButton"] = typeof(ImageButton),
        ["DynamicUIPrefabs/Button-Icon-Circle"] = typeof(IconButton),
        ["DynamicUIPrefabs/Button-Icon-Circle-Large"] = typeof(IconButton),
        ["DynamicUIPrefabs/Button-Icon-PlayButton"] = typeof(IconButton),
        ["DynamicUIPrefabs/MenuElement-IconWithText-Flexible"] = typeof(IconWithText),
        ["DynamicUIPrefabs/MenuElement-Slide-Flexible"] = typeof(IconWithText),
        ["DynamicUIPrefabs/MenuElement-Slide-Flexible-Glass"] = typeof(IconWithText),
        ["DynamicUIPrefabs/MenuElement-ToggleSwitch"] = typeof(ToggleSwitch),
        ["DynamicUIPrefabs/MenuElement-SliderSettings"] = typeof(global::Norvi.Engine.Slider),
        ["DynamicUIPrefabs/MenuElement-EditableText"] = typeof(MenuEditableTextBox),
        ["DynamicUIPrefabs/MenuElement-SearchBox"] = typeof(MenuEditableTextBox),
        ["DynamicUIPrefabs/SearchBar"] = typeof(MenuEditableTextBox),
        ["DynamicUIPrefabs/MenuElement-Text-Block"] = typeof(TextBlock),
        ["DynamicUIPrefabs/MenuElement-Text-Label"] = typeof(TextBlock),
        ["DynamicUIPrefabs/MenuElement-TextScrollSmall"] = typeof(UIText),
        ["DynamicUIPrefabs/MenuElement-HorizontalLayoutBlock"] = typeof(HorizontalGroup),
        ["DynamicUIPrefabs/MenuElement-Spacer"] = typeof(LayoutElement),
        ["DynamicUIPrefabs/MenuElement-Spacer-Expanding"] = typeof(LayoutElement),
        ["DynamicUIPrefabs/Module-MenuButtonLayout"] = typeof(VerticalGroup),
        ["DynamicUIPrefabs/MenuElement-NorviLogo"] = typeof(LayoutElement),
        ["DynamicUIPrefabs/Layout-Element-Empty"] = typeof(LayoutElement),
    };

    [Fact]
    public void Every_template_of_the_kit_makes_its_widget()
    {
        using var app = new TestApp();
        app.UntilShown<BrowseActivity>();
        var widgets = GameObjectUtils.CreateContext();
        foreach (var (path, type) in Kit)
        {
            var made = widgets.CreatePrefab<SceneObject>(path);
            // Compares exact types, so a derived component doesn't count; the path serves as the
            // failure message.
            Assert.True(made.Components.Any(component => component.GetType() == type), path);
        }
        // Lets the widgets live for half a second, so that faults from their updates are caught as
        // well as those from their creation.
        app.Pass(0.5);
        Assert.Empty(app.Faults);
    }

    /// <summary>
    /// Dots may not start, end or double in the part before the @. The domain needs at least two
    /// labels, none with a hyphen at its edge, and the last at least two characters long. A
    /// trailing line break is refused, which a pattern ending in $ would let through. So is the
    /// Kelvin sign U+212A, which matches "k" when case is ignored. Null is simply not an address.
    /// </summary>
    [Theory]
    [InlineData("first.last@mail.example.com", true)]
    [InlineData("FIRST+tag@EXAMPLE.COM", true)]
    [InlineData("o'neil_{x}|y~z@a-b.co", true)]
    [InlineData("a@b.c1", true)]
    [InlineData("first..last@example.com", false)]
    [InlineData(".first@example.com", false)]
    [InlineData("first.@example.com", false)]
    [InlineData("first@example", false)]
    [InlineData("first@-example.com", false)]
    [InlineData("first@example-.com", false)]
    [InlineData("first@example.c", false)]
    [InlineData("first@example.com.", false)]
    [InlineData("first last@example.com", false)]
    [InlineData("first@example.com ", false)]
    [InlineData("first@example.com\n", false)]
    [InlineData("first@exa\u212Aple.com", false)]
    [InlineData("müller@example.com", false)]
    [InlineData("", false)]
    [InlineData(null, false)]
    public void An_address_for_mail_is_told_from_anything_else(string? text, bool isAddress) =>
        Assert.Equal(isAddress, NorviStringValidator.ValidateEmail(text));

    /// <summary>
    /// Six cards stand 2 by 3 on a tall screen and 3 by 2 on a wide one, but three cards are no
    /// plain swap: 2 by 2 against 3 by 1. Eleven leave one of twelve cells empty. At twelve both
    /// orientations give one row with as many columns as the last argument says.
    /// </summary>
    [Theory]
    [InlineData(1, 1, 1, 1, 1)]
    [InlineData(2, 1, 2, 2, 1)]
    [InlineData(3, 2, 2, 3, 1)]
    [InlineData(4, 2, 2, 2, 2)]
    [InlineData(6, 2, 3, 3, 2)]
    [InlineData(9, 3, 3, 3, 3)]
    [InlineData(11, 3, 4, 4, 3)]
    [InlineData(12, 5, 1, 5, 1)]
    public void Cards_stand_in_as_many_columns_as_suit_the_screen(int cards, int tallColumns, int tallRows, int wideColumns, int wideRows)
    {
        Assert.Equal((tallColumns, tallRows), DynamicEasyGameGrid.ShapeFor(cards, SimpleOrientation.Portrait, 5));
        Assert.Equal((wideColumns, wideRows), DynamicEasyGameGrid.ShapeFor(cards, SimpleOrientation.Landscape, 5));
    }

    [Fact]
    public void A_text_box_takes_what_its_rules_let_in_and_shows_that_it_is_written_in()
    {
        using var app = new TestApp();
        app.UntilShown<BrowseActivity>();
        var box = Show<MenuEditableTextBox>(MenuTemplates.EditableTextPath);
        // The line break is dropped, but the tags stay as visible characters, because markup is
        // off for both placeholder and text.
        NorviStringValidator.SetTemporaryText(box.TextField, "<b>name</b>\n@example");
        Assert.Equal("<b>name</b>@example", box.TextField.Placeholder!.Text);
        Assert.False(box.TextField.Placeholder.Markup || box.TextField.Display!.Markup);
        // The two rules add up; the second does not replace the first. From the pasted text the
        // digits and line break vanish by the first test of each character, and the space survives
        // as its replacement.
        box.SetOnValidateInput(NorviStringValidator.ValidateLanguageNameInput);
        box.SetOnValidateInput(NorviStringValidator.ReplaceWhiteSpace);
        Assert.False(app.Shows("m_TextboxHighlight"));
        app.Click(box.TextField.Object);
        Assert.True(app.Shows("m_TextboxHighlight"));
        app.Host.Clipboard = "<i>1 a\r\nb²";
        app.Press(Key.V, KeyModifiers.Control);
        Assert.Equal($"<i>{NorviStringValidator.WHITESPACE_REPLACEMENT}ab", box.Text);
        // Without the rules a space and a digit are let in again, yet the line break still isn't.
        box.ClearOnValidateInput();
        app.Type(" 2\n");
        Assert.EndsWith("b 2", box.Text);
        // The highlight follows the focus, and goes in the frame after the focus is lost.
        Focus.Current = null;
        app.NextFrame();
        Assert.False(app.Shows("m_TextboxHighlight"));
    }

    [Fact]
    public void Links_act_when_they_are_pressed_and_can_be()
    {
        using var app = new TestApp();
        app.UntilShown<BrowseActivity>();
        var links = Show<DoubleSmallTextOnlyButton>(ButtonTemplates.DoubleTextPath);
        var pressed = "";
        links.SetOnClickListener(() => pressed += "a", () => pressed += "b");
        app.NextFrame();
        app.Click("m_ButtonA");
        // The click that follows must add nothing, otherwise the result would be "aab".
        links.SetButtonInteractable(false);
        app.Click("m_ButtonA");
        links.SetButtonInteractable(true);
        app.Click("m_ButtonB");
        Assert.Equal("ab", pressed);
    }

    [Fact]
    public void Slides_follow_each_other_after_their_times()
    {
        using var app = new TestApp();
        app.UntilShown<BrowseActivity>();
        var show = Part<Slides>(TemplateParts.Part("m_SlideParent", []));
        var told = new List<SliderUpdateSlideEvent>();
        EventQueue.CreateEventRegistry().RegisterEventHandler<SliderUpdateSlideEvent>(told.Add);
        // Without slides, neither a step nor AutoPlay may send an event or fail.
        show.NextSlide();
        show.AutoPlay(loopSlides: true, SliderType.BannerRotator);
        app.Pass(1);
        Assert.Empty(told);
        foreach (var time in (float[])[2, 3, 4]) show.AddSlide(new SceneObject($"slide {time}"), time);
        show.AutoPlay(loopSlides: true, SliderType.BannerRotator);
        // The slides last 2, 3 and 4 seconds, so the changes are due at 2, 5 and 9. The steps add
        // up to 1.9, 2.1, 4.9, 5.1, 8.9 and 9.1, just before and just after each change, the last
        // one being the return to the first slide.
        foreach (var (seconds, slide) in ((double, int)[])[(1.9, 0), (0.2, 1), (2.8, 1), (0.2, 2), (3.8, 2), (0.2, 0)])
        {
            app.Pass(seconds);
            Assert.Equal(slide, show.CurrentSlide);
        }
        show.AutoPlay(loopSlides: false, SliderType.BannerRotator);
        app.Pass(20);
        // Already at the end without looping, these calls must not wrap round or send further
        // events, or the event before the last would no longer be the one for the penultimate
        // slide.
        show.NextSlide();
        show.NextSlide();
        Assert.Equal(2, show.CurrentSlide);
        Assert.Equal((false, false, true), (app.Shows("slide 2"), app.Shows("slide 3"), app.Shows("slide 4")));
        Assert.True(told[^1].IsOnLastSlide && told[^2].IsOnPenultimateSlide);
    }

    [Fact]
    public void A_bar_scrolls_to_its_target_unless_the_learner_does()
    {
        using var app = new TestApp();
        app.UntilShown<BrowseActivity>();
        var bar = Part<UIScrollBar>();
        bar.ScrollToPosition(0, 0.7f, new Curve(Easing.Linear));
        // Half of the 0.7 seconds on a linear curve is half the way from 1 to 0.
        app.Pass(0.35);
        Assert.Equal(0.5f, bar.Value, 0.05f);
        // One frame of 5 seconds goes far past the end, and the value must stop at the target.
        app.NextFrame(5);
        Assert.Equal(0, bar.Value);
        // A duration of zero sets the value within the call, with no frame in between and no
        // division by zero.
        bar.ScrollToPosition(1, 0, new Curve(Easing.Linear));
        Assert.Equal(1, bar.Value);
        bar.ScrollToPosition(0, 1, new Curve(Easing.Linear));
        app.Pass(0.5);
        // The learner's own scrolling cancels the running animation, so a second later the bar is
        // where it was left.
        bar.UserIsScrolling();
        var stopped = bar.Value;
        app.Pass(1);
        Assert.Equal(stopped, bar.Value);
    }

    [Fact]
    public void A_fade_without_a_duration_is_at_its_end_at_once()
    {
        using var app = new TestApp();
        app.UntilShown<BrowseActivity>();
        var fade = Attach(TemplateParts.Part("part", [new Panel(), new AlphaAnimation()]).Get<AlphaAnimation>()!);
        Assert.Equal(0, fade.GetAlpha());
        // No frame passes between this call and the check, so the end value has to be set by the
        // call itself.
        fade.AnimateAlpha(1, 0);
        Assert.Equal(1, fade.GetAlpha());
    }

    private static T Show<T>(string path) where T : Component => Attach(GameObjectUtils.CreateContext().CreatePrefab<T>(path));

    /// <summary>
    /// Builds the widget from a bare component and the given children instead of a registered
    /// template, for types that a test wants to see alone.
    /// </summary>
    private static T Part<T>(params SceneObject[] children) where T : Component, new() =>
        Attach(TemplateParts.Part("part", [new T()], children).Get<T>()!);

    /// <summary>
    /// Needs the core layout, so callers wait for the browse screen first. The fixed size of 400 by
    /// 100 and the overlay layer give the widget a place where it can be laid out and clicked.
    /// </summary>
    private static T Attach<T>(T widget) where T : Component
    {
        widget.Object.Rect.Place(new Vector2(.5f), new Vector2(400, 100));
        LayoutManager.CoreLayout!.AttachGameObjectToPanel(CorePanelLayout.ePanel.OverlayLayer, widget.Object);
        return widget;
    }
}
