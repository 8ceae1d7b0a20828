using System.Collections;
using System.Numerics;

namespace Norvi.Engine;

/// <summary>
/// A text that the learner writes. It is edited while the field has the focus. The parent of <see cref="Display"/> is the window
/// onto a text that is longer; a <see cref="Clip"/> there hides the rest.
/// </summary>
public class InputField : Selectable, IPointerClick, IDrag, IKeyTaker, ITextTaker, ISubmit
{
    private const double BlinkTime = 0.53;

    private readonly TextEditor editor = new();
    private TextMarks? marks;
    private SizeWatch? sizeWatch;
    private TextComposed? composition;
    private Routine? blinking;
    private ContentKind kind;
    private Alignment givenAlign;
    private Alignment? shownAlign;
    private Vector2 shift;
    private double lastChange;

    /// <summary>Shows the text.</summary>
    [Part]
    public Label? Display { get; set; }

    /// <summary>Shown while the field is empty.</summary>
    [Part(Optional = true)]
    public Label? Placeholder { get; set; }

    /// <summary>What is in the field. Setting it asks no validator and tells <see cref="Changed"/>.</summary>
    public string Text
    {
        get => editor.Text;
        set
        {
            if (value == editor.Text) return;
            Edit(() => editor.Set(value));
        }
    }

    public ContentKind Kind
    {
        get => kind;
        set
        {
            kind = value;
            Show();
        }
    }

    /// <summary>Whether Return begins a new line. Otherwise it submits.</summary>
    public bool MultiLine
    {
        get => editor.MultiLine;
        set
        {
            editor.MultiLine = value;
            if (Display is not null) Display.Wrap = value;
        }
    }

    /// <summary>Most characters that can be entered; 0 for any number.</summary>
    public int CharacterLimit { get => editor.Limit; set => editor.Limit = value; }

    /// <summary>Asked in turn for every character that is typed or pasted, each with the answer of the one before.</summary>
    public List<CharacterValidator> Validators { get; } = [];

    public Color CaretColor { get; set; } = Color.FromHex("#1A1A1A");
    public Color SelectionColor { get; set; } = Color.FromHex("#3B82F659");

    /// <summary>The selected range; both ends are the caret when nothing is selected.</summary>
    public (int Start, int End) Selection
    {
        get => (editor.Start, editor.End);
        set
        {
            editor.Select(value.Start, value.End);
            Show();
        }
    }

    public int Caret => editor.Caret;

    /// <summary>Whether typing goes here.</summary>
    public bool IsEditing => HasFocus && Interactable;

    public override CursorShape Cursor => Interactable ? CursorShape.Text : CursorShape.Arrow;

    public bool DragsAtOnce => true;

    /// <summary>Told the new text, whoever changed it.</summary>
    public event Action<string>? Changed;

    /// <summary>A form around the field may want to hear of Return too.</summary>
    public bool UsesKey => false;

    /// <summary>Return was pressed.</summary>
    public event Action<string>? Submitted;

    /// <summary>The learner is done for now: Return was pressed, or the focus has gone elsewhere.</summary>
    public event Action<string>? Ended;

    public void SetSilently(string text)
    {
        editor.Set(text);
        Show();
    }

    /// <summary>Opens the field for typing, also when the click came from code.</summary>
    public virtual void OnPointerClick(PointerEvent e)
    {
        if (Interactable && !HasFocus) Focus.Current = Object;
    }

    public override void OnPointerDown(PointerEvent e)
    {
        base.OnPointerDown(e);
        if (!IsPressed || Display is null) return;
        var index = IndexAt(e);
        switch (e.Presses)
        {
            case 1:
                editor.MoveTo(index, select: Input.Modifiers.HasFlag(KeyModifiers.Shift));
                break;
            case 2 when kind != ContentKind.Password:
                var word = editor.WordAt(index);
                editor.Select(word.Start, word.End);
                break;
            default:
                editor.Select(0, Text.Length);
                break;
        }
        Show();
    }

    public bool WantsDrag(PointerEvent e) => Interactable;

    public void OnDrag(PointerEvent e)
    {
        if (!HasFocus || Display is null) return;
        editor.MoveTo(IndexAt(e), select: true);
        Show();
    }

    /// <summary>Dragging selects, so a press stays one.</summary>
    public override void OnClickLost(PointerEvent e) { }

    public override void OnSelect()
    {
        base.OnSelect();
        // Who comes by Tab wants to write anew, or goes on to the next field.
        if (Input.WentDown(Key.Tab)) editor.Select(0, Text.Length);
        Show();
        blinking?.Stop();
        blinking = Run(Blink());
    }

    public override void OnDeselect()
    {
        base.OnDeselect();
        StopEditing();
        Guard.Tell(Ended, handler => handler(Text), Origin(nameof(Ended)));
    }

    public void OnSubmit()
    {
        if (!IsEditing) return;
        Guard.Tell(Submitted, handler => handler(Text), Origin(nameof(Submitted)));
        Guard.Tell(Ended, handler => handler(Text), Origin(nameof(Ended)));
    }

