namespace Norvi.app.ui;

/// <summary>What the keys ask for in one frame.</summary>
public readonly record struct InputData(bool NextField, bool PrevField, bool NextItem, bool PreviousItem, bool Back, bool SubmitForm)
{
    /// <summary>Reads the keys. <see cref="Back"/> lasts from the press to the frame of the release.</summary>
    public static InputData Read()
    {
        var shift = Input.Modifiers.HasFlag(KeyModifiers.Shift);
        var tab = Input.WentDown(Key.Tab);
        return new InputData(
            NextField: tab && !shift,
            PrevField: tab && shift,
            NextItem: Input.WentDown(Key.Right) || Input.WentDown(Key.Down),
            PreviousItem: Input.WentDown(Key.Left) || Input.WentDown(Key.Up),
            Back: IsHeld(Key.Escape) || IsHeld(Key.Back),
            SubmitForm: Input.WentDown(Key.Return));
    }

    private static bool IsHeld(Key key) => Input.IsDown(key) || Input.WentDown(key) || Input.WentUp(key);
}
