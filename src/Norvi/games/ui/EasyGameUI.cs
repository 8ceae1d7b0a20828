/*
 * Builds and updates the screen of a game in which the learner finds the card for a phrase.
 * LoadAllPrefabs makes the widgets, and Attach then places them in the panel and notes whether the
 * layout has transliterations. DisplayPhraseInTextBox relies on that note, so it has to come after
 * Attach to show one. UpdateLayout brings scores, round markers and cards in line with a newer
 * layout, and a press on replay only sends an event.
 */
using TextPreset = Norvi.app.ui.DynamicTextStyleData.TextStylePreset;

namespace Norvi.app.activities.game;

/// <summary>The screen of the easy game: four cards, below them the phrase that is asked for, and the footer.</summary>
public sealed class EasyGameUI : CardGameUI<EasyGameLayout>
{
    private SpeechCard speechCard = null!;
    private TextBox targetTextBox = null!;
    private TextBox transliterationTextBox = null!;
    private bool showTransliterations;

    public override Task LoadAllPrefabs(IActivityUIContext<EasyGameLayout> context)
    {
        var (widgets, layout) = (context.GameObjectContext, context.Layout);
        CreateTable(widgets);
        // The number of cards comes from the layout's button order and is not fixed here.
        CreateCards(widgets, layout.buttonOrder.Count);
        CreateProgress(widgets, layout.NumberOfRounds);
        // Keeps room for the speech card, which shares the activity area with the cards.
        dynamicGrid.ReservedHeight = SpeechCard.ReservedHeight;

        speechCard = widgets.CreatePrefab<SpeechCard>(GameTemplates.SpeechCardPath);
        targetTextBox = CreateTextBox(widgets);
        transliterationTextBox = CreateTextBox(widgets);
        SpeechCard.MakeSecondary(transliterationTextBox);
        return Task.CompletedTask;
    }

    public void UpdateLayout(IActivityLayout layout)
    {
        // A layout of another game is ignored, and the screen stays as it is.
        if (layout is not EasyGameLayout game) return;
        imageBoxPanel.SetLanguageCardBackPattern(game.GameContext.Target);
        UpdateScores(game);
        progressPips!.UpdatePips(game.RoundCount);
        imageBoxPanel.SetButtonsParents(game.buttonOrder);
    }

    public void DisplayPhraseInTextBox(string? zPhraseText, string? zTransliteration, Language zTargetLanguage)
    {
        speechCard.SetLanguage(zTargetLanguage);
        targetTextBox.SetPhraseAndResize(zPhraseText, zTargetLanguage);
        // Without transliterations in the layout the box is not written to, and the length of the
        // phrase it holds decides below whether it is shown.
        if (showTransliterations)
            transliterationTextBox.SetPhraseAndResize(zTransliteration, EasyGameActivity.TransliterationLanguage);
        // Without one, the phrase has the card to itself.
        transliterationTextBox.EnableTextBox(transliterationTextBox.AssociatedPhrase.Length > 0);
        // Measures again because the new texts may differ in height. The caller doesn't wait for
        // it to end.
        DynamicUIManager.UpdateUIElements(full: false).RunWithoutAwait();
    }

    /// <summary>
    /// Shows or hides the card and both texts together. A later DisplayPhraseInTextBox decides anew
    /// whether the transliteration is shown.
    /// </summary>
    public void EnableTextLabels(bool enabled)
    {
        speechCard.Show(enabled);
        targetTextBox.EnableTextBox(enabled);
        transliterationTextBox.EnableTextBox(enabled);
    }

    public void DismissCards() => imageBoxPanel.DismissCurrentCards(shuffled: true);

    protected override void ReplayPressed() => EventQueue.SendEvent(new EasyGameButtonEvent(EasyGameButtonEvent.eButtonID.ReplayPhrase));

    protected override void Attach(CorePanelLayout core, EasyGameLayout layout)
    {
        // The speech card goes into the activity area, and both texts go into the card, phrase
        // first and transliteration after it.
        core.AttachGameObjectToParent(gamePanel.ActivityArea, speechCard.Object);
        core.AttachGameObjectToParent(speechCard.Texts, targetTextBox.Object);
        core.AttachGameObjectToParent(speechCard.Texts, transliterationTextBox.Object);
        // Two separate conditions: the layout says whether there are transliterations to fill in,
        // the user's profile whether the box is visible at first.
        showTransliterations = layout.TransliterationsPresent;
        transliterationTextBox.Object.ActiveSelf = UserDataManager.UserProfileData.TransliterationOn;
        progressPips!.UpdatePips(layout.RoundCount);
        imageBoxPanel.SetButtonsParents(layout.buttonOrder);
    }

    private static TextBox CreateTextBox(IGameObjectContext widgets)
    {
        // Both boxes start out alike; LoadAllPrefabs then makes the transliteration the secondary
        // one.
        var box = widgets.CreatePrefab<TextBox>(GameTemplates.TextBoxPath);
        box.UseMinimumHeight();
        box.SetSize(TextPreset.GamePhrase);
        return box;
    }
}
