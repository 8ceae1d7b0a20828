/*
 * Plays a whole game in an offscreen window and compares, again and again, the picture painted
 * piece by piece with the same scene painted whole. Watch runs beside the game, frame by frame,
 * and gathers the differences in a list that the test reads at the end. Resizing, a dialog and the
 * score screen are part of the way.
 */
using Norvi.app.activities;
using Norvi.app.activities.score;
using Norvi.app.ui;
using Norvi.app.ui.localization;
using Norvi.Engine;
using Norvi.shared.models;
using Norvi.Tests.Games;
using Norvi.Tests.Hosting;
using Norvi.util.tasks;
using SkiaSharp;

namespace Norvi.Tests.Application;

/// <summary>A window without a graphics card is painted only where it has changed; nobody may see that.</summary>
[Collection(ApplicationTests.Name)]
public sealed class PaintingByRectanglesTests
{
    /// <summary>Of 255. Below a clip, smoothed edges are blended by other code, which rounds differently.</summary>
    private const int Shade = 12;

    [Fact]
    public void Through_a_game_the_picture_equals_one_that_is_painted_whole()
    {
        using var run = new GameRun(width: 800, height: 520);
        var differences = new List<string>();
        // Not awaited, as it goes on only while the calls below let frames pass.
        Watch(run.App.Host, differences).RunWithoutAwait();

        run.OpenGames(Language.French);
        run.App.Click("game-EasyGame");
        run.PressStart();
        run.PickWrong();
        run.PickRight();
        run.App.Resize(700, 800);
        run.UntilAsked();
        ModalManager.SendNotificationModalRequest(
            GUIDictionaryKeys.PhraseKey_ErrorTitle, GUIDictionaryKeys.PhraseKey_DownloadProblems, showSupportLinkButton: false, null, eModalIcon.Exclamation)
            .RunWithoutAwait();
        run.Settle();
        run.App.Click("m_ButtonA");
        run.Settle();
        while (run.Results.Count == 0) run.PickRight();
        run.App.UntilShown<ScoreActivity>();
        run.App.Pass(8);

        Assert.Empty(differences);
    }

    private static async Task Watch(OffscreenHost host, List<string> differences)
    {
        for (var frame = 0; !App.IsQuitting; frame++)
        {
            await Frame.Next;
            if (frame % 9 == 0) host.Snapshot().Dispose();
            // A comparison paints the scene twice more, so it is made only at every 90th frame.
            if (frame % 90 == 0 && Compare(host) is { } difference) differences.Add($"{ActivityManager.CurrentActivity?.GetType().Name}, frame {frame}: {difference}");
        }
    }

    /// <summary>
    /// Gives the place of the first clear difference, or null if there is none.
    /// </summary>
    private static string? Compare(OffscreenHost host)
    {
        // Pictures that have just changed their size are drawn crisply only the second time.
        host.Draw(Painter.Paint);
        using var byRectangles = host.Snapshot();
        // Marks the whole scene as changed. Without this the second picture would hold the same
        // pieces as the first and could prove nothing.
        Scene.Repaint();
        host.Draw(Painter.Paint);
        using var whole = host.Snapshot();
        using SKPixmap left = byRectangles.PeekPixels(), right = whole.PeekPixels();
        ReadOnlySpan<byte> found = left.GetPixelSpan(), wanted = right.GetPixelSpan();
        // Jumps from one differing byte to the next: if byte 10 differs and the five after it are
        // equal, the next index is 10 + 1 + 5 = 16.
        for (var index = found.CommonPrefixLength(wanted); index < found.Length; index += 1 + found[(index + 1)..].CommonPrefixLength(wanted[(index + 1)..]))
        {
            // Four bytes make a pixel. In a picture 800 wide, byte 3206 belongs to pixel 801,
            // which is column 1 of row 1.
            if (Math.Abs(found[index] - wanted[index]) > Shade) return $"pixel {index / 4 % left.Width}, {index / 4 / left.Width}";
        }
        return null;
    }
}
