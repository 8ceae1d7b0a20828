namespace Norvi.app.activities.game;

/// <summary>The learner reads each phrase out, while its clip runs without sound.</summary>
public sealed class EasyVideoGameActivity : MarkedVideoGameActivity<EasyVideoGameUI>
{
    public override GameType GameActivityType => GameType.EasyVideoGame;

    protected override float StillTime => currentPhrase.Start;

    protected override float GetEndOfSilentClip(float recordingLength) => currentPhrase.OffsetFromStart(recordingLength);

    protected override void GuideRecording() => ActivityUI.videoBox.PlaySilently(currentPhrase.Start, currentPhrase.ActorEnd);
}
