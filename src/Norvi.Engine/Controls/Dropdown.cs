namespace Norvi.Engine;

/// <summary>Chooses one of several texts from a list that opens beside the control. The arrow keys choose without opening it.</summary>
public class Dropdown : Selectable, IPointerClick, ISubmit, IKeyTaker
{
    /// <summary>Seconds.</summary>
    private const double LongestPauseInWord = 1;

    private (string Letters, double When) typed = ("", 0);
    private IReadOnlyList<string> options = [];
    private int value;
    private DropdownList? list;

    /// <summary>Shows the chosen text; the list looks like it.</summary>
    [Part]
    public Label? Caption { get; set; }

    /// <summary>Shows what follows a tab in the chosen text, such as a count. The list has that at the far end of each entry.</summary>
    [Part(Optional = true)]
    public Label? Remark { get; set; }

    /// <summary>What there is to choose from. A choice that no longer exists becomes the last one; nobody is told.</summary>
    public IReadOnlyList<string> Options
    {
        get => options;
        set
        {
            Close();
            options = [.. value];
            this.value = Within(this.value);
            ShowCaption();
        }
    }

    /// <summary>The index of the choice.</summary>
    public int Value
    {
        get => value;
        set
        {
            if (!Set(value)) return;
            Guard.Tell(Changed, handler => handler(this.value), Origin(nameof(Changed)));
        }
    }

    /// <summary>Height of an entry in the list.</summary>
    public float EntryHeight { get; set; } = 40;

    public bool IsOpen => list is not null;

    /// <summary>Told the new choice, whoever made it.</summary>
    public event Action<int>? Changed;

    /// <summary>Changes the choice without telling anybody.</summary>
    public void SetSilently(int choice) => Set(choice);

    /// <summary>Changes the text of one entry.</summary>
    public void SetOption(int index, string text) => Options = [.. options.Select((option, place) => place == index ? text : option)];

    public void Open()
    {
        if (IsOpen || !Interactable || options.Count == 0) return;
        list = new DropdownList(this, Pick, Close);
        App.Resized += Close;
    }

    public void Close()
    {
        if (list is null) return;
        App.Resized -= Close;
        list.Dispose();
        list = null;
    }

    public void OnPointerClick(PointerEvent e)
    {
        if (e.Button == PointerButton.Primary) OnSubmit();
    }

    public void OnSubmit()
    {
        if (IsOpen) Close();
        else Open();
    }

    public override void OnDeselect()
    {
        base.OnDeselect();
        Close();
    }

    public virtual bool TakeKey(KeyPressed key)
    {
        if (!Interactable) return false;
        switch (key.Key)
        {
            case Key.Up: Value--; break;
            case Key.Down: Value++; break;
            case Key.Escape when IsOpen: Close(); break;
            case >= Key.A and <= Key.Z when key.Modifiers is KeyModifiers.None or KeyModifiers.Shift: FindTyped(key.Key); break;
            default: return false;
        }
        list?.Mark(value);
        return true;
    }

    protected override void OnEnable() => ShowCaption();

    protected override void OnDisable()
    {
        Close();
        base.OnDisable();
    }

    internal (string Text, string Remark) TextsOf(int index) =>
        Remark is not null && options[index].Split('\t', 2) is [var text, var remark] ? (text, remark) : (options[index], "");

    /// <summary>Letters that follow each other quickly spell the beginning of a choice: a list may have hundreds.</summary>
    private void FindTyped(Key letter)
    {
        typed = (Clock.Now - typed.When < LongestPauseInWord ? $"{typed.Letters}{letter}" : $"{letter}", Clock.Now);
        var found = options.ToList().FindIndex(option => option.StartsWith(typed.Letters, StringComparison.OrdinalIgnoreCase));
        if (found >= 0) Value = found;
    }

    private int Within(int choice) => Math.Clamp(choice, 0, Math.Max(0, options.Count - 1));

    private bool Set(int choice)
    {
        choice = Within(choice);
        if (value == choice) return false;
        value = choice;
        ShowCaption();
        return true;
    }

    private void Pick(int choice)
    {
        Close();
        Value = choice;
    }

    private void ShowCaption()
    {
        var (text, remark) = options.Count > 0 ? TextsOf(value) : ("", "");
        Caption?.Text = text;
        Remark?.Text = remark;
    }
}
