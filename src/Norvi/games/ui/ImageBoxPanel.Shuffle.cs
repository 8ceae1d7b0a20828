using System.Numerics;

namespace Norvi.app.ui;

/// <summary>The shuffle: the cards gather in the middle, a pack is shuffled there, they go back and change their places.</summary>
public sealed partial class ImageBoxPanel
{
    private const float collectTime = 0.3f;
    private const float distributeTime = 0.3f;

    private Vector2[] startPositions = [];
    private Vector2 averagePosition;

    /// <summary>When the cards began to gather; negative while they don't.</summary>
    private double collectCardsTime = -1;

    /// <summary>When they began to go back; negative while the pack is shuffled.</summary>
    private double distributeCardsTime = -1;

    private bool shouldDistributeCards;

    [Part] private readonly ShuffleAnimator animator = null!;

    private GridGroup grid => Get<GridGroup>()!;

    /// <summary>An <see cref="ImageBoxPanelEvent"/> tells the new order.</summary>
    public void ShuffleCards(IActivityLayout? layout)
    {
        if (ImageBoxCount == 0) return;
        // Asked again while they move already, the cards still know where they come from.
        if (grid.Enabled)
        {
            startPositions = [.. imageBoxes.Select(card => card.Rect.WorldPosition)];
            averagePosition = startPositions.Aggregate(Vector2.Zero, (sum, position) => sum + position) / ImageBoxCount;
            grid.Enabled = false;
        }
        (collectCardsTime, distributeCardsTime, shouldDistributeCards) = (Clock.FrameTime, -1, false);
    }

    private void Gather()
    {
        if (collectCardsTime < 0) return;
        var progress = (float)(Clock.FrameTime - collectCardsTime) / collectTime;
        PlaceCards(progress);
        if (progress <= 1) return;
        collectCardsTime = -1;
        animator.Rect.SizeDelta = imageBoxes[0].Rect.Size;
        animator.Rect.WorldPosition = averagePosition;
        animator.Play();
        ActivateAllImageBoxes(false);
        shouldDistributeCards = true;
    }

    private void Distribute()
    {
        if (!shouldDistributeCards) return;
        if (animator.IsShown)
        {
            if (!animator.IsDone) return;
            distributeCardsTime = Clock.FrameTime;
            ActivateAllImageBoxes(true);
            animator.Hide();
        }
        var progress = (float)(Clock.FrameTime - distributeCardsTime) / distributeTime;
        PlaceCards(1 - progress);
        if (progress <= 1) return;
        EndShuffle();
        DrawOrder();
        AdjustParents(newButtonOrder);
        EventQueue.SendEvent(new ImageBoxPanelEvent(newButtonOrder));
    }

    /// <param name="gathered">0 where the cards came from, 1 in the middle.</param>
    private void PlaceCards(float gathered)
    {
        var share = Math.Clamp(gathered, 0, 1);
        for (var index = 0; index < ImageBoxCount; index++)
            imageBoxes[index].Rect.WorldPosition = Vector2.Lerp(startPositions[index], averagePosition, share);
    }

    private void EndShuffle()
    {
        (collectCardsTime, distributeCardsTime, shouldDistributeCards) = (-1, -1, false);
        animator.Hide();
        grid.Enabled = true;
    }

    /// <summary>Every order is equally likely. The list stays the same, also for those who got it with the last event.</summary>
    private void DrawOrder()
    {
        newButtonOrder.Clear();
        newButtonOrder.AddRange(Enumerable.Range(0, ImageBoxCount));
        for (var place = 0; place < ImageBoxCount; place++)
        {
            var other = Dice.Next(place, ImageBoxCount);
            (newButtonOrder[place], newButtonOrder[other]) = (newButtonOrder[other], newButtonOrder[place]);
        }
    }
}
