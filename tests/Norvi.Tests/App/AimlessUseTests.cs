using System.Numerics;
using Norvi.app.activities.browse;
using Norvi.app.ui;
using Norvi.Engine;
using Norvi.Tests.Hosting;

namespace Norvi.Tests.Application;

/// <summary>Somebody presses whatever there is, at any moment, and pulls at the window meanwhile.</summary>
[Collection(ApplicationTests.Name)]
public sealed class AimlessUseTests : IDisposable
{
    private const int Steps = 800;

    private static readonly Key[] Keys = [Key.Tab, Key.Return, Key.Space, Key.Left, Key.Right, Key.Escape];
    private static readonly (int Width, int Height)[] Sizes = [(1280, 800), (800, 1200), (420, 800), (1920, 1080), (299, 300)];

    private readonly TestApp app = new();

    public void Dispose() => app.Dispose();

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void Whatever_is_pressed_the_way_home_stays_open(int seed)
    {
        app.UntilShown<BrowseActivity>();
        var hand = new Random(seed);
        for (var step = 0; step < Steps; step++)
        {
            Act(hand);
            app.Frames(hand.Next(4) == 0 ? hand.Next(200) : hand.Next(6));
        }

        app.Resize(1280, 800);
        for (var press = 0; press < 8; press++)
        {
            app.Pass(3);
            // A dialog without a close button wants an answer.
            if (ModalManager.IsDisplayingModal && !ModalManager.CurrentModalHasCloseButton() && LayoutManager.CoreLayout!.GetModal() is { } dialog)
                app.Click((dialog.ButtonB.IsActive ? dialog.ButtonB : dialog.ButtonA).Object);
            else
                app.Press(Key.Escape);
        }
        // Back is told in the frame after the key was let go.
        app.NextFrame();
        app.UntilShown<BrowseActivity>();
        app.Click("language-3");
        app.Until(() => app.Shows("topic-animals-va") && !LayoutManager.IsLoading);
        var faults = app.Entries.Where(entry => entry.Kind >= LogKind.Error).ToList();
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    private void Act(Random hand)
    {
        switch (hand.Next(100))
        {
            case < 75:
                Press(hand);
                break;
            case < 90:
                app.Press(Keys[hand.Next(Keys.Length)]);
                break;
            case < 93:
                var (width, height) = Sizes[hand.Next(Sizes.Length)];
                app.Resize(width, height);
                break;
            default:
                app.Type("fr");
                break;
        }
    }

    /// <summary>Mostly on a button, and then seldom on one that leads back.</summary>
    private void Press(Random hand)
    {
        var buttons = Scene.Root.FindAll<Button>()
            .Where(button => button.Interactable && (hand.Next(30) == 0 || button.Object.FindUp<ToolBarPanel>() is null))
            .ToList();
        var place = buttons.Count > 0 && hand.Next(10) > 0
            ? buttons[hand.Next(buttons.Count)].Rect.WorldRect.Center
            : new Vector2(hand.NextSingle(), hand.NextSingle()) * app.Host.PixelSize;
        app.Host.Send(new PointerMoved(place));
        app.Host.Send(new PointerPressed(place, PointerButton.Primary, true));
        app.Frames(hand.Next(3));
        app.Host.Send(new PointerPressed(place, PointerButton.Primary, false));
    }
}
