using Norvi.app.events.game;
using Norvi.app.events.ui;
using Norvi.app.ui;
using Norvi.app.user;
using Norvi.util.eventsystem;
using Norvi.util.tasks;
using static Norvi.app.events.game.EasyGameButtonEvent.eButtonID;
using static Norvi.app.ui.CorePanelLayout;
using TextPreset = Norvi.app.ui.DynamicTextStyleData.TextStylePreset;

namespace Norvi.app.activities.game;

/// <summary>The screen of the easy game: four cards, below them the phrase that is asked for, and the footer.</summary>
public sealed class EasyGameUI : ActivityUI<EasyGameLayout>
{
    private GamePanel easyGamePanel = null!;
    private SpeechCard speechCard = null!;
    private TextBox targetTextBox = null!;
    private TextBox transliterationTextBox = null!;
    private IconButton phrasePlayButton = null!;
    private ProgressPips progressPips = null!;
    private IconCounter correctCounter = null!;
    private IconCounter incorrectCounter = null!;
    private FooterBar footerbar = null!;
    private bool showTransliterations;

    public ImageBoxPanel imageBoxPanel { get; private set; } = null!;

    public override Task LoadAllPrefabs(IActivityUIContext<EasyGameLayout> context)
    {
        var (widgets, layout) = (context.GameObjectContext, context.Layout);
        easyGamePanel = widgets.CreatePrefab<GamePanel>(CardTemplates.GamePanelPath);
        imageBoxPanel = widgets.CreatePrefab<ImageBoxPanel>(CardTemplates.GridPath);
        imageBoxPanel.LoadImageBoxPrefabs(layout.buttonOrder.Count, widgets);
        var grid = imageBoxPanel.Object.Add<DynamicEasyGameGrid>();
        grid.SetChildCount(layout.buttonOrder.Count);
        grid.ReservedHeight = SpeechCard.ReservedHeight;

        speechCard = widgets.CreatePrefab<SpeechCard>(GameTemplates.SpeechCardPath);
        targetTextBox = CreateTextBox(widgets);
        transliterationTextBox = CreateTextBox(widgets);
        SpeechCard.MakeSecondary(transliterationTextBox);

        phrasePlayButton = widgets.CreatePrefab<IconButton>(ButtonTemplates.CirclePath);
        phrasePlayButton.Button.Clicked += () => EventQueue.SendEvent(new EasyGameButtonEvent(ReplayPhrase));
        phrasePlayButton.SetSprite(SpriteAssets.UIAssets?.Find("UIAtlas/Speaker"));
        // There is nothing to repeat before the first question.
        phrasePlayButton.SetInteractable(false);
        progressPips = widgets.CreatePrefab<ProgressPips>(DialogTemplates.PipsPath);
        progressPips.CreateProgressPips(widgets, layout.NumberOfRounds);
        correctCounter = CreateCounter(widgets, NorviColorPallette.Green);
        incorrectCounter = CreateCounter(widgets, NorviColorPallette.Red);
        footerbar = widgets.CreatePrefab<FooterBar>(GameTemplates.FooterPath);
        return Task.CompletedTask;
    }

    public override Task LayoutPrefabs(IActivityUIContext<EasyGameLayout> context)
    {
        if (LayoutManager.CoreLayout is not { } core) return Task.CompletedTask;
        using (core.TemporaryInactive(ePanel.ActivityPanel))
        using (core.TemporaryInactive(ePanel.ActivityFooterBarSmall))
        {
            Attach(core, context.Layout);
        }
        EventQueue.SendEvent(new DisplayLoadingEvent(true, true));
        return DynamicUIManager.UpdateUIElements(full: true);
    }

    public void UpdateLayout(IActivityLayout layout)
    {
        if (layout is not EasyGameLayout game) return;
        imageBoxPanel.SetLanguageCardBackPattern(game.GameContext.Target);
        UpdateScores(game);
        progressPips.UpdatePips(game.RoundCount);
        imageBoxPanel.SetButtonsParents(game.buttonOrder);
    }

    public void UpdateScores(IActivityLayout layout)
    {
        if (layout is not EasyGameLayout game) return;
        correctCounter.Count = game.CorrectAnswerCount;
        incorrectCounter.Count = game.IncorrectAnswerCount;
    }

    public void DisplayPhraseInTextBox(string? zPhraseText, string? zTransliteration, Language zTargetLanguage)
    {
        speechCard.SetLanguage(zTargetLanguage);
        targetTextBox.SetPhraseAndResize(zPhraseText, zTargetLanguage);
        if (showTransliterations)
            transliterationTextBox.SetPhraseAndResize(zTransliteration, EasyGameActivity.TransliterationLanguage);
        // Without one, the phrase has the card to itself.
        transliterationTextBox.EnableTextBox(transliterationTextBox.AssociatedPhrase.Length > 0);
        DynamicUIManager.UpdateUIElements(full: false).RunWithoutAwait();
    }

    public void EnableTextLabels(bool enabled)
    {
        speechCard.Show(enabled);
        targetTextBox.EnableTextBox(enabled);
        transliterationTextBox.EnableTextBox(enabled);
    }

    public void EnablePlaybackButton(bool enabled) => phrasePlayButton.SetInteractable(enabled);

    public void PlayAudioAnimation(bool zActive, int zButtonIndex)
    {
        if (zActive) imageBoxPanel.ResetAnimationTrigger(ImageBox.ANIM_STOP_AUDIO, zButtonIndex);
        imageBoxPanel.PlayAnimation(zActive ? ImageBox.ANIM_PLAY_AUDIO : ImageBox.ANIM_STOP_AUDIO, zButtonIndex);
    }

    public void MarkButton(int index, bool correct)
    {
        imageBoxPanel.MarkButton(index, correct);
        imageBoxPanel.EnableAllImageBoxButtons(false);
    }

    public void DismissCards() => imageBoxPanel.DismissCurrentCards(shuffled: true);

    private static TextBox CreateTextBox(IGameObjectContext widgets)
    {
        var box = widgets.CreatePrefab<TextBox>(GameTemplates.TextBoxPath);
        box.UseMinimumHeight();
        box.SetSize(TextPreset.GamePhrase);
        return box;
    }

    private static IconCounter CreateCounter(IGameObjectContext widgets, Color color)
    {
        var counter = widgets.CreatePrefab<IconCounter>(GameTemplates.CounterPath);
        counter.SetColor(color, true);
        return counter;
    }

    private void Attach(CorePanelLayout core, EasyGameLayout layout)
    {
        core.AttachGameObjectToPanel(ePanel.ActivityPanel, easyGamePanel.Object);
        core.AttachGameObjectToParent(easyGamePanel.ActivityArea, imageBoxPanel.Object);
        core.AttachGameObjectToParent(easyGamePanel.ActivityArea, speechCard.Object);
        core.AttachGameObjectToParent(speechCard.Texts, targetTextBox.Object);
        core.AttachGameObjectToParent(speechCard.Texts, transliterationTextBox.Object);
        showTransliterations = layout.TransliterationsPresent;
        transliterationTextBox.Object.ActiveSelf = UserDataManager.UserProfileData.TransliterationOn;

        core.AttachGameObjectToPanel(ePanel.ActivityFooterBarSmall, footerbar.Object);
        foreach (var control in (Component[])[phrasePlayButton, progressPips, correctCounter, incorrectCounter])
            core.AttachGameObjectToParent(footerbar.m_ButtonPanelSmall, control.Object);
        UpdateScores(layout);
        progressPips.UpdatePips(layout.RoundCount);
        imageBoxPanel.SetButtonsParents(layout.buttonOrder);
    }
}
