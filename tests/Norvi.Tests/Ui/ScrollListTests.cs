/*
 * Checks scroll lists and their rows inside a running application: scrolling, keyboard focus,
 * reordering, submenus, reuse, links and layout. The constructor waits for the browse screen,
 * clears it and attaches page, on which each test builds its list or row. Input goes in through
 * app, callbacks write to told, and the tests compare told with what is shown. Lists and rows come
 * mostly from the helpers at the end, which also let time pass where a list must settle before its
 * positions are read. Dispose adds a check for logged faults to each test.
 */
using System.Numerics;
using Norvi.app.activities.browse;
using Norvi.app.ui;
using Norvi.app.user;
using Norvi.Engine;
using Norvi.shared.models;
using Norvi.Tests.Hosting;
using static Norvi.app.ui.TemplateParts;

namespace Norvi.Tests.Ui;

[Collection(ApplicationTests.Name)]
public sealed class ScrollListTests : IDisposable
{
    private const Language English = Language.British_English;

    private readonly TestApp app = new();
    private readonly IGameObjectContext widgets = GameObjectUtils.CreateContext();
    /// <summary>
    /// Filled by the callbacks that tests attach to rows and lists, so an empty list proves that
    /// nothing was pressed or moved.
    /// </summary>
    private readonly List<string> told = [];
    private readonly SceneObject page;

    public ScrollListTests()
    {
        app.UntilShown<BrowseActivity>();
        // Takes the browse screen's panels away first, so that page does not share the activity
        // layer with them.
        LayoutManager.CoreLayout!.RemoveAndDestroyInstalledPanels();
        page = Part("page", []).At(new Vector2(.5f), new Vector2(500, 600));
        LayoutManager.CoreLayout.AttachGameObjectToPanel(CorePanelLayout.ePanel.ActivityPanel, page);
    }

    public void Dispose()
    {
        var faults = app.Faults;
        app.Dispose();
        // Comes after app is disposed, so that a failing check still lets the application go.
        Assert.Empty(faults);
    }

    [Fact]
    public void A_long_list_scrolls_by_wheel_bar_and_drag_without_pressing_a_row()
    {
        var list = Choices(50);
        var middle = Middle(page);
        // Three wheel steps down move the list by 120 units, 40 a step. The second that follows
        // lets the glide run out.
        app.Host.Send(new PointerScrolled(middle, new Vector2(0, -3)));
        app.Pass(1);
        Assert.Equal(120, Scrolled(list), 0.5f);

        app.Drag(middle, middle + new Vector2(0, 100));
        // The pointer moves in pixels and the list in canvas units, hence the division. With a
        // scale of 0.5, 100 pixels would be 200 units, and the list would stand at 320.
        Assert.Equal(120 + 100 / Canvas.Scale, Scrolled(list), 0.5f);
        Assert.Empty(told);

        var handle = Middle(app["Handle"]);
        // Pulls the handle to the bottom edge of the window, which takes the list to its end;
        // otherwise row 49 would be out of reach of the click.
        app.Drag(handle, handle with { Y = 0 });
        app.Click("row 49");
        Assert.Equal(["49"], told);

        // Also while the wheel's glide is still under way.
        app.Host.Send(new PointerScrolled(middle, new Vector2(0, 5)));
        app.NextFrame();
        // The reset must also cancel the glide. If that went on, the list would have left 0 by the
        // end of the next second.
        list.ResetScroll();
        app.Pass(1);
        Assert.Equal(0, Scrolled(list), 0.5f);
    }

    [Fact]
    public void Tab_brings_a_row_beyond_the_edge_into_view()
    {
        Choices(50);
        // The first Tab reaches row 0, so 21 presses are needed for row 20. Space then shows that
        // this row really has the focus.
        for (var row = 0; row <= 20; row++) app.Press(Key.Tab);
        app.Pass(1);
        Assert.True(page.Rect.WorldRect.Contains(Middle(app["row 20"])));
        app.Press(Key.Space);
        Assert.Equal(["20"], told);
    }

    [Fact]
    public void A_list_that_loses_rows_while_it_scrolls_stays_within_its_bounds()
    {
        var list = Choices(50);
        // Copied before the list is cleared, because clearing empties Children. The rows
        // themselves survive it, and three of them are put back.
        var rows = list.Content.Children.ToArray();
        list.m_ScrollRect.GlideTo(Vector2.Zero);
        app.Frames(5);
        list.ClearListElement();
        foreach (var row in rows.Take(3)) list.AddListElement(row);
        app.Pass(1);
        // Three rows fit without scrolling, so the glide that was under way must end at 0 and the
        // bar must be hidden.
        Assert.Equal(0, Scrolled(list), 0.5f);
        Assert.Equal((true, false, false), (rows[3].Alive, app.Shows("row 3"), app.Shows("m_ScrollBar")));
    }

