/*
 * Builds the open list as a tree of scene objects under the scene root: a shade over the whole
 * root, a frame placed beside the control, a clipping window and a column with one entry per
 * option. The constructor does all the building and expects at least one option, which
 * Dropdown.Open checks. Clicks and outside presses go back through the two callbacks; the dropdown
 * then disposes of the list and calls Mark when its keys change the choice.
 */
using System.Numerics;

namespace Norvi.Engine;

/// <summary>The open list of a <see cref="Dropdown"/>: above everything else, on the side of the control that has more room.</summary>
internal sealed class DropdownList : IDisposable
{
    private const float Margin = 4;
    private const float Border = 6;
    private const float EntryCorners = 9;
    private static readonly Color Shade = Color.FromHex("#263254").WithAlpha(0.22f);
    private static readonly Color Chosen = Color.FromHex("#E4ECF7");

    private readonly SceneObject shade;
    private readonly SceneObject entries;
    private readonly ScrollView view;

    public DropdownList(Dropdown owner, Action<int> pick, Action close)
    {
        entries = new SceneObject("Content")
        {
            Rect = { AnchorMin = new Vector2(0, 1), AnchorMax = Vector2.One, Pivot = new Vector2(0, 1), OffsetMin = Vector2.Zero, OffsetMax = Vector2.Zero },
            Components = { new VerticalGroup { ExpandWidth = true }, new ContentFitter { Height = ContentFit.Preferred } },
        };
        for (var index = 0; index < owner.Options.Count; index++) entries.Children.Add(Entry(owner, index, pick));

        view = new ScrollView { Movement = ScrollMovement.Clamped };
        var window = new SceneObject("Window") { Components = { new Clip() }, Children = { entries } };
        // The inset on all four sides is why Place adds two borders to the height of the entries.
        window.Rect.Stretch(Border, Border, Border, Border);
        var face = owner.Get<Panel>();
        var frame = new SceneObject("DropdownList")
        {
            Components = { new Panel { Corners = face?.Corners ?? default, Shadows = [new Shadow(0, 2, Shade), new Shadow(8, 24, Shade)] }, view },
            Children = { window },
        };
        // A press anywhere else closes the list and does nothing more.
        shade = new SceneObject("DropdownShade") { Components = { new HitArea(), new PressWatch(close) }, Children = { frame } };
        shade.Rect.Stretch();
        shade.SetParent(Scene.Root);
        Place(frame.Rect, owner);
        // Entries get their sizes here, before Mark scrolls to one of them.
        Layout.RebuildNow(shade);
        Mark(owner.Value);
    }

    /// <summary>Shows which entry is chosen.</summary>
    public void Mark(int choice)
    {
        // Children stand in the order of the options, so a child's index is the option's index.
        // Every fill is set again, which clears the entry marked before.
        for (var index = 0; index < entries.Children.Count; index++) entries.Children[index].Get<Panel>()!.Fill = index == choice ? Chosen : Color.White;
        view.Reveal(entries.Children[choice], atOnce: true);
    }

    public void Dispose() => shade.Destroy();

    private static SceneObject Entry(Dropdown owner, int index, Action<int> pick)
    {
        var button = new EntryButton();
        // The index is a parameter of this method, so each handler keeps its own; a loop variable
        // would be shared by all.
        button.Clicked += () => pick(index);
        var (text, remark) = owner.TextsOf(index);
        return new SceneObject($"Entry{index}")
        {
            Components =
            {
                new Panel { Corners = EntryCorners },
                button,
                new StateTint { PressedScale = 1, Over = Color.White.Shade(0.95f) },
                new HorizontalGroup { Padding = new Padding(10, 10, 0, 0), Spacing = 12, ExpandHeight = true },
                new LayoutElement { MinHeight = owner.EntryHeight, PreferredHeight = owner.EntryHeight },
            },
            Children =
            {
                new SceneObject("Text") { Components = { Like(owner.Caption, text), new LayoutElement { PreferredWidth = 0, FlexibleWidth = 1 } } },
                new SceneObject("Remark") { Components = { Like(owner.Remark, remark) } },
            },
        };
    }

    /// <summary>
    /// Without a model, as when the dropdown has no Remark label, the new label keeps its default
    /// looks.
    /// </summary>
    private static Label Like(Label? model, string text)
    {
        var label = new Label { Text = text, Markup = false, Wrap = false, Overflow = TextOverflow.Ellipsis, Align = Alignment.MiddleLeft };
        if (model is null) return label;
        (label.Face, label.Size, label.Weight, label.Color, label.Align) = (model.Face, model.Size, model.Weight, model.Color, model.Align);
        (label.AutoSize, label.MinSize) = (model.AutoSize, model.MinSize);
        return label;
    }

    private static void Place(RectTransform frame, Dropdown owner)
    {
        var root = Scene.Root.Rect;
        var place = owner.Rect.WorldRect;
        var (low, high) = (root.FromWorld(place.Position), root.FromWorld(place.Position + place.Size));
        // One margin parts the list from the control, the other keeps it off the edge of the root.
        var (below, above) = (low.Y - 2 * Margin, root.Height - high.Y - 2 * Margin);
        var wanted = owner.Options.Count * owner.EntryHeight + 2 * Border;
        // Below wins whenever the whole list fits there, even if above has more room. With a root
        // 600 high, a control from 300 to 340 and ten entries of 40, 412 is wanted, 292 is free
        // below and 252 above: it opens below, 292 high, and scrolls.
        var opensBelow = wanted <= below || below >= above;
        // Never lower than one entry, even where neither side has that much room.
        var height = Math.Min(wanted, Math.Max(opensBelow ? below : above, owner.EntryHeight));
        frame.Place(Vector2.Zero, new Vector2(high.X - low.X, height), new Vector2(low.X, opensBelow ? low.Y - Margin - height : high.Y + Margin));
    }

    /// <summary>Leaves the focus to the dropdown, whose keys work on the list too.</summary>
    private sealed class EntryButton : Button
    {
        public override bool TakesTab => false;
        /// <summary>
        /// If an entry took the focus, the dropdown's OnDeselect would close the list before the
        /// click could choose anything.
        /// </summary>
        public override bool WantsFocus => false;
    }

    private sealed class PressWatch(Action pressed) : Component, IPointerDown
    {
        public void OnPointerDown(PointerEvent e) => pressed();
    }
}
