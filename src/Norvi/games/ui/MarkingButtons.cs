namespace Norvi.app.ui;

/// <summary>The five marks that the learner chooses from in a video game, from the worst to the best, below their question.</summary>
public sealed class MarkingButtons : Component
{
    [Part] private readonly Label label = null!;
    [Part] private readonly CanvasGroup marks = null!;

    public IReadOnlyList<Button> m_Buttons => field ??= [.. Object.FindAll<Button>(inactiveToo: true)];

    public void EnableButtons(bool enabled)
    {
        foreach (var button in m_Buttons) button.Interactable = enabled;
        marks.Alpha = enabled ? 1 : IconButton.UnusableAlpha;
    }

    protected override void OnCreate() => label.Text = GUIDictionaryKeys.PhraseKey_Marking_Buttons.Translate();
}
