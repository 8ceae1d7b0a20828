namespace Norvi.app.activities.game;

/// <summary>The learner says each phrase from memory, with only its translation and the last picture of its scene to go by.</summary>
public sealed class HardVideoGameActivity : MarkedVideoGameActivity<HardVideoGameUI>
{
    /// <summary>Seconds.</summary>
    private const float BeforeNextScene = .15f;

    public override GameType GameActivityType => GameType.HardVideoGame;

    protected override float StillTime =>
        phraseDatabase!.GetNextVideoPhraseData(Context!.Language, CurrentKey)?.Start - BeforeNextScene ?? float.PositiveInfinity;

    protected override float GetEndOfSilentClip(float recordingLength) => currentPhrase.OffsetFromActorStart(recordingLength);
}
