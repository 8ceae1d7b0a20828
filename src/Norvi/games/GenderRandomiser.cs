namespace Norvi.app.activities.game;

/// <summary>Which of the two recorded voices of a phrase a game plays first.</summary>
public sealed class GenderRandomiser
{
    public GenderRandomiser() => Randomise();

    public eAudioGender PrimaryGender { get; private set; }
    public eAudioGender SecondaryGender { get; private set; }

    public void Randomise() => (PrimaryGender, SecondaryGender) =
        Dice.Fraction() > 0.5 ? (eAudioGender.male, eAudioGender.female) : (eAudioGender.female, eAudioGender.male);

    public void SwitchGender() => (PrimaryGender, SecondaryGender) = (SecondaryGender, PrimaryGender);
}
