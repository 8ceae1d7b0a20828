/*
 * Builds the screen of the easy game without a game and checks that a phrase finds room between
 * the cards and the footer. It loads and lays out the parts, notes where the cards are, and then
 * shows a very short and a very long phrase in a tall and in a wide window.
 */
using Norvi.app.activities;
using Norvi.app.activities.browse;
using Norvi.app.activities.game;
using Norvi.app.ui;
using Norvi.Engine;
using Norvi.shared.models;
using Norvi.Tests.Hosting;

namespace Norvi.Tests.Games;

[Collection(ApplicationTests.Name)]
public sealed class EasyGameScreenTests
{
    private const string LongPhrase = "Entschuldigen Sie bitte, könnten Sie mir sagen, wie ich von hier am schnellsten zum Bahnhof komme?";

    [Theory]
    [InlineData(800, 1200, Language.German)]
    [InlineData(1280, 800, Language.Modern_Standard_Arabic)]
    public void A_phrase_of_any_length_fits_below_the_cards_and_moves_nothing(int width, int height, Language language)
    {
        using var app = new TestApp(width: width, height: height);
        app.UntilShown<BrowseActivity>();
        var layout = new EasyGameLayout(GameContext.GetContext(Language.British_English, language, false), null);
        // Transliterations put more text on the card, which makes the room tighter.
        layout.SetTransliterations(true);
        using var context = new ActivityUIContext<EasyGameLayout>(layout);
        var screen = new EasyGameUI();
        app.Await(screen.LoadAllPrefabs(context));
        app.Await(screen.LayoutPrefabs(context));
        screen.UpdateLayout(layout);
        app.Pass(1);
        // Taken before any phrase is shown, so that a phrase which pushes the cards away is
        // noticed.
        var cards = screen.imageBoxPanel.Rect.WorldRect;

        Assert.False(app.Shows("card"));
        foreach (var phrase in (string[])["ja", LongPhrase])
        {
            screen.EnableTextLabels(true);
            screen.DisplayPhraseInTextBox(phrase, phrase, language);
            app.Pass(0.3);
            var card = app["card"].Rect.WorldRect;
            Assert.Equal(cards, screen.imageBoxPanel.Rect.WorldRect);
            Assert.True(card.Top < cards.Y, "The phrase lies on the cards.");
            Assert.True(card.Y > app["FooterBar"].Rect.WorldRect.Top, "The phrase lies on the footer.");
            Assert.All(app["card"].FindAll<Label>(), label =>
            {
                var place = label.Rect.WorldRect;
                // The union equals the card only if the label lies wholly inside it. The measured
                // height shows whether the wrapped text fits its label, with half a unit for
                // rounding.
                Assert.True(card.Union(place) == card && label.Measure(label.Rect.Width).Y <= label.Rect.Height + 0.5f, "The text leaves its card.");
            });
        }
    }
}
