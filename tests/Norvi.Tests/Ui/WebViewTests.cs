/*
 * Checks the panel that stands in the app while a page is open in the outside browser. Show hands
 * the address to OpenUrl and displays the panel; a button, a key, a switch of activity or a
 * forwarded link ends it and raises OnHide once. The tests record opened addresses and the value
 * of GetURL at the moment of OnHide, because listeners read the result there. The log is searched
 * too, since addresses can carry session data.
 */
using Norvi.app.activities;
using Norvi.app.activities.browse;
using Norvi.app.events.input;
using Norvi.app.events.system;
using Norvi.app.events.ui;
using Norvi.app.system;
using Norvi.app.ui;
using Norvi.Engine;
using Norvi.Tests.Hosting;
using Norvi.util.eventsystem;
using Norvi.util.web;

namespace Norvi.Tests.Ui;

[Collection(ApplicationTests.Name)]
public sealed class WebViewTests : IDisposable
{
    /// <summary>
    /// The marker s3cret appears in both addresses, so finding it in a log entry shows that an
    /// address was written out.
    /// </summary>
    private const string Page = "https://school.test/login?sessionId=s3cret";
    private const string Return = "norvione://?lang=3&token=s3cret";

    private readonly TestApp app = new();
    private readonly IWebView view;
    private readonly List<Uri> opened = [];

    /// <summary>The address at each moment at which the view was said to be hidden.</summary>
    private readonly List<string> hidden = [];

    public WebViewTests()
    {
        app.UntilShown<BrowseActivity>();
        view = SystemManager.Instance.WebView;
        view.OnHide += () => hidden.Add(view.GetURL());
        // Replaces the real opener, so the tests start no browser; returning true reports success.
        OpenUrl.Opener = address =>
        {
            opened.Add(address);
            return true;
        };
    }

    public void Dispose() => app.Dispose();

    /// <summary>
    /// The second value is what GetURL must return during OnHide: the page itself if the user gave
    /// up, or the link that came back. Null stands for Hide called by code, which raises no event
    /// and leaves the address empty.
    /// </summary>
    [Theory]
    [InlineData("button", Page)]
    [InlineData("return", Page)]
    [InlineData("escape", Page)]
    [InlineData("switch", Page)]
    [InlineData("link", Return)]
    [InlineData("hide", null)]
    public void Each_way_back_removes_the_panel_once_also_while_loading(string way, string? address)
    {
        // Collects back and submit events that get past the panel. It must stay empty, or Escape
        // and Return would also act on the screen behind.
        var keys = new List<QueuedEvent>();
        using var events = EventQueue.CreateEventRegistry();
        events.RegisterEventHandler<SystemBackButtonEvent>(keys.Add);
        events.RegisterEventHandler<SubmitFormEvent>(keys.Add);
        view.Show("School", Page);
        EventQueue.SendEvent(new DisplayLoadingEvent(way != "return"));
        app.Pass(.6);
        Assert.True(app.Sees("School") && app.Sees("Continue"));

        if (way == "button") app.Click("m_ButtonA");
        if (way == "return") app.Press(Key.Return);
        if (way == "escape") app.Press(Key.Escape);
        if (way == "switch") app.Await(ActivityManager.SwitchToActivity<BrowseActivity, BrowseLayout>());
        if (way == "link") app.Host.Send(new LinkForwarded(Return));
        if (way == "hide") view.Hide();
        app.Pass(1);
        // The panel is gone by now, so this late link must neither raise OnHide again nor replace
        // the address.
        app.Host.Send(new LinkForwarded("norvione://too-late"));
        app.Frames(3);

        Assert.False(app.Sees("School"));
        Assert.Equal(address is null ? [] : [address], hidden);
        Assert.Equal(address ?? "", view.GetURL());
        // Only the returning link carries a language, and its topics are then on show.
        Assert.Equal(way == "link", app.Shows("topic-animals-va"));
        Assert.Empty(keys);
        Assert.DoesNotContain(app.Entries, entry => entry.Message.Contains("s3cret"));
    }

    [Fact]
    public void Focus_another_size_and_other_links_leave_the_one_page_open()
    {
        view.Show("School", Page);
        app.Host.Send(new FocusChanged(false));
        app.Resize(800, 1200);
        app.Host.Send(new FocusChanged(true));
        // A link without the app's scheme doesn't count as a return.
        app.Host.Send(new LinkForwarded("?nothing=here"));
        app.Pass(1);
        // Showing the page that is already open must not open it a second time, hence the single
        // address below.
        view.Show("School", Page);
        app.Frames(2);
        Assert.Equal([new Uri(Page)], opened);
        Assert.Empty(hidden);
        app.Press(Key.Space);
        Assert.Equal([Page], hidden);
    }

    [Theory]
    [InlineData("file:///s3cret")]
    [InlineData("mailto:s3cret@school.test")]
    [InlineData("s3cret")]
    [InlineData(Page)]
    public void A_page_that_cannot_be_opened_is_hidden_in_the_next_frame(string address)
    {
        // The other addresses are turned down before the opener is called. This one is well
        // formed, so here the opener itself has to fail.
        if (address == Page) OpenUrl.Opener = _ => false;
        view.Show("School", address);
        // OnHide must not fire inside Show, where the caller may not be ready for it; it comes one
        // frame later with an empty address.
        Assert.Empty(hidden);
        app.NextFrame();
        Assert.Equal([""], hidden);
        Assert.Empty(opened);
        Assert.False(app.Sees("School"));
        Assert.DoesNotContain(app.Entries, entry => entry.Message.Contains("s3cret"));
    }
}