    [Fact]
    public void A_row_moves_only_when_it_is_taken_by_its_pad()
    {
        var (list, rows) = SavedPhrases(20);
        // Ends 10 pixels below the middle of row 5's pad, far enough for row 2 to take place 5.
        app.Drag(Pad(rows[2]), Pad(rows[5]) - new Vector2(0, 10));
        Assert.Equal(["2 to 5"], told);
        Assert.Equal(5, rows[2].Object.SiblingIndex);

        var from = Middle(rows[4].Object);
        // The same kind of drag, begun on the row's body, scrolls the list. It neither adds a move
        // nor counts as a press, so told stays as it was.
        app.Drag(from, from + new Vector2(0, 100));
        Assert.Equal(["2 to 5"], told);
        Assert.Equal(100 / Canvas.Scale, Scrolled(list), 0.5f);
    }

    /// <summary>
    /// Covers both ways in which a row can leave its list in mid-drag: it is destroyed, or it is
    /// stored alive in a cache. Either way the other rows keep their order, no placeholder stays
    /// among them, and the later release of the button reports neither a move nor a press.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_row_that_goes_while_it_is_dragged_ends_the_drag(bool isDestroyed)
    {
        var (list, rows) = SavedPhrases(6);
        var to = Pad(rows[4]);
        app.Host.Send(new PointerPressed(Pad(rows[1]), PointerButton.Primary, true));
        app.Host.Send(new PointerMoved(to));
        app.Frames(2);
        Assert.True(list.Content.Get<ReorderableList>()!.IsDragging);

        if (isDestroyed) rows[1].Object.Destroy();
        else new ElementCache<int, ScrollListSelectButtonDraggable>("parked").StoreElement(1, rows[1]);
        app.Frames(2);
        Assert.Equal(rows.Except([rows[1]]).Select(row => row.Object), list.Content.Children);
        Assert.False(list.Content.Get<ReorderableList>()!.Draggable);

        app.Host.Send(new PointerPressed(to, PointerButton.Primary, false));
        app.Frames(2);
        Assert.Empty(told);
    }

    [Fact]
    public void A_submenu_opens_into_view_and_closes_and_its_arrow_follows()
    {
        var row = SavedPhrases(20).Rows[8];
        var speaker = widgets.CreatePrefab<IconButton>(ButtonTemplates.CirclePath).Button;
        row.AddSubMenuButton(speaker);
        var toggle = row.Object.FindChild("m_SubMenuToggle")!;
        Assert.Equal((false, "UIAtlas/ButtonIcon-Next"), State());

        app.Click(toggle);
        app.Pass(1);
        Assert.Equal((true, "UIAtlas/ButtonIcon-Down"), State());
        // With 20 rows the submenu of row 8 may open beyond the lower edge, so opening has to
        // scroll it into view.
        Assert.True(page.Rect.WorldRect.Contains(speaker.Rect.WorldRect.Position));

        app.Click(toggle);
        Assert.Equal((false, "UIAtlas/ButtonIcon-Next"), State());
        // Places outside the submenu, here -1 and 1 with a single button, give null and do not
        // throw.
        Assert.Equal([null, speaker, null], new[] { -1, 0, 1 }.Select(row.GetSubMenuButton));

        (bool, string) State() => (speaker.Object.ActiveInHierarchy, toggle.Find<Image>()!.Sprite!.Name);
    }

    [Fact]
    public void A_row_that_is_used_again_keeps_nothing_of_its_former_phrase()
    {
        var row = SavedPhrases(1).Rows[0];
        row.SetText("корова", "cow", "korova", Language.Russian, English, English);
        row.SetPhoto(Resources.Load<Sprite>("TopicIcons/animals"));
        row.SetButtonAOnClickListener(() => told.Add("add the cow"));

        // The second phrase has no transcription, photo or button A, so whatever the first one set
        // must go. Two labels are left, without "korova", and the click reaches the new listener
        // alone.
        row.RemoveAllListeners();
        row.SetText("le chien", "dog", "", Language.French, English, English);
        row.SetPhoto(null);
        row.SetButtonAOnClickListener(null);
        row.SetMainButtonOnClickListener(() => told.Add("hear the dog"));
        app.Click("m_MainButton");

        Assert.Equal(["le chien", "dog"], row.Object.FindAll<Label>().Select(label => label.Text));
        Assert.Equal((null, false), (app["m_Photo"].Get<Image>()!.Sprite, app.Shows("m_ButtonA")));
        Assert.Equal(["hear the dog"], told);
    }

