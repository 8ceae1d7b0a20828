/*
 * Fills three game screens with sample values inside the running application, with no game behind
 * them. Open has GamesScene start the application and wait for its home screen, then calls Show
 * with the first turn. Show clears the panels, sets language, colour and bar, attaches a button
 * that calls Show again for the next turn, and lets one of three methods build its widgets. The
 * turn number travels as an argument from call to call.
 */
using Norvi.app.events.ui;
using Norvi.app.topics;
using Norvi.util.eventsystem;
using Norvi.util.tasks;
using static Norvi.app.ui.CorePanelLayout;

namespace Norvi.app.ui;

/// <summary>What games show beside the easy game's screen: the score with confetti, the recap with fireworks, nine cards and a countdown. Each click on the bar's title goes on.</summary>
internal static class GamePartsScene
{
    /// <summary>
    /// The order counts: the recap takes index 2 as the picture of its food topic.
    /// </summary>
    private static readonly string[] Pictures = ["animals", "clothes", "fooddrink", "home", "places", "starterwords"];

    public static void Open()
    {
        Action<IGameObjectContext, CorePanelLayout>[] turns = [ShowScore, ShowRecap, ShowCards];
        // A missing or unreadable option starts with turn 0, the score; 1 starts with the recap
        // and 2 with the cards.
        GamesScene.OpenApplication(() => Show(turns, int.TryParse(Launch.Option("turn"), out var first) ? first : 0).RunWithoutAwait());
    }

    private static async Task Show(Action<IGameObjectContext, CorePanelLayout>[] turns, int turn)
    {
        // After a click this moves the removal below into a later frame, outside the handler of
        // the button that asked for it.
        await Frame.Next;
        var core = LayoutManager.CoreLayout!;
        core.RemoveAndDestroyInstalledPanels();
        LanguageManager.SelectedLanguage = Language.Chinese_Mandarin;
        ColourSwitcher.SwitchColor(NorviColorPallette.Yellow);
        EventQueue.SendEvent(new BackroundPatternUpdatedEvent(Language.Chinese_Mandarin));
        EventQueue.SendEvent(new EnableBackgroundPatternEvent(true));
        core.NavigationBar.SetToolbarMode(ToolBarPanel.ToolBarMode.Game);
        core.NavigationBar.CenterTitle = "Easy Game";
        // Made anew in each turn, since its handler holds that turn's number.
        var next = TemplateParts.Filling("next", [new HitArea(), new Button()]);
        next.Get<Button>()!.Clicked += () => Show(turns, turn + 1).RunWithoutAwait();
        core.AttachGameObjectToPanel(ePanel.ActivityPanel, next);
        // The number keeps growing and the remainder wraps it: after turn 2, the cards, comes 3 %
        // 3 = 0, the score again.
        turns[turn % turns.Length](GameObjectUtils.CreateContext(), core);
        await DynamicUIManager.UpdateUIElements(full: true);
    }

    private static void ShowScore(IGameObjectContext widgets, CorePanelLayout core)
    {
        var panel = widgets.CreatePrefab<ScorePanel>(ScoreTemplates.PanelPath);
        var dial = widgets.CreatePrefab<PercentageFillIcon>(ScoreTemplates.DialPath);
        core.AttachGameObjectToPanel(ePanel.ActivityPanel, panel.Object);
        panel.ScoreSlider.AddSlide(dial.Object, 5);
        dial.SetScoreText(27, 30);
        // The first share has to agree with the text above: 27 / 30 = .9.
        dial.SetValue(.9f, .7f);
        Scene.FindSingle<ParticleSystemManager>()?.TriggerConfetti();
    }

    private static void ShowRecap(IGameObjectContext widgets, CorePanelLayout core)
    {
        var panel = widgets.CreatePrefab<ScorePanel>(ScoreTemplates.PanelPath);
        var recap = widgets.CreatePrefab<GameEndRecapPanel>(ScoreTemplates.RecapPath);
        core.AttachGameObjectToPanel(ePanel.ActivityPanel, panel.Object);
        core.AttachGameObjectToPanel(ePanel.ActivityFooterBarLarge, widgets.CreatePrefab<FooterBar>(GameTemplates.FooterPath).Object);
        core.TemporaryInactive(ePanel.ActivityFooterBarLarge).Dispose();
        panel.ScoreSlider.AddSlide(recap.Object, 5);
        recap.PopulateLanguageAndTopic(
            "Chinese (Mandarin)", Resources.Load<Sprite>(IconPaths.GetIconResourcesPath(Language.Chinese_Mandarin)), .2f, .31f,
            "Food and Drink", Picture(2), false, .5f, .76f);
    }

    private static void ShowCards(IGameObjectContext widgets, CorePanelLayout core)
    {
        const int cards = 9;
        var panel = widgets.CreatePrefab<GamePanel>(CardTemplates.GamePanelPath);
        var table = widgets.CreatePrefab<ImageBoxPanel>(CardTemplates.GridPath);
        var footer = widgets.CreatePrefab<FooterBar>(GameTemplates.FooterPath);
        // The cards must be there before the calls below address them by index, 0 to 8.
        table.LoadImageBoxPrefabs(cards, widgets);
        table.Object.Add<DynamicEasyGameGrid>().SetChildCount(cards);
        core.AttachGameObjectToPanel(ePanel.ActivityPanel, panel.Object);
        core.AttachGameObjectToParent(panel.ActivityArea, table.Object);
        core.AttachGameObjectToPanel(ePanel.ActivityFooterBarSmall, footer.Object);
        core.TemporaryInactive(ePanel.ActivityFooterBarSmall).Dispose();
        table.SetButtonsParents();
        table.SetLanguageCardBackPattern(Language.Chinese_Mandarin);
        for (var card = 0; card < cards; card++) table.SetPhraseTexture(Picture(card), card);
        table.LayoutImageButtons();
        table.SwapSide(false, 1);
        table.SwapSide(false, 6);
        // Card 4 still lies face up; ImageBox.SwapSide takes tick and cross off a card that it
        // turns to its back.
        table.MarkButton(4, correct: true);
        footer.PlayCountdown(20);
    }

    /// <summary>
    /// The remainder lets nine cards share six pictures: cards 6, 7 and 8 repeat those of 0, 1 and
    /// 2.
    /// </summary>
    private static Sprite? Picture(int index) => Resources.Load<Sprite>(IconPaths.TOPIC_ICON_PATH + Pictures[index % Pictures.Length]);
}
