using System.Globalization;

namespace Norvi.app.activities.debug;

/// <summary>Changes the start and the stop of one bar, by steps or by typing, within its limits. Where those cross, the lower one wins.</summary>
public sealed class VideoSectionEditor : Component
{
    /// <summary>Milliseconds.</summary>
    public const int BUTTON_INCREMENT = 100;

    private VideoSection? section;

    [Part] private readonly Label label = null!;
    [Part] private readonly IconButton playButton = null!;
    [Part] private readonly MenuEditableTextBox startInputField = null!;
    [Part] private readonly MenuEditableTextBox stopInputField = null!;
    [Part] private readonly Button startIncrementButton = null!;
    [Part] private readonly Button startDecrementButton = null!;
    [Part] private readonly Button stopIncrementButton = null!;
    [Part] private readonly Button stopDecrementButton = null!;

    /// <summary>One of the two times anew, from the pair in the fields and the bar's limits. Long, because a step may pass the largest time.</summary>
    private delegate long Rule(long start, long stop, long min, long max);

    public void Show(VideoSection edited)
    {
        section = edited;
        label.Text = edited.Title;
        stopIncrementButton.Interactable = stopDecrementButton.Interactable = edited.HasStop;
        stopInputField.EnableEditing(edited.HasStop);
        ShowTimes(edited);
        SetVisible(true);
    }

    /// <summary>It keeps its room, so that nothing else moves.</summary>
    public void Hide()
    {
        section = null;
        SetVisible(false);
    }

    protected override void OnStart()
    {
        playButton.Button.Clicked += () => section?.PlaySection();
        startIncrementButton.Clicked += () => Change(isStart: true, (start, stop, _, max) => Math.Min(start + BUTTON_INCREMENT, Math.Min(stop, max)));
        startDecrementButton.Clicked += () => Change(isStart: true, (start, _, min, _) => Math.Max(start - BUTTON_INCREMENT, min));
        stopIncrementButton.Clicked += () => Change(isStart: false, (_, stop, _, max) => Math.Min(stop + BUTTON_INCREMENT, max));
        stopDecrementButton.Clicked += () => Change(isStart: false, (start, stop, min, _) => Math.Max(stop - BUTTON_INCREMENT, Math.Max(start, min)));
        TakeTyped(startInputField, isStart: true, (start, stop, min, max) => Math.Max(min, Math.Min(start, Math.Min(stop, max))));
        TakeTyped(stopInputField, isStart: false, (start, stop, min, max) => Math.Max(Math.Min(stop, max), Math.Max(start, min)));
    }

    private static int? Number(MenuEditableTextBox field) =>
        int.TryParse(field.Text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number) ? number : null;

    /// <summary>Also when the field is left without Return: a click on the save button must not lose what it shows.</summary>
    private void TakeTyped(MenuEditableTextBox field, bool isStart, Rule rule)
    {
        field.TextField.Submitted += _ => Change(isStart, rule);
        field.TextField.Ended += _ =>
        {
            if (Alive && Number(field) != (isStart ? section?.Start : section?.Stop)) Change(isStart, rule);
        };
    }

    /// <summary>A field without a number changes nothing, and shows the bar's time again.</summary>
    private void Change(bool isStart, Rule rule)
    {
        if (section is not { } edited) return;
        if (Number(startInputField) is { } start && Number(stopInputField) is { } stop)
        {
            var changed = (int)rule(start, stop, edited.MinValue, edited.MaxValue);
            edited.EditorValueChanged(isStart ? changed : start, isStart ? stop : changed);
        }
        ShowTimes(edited);
    }

    private void ShowTimes(VideoSection edited) =>
        (startInputField.Text, stopInputField.Text) = (edited.Start.ToString(CultureInfo.InvariantCulture), edited.Stop.ToString(CultureInfo.InvariantCulture));

    private void SetVisible(bool isVisible)
    {
        var group = Get<CanvasGroup>()!;
        (group.Alpha, group.TakesInput, group.BlocksInput) = (isVisible ? 1 : 0, isVisible, isVisible);
    }
}