    /// <summary>
    /// The fill is the time heard divided by the length: 1 of 4 seconds gives 0.25. It returns to 0
    /// when the animation is cancelled or has run past its end, as with 1.1 of 1 second, and a
    /// length of 0 must not cause a division by zero.
    /// </summary>
    [Theory]
    [InlineData(4, 1, false, .25f)]
    [InlineData(4, 1, true, 0)]
    [InlineData(1, 1.1, false, 0)]
    [InlineData(0, 0, false, 0)]
    public void A_row_fills_while_its_phrase_is_heard(float length, double heard, bool stops, float filled)
    {
        var row = SavedPhrases(1).Rows[0];
        var earlier = row.StartAnimation(9);
        app.Pass(1);
        var playing = row.StartAnimation(length);
        // Cancels an animation that a newer one has already replaced. This must not stop the newer
        // one, or the first case would end at 0.
        earlier.Cancel();
        app.Pass(heard);
        if (stops) playing.Cancel();
        // A frame in which no time passes: it applies a cancellation without adding to the fill.
        app.NextFrame(0);
        Assert.Equal(filled, app["m_FillAnimation"].Get<Image>()!.FillAmount, 0.001f);
    }

    [Fact]
    public void A_link_is_as_wide_as_its_text_and_needs_an_action_to_be_pressed_and_a_text_to_be_seen()
    {
        var row = widgets.CreatePrefab<ScrollListTwoLabelsTwoHyperlinks>(ListTemplates.HyperlinksRowPath);
        List(ListTemplates.SpacedListPath).AddListElement(row.Object);
        // Text made of line breaks alone counts as empty and hides its label. A link with text but
        // no action is shown yet cannot take the focus; one with an action but no text is hidden.
        row.SetText("\n\n", "Some words");
        row.SetTopButtonTextAndAction("Terms", null);
        row.SetBottomButtonTextAndAction("", () => { });
        app.NextFrame();
        Assert.Equal((false, true, false), (app.Shows("textTop"), app.Shows("mHyperLinkTop"), app.Shows("mHyperLinkBottom")));
        app.Press(Key.Tab);
        Assert.Null(Focus.Current);

        row.SetTopButtonTextAndAction("Terms", () => told.Add("terms"));
        var (link, label) = (app["mHyperLinkTop"], app["hyperLinkTopText"].Get<Label>()!);
        var before = link.Rect.Width;
        UserDataManager.UserProfileData.SetFontSizeSetting(UserProfileData.FontSizeSetting.xLarge);
        // The larger font reaches the label through a full refresh, and the link must then take
        // the label's new measured width.
        app.Await(DynamicUIManager.UpdateUIElements(full: true));
        app.Pass(1);
        Assert.True(link.Rect.Width > before);
        Assert.Equal(label.Measure().X, link.Rect.Width, 1f);
        app.Click(link);
        Assert.Equal(["terms"], told);
    }

    [Fact]
    public void A_phrase_row_has_its_text_language_and_tick_and_tells_its_place_whenever_it_is_enabled()
    {
        var list = List(ListTemplates.ListPath);
        var (first, second) = (Phrase(list, "dog", English), Phrase(list, "<b>1</b>\ud800", Language.Modern_Standard_Arabic, isTicked: true));
        app.Pass(1);
        Assert.Equal((0, 1), (Opacity(first.m_Tick), Opacity(second.m_Tick)));
        // The text has to arrive unchanged: tags are shown as characters, and half of a surrogate
        // pair is kept. Arabic is aligned to the right.
        Assert.Equal(("<b>1</b>\ud800", false, Alignment.MiddleRight), (second.Text.Text, second.Text.Markup, second.Text.Align));

        first.Object.Destroy();
        // Switching page off and on enables the second row again. With the first row destroyed it
        // has moved from place 1 to 0, hence the last "at 0".
        page.ActiveSelf = false;
        page.ActiveSelf = true;
        Assert.Equal(["at 0", "at 1", "at 0"], told);
    }

    [Fact]
    public void A_long_phrase_makes_its_row_and_the_list_longer_in_one_frame()
    {
        var list = List(ListTemplates.ListPath);
        var row = Phrase(list, "dog", English);
        app.NextFrame();
        var (rowHeight, listHeight) = (row.Rect.Height, list.Content.Rect.Height);

        row.Text.Text = string.Join(' ', Enumerable.Repeat("a long phrase", 30));
        // One frame must do for the whole chain: the text wraps, the row grows to hold it, and the
        // list's content grows by the same amount.
        app.NextFrame();
        Assert.True(row.Rect.Height > row.Text.Measure(row.Text.Rect.Width).Y && row.Rect.Height > 2 * rowHeight);
        Assert.Equal(row.Rect.Height - rowHeight, list.Content.Rect.Height - listHeight, 0.01f);
    }