    public void OnTyped(string text)
    {
        composition = null;
        if (IsEditing) Edit(() => Insert(text));
    }

    public void OnComposed(TextComposed composed)
    {
        if (!IsEditing) return;
        if (composed.Text.Length > 0 && composition is null && editor.HasSelection) Edit(() => editor.Delete(editor.Start, editor.End));
        composition = composed.Text.Length > 0 ? composed : null;
        Show();
    }

    public virtual bool TakeKey(KeyPressed key)
    {
        if (!IsEditing || key.Key is Key.Tab or Key.Escape or Key.Back or Key.PageUp or Key.PageDown or (>= Key.LeftShift and <= Key.F12)) return false;
        // The input method works with the keys until its text is done.
        if (composition is not null) return true;
        var select = key.Modifiers.HasFlag(KeyModifiers.Shift);
        var command = (key.Modifiers & (KeyModifiers.Control | KeyModifiers.Command)) != 0 && !key.Modifiers.HasFlag(KeyModifiers.Alt);
        switch (key.Key)
        {
            case Key.Return when !MultiLine || command: return false;
            case Key.Up or Key.Down when !MultiLine: return false;
            case Key.Return: Edit(() => Insert("\n")); break;
            case Key.Backspace: Edit(() => Erase(command ? WordStart() : TextBoundaries.Previous(Text, Caret))); break;
            case Key.Delete: Edit(() => Erase(command ? WordEnd() : TextBoundaries.Next(Text, Caret))); break;
            case Key.Left or Key.Right: MoveSideways(key.Key == Key.Right, command, select); break;
            case Key.Up or Key.Down: MoveTo(LineBeside(key.Key == Key.Up), select); break;
            case Key.Home: MoveTo(command ? 0 : Display!.LineAround(Caret).Start, select); break;
            case Key.End: MoveTo(command ? Text.Length : Display!.LineAround(Caret).End, select); break;
            default: return !command || UseShortcut(key.Key, select);
        }
        return true;
    }

    protected override void OnCreate()
    {
        if (Display is null) return;
        Display.Markup = false;
        if (Placeholder is not null) Placeholder.Markup = false;
        Display.Wrap = MultiLine;
        marks = new TextMarks(Display) { TakesPointer = false };
        Display.Object.Components.Add(marks);
    }

    protected override void OnEnable()
    {
        if (Display is not null) sizeWatch = SizeWatch.On(Display.Object, KeepCaretInView);
        Show();
    }

    protected override void OnDisable()
    {
        sizeWatch?.Remove();
        if (HasFocus) StopEditing();
        base.OnDisable();
    }

    private bool UseShortcut(Key key, bool shift)
    {
        switch (key)
        {
            case Key.A: MoveTo(0, select: false); MoveTo(Text.Length, select: true); break;
            case Key.C: Copy(); break;
            case Key.X when Copy(): Edit(() => editor.Delete(editor.Start, editor.End)); break;
            case Key.X: break;
            case Key.V: Edit(() => Insert(App.Host.Clipboard)); break;
            case Key.Z when shift: Edit(() => editor.Redo()); break;
            case Key.Z: Edit(() => editor.Undo()); break;
            case Key.Y: Edit(() => editor.Redo()); break;
            default: return false;
        }
        return true;
    }

    private bool Copy()
    {
        if (!editor.HasSelection || kind == ContentKind.Password) return false;
        App.Host.Clipboard = editor.Selected;
        return true;
    }

    private void Insert(string text)
    {
        editor.Validators = ContentKinds.RuleOf(kind) is { } rule ? [rule, .. Validators] : Validators;
        editor.Insert(text);
    }

    private void Erase(int other)
    {
        if (editor.HasSelection) editor.Delete(editor.Start, editor.End);
        else editor.Delete(Caret, other);
    }

    // Jumps over words would tell where a password's spaces are.
    private int WordStart() => kind == ContentKind.Password ? 0 : editor.WordStart(Caret);

    private int WordEnd() => kind == ContentKind.Password ? Text.Length : editor.WordEnd(Caret);

    private void MoveSideways(bool right, bool byWord, bool select)
    {
        var onwards = right != RunsFromRight(Caret);
        if (editor.HasSelection && !select) MoveTo(onwards ? editor.End : editor.Start, select: false);
        else if (byWord) MoveTo(onwards ? WordEnd() : WordStart(), select);
        else MoveTo(onwards ? TextBoundaries.Next(Text, Caret) : TextBoundaries.Previous(Text, Caret), select);
    }

    private int LineBeside(bool above)
    {
        var caret = Display!.PositionOf(Caret);
        var line = Display.LineAround(Caret);
        if (above && line.Start == 0) return 0;
        if (!above && line.End == Text.Length) return Text.Length;
        return Display.CaretAt(caret.Center + new Vector2(0, above ? caret.Height : -caret.Height));
    }

