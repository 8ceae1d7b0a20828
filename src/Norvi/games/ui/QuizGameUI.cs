namespace Norvi.app.activities.game;

/// <summary>The screen of the quiz game.</summary>
public sealed class QuizGameUI : SubRoundGameUI<QuizGameLayout>
{
    protected override void ReplayPressed() => EventQueue.SendEvent(new QuizGameButtonEvent(QuizGameButtonEvent.eButtonID.ReplayPhrase));
}
