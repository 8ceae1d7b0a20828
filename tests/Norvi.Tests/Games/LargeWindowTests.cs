/*
 * Checks that the card takes the same share of the window's width at two window sizes and that the
 * record button stays inside the footer. One run is measured at 1920 by 1080, then resized to 1280
 * by 800 and measured again by the same two local functions.
 */
using System.Numerics;
using Norvi.app.ui;
using Norvi.Engine;
using Norvi.Tests.Hosting;

namespace Norvi.Tests.Games;

[Collection(ApplicationTests.Name)]
public sealed class LargeWindowTests
{
    [Theory]
    [InlineData(GameType.RecallGame, "footer")]
    [InlineData(GameType.RecallVideoGame, "footer")]
    [InlineData(GameType.SpeakingGame, "FooterBar")]
    [InlineData(GameType.PhrasePractice, "footer")]
    public void The_card_and_the_footer_grow_with_the_window_as_the_record_button_does(GameType game, string footer)
    {
        using var run = new GameRun(width: 1920, height: 1080);
        run.Enter(game);
        run.UntilUsable(GameRun.RecordButton);
        var large = ShareOfCard();
        AssertFooterHoldsButton();

        run.App.Resize(1280, 800);
        run.App.Pass(1);
        // The tolerance applies to the ratio: a card with .5 of the large window may have about
        // .46 to .55 of the small one.
        Assert.Equal(1, large / ShareOfCard(), .1f);
        AssertFooterHoldsButton();

        // Of the window's width.
        float ShareOfCard() => Scene.Root.Find<CardArea>()!.Object.Children[0].Rect.WorldRect.Width / run.App.Host.PixelSize.X;

        void AssertFooterHoldsButton()
        {
            var (strip, button) = (run.App[footer].Rect.WorldRect, run.App[GameRun.RecordButton].Rect.WorldRect);
            // The union equals the strip only if the button lies wholly inside it.
            Assert.Equal(strip, strip.Union(button));
            Assert.True(new Rect(Vector2.Zero, run.App.Host.PixelSize).Contains(button.Center));
        }
    }
}