    private void MoveTo(int index, bool select)
    {
        editor.MoveTo(index, select);
        Show();
    }

    private int IndexAt(PointerEvent e) => Display!.CaretAt(Display.Rect.FromWorld(e.Position));

    /// <summary>Whether the paragraph around an index is written from the right.</summary>
    private bool RunsFromRight(int index)
    {
        if (Display is null || kind == ContentKind.Password) return false;
        if (Display.Direction != ReadingDirection.Auto) return Display.Direction == ReadingDirection.RightToLeft;
        var start = index > 0 ? Text.LastIndexOf('\n', index - 1) + 1 : 0;
        foreach (var letter in Text.AsSpan(start).EnumerateRunes())
        {
            if (letter.Value == '\n') break;
            if (Characters.IsRightToLeft(letter.Value)) return true;
            if (Characters.IsLeftToRight(letter.Value)) break;
        }
        return false;
    }

    /// <summary>Changes the text and tells about it if it is another one then.</summary>
    private void Edit(Action change)
    {
        var before = Text;
        change();
        Show();
        if (Text != before) Guard.Tell(Changed, handler => handler(Text), Origin(nameof(Changed)));
    }

    /// <summary>Brings everything that is seen in line with the text, the caret and the composition.</summary>
    private void Show()
    {
        lastChange = Clock.FrameTime;
        if (marks is null || Display is not { Alive: true }) return;
        var composed = composition?.Text ?? "";
        var shown = Text.Insert(Caret, composed);
        Display.Text = kind == ContentKind.Password ? new string('●', shown.Length) : shown;
        if (Placeholder is not null) Placeholder.Enabled = shown.Length == 0;
        TurnAlignment();

        marks.CaretColor = CaretColor;
        marks.SelectionColor = SelectionColor;
        marks.Selection = IsEditing && composed.Length == 0 ? (editor.Start, editor.End) : default;
        marks.Composition = (Caret, Caret + composed.Length);
        marks.Caret = IsEditing ? ShownCaret : null;
        KeepCaretInView();
    }

    private int ShownCaret => Caret + (composition is null ? 0 : Math.Clamp(composition.SelectionStart, 0, composition.Text.Length));

    /// <summary>Text written from the right starts at the right, in a field that is made for the other direction too.</summary>
    private void TurnAlignment()
    {
        // Whoever sets another alignment meanwhile is right.
        if (Display!.Align != shownAlign) givenAlign = Display.Align;
        var turns = givenAlign.Horizontal() == 0 && RunsFromRight(0);
        shownAlign = turns ? givenAlign + 2 : givenAlign;
        Display.Align = shownAlign.Value;
    }

    private void KeepCaretInView()
    {
        if (Display is not { Alive: true, Object.Parent: { } window }) return;
        var index = IsEditing ? ShownCaret : 0;
        var caret = Display.PositionOf(index);
        var parts = Display.SelectionOf(0, Display.Text.Length);
        var place = Display.Rect.InParent.Position - shift;
        var left = parts.Count == 0 ? caret.X : parts.Min(part => part.X);
        var right = parts.Count == 0 ? caret.X : parts.Max(part => part.Right);
        var wanted = new Vector2(ShiftFor(place.X, left, right + 2, caret.X, caret.X + 2, window.Rect.Width, shift.X), 0);
        if (MultiLine && parts.Count > 0)
        {
            wanted.Y = ShiftFor(place.Y, parts.Min(part => part.Y), parts.Max(part => part.Top), caret.Y, caret.Top, window.Rect.Height, shift.Y);
        }
        if (wanted != shift)
        {
            Display.Rect.Position += wanted - shift;
            shift = wanted;
        }
        if (IsEditing) App.Host.SetTextInput(CaretInWindow(caret));
    }

    /// <summary>How far the text has to be moved along an axis: not at all where it fits, else as little as shows the caret and leaves no gap.</summary>
    private static float ShiftFor(float place, float start, float end, float caretStart, float caretEnd, float room, float now)
    {
        if (end - start <= room) return 0;
        now = Math.Clamp(now, room - place - end, -place - start);
        // A field that is not laid out yet may have less room than the caret takes.
        return Math.Max(-place - caretStart, Math.Min(now, room - place - caretEnd));
    }

    private Rect CaretInWindow(Rect caret)
    {
        var low = Vector2.Transform(caret.Position, Display!.Rect.ToWorld);
        return new Rect(low, Vector2.Transform(caret.Position + caret.Size, Display.Rect.ToWorld) - low);
    }

    private void StopEditing()
    {
        composition = null;
        Show();
        // Last, because a field that sleeps still has the focus here, and would ask for text again.
        App.Host.SetTextInput(null);
    }

    private IEnumerator Blink()
    {
        while (HasFocus)
        {
            var shows = IsEditing && App.HasFocus && (Clock.FrameTime - lastChange) % (2 * BlinkTime) < BlinkTime;
            if (marks is not null) marks.Caret = shows ? ShownCaret : null;
            yield return null;
        }
    }
}
