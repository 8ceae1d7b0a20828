namespace Norvi.app.activities.game;

/// <summary>The base of the screens whose boards grow: each round has new cards, and may have a time limit.</summary>
public abstract class SubRoundGameUI<T> : CardGameUI<T> where T : SubRoundGameLayout
{
    public override Task LoadAllPrefabs(IActivityUIContext<T> context)
    {
        CreateTable(context.GameObjectContext);
        CreateProgress(context.GameObjectContext, context.Layout.RoundCount);
        return Task.CompletedTask;
    }

    /// <summary>Makes the board of the present round. Its cards are hidden until they come in.</summary>
    public void UpdateLayout(IActivityUIContext<T> context)
    {
        var layout = context.Layout;
        CreateCards(context.GameObjectContext, layout.CardCount);
        imageBoxPanel.SetButtonsParents();
        imageBoxPanel.SetLanguageCardBackPattern(layout.GameContext.Target);
        UpdateScores(layout);
        progressPips!.UpdatePips(layout.CurrentRound);
    }

    /// <param name="seconds">Until the countdown tells its end.</param>
    /// <param name="withSound">Whether its last seconds are heard.</param>
    public void TriggerTimer(float seconds, bool withSound)
    {
        footerbar.PlayCountdown(seconds);
        if (withSound) footerbar.AddCountdownTimer();
    }

    public void PauseTimer(bool paused) => footerbar.PauseCountdown(paused);

    public void ClearTimer()
    {
        footerbar.ClearToolbarFill();
        footerbar.StopCountdown();
    }
}
