namespace Norvi.app.assetmanagement;

public static class ContextUtilities
{
    /// <summary>Lets the other recorded voice speak from now on; the female one where none was chosen.</summary>
    public static void SwitchGender(this IActivityContext context) =>
        context.AudioGender = context.AudioGender == eAudioGender.female ? eAudioGender.male : eAudioGender.female;
}
