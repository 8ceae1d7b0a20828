/*
 * Builds a card with a label and a slider for each game in the layout. A moved slider only sends
 * an event; QuestionSettingsActivity stores the number and calls back to renew the label. The two
 * dictionaries lead from a game to its widgets for that call and for the button that lowers all
 * sliders.
 */
using Slider = Norvi.Engine.Slider;

namespace Norvi.app.activities.debug;

/// <summary>A slider for each game, below a button that moves them all.</summary>
public sealed class QuestionSettingsUI() : DebugUI<QuestionSettingsLayout>(Title)
{
    public const string Title = "Question Settings";

    private readonly Dictionary<GameType, TextBox> mEditGameRoundCountLabels = [];
    private readonly Dictionary<GameType, Slider> mEditGameRoundCountSliders = [];

    public override Task LoadAllPrefabs(IActivityUIContext<QuestionSettingsLayout> context)
    {
        Remove();
        var widgets = context.GameObjectContext;
        var list = CreateList(widgets);
        AddButton(widgets, list, "mReduceAllGameRounds", "Set all to minimum", "UIAtlas/ButtonIcon-Down", SetAllGameRoundsToMinimum);
        foreach (var (game, fewest, most) in context.Layout.GameDefaults)
        {
            // No manager, or a count of 0 or less, means that nothing is set, and the maximum is
            // shown: 40 for RecallGame.
            var rounds = DebugSettingsManager.Instance?.GetGameRoundCount(game) is int set and > 0 ? set : most;
            var card = widgets.CreatePrefab<SceneObject>(DebugTemplates.RoundCountPath);
            list.AddListElement(card);
            // Assigned by key, so that building the page again replaces the old widgets, where Add
            // would throw.
            mEditGameRoundCountLabels[game] = card.Find<TextBox>()!;
            var slider = mEditGameRoundCountSliders[game] = card.Find<Slider>()!;
            slider.Object.Name = $"rounds-{game}";
            (slider.WholeNumbers, slider.MaxValue, slider.MinValue, slider.Value) = (true, most, fewest, rounds);
            // Added after the values are set, so filling in the slider sends no event.
            // WholeNumbers is on, so the cast is not meant to cut anything off.
            slider.Changed += value => EventQueue.SendEvent(new DebugPanelButtonEvent(DebugPanelButtonEvent.eButtonId.EditGameRoundCount, game, (int)value));
            UpdateRoundCountSettingsLabel(game, rounds);
        }
        return Task.CompletedTask;
    }

    /// <summary>
    /// A game without a card has no label, and the call then does nothing.
    /// </summary>
    public void UpdateRoundCountSettingsLabel(GameType gameType, int roundCount) =>
        mEditGameRoundCountLabels.GetValueOrDefault(gameType)?.SetPhraseAndResize($"{gameType} question count: {roundCount}", Language.British_English);

    private void SetAllGameRoundsToMinimum()
    {
        // Only the sliders are set here; the counts and labels follow through each slider's
        // Changed handler.
        foreach (var slider in mEditGameRoundCountSliders.Values) slider.Value = slider.MinValue;
    }
}