    [Fact]
    public void A_list_comes_to_rest_after_another_row_was_chosen()
    {
        var list = List(ListTemplates.ListPath);
        var (first, second) = (Phrase(list, "dog", English), Phrase(list, "cat", English));
        first.m_Fill.SetState(true);
        app.Pass(1);
        first.m_Fill.SetState(false);
        second.m_Fill.SetState(true);
        app.Pass(0.3);

        // Once the fades are over, a second without changes must not draw any frame. An animation
        // that never settles would raise this count.
        var drawn = app.Host.DrawnFrames;
        app.Pass(1);
        Assert.Equal(drawn, app.Host.DrawnFrames);
        Assert.Equal((0, false, 1, true), (Opacity(first.m_Fill), first.Text.Bold, Opacity(second.m_Fill), second.Text.Bold));
    }

    [Fact]
    public void A_row_of_three_texts_offers_its_left_buttons_only_together_and_keeps_what_leaves_its_submenu()
    {
        var row = new ScrollListSelectButtonThreeLabel();
        Part("row", [row, new HorizontalGroup()],
            Part("mLeftButtons", [new HorizontalGroup()], Press("mButtonA"), Press("mButtonB")),
            Press("mSubMenuToggle"),
            Part("mSubMenu", [new HorizontalGroup()])).SetParent(page);
        // One listener without the other leaves the left buttons hidden.
        row.SetLeftButtonsOnClickListener(() => told.Add("alone"), null);
        Assert.False(app.Shows("mButtonA"));
        row.SetLeftButtonsOnClickListener(() => told.Add("a"), () => told.Add("b"));
        app.NextFrame();
        app.Click("mButtonA");
        app.Click("mButtonB");
        Assert.Equal(["a", "b"], told);

        var round = widgets.CreatePrefab<IconButton>(ButtonTemplates.CirclePath);
        row.AddSubMenuButton(round);
        app.Click("mSubMenuToggle");
        Assert.True(app.Shows(round.Object.Name));
        // Removing a submenu button takes it off the row but does not destroy it, so its owner can
        // use it again.
        row.RemoveAllSubMenuButtons();
        Assert.Equal((true, false), (round.Alive, app.Shows(round.Object.Name)));

        static SceneObject Press(string name) => Part(name, [new Button(), new HitArea(), SquareOf(40)]);
    }

    private static Vector2 Middle(SceneObject item) => item.Rect.WorldRect.Center;

    private static Vector2 Pad(Component row) => Middle(row.Object.FindChild("m_DragPad")!);

    private static float Opacity(ImageFadeOnOff part) => part.Get<Graphic>()!.Tint.A;

    /// <summary>Units of the rows that lie above the list's upper edge.</summary>
    private static float Scrolled(UIScrollList list) => list.Content.Rect.InParent.Top - list.Rect.Height;

    private UIScrollList List(string path)
    {
        var list = widgets.CreatePrefab<UIScrollList>(path);
        list.Object.SetParent(page);
        return list;
    }

    private UIScrollList Choices(int count)
    {
        var list = List(ListTemplates.ListPath);
        foreach (var index in Enumerable.Range(0, count))
        {
            var row = widgets.CreatePrefab<ScrollListSelectButton>(ListTemplates.RowPath);
            // The object's name is what app.Click and app[...] look up, so each row gets its own.
            // The foreach variable is new in each pass, so every handler reports its own index.
            row.Text = row.Object.Name = $"row {index}";
            row.Button.Clicked += () => told.Add($"{index}");
            list.AddListElement(row.Object);
        }
        app.Pass(0.5);
        return list;
    }

    private (UIScrollList List, ScrollListSelectButtonDraggable[] Rows) SavedPhrases(int count)
    {
        var list = List(ListTemplates.DraggableListPath);
        list.Object.Find<ReorderableList>()!.Reordered += (from, to) => told.Add($"{from} to {to}");
        var rows = new ScrollListSelectButtonDraggable[count];
        for (var index = 0; index < count; index++)
        {
            rows[index] = widgets.CreatePrefab<ScrollListSelectButtonDraggable>(ListTemplates.DraggableRowPath);
            rows[index].SetText($"phrase {index}", "", "", English, English, English);
            rows[index].SetMainButtonOnClickListener(() => told.Add("pressed"));
            list.AddListElement(rows[index].Object);
        }
        app.Pass(0.5);
        return (list, rows);
    }

    /// <summary>
    /// The callback notes the row's place each time it is called, not just when the row is added.
    /// </summary>
    private WebKitScrollListButton Phrase(UIScrollList list, string text, Language language, bool isTicked = false) =>
        widgets.AddPrefabButtonToScrollListWithWebViewText(
            list.Content, widgets.LoadPrefab(ListTemplates.PhraseRowPath)!, text, language, isTicked, (index, _) => told.Add($"at {index}"));
}
